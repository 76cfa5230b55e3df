/*
 * Draws two rows of waves that drift in opposite directions at different speeds, the front row
 * over the one behind. Both colours come from the constructor, and the node's Time moves the rows.
 */
namespace Zimoweave;

/// <summary>The moving waves at the surface of the water.</summary>
public sealed class Waves : AmbientNode
{
    private const float MaxHeight = 60, WaveLength = 180;
    private static readonly Color foam = new(0xFF8FE0F5), sea = new(0xFF4DC4EA);
    private readonly Color front, behind;

    public Waves() : this(sea, foam) { }

    public Waves(Color front, Color behind)
    {
        this.front = front;
        this.behind = behind;
        Width = Length.Fill;
        Height = MaxHeight;
        Touchable = false;
        Anchor = Place.TopLeft;
        Offset = new(0, -MaxHeight / 2);
    }

    protected override void Draw(Pen pen)
    {
        // Crests rise slightly above the node's top edge, so the reported area starts above zero.
        pen.ReportArea(new Rect(0, -12, ActualSize.X, MaxHeight));
        DrawRow(pen, -Time * 26, 0, behind);
        DrawRow(pen, Time * 18, 14, front);
    }

    private void DrawRow(Pen pen, float drift, float top, Color colour)
    {
        using var shape = Build(path =>
        {
            // The remainder keeps the drift's sign, so the start stays left of the edge: -260
            // gives -80, then -440.
            float start = drift % WaveLength - 2 * WaveLength;
            path.MoveTo(start, MaxHeight);
            path.LineTo(start, top);
            for (float x = start; x < ActualSize.X + WaveLength; x += WaveLength)
                path.CubicTo(x + WaveLength / 3, top - 14, x + WaveLength * 2 / 3, top + 26, x + WaveLength, top);
            path.LineTo(ActualSize.X + 2 * WaveLength, MaxHeight);
        });
        pen.Path(shape, colour);
    }
}
