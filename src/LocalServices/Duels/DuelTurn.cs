namespace Zimoweave.LocalServices;

/// <summary>One turn of a duel, and the points that it earns.</summary>
public sealed class DuelTurn(DuelBoard board, int score, int moves)
{
    public const int Seconds = 15, Moves = 2;
    private const int CellPoints = 10, LinePoints = 5, BoostedCellPoints = 15, MistakePoints = -10;

    private int scoreBeforeMove = score, linesBeforeMove = board.LinesDone;
    private bool hasErred;

    public int Score { get; private set; } = score;
    public int MovesLeft { get; private set; } = moves;

    /// <summary>
    /// Plays one cell of a move. Returns false after a mistake: the move then earns nothing, and the turn is over.
    /// </summary>
    public bool Play(Vector2Int cell, bool fills)
    {
        if (board.IsSettled(cell)) return true;
        if (board.Play(cell, fills))
        {
            Score += CellPoints;
            return true;
        }
        Score = scoreBeforeMove + MistakePoints;
        MovesLeft = 0;
        hasErred = true;
        return false;
    }

    public void Boost(IReadOnlyCollection<Vector2Int> cells)
    {
        foreach (var cell in cells) board.Settle(cell);
        Score += BoostedCellPoints * cells.Count;
    }

    public void EndMove()
    {
        if (hasErred) return;
        Score += LinePoints * (board.LinesDone - linesBeforeMove);
        scoreBeforeMove = Score;
        linesBeforeMove = board.LinesDone;
        MovesLeft--;
    }

    /// <summary>
    /// Ends the turn. A player who has made all moves gets a point for each whole second that is left.
    /// </summary>
    public void End(double secondsLeft)
    {
        if (MovesLeft == 0 && !hasErred) Score += (int)Math.Max(0, secondsLeft);
    }
}
