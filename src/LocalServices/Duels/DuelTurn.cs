namespace Zimoweave.LocalServices;

/// <summary>One turn, and what it earns.</summary>
public sealed class DuelTurn(DuelBoard board, int score, int moves)
{
    public const int Seconds = 15, Moves = 2;
    private const int ForCell = 10, ForLine = 5, ForBoosted = 15, ForMistake = -10;

    private int before = score, linesBefore = board.LinesDone;

    public int Score { get; private set; } = score;
    public int MovesLeft { get; private set; } = moves;
    public bool HasErred { get; private set; }

    /// <summary>One cell of a move. After a mistake the move has earned nothing, and the turn is over.</summary>
    public bool Play(Vector2Int cell, bool fills)
    {
        if (board.IsSettled(cell)) return true;
        if (board.Play(cell, fills))
        {
            Score += ForCell;
            return true;
        }
        (Score, MovesLeft, HasErred) = (before + ForMistake, 0, true);
        return false;
    }

    public void Boost(IReadOnlyCollection<Vector2Int> cells)
    {
        foreach (var cell in cells) board.Settle(cell);
        Score += ForBoosted * cells.Count;
    }

    public void EndMove()
    {
        if (HasErred) return;
        Score += ForLine * (board.LinesDone - linesBefore);
        (before, linesBefore) = (Score, board.LinesDone);
        MovesLeft--;
    }

    /// <summary>Who has made all moves is paid for the whole seconds that are left.</summary>
    public void End(double secondsLeft)
    {
        if (MovesLeft == 0 && !HasErred) Score += (int)Math.Max(0, secondsLeft);
    }
}
