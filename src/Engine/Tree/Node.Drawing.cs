namespace Engine;

/// <summary>
/// Draws a node: first its painted image (see Node.Image.cs), then what Draw adds, then its children. Begin reading
/// with Render.
/// </summary>
public partial class Node
{
    /// <summary>A node with this opacity or less can't be seen: no colour changes by a whole step of 1/255.</summary>
    private const float MaxInvisibleOpacity = .002f;

    private bool needsDraw = true;
    /// <summary>True if the node is part of the last frame.</summary>
    private bool isDrawn;
    /// <summary>The transform with which the node was last drawn.</summary>
    private Matrix3x2 drawnTransform;
    private float drawnOpacity;
    /// <summary>True if the node lies elsewhere than in the last frame.</summary>
    private bool isMoving;

    /// <summary>Draws what changes often, above the painted image and beneath the children.</summary>
    protected virtual void Draw(Pen pen) { }

    /// <summary>
    /// How far the drawing may reach beyond the node's edges, in units. A parent that clips skips nodes that lie
    /// further outside. A node without a size is never skipped, unless it overrides this.
    /// </summary>
    protected virtual float Overhang => size == default ? float.PositiveInfinity : 40;

    /// <summary>
    /// True if the node cuts off what its children draw outside of it. Touches there are ignored, too.
    /// </summary>
    public bool Clips;

