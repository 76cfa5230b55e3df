namespace Zimoweave;

/// <summary>
/// A block of ice with as many snowflakes as it has layers, like the dots of a die; thick ice is darker, too.
/// </summary>
public sealed class TileFrostView : TileView
{
    private static readonly Fill[] ice =
    [
        new(new(0xFFE4F8FF), new(0xFFB5E4FA)), new(new(0xFFC5EEFF), new(0xFF8ED2F5)),
        new(new(0xFFA9E0FB), new(0xFF6FBFEE)), new(new(0xFF8BCDF4), new(0xFF4FA5E0)),
    ];
    private static readonly Vector2[][] dots =
    [
        [new(.5f)],
        [new(.28f), new(.72f)],
        [new(.5f, .27f), new(.27f, .7f), new(.73f, .7f)],
        [new(.28f), new(.72f, .28f), new(.28f, .72f), new(.72f)],
    ];
    private static readonly Color crack = new(0xC0FFFFFF), snow = new(0xD8FFFFFF);
    private float gleam = -1;

    private TileFrost Frost => (TileFrost)Tile;

    protected override void OnEnter()
    {
        base.OnEnter();
        Listen(Frost.Cracked, () => Tween(.3f, t => Shift = new Vector2(t * 6, 0), Ease.Punch(4)));
        Start(ShineLoop());
    }

    private Steps ShineLoop()
    {
        float offset = 4.5f + App.Current.Random.NextSingle() * 1.5f;
        while (true)
        {
            yield return Wait.Seconds(offset);
            yield return Tween(.7f, t => { gleam = t; Redraw(); }, Ease.InOut);
            gleam = -1;
            Redraw();
        }
    }

    protected override object? PaintKey => Frost.CurrentLayerCount;

    protected override void Paint(Pen pen)
    {
        int layers = Math.Max(1, Frost.CurrentLayerCount);
        var all = new Rect(0, 0, Extent.X, Extent.Y);
        pen.Box(all, 16, ice[layers - 1]);
        pen.Edge(all, 16, 5, crack);
        float size = Extent.X * (layers == 1 ? .66f : .42f);
        foreach (var dot in dots[layers - 1])
        {
            pen.Circle(dot * Extent, size * .5f, snow);
            pen.Icon("snowflake", Rect.Create(Extent.X * dot.X - size / 2, Extent.Y * dot.Y - size / 2, size, size));
        }
    }

    protected override void Draw(Pen pen)
    {
        if (gleam < 0) return;
        float x = Extent.X * gleam;
        var shine = crack.WithAlpha((byte)(150 * MathF.Sin(gleam * MathF.PI)));
        pen.Line(new(x, 8), new(Math.Max(6, x - 22), Extent.Y - 8), 9, shine);
    }

    public override void Leave() => Fly("snowflake", 4);
}
