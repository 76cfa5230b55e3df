namespace Zimoweave;

/// <summary>
/// A window with rounded corners in a card, with a living scene behind it. One thing of the scene may stick out over
/// the frame and the card's edge (<see cref="LeaningOut" />), which makes the card of each event special.
/// </summary>
public partial class PictureWindow : AmbientNode
{
    public const float StandardWidth = 840;

    private readonly Frame frame;
    private readonly Node content;
    /// <summary>The size of the window above the text.</summary>
    internal readonly Vector2 StandardSize;

    /// <param name="scene">The background, followed by the things in front of it.</param>
    public PictureWindow(float height, params Node[] scene) : this(new(StandardWidth, height), 56, scene) { }

    public PictureWindow(Vector2 size, float cornerRadius, params Node[] scene)
    {
        StandardSize = size;
        Width = size.X;
        Height = size.Y;
        frame = new Frame(cornerRadius);
        content = new Pane { Size = Length.Fill, Children = scene[1..] };
        Add(new Node
        {
            Size = Length.Fill, Clips = true,
            Children = [scene[0], content, frame],
        });
        overFrameLayer = Add(MakeMiddle(size.Y));
    }

    /// <summary>Replaces everything in front of the background.</summary>
    public void SetContent(params Node[] things) => content.ReplaceChildren(things);

    /// <summary>
    /// Holds things that belong to a background, so that they stay together when the background gets wider.
    /// </summary>
    public static Node MakeMiddle(Length height, params Node[] things) =>
        new Pane { Width = StandardWidth, Height = height, Anchor = Place.Bottom, Children = things };

    /// <summary>
    /// The thing that sticks out of the window. It is placed in the window's units, and sways a little all the time.
    /// </summary>
    public Node? LeaningOut
    {
        get;
        init
        {
            field = value;
            if (value != null) overFrameLayer.Add(value).Touchable = false;
        }
    }

    protected override void Animate() => LeaningOut?.Rotation = .045f * MathF.Sin(Time * 1.9f);

    /// <summary>Only its children take touches.</summary>
    private sealed class Pane : Node
    {
        protected override bool Covers(Vector2 p) => false;
    }

    /// <summary>Covers the corners with the card's own colour.</summary>
    private sealed class Frame : Node
    {
        private readonly float cornerRadius;

        public Frame(float cornerRadius)
        {
            this.cornerRadius = cornerRadius;
            Size = Length.Fill;
            Order = 100;
            Touchable = false;
        }

        private Color CardColour => Up<Card>()?.CardColours.Card ?? Palette.Paper;

        protected override object? PaintKey => (CardColour, cornerRadius);
        protected override void Paint(Pen pen)
        {
            using var inside = RoundRect(0, 0, ActualSize.X, ActualSize.Y, cornerRadius);
            using var corners = RoundRect(-2, -2, ActualSize.X + 4, ActualSize.Y + 4).Without(inside);
            pen.Path(corners, CardColour);
        }
    }
}
