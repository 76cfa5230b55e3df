namespace Zimoweave;

/// <summary>A cell beneath a shell. The shell frees it when it opens or breaks.</summary>
public sealed class TileShell : Tile
{
    public override bool CanBeAutoSolved => false;
    public override bool InteractWithShovel => false;
    public override bool InteractWithRocket => false;
    public override bool CanBeSnapshot => false;
    public override bool IsCorrect(InputMode inputMode) => true;
    public override bool Interact(InputMode inputMode, bool isCorrect) => false;

    public override void Solve(bool isCorrect)
    {
        tileStack.State = TileState.Solving;
        tileStack.CurrentTileSolved(false);
    }
}
