namespace Zimoweave;

/// <summary>Dims the screen around some bright spots, and takes a tap anywhere.</summary>
public sealed class SpotlightImage : ZimoButton
{
    private const int MaxExtraSpotlights = 15;
    private const float Dark = .62f;
    private static readonly Color night = new(0xFF16294A);

    /// <summary>For corners: the light is round, larger than its thing, and fades into the dark.</summary>
    public const float Soft = -1;
    /// <summary>So far it reaches beyond a thing's edges, in parts of it.</summary>
    private const float Reach = .3f;

    private (Rect Area, float Corner)[] main = [], extra = [];
    private float dim;

    /// <summary>Also when nothing stands out.</summary>
    public bool StaysDark { get; init; }
    /// <summary>What lies in the light can be touched.</summary>
    public bool LetsThrough { get; init; }

    public SpotlightImage() => (Width, Height, soundOnClick) = (Length.Fill, Length.Fill, AudioType.None);

    /// <summary>The main spot. One without a size is none.</summary>
    public void SetSpotlight(Rect area, float corners)
    {
        main = area.Width > 0 ? [(area, corners)] : [];
        Redraw();
    }

    public void SetExtraSpotlights(IEnumerable<(Rect Area, float Corner)> extraSpots)
    {
        extra = [.. extraSpots.Take(MaxExtraSpotlights)];
        Redraw();
    }

    protected override void OnShow() => Tween(.3f, t => { dim = t * Dark; Redraw(); });

    protected override void Draw(Pen pen)
    {
        if (main.Length + extra.Length == 0 && !StaysDark) return;
        using var bright = Outlines.Union(main.Concat(extra).Select(spot =>
            Outlines.Build(path =>
            {
                if (spot.Corner == Soft) path.AddOval(Round(spot.Area));
                else path.AddRoundRect(spot.Area, spot.Corner, spot.Corner);
            })));
        using var dark = Outlines.Build(path =>
        {
            path.FillType = SKPathFillType.EvenOdd;
            path.AddRect(new Rect(0, 0, Extent.X, Extent.Y));
            path.AddPath(bright);
        });
        pen.Path(dark, night.Fade(dim));
        foreach (var (area, _) in main.Concat(extra).Where(spot => spot.Corner == Soft)) FadeOut(pen, Round(area));
    }

    private static Rect Round(Rect area) => Rect.Inflate(area, area.Width * Reach, area.Height * Reach);

    private void FadeOut(Pen pen, Rect light)
    {
        float radius = light.Width / 2;
        using var shader = SKShader.CreateRadialGradient(new(0, 0), radius,
            [night.Fade(0), night.Fade(dim * .25f), night.Fade(dim)], [.55f, .8f, 1], SKShaderTileMode.Clamp);
        using var fading = new SKPaint { Shader = shader, IsAntialias = true };
        var canvas = pen.Canvas;
        canvas.Save();
        canvas.Translate(light.MidX, light.MidY);
        canvas.Scale(1, light.Height / light.Width);
        canvas.DrawCircle(0, 0, radius, fading);
        canvas.Restore();
    }

    protected override bool Covers(Vector2 p) =>
        base.Covers(p) && !(LetsThrough && main.Any(spot => spot.Area.Contains(p.X, p.Y)));

    /// <summary>It is as large as the screen: unlike other buttons it doesn't shrink under the finger.</summary>
    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == Phase.Release && Interactable) OnTap?.Invoke();
        return true;
    }

    protected override void ShowInteractable() { }
}
