using Newtonsoft.Json;

namespace Zimoweave;

public enum BiggerBetterBundle { Small = 1, Medium = 2, Large = 3 }

[Stored("BiggerBetter")]
public sealed class BiggerBetterPlayerData : SegmentedOfferData
{
    [JsonProperty("segmentationLevel")] public override int segmentedIndex { get; set; }
    public List<BiggerBetterBundle> purchasedBundles = [];

    public bool IsBundleAvailable(BiggerBetterBundle bundle) => !purchasedBundles.Contains(bundle);
}

public sealed class BiggerBetterController() : SegmentedOffer<BiggerBetter, BiggerBetterPlayerData, BiggerBetterOffer>(
    EventName.BiggerBetter, "biggerbetter", "package", "biggerbetter", BaseSegmentationOffer.BiggerBetter)
{
    protected override string AnalyticsName => "florrin";
    protected override Shelf Stored(EventConfigData store) => new(store.BiggerBetterConfigs,
        store.BiggerBetterBaseSegmentation, store.BiggerBetterBaseSegmentationElevated,
        store.BiggerBetterRfmSegmentation);
    protected override List<BiggerBetterOffer> OffersOf(BiggerBetter config) => config.segmentedOffers;
    protected override SegmentationConditions? ConditionsOf(BiggerBetterOffer offer) => offer.SegmentationConditions;

    protected override void Register(BiggerBetterOffer offer)
    {
        foreach (var item in new[] { offer.Small, offer.Medium, offer.Large })
            PurchaseController.Instance.UpdateProductData(item.name, Holds(item));
    }

    private static List<Reward> Holds(OfferItem item) =>
        JigsawEventController.WithPacks(item.description, item.rewards);

    /// <summary>Each can be bought once.</summary>
    public void SavePurchasedBundle(BiggerBetterBundle bundle)
    {
        PlayerData.purchasedBundles.Add(bundle);
        if (PlayerData.purchasedBundles.Count > 2) EndEvent();
        else PlayerData.Save();
    }

    /// <summary>The shop shows the largest.</summary>
    protected override void OnEnabled(Owner run) => ShopOffers.Instance.Add(ShopPlace.BiggerBetter, () =>
        Offer is not { Large: var item } || !PlayerData.IsBundleAvailable(BiggerBetterBundle.Large) ? null
            : Banner(item.name, Holds(item), Text.Shop("best_value"), "biggerbetter",
                () => SavePurchasedBundle(BiggerBetterBundle.Large)));
}
