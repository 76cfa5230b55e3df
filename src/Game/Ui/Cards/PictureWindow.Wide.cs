namespace Zimoweave;

// Pictures that aren't above the text of their card. On a wide screen the scene fills the screen, and the card stands
// at its right; in half a screen the picture may be beside the text. The card decides which (Card.Picture.cs).
public partial class PictureWindow
{
    /// <summary>The largest scale of the picture on a wide screen.</summary>
    private const float MaxScale = 2.35f;
    /// <summary>The width that stays free beside the things in the picture on a wide screen.</summary>
    private const float MinMargin = 60;
    /// <summary>
    /// How far the picture reaches over the screen's edges, so that rounding to whole pixels leaves no gap.
    /// </summary>
    private const float EdgeOverlap = 4;
    /// <summary>A distance that is larger than any screen.</summary>
    private const float OffScreen = 1e4f;
    /// <summary>
    /// The width of the picture beside the text: wide enough for <see cref="IsEnlarged" />, so that its background is
    /// painted as for a wide screen and looks good at any height.
    /// </summary>
    internal const float WidthBesideText = StandardWidth + 40;

    /// <summary>Holds the thing that sticks out of the window (<see cref="LeaningOut" />).</summary>
    private readonly Node overFrameLayer;
    private Card? card;
    /// <summary>A placeholder that keeps the window's place in the card while the picture fills the screen.</summary>
    private Placeholder? placeholder;

    public PicturePosition Placement { get; private set; }
    /// <summary>
    /// True if the picture is at the left of the text, in the card or all over the screen. It is then higher than above
    /// the text.
    /// </summary>
    public bool IsBesideText => Placement is PicturePosition.BesideText or PicturePosition.OnScreen;
    internal bool IsBesideCaption => Placement == PicturePosition.BesideCaption;

    /// <summary>True if the page of the card to which the picture belongs is open.</summary>
    private bool IsOnOpenPage => (placeholder ?? (Node)this).IsVisible;
    internal bool MayFillScreen => !StaysSmall && IsOnOpenPage;
    internal bool MayStandBesideText => !OnlyOnWideScreen && !NeedsFullWidth && IsOnOpenPage;

    /// <summary>The width of the background that is visible beside the card.</summary>
    public float VisibleWidth { get; private set; } = StandardWidth;

    /// <summary>The edge to which the things in the picture keep their distance when the picture gets higher.</summary>
    public Vector2 ContentAnchor { private get; init; } = Place.Bottom;

    /// <summary>How much larger the things in the picture are where there is more room around them.</summary>
    public float ContentScale { private get; init; } = 1;

    /// <summary>
    /// The height at the bottom that something else covers. The things in the picture stand higher by that much.
    /// </summary>
    public float CoveredHeight { private get; init; }

    /// <summary>
    /// True if the things in the picture get as much height as the picture has. Otherwise they keep the place that they
    /// have above the text.
    /// </summary>
    public bool ContentFillsHeight { private get; init; }

    /// <summary>
    /// Set this to keep the thing that sticks out (<see cref="LeaningOut" />) at the card while the picture fills the
    /// screen, moved by this much, because the text begins right below.
    /// </summary>
    public Vector2? LeaningOutOffset { private get; init; }

    /// <summary>
    /// True if the picture never fills the screen, as in a question about the scene behind the popup.
    /// </summary>
    public bool StaysSmall { get; init; }

    /// <summary>
    /// True if the picture never stands beside the text in half a screen, where it is narrow: its content could hardly
    /// be read there.
    /// </summary>
    public bool NeedsFullWidth { get; init; }

    /// <summary>
    /// True if there is no room for the picture above the text: it is shown beside the text or all over the screen, or
    /// not at all.
    /// </summary>
    public bool OnlyBesideText
    {
        get;
        init
        {
            field = value;
            IgnoresLayout = value;
            Touchable = !value;
            Opacity = value ? 0 : 1;
        }
    }

