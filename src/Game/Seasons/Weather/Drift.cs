using static Zimoweave.Outlines;

namespace Zimoweave;

public enum Way { Fall, Tumble, Rise, Hover, Fly, Burst }

/// <summary>Many things of one kind that move through the air.</summary>
/// <param name="look">A name in <see cref="Floating"/>, or the name of an icon.</param>
/// <param name="colours">The colours that the things have in turn; white by default.</param>
/// <param name="speed">In units per second, for the nearest things. Those further away are smaller and slower.</param>
public sealed record Flock(string look, Way way, int count, float size, float speed, float sway, string? colours = null)
{
    public readonly Color[] Colours = [.. (colours ?? "#FFFFFF").Split(' ').Select(Color.Parse)];
}

/// <summary>
/// Draws the things of a <see cref="Flock"/>. Each look is painted once, on another thread; a frame only draws these
/// small images at their new places.
/// </summary>
public sealed class Drift : AmbientNode
{
    private readonly record struct Thing(float X, float Y, float Nearness, float Phase);

    /// <summary>How far outside the edge things appear and disappear.</summary>
    private const float EdgeMargin = 120;
    /// <summary>
    /// Without mipmaps: few things are drawn at less than half their size, so mipmaps would only cost time.
    /// </summary>
    private static readonly SKSamplingOptions sampling = new(SKFilterMode.Linear);
    private readonly Flock flock;
    private readonly Thing[] things;
    private Task<SKImage[]>? imagesTask;
    private float scale;

    public Drift(Flock flock)
    {
        this.flock = flock;
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
        var random = new Random(flock.count + (int)flock.size);
        things = [.. Enumerable.Range(0, flock.count).Select(i => new Thing(random.NextSingle(),
            (i + random.NextSingle()) / flock.count, .5f + .5f * random.NextSingle(), random.NextSingle()))];
    }

    protected override void Animate() => Redraw();

    protected override void Draw(Pen pen)
    {
        if (imagesTask == null || scale != pen.Scale)
        {
            scale = pen.Scale;
            imagesTask = App.Current.RunInBackground(() => flock.Colours.Select(PaintImage).ToArray());
        }
        if (!imagesTask.IsCompletedSuccessfully) return;
        var images = imagesTask.Result;
        var canvas = pen.SparseCanvas;
        using var paint = new SKPaint();
        for (int i = 0; i < things.Length; i++)
        {
            var (position, angle, widthScale, opacity) = GetPose(things[i]);
            float halfSize = flock.size * things[i].Nearness / 2;
            paint.Color = SKColors.White.Fade(opacity);
            canvas.Save();
            canvas.Translate(position.X, position.Y);
            canvas.RotateRadians(angle);
            canvas.Scale(widthScale, 1);
            var area = new Rect(-halfSize, -halfSize, halfSize, halfSize);
            pen.ReportArea(area);
            canvas.DrawImage(images[i % images.Length], area, sampling, paint);
            canvas.Restore();
        }
    }

    /// <summary>
    /// Returns where a thing is, how far it is turned, how wide it looks from this side, and its opacity.
    /// </summary>
    private (Vector2 Position, float Angle, float WidthScale, float Opacity) GetPose(Thing thing)
    {
        float startAngle = thing.Phase * MathF.Tau, t = Time * (.7f + .6f * thing.Phase) + startAngle;
        float distance = Time * flock.speed * thing.Nearness;
        float x = thing.X * (ActualSize.X + 2 * EdgeMargin) - EdgeMargin + flock.sway * MathF.Sin(t);
        float y = WrapAround(thing.Y, distance, ActualSize.Y);
        return flock.way switch
        {
            Way.Fall => (V(x, y), .3f * MathF.Sin(t * .8f), 1, 1),
            Way.Tumble => (V(x, y + .3f * flock.sway * MathF.Cos(2 * t)), startAngle + .9f * MathF.Sin(t) + t * .4f,
                TurnedWidth(MathF.Cos(t * 1.7f)), 1),
            Way.Rise => (V(x, ActualSize.Y - y), .09f * MathF.Cos(t), 1, 1),
            Way.Hover => (
                V(x + 30 * MathF.Sin(t * 1.7f), thing.Y * ActualSize.Y + flock.sway * MathF.Cos(t * .73f)),
                0, 1, .5f + .5f * MathF.Sin(t * 2.1f)),
            _ => (
                V(WrapAround(thing.X, distance, ActualSize.X), thing.Y * ActualSize.Y * .8f + flock.sway * MathF.Sin(t)),
                .12f * MathF.Cos(t), TurnedWidth(MathF.Cos(t * 9)), 1),
        };
    }

    private static float WrapAround(float start, float distance, float extent) =>
        (start + distance / (extent + 2 * EdgeMargin)) % 1 * (extent + 2 * EdgeMargin) - EdgeMargin;

    /// <summary>
    /// Returns how wide a turning thing looks. That is never quite 0, because the thing would disappear for a moment.
    /// </summary>
    private static float TurnedWidth(float cos) => MathF.CopySign(.3f + .7f * MathF.Abs(cos), cos);

    private SKImage PaintImage(Color colour)
    {
        int pixels = Math.Max(8, (int)MathF.Ceiling(flock.size * scale));
        using var surface = SKSurface.Create(new SKImageInfo(pixels, pixels, SKColorType.Bgra8888));
        surface.Canvas.Scale(pixels / 100f);
        surface.Canvas.Translate(50, 50);
        Floating.Paint(new ClayPen(surface.Canvas, Light.Noon), flock.look, colour);
        return surface.Snapshot();
    }
}
