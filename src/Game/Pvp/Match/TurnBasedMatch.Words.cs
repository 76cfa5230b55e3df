using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

// What the players' games tell each other: cells, boosters, points, and who is online. Data from other players is
// checked first: cells outside the board and unknown boosters are ignored.
public abstract partial class TurnBasedMatch
{
    private readonly Dictionary<int, Routine> waitForReconnect = [];

    // ---- cells as text
    private static string TileIndexToDatabaseFormat(Vector2Int cell) => $"{cell.x}_{cell.y}";

    private Vector2Int? TileIndexFromDatabaseFormat(string key) =>
        key.Split('_') is [var row, var column] && ParseNumber(row) is { } x && ParseNumber(column) is { } y
        && IsOnBoard(new(x, y)) ? new(x, y) : null;

    private static int? ParseNumber(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : null;

    protected abstract bool IsOnBoard(Vector2Int cell);

    private (Consumable Booster, List<Vector2Int> Cells)? ReadSpecialMove(Dictionary<string, string>? move)
    {
        if (move is not { Count: 1 } || !Enum.TryParse(move.Keys.First(), out Consumable booster)) return null;
        if (!TileManager.Boosters.Contains(booster)) return null;
        List<Vector2Int> cells =
            [.. ReadKeys(move.Values.First()).Select(TileIndexFromDatabaseFormat).OfType<Vector2Int>()];
        return cells.Count > 0 ? (booster, cells) : null;
    }

    private static string[] ReadKeys(string cells)
    {
        try { return JsonConvert.DeserializeObject<string[]>(cells) ?? []; }
        catch (JsonException) { return []; }
    }

    // ---- received from the others
    private void OnOtherPlayerTilesSolved(int player, Dictionary<string, bool> cells)
    {
        var known = MatchData.players[player].solvedTiles;
        foreach (var (key, correct) in cells)
            if (known.TryAdd(key, correct) && TileIndexFromDatabaseFormat(key) is { } cell)
                OnOtherPlayerTileSolved(player, cell, correct);
    }

    private void OnOtherPlayerSpecialMoves(int player, List<Dictionary<string, string>> fired)
    {
        var known = MatchData.players[player].specialMoves;
        foreach (var move in fired.Skip(known.Count).ToArray())
        {
            known.Add(move);
            if (ReadSpecialMove(move) is var (booster, cells)) OnOtherPlayerSpecialMove(booster, cells);
        }
    }

    /// <summary>Takes over another player's new score. It is sent once per move, so it also counts the moves.</summary>
    private void OnPlayerScoreChange(int player, int? score)
    {
        if (score is not { } now || now == MatchData.players[player].score) return;
        MatchData.players[player].score = now;
        turnPassedTime = NoTime;
        moves[player]++;
        OnOpponentScoreChange(player, now);
    }

    // ---- sent to the others
    protected void OnTileSolvedByMe(Vector2Int cell, bool correct)
    {
        string key = TileIndexToDatabaseFormat(cell);
        MatchData.players[MyIndex].solvedTiles[key] = correct;
        players[MyIndex].SolvedTiles.UpdateChild(key, correct);
    }

    protected void OnMySpecialMove(Consumable booster, IEnumerable<Vector2Int> cells)
    {
        var fired = MatchData.players[MyIndex].specialMoves;
        Dictionary<string, string> move = new()
        {
            [$"{booster}"] = JsonConvert.SerializeObject(cells.Select(TileIndexToDatabaseFormat)),
        };
        players[MyIndex].SpecialMoves.UpdateChild($"{fired.Count}", move);
        fired.Add(move);
    }

    protected void SetMyScore(int score)
    {
        MatchData.players[MyIndex].score = score;
        players[MyIndex].Score.SetValue(score);
    }

    protected void SetMeLeftMatch()
    {
        MatchData.players[MyIndex].isInMatch = false;
        if (players.Length > 0) players[MyIndex].InMatch.SetValue(false);
    }

    /// <summary>Sends again what the server has missed from this player while the connection was broken.</summary>
    private void ResendMissedMoves() => listeners.Own(new RealtimeDbItem<MatchModel>(MatchPath)).GetValue(match =>
    {
        if (match?.players.ElementAtOrDefault(MyIndex) is not { } heard || !IsMatchInProgress) return;
        var mine = MatchData.players[MyIndex];
        foreach (var (key, correct) in mine.solvedTiles)
            if (!heard.solvedTiles.ContainsKey(key)) players[MyIndex].SolvedTiles.UpdateChild(key, correct);
        foreach (var (i, move) in mine.specialMoves.Index().Skip(heard.specialMoves.Count))
            players[MyIndex].SpecialMoves.UpdateChild($"{i}", move);
        if (heard.score != mine.score) players[MyIndex].Score.SetValue(mine.score);
    });

    // ---- who is online
    private void OnPlayerPresenceChange(int player, bool? value)
    {
        if (value is not { } isInMatch || isInMatch == MatchData.players[player].isInMatch) return;
        MatchData.players[player].isInMatch = isInMatch;
        if (!isInMatch) OnPlayerQuitMatch(player);
    }

    private void OnPlayerConnectionChange(int player, bool? value)
    {
        if (value is not { } isOnline) return;
        PlayerConnectionChanged(player, isOnline);
        if (player == MyIndex && !isOnline) players[player].Online.SetValue(true);  // a mistake: this player is online
        MatchData.players[player].isOnline = isOnline;
        WaitFor(player);
    }

    private void WaitFor(int player)
    {
        if (waitForReconnect.Remove(player, out var waiting)) waiting.End();
        if (!MatchData.players[player].isOnline) waitForReconnect[player] = listeners.Start(WaitConnection(player));
    }

    /// <summary>
    /// Takes a player who is offline for too long out of the match. Only a game with a stable connection of its own may
    /// do so.
    /// </summary>
    private Steps WaitConnection(int player)
    {
        yield return Wait.Until(() => RealtimeDatabaseController.Instance.isStableConnection);
        yield return Wait.RealSeconds(DisconnectTimeout);
        if (!MatchData.players[player].isOnline) players[player].InMatch.SetValue(false);
    }

    /// <summary>Called when this player's own connection becomes stable or unstable.</summary>
    private void OnConnectionChanged(bool connected)
    {
        if (!connected) turnTimeout?.End();
        else if (MatchData.playerTurnIndex != -1) WatchTurn();
        players[MyIndex].Online.SetValue(connected);
        foreach (int other in waitForReconnect.Keys.ToArray()) WaitFor(other);
        OnConnectionChange(connected);
    }

    // ---- returning to an interrupted match
    /// <summary>Repeats all moves that were played before. The current turn is then treated as a new one.</summary>
    protected void ReloadMatch()
    {
        MatchData.playerTurnIndex = -1;
        foreach (var (i, player) in MatchData.players.Index())
        {
            OnOpponentScoreChange(i, player.score);
            foreach (var (key, correct) in player.solvedTiles)
                if (TileIndexFromDatabaseFormat(key) is { } cell) OnOtherPlayerTileSolved(i, cell, correct);
            foreach (var cell in player.specialMoves.SelectMany(move => ReadSpecialMove(move)?.Cells ?? []))
                OnOtherPlayerTileSolved(i, cell, correct: true);
        }
    }
}
