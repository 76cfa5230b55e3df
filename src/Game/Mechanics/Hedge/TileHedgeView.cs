namespace Zimoweave;

/// <summary>
/// A bush that fills its cell. After a tap, two eyes look out of it; when it disappears, its leaves fly.
/// </summary>
public sealed class TileHedgeView : TileView
{
    private static readonly Color ground = new(0xFF3C9A5B);

    /// <summary>How wide the eyes are open; 0 while they are hidden.</summary>
    private float peek;

    protected override void OnEnter()
    {
        base.OnEnter();
        var hedge = (TileHedge)Tile;
        Listen(hedge.Shaken, () =>
        {
            Shake(.4f, angle: .12f);
            Tween(1.2f, t => { peek = t; Redraw(); }, Ease.Punch(1));
        });
        Listen(hedge.Disappearing, () => Tween(TileHedge.DisappearTime, t => Scale = 1 - .35f * t, Ease.In));
    }

    protected override object? PaintKey => "";

    protected override void Paint(Pen pen)
    {
        var area = new Rect(0, 0, ActualSize.X, ActualSize.Y);
        pen.Box(area, 16, ground);
        area.Inflate(5, 5);
        pen.Icon("hedge", area);
    }

    protected override void Draw(Pen pen)
    {
        if (peek > .05f)
            Eyes.Draw(pen, ActualSize / 2, ActualSize.X * .19f, ActualSize.X * .17f * Math.Min(1, peek * 2), new(0, 3));
    }

    public override void Leave() => Fly("leafy-green", 4);
}
