namespace Engine;

/// <summary>
/// The painted image of a node. Paint fills it, and it is shown until the node looks different, or has another size or
/// scale. While a new image is being painted in the background, the old one stays visible.
/// </summary>
public partial class Node
{
    /// <summary>
    /// Paints what rarely changes, beneath the children, into an image that is kept. Called again after Repaint, or
    /// when the size or zoom has changed.
    /// </summary>
    protected virtual void Paint(Pen pen) { }
    /// <summary>
    /// Nodes of the same class, size and key share one image, so the key must contain every field that Paint reads.
    /// With null, each node has its own image.
    /// </summary>
    protected virtual object? PaintKey => null;
    /// <summary>
    /// The part of the node that can ever be seen, in its own units. Nothing outside is painted, which saves memory.
    /// </summary>
    protected virtual Rect PaintArea => ImageCache.Everywhere;
    /// <summary>True if Paint reads only data that never changes: it may then run on another thread.</summary>
    protected virtual bool IsPaintThreadSafe => false;
    /// <summary>
    /// True for a large scene that is opened again and again: its image stays in memory for a while after it has
    /// closed, so that it appears at once the next time. It needs a <see cref="PaintKey"/>.
    /// </summary>
    protected virtual bool KeepsImage => false;
    /// <summary>
    /// True if the old image may be stretched to a new size until the new image has been painted in the background.
    /// Paint must then take its size from the pen's Size, not from ActualSize.
    /// </summary>
    protected virtual bool StretchesImage => false;
    /// <summary>
    /// True if the node may appear some frames late, when its image has been painted in the background. So a large
    /// scene opens without a stutter.
    /// </summary>
    protected virtual bool CanAppearLate => false;

    /// <summary>Throws the painted image away, so that the next frame calls Paint again.</summary>
    protected internal void Repaint()
    {
        DropImage();
        Redraw();
    }

    /// <summary>
    /// Like Repaint, but without a stutter: the old image is shown until the new one has been painted in the
    /// background.
    /// </summary>
    protected void RepaintSoon()
    {
        DropNextImage();
        ShowsOldImage = image != null;
        Redraw();
    }

    /// <summary>True while the old image is shown, because the new one isn't ready yet.</summary>
    protected bool ShowsOldImage { get; private set; }

    /// <summary>The image that is shown, and the one that is being painted and will replace it.</summary>
    private CachedImage? image, nextImage;
    /// <summary>The sizes of the node for which these images were made.</summary>
    private Vector2 imageSize, nextImageSize;
    /// <summary>True if the image is painted and shows the node as it is now.</summary>
    private bool hasCurrentImage;
    /// <summary>True while the scale changes from frame to frame.</summary>
    private bool isZooming;
    private float lastScale;

    private void DrawImage(Pen pen)
    {
        if (image is not { IsEmpty: false }) return;
        if (imageSize == size) pen.DrawCachedImage(image);
        else pen.DrawStretchedImage(image, size / imageSize);
    }

    /// <summary>
    /// Called before the image is drawn: has it made if it is missing or out of date. Returns true if the image is a
    /// new one.
    /// </summary>
    /// <param name="scale">Pixels per unit.</param>
    private bool UpdateImage(float scale)
    {
        if (app!.IsFirstDrawing)
        {
            isZooming = lastScale != 0 && lastScale != scale;
            lastScale = scale;
        }
        // A large image is first made at half the resolution (see MaxQuickPixels).
        if (app.IsPreparing && IsLarge(scale) && !app.Assets.ImageCache.Has(ImageKeyFor(scale))) scale /= 2;
        bool isNew = false;
        if (image != null && image.Scale != scale && (isZooming || isMoving && IsLarge(scale)))
            app.HasPendingImages = true;  // the old image is good enough until the motion ends
        else if (image?.Scale != scale || ShowsOldImage)
            isNew = ReplaceImage(scale);
        hasCurrentImage = image is { IsReady: true } && !ShowsOldImage;
        return isNew;
    }

