namespace Zimoweave;

/// <summary>Ice creams that lie on open cells until those are solved or they melt; and how they are seen.</summary>
public abstract class IceCreamsOnBoard(TileManager board) : EventOnBoard
{
    public TileManager Board => board;
    public readonly Signal Changed = new();
    /// <summary>One was taken: where, its worth, and how far it had melted.</summary>
    public readonly Signal<Vector2Int, int, float> Taken = new();

    public abstract IEnumerable<Scoop> Scoops { get; }
    /// <summary>What this level has given so far.</summary>
    public abstract int Points { get; }
    protected virtual bool AreOnSticks => false;

    /// <summary>A new level introduces them first; one that goes on shows them at once.</summary>
    public bool AreRevealed { get; private set; } = board.IsResumed || board.HasBegun || IsLesson;

    public void Reveal()
    {
        AreRevealed = true;
        Changed.Raise();
    }

    // ---- their lesson
    /// <summary>Where they lie in it, and a cell that it keeps free.</summary>
    protected static readonly Vector2Int[] OfLesson = [new(6, 3), new(7, 7)];
    private static readonly Vector2Int keptFree = new(5, 5);
    protected static bool IsLesson => Game.IsTutorial;

    /// <summary>They lie in levels that pay, and in the lesson about them.</summary>
    public static bool MayLieIn(TutorialType lesson) =>
        IsLesson ? Game.currentTutorial == lesson : Game.Mode.PaysCoins;

    // ---- on the board
    public bool LieOn(Vector2Int cell) => Scoops.Any(scoop => scoop.Cell == cell);

    /// <summary>Where another one may come, in any order.</summary>
    protected IEnumerable<Vector2Int> FreeCells() => board.GetRandomTiles(board.tiles.Length)
        .Where(cell => !(IsLesson && cell == keptFree) && !LieOn(cell));

    internal IceCream Draw(Vector2Int cell, float size, float melted = 0) =>
        new(size, cell.x * 3 + cell.y, melted, AreOnSticks);

    public override EventView MakeView(BoardView view) => new IceCreamsView(this, view);
    public override EventCounter MakeCounter(BoardView view) => new IceCreamCounter(this, view);
}

/// <summary>How much ice cream this level has brought.</summary>
public sealed class IceCreamCounter(IceCreamsOnBoard rules, BoardView view)
    : PointsCounter(rules.Draw(default, 74), rules.Points)
{
    protected override void OnEnter()
    {
        base.OnEnter();
        Add(new TutorialObject(TutorialSceneObjectId.ZodedeDariduriUI));
        Add(new TutorialObjectIdentifier(UiType.ZodedeDariduriUI));
        Listen(rules.Taken, (cell, worth, melted) =>
            Fly(rules.Draw(cell, 96, melted), view.OnScreen(cell), worth));
        if (!rules.AreRevealed) IntroduceOn(view, () => rules.Draw(default, 330), rules.Reveal);
    }

    protected override void Blink() => Picture.Flash(rules.Draw(default, 74));
}
