namespace Zimoweave;

/// <summary>How a source stands to the player.</summary>
public enum CollectionSourceState { Live, Next, Locked, Complete, Ended }

/// <summary>When a source runs in a season, as far as that is announced.</summary>
public sealed class CollectionSourceRuns
{
    private readonly CollectionSource source;
    private readonly ZimoEventConfig[] events;
    private readonly ZimoEventConditions[] runs;
    private readonly DateTime seasonEnds;
    /// <summary>The run that the player is in. It may last longer than the calendar has it.</summary>
    private readonly ZimoEventConditions? own;

    private static DateTime Now => Util.DateUtcNow;

    public CollectionSourceRuns(CollectionSource source, ZimoEventConditions season)
    {
        (this.source, seasonEnds) = (source, season.DateEnd);
        if (source.Kind.Live is { State: EventState.InProgress } live)
            own = live.Runs.FirstOrDefault(run => run.Version == live.ConfigVersion)?.CustomConditions;
        events = [.. (source.Kind.Live?.Runs ?? []).Where(run => run.CustomConditions is { } when && Pays(when, season))];
        runs = events.Length > 0 ? [.. events.Select(run => run.CustomConditions!)]
            : [.. (source.Runs ?? []).Where(when => Pays(when, season))];
        runs = [.. runs.OrderBy(run => run.DateStart)];
    }

    private bool Pays(ZimoEventConditions run, ZimoEventConditions season) =>
        EndOf(run) > season.DateStart && run.DateStart < season.DateEnd
            && (!source.PaysOnlyFromRunsStartedInSeason || run.DateStart >= season.DateStart);

    public int Count => runs.Length;
    /// <summary>Sweets that the event hands out itself, with or without the season's prices.</summary>
    public int OwnTokens => events
        .SelectMany(run => run.PrizeLists).SelectMany(row => row).SelectMany(prize => prize)
        .Sum(one => one.type == Consumable.CollectionToken ? one.amount : 0);

    /// <summary>Prizes of this run hold sweets.</summary>
    public bool Has(int version) => events.Any(run => run.Version == version);

    private DateTime EndOf(ZimoEventConditions run) =>
        run == own && source.Kind.Live!.Ends is var ends && ends > run.DateEnd ? ends : run.DateEnd;
    private bool IsLive(ZimoEventConditions run) => run.DateStart <= Now && Now < EndOf(run);

    public bool IsAnyLive => runs.Any(IsLive);
    public bool AreOver => runs.Length > 0 && runs.All(run => run.DateEnd <= Now);
    /// <summary>Behind it no other comes in this season.</summary>
    public bool IsFinale => runs.Length > 0 && runs[^1].DateStart <= Now;
    /// <summary>None: the first date there is.</summary>
    public DateTime LiveEnd => runs.Where(IsLive).Select(EndOf).DefaultIfEmpty().Max();
    public DateTime NextStart => runs.FirstOrDefault(run => run.DateStart > Now)?.DateStart ?? default;

    /// <summary>What wasn't announced doesn't come any more in a season that has ended.</summary>
    public CollectionSourceState Schedule => IsAnyLive ? CollectionSourceState.Live
        : AreOver || runs.Length == 0 && seasonEnds <= Now ? CollectionSourceState.Ended
        : runs.Length > 0 && runs[0].DateEnd <= Now ? CollectionSourceState.Next : CollectionSourceState.Locked;

    /// <summary>The same for this player, who may be done with it, or not far enough.</summary>
    public CollectionSourceState State => Schedule != CollectionSourceState.Live || runs.Contains(own) ? Schedule
        : IsFinished ? CollectionSourceState.Ended
        : IsLocked ? CollectionSourceState.Locked
        : IsMissed ? CollectionSourceState.Ended : CollectionSourceState.Live;

    private ZimoEventConfig? Running =>
        events.Where(run => IsLive(run.CustomConditions!)).MaxBy(run => run.Version);
    private bool IsFinished =>
        Running is { } run && source.Kind.Live!.Record is { ended: true } record && record.version == run.Version;
    private bool IsLocked => Running is { IsAvailable: false };
    /// <summary>It is on for others, and too late to begin: the pass in its last days.</summary>
    private bool IsMissed => Running is { } run
        && source.Kind.Live is { State: EventState.Unavailable } live && live.ConfigVersion == run.Version;

    /// <summary>The level that opens it; 0: nothing is in the way.</summary>
    public int RequiredLevel => Running?.CustomConditions is { LevelAvailable: false } run ? run.RequiredLevel : 0;
}