    /// <summary>
    /// Nodes with a higher order are drawn above their siblings, and touched first. Children of the root with an order
    /// above 0 lie above the scene.
    /// </summary>
    public int Order
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Parent?.SortChildren();
            Parent?.Redraw();
        }
    }

    /// <summary>
    /// If not 0, the node is drawn above the whole tree and touched first; the highest one is on top.
    /// </summary>
    public int OverlayOrder
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            app?.SetOverlay(this, value != 0);
            RepaintPlace();
        }
    }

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
    /// Draws the node with everything in it, and notes the areas of the screen that look different from the last frame.
    /// </summary>
    /// <param name="parentTransform">Converts units of the parent into units of the screen.</param>
    /// <param name="hasParentChanged">True if the parent looks different, or lies elsewhere.</param>
    /// <param name="asOverlay">True if the app draws the node above the tree, because of its OverlayOrder.</param>
    internal void Render(Pen pen, in Matrix3x2 parentTransform, bool hasParentChanged, bool asOverlay = false)
    {
        if (OverlayOrder != 0 && !asOverlay) return;
        bool mustPrepare = AppearsWhenPainted && !hasAppeared;
        bool isTransparent = Opacity <= MaxInvisibleOpacity && !pen.IsDryRun;
        if (!IsVisible || isTransparent && !mustPrepare)
        {
            if (isDrawn) EraseTree();
            return;
        }
        if (pen.IsDryRun) hasAppeared = true;  // the parent that is being prepared waits for this node
        else if (mustPrepare && !Prepare(pen, parentTransform, asOverlay)) return;

        var transform = pen.Snap(LocalTransform * parentTransform);
        float opacity = asOverlay ? TotalOpacity() : Opacity;
        if (!hasParentChanged && app!.IsIdle && LooksUnchanged(transform, opacity))
        {
            transform = drawnTransform;
            opacity = drawnOpacity;
        }
        // If the node has moved, all of it is painted again; if it just looks different, only the pieces that differ.
        bool hasMoved = hasParentChanged || transform != drawnTransform || opacity != drawnOpacity;
        bool hasChanged = hasMoved || needsDraw;
        needsDraw = false;
        if (pen.IsClipped && IsOutOfSight(pen, transform))
        {
            if (isDrawn) EraseTree();
            needsDraw |= hasChanged;  // the change is drawn as soon as it can be seen
            return;
        }
        if (app!.IsFirstDrawing) isMoving = transform != drawnTransform;
        drawnTransform = transform;
        drawnOpacity = opacity;
        isDrawn = true;
        DrawTree(pen, transform, opacity, hasChanged, hasMoved);
    }

    private void DrawTree(Pen pen, in Matrix3x2 transform, float opacity, bool hasChanged, bool hasMoved)
    {
        // A node with children fades together with them, as one picture. Not in a dry run: at opacity 0 the layer would
        // be empty, and everything in it would be skipped as out of sight.
        bool hasChildren = children.Length > 0;
        bool needsLayer = opacity < 1 && hasChildren && !pen.IsDryRun;
        if (needsLayer) pen.BeginLayer(opacity);
        float outerScale = pen.Scale;
        UpdatePaintedScale();
        pen.Scale = outerScale * paintedScale;
        DrawSelf(pen, transform, hasChildren ? 1 : opacity, hasChanged, hasMoved);
        if (hasChildren) DrawChildren(pen, transform, hasChanged);
        pen.Scale = outerScale;
        if (needsLayer) pen.EndLayer();
    }

    private void DrawSelf(Pen pen, in Matrix3x2 transform, float opacity, bool hasChanged, bool hasMoved)
    {
        if (!hasChanged && recording != null && !pen.IsDryRun)
        {
            pen.Replay(recording);
            return;
        }
        DropRecording();
        pen.BeginNode(transform, opacity, isRecorded: IsAmbient && pieces?.Count > MinPiecesToRecord);
        int saveCount = pen.TargetCanvas.SaveCount;
        try
        {
            hasChanged |= UpdateImage(pen.Scale);
            DrawImage(pen);
            pen.IsZooming = isZooming;
            pen.CanWait = app!.IsCovered;
            Draw(pen);
        }
        catch (Exception e)
        {
            Log.Error(e, this);
            pen.TargetCanvas.RestoreToCount(saveCount);
        }
        recording = pen.EndNode();
        bool isImageFinal = hasCurrentImage && !isZooming && image?.Scale == pen.Scale;
        if (!isImageFinal) DropRecording();

        // The node is drawn again until its images are complete.
        bool isFinal = !pen.IsIncomplete && !pen.HasSubstituteIcon;
        if (!isFinal || image == null) needsDraw = true;
        if (pen.HasSubstituteIcon || pen.IsIncomplete && pen.CanWait) app!.HasPendingImages = true;
        app!.LacksRequiredImage |= !isFinal;
        if (!pen.IsDryRun) AddDirtyAreas(pen, hasChanged, hasMoved);
    }

    private void DrawChildren(Pen pen, in Matrix3x2 transform, bool hasChanged)
    {
        bool wasClipped = pen.IsClipped;
        float outerScale = pen.Scale;
        if (Clips)
        {
            pen.TargetCanvas.Save();
            pen.SetTransform(transform);
            pen.TargetCanvas.ClipRect(new Rect(0, 0, size.X, size.Y));
            pen.IsClipped = true;
        }
        var childTransform = ChildTransform;
        if (!childTransform.IsIdentity) pen.Scale = outerScale * childTransform.M11;
        childTransform *= transform;
        foreach (var child in childrenByOrder)
        {
            bool isAboveScene = Parent == null && child.Order > 0;
            if (isAboveScene) app!.EndScene(pen);
            child.Render(pen, childTransform, hasChanged);
        }
        pen.Scale = outerScale;
        if (Clips) pen.TargetCanvas.Restore();
        pen.IsClipped = wasClipped;
    }

    private bool IsOutOfSight(Pen pen, in Matrix3x2 transform)
    {
        float overhang = Overhang;
        if (float.IsInfinity(overhang)) return false;
        var area = new Rect(-overhang, -overhang, size.X + overhang, size.Y + overhang);
        pen.TargetCanvas.Save();
        pen.SetTransform(transform);
        bool isOut = pen.TargetCanvas.QuickReject(area);
        pen.TargetCanvas.Restore();
        return isOut;
    }

    private float TotalOpacity()
    {
        float opacity = 1;
        for (var n = this; n != null; n = n.Parent) opacity *= n.Opacity;
        return opacity;
    }

    /// <summary>
    /// Returns a recording of how the node looks now, in pixels of the screen, to be shown after the node has gone.
    /// Null if the node can't be seen.
    /// </summary>
    public SKPicture? TakePicture()
    {
        if (!IsVisible || !isDrawn || IsPreparing) return null;
        var pen = app!.Assets.Pen;
        var screen = app.ScreenSize * app.PixelScale;
        using var recorder = new SKPictureRecorder();
        while (true)
        {
            pen.Begin(recorder.BeginRecording(new Rect(0, 0, screen.X, screen.Y)), app.PixelScale);
            Render(pen, Parent!.ChildWorldTransform, hasParentChanged: false);
            var picture = recorder.EndRecording();
            if (!app.Assets.MakeMissingImages()) return picture;
            picture.Dispose();
        }
    }

    // ---- recordings: an ambient node with many pieces is recorded, and replayed until it looks different

    private const int MinPiecesToRecord = 12;
    private SKPicture? recording;

    private void DropRecording()
    {
        recording?.Dispose();
        recording = null;
    }
}
