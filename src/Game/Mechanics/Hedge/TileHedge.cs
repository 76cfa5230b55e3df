namespace Zimoweave;

/// <summary>A hedge over a cell. It disappears when one of the four neighbours is solved.</summary>
public sealed class TileHedge : Tile
{
    internal const float DisappearTime = .3f;

    /// <summary>Raised when the hedge over this cell has disappeared.</summary>
    public static Signal<Vector2Int> OnHedgeSolved => Events<TileHedge>.Get<Signal<Vector2Int>>();

    /// <summary>Raised when the player taps the hedge, which only shakes.</summary>
    public readonly Signal Shaken = new();
    /// <summary>Raised when the hedge begins to disappear.</summary>
    public readonly Signal Disappearing = new();

    public override bool CanBeAutoSolved => false;
    public override bool InteractWithShovel => false;
    public override bool InteractWithRocket => false;
    public override bool IsCorrect(InputMode inputMode) => true;

    public override void Init(TileStack tileStack)
    {
        base.Init(tileStack);
        Listen(TileStack.OnTileSolved, CheckSolve);
    }

    public override bool Interact(InputMode inputMode, bool isCorrect)
    {
        Shaken.Raise();
        return false;
    }

    private void CheckSolve(Vector2Int cell)
    {
        if (Board.ObstaclesReact(TutorialType.Hedge, TutorialType.HedgeBoss) && IsNextTo(cell)) Solve(true);
    }

    public override void Solve(bool isCorrect)
    {
        if (!isCorrect || tileStack.State == TileState.Solving) return;  // two neighbours may be solved at once
        tileStack.State = TileState.Solving;
        Game.levelStats.hedgesSolved++;
        Disappearing.Raise();
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Hedge_Tile);
        Start(Deactivate());
    }

    private Steps Deactivate()
    {
        yield return Wait.Seconds(DisappearTime);
        tileStack.CurrentTileSolved(false);
        OnHedgeSolved.Raise(tileStack.TileIndex);
        TileManager.moveEnded.Raise();
    }

    /// <summary>
    /// Stores the hedge, unless it is just disappearing. Its neighbour is already solved then, so nothing could remove
    /// the hedge from a resumed board.
    /// </summary>
    public override void AddToSnapshot(BaseSnapshot snapshot)
    {
        if (tileStack.State != TileState.Solving)
            (snapshot as RegularSnapshot)?.newHedgePositions.Add(tileStack.GetMatrixIndex());
    }
}
