/*
 * Supplies the backdrop that SubmarineScene scrolls as the submarine climbs: one tall gradient
 * with three slanted rays of light painted over it.
 */
namespace Zimoweave;

/// <summary>The water behind the scene: bright below the surface, and dark at the sea floor.</summary>
public sealed class SubmarineWater() : ClimbBackdrop(heightFactor: 2.5f, new(0xFF31479A), new Depths())
{
    private sealed class Depths : Node
    {
        private static readonly Fill water = new(new(0xFF62D0EE), new(0xFF45B8E8), new(0xFF3392DB), new(0xFF3069C0),
            new(0xFF31479A), new(0xFF272C6C));

        protected override bool CanAppearLate => true;
        protected override object? PaintKey => typeof(Depths);
        protected override void Paint(Pen pen)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            pen.Box(new Rect(0, 0, w, h), 0, water);
            foreach (var (x, width, length) in new[] { (.2f, 100f, .5f), (.5f, 170f, .66f), (.86f, 120f, .46f) })
            {
                float left = w * x, bottom = h * length;
                // Each ray leans to the left and widens downwards: one of 100 units at the top is
                // 230 wide at its lower end.
                using var ray = Polygon(1, V(left, 0), V(left + width, 0), V(left + width * 1.5f - 300, bottom),
                    V(left - 380, bottom));
                // The last colour is fully transparent, so a ray fades out before its lower edge
                // could show.
                pen.Path(ray, new Fill(new(0x10FFFFFF), new(0x2CFFFFFF), new(0x00FFFFFF)));
            }
        }
    }
}
