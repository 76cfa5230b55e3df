namespace Zimoweave;

/// <summary>
/// One layer of a cell. Only the top layer is alive. <see cref="Solve"/> sets the cell's state and, once the layer is
/// finished, calls <see cref="TileStack.CurrentTileSolved"/>, which brings up the next one.
/// </summary>
public interface ITile
{
    /// <summary>Finished lines may cross it out.</summary>
    bool CanBeAutoSolved { get; }
    bool InteractWithShovel { get; }
    bool InteractWithRocket { get; }
    /// <summary>It writes itself into the stored board.</summary>
    bool CanBeSnapshot { get; }

    void Init(TileStack tileStack);
    /// <summary>The player presses it. False: refused, and the drag ends.</summary>
    bool Interact(InputMode inputMode, bool isCorrect);
    void Solve(bool isCorrect);
    bool IsCorrect(InputMode inputMode);

    /// <summary>The non-stop board is about to push the cell out.</summary>
    void MarkForDeath();
    void CalculateMovement(ShiftDirection direction);
    /// <summary>Notes where it lies, so that a level that is left goes on with it.</summary>
    void AddToSnapshot(BaseSnapshot snapshot);
}

/// <summary>
/// The base of every layer: rules without a picture. What it starts ends when the next layer comes up. Its look is the
/// <see cref="TileView"/> called like the class with "View" behind it, which listens to <see cref="Changed"/>.
/// </summary>
public abstract class Tile : Owner, ITile
{
    public TileStack tileStack { get; private set; } = null!;
    protected TileManager Board => tileStack.Board;

    /// <summary>It has to be drawn anew.</summary>
    public readonly Signal Changed = new();

    public virtual bool CanBeAutoSolved => true;
    public virtual bool InteractWithShovel => true;
    public virtual bool InteractWithRocket => true;
    public virtual bool CanBeSnapshot => true;

    /// <summary>Above, below or beside it; corners don't count.</summary>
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
