namespace Zimoweave;

/// <summary>The content of one row in the list: an event, how many sweets it has given, and when it runs.</summary>
public sealed class SeasonalCollectionEventRow
{
    private readonly CollectionSourceRuns runs;

    public CollectionSource Source { get; }
    public int Earned { get; }
    /// <summary>The most sweets that the event can give; 0 if there is no limit.</summary>
    public int Max { get; }
    public CollectionSourceState State { get; }
    public int RequiredLevel => runs.RequiredLevel;
    public DateTime NextStart => runs.NextStart;
    public DateTime LiveEnd => runs.LiveEnd;

    public SeasonalCollectionEventRow(SeasonalCollectionEventController season, CollectionSource source)
    {
        Source = source;
        runs = season.RunsOf(source);
        Max = season.PlayerData.SeasonMaxFor(source);
        int earned = season.PlayerData.GetEarned(source.EventName);
        Earned = Max > 0 ? Math.Min(earned, Max) : earned;
        State = season.PlayerData.HasAll(source) ? CollectionSourceState.Complete : runs.State;
    }

    /// <summary>
    /// The group in the list: 0 for events that run, 1 for those to come, 2 for those that are over. An event that has
    /// given all its sweets stays in the group that fits its dates.
    /// </summary>
    public int SortGroup => (State == CollectionSourceState.Complete ? runs.ScheduledState : State) switch
    {
        CollectionSourceState.Live => 0,
        CollectionSourceState.Ended => 2,
        _ => 1,
    };

    public DateTime SortTime => SortGroup switch
    {
        0 when LiveEnd != default => LiveEnd,
        1 when NextStart != default => NextStart,
        _ => DateTime.MaxValue,
    };
}
