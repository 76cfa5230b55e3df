namespace Engine;

/// <summary>Draws a node: Paint fills an image that is kept, Draw runs each time the node changes.</summary>
public partial class Node
{
    /// <summary>
    /// A node with AppearsWhenPainted appears after so many frames at the latest, even if some of its images are still
    /// missing.
    /// </summary>
    private const int MaxFramesToAppear = 15;

    /// <summary>
    /// How far the drawing may reach beyond the node's edges, in units. A parent that clips skips nodes that lie
    /// further outside. A node without a size is never skipped, unless it overrides this.
    /// </summary>
    protected virtual float Overhang => size == default ? float.PositiveInfinity : 40;

    private CachedImage? image, nextImage;
    private float lastScale;
    private Vector2 imageSize, nextImageSize;
    private bool isZooming, isMoving, needsDraw = true, hasAppeared, isSeen, isPainted;
    private int waitedFrames;
    /// <summary>
    /// The recorded drawing of an ambient node with many pieces. It is replayed until the node looks different.
    /// </summary>
    private SKPicture? cachedDrawing;
    private const int MinPiecesToCache = 12;
    /// <summary>The transform and opacity with which the node was last drawn.</summary>
    private (Matrix3x2 World, float Opacity) lastDrawn;

    /// <summary>
    /// Paints what rarely changes, beneath the children, into an image that is kept. Called again after Repaint, or
    /// when the size or zoom has changed.
    /// </summary>
    protected virtual void Paint(Pen pen) { }
    /// <summary>
    /// Nodes of the same class, size and key share one image, so the key must contain every field that Paint reads. With
    /// null, each node has its own image.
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
    /// <summary>Draws what changes often, above the painted image and beneath the children.</summary>
    protected virtual void Draw(Pen pen) { }

    /// <summary>
    /// True if Scale is the lasting size of the node, not an animation: its images are then painted for that size, so
    /// that they are sharp. For a scale below 1.3, or before the node is seen, that happens at once; otherwise when the
    /// game rests, or after half a second, so that opening animations stay smooth.
    /// </summary>
    public bool PaintsAtScale;
    private const float MaxInstantScale = 1.3f, SecondsUntilStable = .5f;
    private float paintedScale = 1;
    private (float Scale, double Since) currentScale;

    /// <summary>
    /// True if the node may appear some frames late, when its image has been painted in the background. So a large
    /// scene opens without a stutter.
    /// </summary>
    protected virtual bool CanAppearLate => false;

    /// <summary>
    /// True if the node appears only when everything in it has been painted in the background, as popups do. So it
    /// opens without a stutter.
    /// </summary>
    public bool AppearsWhenPainted { get; set; }
    /// <summary>
    /// An image with more pixels takes too long to paint in time: it is first made at half the resolution, and at full
    /// resolution when the node has slid in.
    /// </summary>
    private const float Large = 3_000_000;
    /// <summary>
    /// For a node with AppearsWhenPainted: waits also for those parts that could appear late. Needed when the node
    /// replaces something at which the player is looking.
    /// </summary>
    public bool WaitsForLateParts { get; set; }
    /// <summary>
    /// True while the node is shown but can't be seen yet, because its images are still being painted. Animations that
    /// bring it in must wait until this is false.
    /// </summary>
    public bool IsPreparing { get; private set; }

    /// <summary>
    /// Has the node drawn again in the next frame, because it looks different. Draw is called, Paint isn't (see
    /// Repaint).
    /// </summary>
    protected internal void Redraw()
    {
        needsDraw = true;
        RequestFrame();
    }

    /// <summary>
    /// Has the node's area painted again, because the node now lies above or below other nodes than before. The cached
    /// image of the scene is then made without it.
    /// </summary>
    private void RepaintPlace()
    {
        EraseTree();
        Redraw();
    }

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

    /// <summary>True while the old image is shown, because the new one isn't ready yet.</summary>
    protected bool ShowsOldImage { get; private set; }

    private void DropCachedDrawing()
    {
        cachedDrawing?.Dispose();
        cachedDrawing = null;
    }

    private void DropImage()
    {
        DropCachedDrawing();
        ShowsOldImage = false;
        if (image != null) app?.Assets.ImageCache.Drop(image, KeepsImage);
        image = null;
        DropNextImage();
    }

    private void DropNextImage()
    {
        if (nextImage != null) app?.Assets.ImageCache.Drop(nextImage, KeepsImage);
        nextImage = null;
    }