    /// <summary>
    /// Requests an image for this scale, and replaces the old one as soon as the new one is ready. Returns true if that
    /// has happened.
    /// </summary>
    private bool ReplaceImage(float scale)
    {
        bool canWait = image != null || CanAppearLate && !app!.HasNewSize || app!.IsCovered;
        // An image that is already being painted is kept, though for another scale, while a zoom goes on (otherwise
        // each frame would start over) or while the node has no image at all.
        bool isNextOutdated = nextImage != null && nextImage.Scale != scale && !isZooming && image != null;
        if (isNextOutdated) DropNextImage();
        if (nextImage == null)
        {
            var request = new ImageRequest(Paint, size, PaintArea, scale, ImageKeyFor(scale), IsPaintThreadSafe);
            nextImage = app!.Assets.ImageCache.Request(request, canWait);
            nextImageSize = size;
        }
        if (canWait && nextImage is not { IsReady: true })
        {
            app!.HasPendingImages = true;
            app.LacksRequiredImage |= !CanAppearLate || app.WaitsForLateParts;
            return false;
        }
        if (nextImage is { IsReady: false }) app!.Assets.ImageCache.PaintThisFrame(nextImage);
        var newImage = nextImage;
        nextImage = null;
        DropImage();
        image = newImage;
        imageSize = nextImageSize;
        ShowsOldImage = imageSize != size;
        bool hasOtherScale = image != null && image.Scale != scale;
        app!.HasPendingImages |= ShowsOldImage || hasOtherScale;
        return true;
    }

    private object? ImageKeyFor(float scale) => PaintKey is { } key ? (GetType(), key, size, scale, PaintArea) : null;

    /// <summary>
    /// An image with more pixels takes too long to paint in time: it is first made at half the resolution, and at full
    /// resolution when the node has slid in.
    /// </summary>
    private const float MaxQuickPixels = 3_000_000;

    private bool IsLarge(float scale)
    {
        if (CanAppearLate || size.X * size.Y * scale * scale < MaxQuickPixels) return false;
        var visibleArea = Rect.Intersect(new(0, 0, size.X, size.Y), PaintArea);
        return visibleArea.Width * visibleArea.Height * scale * scale > MaxQuickPixels;
    }

    /// <summary>
    /// Called when the node gets another size. If the node allows it, its old image stays until there is a new one,
    /// because a window that is being dragged has another size in every frame.
    /// </summary>
    private void HandleResize()
    {
        needsUpdate = true;
        ShowsOldImage = (StretchesImage || CanAppearLate) && image != null;
        if (!ShowsOldImage) DropImage();
        Redraw();
    }

    private void DropImage()
    {
        DropRecording();
        ShowsOldImage = false;
        if (image != null) app?.Assets.ImageCache.Release(image, KeepsImage);
        image = null;
        DropNextImage();
    }

    private void DropNextImage()
    {
        if (nextImage != null) app?.Assets.ImageCache.Release(nextImage, KeepsImage);
        nextImage = null;
    }

    // ---- scaled nodes

    /// <summary>
    /// True if Scale is the lasting size of the node, not an animation: its images are then painted for that size, so
    /// that they are sharp. For a scale below 1.3, or before the node is seen, that happens at once; otherwise when the
    /// game rests, or after half a second, so that opening animations stay smooth.
    /// </summary>
    public bool PaintsAtScale;
    private const float MaxInstantScale = 1.3f, SecondsUntilStable = .5f;
    /// <summary>The scale for which the images in this node are painted.</summary>
    private float paintedScale = 1;
    /// <summary>The scale that may become the painted one, and since when the node has had it.</summary>
    private float latestScale;
    private double latestScaleTime;

    private void UpdatePaintedScale()
    {
        if (!PaintsAtScale)
        {
            paintedScale = 1;
            return;
        }
        if (paintedScale == Scale) return;
        if (latestScale != Scale)
        {
            latestScale = Scale;
            latestScaleTime = app!.RealTime;
        }
        bool isStable = app!.RealTime > latestScaleTime + SecondsUntilStable;
        if (Scale < MaxInstantScale || app.IsCovered || app.IsIdle || isStable) paintedScale = Scale;
    }
}
