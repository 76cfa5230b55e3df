/*
 * Gives out lists of rewards by sending each kind to its own store: cosmetics and avatars to the
 * cosmetics save, tokens to the seasonal event, timed boosters to BoosterEffects, and the rest to
 * the amounts in Stash. The overload for a list reports the payout and the user state once, around
 * a loop over GiveReward. The overload for a holder runs its classic rewards through that one,
 * then adds cosmetics and trials itself. Calls to the seasonal event go through Guard, so that
 * their exceptions don't stop the loop.
 */
using Newtonsoft.Json;
using Group = Zimoweave.AnalyticGroupUsageType;
using Season = Zimoweave.SeasonalCollectionEventGrantService;

namespace Zimoweave;

/// <summary>Gives the player lists of rewards, and stores each kind where it belongs.</summary>
public sealed partial class CurrenciesSave
{
    private static CosmeticsSave Cosmetics => Player.CosmeticsSave;

    /// <summary>
    /// Gives the player several rewards. For analytics, they belong to one group of events, unless the group is None.
    /// </summary>
    public void Increase(List<Reward> rewards, string reason, string location,
        Group analyticGroup = Group.CreateNewGroup, bool closeGroupAfterEvent = true,
        string eventName = "", int eventVersion = 0)
    {
        if (analyticGroup == Group.CreateNewGroup) Analytics.CreateNewGroup();
        ObserveSeasonalCollectionPayout(eventName, eventVersion, reason);
        // CreateNewGroup becomes UseCurrentGroup here, because the group is already open. Passed
        // on unchanged, it would ask for a new group with each reward.
        var rewardGroup = analyticGroup == Group.None ? Group.None : Group.UseCurrentGroup;
        foreach (var reward in rewards) GiveReward(reward, reason, location, rewardGroup, eventName, eventVersion);
        SendUserState();
        if (closeGroupAfterEvent) Analytics.CloseCurrentGroup();
    }

    public void Increase(ZimoRewardsHolder rewards, string reason, string location,
        Group analyticGroup = Group.CreateNewGroup, bool closeGroupAfterEvent = true,
        string eventName = "", int eventVersion = 0)
    {
        if (analyticGroup == Group.CreateNewGroup) Analytics.CreateNewGroup();
        // This call also reports the payout to the seasonal event, so it isn't reported again for
        // the cosmetics below.
        Increase(rewards.classicRewards, reason, location, analyticGroup, true, eventName, eventVersion);
        foreach (var kind in new[] { Consumable.CosmeticTile, Consumable.CosmeticBackground })
        {
            foreach (string id in rewards.GetSerializedRewards(kind))
                Cosmetics.AddCosmetic(kind, new(kind, id), eventVersion, eventName, reason);
        }
        foreach (var trial in rewards.GetSerializedRewards<TrialCosmetic>(Consumable.TrialCosmetic))
            Cosmetics.AddTrialCosmetic(trial.cosmetic, trial.remainingLevels);
        SendUserState();
        if (closeGroupAfterEvent) Analytics.CloseCurrentGroup();
    }

    private void GiveReward(
        Reward reward, string reason, string location, Group group, string eventName, int eventVersion)
    {
        switch (reward.type)
        {
            // A tile or background with empty description data doesn't match here and falls to the
            // default case, which adds its amount to Stash.
            case Consumable.CosmeticTile or Consumable.CosmeticBackground when reward.descriptionData != "":
                var cosmetic = new CosmeticStruct(reward.type, reward.descriptionData);
                Cosmetics.AddCosmetic(reward.type, cosmetic, eventVersion, eventName, reason);
                break;
            case Consumable.Avatar:
                // The amount is the number of an avatar type, not a quantity: 3 adds the avatars
                // whose avatarType is 3.
                var avatars = AvatarConfig.All.Where(a => (int)a.avatarType == reward.amount);
                Cosmetics.AddAvatars(avatars, eventVersion, eventName, reason);
                break;
            case Consumable.CollectionToken:
                GrantSeasonalCollectionToken(eventName, eventVersion, reason, reward.amount);
                break;
            case Consumable.TimeLimitedBooster:
                GiveBoosterEffect(reward.descriptionData, reason, eventName, location);
                break;
            default:
                // isListReward keeps the single Increase from reporting the payout and sending the
                // user state for each entry, since the list does both once.
                Increase(reward.type, reward.amount, reason, location, group, false,
                    eventName, eventVersion, isListReward: true);
                break;
        }
    }

    private void GiveBoosterEffect(string description, string reason, string eventName, string location)
    {
        // A description that can't be read is logged and skipped, so the rewards after it are
        // still given.
        try
        {
            var effect = JsonConvert.DeserializeObject<BoosterEffect>(description);
            GiveBoosterEffect(effect, reason, eventName, 0, location);
        }
        catch (Exception e)
        {
            Log.Error(e, "booster effect " + description);
            return;
        }
        BoosterEffects = BoosterEffect.Merge(BoosterEffects);
        // None stands for the whole wallet, and only then does ToDatabaseFormat include the
        // booster effects.
        SaveAndUpload(Consumable.None);
        TimeLimitedBoosterTimer.OnTimerCheck.Raise();
    }

    /// <summary>Adds a booster effect whose time begins now.</summary>
    public void GiveBoosterEffect(
        BoosterEffect boosterEffect, string reason, string eventName, int eventVersion, string placement)
    {
        var timedEffect = boosterEffect.GetTimeLimitedBoosterEffect();
        timedEffect.Activate();
        boosterEffect.SetTimeLimitedBoosterEffect(timedEffect);
        // This changes only the list in memory. Merging, saving and uploading are left to the
        // caller.
        BoosterEffects.Add(boosterEffect);
        string currency = boosterEffect.BoosterId switch
        {
            Consumable.BoosterShovel => "timed_shovel",
            Consumable.BoosterRocket => "timed_rocket",
            Consumable.BoosterPaint => "timed_paint",
            _ => "NULL",
        };
        // The duration is logged times 60, so 1 becomes 60.
        Analytics.LogEventCurrencyChange(Group.None, false, currency, placement, 0,
            timedEffect.duration * 60, 0, 0, "get_" + reason, eventName, 0);
    }

    // An error in the seasonal event must never cost the player a reward.
    public static void ObserveSeasonalCollectionPayout(string eventName, int eventVersion, string reason) =>
        Guard("read a payout", () => Season.ObservePayout(eventName, eventVersion, reason));

    public static void GrantSeasonalCollectionToken(string eventName, int eventVersion, string reason, int amount) =>
        Guard("take a token", () => Season.TryGrant(eventName, eventVersion, reason, amount));

    /// <summary>
    /// Logs an exception instead of passing it on, and drops the result of the call, so callers
    /// can't tell whether the event accepted it.
    /// </summary>
    private static void Guard(string task, Func<bool> call)
    {
        try
        {
            call();
        }
        catch (Exception e)
        {
            Log.Error($"Seasonal Collection Event could not {task}, the reward itself is unaffected: {e}");
        }
    }
}
