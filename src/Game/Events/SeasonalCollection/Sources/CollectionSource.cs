using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// An event that gives sweets, and how many it gives for each prize. The reason of a payment tells which prize it was.
/// </summary>
public sealed class CollectionSource
{
    private static readonly char[] digits = [.. "0123456789"];

    [JsonConverter(typeof(CollectionSourceIdConverter))] public CollectionSourceId EventName;
    /// <summary>The most sweets that the source gives in a season; 0 if there is no limit.</summary>
    public int SeasonMax;
    /// <summary>
    /// True if the source gives nothing without a network, because its players are compared with others.
    /// </summary>
    public bool RequiresInternet;
    /// <summary>True if a run that began before the season gives nothing.</summary>
    public bool PaysOnlyFromRunsStartedInSeason;
    /// <summary>
    /// The source's name in analytics, and what its prizes are counted by. With "place", the rank on the event's board
    /// counts.
    /// </summary>
    public string AnalyticsName = "", PayoutCounter = "";
    /// <summary>The dates of the source, if no event announces them.</summary>
    public List<ZimoEventConditions>? Runs;

    /// <summary>The sweets for each reason.</summary>
    public Dictionary<string, int>? Payouts;
    /// <summary>
    /// The sweets for each reason as a list: for the first place, the second and so on, or for the first run, the
    /// second and so on.
    /// </summary>
    public Dictionary<string, List<int>>? PayoutSequence;
    /// <summary>Payouts and PayoutSequence for the last run in the season, if it gives other numbers.</summary>
    public Dictionary<string, int>? FinalePayouts;
    public Dictionary<string, List<int>>? FinaleSequence;

    [JsonIgnore] public CollectionSourceKind Kind => CollectionSourceKind.Of(EventName);
    private bool HasOwnNames => AnalyticsName != "" && PayoutCounter != "";
    [JsonIgnore] public bool CountsPlaces =>
        (HasOwnNames ? PayoutCounter : Kind.Counter) == CollectionSourceKind.Place;
    /// <summary>The source's name in analytics; null if it has none there.</summary>
    [JsonIgnore] public string? NameInReports => HasOwnNames ? AnalyticsName : Kind.NameInReports;

    public int PayoutFor(string reason, bool isFinale)
    {
        var amounts = isFinale && FinalePayouts != null ? FinalePayouts : Payouts;
        return FindByReason(amounts, reason);
    }

    /// <param name="index">The place or the number of the run, counted from 0.</param>
    public int PayoutForRun(string reason, int index, bool isFinale)
    {
        var sequences = isFinale && FinaleSequence != null ? FinaleSequence : PayoutSequence;
        return FindByReason(sequences, reason)?.ElementAtOrDefault(index) ?? 0;
    }

    private static T? FindByReason<T>(Dictionary<string, T>? amounts, string reason)
    {
        if (amounts == null) return default;
        return amounts.TryGetValue(reason, out var amount) ? amount : amounts.GetValueOrDefault("get_" + reason);
    }

    /// <summary>
    /// The sweets for the first prize, the second, and so on. If two reasons have the same number, the later one
    /// counts.
    /// </summary>
    [JsonIgnore] public IEnumerable<int> AmountsInOrder
    {
        get
        {
            if (PayoutSequence?.Values.FirstOrDefault(amounts => amounts.Count > 0) is { } sequence) return sequence;
            var amountsByNumber =
                (Payouts ?? []).GroupBy(payout => NumberIn(payout.Key) ?? int.MaxValue, payout => payout.Value);
            return amountsByNumber.OrderBy(amounts => amounts.Key).Select(amounts => amounts.Last());
        }
    }

    /// <summary>
    /// True if the configuration ends too early for this reason, as with amounts up to door 2 when door 3 pays. Gaps in
    /// the middle are allowed.
    /// </summary>
    public bool HasOnlySmallerNumbers(string reason)
    {
        if (WithoutNumber(reason) is not { } family) return false;
        int? highestNumber = Reasons.Where(other => WithoutNumber(other) == family).Max(NumberIn);
        return highestNumber < NumberIn(reason);
    }

    private IEnumerable<string> Reasons => (Payouts ?? []).Keys.Concat((FinalePayouts ?? []).Keys)
        .Concat((PayoutSequence ?? []).Keys).Concat((FinaleSequence ?? []).Keys);

    /// <summary>Returns the reason without the number at its end; null if it has none.</summary>
    internal static string? WithoutNumber(string reason)
    {
        string text = reason.TrimEnd(digits);
        return text == "" || text == reason ? null : text;
    }

    /// <summary>Returns the number at the end of a reason; null if it has none.</summary>
    public static int? NumberIn(string reason)
    {
        string numberText = reason[reason.TrimEnd(digits).Length..];
        return int.TryParse(numberText, out int number) ? number : null;
    }
}
