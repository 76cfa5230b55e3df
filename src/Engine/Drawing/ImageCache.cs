using System.Diagnostics;

namespace Engine;

/// <summary>A request for the image of a node.</summary>
/// <param name="Size">The size of the node.</param>
/// <param name="VisibleArea">The part of it that will be seen.</param>
/// <param name="Scale">Pixels per unit.</param>
/// <param name="Key">Nodes with equal keys share one image. Null: the node has its own.</param>
/// <param name="IsThreadSafe">True if Paint may run on another thread.</param>
internal readonly record struct ImageRequest(
    Action<Pen> Paint, Vector2 Size, Rect VisibleArea, float Scale, object? Key, bool IsThreadSafe);

/// <summary>
/// Holds the images of all painted nodes. An image that is needed at once is recorded and then painted on several
/// threads, before the frame is shown. One that can wait, because an old image is shown or nobody can see the node yet,
/// is recorded when a frame has time for it and painted in the background.
/// </summary>
internal sealed class ImageCache(Assets assets)
{
    /// <summary>The time in each frame for recording images that can wait.</summary>
    private static readonly TimeSpan timePerFrame = TimeSpan.FromMilliseconds(3);
    /// <summary>An area larger than any screen, for nodes that are painted as a whole.</summary>
    public static readonly Rect Everywhere = new(-1e5f, -1e5f, 1e5f, 1e5f);

    private readonly HashSet<CachedImage> images = [];
    private readonly Dictionary<object, CachedImage> imagesByKey = [];
    /// <summary>The images that must be painted before this frame is shown.</summary>
    private readonly List<CachedImage> neededImages = [];

    private readonly SKPictureRecorder recorder = new();
    private readonly Pen pen = new(assets, isPainting: true);
    /// <summary>The time that this frame has spent on recording images.</summary>
    private TimeSpan timeSpent;

    /// <summary>The memory that the images of painted nodes take, in bytes.</summary>
    public long Bytes => images.Sum(image => image.Bytes);

    /// <summary>True if there is an image with this key, in use or kept for the next time.</summary>
    public bool Has(object? key) => key != null && imagesByKey.ContainsKey(key);

    public void BeginFrame() => timeSpent = default;

    /// <summary>
    /// Returns the image that a node asks for; it may not have been painted yet. Each image must be given back with
    /// <see cref="Release"/>. Null if an icon in the image is still being read, or if the node can wait and this frame
    /// has no time left.
    /// </summary>
    public CachedImage? Request(in ImageRequest request, bool canWait)
    {
        if (request.Key != null && imagesByKey.TryGetValue(request.Key, out var shared))
        {
            if (shared.UserCount == 0) unusedImages.Remove(shared);
            shared.UserCount++;
            return shared;
        }
        if (canWait && request.IsThreadSafe) return RecordLater(request);
        if (canWait && timeSpent > timePerFrame) return null;
        long start = Stopwatch.GetTimestamp();
        var image = Record(request, canWait);
        timeSpent += Stopwatch.GetElapsedTime(start);
        return image;
    }

    private CachedImage? Record(in ImageRequest request, bool canWait)
    {
        var paint = request.Paint;
        pen.Begin(recorder.BeginRecording(request.VisibleArea), request.Scale, request.Size);
        pen.CanWait = canWait;
        Log.Guard(() => paint(pen), paint.Target);
        var recording = recorder.EndRecording();
        if (pen.IsIncomplete)
        {
            recording.Dispose();
            return null;
        }
        var image = new CachedImage(request.Scale, request.Key);
        image.SetRecording(recording, pen.DrawnArea);
        if (image.IsEmpty) image.Free();
        else if (canWait) image.PaintLater();
        return Add(image);
    }

    private CachedImage RecordLater(ImageRequest request)
    {
        var image = new CachedImage(request.Scale, request.Key);
        image.RecordAndPaintLater(() =>
        {
            using var ownRecorder = new SKPictureRecorder();
            var ownPen = new Pen(assets, isPainting: true, isInBackground: true);
            ownPen.Begin(ownRecorder.BeginRecording(request.VisibleArea), request.Scale, request.Size);
            request.Paint(ownPen);
            return (ownRecorder.EndRecording(), ownPen.DrawnArea);
        });
        return Add(image);
    }

    private CachedImage Add(CachedImage image)
    {
        images.Add(image);
        if (image.Key != null) imagesByKey[image.Key] = image;
        return image;
    }

    /// <summary>Has the image painted before this frame is shown.</summary>
    public void PaintThisFrame(CachedImage image)
    {
        if (!neededImages.Contains(image)) neededImages.Add(image);
    }

    /// <summary>
    /// Paints the images that this frame needs. Returns true if there were any: the frame must then be drawn again.
    /// </summary>
    public bool PaintNeededImages()
    {
        if (neededImages.Count == 0) return false;
        var imagesToPaint = neededImages.ToArray();
        neededImages.Clear();
        PaintThreads.ForEach(imagesToPaint, static image => image.Paint());
        return true;
    }

    // ---- images that no node uses any more

    private const long MinUnusedCapacity = 32 << 20;
    /// <summary>
    /// The memory, in bytes, for images of scenes that have closed and will be opened again (see Node.KeepsImage).
    /// </summary>
    private long unusedCapacity = MinUnusedCapacity;
    /// <summary>The images that are kept for the next time, the oldest one first.</summary>
    private readonly List<CachedImage> unusedImages = [];

    /// <summary>Makes room for two scenes that fill the window.</summary>
    public void SetCapacityFor(int width, int height) =>
        unusedCapacity = Math.Max(MinUnusedCapacity, 2 * width * (long)height * 4);

    /// <summary>
    /// Called when a node no longer uses the image. Frees the memory when no other node uses it either.
    /// </summary>
    /// <param name="keepsImage">True keeps the image for the next time, as long as there is room.</param>
    public void Release(CachedImage image, bool keepsImage)
    {
        image.UserCount--;
        if (image.UserCount > 0) return;
        if (!keepsImage || image.Key == null || !image.IsReady)
        {
            Remove(image);
            return;
        }
        unusedImages.Add(image);
        while (unusedImages.Sum(unused => unused.Bytes) > unusedCapacity)
        {
            // Removes large and old images first. Small ones stay longer, because an image at half the resolution is
            // enough to open a scene at once. But by size alone, many small ones would stay for ever and leave no room
            // for others.
            int worst = Enumerable.Range(0, unusedImages.Count)
                .MaxBy(i => unusedImages[i].Bytes * (unusedImages.Count - i));
            Remove(unusedImages[worst]);
            unusedImages.RemoveAt(worst);
        }
    }

    private void Remove(CachedImage image)
    {
        if (image.Key != null) imagesByKey.Remove(image.Key);
        neededImages.Remove(image);
        images.Remove(image);
        image.Free();
    }
}
