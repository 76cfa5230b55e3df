using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>What an event pays of the season's sweets, by the reasons with which it pays its prizes.</summary>
public sealed class CollectionSource
{
    [JsonConverter(typeof(CollectionSourceIdConverter))] public CollectionSourceId EventName;
    /// <summary>No more than that in a season; 0: as many as there are.</summary>
    public int SeasonMax;
    /// <summary>Without a network nobody could compare, so it pays nothing.</summary>
    public bool RequiresInternet;
    /// <summary>A run that goes on from before pays nothing.</summary>
    public bool PaysOnlyFromRunsStartedInSeason;
    /// <summary>For analytics, and by what its prizes are counted: "place" is the place on the event's board.</summary>
    public string AnalyticsName = "", PayoutCounter = "";
    /// <summary>For what no event announces.</summary>
    public List<ZimoEventConditions>? Runs;

    public Dictionary<string, int>? Payouts;
    /// <summary>For the first place, the second …, or for the first run, the second …</summary>
    public Dictionary<string, List<int>>? PayoutSequence;
    /// <summary>The same in the last run of the season.</summary>
    public Dictionary<string, int>? FinalePayouts;
    public Dictionary<string, List<int>>? FinaleSequence;

    [JsonIgnore] public CollectionSourceKind Kind => CollectionSourceKind.Of(EventName);
    private bool HasOwnNames => AnalyticsName != "" && PayoutCounter != "";
    [JsonIgnore] public bool CountsPlaces =>
        (HasOwnNames ? PayoutCounter : Kind.Counter) == CollectionSourceKind.Place;
    /// <summary>None: analytics doesn't know it.</summary>
    [JsonIgnore] public string? NameInReports => HasOwnNames ? AnalyticsName : Kind.NameInReports;

    public int PayoutFor(string reason, bool finale) => Of(finale ? FinalePayouts ?? Payouts : Payouts, reason);

    /// <param name="index">From 0.</param>
    public int PayoutForRun(string reason, int index, bool finale) =>
        Of(finale ? FinaleSequence ?? PayoutSequence : PayoutSequence, reason)?.ElementAtOrDefault(index) ?? 0;

    private static T? Of<T>(Dictionary<string, T>? prices, string reason) => prices == null ? default
        : prices.TryGetValue(reason, out var price) ? price : prices.GetValueOrDefault("get_" + reason);

    /// <summary>For the first prize of a row, the second, and so on. Of two with one number the later holds.</summary>
    [JsonIgnore] public IEnumerable<int> AmountsInOrder =>
        PayoutSequence?.Values.FirstOrDefault(row => row.Count > 0) is { } row ? row
            : (Payouts ?? []).GroupBy(price => NumberIn(price.Key) ?? int.MaxValue, price => price.Value)
                .OrderBy(same => same.Key).Select(same => same.Last());

    /// <summary>Its prices for this kind end too early: with door 2, when door 3 pays. Gaps are meant.</summary>
    public bool EndsBefore(string reason) => FamilyOf(reason) is { } family
        && Reasons.Where(other => FamilyOf(other) == family).Max(NumberIn) < NumberIn(reason);

    private IEnumerable<string> Reasons => (Payouts ?? []).Keys.Concat((FinalePayouts ?? []).Keys)
        .Concat((PayoutSequence ?? []).Keys).Concat((FinaleSequence ?? []).Keys);

    /// <summary>Reasons that differ only in their number.</summary>
    internal static string? FamilyOf(string reason) =>
        reason.TrimEnd([.. "0123456789"]) is { Length: > 0 } family && family != reason ? family : null;

    /// <summary>At its end.</summary>
    public static int? NumberIn(string reason) =>
        int.TryParse(reason[reason.TrimEnd([.. "0123456789"]).Length..], out int number) ? number : null;
}
