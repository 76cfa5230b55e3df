namespace Zimoweave;

/// <summary>The bees of the board. After each move one of them acts, in turn; after a booster all of them do.</summary>
public sealed partial class TileManager
{
    /// <summary>
    /// Owns the listeners for the bees. They end with this board, because the next layer may have bees of its own.
    /// </summary>
    private sealed class BeeListeners : BoardObject;

    private readonly Queue<BeeBoardObject> beeTurns = [];
    /// <summary>True from the start of a move until a bee has reacted to it.</summary>
    private bool beeMovePending;

    public readonly List<BeeBoardObject> Bees = [];

    private void MakeBees()
    {
        Bees.Clear();
        beeTurns.Clear();
        foreach (var position in loadedLevel.bees ?? [])
            Bees.Add(AddObject(new BeeBoardObject(this, new(position[0], position[1]))));
        if (Bees.Count == 0) return;
        foreach (var bee in Bees) beeTurns.Enqueue(bee);
        var listeners = AddObject(new BeeListeners());
        listeners.Listen(MoveStarted, () => beeMovePending = true);
        listeners.Listen(MoveEnded, TriggerBeeMove);
        listeners.Listen(BeeMoveDebugSignal, NextBee);
        listeners.Listen(BoosterUsed, _ => { foreach (var bee in Bees) bee.Start(TakeBeeTurnLater(bee)); });
        listeners.Listen(moveEnded, () => { if (!CanPlay) listeners.Start(CatchLastBees()); });
        listeners.Listen(GameManager.OnLifeLost, CancelBeeMove);
        listeners.Listen(GameManager.OnLevelOver, stats => { if (stats.passed) CatchTrappedBees(); });
    }

    /// <summary>Catches bees that the last move on the board has shut in.</summary>
    private void CatchTrappedBees()
    {
        foreach (var bee in Bees) bee.CheckTrapped();
    }

    /// <summary>True if a cell is open to the player.</summary>
    private bool CanPlay => Cells.Any(cell => cell.State == TileState.Default && cell.IsInteractableType());

    /// <summary>
    /// Catches bees that are shut in when no other cell is open. Their turn would never come, because the player can't
    /// make another move. A bee whose turn has come acts first, and may free a cell.
    /// </summary>
    private Steps CatchLastBees()
    {
        yield return Wait.Layout;
        if (boardSettled && IsInPlay && !CanPlay) CatchTrappedBees();
    }

    /// <summary>Lets no bee react to the mistake that has cost the last life.</summary>
    private void CancelBeeMove(int livesLeft, Vector2Int cell)
    {
        if (livesLeft < 1) beeMovePending = false;
    }

    private void TriggerBeeMove(List<Vector2Int> solvedCells)
    {
        if (!beeMovePending) return;
        beeMovePending = false;
        NextBee();
    }

    /// <summary>Brings a bee that had nowhere to land back to an open cell.</summary>
    public void BringBackBee(Vector2Int errorTile, Vector2Int returnTile)
    {
        if (Bees.Find(bee => bee.beeDeath) is not { } bee) return;
        beeTurns.Enqueue(bee);
        bee.ComeBack(errorTile, returnTile);
    }

    /// <summary>Lets the next bee act, at the end of the frame, when the move has settled.</summary>
    private void NextBee()
    {
        while (beeTurns.TryDequeue(out var bee))
        {
            if (bee.IsGone) continue;
            beeTurns.Enqueue(bee);
            bee.Start(TakeBeeTurnLater(bee));
            return;
        }
    }

    private Steps TakeBeeTurnLater(BeeBoardObject bee)
    {
        yield return Wait.Layout;
        if (IsInPlay) bee.TakeTurn();
    }
}
