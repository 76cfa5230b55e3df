namespace Zimoweave;

/// <summary>
/// A face in a frame that looks like a large cell of a board. The player's own frame is blue; the colour of other
/// players depends on their avatar.
/// </summary>
public sealed class Portrait : ClayPicture, IFigure
{
    /// <summary>The face to give for Zimo, for whom there is no icon.</summary>
    public const string Zimo = "Zimo";

    public static readonly Color OwnColour = DuelSide.Mine.Colour();
    private static readonly Color[] avatarColours =
        [new(0xFFFF9340), Palette.Grape, Palette.Leaf, Palette.Coral, new(0xFF2FB5C8), new(0xFFF07AB6)];

    private readonly string? face;
    private readonly Color frame;

    /// <param name="face">The name of an icon. Empty: a silhouette, for a free place; null: only the frame, for the
    /// caller to fill.</param>
    public Portrait(string? face, Color frame, float size)
    {
        this.face = face;
        this.frame = frame;
        Size = size;
        Touchable = false;
    }

    /// <param name="avatar">The number of the avatar; 0: a silhouette, for a free place.</param>
    public Portrait(int avatar, Color frame, float size)
        : this(avatar > 0 ? GameConstants.GetAvatarIcon(avatar) : "", frame, size) { }

    public Portrait(Standing standing, float size, bool crowned = false, Color? frame = null)
        : this(standing.IsFree ? 0 : standing.Avatar, frame ?? FrameColourOf(standing), size)
    {
        if (crowned)
            Add(new Icon("crown", size * .6f)
            {
                IgnoresLayout = true, Anchor = Place.Top, Pivot = Place.Center, Rotation = .3f,
                Offset = new(size * .26f, size * .02f),
            });
    }

    /// <summary>Returns the colour of an avatar's frame, and of everything that the figure wears.</summary>
    public static Color ColourOf(int avatar) => avatarColours[Math.Abs(avatar) % avatarColours.Length];

    private static Color FrameColourOf(Standing standing)
    {
        if (standing.IsMe) return OwnColour;
        return standing.IsFree ? Palette.Grey : ColourOf(standing.Avatar);
    }

    /// <summary>True for a player who is out: the portrait is pale and crossed out.</summary>
    public bool IsBeaten { get; init; }

    protected override object? PaintKey => (face, frame, IsBeaten);
    protected override void Paint(ClayPen c) => c.DrawAt(ActualSize.X / 2, ActualSize.Y / 2, ActualSize.X, () =>
    {
        if (!IsBeaten)
        {
            Draw(c);
            return;
        }
        using var pale = SKColorFilter.CreateColorMatrix(
            [.4f, .45f, .2f, 0, .06f, .38f, .45f, .2f, 0, .06f, .42f, .47f, .3f, 0, .1f, 0, 0, 0, 1, 0]);
        using var layer = new SKPaint { ColorFilter = pale };
        c.Canvas.SaveLayer(layer);
        Draw(c);
        c.Canvas.Restore();
        var bar = RoundRect(26, 0, 14, 60, 7);
        var cross = Union([bar.Turned(.78f), bar.Turned(-.78f)]);
        c.Line(cross, 9, SKColors.White);
        c.Shape(cross, Palette.Coral, 5, .8f);
    });

    /// <summary>Draws the portrait 100 units wide, around (0, 0).</summary>
    private void Draw(ClayPen c)
    {
        // A transparent margin in the image keeps the edges smooth when a figure tilts its head.
        c.Flat(RoundRect(-52, -52, 104, 104), SKColors.Transparent);
        c.Flat(RoundRect(-50, -43, 100, 93, 31), frame.Darker().Mix(Light.Noon.Shade, .3f));
        c.Shape(RoundRect(-50, -50, 100, 94, 31), frame, 8, .95f, .3f);
        var inner = RoundRect(-39.5f, -40, 79, 74, 22);
        c.Flat(inner.Moved(0, 2), SKColors.White.Fade(.5f));
        c.Gradient(inner, frame.Mix(SKColors.White, .62f), frame.Mix(SKColors.White, .9f));
        c.DrawInside(inner, () =>
        {
            c.Line(inner.Moved(1, 3), 7, frame.Darker().Fade(.28f));  // the frame's shadow
            if (face == Zimo) c.Zimo(0, 44, 104, ZimoPose.Stand);
            else if (face == "") DrawNobody(c, frame.Mix(SKColors.White, .35f));
            else if (face != null) c.Icon(face, 0, 30, 62, shadow: 36);
        });
    }

    private static void DrawNobody(ClayPen c, Color pale)
    {
        c.Shape(Oval(0, 40, 31, 24), pale, 5);
        c.Shape(Disc(V(0, -6), 19), pale, 5);
    }
}
