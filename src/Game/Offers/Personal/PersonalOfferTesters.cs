/*
 * Puts a player's offers back to an early state by changing their saved records. The two buttons
 * change the records, send the welcome pack's record to the server and then quit the game, while
 * ResetSegmentationOfferProgress renews the offers without quitting. DebugStartWelcomePack sits in
 * WelcomePackSave, where it can use that class's private lists.
 */
namespace Zimoweave;

/// <summary>The first days of a player once more, or the days after them.</summary>
public sealed class PersonalOfferTesters : TestersRows
{
    private static WebServiceController Web => WebServiceController.Instance;
    private static WelcomePackSave Welcome => Player.WelcomePackSave;
    private static DailyOfferSave Daily => Player.DailyOfferSave;

    public override void Fill(TestersPages pages)
    {
        pages.Dev.Button(8, "Start Welcome Pack (Daily Offer off)", () => Restart(Welcome.DebugStartWelcomePack));
        pages.Dev.Button(9, "Start Daily Offer (Welcome Pack off)", () => Restart(DebugStartDailyOffer));
    }

    /// <summary>The game quits when the server knows.</summary>
    private static void Restart(Action offer)
    {
        // Has to run before the request, which is meant to carry the change. If it throws, nothing
        // is sent and the game stays open.
        offer();
        Web.Request(Web.SavePlayerSettings("welcomePackSave"),
            () => DebugTool.Instance.Start(DebugTool.QuitAfterSavesFlushed()));
    }

    private static void DebugStartDailyOffer()
    {
        (Welcome.WelcomePackFinished, Welcome.ExpirationDate) = (true, Util.DateNow);
        // WelcomePackFinished must be true here, because OfferAvailable stays false without it,
        // whatever the daily offer's state.
        Welcome.Save();
        (Daily.state, Daily.endTime) = (DailyOfferSave.State.Available, default);
        Daily.Save();
        PopupQueue.Instance.ClearCooldown("ndailyoffer");
        Log.Error("--START DAILY OFFER--\nDaily offer: expired, picks a new one on next launch\nWelcome pack shown: "
            + Welcome.ShownInUi);
    }

    /// <summary>Each offer begins anew, with the variant that is for the player as they are now.</summary>
    internal static void ResetSegmentationOfferProgress()
    {
        // Without an enabled base segmentation, each offer below starts at segment 0.
        int segment = EventsManager.BaseSegmentation is { IsEnabled: true } by ? by.GetCurrentSegment() : 0;
        SegmentedOfferData[] offers =
        [
            new ChainOfferPlayerData(), new SuperSalePlayerData(), new BiggerBetterPlayerData(),
            new BuyOneGetOneFreePlayerData(), new HolidayOfferPlayerData(),
        ];
        // The holiday offer gets index 0 even if the player's segment is higher.
        foreach (var offer in offers)
        {
            (offer.version, offer.segmentedIndex) = (0, offer is HolidayOfferPlayerData ? 0 : segment);
            offer.Save();
        }
        // A blank record has no activation date, so TryBegin finds the pause already over.
        new ReconversionOfferPlayerData().Save();
        // Called directly, since CheckForDailyOffer could keep an offer whose day isn't over.
        Daily.SetupNewOffer();
        // With this date the pack counts as expired, so Refresh chooses again, unless the packs
        // are already finished.
        Welcome.ExpirationDate = default;
        Welcome.Refresh();
    }
}

// For testers.
public sealed partial class WelcomePackSave
{
    /// <summary>As if the player had just come.</summary>
    public void DebugStartWelcomePack()
    {
        bool isOff = ConfigVariables.WelcomePackSegmentationKillswitch > 0;
        var (key, list) = (CurrentConfigKey, isOff ? null : CurrentList);
        // A null list, as when the killswitch is on, and an empty one both lead to the default
        // list. The key changes along with it.
        if (list is not { Count: > 0 })
            (key, list) = (Default, SegmentedOffers.GetValueOrDefault(Default));
        if (list is not { Count: > 0 }) throw new InvalidOperationException("There is no welcome pack");
        // Gives -1 if no pack fits; the pack at index 0 is then taken, and the log reports the
        // conditions as not passed.
        int first = list.FindIndex(pack => pack.SegmentationConditions is { WelcomeSegmentationLevel: null } conditions
            && conditions.PassedConditionsIgnoringFirstInstall());
        var taken = list[Math.Max(0, first)];
        (WelcomePackFinished, IntroPopupShown) = (false, false);
        Take(taken, Math.Max(0, first), key, Util.DateNow);
        // UpdateRun sells only products that have a price, so the pack's product data is updated
        // here as in Refresh.
        PurchaseController.Instance.UpdateProductData(taken.name, taken.rewards, "percentage_more");
        Log.Error($"--START WELCOME PACK--\nConfig: {key}\nPack: {taken.name} (index {SegmentationLevel})\n"
            + $"Passed conditions: {first >= 0}\nExpires: {ExpirationDate}\n"
            + $"Daily offer active: {DailyOfferSave.IsDailyOfferActive}");
    }
}
