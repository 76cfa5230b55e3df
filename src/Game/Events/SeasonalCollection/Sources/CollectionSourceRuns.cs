namespace Zimoweave;

/// <summary>
/// The state of a source for the player. Next means between two runs, Locked that it hasn't begun for the player, and
/// Complete that it has given all its sweets.
/// </summary>
public enum CollectionSourceState { Live, Next, Locked, Complete, Ended }

/// <summary>The runs of a source in a season, as far as they are announced.</summary>
public sealed class CollectionSourceRuns
{
    private readonly CollectionSource source;
    /// <summary>The configurations of the runs; empty if only the season's configuration tells their dates.</summary>
    private readonly ZimoEventConfig[] events;
    /// <summary>The dates of the runs, the earliest first.</summary>
    private readonly ZimoEventConditions[] runs;
    private readonly DateTime seasonEnd;
    /// <summary>The run in which the player takes part. It may last longer for the player than its dates say.</summary>
    private readonly ZimoEventConditions? playerRun;

    private static DateTime Now => Util.DateUtcNow;

    public CollectionSourceRuns(CollectionSource source, ZimoEventConditions season)
    {
        this.source = source;
        seasonEnd = season.DateEnd;
        if (source.Kind.Live is { State: EventState.InProgress } liveEvent)
        {
            playerRun = liveEvent.AnnouncedConfigs
                .FirstOrDefault(config => config.Version == liveEvent.ConfigVersion)?.CustomConditions;
        }
        events =
        [
            .. (source.Kind.Live?.AnnouncedConfigs ?? [])
                .Where(run => run.CustomConditions is { } dates && OverlapsSeason(dates, season)),
        ];
        var unsortedRuns = events.Length > 0 ? events.Select(run => run.CustomConditions!)
            : (source.Runs ?? []).Where(run => OverlapsSeason(run, season));
        runs = [.. unsortedRuns.OrderBy(run => run.DateStart)];
    }

    private bool OverlapsSeason(ZimoEventConditions run, ZimoEventConditions season) =>
        GetEnd(run) > season.DateStart && run.DateStart < season.DateEnd
            && (!source.PaysOnlyFromRunsStartedInSeason || run.DateStart >= season.DateStart);

    public int Count => runs.Length;
    /// <summary>
    /// The number of sweets in the event's own lists of rewards, which don't depend on the season's configuration.
    /// </summary>
    public int OwnTokens => events
        .SelectMany(run => run.PrizeLists).SelectMany(list => list).SelectMany(prize => prize)
        .Sum(reward => reward.type == Consumable.CollectionToken ? reward.amount : 0);

    /// <summary>True if the prizes of this run contain sweets.</summary>
    public bool GivesTokensIn(int version) => events.Any(run => run.Version == version);

    private DateTime GetEnd(ZimoEventConditions run)
    {
        if (run != playerRun) return run.DateEnd;
        var endForPlayer = source.Kind.Live!.EndTime;
        return endForPlayer > run.DateEnd ? endForPlayer : run.DateEnd;
    }
    private bool IsLive(ZimoEventConditions run) => run.DateStart <= Now && Now < GetEnd(run);

    public bool IsAnyLive => runs.Any(IsLive);
    public bool AreOver => runs.Length > 0 && runs.All(run => run.DateEnd <= Now);
    /// <summary>True if the last run in this season has begun.</summary>
    public bool IsFinale => runs.Length > 0 && runs[^1].DateStart <= Now;
    /// <summary>The end of the current run; not set if there is none.</summary>
    public DateTime LiveEnd => runs.Where(IsLive).Select(GetEnd).DefaultIfEmpty().Max();
    public DateTime NextStart => runs.FirstOrDefault(run => run.DateStart > Now)?.DateStart ?? default;

    /// <summary>
    /// The state by the dates alone. A source without announced runs counts as ended when the season is over.
    /// </summary>
    public CollectionSourceState ScheduledState
    {
        get
        {
            if (IsAnyLive) return CollectionSourceState.Live;
            if (AreOver || runs.Length == 0 && seasonEnd <= Now) return CollectionSourceState.Ended;
            bool hadRun = runs.Length > 0 && runs[0].DateEnd <= Now;
            return hadRun ? CollectionSourceState.Next : CollectionSourceState.Locked;
        }
    }

    /// <summary>
    /// The state for this player, who may have finished the current run, or not have unlocked it yet.
    /// </summary>
    public CollectionSourceState State
    {
        get
        {
            var scheduledState = ScheduledState;
            if (scheduledState != CollectionSourceState.Live || runs.Contains(playerRun)) return scheduledState;
            if (IsFinished) return CollectionSourceState.Ended;
            if (IsLocked) return CollectionSourceState.Locked;
            return IsMissed ? CollectionSourceState.Ended : CollectionSourceState.Live;
        }
    }

    private ZimoEventConfig? RunningConfig =>
        events.Where(run => IsLive(run.CustomConditions!)).MaxBy(run => run.Version);
    private bool IsFinished =>
        RunningConfig is { } run && source.Kind.Live!.Record is { ended: true } record && record.version == run.Version;
    private bool IsLocked => RunningConfig is { IsAvailable: false };
    /// <summary>
    /// True if the event is running but the player can't begin any more, as with the season pass in its last days.
    /// </summary>
    private bool IsMissed => RunningConfig is { } run
        && source.Kind.Live is { State: EventState.Unavailable } liveEvent && liveEvent.ConfigVersion == run.Version;

    /// <summary>The level that the player needs for the current run; 0 if the level isn't what is missing.</summary>
    public int RequiredLevel =>
        RunningConfig?.CustomConditions is { LevelAvailable: false } run ? run.RequiredLevel : 0;
}
