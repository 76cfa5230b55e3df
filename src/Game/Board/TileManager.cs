namespace Zimoweave;

/// <summary>
/// The board of the level being played: its cells, their clue strips, and what lies on them. It plays without a screen;
/// <see cref="BoardView"/> draws it.
/// </summary>
public sealed partial class TileManager : Owner
{
    /// <summary>x: rows, y: columns.</summary>
    public Vector2Int GridSize { get; private set; }
    /// <summary>[x, y]: row from the bottom, column.</summary>
    public TileStack[,] tiles { get; private set; } = new TileStack[0, 0];
    public TileStack this[Vector2Int cell] => tiles[cell.x, cell.y];
    public IEnumerable<TileStack> Cells => tiles.Cast<TileStack>();

    public LevelType PlayedLevelType { get; private set; }
    public string PlayedLevelName { get; private set; } = "";
    public PlayerInputManager playerInput { get; }
    public LockController lockController { get; }
    public TileSelectionHelper tileSelection { get; }
    public readonly Signal<ZimoAct> zimoCharacterInLevel = new();
    /// <summary>The cells, the strips and what lies on them are in place: they can be drawn.</summary>
    public readonly Signal Made = new();

    /// <summary>The level on the board.</summary>
    public LevelModel loadedLevel
    {
        get => field ?? throw new InvalidOperationException("No level is loaded");
        private set;
    }
    public LevelModel LoadedLevel => loadedLevel;

    public bool shouldHideBoardOnPause => Game.levelStats.Mode.RunsAgainstClock;

    /// <summary>The board stands, and is kept.</summary>
    public bool HasBegun { get; private set; }

    public TileManager()
    {
        playerInput = new PlayerInputManager(this);
        lockController = new LockController(this);
        tileSelection = new TileSelectionHelper(this);
    }

    /// <summary>Takes over the game: call it once, before <see cref="Begin"/>.</summary>
    public void InitAwake()
    {
        Game.tileManager = this;
        Listen(GameManager.OnEndGame, OnGameEnd);
        if (Game.Mode.BeginsByItself) Listen(GameManager.OnEnterLevelAnimationFinished, Game.OnStartGame);
        Listen(PlayerInputManager.OnMouseReleased, ResetLazyShine);
        Listen(GameManager.OnInputModeChanged, ShowCrossHints);
        Listen(resetCrossMode, ShowCrossHints);
        ListenForTools();
        SetLevelValues();
        Game.SetTimedLevelObject(this);
        if (Game.Mode.RefillsBoard) nonStop = Own(new NonstopLevelSceneHandler(this, Game.NonStop));
        InputBlockerController.BlockInput("creating_board");
    }

    /// <summary>Builds the board and lets it enter.</summary>
    public void Begin()
    {
        MakeBoard();
        SetSnapshotListeners();
        HasBegun = true;
        Listen(TileStack.OnTileSolved, CheckAutoFillAfterClickingTile);
        Start(PlayEntryAnim(.2f));
        Start(CountTime());
    }

    private void SetLevelValues()
    {
        loadedLevel = Game.CurrentModel!;
        SetLayers();
        ContinueLevel();
        GridSize = new(loadedLevel.levelPattern.GetLength(0), loadedLevel.levelPattern.GetLength(1));
        (PlayedLevelType, PlayedLevelName) = (loadedLevel.levelType, loadedLevel.levelName);
    }

    /// <summary>Builds the board of the loaded level anew: the next layer of a level, a step of a tutorial.</summary>
    public void RemakeBoard()
    {
        OnBoardRemake.Raise();
        (boardReadyToPlay, boardSettled, snapshotSetupDone, endCoroutineAlreadyCalled) = (false, false, false, false);
        InvokeInterruptDrag();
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
        if (Game.Mode.RefillsBoard) return;           // there the cells stay and are refilled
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
        (Game.timerStarted, Game.boosterActive) = (false, Consumable.None);
        boardReadyToPlay = false;
        if (Game.tileManager == this) Game.tileManager = null;
    }

    private void ShowCrossHints(InputMode mode)
    {
        foreach (var cell in Cells) cell.ChangedInputMode(mode);
    }

    // ---- places: a cell is one unit wide
    public static Vector2 GridToWorld(Vector2Int cell) => new(cell.y, cell.x);
    public static Vector2 GetMiddle(Vector2Int cell) => GridToWorld(cell) + new Vector2(.5f);
    public static Vector2Int WorldToGridPosition(Vector2 place) =>
        new((int)MathF.Floor(place.Y), (int)MathF.Floor(place.X));
}
