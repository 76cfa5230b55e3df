namespace Zimoweave;

/// <summary>
/// The board of the level being played: its cells, clue strips and obstacles. It contains only the rules; <see
/// cref="BoardView"/> draws it. This file creates and ends the board. The rest lies in files named
/// <c>TileManager.*.cs</c>:
/// <code>
/// Board             Build        creates cells and clue strips
///                   Entry        the entry animation, and the play time
///                   Moves        presses on cells, and finished lines
///                   End          when the board is solved, its picture, and the way to the next level
///                   Mechanics    creates obstacles, bosses and the objects of live events
///                   Events       all signals of the board
/// Board/Boosters    BoosterMenu  selects boosters, and handles taps on clue strips
///                   Boosters     uses boosters
/// Board/Snapshot    Snapshot     saves and restores the board
/// </code>
/// The parts about one kind of obstacle or board lie in the folders of Mechanics.
/// <para>
/// A cell is a <see cref="TileStack"/>, a clue strip is a <see cref="PairHolder"/>, and each of its numbers is a <see
/// cref="PairText"/>. What isn't bound to a single cell is a <see cref="BoardObject"/>.
/// </para>
/// </summary>
public sealed partial class TileManager : Owner
{
    /// <summary>The size of the board. x: number of rows, y: number of columns.</summary>
    public Vector2Int GridSize { get; private set; }
    /// <summary>All cells as [x, y]. x: row, counted from the bottom; y: column.</summary>
    public TileStack[,] tiles { get; private set; } = new TileStack[0, 0];
    public TileStack this[Vector2Int cell] => tiles[cell.x, cell.y];
    public IEnumerable<TileStack> Cells => tiles.Cast<TileStack>();

    public LevelType PlayedLevelType { get; private set; }
    public string PlayedLevelName { get; private set; } = "";
    public PlayerInputManager playerInput { get; }
    public LockController lockController { get; }
    public TileSelectionHelper tileSelection { get; }
    /// <summary>Raised when something happens to which Zimo at the board should react.</summary>
    public readonly Signal<ZimoAct> zimoCharacterInLevel = new();
    /// <summary>Raised when cells, clue strips and obstacles exist and can be drawn.</summary>
    public readonly Signal Built = new();

    /// <summary>The level on the board.</summary>
    public LevelModel loadedLevel
    {
        get => field ?? throw new InvalidOperationException("No level is loaded");
        private set;
    }
    /// <summary>Another name for <see cref="loadedLevel"/>.</summary>
    public LevelModel LoadedLevel => loadedLevel;

    public bool shouldHideBoardOnPause => Game.levelStats.Mode.RunsAgainstClock;

    /// <summary>True once the board is built and its state is saved after every move.</summary>
    public bool HasBegun { get; private set; }

    public TileManager()
    {
        playerInput = new PlayerInputManager(this);
        lockController = new LockController(this);
        tileSelection = new TileSelectionHelper(this);
    }

    /// <summary>
    /// Makes this the board of the game and loads its level. Call it once, before <see cref="Begin"/>.
    /// </summary>
    public void InitAwake()
    {
        Game.tileManager = this;
        Game.LevelEnd = LevelEnd.None;
        Listen(GameManager.OnEndGame, OnGameEnd);
        if (Game.Mode.BeginsByItself) Listen(GameManager.OnEnterLevelAnimationFinished, Game.OnStartGame);
        Listen(PlayerInputManager.OnMouseReleased, ResetLazyShine);
        Listen(GameManager.OnInputModeChanged, UpdateFaintCrosses);
        Listen(resetCrossMode, UpdateFaintCrosses);
        Listen(moveEnded, tileSelection.OnBoardChanged);
        ListenToBoostersAndLock();
        SetLevelValues();
        Game.SetTimedLevelObject(this);
        if (Game.Mode.RefillsBoard) nonStop = Own(new NonstopLevelSceneHandler(this, Game.NonStop));
        InputBlockerController.BlockInput("creating_board");
    }

    /// <summary>Builds the board and starts its entry animation.</summary>
    public void Begin()
    {
        MakeBoard();
        SetSnapshotListeners();
        HasBegun = true;
        Listen(TileStack.OnTileSolved, CheckAutoFillAfterClickingTile);
        Start(PlayEntryAnim(.2f));
        Start(CountTime());
    }

    /// <summary>Reads the level, or its current layer, with the obstacles that were left on a resumed board.</summary>
    private void SetLevelValues()
    {
        loadedLevel = Game.CurrentModel!;
        SetLayers();
        ContinueLevel();
        GridSize = new(loadedLevel.levelPattern.GetLength(0), loadedLevel.levelPattern.GetLength(1));
        PlayedLevelType = loadedLevel.levelType;
        PlayedLevelName = loadedLevel.levelName;
    }

    /// <summary>
    /// Builds the board again, for the next layer of a multilayer level or the next step of a tutorial.
    /// </summary>
    public void RemakeBoard()
    {
        OnBoardRemake.Raise();
        boardReadyToPlay = false;
        boardSettled = false;
        snapshotSetupDone = false;
        Game.LevelEnd = LevelEnd.None;
        InvokeInterruptDrag();
        tileSelection.Cancel();  // a key may still be held that marks a line
        ClearBoard();
        SetLevelValues();
        MakeBoard();
        CreateRegularSnapshot();
        Start(PlayEntryAnim(.2f, isRemade: true));
    }

    private void ClearBoard()
    {
        solvedInOneMove.Clear();
        lastAutoFillTile = null;
        jellyTargets.Clear();
        lockController.Reset();
        ClearMechanics();
        if (Game.Mode.RefillsBoard) return;  // non-stop boards keep their cells and refill them
        foreach (var cell in Cells) cell.End();
        foreach (var strip in pairHolders) strip.RemoveCovers();
        pairHolders.Clear();
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        foreach (var cell in Cells) cell.End();
        foreach (var strip in pairHolders) strip.RemoveCovers();
        playerInput.End();
        helper?.End();
        Game.timerStarted = false;
        Game.boosterActive = Consumable.None;
        boardReadyToPlay = false;
        if (Game.tileManager == this) Game.tileManager = null;
    }

    private void UpdateFaintCrosses(InputMode mode)
    {
        foreach (var cell in Cells) cell.ChangedInputMode(mode);
    }

    // ---- coordinates: a cell is one unit wide
    public static Vector2 GridToWorld(Vector2Int cell) => new(cell.y, cell.x);
    public static Vector2 GetMiddle(Vector2Int cell) => GridToWorld(cell) + new Vector2(.5f);
    public static Vector2Int WorldToGridPosition(Vector2 position) =>
        new((int)MathF.Floor(position.Y), (int)MathF.Floor(position.X));

    /// <summary>
    /// Returns the cells of a drag, from its first one to the one beside the pointer. They all lie in the column or row
    /// of the first.
    /// </summary>
    public List<Vector2Int> GetDragLine(Vector2Int first, Vector2Int pointer, bool isVertical)
    {
        var last = isVertical
            ? new Vector2Int(Math.Clamp(pointer.x, 0, GridSize.x - 1), first.y)
            : new Vector2Int(first.x, Math.Clamp(pointer.y, 0, GridSize.y - 1));
        return Util.GetTilesBetweenTwoPoints(first, last);
    }
}
