/*
 * Shows a row for each of the first offers from AdsController.GetRemoveAdsOffers and takes the
 * player from the tap to the payout. A row gets a buy button only if the shop has its product. The
 * button calls Buy, which hands PurchaseManager a callback to GiveRewards; that pays the offer's
 * rewards, then asks for the reward popup. The caller's openedFrom goes along with the purchase.
 */
namespace Zimoweave;

/// <summary>Sells the offers that remove interstitials. Each of them contains other rewards, too.</summary>
public sealed class RemoveAdsPopup : PopupBase
{
    /// <summary>
    /// Offers after the third get no row, but Spec has no such cut and can name their products too.
    /// </summary>
    private const int MaxOffers = 3;

    private string openedFrom = "popup";

    public override string Spec => RemoveAdsController.RemoveAdsPopupSpec;

    /// <summary>
    /// A null param, or one that is not a string, keeps the earlier value, at first "popup".
    /// </summary>
    protected override void AfterOnSnow(object? param) => openedFrom = param as string ?? openedFrom;

    protected override Node Build() => new PopupCard(Text.Shop("remove_ads_name"))
    {
        Children =
        [
            new PictureWindow(420, new Curtain(Length.FillCapped.Value))
            {
                LeaningOut = new Zimo(300, ZimoPose.Wave) { Anchor = Place.BottomLeft, Offset = new(-10, 30) },
                CoveredHeight = 50,
            },
            new PopupText(Text.Shop("remove_ads_explained")),
            .. AdsController.GetRemoveAdsOffers().Take(MaxOffers).Select(MakeRow),
        ],
    };

    /// <summary>
    /// Select counts index from 0, so only the top row has the warm button. A row without a button
    /// still shows its tiles.
    /// </summary>
    private Box MakeRow(RemoveAdsOffer offer, int index) => new()
    {
        Width = Length.Fill, Radius = 48, Fill = Palette.Cream, Padding = new(26, 18, 26, 22), Layout = Layout.Row(18),
        Children =
        [
            new Node
            {
                Width = Length.Fill,
                Children =
                [
                    new TileRows([MakeNoAdsTile(), .. offer.Rewards.Select(reward => new OfferItemUI(reward))], gap: 12)
                        { Anchor = Place.Left },
                ],
            },
            .. When(IsSold(offer.StoreProductId), () =>
                new BuyButton(PurchaseController.Instance.GetDisplayPrice(offer.StoreProductId),
                    () => Buy(offer))
                {
                    Name = "buy", Width = 250, Height = 132, Radius = 48, Padding = new(16, 0, 16, 14),
                    buttonText = { FontSize = 58 }, Tone = index == 0 ? Tone.Warm : Tone.Green,
                }),
        ],
    };

    /// <summary>
    /// True if the shop has the product. Otherwise a warning is logged, because the configuration is wrong.
    /// </summary>
    private static bool IsSold(string id)
    {
        bool isSold = PurchaseController.Instance.HasProductData(id);
        // An empty id gives no warning: it is RemoveAdsOffer's default for a platform whose
        // product id was not set.
        if (!isSold && id != "")
            DebugLogger.LogWarning(LoggingTopic.Ads, $"[RemoveAds] product {id} from the interstitial config is "
                + "missing from PurchaseController - hiding the buy button.");
        return isSold;
    }

    /// <summary>Builds the tile for "no more ads", which comes first in each offer.</summary>
    private static Box MakeNoAdsTile() => new()
    {
        Width = 132, Height = 156, Radius = 32, Fill = Palette.Paper,
        Children = [new Icon(RemoveAdsController.IconName, 104)],
    };

    /// <summary>
    /// The lambda captures this row's offer, so the rewards paid match the button that was tapped.
    /// </summary>
    private void Buy(RemoveAdsOffer offer) => PurchaseManager.PurchaseProduct(offer.StoreProductId, openedFrom,
        "remove_ads_popup", "", 0, this, (_, _, id) => GiveRewards(offer, id), skipDefaultHandle: true,
        productDescription: "remove_ads", rewards: offer.Rewards);

    /// <summary>
    /// The no-ads tile is not an entry in offer.Rewards, so the reward popup gets the curtain
    /// separately, as extraIcon.
    /// </summary>
    private static void GiveRewards(RemoveAdsOffer offer, string id)
    {
        PurchaseController.Instance.GiveRewards(offer.Rewards, "purchase_offer_" + id, "remove_ads_popup");
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward, new RewardParam(offer.Rewards)
        {
            purchased = true, title = "remove_ads_purchased", extraIcon = RemoveAdsController.IconName,
        });
    }
}
