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
    private readonly record struct Thing(float X, float Y, float Near, float Phase);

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
        using var veil = new SKPaint();
        for (int i = 0; i < things.Length; i++)
        {
            var (at, turn, flat, seen) = GetPose(things[i]);
            float half = flock.size * things[i].Near / 2;
            veil.Color = SKColors.White.Fade(seen);
            canvas.Save();
            canvas.Translate(at.X, at.Y);
            canvas.RotateRadians(turn);
            canvas.Scale(flat, 1);
            var room = new Rect(-half, -half, half, half);
            pen.ReportArea(room);
            canvas.DrawImage(images[i % images.Length], room, sampling, veil);
            canvas.Restore();
        }
    }

    /// <summary>
    /// Returns where a thing is, how far it is turned, how wide it looks from this side, and its opacity.
    /// </summary>
    private (Vector2 At, float Turn, float Flat, float Seen) GetPose(Thing thing)
    {
        float own = thing.Phase * MathF.Tau, t = Time * (.7f + .6f * thing.Phase) + own;
        float way = Time * flock.speed * thing.Near;
        float aside = thing.X * (ActualSize.X + 2 * EdgeMargin) - EdgeMargin + flock.sway * MathF.Sin(t);
        float down = WrapAround(thing.Y, way, ActualSize.Y);
        return flock.way switch
        {
            Way.Fall => (V(aside, down), .3f * MathF.Sin(t * .8f), 1, 1),
            Way.Tumble => (V(aside, down + .3f * flock.sway * MathF.Cos(2 * t)), own + .9f * MathF.Sin(t) + t * .4f,
                TurnedWidth(MathF.Cos(t * 1.7f)), 1),
            Way.Rise => (V(aside, ActualSize.Y - down), .09f * MathF.Cos(t), 1, 1),
            Way.Hover => (
                V(aside + 30 * MathF.Sin(t * 1.7f), thing.Y * ActualSize.Y + flock.sway * MathF.Cos(t * .73f)),
                0, 1, .5f + .5f * MathF.Sin(t * 2.1f)),
            _ => (V(WrapAround(thing.X, way, ActualSize.X), thing.Y * ActualSize.Y * .8f + flock.sway * MathF.Sin(t)),
                .12f * MathF.Cos(t), TurnedWidth(MathF.Cos(t * 9)), 1),
        };
    }

    private static float WrapAround(float start, float way, float extent) =>
        (start + way / (extent + 2 * EdgeMargin)) % 1 * (extent + 2 * EdgeMargin) - EdgeMargin;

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
