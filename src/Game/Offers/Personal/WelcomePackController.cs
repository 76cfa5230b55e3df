namespace Zimoweave;

/// <summary>The offer of the welcome packs. Each can be bought several times until it ends.</summary>
public sealed class WelcomePackController()
    : PersonalOffer(EventName.WelcomePack, "welcome_pack", "bouquet", "nwelcome", ShopPlace.WelcomePack)
{
    private static WelcomePackSave Pack => Player.WelcomePackSave;

    public override CardColours CardColours => CardColours.Honey;
    protected override DateTime Now => Util.DateNow;
    public override DateTime EndTime => Pack.ExpirationDate;
    protected override bool IsOffered => Pack.ShownInUi;
    protected override void Refresh() => Pack.Refresh();

    protected override ShopOffer? SaleContent => Pack.CurrentPack is { } pack
        ? new(pack.name, pack.rewards)
        {
            productDescription = pack.description, eventName = EventId, version = Player.EventConfigData.Version,
            segmentedIndex = EventsManager.GetCurrentPlayerSegment(Pack.SegmentationLevel),
        }
        : null;

    /// <summary>The same pack, reported under the shop's own name.</summary>
    protected override ShopOffer? SaleInShop => Sale is { } sale
        ? sale with { eventName = "", version = 0, versionInShop = sale.version, segmentedIndex = -1 } : null;

    /// <summary>When the last pack has ended, starts the daily offer.</summary>
    public override void UpdateRun()
    {
        bool wasOver = Pack.WelcomePackFinished;
        base.UpdateRun();
        if (!wasOver && Pack.WelcomePackFinished) EventsManager.Get<DailyOfferController>().UpdateRun();
    }

    protected override bool IsDue()
    {
        if (!isEventActive) return false;
        Pack.IntroPopupShown = true;
        Pack.Save();
        return true;
    }
}
