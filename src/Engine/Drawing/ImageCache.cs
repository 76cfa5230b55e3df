using System.Diagnostics;

namespace Engine;

/// <summary>
/// Holds the images of all painted nodes. An image that is needed at once is recorded and then painted on several
/// threads, before the frame is shown. One that can wait, because an old image is shown or nobody can see the node yet,
/// is recorded when a frame has time for it and painted in the background.
/// </summary>
internal sealed class ImageCache(Assets assets)
{
    private readonly Dictionary<object, CachedImage> imagesByKey = [];
    private readonly HashSet<CachedImage> images = [];
    /// <summary>The time in each frame for recording images that can wait.</summary>
    private static readonly TimeSpan timePerFrame = TimeSpan.FromMilliseconds(3);

    public static readonly Rect Everywhere = new(-1e5f, -1e5f, 1e5f, 1e5f);

    /// <summary>
    /// The memory, in bytes, for images of scenes that have closed and will be opened again (see Node.KeepsImage).
    /// Small images are kept longer, because one at half the resolution is enough to open a scene at once.
    /// </summary>
    private long unusedCapacity = MinUnusedCapacity;
    private const long MinUnusedCapacity = 32 << 20;
    private readonly List<CachedImage> unusedImages = [];

    private readonly List<CachedImage> pending = [];
    private TimeSpan timeSpent;
    private readonly SKPictureRecorder recorder = new();
    private readonly Pen pen = new(assets, painting: true);

    /// <summary>The memory that the images of painted nodes take, in bytes.</summary>
    public long Bytes => images.Sum(look => look.Bytes);

    /// <summary>Makes room for two scenes that fill the window.</summary>
    public void SetCapacityFor(int width, int height) =>
        unusedCapacity = Math.Max(MinUnusedCapacity, 2 * width * (long)height * 4);

    public void BeginFrame() => timeSpent = default;

    /// <summary>True if there is an image with this key, in use or kept for the next time.</summary>
    public bool Has(object? key) => key != null && imagesByKey.ContainsKey(key);

    /// <summary>
    /// Returns the image that a node asks for. Null if an icon in it is still being read, or if it can wait and this
    /// frame has no time left.
    /// </summary>
    /// <param name="anywhere">True if it may also be recorded on another thread.</param>
    public CachedImage? Request(in ImageRequest wish, bool canWait, bool anywhere)
    {
        if (wish.Key != null && imagesByKey.TryGetValue(wish.Key, out var same))
        {
            if (same.UserCount == 0) unusedImages.Remove(same);
            same.UserCount++;
            return same;
        }
        if (canWait && anywhere) return RecordLater(wish);
        if (canWait && timeSpent > timePerFrame) return null;
        long start = Stopwatch.GetTimestamp();
        var look = Record(wish, canWait);
        timeSpent += Stopwatch.GetElapsedTime(start);
        return look;
    }

    private CachedImage? Record(in ImageRequest wish, bool canWait)
    {
        var paint = wish.Paint;
        pen.Begin(recorder.BeginRecording(wish.Within), wish.Scale, wish.Room);
        pen.CanWait = canWait;
        Log.Guard(() => paint(pen), paint.Target);
        var drawing = recorder.EndRecording();
        if (pen.LacksIcon)
        {
            drawing.Dispose();
            return null;
        }
        var look = new CachedImage(wish.Scale, wish.Key);
        look.SetDrawing(drawing, pen.DrawnArea);
        if (look.IsEmpty) look.Forget();
        else if (canWait) look.PaintLater();
        return AddImage(look);
    }

    private CachedImage RecordLater(ImageRequest wish)
    {
        var look = new CachedImage(wish.Scale, wish.Key);
        look.RecordAndPaintLater(() =>
        {
            using var recorder = new SKPictureRecorder();
            var pen = new Pen(assets, painting: true, beside: true);
            pen.Begin(recorder.BeginRecording(wish.Within), wish.Scale, wish.Room);
            wish.Paint(pen);
            return (recorder.EndRecording(), pen.DrawnArea);
        });
        return AddImage(look);
    }

    private CachedImage AddImage(CachedImage look)
    {
        images.Add(look);
        if (look.Key != null) imagesByKey[look.Key] = look;
        return look;
    }

    /// <summary>Has the image painted before this frame is shown.</summary>
    public void PaintThisFrame(CachedImage look)
    {
        if (!pending.Contains(look)) pending.Add(look);
    }

    /// <summary>
    /// Paints the images that this frame needs. Returns true if there were any: the frame must then be drawn again.
    /// </summary>
    public bool PaintPending()
    {
        if (pending.Count == 0) return false;
        var due = pending.ToArray();
        pending.Clear();
        PaintThreads.ForEach(due, static look => look.Paint());
        return true;
    }

    /// <summary>
    /// Called when a node no longer uses the image. Frees the memory when no other node uses it either.
    /// </summary>
    /// <param name="comesAgain">True keeps the image for the next time, as long as there is room.</param>
    public void Drop(CachedImage look, bool comesAgain)
    {
        look.UserCount--;
        if (look.UserCount > 0) return;
        if (!comesAgain || look.Key == null || !look.IsReady)
        {
            Forget(look);
            return;
        }
        unusedImages.Add(look);
        while (unusedImages.Sum(image => image.Bytes) > unusedCapacity)
        {
            // Drops large and old images first. By size alone, many small ones would stay for ever and leave no room
            // for others.
            int goes = Enumerable.Range(0, unusedImages.Count).MaxBy(i => unusedImages[i].Bytes * (unusedImages.Count - i));
            Forget(unusedImages[goes]);
            unusedImages.RemoveAt(goes);
        }
    }

    private void Forget(CachedImage look)
    {
        if (look.Key != null) imagesByKey.Remove(look.Key);
        pending.Remove(look);
        images.Remove(look);
        look.Forget();
    }
}

/// <summary>What a node wants painted.</summary>
/// <param name="Within">The part that will be seen.</param>
internal readonly record struct ImageRequest(Action<Pen> Paint, Vector2 Room, Rect Within, float Scale, object? Key);
