namespace Zimoweave;

/// <summary>A round bush that fills its cell; when it goes, its leaves fly.</summary>
public sealed class TileHedgeView : TileView
{
    private static readonly Color ground = new(0xFF3C9A5B);

    protected override void OnEnter()
    {
        base.OnEnter();
        var hedge = (TileHedge)Tile;
        Listen(hedge.Budged, () => Tween(.4f, t => Turn = .12f * t, Ease.Punch(4)));
        Listen(hedge.Tapped, () => Tween(TileHedge.TapTime, t => Scale = 1 - .35f * t, Ease.In));
    }

    protected override object? PaintKey => "";

    protected override void Paint(Pen pen)
    {
        var all = new Rect(0, 0, Extent.X, Extent.Y);
        pen.Box(all, 16, ground);
        all.Inflate(5, 5);
        pen.Icon("hedge", all);
    }

    public override void Leave() => Fly("leafy-green", 4);
}