    /// <summary>
    /// True if the picture is shown only on a wide screen, because the card has another one for smaller windows.
    /// </summary>
    public bool OnlyOnWideScreen
    {
        get;
        init
        {
            field = value;
            OnlyBesideText = value;
        }
    }

    protected override void OnEnter()
    {
        card = Up<Card>();
        card?.AddPicture(this);
    }

    protected override void OnLeave() => card?.RemovePicture(this);

    /// <summary>
    /// True if a background is so wide that its window isn't above the text. The 30 units allow for rounding to whole
    /// pixels.
    /// </summary>
    public static bool IsEnlarged(float width) => width > StandardWidth + 30;

    /// <summary>
    /// Returns the width of a background that is on the screen, measured from its right edge. The rest is beyond the
    /// left edge of the screen.
    /// </summary>
    public static float VisibleWidthOf(Node background) =>
        (background.ActualSize.X + background.Up<PictureWindow>()!.VisibleWidth) / 2 + 2;

    /// <summary>
    /// Returns the part of a picture that can ever be seen, so that the rest isn't painted, or null for all of it. A
    /// picture that isn't as high as the window may move up and down, so its height has no limit.
    /// </summary>
    internal Rect? VisiblePartOf(Node picture)
    {
        if (Placement != PicturePosition.OnScreen || MathF.Abs(picture.ActualSize.X - ActualSize.X) > 1) return null;
        bool movesVertically = MathF.Abs(picture.ActualSize.Y - ActualSize.Y) > 1;
        float top = movesVertically ? -OffScreen : 0, bottom = movesVertically ? OffScreen : ActualSize.Y;
        return new(ActualSize.X - VisibleWidthOf(picture), top, ActualSize.X, bottom);
    }

    internal void PlaceInCard()
    {
        if (placeholder != null)
        {
            var oldPlaceholder = placeholder;
            placeholder = null;
            MoveTo(oldPlaceholder.Parent!, oldPlaceholder.Parent!.Children.ToList().IndexOf(oldPlaceholder));
            if (LeaningOutOffset != null) MoveOverFrameLayer(this);
            oldPlaceholder.Remove();
        }
        Placement = PicturePosition.InCard;
        frame.Active = true;
        BlocksTouches = false;
        content.BlocksTouches = false;
        IgnoresLayout = OnlyBesideText;
        Touchable = !OnlyBesideText;
        Opacity = OnlyBesideText ? 0 : 1;
        Anchor = Origin = Place.Center;
        Offset = default;
        Translation = default;
        Scale = 1;
        PaintsAtScale = false;
        Width = StandardSize.X;
        Height = StandardSize.Y;
        VisibleWidth = StandardWidth;
        content.Width = Length.Fill;
        content.Height = Length.Fill;
        content.Offset = overFrameLayer.Offset = default;
        Enlarge(1);
    }

    /// <summary>Moves the picture to another parent. A placeholder keeps its place in the card.</summary>
    private void MoveOutTo(Node parent)
    {
        placeholder = Parent!.Add(new Placeholder(this), Parent.Children.ToList().IndexOf(this));
        MoveTo(parent, 0);
    }

    // ---- beside the text

    /// <param name="position">The upper left corner of the picture, in the card.</param>
    internal void PlaceBesideText(Vector2 position, float width)
    {
        if (Parent != card) MoveOutTo(card!);
        Placement = PicturePosition.BesideText;
        IgnoresLayout = true;
        Touchable = true;
        Opacity = 1;
        Anchor = Origin = Place.TopLeft;
        Offset = position;
        Translation = default;
        Scale = width / WidthBesideText;
        PaintsAtScale = true;
        Width = WidthBesideText;
        VisibleWidth = WidthBesideText;
        ArrangeContent();
    }

    internal void MatchHeight(float textHeight)
    {
        Height = textHeight / Scale;
        Enlarge(MathF.Min(ContentScale, Height.Value / StandardSize.Y));
    }

