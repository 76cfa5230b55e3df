using Newtonsoft.Json;

namespace Zimoweave;

// The wheel on top of each tower: draws and pays the rewards, once for each tower.
public sealed partial class DavurezizEzirEventController
{
    private const float InitialChance = 33.333f, TotalChance = 100;

    /// <summary>The tower whose wheel the player is about to spin, or -1.</summary>
    public int towerRewardCollecting { get; set; } = -1;
    /// <summary>
    /// The reason under which the last spin was paid. It is kept here because the event may end while the player
    /// watches the ad that pays the spin again.
    /// </summary>
    private string lastSpinReason = "";

    /// <summary>Draws the package for the next spin and returns its number, or -1 if the player has no spin.</summary>
    public int RollNextReward()
    {
        if (!HaveRewaradToCollect) return -1;
        var config = EventData!;
        var paidPackages = PlayerData.collectedRewards;
        if (config.allRewards.Count == paidPackages.Count + 1)
            return Enumerable.Range(0, config.allRewards.Count).Except(paidPackages).FirstOrDefault();
        var chances = GetPackageChances(paidPackages, config.allRewards.Count).OrderBy(entry => entry.Key).ToArray();
        while (true)  // draws again if no package matches, because the chances add up to a little less than 100
        {
            // In a new player's first event, the first package that can be drawn always wins.
            float drawn = config.OnboardingEvent ? 0 : App.Current.Random.NextSingle() * TotalChance;
            foreach (var (package, chance) in chances)
            {
                drawn -= chance;
                if (drawn <= 0) return package;
            }
        }
    }

    /// <summary>
    /// Returns the packages that can be drawn, with their chances in percent. At first there are three. Each package
    /// that was paid is replaced by the next one, and its chance is divided among all of them. So the best package
    /// comes late.
    /// </summary>
    private static Dictionary<int, float> GetPackageChances(List<int> paidPackages, int packageCount)
    {
        int nextPackage = DavurezizEzir.PackagesInDraw;
        var chances = Enumerable.Range(0, nextPackage).ToDictionary(package => package, _ => InitialChance);
        foreach (int package in paidPackages)
        {
            chances.Remove(package, out float chance);
            if (nextPackage < packageCount)
            {
                chances[nextPackage] = 0;
                nextPackage++;
            }
            float share = chance / chances.Count;
            foreach (int remainingPackage in chances.Keys.ToArray()) chances[remainingPackage] += share;
        }
        return chances;
    }

    private string NextSpinReason =>
        $"reward_submarine_milestone_{UsedSpins + 1}_streak_{EventData!.rewardsMilestones[UsedSpins]}";

    /// <summary>Returns what the next spin pays if it ends on this package. Empty if the player has no spin.</summary>
    public List<Reward> GetPackageRewards(int package)
    {
        if (package < 0) return [];
        return WithExtras(EventData!.allRewards[package], NextSpinReason);
    }

    /// <summary>Pays a spin. Returns null if the player has no spin.</summary>
    public List<Reward>? CollectReward(int package)
    {
        if (!HaveRewaradToCollect || package < 0) return null;
        var rewards = EventData!.allRewards[package];
        int tower = towerRewardCollecting;
        if (tower < 0 || PlayerData.collectedTowerIndexes.Contains(tower)) tower = NextMilestone;
        lastSpinReason = NextSpinReason;
        var givenRewards = Pay(rewards, lastSpinReason, "submarine_rise_event_popup", version: 0, recordPayment: () =>
        {
            PlayerData.CollectReward(package, tower, rewards);
            Player.Achievements.AddStat(CustomStat.SubmarineWheelSpined, 1);
        });
        towerRewardCollecting = -1;
        RefreshState();
        return givenRewards;
    }

    /// <summary>
    /// Pays a spin for the second time, because the player has watched an ad. Boosters that run for a limited time get
    /// back the minutes that have passed since the spin.
    /// </summary>
    public void CollectAgain(List<Reward> rewards, DateTime spinTime)
    {
        int minutes = (int)Math.Ceiling((Util.DateUtcNow - spinTime).TotalMinutes);
        Pay([.. rewards.Select(Prolong)], lastSpinReason + "_ad", "reward_popup", version: 0, recordPayment: () =>
        {
            PlayerData.attempt_gold_reward += rewards.Find(reward => reward.type == Consumable.Coin).amount;
            PlayerData.Save();
        });

        Reward Prolong(Reward reward)
        {
            if (reward.type != Consumable.TimeLimitedBooster) return reward;
            var effect = JsonConvert.DeserializeObject<BoosterEffect>(reward.descriptionData);
            effect.StackDuration(minutes);
            return new(reward.type, reward.amount, JsonConvert.SerializeObject(effect));
        }
    }
}
