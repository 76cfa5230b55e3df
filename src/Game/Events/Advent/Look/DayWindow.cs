namespace Zimoweave;

/// <summary>
/// One window of the house: its frame, the light and the gift behind it, and its cover. At rest it is a single image.
/// The parts that can move are only there while the window opens, or waits for the player to open it.
/// </summary>
public sealed class DayWindow : Node
{
    private const float PaintRadius = 190, FullWidth = 170, FullHeight = 190;
    private readonly AdventLook look;
    private readonly Node movingParts, stillImage, light, hintRing;
    private readonly PicturePart glow, flare;
    private readonly Icon gift;
    private readonly WindowCover cover;
    private readonly Label number;
    private readonly Color frame;
    private readonly float tilt;

    public int Day { get; }

    /// <summary>
    /// 0 if the window is shut, 1 if it is open. The values between them are moments of the opening animation.
    /// </summary>
    public float Open { get; set { if (Change(ref field, value)) UpdateParts(); } }

    /// <summary>True if the player can open the window now. It glows then.</summary>
    public bool CanOpen { get; set { if (Change(ref field, value)) UpdateParts(); } }

    public DayWindow(AdventLook look, int day, WindowKind kind, Vector2 position, float tilt)
    {
        this.look = look;
        this.tilt = tilt;
        Day = day;
        Width = FullWidth;
        Height = FullHeight;
        Anchor = Place.TopLeft;
        Pivot = Place.Center;
        Offset = position;
        frame = look.Accents[(day + 2) % look.Accents.Length].Mix(look.Snow, .72f);
        gift = new Icon(look.Gifts[(day - 1) % look.Gifts.Length], 100) { Anchor = Place.Bottom, Offset = V(0, 3) };
        cover = WindowCover.Of(kind, look, day);
        number = new Label($"{day}")
        {
            FontSize = 68, Weight = 800, Colour = Palette.Paper, OutlineColour = new(0xFF3B2A66), OutlineWidth = 9,
            Offset = V(0, kind == WindowKind.Cat ? 38 : 2),
        };
        glow = MakePart(DrawHalo);
        light = MakePart(DrawRoom);
        flare = MakePart(c => c.Beams(default, 188, 13, new Color(0xFFFFEFA8).Fade(.95f)));
        hintRing = MakePart(DrawHintRing, t => new(default, 0, (.72f + .28f * MathF.Sin(t * 2.6f)) * HintOpacity));
        movingParts = new Node
        {
            Width = FullWidth, Height = FullHeight, Rotation = tilt,
            Children =
            [
                glow, MakePart(DrawFrame), light, flare,
                new Node { Width = 116, Height = 132, Clips = true, Children = [gift] }, cover, MakePart(DrawSill),
                hintRing,
            ],
        };
        stillImage = new StillImage(this);
        Children = [stillImage, movingParts, MakePart(DrawShade, Flicker(day, tilt)), number];
        UpdateParts();
    }

    /// <summary>How many seconds the window takes to open. The gift still moves for a second after the cover.</summary>
    private float OpeningSeconds => cover.Duration + 1;

    /// <summary>Plays the opening animation: the cover goes, light pours out, and the gift drops into view.</summary>
    public Tween OpenUp() => Tween(OpeningSeconds, t => Open = t, Ease.Linear);

    /// <summary>The opacity of the ring of light, which fades out when the cover begins to open.</summary>
    private float HintOpacity => Math.Max(0, 1 - Open * OpeningSeconds / .3f);

    private void UpdateParts()
    {
        float time = Open * OpeningSeconds, coverTime = cover.Duration;
        cover.Show(Math.Clamp(time / coverTime, 0, 1));
        glow.Opacity = Math.Clamp((time - coverTime * .32f) / .35f, 0, 1);
        light.Opacity = CanOpen ? 1 : glow.Opacity;
        flare.Opacity = MathF.Sin(MathF.PI * Math.Clamp((time - coverTime * .4f) / 1.2f, 0, 1));
        flare.Rotation = Open * .5f;
        float drop = Math.Clamp((time - coverTime * .7f) / .9f, 0, 1);
        float bounce = MathF.Abs(MathF.Cos(drop * MathF.PI * 2.5f));
        gift.Active = drop > 0;
        gift.Translation = V(0, -150 * bounce * MathF.Pow(1 - drop, 1.3f));
        number.Opacity = Math.Clamp(1 - time / coverTime * 5, 0, 1);
        hintRing.Active = CanOpen && HintOpacity > 0;
        Order = CanOpen ? 1 : 0;
        movingParts.Active = CanOpen || Open is > 0 and < 1;
        stillImage.Active = !movingParts.Active;
    }

    /// <summary>The whole window in a single image, either shut or open. A shut window is darker.</summary>
    private sealed class StillImage : Node
    {
        private readonly DayWindow window;

        public StillImage(DayWindow window)
        {
            this.window = window;
            Width = FullWidth;
            Height = FullHeight;
        }