    internal void PlaceBesideCaption(PictureCaption caption)
    {
        MoveOutTo(caption);
        Placement = PicturePosition.BesideCaption;
        IgnoresLayout = true;
        Anchor = Place.Left;
        Offset = new(-PictureCaption.PictureOverhang, 0);
        Translation = default;
        Width = PictureCaption.PictureSize.X;
        Height = PictureCaption.PictureSize.Y;
        ArrangeContent();
        Enlarge(Height.Value / StandardSize.Y);
    }

    // ---- all over the screen

    internal void FillScreen(PopupBase popup)
    {
        MoveOutTo(popup);
        // If the popup has a close button, the background takes taps, so that a tap that misses a thing on it closes
        // nothing. Without that button, a tap on the background counts as a tap beside the card.
        frame.Active = false;
        BlocksTouches = popup.closeButton != null;
        content.BlocksTouches = true;
        Placement = PicturePosition.OnScreen;
        Touchable = true;
        Opacity = 1;
        ArrangeContent();
        if (LeaningOutOffset != null) MoveOverFrameLayer(placeholder!);
    }

    /// <summary>
    /// Returns the scale and the visible width of a landscape that is behind many different cards. They don't depend on
    /// the card, so the landscape doesn't move when one card follows another.
    /// </summary>
    internal static (float Scale, float VisibleWidth) SharedLayout(float screenWidth)
    {
        float freeWidth = screenWidth - Card.MaxWidthTaken;
        float scale = MathF.Min(MaxScale, freeWidth / (StandardWidth + MinMargin));
        return (scale, freeWidth / scale);
    }

    /// <param name="cardSpace">The width that the card takes up at the right.</param>
    internal void LeaveSpaceForCard(Vector2 screen, float cardSpace)
    {
        float scale = MathF.Min(MaxScale,
            MathF.Min((screen.X - cardSpace) / (StandardSize.X + MinMargin), screen.Y / StandardSize.Y));
        VisibleWidth = (screen.X - cardSpace) / scale;
        Width = (screen.X + cardSpace + 2 * EdgeOverlap) / scale;
        Height = (screen.Y + 2 * EdgeOverlap) / scale;
        Anchor = Origin = Place.TopRight;  // scaling doesn't move this corner
        Offset = new(EdgeOverlap, -EdgeOverlap);
        Translation = default;
        Scale = scale;
        PaintsAtScale = true;
    }

    /// <summary>Keeps the things in the picture together while the background grows around them.</summary>
    private void ArrangeContent()
    {
        content.Width = StandardSize.X;
        content.Height = ContentFillsHeight ? Length.Fill : StandardSize.Y;
        content.Anchor = overFrameLayer.Anchor = ContentAnchor;
        content.Offset = overFrameLayer.Offset = new(0, -CoveredHeight);
        Enlarge(ContentScale);
    }

    private void Enlarge(float scale)
    {
        foreach (var node in new[] { content, overFrameLayer })
        {
            node.Scale = scale;
            node.Origin = ContentAnchor;
            node.PaintsAtScale = true;
        }
    }

    private void MoveOverFrameLayer(Node parent)
    {
        overFrameLayer.MoveTo(parent);
        overFrameLayer.Translation = default;
        overFrameLayer.Scale = 1;
    }

    /// <summary>
    /// The placeholder for the window in its card. If the placeholder is removed, the window is, too, because it has no
    /// card to return to.
    /// </summary>
    private sealed class Placeholder : Node
    {
        private readonly PictureWindow window;

        public Placeholder(PictureWindow window)
        {
            this.window = window;
            IgnoresLayout = true;
            Touchable = false;
            Anchor = Place.Top;
            Offset = window.LeaningOutOffset ?? default;
            Width = window.StandardSize.X;
            Height = window.StandardSize.Y;
        }

        protected override void OnLeave()
        {
            if (window.placeholder == this) window.Remove();
        }
    }
}
