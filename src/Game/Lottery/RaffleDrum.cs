/*
 * Shows cards that tumble in a glass ball on a stand, with a crank at its side. Update moves the
 * cards and the crank from one clock, time, which runs faster while Spin raises speed. The
 * constructor layers the nodes, and Glass and Handle paint the parts that don't depend on the
 * clock. They share Hub and DrumRadius, so the drawing and the cards' paths change together.
 */
namespace Zimoweave;

/// <summary>The raffle's glass drum. It holds pictures that the player knows.</summary>
public sealed class RaffleDrum : Node
{
    /// <summary>
    /// The start popup also uses this as the height of its window and to find the centre of the
    /// drawn picture.
    /// </summary>
    public const float FullHeight = 640;
    private const float DrumRadius = 196;
    /// <summary>The centre of the drum.</summary>
    public static readonly Vector2 Hub = V(PictureWindow.StandardWidth / 2, 300);
    private static readonly Color gold = new(0xFFFFC544), standColour = new(0xFF7B4FD0);

    private readonly RafflePicture[] cards;
    private readonly Node handle;
    private float time, speed = 1;

    public RaffleDrum(IEnumerable<LevelModel> pictures)
    {
        Width = PictureWindow.StandardWidth;
        Height = FullHeight;
        Touchable = false;
        cards = [.. pictures.Select(picture => new RafflePicture(picture, 116)
        {
            Anchor = Place.TopLeft, Pivot = Place.Center, Offset = Hub,
        })];
        // The order matters: the cards lie between the two halves of the glass. The handle turns
        // about (25, 18) in its own 50 by 150 box, which sits on the end of the axle.
        Children =
        [
            new Glass(isFront: false), .. cards, new Glass(isFront: true),
            handle = new Handle
            {
                Anchor = Place.TopLeft, Pivot = new(.5f, .12f), Origin = new(.5f, .12f),
                Offset = Hub + V(DrumRadius + 52, 0),
            },
        ];
    }

    /// <summary>Spins the drum fast, until it slows down again.</summary>
    public Tween Spin() => Tween(1.2f, t => speed = 1 + 6 * (1 - t), Ease.Out);

    /// <summary>
    /// Spin ends with 1 + 6 * 0, which is exactly 1, so the comparison holds again after each spin.
    /// </summary>
    protected override bool IsAmbient => speed == 1;
    protected override void Update(float delta)
    {
        // Adding up scaled steps keeps the movement smooth when speed changes; multiplying the
        // whole time by speed would make the cards jump.
        time += delta * speed;
        handle.Rotation = time * 1.3f;
        foreach (var (i, card) in cards.Index())
        {
            // The cards rise along the glass, and fall down through the middle.
            float progress = (time * .16f + i / (float)cards.Length) % 1;
            // Spreads the cards over three ovals, with scales .42, .64 and .86. The widest reaches
            // 131 units from the centre, which leaves room for half a card, 58, within the radius
            // of 196.
            float scale = .42f + .22f * (i % 3);
            card.Translation = V(0, 20)
                + OvalPoint(progress, scale * (DrumRadius - 44), .86f * scale * (DrumRadius - 44));
            // One whole turn for each round, so nothing jumps when progress falls back to 0.
            // Neighbours turn in opposite directions, and i gives each a different tilt.
            card.Rotation = progress * MathF.Tau * (i % 2 == 0 ? 1 : -1) + i;
        }
    }

    /// <summary>The back or the front of the drum. The cards tumble between them.</summary>
    private sealed class Glass(bool isFront) : ClayPicture
    {
        protected override object? PaintKey => isFront;
        protected override void Paint(ClayPen clay)
        {
            if (isFront) DrawFront(clay);
            else DrawBack(clay);
        }

        private static void DrawBack(ClayPen clay)
        {
            // The right end must match the handle's offset in the constructor.
            Vector2 axleStart = V(Hub.X - DrumRadius - 40, Hub.Y), axleEnd = V(Hub.X + DrumRadius + 52, Hub.Y);
            clay.Blur(Oval(Hub.X, FullHeight - 60, 270, 26), 14, Light.Noon.Shade.Fade(.4f));  // the shadow
            clay.Line(axleStart, axleEnd, 26, gold.Darker());
            clay.Flat(Disc(Hub, DrumRadius), new Color(0xB8E4F0FF));
        }

        /// <summary>Draws the rim and the reflections of the glass, and the stand with a post on each side.</summary>
        private static void DrawFront(ClayPen clay)
        {
            using var ball = Disc(Hub, DrumRadius);
            // Cutting out a smaller disc that is moved up and left leaves a crescent of shade,
            // about 38 units wide at the lower right and gone at the upper left.
            clay.DrawInside(ball, () => clay.Blur(ball.Thickened(6).Without(Disc(Hub - V(14, 20), DrumRadius - 14)), 16,
                new Color(0x904A55C8)));
            using var rim = Disc(Hub, DrumRadius + 13).Without(Disc(Hub, DrumRadius - 7));
            clay.Shape(rim, gold, 9);
            clay.Line(Arc(Hub + V(-140, -62), Hub + V(-104, -128), Hub + V(-34, -146)), 22, new Color(0xC8FFFFFF));
            clay.Dot(Hub + V(8, -150), 11, new Color(0xC8FFFFFF));
            foreach (int side in (int[])[-1, 1])
            {
                float x = Hub.X + side * (DrumRadius + 26);
                clay.Shape(Polygon(12, V(x - 19, Hub.Y - 16), V(x + 19, Hub.Y - 16), V(x + 40, FullHeight - 66),
                    V(x - 40, FullHeight - 66)), standColour, 12);
                clay.Shape(Disc(V(x, Hub.Y), 31), gold, 9);
            }
            // Painted after the posts to cover their lower ends: it spans y from 548 to 592, and
            // they stop at 574.
            clay.Shape(RoundRect(Hub.X - DrumRadius - 92, FullHeight - 92, 2 * DrumRadius + 184, 44, 20),
                standColour.Lighter(), 12);
        }
    }

    /// <summary>The crank at the right end of the axle.</summary>
    private sealed class Handle : ClayPicture
    {
        public Handle()
        {
            Width = 50;
            Height = 150;
            Touchable = false;
        }

        protected override void Paint(ClayPen clay)
        {
            clay.Shape(RoundRect(15, 0, 20, 116, 10), gold, 6);
            clay.Shape(RoundRect(3, 100, 44, 44, 22), Palette.Coral, 9);
        }
    }
}
