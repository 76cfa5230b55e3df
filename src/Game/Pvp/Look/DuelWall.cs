namespace Zimoweave;

/// <summary>The wall and the platform of a tower. Every storey is a little wider than the one above.</summary>
internal sealed class DuelWall(int number, Color towerColour, bool isWon) : ClayPicture
{
    private const float StoreyHeight = 236, WidthPerStorey = 10;

    protected override object? PaintKey => (number, towerColour, isWon);
    protected override void Paint(ClayPen c)
    {
        c.Canvas.Translate(0, 30);  // room for the battlements
        float w = ActualSize.X, h = ActualSize.Y - 30;
        var colour = isWon ? towerColour : towerColour.Lighter().Mix(new(0xFFF0EBFF), .62f);
        int storeys = (int)MathF.Ceiling((h - 40) / StoreyHeight);
        var walls = new List<SKPath>();
        for (int i = storeys - 1; i >= 0; i--)  // from the bottom up
        {
            float extraWidth = WidthPerStorey * MathF.Min(i, 3);
            float left = 34 - extraWidth, width = w - 68 + 2 * extraWidth, top = 40 + i * StoreyHeight;
            walls.Add(RoundRect(left, top - 20, width, StoreyHeight + 50, 22));
            c.Shape(walls[^1], colour, 20, .5f, .2f);
            DrawStones(c, colour, left, top + 34, width, i);
            if (i > 0) DrawLedge(c, colour, left - 14, top, width + 28);
        }
        c.DrawInside(Union(walls), () =>  // a blue light from the sea
            c.Gradient(RoundRect(-20, h - 170, w + 40, 171), new(0x005868D8), new(0x905868D8)));
        foreach (float x in (float[])[4, 48, w - 86, w - 42])  // the battlements at the back
            c.Shape(RoundRect(x, -22, 38, 54, 10), colour, 7);
        c.Blur(RoundRect(34, 50, w - 68, 44, 16), 8, colour.Darker().Darker().Fade(.5f));
        c.Shape(RoundRect(0, 10, w, 66, 26), colour.Darker(), 9);
        c.Shape(RoundRect(0, 0, w, 56, 26), colour.Lighter(), 7, 1, .2f);
    }

    private static void DrawLedge(ClayPen c, Color colour, float left, float top, float width)
    {
        c.Blur(RoundRect(left + 10, top + 6, width - 20, 34, 14), 7, colour.Darker().Darker().Fade(.5f));
        c.Shape(RoundRect(left, top - 12, width, 36, 16), colour.Lighter().Mix(colour, .4f), 7, .9f);
    }

    /// <summary>Draws single stones, and a window of six panes that is lit once the tower has been won.</summary>
    private void DrawStones(ClayPen c, Color colour, float left, float top, float width, int storey)
    {
        float cell = width / 6, middle = left + width / 2;
        for (int row = 0; row < 4; row++)
            for (int i = 0; i < 6; i++)
                if (i is 0 or 5 && (row * 5 + i * 3 + storey * 2 + number) % 7 < 2)
                    c.Block(left + i * cell + 5, top + row * cell + 5, cell - 8, cell - 8, 9, colour.Lighter(), 5);
        if (storey == 0) return;  // the top storey carries the rival's portrait instead
        float pane = cell * .92f;
        c.Flat(RoundRect(middle - pane - 9, top + 14, 2 * pane + 18, 3 * pane + 18, pane * .8f),
            colour.Darker().Darker().Mix(colour, .3f));
        c.DrawInside(RoundRect(middle - pane, top + 23, 2 * pane, 3 * pane, pane * .6f), () =>
        {
            for (int row = 0; row < 3; row++)
                for (int i = 0; i < 2; i++)
                    c.Shape(RoundRect(middle - pane + i * pane + 2, top + 23 + row * pane + 2, pane - 4, pane - 4, 7),
                        isWon ? new(0xFFFFEFA6) : colour.Darker(), 5);
        });
    }
}

/// <summary>The foam round a tower's foot.</summary>
internal sealed class DuelFoam : ClayPicture
{
    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        var ring = Oval(w / 2, h / 2, w * .6f, h * .42f);
        c.Flat(ring.Within(RoundRect(-w, h / 2, w * 3, h)), new(0xFF7C8CF0));
        var front = Build(b => b.AddArc(new Rect(-w * .1f, h * .1f, w * 1.1f, h * .9f), 4, 172));
        c.Line(front, 8, SKColors.White.Fade(.8f));
    }
}

/// <summary>A ring that spreads on the water when a player lands.</summary>
internal sealed class DuelRipple : Node
{
    private float spread = 1;

    public DuelRipple()
    {
        Size = 0;
        Anchor = Place.Bottom;
        Touchable = false;
    }

    public void Spread() => Tween(1.1f, t =>
    {
        spread = t;
        Redraw();
    });

    protected override void Draw(Pen pen)
    {
        if (spread >= 1) return;
        var c = new ClayPen(pen, Light.Noon);
        for (int i = 0; i < 2; i++)  // the second ring follows the first one
        {
            float t = spread - i * .2f;
            if (t > 0) c.Line(Oval(0, 0, 130 + 220 * t, 34 + 58 * t), 9 * (1 - t), SKColors.White.Fade(1 - t));
        }
    }
}
