namespace Zimoweave;

/// <summary>
/// The honey harvest on the board. One line after the other is lit, and every cell that is solved in it gives honey.
/// Honey and used boosters fill the jars of the level.
/// </summary>
public sealed class RadizIvadureTileController : EventOnBoard
{
    /// <summary>The row that the tutorial about honey lights.</summary>
    private const int TutorialRow = 4;

    private readonly RadizIvadureController rules;
    /// <summary>The number of solved cells. A single move may solve several.</summary>
    private int totalMovesMade;
    private Routine? lighting;

    public TileManager Board { get; }
    /// <summary>The clue strip of the lit line, or null.</summary>
    public PairHolder? Lit { get; private set; }
    /// <summary>Raised when another line is lit, or none any more.</summary>
    public readonly Signal LightChanged = new();
    /// <summary>Raised when a cell of the lit line was solved; true if it was solved correctly.</summary>
    public readonly Signal<Vector2Int, bool> LitCellSolved = new();

    private static LevelStats Stats => Game.levelStats;
    private RadizIvadure Config => rules.EventData!;

    // The results are kept in the level's statistics, so they are stored with the level and go on from layer to layer.
    public int honeyCollectedInLevel => Math.Max(0, Stats.tileLightsScore);
    public int jarsCollectedInLevel => Tasks.Sum(task => task.Quest!.JarsFor(ScoreOf(task.QuestType)));
    public List<RadizIvadureTaskData> Tasks => rules.Tasks.quests;

    public RadizIvadureTileController(TileManager board, RadizIvadureController rules)
    {
        Board = board;
        this.rules = rules;
        if (!board.HasBegun)
        {
            Stats.columnLightsScore = 0;
            Stats.tileLightsScore = 0;
            Stats.jarsCollectedInLevel = 0;
        }
        Listen(TileStack.OnTileSolved, OnTileSolved);
        Listen(TileManager.BoosterStarted, (_, _) => Stats.jarsCollectedInLevel = jarsCollectedInLevel);
        Listen(GameManager.OnBeforeEndGameFeatures, UpdateScore);
        Listen(board.Settled, LightNext);
    }

    /// <summary>
    /// Returns the progress of a task in this level: the cells that were solved in lit lines, or the boosters that were
    /// used.
    /// </summary>
    public int ScoreOf(RadizIvadureTaskType type) => type switch
    {
        RadizIvadureTaskType.BoosterShovel => Stats.shovelBoostersUsed,
        RadizIvadureTaskType.BoosterRockets => Stats.rocketBoostersUsed,
        RadizIvadureTaskType.BoosterPaint => Stats.paintBoosterUsed,
        _ => honeyCollectedInLevel / Math.Max(1, Config.PointsPerPairHolderTile),
    };

    // ---- the lit line
    /// <summary>True for the open cells of the lit line: creatures and attacks avoid them.</summary>
    public override bool IsLightTile(Vector2Int cell) =>
        Lit?.AllTiles.Contains(cell) == true && !Board[cell].IsSolved();

    private void OnTileSolved(Vector2Int cell)
    {
        if (!Board[cell].IsSolved()) return;  // only a cover was removed
        totalMovesMade++;
        if (Lit?.AllTiles.Contains(cell) == true) SolveLight(cell, Board[cell].State == TileState.Correct);
        if (Lit == null) LightNext();
    }

    private void SolveLight(Vector2Int cell, bool isCorrect)
    {
        if (isCorrect && !Game.IsTutorial)
        {
            Stats.tileLightsScore = honeyCollectedInLevel + Config.PointsPerPairHolderTile;
            Stats.jarsCollectedInLevel = jarsCollectedInLevel;
        }
        LitCellSolved.Raise(cell, isCorrect);
        if (HasUnsolvedCells(Lit!)) return;
        Lit = null;
        LightChanged.Raise();
    }

    private bool HasUnsolvedCells(PairHolder strip) => strip.AllTiles.Any(cell => !Board[cell].IsSolved());

    /// <summary>Lights the next line, after everything that follows from a move has happened.</summary>
    private void LightNext()
    {
        if (!lighting.IsRunning) lighting = Start(LightAfterMove());

        Steps LightAfterMove()
        {
            yield return Wait.Layout;
            bool isDue = totalMovesMade * 100f / Board.tiles.Length >= Config.BoardCompletionThreshold;
            if (Game.IsTutorial) CreateLight(Board.GetPairHolder(TutorialRow, isRow: true));
            else if (isDue && FindBestCandidate() is { } best) CreateLight(best);
        }
    }

    private void CreateLight(PairHolder strip)
    {
        if (Lit != null || !HasUnsolvedCells(strip) || !LeaderboardOfflinePolicy.LeaderboardActionsAllowed) return;
        Lit = strip;
        LightChanged.Raise();
        TileManager.HoneySpawned.Raise();
    }

    /// <summary>
    /// Returns the line to light: one without obstacles that is solved to a good part, as the ranges in the settings
    /// prefer. If there is none, it is the line with the fewest obstacles.
    /// </summary>
    private PairHolder? FindBestCandidate()
    {
        var openStrips = Board.PairHolders.Where(HasUnsolvedCells).ToArray();
        var freeStrips = openStrips
            .Where(strip => strip.GetMyTileStacks().All(cell => cell.IsDefaultBasedType())).ToArray();
        foreach (var range in Config.CompletionPriorityThresholds)
        {
            var inRange = freeStrips.Where(strip => IsWithin(strip.completedPercentage, range));
            if (inRange.MaxBy(strip => strip.completedPercentage) is { } best) return best;
        }
        return openStrips.MinBy(strip => strip.GetMyTileStacks().Count(cell => !cell.IsDefaultBasedType()));

        static bool IsWithin(float percent, Vector2Int range) => percent >= range.x && percent <= range.y;
    }

    // ---- the level
    private void UpdateScore(LevelStats stats)
    {
        if (stats.passed && rules.CountsForRanking(stats)) rules.ConvertToJars(stats, honeyCollectedInLevel);
    }

    public override void AddToSnapshot(RegularSnapshot snapshot)
    {
        snapshot.ftlScore = honeyCollectedInLevel;
        snapshot.jarScore = jarsCollectedInLevel;
    }

    public override EventView MakeView(BoardView view) => new HoneyView(this, view);
    public override EventCounter MakeCounter(BoardView view) => new RadizIvadureTaskIndicator(this, view);
}
