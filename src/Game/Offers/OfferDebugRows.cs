/*
 * Fills the testers' pages with buttons that open offer popups, start test runs through TestRuns,
 * or write samples and the player's variants into the log. The buttons' actions run when pressed,
 * not while Fill builds the pages. Apart from the buttons, ResetSegmentationOfferProgress replaces
 * the saved progress of the offers; LogSegmentation shows the variant indexes that such a reset
 * sets.
 */
namespace Zimoweave;

/// <summary>Buttons for testers that start offers at once, or write samples of them into the log.</summary>
public sealed class OfferDebugRows : DebugRows
{
    /// <summary>
    /// Worked out at each read, so a sample made by a button spans one day before to one day after
    /// the press, however long ago the page was filled.
    /// </summary>
    private static DateTime Yesterday => Util.DateNow.AddDays(-1);
    private static DateTime Tomorrow => Util.DateNow.AddDays(1);

    public override void Fill(DebugPages pages)
    {
        var page = pages.LiveOps;
        page.Button(9, "Log Segmentation", LogSegmentation, stays: true);
        page.Button(18, "Show Bigger Better", () => Open(PopupType.BiggerBetter));
        page.Button(41, "Start Bogof offer", TestRuns.Start<BuyOneGetOneFree>, stays: true);
        page.Button(42, "Start Holiday offer", () => { }, stays: true);  // has no effect
        page.Button(43, "Start Chain offer", TestRuns.Start<ChainOffer>, stays: true);
        page.Button(50, "Show Holiday Offer", () => Open(PopupType.HolidayOffer));

        pages.Dev.Button(1, "Log chain offer",
            () => TestRuns.LogConfig(TestRuns.Sample<ChainOffer>(17, Yesterday, Tomorrow), "ChainOffer: "),
            stays: true);
        // Unlike button 1, this sample runs from midnight to midnight and takes its items from the
        // ChainOffers file, which must contain the set "chainoffer_default".
        pages.Dev.Button(70, "Log chain offer", () =>
        {
            var sample = TestRuns.Sample<ChainOffer>(17, Yesterday.Date, Tomorrow.Date);
            // Blocks the calling thread until the file is read. The reading itself runs on another
            // thread and needs nothing from this one, so the wait can end. An error in reading is
            // thrown here.
            var defaults = OfferFiles.Read<EventConfigData>("ChainOffers").GetAwaiter().GetResult();
            // Builds new items from name and rewards alone, so each description becomes the item's
            // name and no price is carried over.
            sample.items = [.. defaults.ChainOfferConfigs!["chainoffer_default"].items
                .Select(item => new OfferItem(item.name, item.rewards))];
            TestRuns.LogConfig(sample, "ChainOffer: ");
        }, stays: true);
    }

    /// <summary>Resets all offers, so that each begins again with the variant that fits the player now.</summary>
    internal static void ResetSegmentationOfferProgress()
    {
        // Without a segmentation, or with a disabled one, the offers start with variant 0.
        int segment = EventsManager.BaseSegmentation is { IsEnabled: true } segmentation
            ? segmentation.GetCurrentSegment() : 0;
        // These objects are new, so whatever the loop doesn't set keeps its initial value. An
        // offer added here must derive from SegmentedOfferData.
        SegmentedOfferData[] offers =
        [
            new ChainOfferPlayerData(), new SuperSalePlayerData(), new BiggerBetterPlayerData(),
            new BuyOneGetOneFreePlayerData(), new HolidayOfferPlayerData(),
        ];
        foreach (var offer in offers)
        {
            offer.version = 0;
            // The holiday offer gets variant 0 whatever the segment is: with segment 3, the other
            // four get 3 and this one 0.
            offer.segmentedIndex = offer is HolidayOfferPlayerData ? 0 : segment;
            offer.Save();
        }
        // Saved with its initial values only; the player's segment isn't applied to it here.
        new ReconversionOfferPlayerData().Save();
        Player.DailyOfferSave.SetupNewOffer();
        // The date has to be cleared before Refresh, so that Refresh already finds the earliest
        // possible date instead of the old one.
        Player.WelcomePackSave.ExpirationDate = default;
        Player.WelcomePackSave.Refresh();
    }

