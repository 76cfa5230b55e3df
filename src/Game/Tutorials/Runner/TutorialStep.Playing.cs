namespace Zimoweave;

/// <summary>Prepares the board for a step, and ends the step.</summary>
public sealed partial class TutorialStep
{
    private Tutorial tutorial = null!;
    private bool isFinished;

    /// <summary>Raised when a step is done, with its cells.</summary>
    public static Signal<TutorialStepType, List<Vector2Int>> OnTutorialStepDone =>
        Events<TutorialStep>.Get<Signal<TutorialStepType, List<Vector2Int>>>();
    /// <summary>Raised when a step begins, except for steps that wait for the board.</summary>
    public static Signal<TutorialStepType> OnTutorialStepStart => Events<TutorialStep>.Get<Signal<TutorialStepType>>();

    private TileManager Board => tutorial.Board;
    private static GameCanvasManager? Canvas => GameCanvasManager.Current;
    private static TutorialObject? Find(TutorialSceneObjectId id) => Player.Tutorials.GetTutorialObject(id);

    public void Show(Tutorial tutorial)
    {
        this.tutorial = tutorial;
        if (!KeepsBoardUnchanged)
        {
            if (stepType == TutorialStepType.BoardSolved) SetupBoardSolvedStep();
            else SetupBoardAndButtons();
            SetupPairHolders();
        }
        if (stepType == TutorialStepType.UiButtonClick) Find(buttonId)?.AddListenerOnClick(Finish);
        tutorial.ShowMarks(this);
        // If the cells have been solved before, the step ends at once.
        if (stepType is TutorialStepType.BoardSolved or TutorialStepType.TileSolved) CheckTiles();
        if (stepType is not (TutorialStepType.BoardSolved or TutorialStepType.StepHold))
            OnTutorialStepStart.Raise(stepType);
    }

    /// <summary>True if the player may solve any cell.</summary>
    internal bool IsBoardFree => tilesToProgress.Count == Board.tiles.Length
        || stepType == TutorialStepType.StepHold && Board.Cells.Any(cell => !cell.isLockTile && !cell.IsSolved());

    /// <summary>True for a step that only waits, and leaves the board as it is.</summary>
    private bool KeepsBoardUnchanged => stepType == TutorialStepType.StepHold && !ISOLATE_PAIR_HOLDER_BUTTONS;

    private void SetupBoardAndButtons()
    {
        SetupLevelUiButtons();
        SetupShowingTiles();
        SetupLockedTiles();
        if (stepType == TutorialStepType.TileSolved)
        {
            Board.shouldAutoFillRow = autofillRow;
            Board.shouldAutoFillColumn = autofillColumn;
        }
    }

    // ---- the board
    private void SetupBoardSolvedStep()
    {
        tilesToProgress = [.. Board.Cells.Select(cell => cell.TileIndex)];
        foreach (var cell in Board.Cells)
        {
            cell.isLockTile = false;
            cell.Show(true);
        }
        Board.shouldAutoFillRow = true;
        Board.shouldAutoFillColumn = true;
        Canvas?.EnablePauseMenuButton(false);
        Canvas?.EnableCrossButton(true);
        Canvas?.EnableShovelBoosterButton(tutorial.tutorialType == TutorialType.BoosterShovel);
        Canvas?.EnableRocketBoosterButton(tutorial.tutorialType == TutorialType.BoosterRockets);
        Canvas?.EnablePaintBoosterButton(tutorial.tutorialType == TutorialType.BoosterPaint);
    }

    private void SetupLevelUiButtons()
    {
        Canvas?.EnablePauseMenuButton(true);
        Canvas?.EnableCrossButton(buttonId == TutorialSceneObjectId.SwitchBtn);
        Canvas?.EnableShovelBoosterButton(buttonId == TutorialSceneObjectId.BoosterShovelBtn);
        Canvas?.EnableRocketBoosterButton(buttonId == TutorialSceneObjectId.BoosterRocketsBtn);
        Canvas?.EnablePaintBoosterButton(buttonId == TutorialSceneObjectId.BoosterPaintBtn);
    }

    private void SetupShowingTiles()
    {
        foreach (var cell in Board.Cells)
            if (SHOW_ALL_TILES || tilesToShow.Contains(cell.TileIndex)) cell.Show(true);
    }

    private void SetupLockedTiles()
    {
        bool isBoardLocked = stepType is TutorialStepType.UiButtonClick or TutorialStepType.ZiMoMessage;
        tutorial.LockAllBut(isBoardLocked ? [] : tilesToProgress);
    }

    private void SetupPairHolders()
    {
        var strips = Board.PairHolders;
        for (int i = 0; i < strips.Count; i++)
        {
            if (ShouldShow(strips[i], i)) strips[i].Show(true);
            strips[i].IsInteractable = activateAllPairHolders
                || (ISOLATE_PAIR_HOLDER_BUTTONS && isolateCustomPairHolderButtons.Contains(i));
        }
    }

    private bool ShouldShow(PairHolder strip, int index)
    {
        if (SHOW_ALL_PAIR_HOLDERS || stepType == TutorialStepType.BoardSolved) return true;
        if (!showRowNumbers && !showColumnNumbers) return showCustomPairHolders.Contains(index);
        return (strip.IsRow ? showRowNumbers : showColumnNumbers) && ContainsStepCells(strip);
    }

    private bool ContainsStepCells(PairHolder strip) => strip.GetMyTileVectors().Any(tilesToProgress.Contains);

    // ---- the end
    /// <summary>True if all cells of the step are solved. Cells with a mistake count, too.</summary>
    internal bool AreCellsSolved => tilesToProgress.TrueForAll(cell => Board[cell].IsSolved());

    /// <summary>True if this cell belongs to a line that must be filled in one go.</summary>
    internal bool AsksForLineFrom(Vector2Int cell) => inOneMove && tilesToProgress.Contains(cell)
        && tilesToProgress.Count(tile => !Board[tile].IsSolved()) > 1;

    /// <summary>
    /// True if the step asks for the switch, but this cell may be crossed with the right mouse button instead.
    /// </summary>
    internal bool CanBeCrossed(Vector2Int cell) => switchTo == InputMode.Cross && tilesToProgress.Contains(cell);

    public void CheckTiles()
    {
        if (AreCellsSolved) Finish();
        else if (interruptDragForMove) Board.InvokeInterruptDrag();
    }

    /// <summary>
    /// Ends the step after a tap on the message. If the step lights up a button, the tap presses that button, too.
    /// </summary>
    internal void TapMessage()
    {
        if (SHOW_SPOTLIGHT) SpotlightObject?.InvokeOnClick();
        Finish();
    }

    /// <summary>Ends the step. Only the first call counts.</summary>
    public void Finish()
    {
        if (isFinished) return;
        isFinished = true;
        OnTutorialStepDone.Raise(stepType, tilesToProgress);
        RemoveListenersForButton();
        foreach (var cell in Board.Cells)
        {
            if (showAllTilesOnComplete) cell.Show(true);
            if (unblockAllOnStepComplete) cell.isLockTile = false;
        }
        tutorial.Clear();
        if (!makeNewBoardOnComplete)
        {
            tutorial.ShowNextStep();
            return;
        }
        tutorial.LoadNextTutorialLevel();
        Board.RemakeBoard();
    }

    public void RemoveListenersForButton()
    {
        if (stepType == TutorialStepType.UiButtonClick) Find(buttonId)?.RemoveListenerOnClick(Finish);
    }
}
