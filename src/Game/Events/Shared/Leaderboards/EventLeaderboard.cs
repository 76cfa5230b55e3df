namespace Zimoweave;

/// <summary>
/// The leaderboard of a live event. It asks the event for its dates, the number of players and the player's score.
/// </summary>
public abstract class EventLeaderboard<T>(EventName name) : LeaderboardBase<T> where T : LeaderboardRow, new()
{
    private ILeaderboardSource Event => (ILeaderboardSource)EventsManager.Instance.Find(name)!;

    public override EventName GetEventName => name;
    public override int GetVersion => Event.Run.version;
    public override DateTime GetEndTime => Event.EndTime;
    protected override DateTime ServerEndTime => Event.RunEndTime;
    public override int GetMaxPlayers => Math.Clamp(Event.MaxPlayers, 1, PlayerLimit);
    public override int GetPlayerScore => Event.Score;
    public override bool HasPlace => base.HasPlace && !Event.Run.ended;

    public override string GetLeaderboardId
    {
        get => Event.Run.leaderboardId;
        protected set => Change(run => run.leaderboardId = value);
    }

    public override int GetCategory
    {
        get => Event.Run.category;
        protected set => Change(run => run.category = value);
    }

    /// <summary>
    /// The random numbers from which the game makes rivals. They depend only on the player and the run, so that the
    /// player meets the same rivals on all devices.
    /// </summary>
    protected Random RivalRandom
    {
        get
        {
            int seed = GetVersion;
            foreach (char letter in $"{Me.UniqueID}") seed = seed * 31 + letter;
            return new(seed);
        }
    }

    protected override void OnEnded() => Event.RefreshState();

    /// <summary>Reports the start with the rank that the player saw last, which is 0 in a new run.</summary>
    protected override Report AdaptReport(Report usual) =>
        usual.Step == "start" ? usual with { Rank = Event.Run.previousRank } : usual;

    private void Change(Action<EventBaseDataLeaderboard> edit)
    {
        var run = Event.Run;
        edit(run);
        run.Save();
    }
}
