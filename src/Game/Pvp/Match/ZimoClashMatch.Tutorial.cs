namespace Zimoweave;

// The first duel: a tutorial, in which a script plays the opponent.
public sealed partial class ZimoClashMatch
{
    /// <summary>
    /// True in the tutorial, which isn't stored in the realtime database, and wins neither a tower nor an achievement.
    /// </summary>
    private readonly bool IsTutorial;

    internal void OnMyTurnStartTutorial(int moves)
    {
        InputBlockerController.UnblockInput(Blocker, BlockerType.Board);
        TurnBegan.Raise(DuelSide.Mine, moves);
    }

    internal void OnOtherPlayerTurnStartTutorial()
    {
        InputBlockerController.BlockInput(Blocker, BlockerType.Board);
        TurnBegan.Raise(DuelSide.Rival, MovesInTurn);
    }

    internal void PlayOpponentCell(Vector2Int cell, bool correct) =>
        EnqueueOpponentMove(ShowOpponentCell(cell, correct));

    internal void AddTutorialPoints(DuelSide side, int points, Vector2Int cell)
    {
        if (side == DuelSide.Mine) MyScore += points;
        else
        {
            Opponent.score += points;
            OpponentScore = Opponent.score;
        }
        PointsEarned.Raise(side, new(points, side == DuelSide.Mine ? MyScore : OpponentScore, cell));
    }
}
