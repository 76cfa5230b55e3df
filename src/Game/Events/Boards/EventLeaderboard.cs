namespace Zimoweave;

/// <summary>
/// The leaderboard of a live event. It asks the event for its dates, the number of players and the player's score.
/// </summary>
public abstract class EventLeaderboard<T>(EventName name) : LeaderboardBase<T> where T : LeaderboardRow, new()
{
    private IRankedRun Of => (IRankedRun)EventsManager.Instance.Find(name)!;

    public override EventName GetEventName => name;
    public override int GetVersion => Of.Run.version;
    public override DateTime GetEndTime => Of.Ends;
    protected override DateTime EndForServer => Of.RunEnds;
    public override int GetMaxPlayers => Math.Clamp(Of.MaxPlayers, 1, MostPlayers);
    public override int GetPlayerScore => Of.Score;
    public override bool HasPlace => base.HasPlace && !Of.Run.ended;

    public override string GetLeaderboardId
    {
        get => Of.Run.leaderboardId;
        protected set => Change(run => run.leaderboardId = value);
    }

    public override int GetCategory
    {
        get => Of.Run.category;
        protected set => Change(run => run.category = value);
    }

    /// <summary>
    /// The random numbers from which the game makes rivals. They depend only on the player and the run, so that the
    /// player meets the same rivals on all devices.
    /// </summary>
    protected Random RivalsOfRun => new($"{Me.UniqueID}".Aggregate(GetVersion, (seed, letter) => seed * 31 + letter));

    protected override void OnEnded() => Of.RefreshState();

    protected override Report Adapt(Report usual) =>
        usual.Step == "start" ? usual with { Rank = Of.Run.previousRank } : usual;

    private void Change(Action<EventBaseDataLeaderboard> change)
    {
        var run = Of.Run;
        change(run);
        run.Save();
    }
}
