namespace Zimoweave;

/// <summary>A block of ice. Its bars tell how many layers are left, its colour how thick they are.</summary>
public sealed class TileFrostView : TileView
{
    private static readonly Fill[] ice =
    [
        new(new(0xFFE4F8FF), new(0xFFB5E4FA)), new(new(0xFFC5EEFF), new(0xFF8ED2F5)),
        new(new(0xFFA5E0FC), new(0xFF63B9EC)), new(new(0xFF85CDF5), new(0xFF429DDC)),
    ];
    private static readonly Color crack = new(0xC0FFFFFF), bar = new(0xFF2E6FA8);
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
        pen.Icon("snowflake", Rect.Create(Extent.X * .2f, Extent.Y * .07f, Extent.X * .6f, Extent.Y * .6f));
        float left = (Extent.X - (layers * 14 - 4)) / 2;
        for (int i = 0; i < layers; i++) pen.Box(Rect.Create(left + i * 14, Extent.Y - 18, 10, 10), 4, bar);
    }

    protected override void Draw(Pen pen)
    {
        if (gleam < 0) return;
        float x = Extent.X * gleam;
        pen.Line(new(x, 8), new(Math.Max(6, x - 22), Extent.Y - 8), 9, crack.WithAlpha((byte)(150 * MathF.Sin(gleam * MathF.PI))));
    }

    public override void Leave() => Fly("snowflake", 4);
}
