namespace Zimoweave;

/// <summary>
/// Draws the things of a <see cref="WeatherEffect"/>. Their images, one for each colour, are painted once on another
/// thread; a frame only draws them at their new places.
/// </summary>
public sealed class WeatherEffectView : AmbientNode
{
    /// <summary>One of the things. X and Y say where it starts, as shares of the screen.</summary>
    /// <param name="Nearness">Its size, from .5 far away to 1 close by.</param>
    /// <param name="Phase">From 0 to 1, different for each thing, so that they don't move in step.</param>
    private readonly record struct Thing(float X, float Y, float Nearness, float Phase);

    /// <param name="WidthScale">How wide the thing looks from this side; less than 0 if its back is seen.</param>
    private readonly record struct ThingPose(Vector2 Position, float Angle, float WidthScale = 1, float Opacity = 1);

    /// <summary>How far outside the edge things appear and disappear.</summary>
    private const float EdgeMargin = 120;
    /// <summary>
    /// Without mipmaps: few things are drawn at less than half their size, so mipmaps would only cost time.
    /// </summary>
    private static readonly SKSamplingOptions sampling = new(SKFilterMode.Linear);
    private readonly WeatherEffect effect;
    private readonly Thing[] things;
    private Task<SKImage[]>? imagesTask;
    private float scale;

    public WeatherEffectView(WeatherEffect effect)
    {
        this.effect = effect;
        Size = Length.Fill;
        Touchable = false;
        var random = new Random(effect.count + (int)effect.size);
        things = [.. Enumerable.Range(0, effect.count).Select(i => new Thing(random.NextSingle(),
            (i + random.NextSingle()) / effect.count, .5f + .5f * random.NextSingle(), random.NextSingle()))];
    }

    protected override void Draw(Pen pen)
    {
        if (imagesTask == null || scale != pen.Scale)
        {
            scale = pen.Scale;
            imagesTask = App.Current.RunInBackground(() => effect.Colours.Select(PaintImage).ToArray());
        }
        if (!imagesTask.IsCompletedSuccessfully) return;
        var images = imagesTask.Result;
        var canvas = pen.SparseCanvas;
        using var paint = new SKPaint();
        for (int i = 0; i < things.Length; i++)
        {
            var pose = GetPose(things[i]);
            float halfSize = effect.size * things[i].Nearness / 2;
            paint.Color = SKColors.White.Fade(pose.Opacity);
            canvas.Save();
            canvas.Translate(pose.Position.X, pose.Position.Y);
            canvas.RotateRadians(pose.Angle);
            canvas.Scale(pose.WidthScale, 1);
            var area = new Rect(-halfSize, -halfSize, halfSize, halfSize);
            pen.ReportArea(area);
            canvas.DrawImage(images[i % images.Length], area, sampling, paint);
            canvas.Restore();
        }
    }

    private ThingPose GetPose(Thing thing)
    {
        float startAngle = thing.Phase * MathF.Tau, t = Time * (.7f + .6f * thing.Phase) + startAngle;
        float distance = Time * effect.speed * thing.Nearness;
        float x = thing.X * (ActualSize.X + 2 * EdgeMargin) - EdgeMargin + effect.sway * MathF.Sin(t);
        float y = WrapAround(thing.Y, distance, ActualSize.Y);
        switch (effect.way)
        {
            case WeatherMotion.Fall:
                return new(V(x, y), .3f * MathF.Sin(t * .8f));
            case WeatherMotion.Tumble:
                y += .3f * effect.sway * MathF.Cos(2 * t);
                return new(V(x, y), startAngle + .9f * MathF.Sin(t) + t * .4f, TurnedWidth(MathF.Cos(t * 1.7f)));
            case WeatherMotion.Rise:
                return new(V(x, ActualSize.Y - y), .09f * MathF.Cos(t));
            case WeatherMotion.Hover:
                x += 30 * MathF.Sin(t * 1.7f);
                y = thing.Y * ActualSize.Y + effect.sway * MathF.Cos(t * .73f);
                return new(V(x, y), 0, Opacity: .5f + .5f * MathF.Sin(t * 2.1f));
            default:  // Fly
                x = WrapAround(thing.X, distance, ActualSize.X);
                y = thing.Y * ActualSize.Y * .8f + effect.sway * MathF.Sin(t);
                return new(V(x, y), .12f * MathF.Cos(t), TurnedWidth(MathF.Cos(t * 9)));
        }
    }

    /// <summary>Returns where a thing is that leaves the screen at one edge and comes back at the other.</summary>
    private static float WrapAround(float start, float distance, float extent) =>
        (start + distance / (extent + 2 * EdgeMargin)) % 1 * (extent + 2 * EdgeMargin) - EdgeMargin;

    /// <summary>
    /// Returns how wide a turning thing looks. That is never quite 0, because the thing would disappear for a moment.
    /// </summary>
    private static float TurnedWidth(float cos) => MathF.CopySign(.3f + .7f * MathF.Abs(cos), cos);

    private SKImage PaintImage(Color colour)
    {
        int pixels = Math.Max(8, (int)MathF.Ceiling(effect.size * scale));
        using var surface = SKSurface.Create(new SKImageInfo(pixels, pixels, SKColorType.Bgra8888));
        surface.Canvas.Scale(pixels / 100f);
        surface.Canvas.Translate(50, 50);
        WeatherThings.Paint(new ClayPen(surface.Canvas, Light.Noon), effect.look, colour);
        return surface.Snapshot();
    }
}
