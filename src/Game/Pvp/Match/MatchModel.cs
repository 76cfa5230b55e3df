using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>How a match ended for the player. Analytics uses the names.</summary>
public enum MatchResult { None = 0, Win = 1, Loose = 2, Tie = 3 }

/// <summary>A player of a match, as the others see them.</summary>
public sealed class PlayerInfo
{
    private const int MaxNameLength = 16;

    public string? uniqueId, name;
    public int avatar;

    /// <summary>The name to show. It is shortened, because other players choose their names themselves.</summary>
    [JsonIgnore] public string DisplayName =>
        NameLabel.Clean(name) is { Length: > 0 } visibleName
            ? NameLabel.Shorten(visibleName, MaxNameLength) : Text.LiveOps("clash_somebody");

    public bool IsMe() => uniqueId == RealtimeDatabaseController.MyId;
}

/// <summary>One player's part of a match.</summary>
public sealed class PlayerMatchData
{
    public PlayerInfo? info;
    public int score;
    /// <summary>True if the player has confirmed the match and hasn't left it.</summary>
    public bool isInMatch;
    public bool isOnline;
    /// <summary>
    /// The cells that the player solved by hand, and whether each was right. A cell is written as "row_column".
    /// </summary>
    public Dictionary<string, bool> solvedTiles = [];
    /// <summary>
    /// The boosters that the player used. Each entry has the booster's name, and its cells as a JSON list.
    /// </summary>
    public List<Dictionary<string, string>> specialMoves = [];

    public bool IsMe() => info?.IsMe() == true;
}

/// <summary>
/// One match, as it is stored in the realtime database. All its players read it there, and each writes their own part.
/// </summary>
public sealed class MatchModel
{
    public string? levelName;
    public JToken? startTime = RealtimeValue.ServerTime;
    /// <summary>The index of the player whose turn it is; -1 before the first turn.</summary>
    public int playerTurnIndex = -1;
    /// <summary>True if the player whose turn it is has confirmed it.</summary>
    public bool turnConfirmed;
    /// <summary>The players in the order of their turns.</summary>
    public List<PlayerMatchData> players = [];

    public List<PlayerMatchData> GetOpponents() => players.FindAll(player => !player.IsMe());
    public List<PlayerInfo> GetOpponentsInfo() => [.. GetOpponents().Select(player => player.info!)];
    public int GetMyIndex() => players.FindIndex(player => player.IsMe());
    public PlayerMatchData? GetMyData() => players.Find(player => player.IsMe());

    /// <summary>
    /// True if this player can play the match. Its data comes from another player's game, so it has to be checked.
    /// </summary>
    public bool CanBePlayed => players.Count == ZimoClashEventController.PLAYERS_IN_MATCH
        && players.TrueForAll(player => player?.info?.uniqueId is { Length: > 0 })
        && GetOpponents().Count == 1 && DuelBoards.IsPlayable(levelName);
}
