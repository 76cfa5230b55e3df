namespace Zimoweave;

/// <summary>
/// Carries a node from one place of the screen to another, along curves, with an arc, a pulse and a spin if wanted.
/// When the node is hidden on the way, the move ends without its end event.
/// </summary>
public sealed class ItemLerper3(Node item)
{
    private static readonly Curve sameSize = _ => 1;
    private Routine? move;

    public float delayAmmount, transitionTime = 1;
    /// <summary>Draws the time of each move from this range instead.</summary>
    public (float Min, float Max)? randomTimeMinMax;
    public Curve timeCurve = Ease.InOut;
    /// <summary>The way sideways and the way down, by how much of the move is done.</summary>
    public Curve xCurve = Ease.Linear, yCurve = Ease.Linear;
    /// <summary>How far the way bulges at half time, to the right and upwards.</summary>
    public float xOffsetMultiplier, yOffsetMultiplier;

    /// <summary>Nodes before points; with neither it starts where it stands. A moving target is followed.</summary>
    public Node? startPosition, endPosition;
    public Vector2? start;
    public Vector2 end;

    public Curve? scaleCurve, rotationZCurve;
    /// <summary>The size that it grows to, in the next move only.</summary>
    public float? endScale;

    public Action? OnLerpStart, OnLerp, OnLerpEnd;

    public bool Lerping => move is { Ended: false };

    /// <summary>While a move runs, another is not begun.</summary>
    public void StartLerping()
    {
        if (!Lerping) move = item.Start(Move());
    }

    private Steps Move()
    {
        if (delayAmmount > 0) yield return Wait.Seconds(delayAmmount);
        var from = startPosition?.Center ?? start ?? item.Center;
        var (size, newSize) = (item.Scale, endScale ?? item.Scale);
        endScale = null;
        float seconds = randomTimeMinMax is { } range
            ? range.Min + (range.Max - range.Min) * App.Current.Random.NextSingle() : transitionTime;
        OnLerpStart?.Invoke();
        yield return item.Tween(MathF.Abs(seconds), Step, Ease.Linear);
        OnLerpEnd?.Invoke();

        void Step(float passed)
        {
            float t = passed >= 1 ? 1 : timeCurve(passed), bulge = MathF.Sin(MathF.PI * passed);
            var way = (endPosition?.Center ?? end) - from;
            var aside = new Vector2(xOffsetMultiplier, -yOffsetMultiplier) * bulge;
            item.Center = from + way * new Vector2(xCurve(t), yCurve(t)) + aside;
            float grown = size + (newSize - size) * passed;
            if (scaleCurve != null || newSize != size) item.Scale = grown * (scaleCurve ?? sameSize)(t);
            if (rotationZCurve != null) item.Turn = rotationZCurve(t);
            OnLerp?.Invoke();
        }
    }
}
