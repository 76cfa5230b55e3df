namespace Zimoweave;

// On a wide screen nobody looks through a window: the scene is as large as the screen, and the card stands beside what
// the window would show. In half a screen it may lie beside the words. Its card says which (Card.Picture.cs).
public partial class PictureWindow
{
    /// <summary>At most so much larger is what the window shows; so much of the free part stays around it.</summary>
    private const float Larger = 2.35f, Air = 60;
    /// <summary>Everything lies on whole pixels: it reaches a little beyond the screen's edges.</summary>
    private const float Over = 4, Far = 1e4f;
    /// <summary>So wide that its ground is painted as for a wide screen: it looks well at any height.</summary>
    internal const float Page = Wide + 40;

    /// <summary>Where the window would be: what breaks out of it lies there.</summary>
    private readonly Node front;
    private Card? card;
    /// <summary>Keeps its place in the card while it fills the screen.</summary>
    private Gap? gap;

    public PicturePlace Lies { get; private set; }
    /// <summary>It isn't above the words, and so it is higher than it was made.</summary>
    public bool IsAside => Lies != PicturePlace.InCard;
    /// <summary>The page of the card to which it belongs is seen.</summary>
    internal bool MayFillScreen => !StaysSmall && (gap ?? (Node)this).Shown;

    protected override void OnEnter() => (card = Up<Card>())?.Hang(this);
    protected override void OnLeave() => card?.TakeDown(this);

    /// <summary>A ground so wide isn't above the words: it is more than rounded to whole pixels.</summary>
    public static bool LiesAside(float width) => width > Wide + 30;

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

    internal void LieInCard()
    {
        if (gap != null)
        {
            var home = gap;
            gap = null;
            MoveTo(home.Parent!, home.Parent!.Children.ToList().IndexOf(home));
            if (Perch != null) MoveFront(this);
            home.Remove();
        }
        (Lies, frame.Active, Solid, things.Solid) = (PicturePlace.InCard, true, false, false);
        (Loose, Touchable, Opacity) = (OnlyAside, !OnlyAside, OnlyAside ? 0 : 1);
        Anchor = Origin = Place.Center;
        (Offset, Shift, Scale, StandsScaled) = (default, default, 1, false);
        (Width, Height, Sight) = (Made.X, Made.Y, Wide);
        (things.Width, things.Height) = (Length.Fill, Length.Fill);
        things.Offset = front.Offset = default;
        Enlarge(1);
    }

    // ---- beside the words

    /// <param name="at">Its upper left corner.</param>
    internal void LieBesideWords(Vector2 at, float width)
    {
        (Lies, Loose, Touchable, Opacity) = (PicturePlace.BesideWords, true, true, 1);
        Anchor = Origin = Place.TopLeft;
        (Offset, Scale, StandsScaled) = (at, width / Page, true);
        (Width, Sight) = (Page, Page);
        Spread();
    }

    internal void BeAsHighAs(float words)
    {
        Height = words / Scale;
        Enlarge(MathF.Min(Grows, Height.Value / Made.Y));
    }

    // ---- all over the screen

    internal void FillScreen(PopupBase popup)
    {
        gap = Parent!.Add(new Gap(this), Parent.Children.ToList().IndexOf(this));
        MoveTo(popup, 0);
        // Without a cross a tap on the ground is one beside the card; else whoever misses a thing on it closes nothing.
        (frame.Active, Solid, things.Solid) = (false, popup.closeButton != null, true);
        (Lies, Touchable, Opacity) = (PicturePlace.OnScreen, true, 1);
        Spread();
        if (Perch != null) MoveFront(gap);
    }

    /// <summary>
    /// So large, and with so much of it in sight, stands a place that is seen behind many cards: it stays where it is
    /// when one of them follows another.
    /// </summary>
    internal static (float Scale, float Sight) ForAnyCard(float screen)
    {
        float free = screen - Card.MostTaken, scale = MathF.Min(Larger, free / (Wide + Air));
        return (scale, free / scale);
    }

    /// <param name="taken">By the card, at the right.</param>
    internal void LeaveRoom(Vector2 screen, float taken)
    {
        float scale = MathF.Min(Larger, MathF.Min((screen.X - taken) / (Made.X + Air), screen.Y / Made.Y));
        Sight = (screen.X - taken) / scale;
        (Width, Height) = ((screen.X + taken + 2 * Over) / scale, (screen.Y + 2 * Over) / scale);
        Anchor = Origin = Place.TopRight;               // of that corner the scale moves nothing
        Offset = new(Over, -Over);
        (Shift, Scale, StandsScaled) = (default, scale, true);
    }

    /// <summary>Its ground goes on around what it shows.</summary>
    private void Spread()
    {
        (things.Width, things.Height) = (Made.X, Made.Y);
        things.Anchor = front.Anchor = Keeps;
        things.Offset = front.Offset = new(0, -Covered);
        Enlarge(Grows);
    }

    private void Enlarge(float scale)
    {
        foreach (var node in new[] { things, front })
            (node.Scale, node.Origin, node.StandsScaled) = (scale, Keeps, true);
    }

    private void MoveFront(Node to)
    {
        front.MoveTo(to);
        (front.Shift, front.Scale) = (default, 1);
    }

    /// <summary>When it goes, for whatever reason, the window has no card to return to.</summary>
    private sealed class Gap : Node
    {
        private readonly PictureWindow window;

        public Gap(PictureWindow window)
        {
            this.window = window;
            (Loose, Touchable, Anchor, Offset) = (true, false, Place.Top, window.Perch ?? default);
            (Width, Height) = (window.Made.X, window.Made.Y);
        }

        protected override void OnLeave()
        {
            if (window.gap == this) window.Remove();
        }
    }
}
