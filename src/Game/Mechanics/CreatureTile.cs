namespace Zimoweave;

/// <summary>A cell beneath a creature. It can't be played until the creature frees it.</summary>
public abstract class CreatureTile : Tile
{
    public override bool CanBeAutoSolved => false;
    public override bool InteractWithShovel => false;
    public override bool InteractWithRocket => false;
    public override bool IsCorrect(InputMode inputMode) => true;
    public override bool Interact(InputMode inputMode, bool isCorrect) => false;

    public override void Solve(bool isCorrect)
    {
        tileStack.State = TileState.Solving;
        tileStack.CurrentTileSolved(false);
    }
}
