namespace Zimoweave;

/// <summary>
/// Gives hints to players who have failed a level several times. After 30 seconds without a move, or at the last life,
/// it points at the longest run of cells that is still untouched.
/// </summary>
public sealed class HelperController : Owner
{
    private const float SecondsBeforeHint = 30, SecondsPerCell = .18f;

    private readonly TileManager tileManager;
    /// <summary>The cells at which the current hint points.</summary>
    private List<Vector2Int> currentAnimationTiles = [];
    private PairHolder? hintedStrip;
    private Routine? idleTimer;
    /// <summary>The hints that are left in this level; -1 means any number.</summary>
    private int helpsAvailable;
    /// <summary>True if the hint for the last life was given.</summary>
    private bool livesLeftHelpUsed;

    /// <summary>Raised for each cell at which a hint points.</summary>
    public readonly Signal<Vector2Int> CellHinted = new();

    public HelperController(TileManager board)
    {
        this.tileManager = board;
        var (tries, hints) = HelperRules.For(board.LoadedLevel);
        helpsAvailable = hints;
        bool needsHints = !Player.DisableHelper && Game.levelStats.Mode.AdvancesMap
            && Player.CurrentLevelTries > tries && hints != 0 && LevelsWithHintsLeft > 0;
        Listen(TileManager.OnBoardRemake, End);
        if (!needsHints) return;
        Game.levelStats.helperActivated = true;
        Listen(TileManager.MoveEnded, _ => { if (IsMostlySolved) End(); });
        Listen(TileManager.MoveStarted, StartHelperWaiter);
        Listen(GameManager.OnLifeLost, (livesLeft, _) => CheckHelperLivesLost(livesLeft));
        Listen(GameManager.OnAfterEndGame, _ => LevelsWithHintsLeft--);
        StartHelperWaiter();
    }

    private bool IsMostlySolved => tileManager.PercentOfTableSolved() >= HelperRules.MostlySolvedPercent;

    /// <summary>
    /// The number of levels in which hints may still appear today. Hard levels are counted separately.
    /// </summary>
    private static int LevelsWithHintsLeft
    {
        get => Game.IsHardLevel ? Player.Levels.HardLevelHelpersLeft : Player.Levels.OtherLevelHelpersLeft;
        set
        {
            var levels = Player.Levels;
            if (Game.IsHardLevel) levels.HardLevelHelpersLeft = Math.Max(0, value);
            else levels.OtherLevelHelpersLeft = Math.Max(0, value);
            levels.Save();
        }
    }

    /// <summary>Starts the time until the next hint again.</summary>
    private void StartHelperWaiter()
    {
        idleTimer?.End();
        idleTimer = Start(GiveHintWhenIdle());
    }

    /// <summary>
    /// Gives a hint after 30 seconds without a move. This time stops while a tutorial, a popup or the options cover the
    /// board, and while a booster is selected.
    /// </summary>
    private Steps GiveHintWhenIdle()
    {
        float waited = 0;
        while (waited < SecondsBeforeHint)
        {
            yield return Wait.Until(() => !Game.IsPlayingTutorial);
            if (!Game.isGamePaused && Game.boosterActive == Consumable.None) waited += App.Current.Delta;
        }
        ActivateHelper();
    }

    /// <summary>Gives one hint when the player has only one life left.</summary>
    private void CheckHelperLivesLost(int livesLeft)
    {
        if (livesLeft != 1 || livesLeftHelpUsed || helpsAvailable == 0) return;
        livesLeftHelpUsed = true;
        ActivateHelper();
    }

    /// <summary>Gives a hint now. If there is nothing to point at, starts to wait again.</summary>
    public void ActivateHelper()
    {
        GetAnimationTiles();
        if (currentAnimationTiles.Count == 0)
        {
            StartHelperWaiter();
            return;
        }
        if (helpsAvailable > 0) helpsAvailable--;
        Game.levelStats.helperShown++;
        idleTimer?.End();
        Start(ShowHint());
    }

    /// <summary>
    /// Finds the longest run of which no cell has been played yet. A hint that the player didn't follow is repeated.
    /// </summary>
    private void GetAnimationTiles()
    {
        if (currentAnimationTiles.Any(IsOpen)) return;
        hintedStrip = null;
        currentAnimationTiles = [];
        foreach (var strip in tileManager.PairHolders)
        {
            if (strip.HaveFrostTile() || strip.HaveHedgeTile()) continue;
            foreach (var number in strip.TextPairs)
            {
                var run = number.TileIndexes;
                if (run.Count <= currentAnimationTiles.Count || !run.All(IsOpen)) continue;
                hintedStrip = strip;
                currentAnimationTiles = run;
            }
        }
    }

    private bool IsOpen(Vector2Int cell) => tileManager[cell].State == TileState.Default;

    /// <summary>
    /// Shows the hint. Locked lines are unlocked, because the hint may point at cells that they grey out. Its highlight
    /// and its input block end with this routine, even if it is interrupted.
    /// </summary>
    private Steps ShowHint()
    {
        var strip = hintedStrip!;
        DebugLogger.LogError(LoggingTopic.GamePlay,
            $"Selected Pair Holder: is row ={strip.IsRow}, index {strip.MyIndex}");
        if (tileManager.lockController.Active) tileManager.lockController.Reset();
        strip.PlayHighlight(StripHighlight.Hint);
        using var highlight = Lease("hint", () => strip.StopHightlight(StripHighlight.Hint));
        using var inputBlock = InputBlockerController.Block(this, "hint", BlockerType.Board);
        foreach (var cell in currentAnimationTiles)
        {
            // Waits while a menu or a popup covers the board. After the end of the level, the game stays paused.
            while (Game.isGamePaused && tileManager.IsInPlay) yield return null;
            if (!tileManager.IsInPlay) yield break;  // the level has ended meanwhile
            CellHinted.Raise(cell);
            yield return Wait.Seconds(SecondsPerCell);
        }
        yield return Wait.Seconds(.4f);
        if (helpsAvailable != 0 && !IsMostlySolved) StartHelperWaiter();
        else End();
    }
}
