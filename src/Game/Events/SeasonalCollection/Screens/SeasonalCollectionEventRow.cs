namespace Zimoweave;

/// <summary>An event that pays sweets: how many it gave, and when it is on.</summary>
public sealed class SeasonalCollectionEventRow
{
    private readonly CollectionSourceRuns runs;

    public CollectionSource Source { get; }
    public int Earned { get; }
    /// <summary>0: there is no limit.</summary>
    public int Max { get; }
    public CollectionSourceState State { get; }
    public int RequiredLevel => runs.RequiredLevel;
    public DateTime NextStart => runs.NextStart;
    public DateTime LiveEnd => runs.LiveEnd;

    public SeasonalCollectionEventRow(SeasonalCollectionEventController season, CollectionSource source)
    {
        (Source, runs) = (source, season.RunsOf(source));
        Max = season.PlayerData.SeasonMaxFor(source);
        int earned = season.PlayerData.GetEarned(source.EventName);
        Earned = Max > 0 ? Math.Min(earned, Max) : earned;
        State = season.PlayerData.HasAll(source) ? CollectionSourceState.Complete : runs.State;
    }

    /// <summary>What is on, what comes, and what is over. One that has given all lies where its event does.</summary>
    public int SortGroup => (State == CollectionSourceState.Complete ? runs.Schedule : State) switch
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
