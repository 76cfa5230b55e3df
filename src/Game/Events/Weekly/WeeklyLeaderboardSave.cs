using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>The week's board, and how the player does on it.</summary>
public sealed class WeeklyLeaderboardSave : SaveData<WeeklyLeaderboardSave>
{
    public WeeklyLeaderboardManager WeeklyLeaderboard = new();
    public LeaderboardPlayerStats WeeklyPlayerStats = new();

    private static WebServiceController Web => WebServiceController.Instance;

    public override void Save(bool saveOnline = true)
    {
        base.Save(false);
        if (saveOnline && GameConstants.IsWeeklyLeaderboardUnlocked)
            Web.Request(Web.SavePlayerStats(quests: false, achievements: false, leaderboards: true));
    }

    // ---- the server's copy
    public string SaveToDatabaseFormat() => new JObject
    {
        [nameof(WeeklyLeaderboard)] = JObject.Parse(RecordText.WriteForServer(WeeklyLeaderboard)),
        ["WeeklyStats"] = JObject.FromObject(WeeklyPlayerStats),
    }.ToString(Formatting.None);

    /// <summary>Takes over a copy as a whole: one that can't be read changes nothing.</summary>
    public void LoadFromDatabase(string text)
    {
        var copy = JObject.Parse(text);
        var board = copy[nameof(WeeklyLeaderboard)] is JObject rows
            ? (WeeklyLeaderboardManager?)RecordText.Read(rows.ToString(), typeof(WeeklyLeaderboardManager)) : null;
        var stats = copy["WeeklyStats"]?.ToObject<LeaderboardPlayerStats>();
        (WeeklyLeaderboard, WeeklyPlayerStats) = (board ?? WeeklyLeaderboard, stats ?? WeeklyPlayerStats);
        Save(saveOnline: false);
    }
}

public sealed class LeaderboardPlayerStats
{
    /// <summary>The place that was seen last; 0 before the week's first look.</summary>
    public int PreviousRank;
    public int Score;
    /// <summary>None until the server has given the player a place.</summary>
    public string LeaderboardId = "";
}

public sealed partial class MyPlayer
{
    public WeeklyLeaderboardSave WeeklyLeaderboardSave => SaveSystem.GetData<WeeklyLeaderboardSave>();
}
