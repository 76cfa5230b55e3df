namespace Zimoweave;

// The first duel, in which the other one is played by the lesson.
public sealed partial class ZimoClashMatch
{
    /// <summary>It lies on no tree, and wins neither tower nor achievement.</summary>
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

    internal void PlayTutorial(Vector2Int cell, bool correct) => Show(Touch(cell, correct));

    internal void Earn(DuelSide side, int points, Vector2Int cell)
    {
        if (side == DuelSide.Mine) MyScore += points;
        else OpponentScore = Opponent.score += points;
        Paid.Raise(side, new(points, side == DuelSide.Mine ? MyScore : OpponentScore, cell));
    }
}
