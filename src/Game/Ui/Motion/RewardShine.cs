namespace Zimoweave;

/// <summary>
/// A light that sweeps over a prize now and then. Add it to the prize: it fills its parent. In a row of prizes, give
/// each one a little more delay than the one before, so that the light runs along the row.
/// </summary>
public sealed class RewardShine : AmbientNode
{
    private const float SweepSeconds = 2, PauseSeconds = 3.6f, BandWidth = .34f, BandSlant = .35f;

    private readonly float radius;

    public RewardShine(float delay = 0, float radius = 24)
    {
        Time = -delay;
        this.radius = radius;
        Size = Length.Fill;
        Touchable = false;
    }

    private float SweepProgress => Time < 0 ? 1 : Time % (SweepSeconds + PauseSeconds) / SweepSeconds;

    protected override void Animate()
    {
        if (SweepProgress < 1.1f) Redraw();  // a little beyond 1, so that the last band is erased
    }

    protected override void Draw(Pen pen)
    {
        if (SweepProgress >= 1) return;
        float w = ActualSize.X, h = ActualSize.Y;
        float x = (SweepProgress * (1 + BandWidth + BandSlant) - BandWidth) * w;
        using var edge = RoundRect(0, 0, w, h, radius);
        foreach (float widthFactor in (float[])[1, .5f])
        {
            float halfWidth = BandWidth * w * widthFactor / 2, middle = x + BandWidth * w / 2;
            float left = middle - halfWidth, right = middle + halfWidth;
            using var band =
                Polygon(1, V(left, 0), V(right, 0), V(right - BandSlant * w, h), V(left - BandSlant * w, h));
            using var visibleBand = band.Within(edge);
            pen.Path(visibleBand, SKColors.White.Fade(.38f));
        }
    }
}
