using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>The server's copy of the weekly leaderboard: the board itself and the player's own score.</summary>
public sealed partial class WeeklyLeaderboardManager
{
    private const string BoardKey = "WeeklyLeaderboard", StatsKey = "WeeklyStats";

    public override void Save(bool saveOnline = true)
    {
        base.Save(false);
        if (saveOnline && GameConstants.IsWeeklyLeaderboardUnlocked) WebServiceController.Instance.Upload(this);
    }

    /// <summary>
    /// The end of the week. The version can't be used for this: two weeks may have the same version, and a week that
    /// was begun on two devices may have another one on each.
    /// </summary>
    internal override long RunNumber => ResetDateTime.Ticks;
    internal override long RunProgress => WeeklyPlayerStats.Score;

    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (WeeklyLeaderboardManager)other;
        if (WeeklyPlayerStats.LeaderboardId == "")
            WeeklyPlayerStats.LeaderboardId = theirs.WeeklyPlayerStats.LeaderboardId;
        if (NextWeek != null) return;
        NextWeek = theirs.NextWeek;
        NextWeekEnds = theirs.NextWeekEnds;
    }

    public string SaveToDatabaseFormat() => new JObject
    {
        [BoardKey] = JObject.Parse(RecordText.WriteForServer(this)), [StatsKey] = JObject.FromObject(WeeklyPlayerStats),
    }.ToString(Formatting.None);

    /// <summary>
    /// Replaces the player's week with the server's copy. A copy without a board changes nothing; an empty text resets
    /// the week.
    /// </summary>
    public static void LoadFromDatabase(string text)
    {
        bool isReset = text == "";
        var serverCopy = isReset ? new JObject() : JObject.Parse(text);
        if (!isReset && serverCopy[BoardKey] == null) return;
        string board = $"{serverCopy[BoardKey] ?? new JObject()}";
        var week = (WeeklyLeaderboardManager)RecordText.Read(board, typeof(WeeklyLeaderboardManager))!;
        week.WeeklyPlayerStats = serverCopy[StatsKey]?.ToObject<LeaderboardPlayerStats>() ?? week.WeeklyPlayerStats;
        var localWeek = Player.WeeklyLeaderboard;
        if (week.IsLeaderboardActive && week.ResetDateTime < localWeek.ResetDateTime)
        {
            week.NextWeek = localWeek.WeeklyPlayerStats;
            week.NextWeekEnds = localWeek.ResetDateTime;
        }
        week.Save(saveOnline: false);
    }
}

public sealed class LeaderboardPlayerStats
{
    /// <summary>The rank that the player saw last; 0 if the player hasn't looked at the board this week.</summary>
    public int PreviousRank;
    public int Score;
    /// <summary>Empty until the server has assigned the player to a board.</summary>
    public string LeaderboardId = "";
}

public sealed partial class MyPlayer
{
    public WeeklyLeaderboardManager WeeklyLeaderboard => SaveSystem.GetData<WeeklyLeaderboardManager>();
}
