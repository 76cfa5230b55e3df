namespace Zimoweave;

/// <summary>Buttons for testers that start offers at once, or write samples of them into the log.</summary>
public sealed class OfferDebugRows : DebugRows
{
    private static DateTime Yesterday => Util.DateNow.AddDays(-1);
    private static DateTime Tomorrow => Util.DateNow.AddDays(1);

    public override void Fill(DebugPages pages)
    {
        var page = pages.LiveOps;
        page.Button(9, "Log Segmentation", LogSegmentation, stays: true);
        page.Button(18, "Show Bigger Better", () => Open(PopupType.BiggerBetter));
        page.Button(41, "Start Bogof offer", TestRuns.Start<BuyOneGetOneFree>, stays: true);
        page.Button(42, "Start Holiday offer", () => { }, stays: true);
        page.Button(43, "Start Chain offer", TestRuns.Start<ChainOffer>, stays: true);
        page.Button(50, "Show Holiday Offer", () => Open(PopupType.HolidayOffer));

        pages.Dev.Button(1, "Log chain offer",
            () => TestRuns.LogConfig(TestRuns.Sample<ChainOffer>(17, Yesterday, Tomorrow), "ChainOffer: "),
            stays: true);
        pages.Dev.Button(70, "Log chain offer", () =>
        {
            var sample = TestRuns.Sample<ChainOffer>(17, Yesterday.Date, Tomorrow.Date);
            var own = OfferFiles.Read<EventConfigData>("ChainOffers").GetAwaiter().GetResult();
            sample.items = [.. own.ChainOfferConfigs!["chainoffer_default"].items
                .Select(item => new OfferItem(item.name, item.rewards))];
            TestRuns.LogConfig(sample, "ChainOffer: ");
        }, stays: true);
    }

    /// <summary>Resets all offers, so that each begins again with the variant that fits the player now.</summary>
    internal static void ResetSegmentationOfferProgress()
    {
        int segment = EventsManager.BaseSegmentation is { IsEnabled: true } segmentation
            ? segmentation.GetCurrentSegment() : 0;
        SegmentedOfferData[] offers =
        [
            new ChainOfferPlayerData(), new SuperSalePlayerData(), new BiggerBetterPlayerData(),
            new BuyOneGetOneFreePlayerData(), new HolidayOfferPlayerData(),
        ];
        foreach (var offer in offers)
        {
            offer.version = 0;
            offer.segmentedIndex = offer is HolidayOfferPlayerData ? 0 : segment;
            offer.Save();
        }
        new ReconversionOfferPlayerData().Save();
        Player.DailyOfferSave.SetupNewOffer();
        Player.WelcomePackSave.ExpirationDate = default;
        Player.WelcomePackSave.Refresh();
    }

    /// <summary>Writes the player's variant of each offer into the log.</summary>
    private static void LogSegmentation()
    {
        Log.Error($"--SEGMENTATION PLAYER DATA--\nSegmentationLevel: {Player.SegmentationLevel} | "
            + $"HighestTransactionIn30Days: {Player.GetHighestTransactionInLastDays(30)}");
        if (EventsManager.Get<ChainOfferController>() is { EventData: { } chains } chain)
            Tell("CHAIN OFFER", "ChainOffer", chain.PlayerData.segmentedIndex, $"config: {chains.existingConfig}");
        if (Player.DailyOfferSave is { currentDailyOffer: { } today } daily)
            Tell("DAILY OFFER", "DailyOffer", daily.segmentedIndex, $"config: {today.ProductId}");
        if (EventsManager.Get<BuyOneGetOneFreeController>() is { EventData: not null, PlayerData.ended: false } bogof)
            Tell("BOGOF", "BOGOF", bogof.PlayerData.segmentedIndex, $"config: {bogof.Offer?.paidItem.name}");
        if (EventsManager.Get<SuperSaleController>() is { EventData: not null, PlayerData.ended: false } sale)
            Tell("SUPERSALE", "SuperSale", sale.PlayerData.segmentedIndex, $"config: {sale.Offer?.name}");
        if (EventsManager.Get<HolidayOfferController>() is { EventData: not null, PlayerData.ended: false } feast)
            Tell("HOLIDAY OFFER", "HolidayOffer", feast.PlayerData.segmentedIndex, $"config: {feast.Offer?.name}");
        if (EventsManager.Get<BiggerBetterController>() is { EventData: not null, PlayerData.ended: false } three)
            Tell("FLORRIN", "Florrin", three.PlayerData.segmentedIndex, "configs: " + string.Join(" | ",
                three.Offer?.Small.name, three.Offer?.Medium.name, three.Offer?.Large.name));
        if (SaveSystem.GetData<ReconversionOfferPlayerData>() is { ended: false } again)
            Tell("RECONVERSION", "ReconversionOffer", again.segmentedIndex, $"config: {again.CurrentOffer?.name}");
        if (Player.WelcomePackSave is { CurrentPack: { } pack } welcome)
            Tell("WELCOME PACK", "WelcomePack", welcome.SegmentationLevel, $"config description: {pack.description}");

        static void Tell(string title, string offer, int index, string config) =>
            Log.Error($"--SEGMENTATION {title}--\n{offer} index: {index} {config}");
    }
}
