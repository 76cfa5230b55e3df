namespace Zimoweave;

/// <summary>
/// A stop on a prize track: the text of its cell, and its prize. A track with two lanes has another prize on the other
/// side.
/// </summary>
public sealed record PrizeStop(string Caption, Node Prize, Node? Other = null);

/// <summary>
/// A track of cells with a prize at each. The cells that the player has passed are blue, the next one is gold. A
/// horizontal track has its lanes above and below, a vertical one at its sides. A vertical track may have any length,
/// and leads down or up.
/// </summary>
public sealed class PrizeTrack : Node
{
    private const float LineWidth = 26, Gap = 14;

    private readonly IReadOnlyList<PrizeStop> stops;
    private readonly TrackCell[] cells;
    private readonly bool isUpright, startsAtBottom;
    private readonly float step, laneWidth;

    /// <param name="step">The distance from one stop to the next.</param>
    /// <param name="laneWidth">The size of the prizes.</param>
    /// <param name="isUpright">True for a vertical track.</param>
    /// <param name="startsAtBottom">True if the first stop is the lowest one.</param>
    public PrizeTrack(IReadOnlyList<PrizeStop> stops, float step, float laneWidth, bool isUpright = false,
        bool startsAtBottom = false)
    {
        this.stops = stops;
        this.isUpright = isUpright;
        this.startsAtBottom = startsAtBottom;
        this.step = step;
        this.laneWidth = laneWidth;
        bool isDouble = stops.Any(stop => stop.Other != null);
        float along = step * stops.Count, across = TrackCell.Side + (laneWidth + Gap) * (isDouble ? 2 : 1);
        Width = isUpright ? across : along;
        Height = isUpright ? along : across;
        cells = [.. stops.Select((stop, i) => AddAt(new TrackCell(stop.Caption), i, 0))];
        foreach (var (i, stop) in stops.Index())
        {
            float sideOffset = (TrackCell.Side + laneWidth) / 2 + Gap;
            AddAt(stop.Prize, i, -sideOffset);
            if (stop.Other is { } other) AddAt(other, i, sideOffset);
        }
        Reached = 0;
    }

    /// <summary>How many stops the player has reached. 2.5 is half way from the second to the third.</summary>
    public float Reached
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, stops.Count);
            foreach (var (i, cell) in cells.Index()) cell.Look = LookOf(i);
            Redraw();
        }
    }

    private TrackLook LookOf(int stop)
    {
        int next = (int)Reached;
        if (stop == next) return TrackLook.Next;
        return stop < next ? TrackLook.Done : TrackLook.Ahead;
    }

    /// <summary>Animates the track to a new value of <see cref="Reached" />.</summary>
    public Tween AnimateTo(float to, float seconds = 1)
    {
        float from = Reached;
        return Tween(seconds, t => Reached = from + (to - from) * t, Ease.InOut);
    }

    public void SetCaption(int stop, string text) => cells[stop].Caption = text;

    /// <summary>Returns the middle of a stop. The track starts half a step before the first one.</summary>
    internal Vector2 PositionOf(float stop, float sideOffset = 0)
    {
        float along = (startsAtBottom ? stops.Count - stop - .5f : stop + .5f) * step;
        float across = laneWidth + Gap + TrackCell.Side / 2 + sideOffset;
        return isUpright ? V(across, along) : V(along, across);
    }

    private T AddAt<T>(T node, int stop, float sideOffset) where T : Node
    {
        node.Anchor = Place.TopLeft;
        node.Pivot = Place.Center;
        node.Offset = PositionOf(stop, sideOffset);
        return Add(node);
    }

    private void DrawLine(Pen pen, float to, float width, Color colour)
    {
        Vector2 from = PositionOf(-.5f, 0), end = PositionOf(to, 0);
        var half = isUpright ? V(width / 2, 0) : V(0, width / 2);
        Vector2 low = Vector2.Min(from, end) - half, high = Vector2.Max(from, end) + half;
        pen.Box(new Rect(low.X, low.Y, high.X, high.Y), width / 2, colour);
    }

    protected override void Draw(Pen pen)
    {
        DrawLine(pen, stops.Count - 1, LineWidth, new(0xFFC3D2EC));
        if (Reached <= 0) return;
        float to = Reached < 1 ? Reached / 2 - .5f : Reached - 1;  // the way to the first stop is only half a step long
        DrawLine(pen, MathF.Min(to, stops.Count - 1), LineWidth - 10, Palette.Sea);
    }
}
