namespace Zimoweave;

/// <summary>Shows what a step lays over the board: frames, arrows, the hand and light.</summary>
public sealed partial class Tutorial
{
    /// <summary>Owns everything that a step shows.</summary>
    private sealed class StepMarks : Owner;

    private StepMarks? stepMarks;
    private TutorialHandHelper? instantiatedHandIndicator;
    private Routine? handRoutine;
    /// <summary>The movement that the hand shows, or is about to show; null if there is no hand.</summary>
    private (Vector2 From, Vector2 To)? handMovement;

    /// <summary>
    /// The layer for everything that the tutorial shows; null while a board is played without a screen.
    /// </summary>
    internal TutorialLayer? Layer
    {
        get
        {
            if (field == null && App.Current.Root.Find<BoardView>() is { } view)
                field = view.Up<SceneBase>()?.Add(new TutorialLayer(view, RefreshMarks));
            return field;
        }
    }

    /// <summary>Shows everything again in its new place, because the window has changed its size.</summary>
    private void RefreshMarks()
    {
        if (isFinished) return;
        PlaceSpeaker();
        if (currentStep == null) return;
        Clear();
        ShowMarks(currentStep);
    }

    public void ShowMarks(TutorialStep step)
    {
        if (Layer is not { } layer) return;
        stepMarks = Own(new StepMarks());
        bool hasMouseMessage = !Device.Instance.IsPhone && step.ziMoMessageForMouse != "";
        string message = hasMouseMessage ? step.ziMoMessageForMouse : step.ziMoMessage;
        if (message != "") Say(stepMarks, Text.Tutorials(message), step.ziMoMessageOffset);
        if (step.stepType == TutorialStepType.ZiMoMessage)
        {
            AskForTap(stepMarks, step.TapMessage);
            if (step.GetSpotlightArea(layer) != null)
            {
                layer.Darken(stepMarks);
                layer.Light(stepMarks, () => step.GetSpotlightArea(layer) ?? default);
            }
        }
        if (step.FRAME_AND_ARROWS_DIRECTION != TutorialStepDirection.None) ShowFramesAndArrows(layer, step, stepMarks);
        PointHand(layer, step);
    }

    private static void ShowFramesAndArrows(TutorialLayer layer, TutorialStep step, StepMarks marks)
    {
        foreach (var (from, to) in step.Frames)
        {
            var frame = layer.AddFrame(_ => layer.AreaOf(from, to), step.frameColor);
            marks.Lease("frame", frame.Remove);
        }
        if (!step.showArrows) return;
        foreach (var (strip, number) in step.ArrowNumbers)
        {
            var arrow = ShowArrow(layer, strip, number, step.frameColor);
            marks.Lease("arrow", arrow.Remove);
        }
    }

    private void PointHand(TutorialLayer layer, TutorialStep step)
    {
        if (!step.SHOW_HAND_INDICATOR || step.GetHandMovement(layer) is not var (start, end)) return;
        handMovement = (start, end);
        handRoutine = stepMarks!.Start(StartHand(layer, start, end, step));
    }

    /// <summary>Lets the hand show what is left of a step that is partly done.</summary>
    private void UpdateHand()
    {
        if (isFinished || Layer is not { } layer) return;
        if (currentStep is not { stepType: TutorialStepType.TileSolved } step) return;
        if (step.AreCellsSolved) return;
        // A boss has moved, for example, and the player still has to do the same.
        if (handMovement != null && handMovement == step.GetHandMovement(layer)) return;
        HideHand();
        PointHand(layer, step);
    }

    /// <summary>
    /// Answers when the player presses a locked cell. A step with frames starts its hand again at once, and a step
    /// without frames shows them now. A cell that the player may cross instead is unlocked.
    /// </summary>
    internal void OnLockedCellPressed(Vector2Int cell)
    {
        bool isCrossedInstead = Board.MoveMode == InputMode.Cross && currentStep?.CanBeCrossed(cell) == true;
        if (isCrossedInstead) Board[cell].isLockTile = false;
        if (isFinished) return;
        if (currentStep is not { stepType: TutorialStepType.TileSolved, AreCellsSolved: false } step) return;
        if (step.Frames.Any()) step.handInactivityDelay = 0;
        else
        {
            step.FRAME_AND_ARROWS_DIRECTION = TutorialStepDirection.Row;
            step.showTileFrames = true;
        }
        if (step.ziMoAnswer != "") step.ziMoMessage = step.ziMoAnswer;
        Clear();
        ShowMarks(step);
    }

    /// <summary>Removes everything that the last step showed. Zimo stays if there is more to say.</summary>
    public void Clear()
    {
        explanation?.End();
        stepMarks?.End();
        HideHand();
    }

    public void HideTutorialElements()
    {
        Clear();
        DismissZimo();
    }

    public void HideHand()
    {
        handMovement = null;
        handRoutine?.End();
        instantiatedHandIndicator?.HideHand();
    }

    private static BezierCurveHelper ShowArrow(TutorialLayer layer, PairHolder strip, PairText number, Color colour)
    {
        var arrow = layer.Add(new BezierCurveHelper { ArrowColor = colour });
        var digitsArea = layer.AreaOf(strip, number);  // the arrow begins beside the digits
        Vector2 offset = strip.IsRow ? new(0, -digitsArea.Height / 2 - 14) : new(digitsArea.Width / 2 + 14, 0);
        var start = layer.PositionOf(strip, number) + offset;
        var end = layer.PositionOf(number.TileIndexes[0]) + offset / 2;
        arrow.SetupLine(start, end, animateCurve: true, flipTangent: false);
        return arrow;
    }

    private Steps StartHand(TutorialLayer layer, Vector2 start, Vector2 end, TutorialStep step)
    {
        yield return Wait.Seconds(step.handInactivityDelay);
        instantiatedHandIndicator ??= layer.AddHand();
        Vector2 from = start + step.handIndicatorOffset, to = end + step.handIndicatorOffset;
        if (Vector2.DistanceSquared(start, end) < 1) instantiatedHandIndicator.ClickHand(from, step.handIndicatorTilt);
        else instantiatedHandIndicator.MoveHand(from, to, isLoop: true, step.handIndicatorTilt);
    }
}