        protected override void OnShow() => Repaint();
        protected override void Paint(Pen pen)
        {
            var c = new ClayPen(pen, window.look.Light);
            c.Canvas.Translate(FullWidth / 2, FullHeight / 2);
            c.Canvas.RotateRadians(window.tilt);
            if (window.Open == 1) DrawHalo(c);
            window.DrawFrame(c);
            if (window.Open == 1)
            {
                DrawRoom(c);
                c.Icon(window.gift.IconName, 0, 65, 100, shadow: 0);
            }
            window.cover.DrawInto(c);
            if (window.Open == 0) c.Flat(RoundRect(-75, -84, 150, 166, 20), window.look.Light.Shade.Fade(.34f));
            window.DrawSill(c);
        }
    }

    private PicturePart MakePart(Action<ClayPen> draw, Motion? motion = null) =>
        new(FullWidth / 2, FullHeight / 2, look.Light, draw, motion) { OuterRadius = PaintRadius };

    /// <summary>
    /// Darkens the light now and then, as if somebody walked past the lamp. Each window does so at times of its own.
    /// </summary>
    private Motion Flicker(int day, float tilt) => t =>
    {
        const float seconds = .9f;
        float interval = 5 + day * 7 % 11 * .7f, time = (t + day * 1.3f) % interval;
        bool isDark = Open >= 1 && time <= seconds;
        float darkness = isDark ? MathF.Abs(MathF.Sin(time * MathF.PI / seconds * 3)) * (1 - time) : 0;
        return new(default, tilt, darkness);
    };

    private static void DrawShade(ClayPen c) =>
        c.Flat(RoundRect(-58, -66, 116, 126, 7), new Color(0xFF8A3A3A).Fade(.4f));

    /// <summary>
    /// Draws a ring of light around a window that can be opened. It lies on top, but covers nothing of the window.
    /// </summary>
    private static void DrawHintRing(ClayPen c)
    {
        var frame = RoundRect(-79, -98, 158, 188, 22);
        var innerGlow = RoundRect(-108, -126, 216, 244, 50);
        var outerGlow = RoundRect(-140, -156, 280, 304, 90);
        c.Blur(outerGlow.Without(frame), 24, new Color(0xFFFF9A2E).Fade(.95f));
        c.Blur(innerGlow.Without(frame), 11, new Color(0xFFFFC44D).Fade(.95f));
        c.Line(frame, 10, new(0xFFFFCB45));
        c.Line(frame, 4, new(0xFFFFF6C0));
    }

    private static void DrawHalo(ClayPen c)
    {
        c.Blur(RoundRect(-106, -116, 212, 232, 60), 26, new Color(0xFFFF9E3D).Fade(.56f));
        c.Blur(RoundRect(-88, -96, 176, 194, 44), 9, new Color(0xFFFFDC7A).Fade(.62f));
    }

    private void DrawFrame(ClayPen c)
    {
        c.Blur(RoundRect(-74, -78, 154, 172, 20), 8, look.Light.Shade.Fade(.5f));
        c.Shape(RoundRect(-75, -84, 150, 166, 20), frame, 9);
        var pane = RoundRect(-58, -66, 116, 132, 7);
        c.Gradient(pane, new(0xFF3A3A86), new(0xFF25235E));
        c.DrawInside(pane, () =>
        {
            c.Line(V(-60, 40), V(40, -70), 18, SKColors.White.Fade(.10f));
            c.Line(V(0, -66), V(0, 66), 7, frame.Darker());
            c.Line(V(-58, -16), V(58, -16), 7, frame.Darker());
        });
    }

    /// <summary>Draws what is seen behind an open window: a small room with a lamp somewhere above.</summary>
    private static void DrawRoom(ClayPen c)
    {
        var pane = RoundRect(-58, -66, 116, 132, 7);
        c.Gradient(pane, new(0xFFFFE08C), new(0xFFFFC25A), new(0xFFF38B3C));
        c.DrawInside(pane, () =>
        {
            c.Blur(Oval(0, 10, 46, 46), 17, new Color(0xFFFFF9D8).Fade(.8f));
            c.Blur(Oval(0, 66, 60, 13), 6, new Color(0xFFB4552A).Fade(.55f));
        });
    }

    private void DrawSill(ClayPen c)
    {
        c.Shape(RoundRect(-84, 68, 168, 19, 7), frame.Mix(frame.Darker(), .4f), 6);
        var snowOnSill = Union([RoundRect(-80, 60, 160, 13, 6), Oval(-44, 62, 30, 9), Oval(34, 61, 38, 10),
            RoundRect(-58, 62, 20, 24, 9)]);
        var snowOnTop = Union([RoundRect(-76, -92, 152, 13, 6), Oval(-20, -92, 44, 9), Oval(44, -91, 28, 7)]);
        c.Shape(snowOnSill, look.Snow, 5, .9f, .3f);
        c.Shape(snowOnTop, look.Snow, 5, .9f, .3f);
    }
}
