namespace Zimoweave;

/// <summary>
/// Gives hints to players who have failed a level several times. After 30 seconds without a move, or at the last life,
/// it points at the longest run of cells that is still untouched.
/// </summary>
public sealed class HelperController : Owner
{
    private const float SecondsBeforeHint = 30, SecondsPerCell = .18f;

    private readonly TileManager board;
    private List<Vector2Int> hintedCells = [];
    private PairHolder? hintedStrip;
    private Routine? idleTimer;
    private int hintsLeft;
    private bool wasLastLifeHintGiven;

    /// <summary>Raised for each cell at which a hint points.</summary>
    public readonly Signal<Vector2Int> CellHinted = new();

    public HelperController(TileManager board)
    {
        this.board = board;
        var (tries, hints) = HelperRules.For(board.LoadedLevel);
        hintsLeft = hints;
        bool needsHints = !Player.DisableHelper && Game.levelStats.Mode.AdvancesMap
            && Player.CurrentLevelTries > tries && hints != 0 && LevelsWithHintsLeft > 0;
        Listen(TileManager.OnBoardRemake, End);
        if (!needsHints) return;
        Game.levelStats.helperActivated = true;
        Listen(TileManager.MoveEnded, _ => { if (IsMostlySolved) End(); });
        Listen(TileManager.MoveStarted, RestartIdleTimer);
        Listen(GameManager.OnLifeLost, (livesLeft, _) => GiveHintAtLastLife(livesLeft));
        Listen(GameManager.OnAfterEndGame, _ => LevelsWithHintsLeft--);
        RestartIdleTimer();
    }

    private bool IsMostlySolved => board.PercentOfTableSolved() >= HelperRules.MostlySolvedPercent;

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

    private void RestartIdleTimer()
    {
        idleTimer?.End();
        idleTimer = Start(GiveHintWhenIdle());
    }

    /// <summary>
    /// Gives a hint after 30 seconds without a move. This time stops while a tutorial, a popup or the options cover the
    /// board.
    /// </summary>
    private Steps GiveHintWhenIdle()
    {
        float waited = 0;
        while (waited < SecondsBeforeHint)
        {
            yield return Wait.Until(() => !Game.IsPlayingTutorial);
            if (!Game.isGamePaused) waited += App.Current.Delta;
        }
        ActivateHelper();
    }

    private void GiveHintAtLastLife(int livesLeft)
    {
        if (livesLeft != 1 || wasLastLifeHintGiven || hintsLeft == 0) return;
        wasLastLifeHintGiven = true;
        ActivateHelper();
    }

    public void ActivateHelper()
    {
        ChooseHint();
        if (hintedCells.Count == 0)
        {
            RestartIdleTimer();
            return;
        }
        if (hintsLeft > 0) hintsLeft--;
        Game.levelStats.helperShown++;
        idleTimer?.End();
        Start(ShowHint());
    }

    /// <summary>
    /// Finds the longest run of which no cell has been played yet. A hint that the player didn't follow is repeated.
    /// </summary>
    private void ChooseHint()
    {
        if (hintedCells.Any(IsOpen)) return;
        hintedStrip = null;
        hintedCells = [];
        foreach (var strip in board.PairHolders)
        {
            if (strip.HaveFrostTile() || strip.HaveHedgeTile()) continue;
            foreach (var number in strip.TextPairs)
            {
                var run = number.TileIndexes;
                if (run.Count <= hintedCells.Count || !run.All(IsOpen)) continue;
                hintedStrip = strip;
                hintedCells = run;
            }
        }
    }

    private bool IsOpen(Vector2Int cell) => board[cell].State == TileState.Default;

    /// <summary>
    /// Shows the hint. Its highlight and its input block end with this routine, even if it is interrupted.
    /// </summary>
    private Steps ShowHint()
    {
        DebugLogger.LogError(LoggingTopic.GamePlay,
            $"Selected Pair Holder: is row ={hintedStrip!.IsRow}, index {hintedStrip.MyIndex}");
        hintedStrip.PlayHighlight();
        using var highlight = Lease("hint", hintedStrip.StopHightlight);
        using var inputBlock = InputBlockerController.Block(this, "hint", BlockerType.Board);
        foreach (var cell in hintedCells)
        {
            CellHinted.Raise(cell);
            yield return Wait.Seconds(SecondsPerCell);
        }
        yield return Wait.Seconds(.4f);
        if (hintsLeft != 0 && !IsMostlySolved) RestartIdleTimer();
        else End();
    }
}
