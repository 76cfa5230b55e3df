namespace Engine;

/// <summary>
/// Draws the app into plain memory: recorded once on the game's thread, then painted side by side, and only where the
/// picture has changed.
/// </summary>
public sealed class Painter(int threads = 4) : IDisposable
{
    /// <summary>Fewer pixels aren't worth another thread; at rest it may be more, since help costs power.</summary>
    private const int Worth = 110_000, WorthAtRest = 1_000_000;

    private readonly List<SKRectI> places = [], inScene = [], bands = [];
    private readonly Ground ground = new();
    private (nint Pixels, int Width, int Height) last;

    /// <summary>What the last call has painted.</summary>
    internal IReadOnlyList<SKRectI> Places => places;
    /// <summary>Pixels painted by the last call.</summary>
    public long Painted { get; private set; }
    /// <summary>The scene beneath what moves is kept as an image.</summary>
    internal bool KeepsGround => ground.IsKept;

    public void Paint(App app, nint pixels, int width, int height, int pitch)
    {
        using var picture = app.Record(width, height);
        if (last != (pixels, width, height)) app.Damage.All();
        last = (pixels, width, height);
        app.Damage.Take(width, height, places, inScene);
        if (app.Cover != null) ground.Forget();                         // another scene comes behind it
        else if (ground.Follow(new(width, height), Area(places), Area(inScene)))
        {
            places.Clear();
            places.Add(new(0, 0, width, height));
            inScene.Clear();
            inScene.AddRange(places);
        }
        int worth = app.IsCalm ? WorthAtRest : Worth;
        Split(worth);
        Painted = Area(bands);
        app.Painted += Painted;
        if (threads <= 1 || Painted <= worth || app.Cover != null)      // a cover is plain: nobody has to help
            PaintAlone();
        else
            Hands.Each(bands, PaintBand);

        void PaintAlone()
        {
            using var all = Pen.SurfaceOn(pixels, pitch, new(0, 0, width, height));
            foreach (var band in bands) PaintOn(all.Canvas, band);
        }

        void PaintBand(SKRectI band)
        {
            using var part = Pen.SurfaceOn(pixels, pitch, band);
            PaintOn(part.Canvas, band);
        }

        void PaintOn(SKCanvas canvas, SKRectI band)
        {
            canvas.Save();
            canvas.ClipRect(band);
            if (ground.IsKept)
            {
                ground.Renew(picture.Scene, inScene, band);
                ground.Copy(canvas, band);
            }
            else canvas.DrawPicture(picture.Scene);
            canvas.DrawPicture(picture.Over);
            canvas.Restore();
        }
    }

    private static long Area(List<SKRectI> places) => places.Sum(p => (long)p.Width * p.Height);

    /// <summary>Cuts the changed places into bands, at most two for each thread: so nobody is long awaited.</summary>
    private void Split(int worth)
    {
        bands.Clear();
        long share = Math.Max(worth, Area(places) / (2 * threads));
        foreach (var place in places)
        {
            int rows = (int)Math.Max(1, share / Math.Max(1, place.Width));
            for (int top = place.Top; top < place.Bottom; top += rows)
                bands.Add(new SKRectI(place.Left, top, place.Right, Math.Min(place.Bottom, top + rows)));
        }
    }

    public void Dispose() => ground.Forget();
}
