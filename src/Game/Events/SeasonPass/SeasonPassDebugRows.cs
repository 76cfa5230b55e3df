/*
 * Adds season pass rows to the developer page, and gives the controller the methods behind two of
 * them: a text summary and a reset that saves a fresh progress record.
 */
namespace Zimoweave;

/// <summary>Gives testers points of the season, and lets them reset it.</summary>
public sealed class SeasonPassDebugRows : DebugRows
{
    private static SeasonPassController Pass => EventsManager.Get<SeasonPassController>();

    public override void Fill(DebugPages pages)
    {
        // Skips the IsCollecting check that levels and quests go through. Tiers reached this way
        // are only queued, and paid later.
        pages.Dev.Number(12, "ADD SEASONPASS", points => Pass.GiveDirectCurrency(points, "dev", "reward_dev"));
        pages.Dev.Button(13, "SEASONPASS INFO", () =>
            DebugTool.Instance.ShowDebugPopup("Season Pass Info", Pass.SeasonPassInfo()));
        // Looks up the controller while the page is filled; the lambdas look it up at each press.
        pages.Dev.Button(14, "RESET SEASONPASS", Pass.ResetSeasonPass);
        pages.Dev.Button(15, "Open SeasonPassEnd popup", () =>
            PopupManager.Instance.ShowPopupNow(PopupType.SeasonPassEnd));
    }
}

// For testers.
public sealed partial class SeasonPassController
{
    /// <summary>
    /// The day shown counts from 1, but thresholds are indexed from 0: day 1 uses entry 0.
    /// </summary>
    public string SeasonPassInfo() => EventData?.CustomConditions is not { } conditions ? "No season" :
        $"""
        Start date: {conditions.DateStart}, End date: {conditions.DateEnd}
        Current day: {(Now - conditions.DateStart).Days + 1}, Player ahead threshold:{AheadThreshold}
        Season pass points: {Points}, Last coin amount shown: {PlayerData.LastCoinAmountShown}
        Player entry date: {PlayerData.playerEntryDate}, Priority popups: {IsTopPriorityPhase}
        """;

    /// <summary>Resets the season as if it had just begun. The player loses the pass and all looks.</summary>
    public void ResetSeasonPass()
    {
        if (EventData == null) return;
        // Whatever isn't copied here, such as points, paid tiers and the pass, returns to its
        // default.
        var data = new SeasonPassPlayerData
        {
            version = PlayerData.version, ended = PlayerData.ended, justActivated = true,
        };
        Setup(data);
        data.Save();
        Cosmetics.cosmeticsSave.Clear();
        Cosmetics.Init();
        Cosmetics.SaveOnline();
    }
}
