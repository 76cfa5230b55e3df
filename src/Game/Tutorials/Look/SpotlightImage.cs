namespace Zimoweave;

/// <summary>Darkens the screen round some bright spots. It is a button that can be tapped anywhere.</summary>
public sealed class SpotlightImage : ZimoButton
{
    private const int MaxExtraSpotlights = 15;
    private const float DarkOpacity = .62f;
    private const float BrightenTime = .2f;

    /// <summary>
    /// A value for a spot's corners. It makes the light round and larger than its thing, and lets it fade into the
    /// dark.
    /// </summary>
    public const float Soft = -1;
    /// <summary>How far soft light reaches beyond the edges of its thing, as a share of the thing's width.</summary>
    private const float SoftReach = .3f;

    /// <summary>The bright spots. The first array holds the main spot, or nothing.</summary>
    private (Rect Area, float Corner)[] mainSpots = [], otherSpots = [];
    /// <summary>The opacity of the dark, which grows when it appears.</summary>
    private float darkness;

    /// <summary>True if the screen is dark even without a bright spot.</summary>
    public bool StaysDark { get; init; }
    /// <summary>True if the thing in the main spot can be touched.</summary>
    public bool LetsTouchesThrough { get; init; }
    /// <summary>A button beneath that can still be touched, or null.</summary>
    public Node? FreeButton { get; init; }

    public SpotlightImage()
    {
        Size = Length.Fill;
        soundOnClick = AudioType.None;
    }

    private bool IsBright => mainSpots.Length + otherSpots.Length == 0 && !StaysDark;

    /// <summary>Sets the main spot. An area without a size removes it.</summary>
    public void SetSpotlight(Rect area, float corners)
    {
        if (IsBright) FadeToDark();
        mainSpots = area.Width > 0 ? [(area, corners)] : [];
        Redraw();
    }

    public void SetExtraSpotlights(IEnumerable<(Rect Area, float Corner)> extraSpots)
    {
        otherSpots = [.. extraSpots.Take(MaxExtraSpotlights)];
        Redraw();
    }

    /// <summary>Shows the dark, even if it is just fading out.</summary>
    public void Darken() => FadeActive(true, seconds: 0);

    /// <summary>Lets the dark fade out, with the spots that were lit last.</summary>
    public void Brighten(float after = 0) => FadeActive(false, BrightenTime, after);

    protected override void OnShow() => FadeToDark();

    private void FadeToDark() => Tween(.3f, t =>
    {
        darkness = t * DarkOpacity;
        Redraw();
    });

    protected override void Draw(Pen pen)
    {
        if (IsBright) return;
        var allSpots = mainSpots.Concat(otherSpots).ToArray();
        var softSpots = Array.FindAll(allSpots, spot => spot.Corner == Soft);
        var sharpSpots = Array.FindAll(allSpots, spot => spot.Corner != Soft);
        using var bright = Outlines.Union(sharpSpots.Select(spot =>
            Outlines.Build(path => path.AddRoundRect(spot.Area, spot.Corner, spot.Corner))));
        using var dark = Outlines.Build(path =>
        {
            path.FillType = SKPathFillType.EvenOdd;
            path.AddRect(new Rect(0, 0, ActualSize.X, ActualSize.Y));
            path.AddPath(bright);
        });
        if (softSpots.Length > 0) pen.Canvas.SaveLayer();
        pen.Path(dark, new Color(0xFF16294A).Fade(darkness));
        foreach (var (area, _) in softSpots) CutOut(pen.Canvas, area);
        if (softSpots.Length > 0) pen.Canvas.Restore();
    }

    /// <summary>Cuts a soft light out of the dark.</summary>
    private static void CutOut(SKCanvas canvas, Rect area)
    {
        float radius = area.Width * (.5f + SoftReach);
        using var shader = SKShader.CreateRadialGradient(new(0, 0), radius,
            [Palette.Paper, Palette.Paper.Fade(.75f), Palette.Paper.Fade(0)], [.55f, .8f, 1], SKShaderTileMode.Clamp);
        using var light = new SKPaint { Shader = shader, BlendMode = SKBlendMode.DstOut };
        canvas.Save();
        canvas.Translate(area.MidX, area.MidY);
        canvas.Scale(1, area.Height / area.Width);
        canvas.DrawCircle(0, 0, radius, light);
        canvas.Restore();
    }

    protected override bool Covers(Vector2 p)
    {
        if (LetsTouchesThrough && mainSpots.Any(spot => spot.Area.Contains(p.X, p.Y))) return false;
        var position = ToScreen(p);
        return base.Covers(p) && FreeButton?.Bounds.Contains(position.X, position.Y) != true;
    }

    /// <summary>
    /// Handles a tap. Unlike other buttons, this one doesn't shrink under the finger, because it is as large as the
    /// screen.
    /// </summary>
    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == TouchPhase.Release && IsEnabled) OnTap?.Invoke();
        return true;
    }

    protected override bool IsClickable => false;
    protected override void ShowEnabled() { }

    /// <summary>
    /// The dark that a tutorial leaves behind when it ends. It fades out, so that the screen doesn't turn bright within
    /// a frame. The player can already touch everything.
    /// </summary>
    public sealed class FadingDark : Node
    {
        private readonly SpotlightImage light;

        public FadingDark(SpotlightImage light)
        {
            this.light = light;
            Size = Length.Fill;
            IgnoresLayout = true;
        }

        protected override void OnShow() => FadeAway(BrightenTime);
        protected override void Draw(Pen pen) => light.Draw(pen);
    }
}
