namespace Engine;

/// <summary>
/// Paints the app into memory. Each frame is recorded on the game's thread, then painted on several threads, and only
/// where the picture has changed.
/// </summary>
public sealed class Painter(int threads = 4) : IDisposable
{
    /// <summary>
    /// With fewer pixels than this, one thread paints alone. At rest the limit is higher, because more threads use more
    /// power.
    /// </summary>
    private const int MinPixelsForThreads = 110_000, MinPixelsForThreadsAtRest = 1_000_000;

    private readonly List<SKRectI> areas = [], sceneAreas = [], bands = [];
    private readonly SceneCache sceneCache = new();
    private (nint Pixels, int Width, int Height) last;

    /// <summary>The areas that the last call has painted.</summary>
    internal IReadOnlyList<SKRectI> PaintedAreas => areas;
    /// <summary>The number of pixels that the last call has painted.</summary>
    public long PaintedPixels { get; private set; }
    /// <summary>True while the scene is kept as an image, because something large moves above it.</summary>
    internal bool IsSceneCached => sceneCache.IsKept;

    /// <summary>Paints what has changed since the last call into this memory, which holds the whole picture.</summary>
    public void Paint(App app, nint pixels, int width, int height, int pitch)
    {
        using var picture = app.Record(width, height);
        if (last != (pixels, width, height)) app.DirtyAreas.AddAll();
        last = (pixels, width, height);
        app.DirtyAreas.Take(width, height, areas, sceneAreas);
        if (app.Cover != null) sceneCache.Forget();  // the next scene is being made behind the cover
        else if (sceneCache.UpdateUse(new(width, height), CountPixels(areas), CountPixels(sceneAreas)))
        {
            areas.Clear();
            areas.Add(new(0, 0, width, height));
            sceneAreas.Clear();
            sceneAreas.AddRange(areas);
        }
        int worth = app.IsIdle ? MinPixelsForThreadsAtRest : MinPixelsForThreads;
        SplitIntoBands(worth);
        PaintedPixels = CountPixels(bands);
        app.PaintedPixels += PaintedPixels;
        if (threads <= 1 || PaintedPixels <= worth || app.Cover != null)  // a cover is painted quickly, without help
            PaintAlone();
        else
            PaintThreads.ForEach(bands, PaintBand);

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
            if (sceneCache.IsKept)
            {
                sceneCache.RepaintAreas(picture.Scene, sceneAreas, band);
                sceneCache.Copy(canvas, band);
            }
            else canvas.DrawPicture(picture.Scene);
            canvas.DrawPicture(picture.Over);
            canvas.Restore();
        }
    }

    private static long CountPixels(List<SKRectI> places) => places.Sum(p => (long)p.Width * p.Height);

    /// <summary>
    /// Cuts the changed areas into bands, at most two for each thread, so that all threads finish at about the same
    /// time.
    /// </summary>
    private void SplitIntoBands(int worth)
    {
        bands.Clear();
        long share = Math.Max(worth, CountPixels(areas) / (2 * threads));
        foreach (var place in areas)
        {
            int rows = (int)Math.Max(1, share / Math.Max(1, place.Width));
            for (int top = place.Top; top < place.Bottom; top += rows)
                bands.Add(new SKRectI(place.Left, top, place.Right, Math.Min(place.Bottom, top + rows)));
        }
    }

    public void Dispose() => sceneCache.Forget();
}