    /// <summary>
    /// Draws the painted image, and has it made if it is missing or out of date. Returns true if the image is a new
    /// one.
    /// </summary>
    private bool DrawImage(Pen pen)
    {
        float scale = pen.Scale;
        if (app!.IsFirstDrawing)
        {
            isZooming = lastScale != 0 && lastScale != scale;
            lastScale = scale;
        }
        if (app.IsPreparing && IsLarge(scale) && !app.Assets.ImageCache.Has(ImageKeyFor(scale))) scale /= 2;
        bool isNew = false;
        if (image != null && image.Scale != scale && (isZooming || isMoving && IsLarge(scale)))
            app.HasPendingImages = true;  // the old image is good enough until the motion ends
        else if (image?.Scale != scale || ShowsOldImage) isNew = UpdateImage(scale);
        isPainted = image is { IsReady: true } && !ShowsOldImage;
        if (image is not { IsEmpty: false }) return isNew;
        if (imageSize == size) pen.Copy(image);
        else pen.Stretch(image, size / imageSize);
        return isNew;
    }

    private bool IsLarge(float scale)
    {
        if (CanAppearLate || size.X * size.Y * scale * scale < Large) return false;
        var seen = Rect.Intersect(new(0, 0, size.X, size.Y), PaintArea);
        return seen.Width * seen.Height * scale * scale > Large;
    }

    private object? ImageKeyFor(float scale) => PaintKey is { } own ? (GetType(), own, size, scale, PaintArea) : null;

    private bool UpdateImage(float scale)
    {
        bool canWait = image != null || CanAppearLate && !app!.HasNewSize || app!.IsCovered;
        // Keeps an image that is already being painted, though for another scale, while a zoom goes on (otherwise each
        // frame would start over) or while the node has no image at all.
        if (nextImage == null || nextImage.Scale != scale && !isZooming && image != null)
        {
            DropNextImage();
            var wish = new ImageRequest(Paint, size, PaintArea, scale, ImageKeyFor(scale));
            nextImage = app!.Assets.ImageCache.Request(wish, canWait, IsPaintThreadSafe);
            nextImageSize = size;
        }
        if (canWait && nextImage is not { IsReady: true })
        {
            app!.HasPendingImages = true;
            app.LacksRequiredImage |= !CanAppearLate || app.WaitsForLateParts;
            return false;
        }
        if (nextImage is { IsReady: false }) app!.Assets.ImageCache.PaintThisFrame(nextImage);
        var next = nextImage;
        nextImage = null;
        DropImage();
        image = next;
        imageSize = nextImageSize;
        ShowsOldImage = imageSize != size;
        app!.HasPendingImages |= ShowsOldImage || image is { } taken && taken.Scale != scale;
        return true;
    }

    internal void Render(Pen pen, in Matrix3x2 parent, bool moved, bool lift = false)
    {
        if (OverlayOrder != 0 && !lift) return;
        bool mustPrepare = AppearsWhenPainted && !hasAppeared;
        bool isTransparent = Opacity <= 0.002f && !pen.IsDryRun;
        if (!shown || isTransparent && !mustPrepare)
        {
            if (isSeen) EraseTree();
            return;
        }
        if (pen.IsDryRun) hasAppeared = true;                   // a parent that comes whole already waits for this node
        else if (mustPrepare && !Prepare(pen, parent, lift)) return;
        var world = pen.Snap(LocalTransform * parent);
        float opacity = lift ? TotalOpacity() : Opacity;
        if (!moved && app!.IsIdle && LooksUnchanged(world, opacity)) (world, opacity) = lastDrawn;
        bool isElsewhere = moved || lastDrawn != (world, opacity);
        moved = isElsewhere || needsDraw;
        needsDraw = false;
        if (pen.IsClipped && IsOutOfSight(pen, world))         // neither painted nor drawn
        {
            if (isSeen) EraseTree();
            needsDraw |= moved;
            return;
        }
        if (app!.IsFirstDrawing) isMoving = lastDrawn.World != world;
        lastDrawn = (world, opacity);
        isSeen = true;
        // No layer for the drawing that only prepares images: at opacity 0 the layer would be empty, and everything in
        // it would be skipped as out of sight.
        bool leaf = children.Length == 0;
        bool layer = opacity < 1 && !leaf && !pen.IsDryRun;
        if (layer) pen.BeginLayer(opacity);                // the node and its children fade as one picture
        float outer = pen.Scale;
        if (!PaintsAtScale) paintedScale = 1;
        else if (paintedScale != Scale && HasStableScale()) paintedScale = Scale;
        pen.Scale *= paintedScale;
        RenderSelf(pen, world, leaf ? opacity : 1, moved, isElsewhere);
        if (!leaf) RenderChildren(pen, world, moved);
        pen.Scale = outer;
        if (layer) pen.Surface.Restore();
    }

    private bool HasStableScale()
    {
        if (currentScale.Scale != Scale) currentScale = (Scale, app!.RealTime);
        return Scale < MaxInstantScale || app!.IsCovered || app.IsIdle
            || app.RealTime > currentScale.Since + SecondsUntilStable;
    }

