namespace Zimoweave;

/// <summary>
/// The state of the player's week: Inactive before the first one, and then Active. The game doesn't use Completed.
/// </summary>
public enum LeaderboardState { Inactive, Active, Completed }

/// <summary>The settings that were valid when the week began.</summary>
public sealed class WeeklyLeaderboardData
{
    public int RequiredLevel = ConfigVariables.WeeklyLeaderboardUnlockLevel;
    public int StreakBaseScore = ConfigVariables.WeeklyLeaderboardStreakBaseScore;
    public int MaxPlayersInLeaderboard = ConfigVariables.WeeklyLeaderboardPlayers;
    public List<RankRewards> WeeklyLeaderboardRewards = [.. ConfigVariables.WeeklyLeaderboardRewards];
}

/// <summary>
/// The save record of the weekly leaderboard. A week without points makes way for the next one by itself; a week with
/// points stays until the player has seen its result.
/// </summary>
[Stored("WeeklyLeaderboardSave")]
public sealed partial class WeeklyLeaderboardManager : LeaderboardBase<LeaderboardEntry>
{
    /// <summary>The end of the week, in UTC.</summary>
    public DateTime ResetDateTime;
    /// <summary>Year, month and week of the month: 20261203 is the third week of December 2026.</summary>
    public int Version;
    public LeaderboardState LeaderboardState;
    public WeeklyLeaderboardData WeeklyLeaderboardData = new();
    public LeaderboardPlayerStats WeeklyPlayerStats = new();
    /// <summary>
    /// The player's score in the following week. One of the player's devices has already begun that week, because it
    /// didn't know of the points in this one. It goes on as soon as this week is paid.
    /// </summary>
    public LeaderboardPlayerStats? NextWeek;
    public DateTime NextWeekEnds;

    // ---- what the base class needs to know
    public override EventName GetEventName => EventName.WeeklyLeaderboard;
    public override int GetVersion => Version;
    public override string GetLeaderboardId
    {
        get => WeeklyPlayerStats.LeaderboardId;
        protected set
        {
            WeeklyPlayerStats.LeaderboardId = value;
            Save();
        }
    }
    public override DateTime GetEndTime => ResetDateTime;
    public override int GetMaxPlayers => Math.Clamp(WeeklyLeaderboardData.MaxPlayersInLeaderboard, 1, PlayerLimit);
    public override int GetPlayerScore => WeeklyPlayerStats.Score;
    /// <summary>
    /// Reports a new score together with the rank that the player saw last, or 1 if the player hasn't looked yet.
    /// </summary>
    protected override Report AdaptReport(Report usual) =>
        usual.Step == "score_change" ? usual with { Rank = Math.Max(1, WeeklyPlayerStats.PreviousRank) } : usual;

    /// <summary>Limits the scores of the other players: nobody can earn more by playing honestly.</summary>
    protected override IEnumerable<LeaderboardEntry> GetOthers()
    {
        foreach (var row in base.GetOthers())
        {
            row.score = Math.Min(row.score, ConfigVariables.HackerThreshold);
            yield return row;
        }
    }

    // ---- the week
    public bool IsLeaderboardActive => LeaderboardState == LeaderboardState.Active;
    /// <summary>True if the player has points in this week.</summary>
    public bool IsPlayerInLeaderboard => LeaderboardState != LeaderboardState.Inactive && WeeklyPlayerStats.Score > 0;
    public bool IsWeekOver => Util.DateUtcNow >= ResetDateTime;

    public static int GetNewVersion(DateTime day) => day.Year * 10_000 + day.Month * 100 + GetWeekOfMonth(day);
    /// <summary>
    /// Returns the week of the month, counted from 1. These weeks begin on Sunday, while the leaderboard's begin on
    /// Monday.
    /// </summary>
    public static int GetWeekOfMonth(DateTime day) =>
        (day.Day + (int)day.AddDays(1 - day.Day).DayOfWeek - 1) / 7 + 1;

    /// <summary>
    /// True if another week has begun, and the player has no points, so there is no result to show first.
    /// </summary>
    public bool ShouldStartNewWeek =>
        WeeklyPlayerStats.Score == 0 && (Version < GetNewVersion(Util.Today) || IsWeekOver);

    private void SetDates()
    {
        Version = GetNewVersion(Util.Today);
        ResetDateTime = Util.GetUtcDateByDayOfWeek(DayOfWeek.Monday);
    }

    /// <summary>
    /// Corrects a week that ends more than 8 days from now, because the clock was wrong when it began. Its points count
    /// in the real current week, on a new board.
    /// </summary>
    public void CorrectWeekEnd()
    {
        if (ResetDateTime <= Util.DateUtcNow.AddDays(8)) return;
        SetDates();
        EntriesList.Clear();
        WeeklyPlayerStats.LeaderboardId = "";
        Save();
    }

    /// <summary>
    /// Fills the record for a new week, without saving it. Points from <see cref="NextWeek"/> count if they belong to
    /// this week.
    /// </summary>
    public void Init()
    {
        SetDates();
        WeeklyLeaderboardData = new();
        LeaderboardState = LeaderboardState.Active;
        // The new week may have the same version as the last one, so what was known of that version is forgotten.
        loadedVersion = -1;
        endedVersion = int.MinValue;
        IsOldLeaderboard = false;
        EntriesList.Clear();
        WeeklyPlayerStats = NextWeekEnds == ResetDateTime ? NextWeek ?? new() : new();
        NextWeek = null;
    }

    /// <summary>
    /// Closes the week, and remembers the player's rank and score for the choice of the next opponents.
    /// </summary>
    public void FinishLeaderboard()
    {
        if (LeaderboardState == LeaderboardState.Inactive) return;
        LeaderboardState = LeaderboardState.Inactive;
        ReportEnd();
        Category = Math.Min(GetPlayerRank(), ConfigVariables.WeeklyLeaderboardPlayers);
        int score = WeeklyPlayerStats.Score;
        if (score > 0) SaveSystem.GetData<EventProgressData>().AddScore(GetEventName, score);
    }

    public void StartNewWeek()
    {
        FinishLeaderboard();
        Init();
        Save();
    }
}
