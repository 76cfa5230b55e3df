namespace Zimoweave;

/// <summary>Shows what a step lays over the board: frames, arrows, the hand and light.</summary>
public sealed partial class Tutorial
{
    private sealed class StepMarks : Owner;

    private StepMarks? stepMarks;                         // owns everything that the step shows
    private TutorialHandHelper? instantiatedHandIndicator;
    private Routine? handRoutine;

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
        if (Layer is not { } on) return;
        stepMarks = Own(new StepMarks());
        bool hasMouseMessage = !Device.Instance.IsPhone && step.ziMoMessageForMouse != "";
        string message = hasMouseMessage ? step.ziMoMessageForMouse : step.ziMoMessage;
        if (message != "") Say(stepMarks, Text.Tutorials(message), step.ziMoMessageOffset);
        if (step.stepType == TutorialStepType.ZiMoMessage)
        {
            AskForTap(stepMarks, step.TapMessage);
            if (step.SpotlightArea(on) != null)
            {
                on.Darken(stepMarks);
                on.Light(stepMarks, () => step.SpotlightArea(on) ?? default);
            }
        }
        if (step.FRAME_AND_ARROWS_DIRECTION != TutorialStepDirection.None)
        {
            foreach (var (from, to) in step.Frames)
                stepMarks.Lease("frame", on.AddFrame(_ => on.AreaOf(from, to), step.frameColor).Remove);
            if (step.showArrows)
                foreach (var (strip, number) in step.ArrowNumbers)
                    stepMarks.Lease("arrow", ShowArrow(on, strip, number, step.frameColor).Remove);
        }
        PointHand(on, step);
    }

    private void PointHand(TutorialLayer on, TutorialStep step)
    {
        if (step.SHOW_HAND_INDICATOR && step.HandMovement(on) is var (start, end))
            handRoutine = stepMarks!.Start(StartHand(on, start, end, step));
    }

    /// <summary>Lets the hand show what is left of a step that is partly done.</summary>
    private void UpdateHand()
    {
        if (isFinished || Layer is not { } on) return;
        if (currentStep is not { stepType: TutorialStepType.TileSolved } step) return;
        if (step.AreCellsSolved) return;
        handRoutine?.End();
        HideHand();
        PointHand(on, step);
    }

    /// <summary>
    /// Answers when the player presses a locked cell. If the step has shown no frames so far, it shows them now;
    /// otherwise its hand starts again at once.
    /// </summary>
    internal void OnLockedCellPressed(Vector2Int cell)
    {
        if (Board.MoveMode == InputMode.Cross && currentStep?.CanBeCrossed(cell) == true) Board[cell].isLockTile = false;
        if (isFinished || currentStep is not { stepType: TutorialStepType.TileSolved, AreCellsSolved: false } step)
            return;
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

    public void HideHand() => instantiatedHandIndicator?.HideHand();

    private static BezierCurveHelper ShowArrow(TutorialLayer on, PairHolder strip, PairText number, Color color)
    {
        var arrow = on.Add(new BezierCurveHelper { ArrowColor = color });
        var digits = on.AreaOf(strip, number);  // the arrow begins beside the digits
        Vector2 beside = strip.IsRow ? new(0, -digits.Height / 2 - 14) : new(digits.Width / 2 + 14, 0);
        Vector2 from = on.PositionOf(strip, number) + beside, to = on.PositionOf(number.TileIndexes[0]) + beside / 2;
        arrow.SetupLine(from, to, animateCurve: true, flipTangent: false);
        return arrow;
    }

    private Steps StartHand(TutorialLayer on, Vector2 start, Vector2 end, TutorialStep step)
    {
        yield return Wait.Seconds(step.handInactivityDelay);
        instantiatedHandIndicator ??= on.AddHand();
        var (from, to) = (start + step.handIndicatorOffset, end + step.handIndicatorOffset);
        if (Vector2.DistanceSquared(start, end) < 1) instantiatedHandIndicator.ClickHand(from, step.handIndicatorTilt);
        else instantiatedHandIndicator.MoveHand(from, to, isLoop: true, step.handIndicatorTilt);
    }
}
