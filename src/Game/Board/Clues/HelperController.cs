namespace Zimoweave;

/// <summary>
/// Gives hints to players who have failed a level several times. After 30 seconds without a move, or at the last life,
/// it points at the longest run of cells that is still untouched.
/// </summary>
public sealed class HelperController : Owner
{
    private const float SecondsBeforeHint = 30, SecondsPerCell = .18f;

    private readonly TileManager tileManager;
    private List<Vector2Int> currentAnimationTiles = [];
    private PairHolder? strip;
    private Routine? waitRoutine;
    private int helpsAvailable;
    private bool livesLeftHelpUsed;

    /// <summary>Raised for each cell at which a hint points.</summary>
    public readonly Signal<Vector2Int> CellHinted = new();

    public HelperController(TileManager board)
    {
        tileManager = board;
        (int fails, helpsAvailable) = HelperRules.For(board.LoadedLevel);
        bool wanted = !Player.DisableHelper && Game.levelStats.Mode.AdvancesMap
            && Player.CurrentLevelTries > fails && helpsAvailable != 0 && LevelsWithHintsLeft > 0;
        Listen(TileManager.OnBoardRemake, End);
        if (!wanted) return;
        Game.levelStats.helperActivated = true;
        Listen(TileManager.MoveEnded, _ => { if (IsMostlySolved) End(); });
        Listen(TileManager.MoveStarted, StartHelperWaiter);
        Listen(GameManager.OnLifeLost, (left, _) => CheckHelperLivesLost(left));
        Listen(GameManager.OnAfterEndGame, _ => LevelsWithHintsLeft--);
        StartHelperWaiter();
    }

    private bool IsMostlySolved => tileManager.PercentOfTableSolved() >= HelperRules.MostlySolvedPercent;

    /// <summary>
    /// The number of levels in which hints may still appear today. Hard levels are counted separately.
    /// </summary>
    private static int LevelsWithHintsLeft
    {
        get => Game.IsHardLevel
            ? Player.Levels.HardLevelHelpersLeft
            : Player.Levels.OtherLevelHelpersLeft;
        set
        {
            var levels = Player.Levels;
            if (Game.IsHardLevel) levels.HardLevelHelpersLeft = Math.Max(0, value);
            else levels.OtherLevelHelpersLeft = Math.Max(0, value);
            levels.Save();
        }
    }

    private void StartHelperWaiter()
    {
        waitRoutine?.End();
        waitRoutine = Start(HintWhenIdle());
    }

    /// <summary>
    /// Gives a hint after 30 seconds without a move. This time stops while a tutorial, a popup or the options cover the
    /// board.
    /// </summary>
    private Steps HintWhenIdle()
    {
        for (float waited = 0; waited < SecondsBeforeHint; waited += Game.isGamePaused ? 0 : App.Current.Delta)
            yield return Wait.Until(() => !Game.IsPlayingTutorial);
        ActivateHelper();
    }

    private void CheckHelperLivesLost(int left)
    {
        if (left != 1 || livesLeftHelpUsed || helpsAvailable == 0) return;
        livesLeftHelpUsed = true;
        ActivateHelper();
    }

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
        waitRoutine?.End();
        Start(ShowHint());
    }

    /// <summary>
    /// Finds the longest run of which no cell has been played yet. A hint that the player didn't follow is repeated.
    /// </summary>
    private void GetAnimationTiles()
    {
        if (currentAnimationTiles.Any(IsOpen)) return;
        strip = null;
        currentAnimationTiles = [];
        foreach (var line in tileManager.PairHolders)
        {
            if (line.HaveFrostTile() || line.HaveHedgeTile()) continue;
            foreach (var number in line.TextPairs)
            {
                var run = number.TileIndexes;
                if (run.Count <= currentAnimationTiles.Count || !run.All(IsOpen)) continue;
                strip = line;
                currentAnimationTiles = run;
            }
        }
    }

    private bool IsOpen(Vector2Int cell) => tileManager[cell].State == TileState.Default;

    /// <summary>
    /// Shows the hint. Its highlight and its input block end with this routine, even if it is interrupted.
    /// </summary>
    private Steps ShowHint()
    {
        DebugLogger.LogError(LoggingTopic.GamePlay,
            $"Selected Pair Holder: is row ={strip!.IsRow}, index {strip.MyIndex}");
        strip.PlayHighlight();
        using var light = Lease("hint", strip.StopHightlight);
        using var quiet = InputBlockerController.Block(this, "hint", BlockerType.Board);
        foreach (var cell in currentAnimationTiles)
        {
            CellHinted.Raise(cell);
            yield return Wait.Seconds(SecondsPerCell);
        }
        yield return Wait.Seconds(.4f);
        if (helpsAvailable != 0 && !IsMostlySolved) StartHelperWaiter();
        else End();
    }
}
