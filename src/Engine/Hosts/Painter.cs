namespace Engine;

/// <summary>
/// Paints the app into memory, but only where the picture has changed. A frame comes about in three steps:
/// <para>1. App.Record walks through the tree. Each node draws itself (Node.Render) with a Pen, which records drawing
/// commands, and adds the areas that look different to DirtyAreas.</para>
/// <para>2. If a node needs an image that doesn't exist yet, App.Record has it painted now (ImageCache), and repeats
/// step 1.</para>
/// <para>3. The changed areas are cut into bands, and several threads play the recording, each in its own band.</para>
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
    private (nint Pixels, int Width, int Height) lastTarget;

    /// <summary>The areas that the last call has painted.</summary>
    internal IReadOnlyList<SKRectI> PaintedAreas => areas;
    /// <summary>The number of pixels that the last call has painted.</summary>
    public long PaintedPixels { get; private set; }
    /// <summary>True while the scene is kept as an image, because something large moves above it.</summary>
    internal bool IsSceneCached => sceneCache.IsKept;

    /// <summary>Paints what has changed since the last call into this memory, which holds the whole picture.</summary>
    /// <param name="pitch">The length of a row, in bytes.</param>
    public void Paint(App app, nint pixels, int width, int height, int pitch)
    {
        using var recording = app.Record(width, height);
        if (lastTarget != (pixels, width, height)) app.DirtyAreas.AddAll();
        lastTarget = (pixels, width, height);
        SKRectI window = new(0, 0, width, height);
        CollectAreas(app, window);
        int minPixelsForThreads = app.IsIdle ? MinPixelsForThreadsAtRest : MinPixelsForThreads;
        SplitIntoBands(minPixelsForThreads);
        PaintedPixels = CountPixels(bands);
        app.PaintedPixels += PaintedPixels;

        bool isQuick = PaintedPixels <= minPixelsForThreads || app.Cover != null;  // a cover is painted quickly
        if (threads <= 1 || isQuick) PaintAlone();
        else PaintThreads.ForEach(bands, PaintBand);

        void PaintAlone()
        {
            using var surface = Pixels.CreateSurface(pixels, pitch, window);
            foreach (var band in bands) PaintOn(surface.Canvas, band);
        }

        void PaintBand(SKRectI band)
        {
            using var surface = Pixels.CreateSurface(pixels, pitch, band);
            PaintOn(surface.Canvas, band);
        }

        void PaintOn(SKCanvas canvas, SKRectI band)
        {
            canvas.Save();
            canvas.ClipRect(band);
            if (sceneCache.IsKept)
            {
                sceneCache.RepaintAreas(recording.Scene, sceneAreas, band);
                sceneCache.Draw(canvas, band);
            }
            else canvas.DrawPicture(recording.Scene);
            canvas.DrawPicture(recording.Overlays);
            canvas.Restore();
        }
    }

    /// <summary>Finds out which areas must be painted, and whether the cached scene is used for them.</summary>
    private void CollectAreas(App app, SKRectI window)
    {
        app.DirtyAreas.MoveTo(areas, sceneAreas, window);
        if (app.Cover != null)
        {
            sceneCache.Free();  // the next scene is being made behind the cover
            return;
        }
        bool isNew = sceneCache.UpdateUse(window.Size, CountPixels(areas), CountPixels(sceneAreas));
        if (!isNew) return;
        areas.Clear();
        areas.Add(window);
        sceneAreas.Clear();
        sceneAreas.Add(window);
    }

    private static long CountPixels(List<SKRectI> areas) => areas.Sum(area => (long)area.Width * area.Height);

    /// <summary>
    /// Cuts large areas into bands, about two for each thread, so that all threads finish at about the same time.
    /// </summary>
    private void SplitIntoBands(int minPixels)
    {
        bands.Clear();
        long pixelsPerBand = Math.Max(minPixels, CountPixels(areas) / (2 * threads));
        foreach (var area in areas)
        {
            int rows = (int)Math.Max(1, pixelsPerBand / Math.Max(1, area.Width));
            for (int top = area.Top; top < area.Bottom; top += rows)
                bands.Add(new SKRectI(area.Left, top, area.Right, Math.Min(area.Bottom, top + rows)));
        }
    }

    public void Dispose() => sceneCache.Free();
}
