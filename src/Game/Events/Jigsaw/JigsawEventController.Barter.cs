namespace Zimoweave;

/// <summary>
/// The corner where packs are traded: for coins, with a pause that ends at midnight, and for a few videos a day. All by
/// the server's clock.
/// </summary>
public sealed partial class JigsawEventController
{
    private const string Corner = "barter_shop";

    private static DateTime ServerNow => Player.GetServerTime();

    public IReadOnlyList<BarterCornerItemData> BarterItems => EventData?.barterCornerItemsData ?? [];
    private BarterCornerItemData? ItemOf(Consumable pack) => BarterItems.FirstOrDefault(one => one.consumable == pack);

    /// <summary>The player holds one, or it is for sale.</summary>
    public bool CanGet(Consumable pack) => Wallet.Get(pack) > 0 || ItemOf(pack) != null;

    /// <summary>The player hasn't looked in today, and could use a piece.</summary>
    public bool IsBarterNew => BarterItems.Count > 0 && !AllPiecesCollected
        && PlayerData.BarterCornerVisitedDate.Date != Util.DateUtcNow.Date;

    public void VisitBarterCorner()
    {
        PlayerData.BarterCornerVisitedDate = Util.DateUtcNow.Date;
        PlayerData.Save();
    }

    /// <summary>When the item can be had again; a moment that has passed: now.</summary>
    public DateTime ReadyAt(BarterCornerItemData item)
    {
        var data = PlayerData;
        if (item.watchAdd)
            return HasBarterAdWatchesLeft(item.consumable) ? default : data.barterAdWatchDate.AddDays(1);
        if (!data.bartnerPacksPurchaseTime.TryGetValue(item.consumable, out var bought)) return default;
        int pause = ItemOf(item.consumable)?.hoursCooldown ?? 0;    // the corner may have closed meanwhile
        var (rested, midnight) = (bought.AddHours(pause), bought.Date.AddDays(1));
        return rested < midnight ? rested : midnight;
    }

    // ---- for coins
    /// <summary>False: the player has too few.</summary>
    public bool BuyPack(BarterCornerItemData item)
    {
        if (item.coinPrice < 1 || ReadyAt(item) > ServerNow) return false;
        if (Wallet.Get(Consumable.Coin) < item.coinPrice) return false;
        using var together = SaveSystem.Hold(this, "a pack for coins");
        Wallet.Exchange(Consumable.Coin, item.coinPrice, item.consumable, 1, Corner, Corner);
        BarterCornerPackPurchase(item.consumable);
        return true;
    }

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

    /// <summary>So that the packs and their count reach the disk together, also after a restart.</summary>
    public override bool Delivers(string product) => !PlayerData.ended && Bundle?.productId == product;

    public override void Deliver(OwedPurchase bought)
    {
        Wallet.Increase(bought.rewards, "purchase_offer_" + bought.product, Corner,
            AnalyticGroupUsageType.UseCurrentGroup);
        if (bought.version == PlayerData.version) PlayerData.barterBundlePurchases++;    // else the last run's
        PlayerData.Save();
    }

    // ---- for videos
    public int GetBarterAdWatchesPerDay(Consumable pack) => Math.Max(1, ItemOf(pack)?.adWatchesPerDay ?? 1);

    /// <summary>One count for all packs; each has its own limit.</summary>
    public bool HasBarterAdWatchesLeft(Consumable pack) => PlayerData.barterAdWatchDate.Date == ServerNow.Date
        ? PlayerData.barterAdWatchesToday < GetBarterAdWatchesPerDay(pack)
        : PlayerData.barterAdWatchDate < ServerNow;

    /// <summary>A video was seen.</summary>
    public void GivePackForVideo(Consumable pack)
    {
        Wallet.Increase(pack, 1, Corner + "_ad", Corner);
        RegisterBarterAdWatch(pack);
    }

    private void RegisterBarterAdWatch(Consumable pack)
    {
        var data = PlayerData;
        if (data.barterAdWatchDate < ServerNow.Date)
            (data.barterAdWatchDate, data.barterAdWatchesToday) = (ServerNow.Date, 0);
        data.barterAdWatchesToday++;
        if (HasBarterAdWatchesLeft(pack)) data.Save();
        else BarterCornerPackPurchase(pack);
    }
}
