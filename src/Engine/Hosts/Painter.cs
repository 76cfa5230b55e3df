namespace Engine;

/// <summary>
/// Draws the app into plain memory: recorded once on the game's thread, then painted side by side, and only where the
/// picture has changed.
/// </summary>
public sealed class Painter(int threads = 4)
{
    /// <summary>Fewer pixels aren't worth another thread; at rest it may be more, since help costs power.</summary>
    private const int Worth = 110_000, WorthAtRest = 1_000_000;

    private readonly List<SKRectI> places = [], bands = [];
    private (nint Pixels, int Width, int Height) last;

    /// <summary>What the last call has painted.</summary>
    internal IReadOnlyList<SKRectI> Places => places;
    /// <summary>Pixels painted by the last call.</summary>
    public long Painted { get; private set; }

    public void Paint(App app, nint pixels, int width, int height, int pitch)
    {
        using var picture = app.Record(width, height);
        if (last != (pixels, width, height)) app.Damage.All();
        last = (pixels, width, height);
        app.Damage.Take(width, height, places);
        int worth = app.IsCalm ? WorthAtRest : Worth;
        Split(worth);
        Painted = bands.Sum(b => (long)b.Width * b.Height);
        app.Painted += Painted;
        var info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul);
        if (threads <= 1 || Painted <= worth || app.Cover != null)      // a cover is plain: nobody has to help
            PaintAlone();
        else
            Hands.Each(bands, PaintBand);

        void PaintAlone()
        {
            using var all = SKSurface.Create(info, pixels, pitch);
            foreach (var band in bands)
            {
                all.Canvas.Save();
                all.Canvas.ClipRect(band);
                all.Canvas.DrawPicture(picture);
                all.Canvas.Restore();
            }
        }

        void PaintBand(SKRectI band)
        {
            nint start = pixels + band.Top * pitch + band.Left * 4;
            using var part = SKSurface.Create(info.WithSize(band.Width, band.Height), start, pitch);
            part.Canvas.Translate(-band.Left, -band.Top);
            part.Canvas.DrawPicture(picture);
        }
    }

    /// <summary>Cuts the changed places into bands, at most two for each thread: so nobody is long awaited.</summary>
    private void Split(int worth)
    {
        bands.Clear();
        long all = places.Sum(p => (long)p.Width * p.Height), share = Math.Max(worth, all / (2 * threads));
        foreach (var place in places)
        {
            int rows = (int)Math.Max(1, share / Math.Max(1, place.Width));
            for (int top = place.Top; top < place.Bottom; top += rows)
                bands.Add(new SKRectI(place.Left, top, place.Right, Math.Min(place.Bottom, top + rows)));
        }
    }
}
