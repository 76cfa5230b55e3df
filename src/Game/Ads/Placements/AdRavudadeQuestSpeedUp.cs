/*
 * Lets an ad complete a quest, and keeps the kinds done today in a list that doubles as the daily
 * count. A button holds the wrapper from For, which leads to CanSpeedUp and ShowAd; the base class
 * plays the ad and then runs the callback that extends the list.
 */
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Completes a quest of the pet, once a day for each kind of quest.</summary>
public sealed class AdRavudadeQuestSpeedUp() : AdPlacementBase(
    new(AdPlacement.speedUpQuest_ravudade, "RavudadeQuestSpeedUpAd") { CanSkip = false })
{
    [JsonConverter(typeof(PastTimeConverter))] public DateTime adsWatchedDay;
    public List<RavudadeQuestType> questsSpedUpToday = [];

    protected override int WatchedToday => questsSpedUpToday.Count;
    // Applies SessionCap even when DailyCap is 0, where the base rule would ignore it.
    protected override bool HasSessionLimit => true;
    public override bool IsReady =>
        Util.IsInternetEnabled && (!UsesCountryLimits || !HasCountryLimits || IsGeosAdReady());

    /// <summary>True if the player can complete this quest with an ad.</summary>
    public bool CanSpeedUp(RavudadeQuestType quest)
    {
        // Must precede the lookup, since IsReady skips the reset when no country limits apply, and
        // yesterday's quests would still block.
        ResetExpiredCounts();
        return !questsSpedUpToday.Contains(quest) && IsReady;
    }

    public void ShowAd(RavudadeQuestType quest, Action success, Action fail)
    {
        if (!CanSpeedUp(quest))
        {
            fail();
            return;
        }
        ShowRewardedVideoAd(() =>
        {
            // Runs only after a paid ad, so a failed one leaves the quest available.
            questsSpedUpToday.Add(quest);
            success();
        }, fail, questsSpedUpToday.Count);
    }

    /// <summary>Returns the offer for one quest, for use by a button.</summary>
    public IAdPlacement For(RavudadeQuestType quest) => new QuestPlacement(this, quest);

    protected override void ResetExpiredCounts()
    {
        base.ResetExpiredCounts();
        // A clock set back keeps the list: with the 5th stored, the 4th clears nothing.
        if (adsWatchedDay.Date >= Util.DateNow.Date) return;
        questsSpedUpToday.Clear();
        adsWatchedDay = Util.DateNow.Date;
    }

    private sealed class QuestPlacement(AdRavudadeQuestSpeedUp ad, RavudadeQuestType quest) : IAdPlacement
    {
        public bool IsReady => ad.CanSpeedUp(quest);
        public bool IsSkipAdPerkReady => false;
        public TimeSpan? Pause => null;
        public void ShowAd(Action success, Action fail) => ad.ShowAd(quest, success, fail);
        public void ProceedWithoutAd(Action success, string placement) => ShowAd(success, () => { });
    }
}
