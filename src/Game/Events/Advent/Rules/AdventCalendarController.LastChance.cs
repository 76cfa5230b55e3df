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
        var offers = LastChanceOffers.Where(offer => !string.IsNullOrEmpty(offer.ProductId))
            .OrderBy(offer => offer.MaxMissedDays).ToArray();
        return (offers.FirstOrDefault(offer => offer.MaxMissedDays >= missed) ?? offers.LastOrDefault())?.ProductId;
    }

    public List<Reward> GetMissedDoorRewards() => [.. GetMissedDays().SelectMany(GetDoorRewards)];

    public override bool Delivers(string product) => LastChanceOffers.Any(offer => offer.ProductId == product);

    /// <summary>Not before it is known which doors they are.</summary>
    public override bool CanDeliver(string product) =>
        EventData != null || PlayerData.ended || EventsManager.Instance.HasNews;

    /// <summary>
    /// Opens the doors that were shown at the tap, and what was missed since. If another calendar has begun, their
    /// prizes come without doors.
    /// </summary>
    public override void Deliver(OwedPurchase bought)
    {
        bool isThisRun = EventData?.Version == bought.version && PlayerData.version == bought.version;
        int[] shown = [.. bought.details.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
        if (!isThisRun)
        {
            Pay(bought.rewards, $"purchase_offer_{bought.product}", Place, bought.version, () => { },
                AnalyticGroupUsageType.UseCurrentGroup);
            return;
        }
        OpenBought(shown.Union(GetMissedDays()).Order());
        if (IsPastWindow) PayFinalReward();
    }
}
