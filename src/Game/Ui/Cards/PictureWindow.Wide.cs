namespace Zimoweave;

// On a wide screen nobody looks through a window: the scene is as large as the screen, and the card stands beside what
// the window would show.
public partial class PictureWindow
{
    /// <summary>Between the card and the right edge.</summary>
    private const float Beside = 130;
    /// <summary>At most so much larger is what the window shows; so much of the free part stays around it.</summary>
    private const float Larger = 2.35f, Air = 60;
    /// <summary>Everything lies on whole pixels: it reaches a little beyond the screen's edges.</summary>
    private const float Over = 4, Far = 1e4f;

    /// <summary>The time that is left hung over the picture.</summary>
    private const float Tag = 70;

    /// <summary>Where the window would be: what breaks out of it lies there.</summary>
    private readonly Node front;
    /// <summary>Keeps its place in the card meanwhile.</summary>
    private Gap? gap;
    private Tween? coming;

    /// <summary>A ground so wide is seen on a wide screen: not just rounded to whole pixels.</summary>
    public static bool FillsScreen(float width) => width > Wide + 30;

    /// <summary>So much of its ground, from the right, lies on the screen; the rest is beyond the left edge.</summary>
    public static float SeenOf(Node ground) => (ground.Extent.X + ground.Up<PictureWindow>()!.Sight) / 2 + 2;

    /// <summary>
    /// The ground goes on beyond the screen's edges, where nobody will ever look: a picture as wide isn't painted there.
    /// One that isn't as high may rise and sink.
    /// </summary>
    internal Rect? SeenOfPicture(Node picture)
    {
        if (gap == null || MathF.Abs(picture.Extent.X - Extent.X) > 1) return null;
        bool rises = MathF.Abs(picture.Extent.Y - Extent.Y) > 1;
        return new(Extent.X - SeenOf(picture), rises ? -Far : 0, Extent.X, rises ? Far : Extent.Y);
    }

    /// <summary>So much of the ground one sees: the rest is hidden by the card.</summary>
    public float Sight { get; private set; } = Wide;

    /// <summary>What it shows keeps its distance from this edge: a wide window has more height, too.</summary>
    public Vector2 Keeps { private get; init; } = Place.Bottom;

    /// <summary>On a wide screen it stands so much larger on the ground: there is room around it.</summary>
    public float Grows { private get; init; } = 1;

    /// <summary>Something covers so much of the ground: what it shows stands higher.</summary>
    public float Covered { private get; init; }

    /// <summary>What breaks out of it stays on the card's edge, moved so much: the words lie right beneath.</summary>
    public Vector2? Perch { private get; init; }

    /// <summary>A question about what lies behind needs no place of its own.</summary>
    public bool StaysSmall { get; init; }

    /// <summary>Above the words there is no room for it: it is seen beside them, or not at all.</summary>
    public bool OnlyAside
    {
        get;
        init => (field, Loose, Touchable, Opacity) = (value, value, !value, value ? 0 : 1);
    }

    /// <summary>Elsewhere the card has another picture.</summary>
    public bool OnlyWide { get; init => field = OnlyAside = value; }

    private void Follow()
    {
        if (gap != null && !App.Current.IsWide()) ReturnTo(gap);
        if (gap == null) ChooseSide();
        if (gap == null && !StaysSmall && App.Current.IsWide() && Up<Card>() is { } card && Up<PopupBase>() is { } popup
            && (card.Parent == popup || card.Parent!.Parent == popup)
            && !popup.Children.OfType<PictureWindow>().Any(other => other.Active)) LeaveCard(popup, card);
        if (gap != null) FillScreen(gap.Card);
    }

    private void LeaveCard(PopupBase popup, Card card)
    {
        gap = Parent!.Add(new Gap(this, card), Parent.Children.ToList().IndexOf(this));
        MoveTo(popup, 0);
        // Without a cross a tap on the ground is one beside the card; else whoever misses a thing on it closes nothing.
        (frame.Active, Solid, things.Solid) = (false, popup.closeButton != null, true);
        Spread();
        if (Perch != null) MoveFront(gap);
        if (card.Find<TimeTag>() != null) gap.ForTag = Tag;
        card.Padding = card.Padding with { Top = card.Padding.Top + gap.ForTag };
        (Touchable, Opacity) = (true, 1);
        bool takesPlace = App.Current.HasNewSize || popup.popuper.IsTransitioning || popup.popuper.WasFilled;
        if (takesPlace) popup.popuper.fillsScreen = true;
        else Start(ComeLater(popup));
    }

