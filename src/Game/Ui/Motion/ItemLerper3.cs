namespace Zimoweave;

/// <summary>
/// Carries a node from one place on the screen to another, in an arc if one likes, growing or turning on the way.
/// One move at a time; a node that is hidden on its way is free for the next.
/// </summary>
public sealed class ItemLerper3(Node item)
{
    /// <summary>The height of an arc of 1.</summary>
    private const float Arc = 200;
    private Routine? move;

    public bool Lerping => move is { Ended: false };

    public float delayAmmount, transitionTime = 1;
    /// <summary>The shortest and the longest time, in place of <see cref="transitionTime"/>.</summary>
    public Vector2? randomTimeMinMax;
    public Curve timeCurve = Ease.InOut;
    /// <summary>How far the way bends aside, and up.</summary>
    public float xOffsetMultiplier, yOffsetMultiplier;

    /// <summary>From this node, or else from where it stands; to this node, also if that moves meanwhile.</summary>
    public Node? startPosition, endPosition;
    /// <summary>Places on the screen, for ends that are no nodes.</summary>
    public Vector2? start, end;

    /// <summary>The size over the way.</summary>
    public Curve? scaleCurve;
    /// <summary>The size at the end of the next move only.</summary>
    public float? endScale;
    /// <summary>The angle over the way, in degrees.</summary>
    public Curve? rotationZCurve;

    public Action? OnLerpStart, OnLerp, OnLerpEnd;

    public void StartLerping()
    {
        if (!Lerping) move = item.Start(Moving());
    }

    private Steps Moving()
    {
        float to = endScale ?? item.Scale, from = item.Scale;
        endScale = null;
        if (delayAmmount > 0) yield return Wait.Seconds(delayAmmount);
        Vector2 begin = startPosition?.Center ?? start ?? item.Center;
        float seconds = Math.Abs(randomTimeMinMax is { } time ? float.Lerp(time.X, time.Y, App.Current.Random.NextSingle()) : transitionTime);
        OnLerpStart?.Invoke();
        for (float elapsed = 0; elapsed < seconds; elapsed += App.Current.Delta)
        {
            Lie(begin, elapsed / seconds, timeCurve(elapsed / seconds), from, to);
            OnLerp?.Invoke();
            yield return null;
        }
        Lie(begin, 1, 1, from, to);
        move?.End();                                            // whoever hears of the end may start the next move
        OnLerpEnd?.Invoke();
    }

    private void Lie(Vector2 begin, float part, float t, float fromScale, float toScale)
    {
        float bend = MathF.Sin(MathF.PI * part) * Arc;
        var at = Vector2.Lerp(begin, endPosition?.Center ?? end ?? begin, t) + new Vector2(xOffsetMultiplier, -yOffsetMultiplier) * bend;
        item.Scale = float.Lerp(fromScale, toScale, part) * (scaleCurve?.Invoke(t) ?? 1);
        if (rotationZCurve != null) item.Turn = float.DegreesToRadians(rotationZCurve(t));
        item.Shift += item.Parent!.ToLocal(at) - item.Parent.ToLocal(item.Center);
    }
}
