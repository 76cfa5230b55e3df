namespace Zimoweave;

/// <summary>What a lesson lays over the board: frames, arrows, the hand, the light and what Zimo says.</summary>
public sealed partial class Tutorial
{
    private readonly List<TileFrameHelper> instantiatedTileFrames = [];
    private readonly List<BezierCurveHelper> instantiatedBezierArrows = [];
    private TutorialHandHelper? instantiatedHandIndicator;
    private ZiMoTutorialMessage? instantiatedZiMoMessage;
    private LessonLayer? layer;
    private Routine? waitingHand;

    /// <summary>None while a board is played without a screen.</summary>
    private LessonLayer? Layer => layer ??= App.Current.Root.Find<BoardView>() is { } view
        ? view.Up<SceneBase>()?.Add(new LessonLayer(view, Repoint)) : null;

    protected override void OnEnd()
    {
        if (!LeavesScene) layer?.Remove();          // the picture that was found is seen until the scene has gone
        base.OnEnd();
    }

    /// <summary>The window has another size, and everything another place.</summary>
    private void Repoint()
    {
        if (isFinished || currentStep == null) return;
        Clear(keepsMessage: false);
        Point(currentStep);
    }

    public void Point(TutorialStep step)
    {
        if (Layer is not { } on) return;
        if (step.ziMoMessage.Length > 0) ShowZiMoMessage(step, Text.Tutorials(step.ziMoMessage));
        if (step.FRAME_AND_ARROWS_DIRECTION != TutorialStepDirection.None)
        {
            foreach (var (from, to) in step.Frames) ShowTileFrame(Board[from], Board[to], step.frameColor);
            if (step.showArrows)
                foreach (var (strip, number) in step.ArrowNumbers) ShowArrow(on, strip, number, step.frameColor);
        }
        PointHand(on, step);
    }

    private void PointHand(LessonLayer on, TutorialStep step)
    {
        if (step.SHOW_HAND_INDICATOR && step.HandWay(on) is var (start, end))
            waitingHand = Start(StartHand(on, start, end, step));
    }

    /// <summary>A part of it is done: the hand shows the rest.</summary>
    private void OnMoveEnded(List<Vector2Int> solved)
    {
        if (isFinished || Layer is not { } on) return;
        if (currentStep is not { stepType: TutorialStepType.TileSolved } step) return;
        if (solved.Count == 0 || step.tilesToProgress.TrueForAll(cell => Board[cell].IsSolved())) return;
        waitingHand?.End();
        HideHand();
        PointHand(on, step);
    }

    /// <summary>Takes away what the last step showed. Zimo stays when it goes on speaking.</summary>
    public void Clear() => Clear(keepsMessage: !isFinished && tutorialSteps is [{ ziMoMessage.Length: > 0 }, ..]);

    private void Clear(bool keepsMessage)
    {
        waitingHand?.End();
        explaining?.End();
        instantiatedHandIndicator?.HideHand();
        foreach (var frame in instantiatedTileFrames) frame.Remove();
        foreach (var arrow in instantiatedBezierArrows) arrow.Remove();
        instantiatedTileFrames.Clear();
        instantiatedBezierArrows.Clear();
        if (keepsMessage) return;
        instantiatedZiMoMessage?.PlayOut();
        instantiatedZiMoMessage = null;
    }

    public void HideTutorialElements() => Clear(keepsMessage: false);
    public void HideHand() => instantiatedHandIndicator?.HideHand();

    private void ShowZiMoMessage(TutorialStep step, string text)
    {
        instantiatedZiMoMessage ??= layer!.Add(new ZiMoTutorialMessage(layer));
        bool asks = step.stepType == TutorialStepType.ZiMoMessage;
        bool scared = tutorialType == TutorialType.HedgeBoss && stepCounter is 1 or 3;
        instantiatedZiMoMessage.SetMessage(text, step.ziMoMessageOffset, scared);
        instantiatedZiMoMessage.Ask(asks ? step.TapMessage : null);
        if (asks && step.SpotlightArea(layer!) is { } area) instantiatedZiMoMessage.SetSpotlight(area);
    }

    private void ShowTileFrame(TileStack start, TileStack end, Color color)
    {
        var frame = layer!.Add(new TileFrameHelper { FrameColor = color });
        frame.SetUp(layer.AreaOf(start.TileIndex, end.TileIndex), animateLine: true);
        instantiatedTileFrames.Add(frame);
    }

    private void ShowArrow(LessonLayer on, PairHolder strip, PairText number, Color color)
    {
        var arrow = on.Add(new BezierCurveHelper { ArrowColor = color });
        Vector2 beside = strip.IsRow ? new(0, -44) : new(44, 0);                    // it covers no number
        Vector2 from = on.PlaceOf(strip, number) + beside, to = on.PlaceOf(number.TileIndexes[0]) + beside / 2;
        arrow.SetupLine(from, to, animateCurve: true, flipTangent: false);
        instantiatedBezierArrows.Add(arrow);
    }

    private Steps StartHand(LessonLayer on, Vector2 start, Vector2 end, TutorialStep step)
    {
        yield return Wait.Seconds(step.handInactivityDelay);
        instantiatedHandIndicator ??= on.Add(new TutorialHandHelper());
        var (from, to) = (start + step.handIndicatorOffset, end + step.handIndicatorOffset);
        if (Vector2.DistanceSquared(start, end) < 1) instantiatedHandIndicator.ClickHand(from, step.handIndicatorTilt);
        else instantiatedHandIndicator.MoveHand(from, to, isLoop: true, step.handIndicatorTilt);
    }

    // ---- mistakes
    private Routine? explaining;

    /// <summary>Nobody is blamed: the number that the move breaks lights up and speaks for itself.</summary>
    public void ExplainMistake(Vector2Int cell)
    {
        if (isFinished || Layer == null || currentStep == null) return;
        explaining?.End();
        explaining = Start(Explain(currentStep, cell));
    }

    private Steps Explain(TutorialStep step, Vector2Int cell)
    {
        // The line that is nearest to its end is the easiest to see.
        PairHolder row = Board.GetPairHolder(cell.x, true), column = Board.GetPairHolder(cell.y, false);
        var strip = row.completedPercentage >= column.completedPercentage ? row : column;
        string numbers = string.Join(" ", strip.TextPairs.Select(number => number.GetNumber()));
        string key = Board[cell].ShouldBeFilled ? "mistake_needs_cell" : "mistake_leaves_empty";
        ShowZiMoMessage(step, Text.Tutorials(key, ("numbers", Palette.Strong(numbers))));
        strip.PlayHighlight();
        using var end = Lease("explained", strip.StopHightlight);
        yield return Wait.Seconds(3.5f);
        if (step.ziMoMessage.Length > 0) ShowZiMoMessage(step, Text.Tutorials(step.ziMoMessage));
        else
        {
            instantiatedZiMoMessage?.PlayOut();
            instantiatedZiMoMessage = null;
        }
    }
}
