using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The lights over the toy box: the cells on which the held shape would lie, and the lines that it would fill.
/// </summary>
internal sealed class BlockLight : Node
{
    private static readonly Color gold = new(0xFFFFE27A);
    private Vector2[] cells = [], fullCells = [];
    private Color colour;
    private SKPath? fullOutline;
    private float time;

    public BlockLight()
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
    }

    public void Hint(Color colour, IEnumerable<Vector2> cells)
    {
        this.colour = colour;
        this.cells = [.. cells];
        Redraw();
    }

    public void Glow(IEnumerable<Vector2> cells)
    {
        Vector2[] next = [.. cells.Distinct()];
        if (next.SequenceEqual(fullCells)) return;
        fullCells = next;
        time = 0;
        fullOutline?.Dispose();
        fullOutline = fullCells.Length == 0 ? null
            : Union(fullCells.Select(at => RoundRect(at.X - 2, at.Y - 2, Block.Cell + 4, Block.Cell + 4)));
        Redraw();
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        if (fullCells.Length == 0) return;
        time += delta;
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        if (cells.Length == 0 && fullCells.Length == 0) return;
        pen.ReportArea(new Rect(0, 0, BlockBox.Wide, BlockBox.Wide));
        pen.Canvas.Translate(BlockBox.Frame, BlockBox.Frame);
        foreach (var at in cells)
        {
            var room = Rect.Create(at.X + 5, at.Y + 5, Block.Cell - 10, Block.Cell - 10);
            pen.Box(room, 18, colour.Fade(.42f));
            pen.Edge(room, 18, 6, colour.Lighter());
        }
        if (fullOutline == null) return;
        foreach (var at in fullCells)
        {
            float wave = MathF.Sin(time * 7 - (at.X + at.Y) * .006f);
            pen.Box(Rect.Create(at.X + 4, at.Y + 4, Block.Cell - 8, Block.Cell - 8), 18,
                SKColors.White.Fade(.36f + .2f * wave));
        }
        var c = new ClayPen(pen, Light.Noon);
        float grown = MathF.Min(1, time * 8), beat = .8f + .2f * MathF.Sin(time * 7);
        c.Line(fullOutline, 30 * grown, gold.Fade(.22f * beat));
        c.Line(fullOutline, 18 * grown, gold.Fade(.45f * beat));
        c.Line(fullOutline, 7 * grown, new(0xFFFFFBE0));
    }
}
