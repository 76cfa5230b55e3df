using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

// What the players' games tell each other: cells, boosters, points, and who is online. Data from other players is
// checked first: cells outside the board and unknown boosters are ignored.
public abstract partial class TurnBasedMatch
{
    /// <summary>For each player who is offline, the routine that takes them out of the match after a while.</summary>
    private readonly Dictionary<int, Routine> waitForReconnect = [];
    /// <summary>True if another player has sent cells in this turn, but not yet the points for them.</summary>
    private bool arePointsDue;

    // ---- cells as text
    private static string TileIndexToDatabaseFormat(Vector2Int cell) => $"{cell.x}_{cell.y}";

    /// <summary>Returns null if the text is no cell of this board.</summary>
    private Vector2Int? TileIndexFromDatabaseFormat(string key)
    {
        if (key.Split('_') is not [var row, var column]) return null;
        if (ParseNumber(row) is not { } x || ParseNumber(column) is not { } y) return null;
        var cell = new Vector2Int(x, y);
        return IsOnBoard(cell) ? cell : null;
    }

    private static int? ParseNumber(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : null;

    protected abstract bool IsOnBoard(Vector2Int cell);

    /// <summary>Returns the booster and its cells; null if the move isn't valid.</summary>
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
        try
        {
            return JsonConvert.DeserializeObject<string[]>(cells) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    // ---- received from the others
    private void OnOtherPlayerTilesSolved(int playerIndex, Dictionary<string, bool> cells)
    {
        var knownCells = MatchData.players[playerIndex].solvedTiles;
        foreach (var (key, correct) in cells)
        {
            if (!knownCells.TryAdd(key, correct) || TileIndexFromDatabaseFormat(key) is not { } cell) continue;
            arePointsDue = true;
            OnOtherPlayerTileSolved(playerIndex, cell, correct);
        }
    }

    private void OnOtherPlayerSpecialMoves(int playerIndex, List<Dictionary<string, string>> receivedMoves)
    {
        var knownMoves = MatchData.players[playerIndex].specialMoves;
        foreach (var move in receivedMoves.Skip(knownMoves.Count).ToArray())
        {
            knownMoves.Add(move);
            if (ReadSpecialMove(move) is not var (booster, cells)) continue;
            arePointsDue = true;
            OnOtherPlayerSpecialMove(booster, cells);
        }
    }

    /// <summary>
    /// Takes over another player's new score. Players send it after each move, so this also counts their moves. The
    /// points for time left come last, when the count no longer matters.
    /// </summary>
    private void OnPlayerScoreChange(int playerIndex, int? score)
    {
        if (score is not { } newScore || newScore == MatchData.players[playerIndex].score) return;
        MatchData.players[playerIndex].score = newScore;
        arePointsDue = false;
        moves[playerIndex]++;
        OnOpponentScoreChange(playerIndex, newScore);
    }

    /// <summary>Waits for the points of another player's last move, because they are sent after its cells.</summary>
    protected Steps WaitForLastPoints()
    {
        yield return Wait.Until(() => !arePointsDue, ReplyTimeout);
    }

    // ---- sent to the others
    protected void OnTileSolvedByMe(Vector2Int cell, bool correct)
    {
        string key = TileIndexToDatabaseFormat(cell);
        MatchData.players[MyIndex].solvedTiles[key] = correct;
        playerNodes[MyIndex].SolvedTiles.UpdateChild(key, correct);
    }

    protected void OnMySpecialMove(Consumable booster, IEnumerable<Vector2Int> cells)
    {
        var mySpecialMoves = MatchData.players[MyIndex].specialMoves;
        Dictionary<string, string> move = new()
        {
            [$"{booster}"] = JsonConvert.SerializeObject(cells.Select(TileIndexToDatabaseFormat)),
        };
        playerNodes[MyIndex].SpecialMoves.UpdateChild($"{mySpecialMoves.Count}", move);
        mySpecialMoves.Add(move);
    }

    protected void SetMyScore(int score)
    {
        MatchData.players[MyIndex].score = score;
        playerNodes[MyIndex].Score.SetValue(score);
    }

    protected void SetMeLeftMatch()
    {
        MatchData.players[MyIndex].isInMatch = false;
        if (playerNodes.Length > 0) playerNodes[MyIndex].InMatch.SetValue(false);
    }

    /// <summary>
    /// Sends all of this player's moves again, because the server may have missed the last ones while the connection
    /// was broken. The others ignore what they know already.
    /// </summary>
    private void ResendMoves()
    {
        var (myNodes, myData) = (playerNodes[MyIndex], MatchData.players[MyIndex]);
        myNodes.SolvedTiles.SetValue(myData.solvedTiles);
        myNodes.SpecialMoves.SetValue(myData.specialMoves);
        myNodes.Score.SetValue(myData.score);
    }

    // ---- who is online
    private void OnPlayerPresenceChange(int playerIndex, bool? value)
    {
        if (value is not { } isInMatch || isInMatch == MatchData.players[playerIndex].isInMatch) return;
        MatchData.players[playerIndex].isInMatch = isInMatch;
        if (!isInMatch) OnPlayerQuitMatch(playerIndex);
    }

    private void OnPlayerConnectionChange(int playerIndex, bool? value)
    {
        if (value is not { } isOnline) return;
        PlayerConnectionChanged(playerIndex, isOnline);
        // Another game has wrongly reported this player as offline.
        if (playerIndex == MyIndex && !isOnline) playerNodes[playerIndex].Online.SetValue(true);
        MatchData.players[playerIndex].isOnline = isOnline;
        RestartReconnectTimeout(playerIndex);
    }

    private void RestartReconnectTimeout(int playerIndex)
    {
        if (waitForReconnect.Remove(playerIndex, out var timeout)) timeout.End();
        if (MatchData.players[playerIndex].isOnline) return;
        waitForReconnect[playerIndex] = listeners.Start(WaitConnection(playerIndex));
    }

    /// <summary>
    /// Takes a player who is offline for too long out of the match. Only a game with a stable connection of its own may
    /// do so.
    /// </summary>
    private Steps WaitConnection(int playerIndex)
    {
        yield return Wait.Until(() => RealtimeDatabaseController.Instance.isStableConnection);
        yield return Wait.RealSeconds(DisconnectTimeout);
        if (!MatchData.players[playerIndex].isOnline) playerNodes[playerIndex].InMatch.SetValue(false);
    }

    /// <summary>Called when this player's own connection becomes stable or unstable.</summary>
    private void OnConnectionChanged(bool connected)
    {
        if (connected) ResumeTurn();
        else turnTimeout?.End();
        playerNodes[MyIndex].Online.SetValue(connected);
        foreach (int playerIndex in waitForReconnect.Keys.ToArray()) RestartReconnectTimeout(playerIndex);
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
