namespace Zimoweave;

/// <summary>
/// Offers to remove interstitials, once the player has seen one: with a button among the offers, a banner in the shop,
/// and one popup that opens by itself. After any purchase the offer disappears, because players who have paid get no
/// interstitials.
/// </summary>
public sealed class RemoveAdsController() : LiveEvent(EventName.RemoveAds, "remove_ads", IconName)
{
    public const string IconName = "closed-curtain";

    public override bool IsOffer => true;
    public override DateTime EndTime => DateTime.MaxValue;
    private static bool IsDue => AdsController.HasWatchedInterstitial && AdsController.Instance.AreInterstitialsEnabled
        && AdsController.GetRemoveAdsOffers().Count > 0;

    /// <summary>The place that analytics gets for popups about interstitials.</summary>
    public static PopupPlacement InterstitialPopupPlacement =>
        ZimoSceneManager.Instance.IsOutOfGameScenes() ? PopupPlacement.Map : PopupPlacement.Level;
    internal override PopupInfo OpenReason =>
        new(PopupGroup.None, InterstitialPopupPlacement, PopupPlacementType.Event, "interstitial");
    public static string RemoveAdsPopupSpec => string.Join(',',
        AdsController.GetRemoveAdsOffers().Select(offer => offer.StoreProductId).Where(id => id != ""));

    public override void UpdateRun()
    {
        if (!IsDue)
        {
            DisableEvent();
            return;
        }
        EnableEvent();
        if (!AdsController.Interstitials.removeAdsPopupShown) Game.AddMapInteraction(new ShowPopupOnce());
    }

    protected override void OnEnabled(Owner subscriptions)
    {
        ShopOffers.Instance.Add(ShopPlace.RemoveAds, MakeShopOffer);
        subscriptions.Start(DisableWhenNotDue());
    }

    private ShopOffer? MakeShopOffer()
    {
        string? product = AdsController.GetRemoveAdsOffers().FirstOrDefault()?.StoreProductId;
        if (string.IsNullOrEmpty(product) || !isEventActive) return null;
        return new(product, [])
        {
            popup = PopupType.RemoveAds, liveEvent = this, isPromoted = true, message = Text.Shop("best_value"),
            button = Text.LiveOps("zimo_club_buy"), description = Text.Misc("remove_ads_desc_banner"),
        };
    }

    private Steps DisableWhenNotDue()
    {
        while (IsDue) yield return Wait.Seconds(1);
        DisableEvent();
    }

    /// <summary>Opens the popup by itself, once for each player and before everything else that waits.</summary>
    private sealed class ShowPopupOnce : ZimoInteraction
    {
        public ShowPopupOnce() => priority = 99_999_999;

        public override void Run()
        {
            AdsController.Interstitials.removeAdsPopupShown = true;
            AdsController.Interstitials.Save();
            PopupManager.Instance.ShowPopupLater(PopupType.RemoveAds, onHideCallback: Game.RunMapInteractionQueue,
                popupInfo: EventsManager.Get<RemoveAdsController>().OpenReason);
        }
    }
}
