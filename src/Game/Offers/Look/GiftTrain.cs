namespace Zimoweave;

/// <summary>
/// The steps of a chain offer as six wagons on three rows of rails, which run to the right, to the left and to the
/// right again.
/// </summary>
public sealed class GiftTrain(IReadOnlyList<ChainStep> steps, string finalText)
    : GiftConvoy(steps, finalText, visibleCount: 6)
{
    /// <summary>How far the rails lead outwards between two rows.</summary>
    private const float BendWidth = 110;

    internal static float RailY(int row) => 334 + row * 322;

    protected override Vector2 GetPosition(int place)
    {
        int row = place / 2, column = row % 2 == 0 ? place % 2 : 1 - place % 2;
        return V(216 + 408 * column, RailY(row));
    }

    /// <summary>Lets a wagon follow the bend of the rails on its way to the next row.</summary>
    protected override Vector2 GetPositionBetween(Vector2 from, Vector2 to, float progress)
    {
        var position = Vector2.Lerp(from, to, progress);
        if (from.Y == to.Y) return position;
        float side = from.X > GetPosition(0).X ? 1 : -1;
        return position + V(side * BendWidth * MathF.Sin(progress * MathF.PI), 0);
    }

    protected override ClayPicture MakeBody(bool isOpen) => new Tub(isOpen);

    private sealed class Tub(bool isOpen) : ClayPicture
    {
        protected override object? PaintKey => isOpen;
        protected override void Paint(ClayPen c)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            Color wood = isOpen ? new(0xFFFFBE3D) : new(0xFF6FA6F7), iron = new(0xFF5B5AA0);
            c.Blur(Oval(w / 2, h + 2, w * .44f, 12), 8, Light.Noon.Shade.Fade(.45f));
            c.Line(V(-14, h - 50), V(w + 14, h - 50), 12, iron);
            foreach (float x in (float[])[74, w - 74])  // wheels
            {
                c.Shape(Disc(V(x, h - 26), 32), iron, 9);
                c.Shape(Disc(V(x, h - 26), 15), new(0xFFFFE2A0), 5);
            }
            using var tub =
                Polygon(22, V(8, Wagon.BedHeight), V(w - 8, Wagon.BedHeight), V(w - 34, h - 34), V(34, h - 34));
            c.Shape(tub, wood, 14);
            c.Shape(RoundRect(0, Wagon.BedHeight - 8, w, 26, 13), wood.Lighter(), 7);
        }
    }
}
