using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A window in a card, its corners rounded: behind it lives a scene. One thing of it may break <see cref="Out"/>, over
/// the frame and the card's edge: that makes the card this event's own.
/// </summary>
public class PictureWindow : Node
{
    public const float Wide = 840;

    public PictureWindow(float height, params Node[] scene)
    {
        (Width, Height) = (Wide, height);
        Add(new Node { Width = Length.Fill, Height = Length.Fill, Clips = true, Children = [.. scene, new Frame()] });
    }

    /// <summary>It lies in the window's own units, isn't cut off by it, and never stands quite still.</summary>
    public Node? Out { get; init { if ((field = value) != null) Add(value!).Touchable = false; } }

    private float time;

    protected override bool IsCalm => true;
    protected override void Update(float delta) => Out?.Turn = .045f * MathF.Sin((time += delta) * 1.9f);

    /// <summary>Covers the corners with the card's own colour.</summary>
    private sealed class Frame : Node
    {
        private const float Round = 56;

        public Frame() => (Width, Height, Order, Touchable) = (Length.Fill, Length.Fill, 100, false);

        private Color Around => Up<Card>()?.Livery.Card ?? Palette.Paper;

        protected override object? PaintKey => Around;
        protected override void Paint(Pen pen)
        {
            using var inside = Slab(0, 0, Extent.X, Extent.Y, Round);
            using var corners = Slab(-2, -2, Extent.X + 4, Extent.Y + 4).Without(inside);
            pen.Path(corners, Around);
        }
    }
}
