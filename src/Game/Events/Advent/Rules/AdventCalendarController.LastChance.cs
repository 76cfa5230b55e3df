namespace Zimoweave;

// On the last days all missed doors are offered at once, for money.
public sealed partial class AdventCalendarController
{
    private IEnumerable<AdventCalendarLastChanceOffer> LastChanceOffers =>
        EventData?.Offers ?? new AdventCalendar().Offers;

    public bool IsLastChanceActive => isEventActive && !PlayerData.ended && EventData is { } config && !IsPastWindow
        && Util.DateUtcNow >= config.End.AddDays(-Math.Max(0, config.LastChanceDaysBeforeEnd))
        && GetMissedDays().Count > 0;

    /// <summary>The smallest offer that opens them all, else the largest.</summary>
    public string? GetLastChanceProductId()
    {
        int missed = GetMissedDays().Count;
        if (missed == 0) return null;
        var offers = LastChanceOffers.Where(offer => !string.IsNullOrEmpty(offer.ProductId)).ToArray();
        return (offers.Where(offer => offer.MaxMissedDays >= missed).MinBy(offer => offer.MaxMissedDays)
            ?? offers.MaxBy(offer => offer.MaxMissedDays))?.ProductId;
    }

    public List<Reward> GetMissedDoorRewards() => [.. GetMissedDays().SelectMany(GetDoorRewards)];

    public override bool Delivers(string product) => LastChanceOffers.Any(offer => offer.ProductId == product);

    /// <summary>
    /// Not before it is known which doors they are. Who paid on another device may have none to open here, or not yet.
    /// </summary>
    public override bool CanDeliver(string product)
    {
        bool isShown = SaveSystem.GetData<PurchasesSave>().ShownOf(product) is { rewards.Count: > 0 };
        return EventData is not { } config ? isShown && EventsManager.Instance.HasNews
            : isShown || config.Version == PlayerData.version && GetMissedDays().Count > 0;
    }

    private List<Reward> justGiven = [];

    /// <summary>What a purchase has just given. The caller shows it: it is told once.</summary>
    internal List<Reward> TakeBought()
    {
        var given = justGiven;
        justGiven = [];
        return given;
    }

    /// <summary>
    /// Opens the doors that were shown at the tap, and what was missed since. If another calendar has begun, their
    /// prizes come without doors. Where nothing was shown, this calendar's are meant.
    /// </summary>
    public override void Deliver(OwedPurchase bought)
    {
        bool isThisRun = EventData?.Version == PlayerData.version
            && (bought.version == PlayerData.version || bought.rewards.Count == 0);
        int[] shown = [.. bought.details.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
        if (!isThisRun)
        {
            justGiven = Pay(bought.rewards, $"purchase_offer_{bought.product}", Place, bought.version, () => { },
                AnalyticGroupUsageType.UseCurrentGroup);
            return;
        }
        justGiven = OpenBought(shown.Union(GetMissedDays()).Order());
        if (IsPastWindow) PayFinalReward();
    }
}
