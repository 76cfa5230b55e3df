namespace Zimoweave;

/// <summary>What a step lays over the board: frames, arrows, the hand and the light.</summary>
public sealed partial class Tutorial
{
    private sealed class Pointing : Owner;

    private Pointing? pointing;                         // all that the step shows ends with it
    private TutorialHandHelper? instantiatedHandIndicator;
    private Routine? waitingHand;

    /// <summary>None while a board is played without a screen.</summary>
    internal LessonLayer? Layer => field ??= App.Current.Root.Find<BoardView>() is { } view
        ? view.Up<SceneBase>()?.Add(new LessonLayer(view, Repoint)) : null;

    /// <summary>The window has another size, and everything another place.</summary>
    private void Repoint()
    {
        if (isFinished) return;
        PlaceSpeaker();
        if (currentStep == null) return;
        Clear();
        Point(currentStep);
    }

    public void Point(TutorialStep step)
    {
        if (Layer is not { } on) return;
        pointing = Own(new Pointing());
        string says = Device.Instance.IsPhone || step.ziMoMessageForMouse == "" ? step.ziMoMessage
            : step.ziMoMessageForMouse;
        if (says != "") Say(pointing, Text.Tutorials(says), step.ziMoMessageOffset);
        if (step.stepType == TutorialStepType.ZiMoMessage)
        {
            AskForTap(pointing, step.TapMessage);
            if (step.SpotlightArea(on) != null)
            {
                on.Darken(pointing);
                on.Light(pointing, () => step.SpotlightArea(on) ?? default);
            }
        }
        if (step.FRAME_AND_ARROWS_DIRECTION != TutorialStepDirection.None)
        {
            foreach (var (from, to) in step.Frames)
                pointing.Lease("frame", on.Frame(_ => on.AreaOf(from, to), step.frameColor).Remove);
            if (step.showArrows)
                foreach (var (strip, number) in step.ArrowNumbers)
                    pointing.Lease("arrow", ShowArrow(on, strip, number, step.frameColor).Remove);
        }
        PointHand(on, step);
    }

    private void PointHand(LessonLayer on, TutorialStep step)
    {
        if (step.SHOW_HAND_INDICATOR && step.HandWay(on) is var (start, end))
            waitingHand = pointing!.Start(StartHand(on, start, end, step));
    }

    /// <summary>A part of it is done: the hand shows the rest.</summary>
    private void PointAgain()
    {
        if (isFinished || Layer is not { } on) return;
        if (currentStep is not { stepType: TutorialStepType.TileSolved } step) return;
        if (step.AreCellsSolved) return;
        waitingHand?.End();
        HideHand();
        PointHand(on, step);
    }

    /// <summary>
    /// A closed cell was pressed: a step that only asks shows now what it means, and the hand of another begins anew.
    /// </summary>
    internal void Answer(Vector2Int cell)
    {
        if (Board.MoveMode == InputMode.Cross && currentStep?.CanBeCrossed(cell) == true) Board[cell].isLockTile = false;
        if (isFinished || currentStep is not { stepType: TutorialStepType.TileSolved, AreCellsSolved: false } step)
            return;
        if (step.Frames.Any()) step.handInactivityDelay = 0;
        else (step.FRAME_AND_ARROWS_DIRECTION, step.showTileFrames) = (TutorialStepDirection.Row, true);
        if (step.ziMoAnswer != "") step.ziMoMessage = step.ziMoAnswer;
        Clear();
        Point(step);
    }

    /// <summary>Takes away what the last step showed. Zimo stays when he goes on speaking.</summary>
    public void Clear()
    {
        explaining?.End();
        pointing?.End();
        HideHand();
    }

    public void HideTutorialElements()
    {
        Clear();
        Leave();
    }

    public void HideHand() => instantiatedHandIndicator?.HideHand();

    private static BezierCurveHelper ShowArrow(LessonLayer on, PairHolder strip, PairText number, Color color)
    {
        var arrow = on.Add(new BezierCurveHelper { ArrowColor = color });
        var digits = on.AreaOf(strip, number);                                      // it begins beside them
        Vector2 beside = strip.IsRow ? new(0, -digits.Height / 2 - 14) : new(digits.Width / 2 + 14, 0);
        Vector2 from = on.PlaceOf(strip, number) + beside, to = on.PlaceOf(number.TileIndexes[0]) + beside / 2;
        arrow.SetupLine(from, to, animateCurve: true, flipTangent: false);
        return arrow;
    }

    private Steps StartHand(LessonLayer on, Vector2 start, Vector2 end, TutorialStep step)
    {
        yield return Wait.Seconds(step.handInactivityDelay);
        instantiatedHandIndicator ??= on.AddHand();
        var (from, to) = (start + step.handIndicatorOffset, end + step.handIndicatorOffset);
        if (Vector2.DistanceSquared(start, end) < 1) instantiatedHandIndicator.ClickHand(from, step.handIndicatorTilt);
        else instantiatedHandIndicator.MoveHand(from, to, isLoop: true, step.handIndicatorTilt);
    }
}
