namespace Zimoweave;

/// <summary>
/// The base class of all layers. It holds the rules and draws nothing: the matching <see cref="TileView"/>, named like
/// the class plus "View", listens to <see cref="Changed"/>. Routines of a layer end when the next layer comes up.
/// </summary>
public abstract class Tile : Owner, ITile
{
    public TileStack tileStack { get; private set; } = null!;
    protected TileManager Board => tileStack.Board;

    /// <summary>Raised when the layer has to be redrawn.</summary>
    public readonly Signal Changed = new();

    public virtual bool CanBeAutoSolved => true;
    public virtual bool InteractWithShovel => true;
    public virtual bool InteractWithRocket => true;
    public virtual bool CanBeSnapshot => true;

    /// <summary>True for the cells above, below, left and right of this one, but not for diagonal ones.</summary>
    protected bool IsNextTo(Vector2Int cell) =>
        Math.Abs(cell.x - tileStack.TileIndex.x) + Math.Abs(cell.y - tileStack.TileIndex.y) == 1;

    public virtual void Init(TileStack tileStack) => this.tileStack = tileStack;
    public abstract bool Interact(InputMode inputMode, bool isCorrect);
    public abstract void Solve(bool isCorrect);
    public virtual bool IsCorrect(InputMode inputMode) => tileStack.ShouldBeFilled == (inputMode == InputMode.Fill);
    public virtual void MarkForDeath() { }
    public virtual void CalculateMovement(ShiftDirection direction) { }
    public virtual void AddToSnapshot(BaseSnapshot snapshot) { }
}
