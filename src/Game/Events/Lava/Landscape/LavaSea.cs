/*
 * Fills the window below the horizon with four colours, and goes 20 units past both sides so that
 * the strips that LavaLake slides by at most 7 units show no bare edge.
 */
namespace Zimoweave;

/// <summary>The lava of the lake, brighter in the distance.</summary>
public sealed class LavaSea : Node
{
    private static readonly Fill lava = new(new(0xFFFFDD7E), new(0xFFFFA94F), new(0xFFFB7F45), new(0xFFEB5D42));

    public LavaSea() => Size = Length.Fill;

    protected override bool CanAppearLate => true;
    protected override object? PaintKey => typeof(LavaSea);
    protected override void Paint(Pen pen) =>
        pen.Box(new Rect(-20, LavaPath.HorizonOf(ActualSize.Y), ActualSize.X + 20, ActualSize.Y), 0, lava);
}
