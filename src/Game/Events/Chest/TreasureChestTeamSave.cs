using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A member of the team, as the server sends them.</summary>
public sealed class TreasureChestPlayerEntry : LeaderboardRow
{
    /// <summary>The member's wins on each day. Days that are missing in the list have no wins.</summary>
    public List<int>? milestoneScores = [];
    public AvatarType avatarType;

    public override int Score { get => milestoneScores?.Sum() ?? 0; set => milestoneScores = [value]; }
    public override int Avatar { get => (int)avatarType; set => avatarType = (AvatarType)value; }
    public int GetChestScore(int day) => milestoneScores?.ElementAtOrDefault(day) ?? 0;
}

/// <summary>
/// The player's team: a small leaderboard whose members win together. It also stores what the popup has last shown.
/// </summary>
public sealed class TreasureChestTeamSave : LeaderboardBase<TreasureChestPlayerEntry>
{
    public static readonly Color[] TeamColours = [Palette.Coral, Palette.Sea, Palette.Grape, Palette.Leaf, Palette.Sun];

    /// <summary>
    /// The colour of each seat, as an index into <see cref="TeamColours"/>. Each run of the event draws new ones.
    /// </summary>
    public List<int> savedPlayerColors = [];
    /// <summary>Today's wins of each seat, as the popup has last shown them.</summary>
    public List<int> previousScoresState = [];

    private static TreasureChestController Event => EventsManager.Get<TreasureChestController>();
    private static TreasureChestPlayerData Run => Event.PlayerData;

    // ---- what every leaderboard defines
    public override EventName GetEventName => EventName.TreasureChest;
    public override int GetVersion => Run.version;
    public override DateTime GetEndTime => Event.ClosingTime;
    public override int GetMaxPlayers => Math.Clamp(Event.EventData?.MaxPlayersInLeaderboard ?? 1, 1, PlayerLimit);
    public override int GetPlayerScore => Run.chestScores.Sum();
    public override string GetLeaderboardId
    {
        get => Run.leaderboardId;
        protected set
        {
            Run.leaderboardId = value;
            Run.Save();
        }
    }

    protected override bool KeepsPlayersIfEmpty => true;

    public override TreasureChestPlayerEntry GetPlayerEntry()
    {
        var myRow = base.GetPlayerEntry();
        myRow.milestoneScores = Run.chestScores;
        return myRow;
    }

    protected override string SerializePlayerEntry()
    {
        var myRow = GetPlayerEntry();
        string name = Me.SafePlayerName("");
        return JsonConvert.SerializeObject(new { myRow.milestoneScores, name, myRow.ID, myRow.avatarType });
    }

    /// <summary>
    /// The members of the team: the player first, then the others as they have joined, up to the number of seats.
    /// </summary>
    public List<TreasureChestPlayerEntry> Entries() => [.. EntriesList.Prepend(GetPlayerEntry()).Take(GetMaxPlayers)];

    /// <summary>
    /// Takes over the time at which the team was made: the days of all its members are counted from there.
    /// </summary>
    protected override void OnJoined(Dictionary<string, string> reply)
    {
        if (!reply.TryGetValue("creationDate", out string? created)) return;
        bool isTime = long.TryParse(created, CultureInfo.InvariantCulture, out long ticks);
        if (isTime && ticks >= 0 && ticks <= DateTime.MaxValue.Ticks) Run.startTime = new(ticks, DateTimeKind.Utc);
        else Log.Error("Invalid ticks format.");
        Run.Save();
    }

    // ---- what the popup has shown
    public Color ColourOf(int seat) => TeamColours[savedPlayerColors.ElementAtOrDefault(seat) % TeamColours.Length];

    /// <summary>Draws a new colour for each seat. The caller has to save the record.</summary>
    public void SavePlayerColors() =>
        savedPlayerColors = Enumerable.Range(0, TeamColours.Length).ToList().ShuffleList();

    /// <summary>
    /// Returns how many wins each seat has gained since the last call, and stores the current ones for the next call.
    /// </summary>
    public List<int> GetSavedScoresDelta(List<int> current)
    {
        List<int> gained = [.. current.Select((wins, seat) => wins - previousScoresState.ElementAtOrDefault(seat))];
        previousScoresState = [.. current];
        Save();
        return gained;
    }
}
