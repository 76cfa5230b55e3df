namespace Zimoweave;

/// <summary>An ice cream that lies on a cell. Melted: 0 is fresh, 1 is nearly gone.</summary>
public readonly record struct IceCreamOnCell(Vector2Int Cell, float Melted);

/// <summary>
/// Ice creams on the open cells of a board. Each lies there until its cell is solved or the ice cream has melted.
/// </summary>
public abstract class IceCreamsOnBoard(TileManager board) : EventOnBoard
{
    public TileManager Board => board;
    public readonly Signal Changed = new();
    /// <summary>Raised when an ice cream was taken, with its cell, its worth, and how far it had melted.</summary>
    public readonly Signal<Vector2Int, int, float> Taken = new();

    public abstract IEnumerable<IceCreamOnCell> IceCreams { get; }
    /// <summary>The points that the player has collected in this level so far.</summary>
    public abstract int Points { get; }
    protected virtual bool AreOnSticks => false;

    /// <summary>False while a new level introduces the ice creams. A level that goes on shows them at once.</summary>
    public bool AreRevealed { get; private set; } = board.IsResumed || board.HasBegun || IsTutorial;

    public void Reveal()
    {
        AreRevealed = true;
        Changed.Raise();
    }

    // ---- the tutorial about ice creams
    /// <summary>The cells with ice creams in the tutorial, and a cell that the tutorial keeps free.</summary>
    protected static readonly Vector2Int[] TutorialCells = [new(6, 3), new(7, 7)];
    private static readonly Vector2Int tutorialFreeCell = new(5, 5);
    protected static bool IsTutorial => Game.IsTutorial;

    /// <summary>
    /// True if ice creams may lie in this level: it has to pay coins, or to be the tutorial about them.
    /// </summary>
    public static bool CanAppearInLevel(TutorialType tutorial) =>
        IsTutorial ? Game.currentTutorial == tutorial : Game.Mode.PaysCoins;

    // ---- on the board
    public bool HasIceCreamAt(Vector2Int cell) => IceCreams.Any(scoop => scoop.Cell == cell);

    /// <summary>Returns the cells on which another ice cream may appear, in random order.</summary>
    protected IEnumerable<Vector2Int> GetFreeCells() => board.GetRandomTiles(board.tiles.Length)
        .Where(cell => !(IsTutorial && cell == tutorialFreeCell) && !HasIceCreamAt(cell));

    internal IceCream MakeIceCream(Vector2Int cell, float size, float melted = 0) =>
        new(size, cell.x * 3 + cell.y, melted, AreOnSticks);

    public override EventView MakeView(BoardView view) => new IceCreamsView(this, view);
    public override EventCounter MakeCounter(BoardView view) => new IceCreamCounter(this, view);
}

/// <summary>Counts what the ice creams of this level have brought.</summary>
public sealed class IceCreamCounter(IceCreamsOnBoard rules, BoardView view)
    : PointsCounter(rules.MakeIceCream(default, 74), rules.Points)
{
    protected override void OnEnter()
    {
        base.OnEnter();
        Add(new TutorialObject(TutorialSceneObjectId.ZodedeDariduriUI));
        Add(new TutorialObjectIdentifier(UiType.ZodedeDariduriUI));
        Listen(rules.Taken, (cell, worth, melted) =>
            Fly(rules.MakeIceCream(cell, 96, melted), view.CellToScreen(cell), worth));
        if (!rules.AreRevealed) IntroduceOn(view, () => rules.MakeIceCream(default, 330), rules.Reveal);
    }

    protected override void Blink() => Picture.Flash(rules.MakeIceCream(default, 74));
}