    /// <summary>
    /// Returns a recording of how the node looks now, in pixels of the screen, to be shown after the node has gone.
    /// Null if the node can't be seen.
    /// </summary>
    public SKPicture? TakePicture()
    {
        if (!shown || !isSeen || IsPreparing) return null;
        var pen = app!.Assets.Pen;
        var screen = app.ScreenSize * app.PixelScale;
        using var recorder = new SKPictureRecorder();
        while (true)
        {
            pen.Begin(recorder.BeginRecording(new Rect(0, 0, screen.X, screen.Y)), app.PixelScale);
            Render(pen, Parent!.ChildWorldTransform, moved: false);
            var picture = recorder.EndRecording();
            if (!app.Assets.MakeMissingImages()) return picture;
            picture.Dispose();
        }
    }

    /// <summary>
    /// Draws the node invisibly, so that its images are painted in the background. Returns true when the node can
    /// appear.
    /// </summary>
    private bool Prepare(Pen pen, in Matrix3x2 parent, bool lift)
    {
        bool within = app!.IsPreparing;
        bool clipped = pen.IsClipped;
        app.IsPreparing = true;
        app.WaitsForLateParts = WaitsForLateParts;
        app.LacksRequiredImage = false;
        pen.IsClipped = false;  // the node may still wait outside the screen
        var seen = pen.BeginDryRun();
        // without Translation: where it will stand in the end
        Render(pen, Matrix3x2.CreateTranslation(-Translation) * parent, false, lift);
        pen.EndDryRun(seen);
        app.IsPreparing = within;
        app.WaitsForLateParts = false;
        pen.IsClipped = clipped;
        if (app.IsFirstDrawing) waitedFrames++;
        IsPreparing = app.LacksRequiredImage && waitedFrames < MaxFramesToAppear;
        hasAppeared = !IsPreparing;
        needsDraw = true;
        return hasAppeared;
    }

    private void RenderSelf(Pen pen, in Matrix3x2 world, float opacity, bool moved, bool isElsewhere)
    {
        if (!moved && cachedDrawing != null && !pen.IsDryRun)
        {
            pen.Play(cachedDrawing);
            return;
        }
        DropCachedDrawing();
        var surface = pen.BeginNode(world, opacity, isKept: IsAmbient && pieces?.Count > MinPiecesToCache);
        int depth = pen.Surface.SaveCount;
        try
        {
            moved |= DrawImage(pen);
            pen.IsZooming = isZooming;
            pen.CanWait = app!.IsCovered;
            Draw(pen);
        }
        catch (Exception e)
        {
            Log.Error(e, this);
            pen.Surface.RestoreToCount(depth);
        }
        cachedDrawing = pen.EndNode(surface);
        if (isZooming || !isPainted || image?.Scale != pen.Scale) DropCachedDrawing();
        // drawn again until its images are complete
        if (pen.LacksIcon || pen.HasSubstituteIcon || image == null) needsDraw = true;
        if (pen.HasSubstituteIcon || (pen.LacksIcon && pen.CanWait)) app!.HasPendingImages = true;
        app!.LacksRequiredImage |= pen.LacksIcon || pen.HasSubstituteIcon;
        if (!pen.IsDryRun) AddDirtyAreas(pen, moved, isElsewhere);
    }

    private void RenderChildren(Pen pen, in Matrix3x2 world, bool moved)
    {
        bool clipped = pen.IsClipped;
        float outer = pen.Scale;
        var inside = ChildTransform;
        if (Clips)
        {
            pen.Surface.Save();
            pen.Set(world);
            pen.Surface.ClipRect(new Rect(0, 0, size.X, size.Y));
            pen.IsClipped = true;
        }
        if (!inside.IsIdentity) pen.Scale = outer * inside.M11;
        inside *= world;
        foreach (var child in childrenByOrder)
        {
            if (Parent == null && child.Order > 0) app!.EndScene(pen);
            child.Render(pen, inside, moved);
        }
        pen.Scale = outer;
        if (Clips) pen.Surface.Restore();
        pen.IsClipped = clipped;
    }

    private bool IsOutOfSight(Pen pen, in Matrix3x2 world)
    {
        float over = Overhang;
        if (float.IsInfinity(over)) return false;
        pen.Surface.Save();
        pen.Set(world);
        bool isOut = pen.Surface.QuickReject(new Rect(-over, -over, size.X + over, size.Y + over));
        pen.Surface.Restore();
        return isOut;
    }

    private float TotalOpacity()
    {
        float opacity = 1;
        for (var n = this; n != null; n = n.Parent) opacity *= n.Opacity;
        return opacity;
    }
}
