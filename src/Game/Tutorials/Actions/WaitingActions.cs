namespace Zimoweave;

/// <summary>Ends the step after a tap anywhere.</summary>
public sealed class TapToContinueTutorialAction : InvokableTutorialActionBase
{
    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (SetMoveToNextStep == null) return;
        InputBlockerController.Block(Run, nameof(TapToContinueTutorialAction), BlockerType.Board);
        Tutorial.AskForTap(Run, SetMoveToNextStep);
    }
}

/// <summary>Waits for some seconds. Until then the player can't do anything, and the next actions wait, too.</summary>
public sealed class WaitForSecondsTutorialAction : InvokableTutorialActionBase
{
    /// <summary>True if the action ends its step.</summary>
    public bool moveToNextStep;
    /// <summary>The time to wait, in seconds.</summary>
    public float duration;

    public override Steps InvokeIn(Action? SetMoveToNextStep)
    {
        InputBlockerController.Block(Run, nameof(WaitForSecondsTutorialAction));
        yield return Wait.Seconds(duration);
        Run.End();
        if (moveToNextStep) SetMoveToNextStep?.Invoke();
    }
}

/// <summary>
/// Ends the step when some cells are solved, even by mistake. If none are named, ends it when the picture is done.
/// Until then the player can use the board.
/// </summary>
public sealed class WaitForSolveTutorialAction : InvokableTutorialActionBase
{
    public List<Vector2Int> tilesToEvaluate = [];

    /// <summary>True if the step ends when the whole picture is done, and not with some cells.</summary>
    internal bool WaitsForPicture => tilesToEvaluate.Count == 0;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (SetMoveToNextStep == null) return;
        Run.Listen(TileStack.OnTileSolved, _ => EvaluateTiles(SetMoveToNextStep));
        EvaluateTiles(SetMoveToNextStep);
    }

    private void EvaluateTiles(Action endStep)
    {
        bool isDone = WaitsForPicture ? Board.CheckGameDone() : tilesToEvaluate.TrueForAll(Board.IsTileCompleted);
        if (!isDone) return;
        Run.End();
        if (WaitsForPicture)
            foreach (var cell in Board.Cells) cell.ForceSolveAll();
        endStep();
    }
}

/// <summary>Ends the step when a button is tapped. The button also does what it always does.</summary>
public sealed class WaitForUiInteractionTutorialAction : InvokableTutorialActionBase
{
    public UiType interactionType;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (SetMoveToNextStep == null) return;
        if (TutorialObjectIdentifier.Find(interactionType) is not ZimoButton button)
        {
            SetMoveToNextStep();  // there is no such button to wait for
            return;
        }
        InputBlockerController.Block(Run, nameof(WaitForUiInteractionTutorialAction), BlockerType.Board);
        button.OnTap += SetMoveToNextStep;
        Run.Lease("tap", () => button.OnTap -= SetMoveToNextStep);
    }
}
