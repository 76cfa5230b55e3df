using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A window in a card, its corners rounded: behind it lives a scene.</summary>
public sealed class PictureWindow : Node
{
    public const float Wide = 840;

    public PictureWindow(float height, params Node[] scene)
    {
        (Width, Height, Clips) = (Wide, height, true);
        Children = [.. scene, new Frame()];
    }

    /// <summary>Covers the corners with the card's own white.</summary>
    private sealed class Frame : Node
    {
        private const float Round = 56;

        public Frame() => (Width, Height, Order, Touchable) = (Length.Fill, Length.Fill, 100, false);

        protected override object? PaintKey => typeof(Frame);
        protected override void Paint(Pen pen)
        {
            using var inside = Slab(0, 0, Extent.X, Extent.Y, Round);
            using var corners = Slab(-2, -2, Extent.X + 4, Extent.Y + 4).Without(inside);
            pen.Path(corners, Palette.Paper);
        }
    }
}
