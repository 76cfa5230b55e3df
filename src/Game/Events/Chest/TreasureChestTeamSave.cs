using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>One of the team, as the server knows them.</summary>
public sealed class TreasureChestPlayerEntry
{
    /// <summary>Their wins, day by day. A list that is short or missing has none for the other days.</summary>
    public List<int>? milestoneScores = [];
    public string name = "";
    public string ID = "";
    public AvatarType avatarType;

    public int GetChestScore(int day) => milestoneScores?.ElementAtOrDefault(day) ?? 0;
}

/// <summary>The others in the player's team, and what the popup has shown of them.</summary>
public sealed class TreasureChestTeamSave : SaveData<TreasureChestTeamSave>
{
    public List<TreasureChestPlayerEntry> otherPlayerEntries = [];
    /// <summary>By seat: which of the colours a member has. Each run of the event draws anew.</summary>
    public List<int> savedPlayerColors = [];
    /// <summary>By seat, today's wins as the popup showed them last.</summary>
    public List<int> previousScoresState = [];
    private bool isJoining;

    private static MyPlayer Me => GameManager.Instance.playerInfo;
    private static TreasureChestController Chests => EventsManager.Get<TreasureChestController>();
    private static TreasureChestPlayerData Run => Chests.PlayerData;
    private static int Seats => Math.Max(1, Chests.EventData?.MaxPlayersInLeaderboard ?? 1);

    private static TreasureChestPlayerEntry GetMyEntry => new()
    {
        milestoneScores = Run.chestScores, name = Me.PlayerNameForShowing, ID = Me.UniqueID ?? "",
        avatarType = (AvatarType)Me.PlayerAvatar,
    };

    /// <summary>The player first, then the others as they came: no more than there are seats.</summary>
    public List<TreasureChestPlayerEntry> Entries() => [.. otherPlayerEntries.Prepend(GetMyEntry).Take(Seats)];

    // ---- what the popup has shown
    public Color ColourOf(int seat) => TeamColours[savedPlayerColors.ElementAtOrDefault(seat) % TeamColours.Length];
    public static readonly Color[] TeamColours = [Palette.Coral, Palette.Sea, Palette.Grape, Palette.Leaf, Palette.Sun];

    public void SavePlayerColors() =>
        savedPlayerColors = Enumerable.Range(0, TeamColours.Length).ToList().ShuffleList();

    /// <summary>How many wins each seat has gained since this was asked last.</summary>
    public List<int> GetSavedScoresDelta(List<int> current)
    {
        List<int> gained = [.. current.Select((wins, seat) => wins - previousScoresState.ElementAtOrDefault(seat))];
        previousScoresState = [.. current];
        Save();
        return gained;
    }

    // ---- the server
    /// <summary>Takes a seat in a team, or tells the player's wins and hears of those of the others.</summary>
    public Steps UpdateLeaderboard()
    {
        while (isJoining) yield return null;                            // else two who ask at once get two teams
        var (web, version, end) = (WebServiceController.Instance, Run.version, Chests.Closes);
        string mine = JsonConvert.SerializeObject(GetMyEntry);
        isJoining = Run.leaderboardId == "";
        yield return web.Start(isJoining
            ? web.GetLeaderboards("TreasureChest", version, 0, end, Seats, mine, "", null,
                reply => Take(reply, version))
            : web.UpdateLeaderboards(Run.leaderboardId, end, mine, reply => Take(reply, version)));
        isJoining = false;
    }

    private void Take(Dictionary<string, string> reply, int version)
    {
        if (Run.version != version) return;                             // another run has begun meanwhile
        FromDatabaseFormat(reply);
        if (Run.leaderboardId != "") return;
        Run.leaderboardId = reply.GetValueOrDefault("leaderboardId") ?? "";
        if (reply.TryGetValue("creationDate", out string? created)) ShareDays(created);
        Run.Save();
    }

    /// <summary>All of a team have the same days: those since it was made.</summary>
    private static void ShareDays(string created)
    {
        bool isTime = long.TryParse(created, CultureInfo.InvariantCulture, out long ticks);
        if (isTime && ticks >= 0 && ticks <= DateTime.MaxValue.Ticks) Run.startTime = new(ticks, DateTimeKind.Utc);
        else Log.Warn("Invalid ticks format.");
    }

    /// <summary>Who isn't named any more has left, unless nobody is named; who can't be read is passed over.</summary>
    public void FromDatabaseFormat(Dictionary<string, string> reply)
    {
        if (!reply.TryGetValue("players", out string? players)) return;
        if (JsonConvert.DeserializeObject<Dictionary<string, string>>(players) is not { } rows) return;
        rows.Remove(Me.UniqueID ?? "");
        if (rows.Count > 0) otherPlayerEntries.RemoveAll(entry => !rows.ContainsKey(entry.ID));
        foreach (var (id, row) in rows)
            Log.Guard(() => Put(id, JsonConvert.DeserializeObject<TreasureChestPlayerEntry>(row)), id);
        Save();
    }

    private void Put(string id, TreasureChestPlayerEntry? entry)
    {
        if (entry == null) return;
        entry.ID = id;
        int known = otherPlayerEntries.FindIndex(one => one.ID == id);
        if (known < 0) otherPlayerEntries.Add(entry);
        else otherPlayerEntries[known] = entry;
    }
}
