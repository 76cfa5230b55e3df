using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>How a match ended for the player. The names reach analytics.</summary>
public enum MatchResult { None = 0, Win = 1, Loose = 2, Tie = 3 }

/// <summary>A player of a match, as the others see them.</summary>
public sealed class PlayerInfo
{
    private const int Longest = 16;

    public string? uniqueId, name;
    public int avatar;

    /// <summary>Others choose their names themselves: they are shown short, and as they are written.</summary>
    [JsonIgnore] public string ShownName =>
        name is { Length: > 0 } ? NameLabel.Short(name, Longest) : Text.LiveOps("clash_somebody");

    public bool IsMe() => uniqueId == RealtimeDatabaseController.MyId;
}

/// <summary>One player's part of a match.</summary>
public sealed class PlayerMatchData
{
    public PlayerInfo? info;
    public int score;
    /// <summary>Has confirmed the match, and hasn't left it.</summary>
    public bool isInMatch;
    public bool isOnline;
    /// <summary>By hand: cell by cell, and whether it was right.</summary>
    public Dictionary<string, bool> solvedTiles = [];
    /// <summary>Boosters: the name of each, and the text of a list of its cells.</summary>
    public List<Dictionary<string, string>> specialMoves = [];

    public bool IsMe() => info?.IsMe() == true;
}

/// <summary>One match, as it lies on the live tree: all who play it read it there and write their part.</summary>
public sealed class MatchModel
{
    public string? levelName;
    public JToken? startTime = LiveValue.Now;
    /// <summary>-1: it hasn't begun.</summary>
    public int playerTurnIndex = -1;
    public bool turnConfirmed;
    /// <summary>In the order of their turns.</summary>
    public List<PlayerMatchData> players = [];

    public List<PlayerMatchData> GetOpponents() => players.FindAll(player => !player.IsMe());
    public List<PlayerInfo> GetOpponentsInfo() => [.. GetOpponents().Select(player => player.info!)];
    public int GetMyIndex() => players.FindIndex(player => player.IsMe());
    public PlayerMatchData? GetMyData() => players.Find(player => player.IsMe());

    /// <summary>It comes from somebody else: is it one that this player can play?</summary>
    public bool CanBePlayed => players.Count == ZimoClashEventController.PLAYERS_IN_MATCH
        && players.TrueForAll(player => player?.info?.uniqueId is { Length: > 0 })
        && GetOpponents().Count == 1 && DuelBoards.Has(levelName);
}
