using Newtonsoft.Json;

namespace Zimoweave;

// The wheel on top of each tower: what it gives, and that it gives it once.
public sealed partial class DavurezizEzirEventController
{
    private const float Share = 33.333f, Most = 100;

    /// <summary>The tower whose wheel the player is about to turn; -1: none.</summary>
    public int towerRewardCollecting { get; set; } = -1;
    /// <summary>What the last spin was paid for. A video may outlast its run.</summary>
    private string lastSpin = "";

    /// <summary>The number of the package that the next spin gives; -1: none is due.</summary>
    public int RollNextReward()
    {
        if (!HaveRewaradToCollect) return -1;
        var (config, paid) = (EventData!, PlayerData.collectedRewards);
        if (config.allRewards.Count == paid.Count + 1)
            return Enumerable.Range(0, config.allRewards.Count).Except(paid).FirstOrDefault();
        var pool = Pool(paid, config.allRewards.Count).OrderBy(entry => entry.Key).ToArray();
        while (true)                                            // the shares don't quite add up to everything
        {
            float at = config.OnboardingEvent ? 0 : App.Current.Random.NextSingle() * Most;
            foreach (var (package, share) in pool)
                if ((at -= share) <= 0) return package;
        }
    }

    /// <summary>
    /// Three packages at first. For each that was paid the next one comes in, and the share of the old is divided among
    /// all: so the best one comes late.
    /// </summary>
    private static Dictionary<int, float> Pool(List<int> paid, int all)
    {
        int next = DavurezizEzir.OnWheel;
        var pool = Enumerable.Range(0, next).ToDictionary(package => package, _ => Share);
        foreach (int package in paid)
        {
            pool.Remove(package, out float share);
            if (next < all) pool[next++] = 0;
            foreach (int left in pool.Keys.ToArray()) pool[left] += share / pool.Count;
        }
        return pool;
    }

    private string NextSpin => $"reward_submarine_milestone_{Spins + 1}_streak_{EventData!.rewardsMilestones[Spins]}";

    /// <summary>What the next spin brings if it ends on this package. No other does while none is due.</summary>
    public List<Reward> Package(int package) => package < 0 ? []
        : CurrentPrize.Shown(EventData!.allRewards[package], Called, PlayerData.version, NextSpin);

    /// <summary>Pays a spin. None: there is none to pay.</summary>
    public List<Reward>? CollectReward(int package)
    {
        if (!HaveRewaradToCollect || package < 0) return null;
        var rewards = EventData!.allRewards[package];
        int tower = towerRewardCollecting;
        if (tower < 0 || PlayerData.collectedTowerIndexes.Contains(tower)) tower = Goal;
        lastSpin = NextSpin;
        var given = Pay(rewards, lastSpin, "submarine_rise_event_popup", version: 0, () =>
        {
            PlayerData.CollectReward(package, tower, rewards);
            Player.Achievements.AddStat(CustomStat.SubmarineWheelSpined, 1);
        });
        towerRewardCollecting = -1;
        RefreshState();
        return given;
    }

    /// <summary>For a video a spin pays twice; what a free booster has run meanwhile is given back, too.</summary>
    public void CollectAgain(List<Reward> rewards, DateTime spun)
    {
        int minutes = (int)Math.Ceiling((Util.DateUtcNow - spun).TotalMinutes);
        Pay([.. rewards.Select(Longer)], lastSpin + "_ad", "reward_popup", version: 0, () =>
        {
            PlayerData.attempt_gold_reward += rewards.Find(reward => reward.type == Consumable.Coin).amount;
            PlayerData.Save();
        });

        Reward Longer(Reward reward)
        {
            if (reward.type != Consumable.TimeLimitedBooster) return reward;
            var effect = JsonConvert.DeserializeObject<BoosterEffect>(reward.descriptionData);
            effect.StackDuration(minutes);
            return new(reward.type, reward.amount, JsonConvert.SerializeObject(effect));
        }
    }
}
