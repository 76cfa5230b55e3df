namespace Zimoweave;

/// <summary>Leaves or ice over a clue strip, with one sign in the middle: the numbers are there, only hidden.</summary>
public sealed class PairsCoverView : Node
{
    private const float UnravelTime = .55f;
    private static readonly Fill leaves = new(new(0xFF8BD48F), new(0xFF4FAE6B)), ice = new(new(0xFFDDF5FF), new(0xFFA3DAF6));
    private readonly bool isHedge, isRow;

    public PairsCoverView(PairsCover cover, bool isRow)
    {
        (isHedge, this.isRow, Width, Height, Touchable) = (cover is HedgePairsCover, isRow, Length.Fill, Length.Fill, false);
        Origin = isRow ? Place.Left : Place.Top;
    }

    protected override void OnShow() => Tween(.3f, t => Scale = .8f + .2f * t, Ease.Settle);

    protected override object? PaintKey => (isHedge, isRow);

    protected override void Paint(Pen pen)
    {
        var all = isRow ? new Rect(0, 4, Extent.X, Extent.Y - 4) : new Rect(4, 0, Extent.X - 4, Extent.Y);
        pen.Box(all, 20, isHedge ? leaves : ice);
        string sign = isHedge ? "hedge" : "snowflake";
        float length = isRow ? Extent.X : Extent.Y, side = (isRow ? Extent.Y : Extent.X) * .62f;
        int count = Math.Max(1, (int)(length / (side * 1.25f)));
        for (int i = 0; i < count; i++)
        {
            var middle = isRow ? new Vector2(length * (i + .5f) / count, Extent.Y / 2) : new Vector2(Extent.X / 2, length * (i + .5f) / count);
            pen.Icon(sign, Rect.Create(middle.X - side / 2, middle.Y - side / 2, side, side));
        }
    }

    public void Unravel() => Start(Go());

    private Steps Go()
    {
        yield return Tween(UnravelTime, t =>
        {
            (Opacity, Shift) = (1 - t, (isRow ? new Vector2(-Extent.X, 0) : new Vector2(0, -Extent.Y)) * .4f * t);
        }, Ease.In);
        Remove();
    }
}
