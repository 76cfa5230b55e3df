namespace Zimoweave;

/// <summary>
/// One layer of a cell. Only the top layer can be played. <see cref="Solve"/> sets the cell's state and, when the layer
/// is finished, calls <see cref="TileStack.CurrentTileSolved"/>, which brings up the next layer.
/// </summary>
public interface ITile
{
    /// <summary>True if a finished row or column may cross out this layer.</summary>
    bool CanBeAutoSolved { get; }
    bool InteractWithShovel { get; }
    bool InteractWithRocket { get; }
    /// <summary>True if this layer is saved with the board, see <see cref="AddToSnapshot"/>.</summary>
    bool CanBeSnapshot { get; }

    void Init(TileStack tileStack);
    /// <summary>Handles the player's press. Returns false if the layer refuses it, which also ends the drag.</summary>
    bool Interact(InputMode inputMode, bool isCorrect);
    void Solve(bool isCorrect);
    bool IsCorrect(InputMode inputMode);

    /// <summary>Called before a non-stop board removes this cell with its finished line.</summary>
    void MarkForDeath();
    void CalculateMovement(ShiftDirection direction);
    /// <summary>Adds this layer to the saved board, so that a level that was left can go on.</summary>
    void AddToSnapshot(BaseSnapshot snapshot);
}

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
