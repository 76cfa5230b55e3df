namespace Zimoweave;

/// <summary>
/// The barter corner, where the player gets packs: for coins, with a pause after each purchase that ends at midnight at
/// the latest, and for a few videos a day. All times are by the server's clock.
/// </summary>
public sealed partial class JigsawEventController : IProductSeller
{
    private const string BarterShop = "barter_shop";

    private static DateTime ServerNow => Player.GetServerTime();

    public IReadOnlyList<BarterCornerItemData> BarterItems => EventData?.barterCornerItemsData ?? [];
    private BarterCornerItemData? FindBarterItem(Consumable pack) =>
        BarterItems.FirstOrDefault(item => item.consumable == pack);

    /// <summary>True if the player has such a pack or can get one in the barter corner.</summary>
    public bool CanGetPack(Consumable pack) => Wallet.Get(pack) > 0 || FindBarterItem(pack) != null;

    /// <summary>True if the player still misses pieces and hasn't visited the barter corner today.</summary>
    public bool IsBarterUnvisited => BarterItems.Count > 0 && !AllPiecesCollected
        && PlayerData.BarterCornerVisitedDate.Date != Util.DateUtcNow.Date;

    public void VisitBarterCorner()
    {
        PlayerData.BarterCornerVisitedDate = Util.DateUtcNow.Date;
        PlayerData.Save();
    }

    /// <summary>Returns when the item can be had again. A time in the past means that it can be had now.</summary>
    public DateTime GetAvailableTime(BarterCornerItemData item)
    {
        var data = PlayerData;
        if (item.watchAdd)
            return HasBarterAdWatchesLeft(item.consumable) ? default : data.barterAdWatchDate.AddDays(1);
        if (!data.bartnerPacksPurchaseTime.TryGetValue(item.consumable, out var purchaseTime)) return default;
        // A new configuration may not sell this pack any more. There is no pause then.
        int cooldownHours = FindBarterItem(item.consumable)?.hoursCooldown ?? 0;
        var cooldownEnd = purchaseTime.AddHours(cooldownHours);
        var midnight = purchaseTime.Date.AddDays(1);
        return cooldownEnd < midnight ? cooldownEnd : midnight;
    }

    // ---- for coins
    /// <summary>
    /// Buys a pack for coins. Returns false if the player has too few, or if the pack isn't available yet.
    /// </summary>
    public bool BuyPack(BarterCornerItemData item)
    {
        if (item.coinPrice < 1 || GetAvailableTime(item) > ServerNow) return false;
        if (Wallet.Get(Consumable.Coin) < item.coinPrice) return false;
        using var savingDelay = SaveSystem.DelaySaving(this, "a pack for coins");
        Wallet.Exchange(Consumable.Coin, item.coinPrice, item.consumable, 1, BarterShop, BarterShop);
        BarterCornerPackPurchase(item.consumable);
        return true;
    }

    /// <summary>Saves when a pack was bought. The pause until the next one begins now.</summary>
    private void BarterCornerPackPurchase(Consumable pack)
    {
        PlayerData.bartnerPacksPurchaseTime[pack] = ServerNow;
        PlayerData.Save();
    }

    // ---- for money
    private BarterCornerBundleData? Bundle => EventData?.barterCornerOffer;

    public bool CanBuyBundle => Bundle is { productId: { Length: > 0 } id, rewards: not null } bundle
        && (bundle.maxPurchases < 1 || PlayerData.barterBundlePurchases < bundle.maxPurchases)
        && (PurchaseController.Instance.HasProduct(id) || PurchaseController.Instance.HasProductData(id));

    /// <summary>
    /// The event itself delivers the bundle, so that the packs and the number of purchases reach the disk together,
    /// even after a restart.
    /// </summary>
    public bool HandlesProduct(string product) => !PlayerData.ended && Bundle?.productId == product;

    public void Deliver(OwedPurchase purchase)
    {
        Wallet.Increase(purchase.rewards, "purchase_offer_" + purchase.product, BarterShop,
            AnalyticGroupUsageType.UseCurrentGroup);
        // A purchase from the last run doesn't count for the limit of this one.
        if (purchase.version == PlayerData.version) PlayerData.barterBundlePurchases++;
        PlayerData.Save();
    }

    // ---- for videos
    public int GetBarterAdWatchesPerDay(Consumable pack) => Math.Max(1, FindBarterItem(pack)?.adWatchesPerDay ?? 1);

    /// <summary>
    /// True if the player may watch another video for this pack. The videos of all packs are counted together, but each
    /// pack has its own limit. If the last one seems to have been watched in the future, the player has to wait.
    /// </summary>
    public bool HasBarterAdWatchesLeft(Consumable pack) => PlayerData.barterAdWatchDate.Date == ServerNow.Date
        ? PlayerData.barterAdWatchesToday < GetBarterAdWatchesPerDay(pack)
        : PlayerData.barterAdWatchDate < ServerNow;

    /// <summary>Gives a pack for a video that was watched.</summary>
    public void GivePackForVideo(Consumable pack)
    {
        Wallet.Increase(pack, 1, BarterShop + "_ad", BarterShop);
        RegisterBarterAdWatch(pack);
    }

    /// <summary>Counts a video. After the last one of the day, the pack counts as bought, too.</summary>
    private void RegisterBarterAdWatch(Consumable pack)
    {
        var data = PlayerData;
        if (data.barterAdWatchDate < ServerNow.Date)
        {
            data.barterAdWatchDate = ServerNow.Date;
            data.barterAdWatchesToday = 0;
        }
        data.barterAdWatchesToday++;
        if (HasBarterAdWatchesLeft(pack)) data.Save();
        else BarterCornerPackPurchase(pack);
    }
}
