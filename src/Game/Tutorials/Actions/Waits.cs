namespace Zimoweave;

/// <summary>The step ends with a tap anywhere.</summary>
public sealed class TapToContinueTutorialAction : InvokableTutorialActionBase
{
    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (SetMoveToNextStep == null) return;
        InputBlockerController.Block(Run, nameof(TapToContinueTutorialAction), BlockerType.Board);
        Lesson.AskForTap(Run, SetMoveToNextStep);
    }
}

/// <summary>Nothing goes on for a while, neither the player nor the actions behind it.</summary>
public sealed class WaitForSecondsTutorialAction : InvokableTutorialActionBase
{
    public bool moveToNextStep;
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
/// The step ends when some cells are solved, also by mistake; without any, when the picture is done. Until then the
/// board is the player's.
/// </summary>
public sealed class WaitForSolveTutorialAction : InvokableTutorialActionBase
{
    public List<Vector2Int> tilesToEvaluate = [];

    internal bool IsForBoard => tilesToEvaluate.Count == 0;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (SetMoveToNextStep == null) return;
        Run.Listen(TileStack.OnTileSolved, _ => EvaluateTiles(SetMoveToNextStep));
        EvaluateTiles(SetMoveToNextStep);
    }

    private void EvaluateTiles(Action solved)
    {
        if (IsForBoard ? !Board.CheckGameDone() : !tilesToEvaluate.TrueForAll(Board.IsTileCompleted)) return;
        Run.End();
        if (IsForBoard) foreach (var cell in Board.Cells) cell.ForceSolveAll();
        solved();
    }
}

/// <summary>The step ends when a button is tapped, which does what it always does.</summary>
public sealed class WaitForUiInteractionTutorialAction : InvokableTutorialActionBase
{
    public UiType interactionType;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (SetMoveToNextStep == null) return;
        if (TutorialObjectIdentifier.Find(interactionType) is not ZimoButton button)
        {
            SetMoveToNextStep();                        // nobody waits for what isn't there
            return;
        }
        InputBlockerController.Block(Run, nameof(WaitForUiInteractionTutorialAction), BlockerType.Board);
        button.OnTap += SetMoveToNextStep;
        Run.Lease("tap", () => button.OnTap -= SetMoveToNextStep);
    }
}
