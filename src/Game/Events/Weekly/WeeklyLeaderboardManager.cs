namespace Zimoweave;

/// <summary>Completed: the player has seen how the week ended.</summary>
public enum LeaderboardState { Inactive, Active, Completed }

/// <summary>What held when the week began.</summary>
public sealed class WeeklyLeaderboardData
{
    public int RequiredLevel = ConfigVariables.WeeklyLeaderboardUnlockLevel;
    public int StreakBaseScore = ConfigVariables.WeeklyLeaderboardStreakBaseScore;
    public int MaxPlayersInLeaderboard = ConfigVariables.WeeklyLeaderboardPlayers;
    public List<RankRewards> WeeklyLeaderboardRewards = [.. ConfigVariables.WeeklyLeaderboardRewards];
}

/// <summary>A board for a week. Each one without points ends by itself; any other waits for the player.</summary>
[Stored("WeeklyLeaderboardSave")]
public sealed partial class WeeklyLeaderboardManager : LeaderboardBase<LeaderboardEntry>
{
    /// <summary>UTC: the week's end.</summary>
    public DateTime ResetDateTime;
    /// <summary>20261203: the third week of December.</summary>
    public int Version;
    public LeaderboardState LeaderboardState;
    public WeeklyLeaderboardData WeeklyLeaderboardData = new();
    public LeaderboardPlayerStats WeeklyPlayerStats = new();
    private LeaderboardPlayerStats Mine => WeeklyPlayerStats;
    /// <summary>Begun on a device that knew of no points in this one: it goes on when this one is paid.</summary>
    public LeaderboardPlayerStats? NextWeek;
    public DateTime NextWeekEnds;

    // ---- what every board is asked
    public override EventName GetEventName => EventName.WeeklyLeaderboard;
    public override int GetVersion => Version;
    public override string GetLeaderboardId
    {
        get => Mine.LeaderboardId;
        protected set
        {
            Mine.LeaderboardId = value;
            Save();
        }
    }
    public override DateTime GetEndTime => ResetDateTime;
    public override int GetMaxPlayers => Math.Clamp(WeeklyLeaderboardData.MaxPlayersInLeaderboard, 1, MostPlayers);
    public override int GetPlayerScore => Mine.Score;
    /// <summary>While points come in it is the one that the player knows; who hasn't looked yet is the first.</summary>
    protected override Report Adapt(Report usual) =>
        usual.Step == "score_change" ? usual with { Rank = Math.Max(1, Mine.PreviousRank) } : usual;

    /// <summary>Nobody wins so much by playing.</summary>
    protected override IEnumerable<LeaderboardEntry> Others()
    {
        foreach (var row in base.Others())
        {
            row.score = Math.Min(row.score, ConfigVariables.HackerThreshold);
            yield return row;
        }
    }

    // ---- the week
    public bool IsLeaderboardActive => LeaderboardState == LeaderboardState.Active;
    public bool IsPlayerInLeaderboard => LeaderboardState != LeaderboardState.Inactive && Mine.Score > 0;
    public bool IsWeekOver => Util.DateUtcNow >= ResetDateTime;

    public static int GetNewVersion(DateTime day) => day.Year * 10_000 + day.Month * 100 + GetWeekOfMonth(day);
    /// <summary>From 1; a new one begins on Sunday.</summary>
    public static int GetWeekOfMonth(DateTime day) =>
        (day.Day + (int)day.AddDays(1 - day.Day).DayOfWeek - 1) / 7 + 1;

    public bool ShouldStartNewWeek => Mine.Score == 0 && (Version < GetNewVersion(Util.Today) || IsWeekOver);

    private void SetDates() =>
        (Version, ResetDateTime) = (GetNewVersion(Util.Today), Util.GetUtcDateByDayOfWeek(DayOfWeek.Monday));

    /// <summary>
    /// It begins more than a day from now: the clock was wrong. Its points count in the week that it really is, on
    /// another board.
    /// </summary>
    public void PutRight()
    {
        if (ResetDateTime <= Util.DateUtcNow.AddDays(8)) return;
        SetDates();
        EntriesList.Clear();
        Mine.LeaderboardId = "";
        Save();
    }

    public void Init()
    {
        SetDates();
        (WeeklyLeaderboardData, LeaderboardState) = (new(), LeaderboardState.Active);
        (loadedVersion, endedVersion) = (-1, int.MinValue);             // it may have the last week's version
        IsOldLeaderboard = false;
        EntriesList.Clear();
        WeeklyPlayerStats = NextWeekEnds == ResetDateTime ? NextWeek ?? new() : new();
        NextWeek = null;
    }

    /// <summary>Remembers how strong the player was, for the choice of the next board.</summary>
    public void FinishLeaderboard()
    {
        if (LeaderboardState == LeaderboardState.Inactive) return;
        LeaderboardState = LeaderboardState.Inactive;
        TellEnd();
        Category = Math.Min(GetPlayerRank(), ConfigVariables.WeeklyLeaderboardPlayers);
        if (Mine.Score > 0) SaveSystem.GetData<EventProgressData>().AddScore(GetEventName, Mine.Score);
    }

    public void StartNewWeek()
    {
        FinishLeaderboard();
        Init();
        Save();
    }
}