    /// <summary>The popup stands already: what is behind it is seen until this has come.</summary>
    private Steps ComeLater(PopupBase popup)
    {
        yield return coming = this.FadeIn();
        popup.popuper.fillsScreen = gap != null;
    }

    private void ReturnTo(Gap left)
    {
        coming?.Finish();
        gap = null;
        Up<PopupBase>()!.popuper.fillsScreen = false;
        (left.Card.Anchor, left.Card.Offset) = left.CardWas;
        left.Card.Padding = left.Card.Padding with { Top = left.Card.Padding.Top - left.ForTag };
        Gather();
        frame.Active = true;
        Solid = things.Solid = false;
        MoveTo(left.Parent!, left.Parent!.Children.ToList().IndexOf(left));
        if (Perch != null) MoveFront(this);
        Sight = Wide;
        (Width, Height, Offset, Shift, Scale) = (size.X, size.Y, default, default, 1);
        if (OnlyAside) (Touchable, Opacity) = (false, 0);
        left.Remove();
    }

    /// <summary>Its ground goes on around what it shows.</summary>
    private void Spread()
    {
        (things.Width, things.Height) = (size.X, size.Y);
        things.Anchor = front.Anchor = Keeps;
        things.Offset = front.Offset = new(0, -Covered);
        Enlarge(Grows);
    }

    private void Gather()
    {
        (things.Width, things.Height) = (Length.Fill, Length.Fill);
        things.Offset = front.Offset = default;
        Enlarge(1);
    }

    private void Enlarge(float scale)
    {
        foreach (var node in new[] { things, front })
            (node.Scale, node.Origin, node.StandsScaled) = (scale, Keeps, true);
    }

    protected override void OnLeave()
    {
        if (gap != null) Up<PopupBase>()?.popuper.fillsScreen = false;
        if (IsBeside) ChangeSide((Card)Parent!, default);
    }

    private void MoveFront(Node to)
    {
        front.MoveTo(to);
        (front.Shift, front.Scale) = (default, 1);
    }

    private void FillScreen(Card card)
    {
        card.Fit();
        var screen = Parent!.Extent;
        float width = card.Width.Value;     // not its extent: rounded to whole pixels, that depends on its place
        float wide = width * card.Scale, taken = wide + 2 * Beside;
        float scale = MathF.Min(Larger, MathF.Min((screen.X - taken) / (size.X + Air), screen.Y / size.Y));
        (card.Anchor, card.Offset) = (Place.Right, new(-Beside - (wide - width) / 2, gap!.CardWas.Offset.Y));
        Sight = (screen.X - taken) / scale;
        (Width, Height) = ((screen.X + taken) / scale + Over, screen.Y / scale + Over);
        Offset = new(-taken / 2, 0);
        (Shift, Scale, StandsScaled) = (default, scale, true);
    }

    /// <summary>When it goes, for whatever reason, the window has no card to return to.</summary>
    private sealed class Gap : Node
    {
        private readonly PictureWindow window;
        public readonly Card Card;
        public readonly (Vector2 Anchor, Vector2 Offset) CardWas;
        /// <summary>What the card has more at its top meanwhile.</summary>
        public float ForTag;

        public Gap(PictureWindow window, Card card)
        {
            (this.window, Card, CardWas) = (window, card, (card.Anchor, card.Offset));
            (Loose, Touchable, Anchor, Offset) = (true, false, Place.Top, window.Perch ?? default);
            (Width, Height) = (window.size.X, window.size.Y);
        }

        // The page of the card to which it belongs is turned.
        protected override void OnShow() => Show(true);
        protected override void OnHide() => Show(false);

        private void Show(bool isShown)
        {
            if (window.gap == this && window.Up<PopupBase>() is { } popup)
                (window.Active, popup.popuper.fillsScreen) = (isShown, isShown);
        }

        protected override void OnLeave()
        {
            if (window.gap == this) window.Remove();
        }
    }
}
