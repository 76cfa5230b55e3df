namespace Zimoweave;

/// <summary>
/// The steps of a chain offer as four boats on a river, on the left and right in turn. A boat crosses the river
/// whenever it moves up by a place.
/// </summary>
public sealed class GiftBoats(IReadOnlyList<ChainStep> steps, string finalText)
    : GiftConvoy(steps, finalText, visibleCount: 4)
{
    protected override Vector2 GetPosition(int place) => V(place % 2 == 0 ? 262 : 578, 326 + 214 * place);

    /// <summary>Moves a boat across the river first, and then up.</summary>
    protected override Vector2 GetPositionBetween(Vector2 from, Vector2 to, float progress) =>
        V(float.Lerp(from.X, to.X, MathF.Min(1, progress * 1.6f)), float.Lerp(from.Y, to.Y, progress * progress));

    protected override ClayPicture MakeBody(bool isOpen) => new Hull(isOpen);

    private sealed class Hull(bool isOpen) : ClayPicture
    {
        protected override object? PaintKey => isOpen;
        protected override void Paint(ClayPen c)
        {
            float w = ActualSize.X, h = ActualSize.Y, rim = Wagon.BedHeight;
            Color wood = isOpen ? new(0xFFFFBE3D) : new(0xFF9C8CF6);
            c.Blur(Oval(w / 2, h - 12, w * .42f, 20), 9, Light.Noon.Shade.Fade(.4f));
            c.Line(Oval(w / 2, h - 16, w * .48f, 24), 5, Palette.Paper.Fade(.6f));  // the ripple round the boat
            c.Shape(Blob(V(0, rim - 4), V(w / 2, rim + 12), V(w, rim - 4), V(w - 50, h - 26), V(w / 2, h - 8),
                V(50, h - 26)), wood, 15);
            c.Shape(Curve(V(-8, rim - 14), V(w * .25f, rim + 8), V(w / 2, rim + 12), V(w * .75f, rim + 8),
                V(w + 8, rim - 14)).Thickened(24, line: true), wood.Lighter(), 7);  // the rim
        }
    }
}
