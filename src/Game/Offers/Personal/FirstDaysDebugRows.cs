/*
 * Rewrites the saved records of the welcome pack and the daily offer, so that the game's normal
 * checks find the wanted state. Both buttons go through Restart, which makes the change, sends the
 * welcome pack's record to the server and quits from the callback of that request.
 */
namespace Zimoweave;

/// <summary>
/// Buttons for testers that restart the welcome pack or skip to the daily offer. The game then quits, and the change
/// shows at its next start.
/// </summary>
public sealed class FirstDaysDebugRows : DebugRows
{
    private static WebServiceController Web => WebServiceController.Instance;
    private static WelcomePackSave Pack => Player.WelcomePackSave;

    public override void Fill(DebugPages pages)
    {
        pages.Dev.Button(8, "Start Welcome Pack (Daily Offer off)", () => Restart(DebugStartWelcomePack));
        pages.Dev.Button(9, "Start Daily Offer (Welcome Pack off)", () => Restart(DebugStartDailyOffer));
    }

    private static void Restart(Action startOffer)
    {
        startOffer();
        Web.Request(Web.SavePlayerSettings("welcomePackSave"),
            () => DebugTool.Instance.Start(DebugTool.QuitAfterSavesFlushed()));
    }

    private static void DebugStartWelcomePack()
    {
        // If no first pack fits, RestartPacks takes the one at index 0 and returns false.
        bool hasPassed = Pack.RestartPacks();
        Log.Error($"--START WELCOME PACK--\nConfig: {Pack.ConfigKey}\nPack: {Pack.CurrentPack!.name} (index "
            + $"{Pack.SegmentationLevel})\nPassed conditions: {hasPassed}\nExpires: {Pack.ExpirationDate}\n"
            + $"Daily offer active: {DailyOfferSave.IsDailyOfferActive}");
    }

    private static void DebugStartDailyOffer()
    {
        Pack.WelcomePackFinished = true;
        // A pack is active only while this date is later than now, so the pack ends at once.
        Pack.ExpirationDate = Util.DateNow;
        Pack.Save();
        var dailyOffer = Player.DailyOfferSave;
        dailyOffer.state = DailyOfferSave.State.Available;
        // The default date is long past, so CheckForDailyOffer takes the day as over and calls
        // SetupNewOffer.
        dailyOffer.endTime = default;
        dailyOffer.Save();
        PopupQueue.Instance.ClearCooldown("ndailyoffer");
        Log.Error("--START DAILY OFFER--\nDaily offer: expired, picks a new one on next launch\n"
            + $"Welcome pack shown: {Pack.ShownInUi}");
    }
}
