using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A window in a card, its corners rounded: behind it lives a scene. One thing of it may break <see cref="Out"/>, over
/// the frame and the card's edge: that makes the card this event's own.
/// </summary>
public partial class PictureWindow : Node
{
    public const float Wide = 840;

    private readonly Frame frame;
    private readonly Node things;
    /// <summary>Its size above the words.</summary>
    internal readonly Vector2 Made;

    /// <param name="scene">The first is the ground, the others lie on it.</param>
    public PictureWindow(float height, params Node[] scene) : this(new(Wide, height), 56, scene) { }

    public PictureWindow(Vector2 size, float round, params Node[] scene)
    {
        (Made, Width, Height, frame) = (size, size.X, size.Y, new Frame(round));
        things = new Pane { Width = Length.Fill, Height = Length.Fill, Children = scene[1..] };
        Add(new Node
        {
            Width = Length.Fill, Height = Length.Fill, Clips = true,
            Children = [scene[0], things, frame],
        });
        front = Add(Middle(size.Y));
    }

    /// <summary>For a ground that brings its things along: these don't spread with it.</summary>
    public static Node Middle(Length height, params Node[] things) =>
        new Pane { Width = Wide, Height = height, Anchor = Place.Bottom, Children = things };

    /// <summary>It lies in the window's own units, isn't cut off by it, and never stands quite still.</summary>
    public Node? Out { get; init { if ((field = value) != null) front.Add(value!).Touchable = false; } }

    private float time;

    protected override bool IsCalm => true;
    protected override void Update(float delta) => Out?.Turn = .045f * MathF.Sin((time += delta) * 1.9f);

    /// <summary>Only what lies in it is touched.</summary>
    private sealed class Pane : Node
    {
        protected override bool Covers(Vector2 p) => false;
    }

    /// <summary>Covers the corners with the card's own colour.</summary>
    private sealed class Frame : Node
    {
        private readonly float round;

        public Frame(float round) =>
            (this.round, Width, Height, Order, Touchable) = (round, Length.Fill, Length.Fill, 100, false);

        private Color Around => Up<Card>()?.Livery.Card ?? Palette.Paper;

        protected override object? PaintKey => (Around, round);
        protected override void Paint(Pen pen)
        {
            using var inside = Slab(0, 0, Extent.X, Extent.Y, round);
            using var corners = Slab(-2, -2, Extent.X + 4, Extent.Y + 4).Without(inside);
            pen.Path(corners, Around);
        }
    }
}
