namespace Zimoweave;

/// <summary>
/// Moves a node from one place of the screen to another, along curves, with an arc, a change of size and a spin if
/// wanted. If the node is hidden on the way, the move ends without calling OnLerpEnd.
/// </summary>
public sealed class ItemLerper3(Node item)
{
    private Routine? move;

    /// <summary>The pause before each move, and the time that the move takes, in seconds.</summary>
    public float delayAmmount, transitionTime = 1;
    /// <summary>If set, each move takes a random time from this range, in seconds.</summary>
    public (float Min, float Max)? randomTimeMinMax;
    public Curve timeCurve = Ease.InOut;
    /// <summary>
    /// How much of the way to the side, and of the way up or down, is done at each part of the move (from 0 to 1).
    /// </summary>
    public Curve xCurve = Ease.Linear, yCurve = Ease.Linear;
    /// <summary>How far the path bends in the middle, to the right and upwards.</summary>
    public float xOffsetMultiplier, yOffsetMultiplier;

    /// <summary>
    /// Where the move starts and ends. A node is used before a point; without either, the move starts where the node is
    /// now. An end node that moves is followed.
    /// </summary>
    public Node? startPosition, endPosition;
    public Vector2? start;
    public Vector2 end;

    /// <summary>The factor of the scale, and the rotation in radians, at each part of the move.</summary>
    public Curve? scaleCurve, rotationZCurve;
    /// <summary>The scale at the end of the next move. It is used only once.</summary>
    public float? endScale;

    public Action? OnLerpStart, OnLerp, OnLerpEnd;

    public bool Lerping => move.IsRunning;

    /// <summary>Starts a move, unless one is running.</summary>
    public void StartLerping()
    {
        if (!Lerping) move = item.Start(Move());
    }

    private Steps Move()
    {
        if (delayAmmount > 0) yield return Wait.Seconds(delayAmmount);
        var from = startPosition?.Center ?? start ?? item.Center;
        float startScale = item.Scale, targetScale = endScale ?? startScale;
        endScale = null;
        float seconds = randomTimeMinMax is { } range
            ? range.Min + (range.Max - range.Min) * App.Current.Random.NextSingle() : transitionTime;
        OnLerpStart?.Invoke();
        yield return item.Tween(MathF.Abs(seconds), Step, Ease.Linear);
        OnLerpEnd?.Invoke();

        void Step(float progress)
        {
            float t = progress >= 1 ? 1 : timeCurve(progress), bulge = MathF.Sin(MathF.PI * progress);
            var distance = (endPosition?.Center ?? end) - from;
            var bend = new Vector2(xOffsetMultiplier, -yOffsetMultiplier) * bulge;
            item.Center = from + distance * new Vector2(xCurve(t), yCurve(t)) + bend;
            float scale = startScale + (targetScale - startScale) * progress;
            if (scaleCurve != null) item.Scale = scale * scaleCurve(t);
            else if (targetScale != startScale) item.Scale = scale;
            if (rotationZCurve != null) item.Rotation = rotationZCurve(t);
            OnLerp?.Invoke();
        }
    }
}