    /// <summary>Writes the player's variant of each offer into the log.</summary>
    private static void LogSegmentation()
    {
        // Like the lines of LogVariant, this is written at error level, although it only reports.
        Log.Error($"--SEGMENTATION PLAYER DATA--\nSegmentationLevel: {Player.SegmentationLevel} | "
            + $"HighestTransactionIn30Days: {Player.GetHighestTransactionInLastDays(30)}");
        // Needs only the event's data. The four event offers below are also left out once the
        // player has ended them.
        if (EventsManager.Get<ChainOfferController>() is { EventData: { } chainConfig } chainOffer)
            LogVariant("CHAIN OFFER", "ChainOffer", chainOffer.PlayerData.segmentedIndex,
                $"config: {chainConfig.existingConfig}");
        if (Player.DailyOfferSave is { currentDailyOffer: { } todaysOffer } dailyOffer)
            LogVariant("DAILY OFFER", "DailyOffer", dailyOffer.segmentedIndex, $"config: {todaysOffer.ProductId}");
        var buyOneGetOne = EventsManager.Get<BuyOneGetOneFreeController>();
        // The pattern also fails if there is no controller, so the lines under it can use it
        // without a null check. If Offer is null, the text after "config: " stays empty.
        if (buyOneGetOne is { EventData: not null, PlayerData.ended: false })
            LogVariant("BOGOF", "BOGOF", buyOneGetOne.PlayerData.segmentedIndex,
                $"config: {buyOneGetOne.Offer?.paidItem.name}");
        var superSale = EventsManager.Get<SuperSaleController>();
        if (superSale is { EventData: not null, PlayerData.ended: false })
            LogVariant("SUPERSALE", "SuperSale", superSale.PlayerData.segmentedIndex,
                $"config: {superSale.Offer?.name}");
        var holidayOffer = EventsManager.Get<HolidayOfferController>();
        if (holidayOffer is { EventData: not null, PlayerData.ended: false })
            LogVariant("HOLIDAY OFFER", "HolidayOffer", holidayOffer.PlayerData.segmentedIndex,
                $"config: {holidayOffer.Offer?.name}");
        var biggerBetter = EventsManager.Get<BiggerBetterController>();
        // Three names are joined, as this offer has three sizes. Without an offer they count as
        // empty, and only the two separators remain.
        if (biggerBetter is { EventData: not null, PlayerData.ended: false })
            LogVariant("FLORRIN", "Florrin", biggerBetter.PlayerData.segmentedIndex, "configs: " + string.Join(" | ",
                biggerBetter.Offer?.Small.name, biggerBetter.Offer?.Medium.name, biggerBetter.Offer?.Large.name));
        // Read straight from the save instead of through a controller, so no running event is
        // needed for this line.
        if (SaveSystem.GetData<ReconversionOfferPlayerData>() is { ended: false } reconversion)
            LogVariant("RECONVERSION", "ReconversionOffer", reconversion.segmentedIndex,
                $"config: {reconversion.CurrentOffer?.name}");
        if (Player.WelcomePackSave is { CurrentPack: { } pack } welcomePack)
            LogVariant("WELCOME PACK", "WelcomePack", welcomePack.SegmentationLevel,
                $"config description: {pack.description}");

        // Writes two lines for each offer, for example "--SEGMENTATION BOGOF--" and then "BOGOF
        // index: 2 config: " with the item's name.
        static void LogVariant(string title, string offer, int index, string config) =>
            Log.Error($"--SEGMENTATION {title}--\n{offer} index: {index} {config}");
    }
}
