namespace Zimoweave;

// On the last days all missed doors are offered at once, for money.
public sealed partial class AdventCalendarController : IProductSeller
{
    /// <summary>The rewards of the last purchase, until the player is shown them.</summary>
    private List<Reward> purchasedRewards = [];

    private IEnumerable<AdventCalendarLastChanceOffer> LastChanceOffers =>
        EventData?.Offers ?? new AdventCalendar().Offers;

    public bool IsLastChanceActive
    {
        get
        {
            if (!isEventActive || PlayerData.ended || EventData is not { } config || IsPastWindow) return false;
            var start = config.End.AddDays(-Math.Max(0, config.LastChanceDaysBeforeEnd));
            return Util.DateUtcNow >= start && GetMissedDays().Count > 0;
        }
    }

    /// <summary>
    /// Returns the smallest product that opens all missed doors. If none opens so many, returns the largest one. Null
    /// if there is nothing to sell.
    /// </summary>
    public string? GetLastChanceProductId()
    {
        int missed = GetMissedDays().Count;
        if (missed == 0) return null;
        var offers = LastChanceOffers.Where(offer => !string.IsNullOrEmpty(offer.ProductId)).ToArray();
        var smallestForAll = offers.Where(offer => offer.MaxMissedDays >= missed).MinBy(offer => offer.MaxMissedDays);
        var largest = offers.MaxBy(offer => offer.MaxMissedDays);
        return (smallestForAll ?? largest)?.ProductId;
    }

    public List<Reward> GetMissedDoorRewards() => [.. GetMissedDays().SelectMany(GetDoorRewards)];

    public bool HandlesProduct(string product) => LastChanceOffers.Any(offer => offer.ProductId == product);

    /// <summary>
    /// False as long as it isn't known which doors were bought. If the player has paid on another device, this one may
    /// have no missed doors, or not know them yet.
    /// </summary>
    public bool CanDeliver(string product)
    {
        bool isShown = SaveSystem.GetData<PurchasesSave>().FindShown(product) is { rewards.Count: > 0 };
        if (EventData is not { } config) return isShown && EventsManager.Instance.HasEventList;
        return isShown || config.Version == PlayerData.version && GetMissedDays().Count > 0;
    }

    /// <summary>Returns what a purchase has just given, and forgets it. The caller shows it to the player.</summary>
    internal List<Reward> TakePurchasedRewards()
    {
        var rewards = purchasedRewards;
        purchasedRewards = [];
        return rewards;
    }

    /// <summary>
    /// Opens the doors that the player was shown before paying, and those that were missed since. If another calendar
    /// has begun meanwhile, the player gets the rewards without any doors. If it isn't known what was shown, the missed
    /// doors of this calendar open.
    /// </summary>
    public void Deliver(OwedPurchase bought)
    {
        bool isThisRun = EventData?.Version == PlayerData.version
            && (bought.version == PlayerData.version || bought.rewards.Count == 0);
        int[] shownDays = [.. bought.details.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
        if (!isThisRun)
        {
            purchasedRewards = Pay(bought.rewards, $"purchase_offer_{bought.product}", AnalyticsPlace,
                () => { }, AnalyticGroupUsageType.UseCurrentGroup, version: bought.version);
            return;
        }
        purchasedRewards = OpenPurchasedDoors(shownDays.Union(GetMissedDays()).Order());
        if (IsPastWindow) PayFinalReward();
    }
}
