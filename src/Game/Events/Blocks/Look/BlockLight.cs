/*
 * Draws two independent lights in the coordinates of the block area. Hint and Glow copy the cells
 * they get and ask for a redraw; an empty list puts that light out. The hint stands still, while
 * the glow is animated by Update, which advances the time that Draw turns into waves and pulses.
 */
namespace Zimoweave;

/// <summary>
/// The lights over the toy box: the cells on which the held shape would lie, and the lines that it would fill.
/// </summary>
internal sealed class BlockLight : Node
{
    private static readonly Color gold = new(0xFFFFE27A);
    /// <summary>The upper left corners of the cells.</summary>
    private Vector2[] cells = [], fullCells = [];
    private Color colour;
    /// <summary>
    /// The merged edge of fullCells, null exactly when there are none. It is disposed before it is
    /// replaced.
    /// </summary>
    private SKPath? fullOutline;
    private float time;

    public BlockLight()
    {
        Size = Length.Fill;
        Touchable = false;
    }

    internal bool IsLit => cells.Length > 0 || fullCells.Length > 0;

    public void Hint(Color colour, IEnumerable<Vector2> cells)
    {
        this.colour = colour;
        this.cells = [.. cells];
        Redraw();
    }

    public void Glow(IEnumerable<Vector2> cells)
    {
        // A row and a column that cross share a cell, which would otherwise be painted twice and
        // look brighter.
        Vector2[] newCells = [.. cells.Distinct()];
        // The same lines may be reported again during a drag; returning here keeps the animation
        // from restarting.
        if (newCells.SequenceEqual(fullCells)) return;
        fullCells = newCells;
        time = 0;
        fullOutline?.Dispose();
        fullOutline = fullCells.Length == 0 ? null : Union(fullCells.Select(MakeOutline));
        Redraw();

        // Each outline is 2 larger on every side, so neighbours overlap and merge into one edge.
        static SKPath MakeOutline(Vector2 cell) =>
            RoundRect(cell.X - 2, cell.Y - 2, Block.CellSize + 4, Block.CellSize + 4);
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
        if (!IsLit) return;
        pen.ReportArea(new Rect(0, 0, BlockBox.FullWidth, BlockBox.FullWidth));
        pen.Canvas.Translate(BlockBox.FrameWidth, BlockBox.FrameWidth);
        foreach (var cell in cells)
        {
            var area = Rect.Create(cell.X + 5, cell.Y + 5, Block.CellSize - 10, Block.CellSize - 10);
            pen.Box(area, 18, colour.Fade(.42f));
            pen.BoxOutline(area, 18, 6, colour.Lighter());
        }
        if (fullOutline == null) return;
        foreach (var cell in fullCells)
        {
            // The phase falls behind towards the lower right, so the wave runs that way, with
            // opacity between .16 and .56.
            float wave = MathF.Sin(time * 7 - (cell.X + cell.Y) * .006f);
            pen.Box(Rect.Create(cell.X + 4, cell.Y + 4, Block.CellSize - 8, Block.CellSize - 8), 18,
                SKColors.White.Fade(.36f + .2f * wave));
        }
        var c = new ClayPen(pen, Light.Noon);
        // The edge reaches its full thickness after 1/8 second; the pulse stays between .6 and 1.
        float growth = MathF.Min(1, time * 8), pulse = .8f + .2f * MathF.Sin(time * 7);
        c.Line(fullOutline, 30 * growth, gold.Fade(.22f * pulse));
        c.Line(fullOutline, 18 * growth, gold.Fade(.45f * pulse));
        c.Line(fullOutline, 7 * growth, new(0xFFFFFBE0));
    }
}
