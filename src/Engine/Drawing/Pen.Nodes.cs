namespace Engine;

/// <summary>
/// How the engine uses the pen: it begins and ends each node, and finds out which areas the node has drawn on.
/// </summary>
public sealed partial class Pen
{
    /// <summary>
    /// Pixels per unit: in Draw of the screen, in Paint of the node. In Draw, Scale is this number multiplied by the
    /// zoom of cameras and the lasting scale of nodes (see Node.PaintsAtScale).
    /// </summary>
    private float baseScale;
    /// <summary>Converts units of the node into pixels.</summary>
    private Matrix3x2 deviceTransform;
    private readonly SKPictureRecorder recorder = new();
    /// <summary>The canvas of the frame, while a node is recorded.</summary>
    private SKCanvas frameCanvas = null!;

    /// <summary>
    /// The canvas on which the pen draws. Drawings outside of this class use Canvas, which notes that they did.
    /// </summary>
    internal SKCanvas TargetCanvas { get; private set; } = null!;
    /// <summary>True inside a node that clips.</summary>
    internal bool IsClipped;
    /// <summary>In Draw: true while the scale changes from frame to frame.</summary>
    internal bool IsZooming;
    /// <summary>
    /// True if something is missing in the drawing, such as an icon that hasn't been read yet. The node is then drawn
    /// again.
    /// </summary>
    internal bool IsIncomplete { get; private set; }
    /// <summary>True if an icon was drawn from a wrong size, because the right one is still being read.</summary>
    internal bool HasSubstituteIcon { get; private set; }

    /// <summary>Begins a drawing: a whole frame, or the image of one node.</summary>
    /// <param name="scale">Pixels per unit.</param>
    /// <param name="size">In Paint: the size of the node.</param>
    internal void Begin(SKCanvas canvas, float scale, Vector2 size = default)
    {
        TargetCanvas = canvas;
        baseScale = scale;
        deviceTransform = Matrix3x2.CreateScale(scale);
        Scale = scale;
        Size = size;
        Opacity = 1;
        IsClipped = false;
        IsIncomplete = false;
        ForgetDrawing();
    }

    /// <summary>Draws the rest of the frame on another canvas.</summary>
    internal void ContinueOn(SKCanvas canvas) => TargetCanvas = canvas;

    /// <summary>Begins the drawing of one node, without its children: they follow after EndNode.</summary>
    /// <param name="isRecorded">True if the drawing is also recorded, to be replayed while the node looks the
    /// same.</param>
    internal void BeginNode(in Matrix3x2 transform, float opacity, bool isRecorded)
    {
        Opacity = opacity;
        IsIncomplete = false;
        HasSubstituteIcon = false;
        ForgetDrawing();
        frameCanvas = TargetCanvas;
        if (isRecorded && !IsDryRun) TargetCanvas = recorder.BeginRecording(frameCanvas.DeviceClipBounds, true);
        TargetCanvas.Save();  // groups the node's commands, so that they are skipped when another area is painted
        SetTransform(transform);
    }

    /// <summary>Returns the recording of the node, or null if there is none.</summary>
    internal SKPicture? EndNode()
    {
        Opacity = 1;
        TargetCanvas.Restore();
        if (TargetCanvas == frameCanvas) return null;
        TargetCanvas = frameCanvas;
        var recording = recorder.EndRecording();
        Replay(recording);
        return recording;
    }

    internal void Replay(SKPicture recording)
    {
        TargetCanvas.Save();
        TargetCanvas.SetMatrix(SKMatrix.Identity);
        TargetCanvas.DrawPicture(recording);
        TargetCanvas.Restore();
    }

    /// <summary>Everything that is drawn until <see cref="EndLayer"/> becomes transparent as one picture.</summary>
    internal void BeginLayer(float opacity)
    {
        layerPaint.Color = SKColors.White.WithAlpha((byte)(opacity * 255));
        TargetCanvas.SaveLayer(layerPaint);
    }

    internal void EndLayer() => TargetCanvas.Restore();

    /// <summary>Draws the image of a node.</summary>
    internal void DrawCachedImage(CachedImage cached)
    {
        ReportArea(cached.Area, HashOf(cached, 0));
        if (cached.Image is { } image) DrawAtOwnSize(image, cached.Position, 1 / cached.Scale);
    }

    /// <summary>Draws the image of a node in another size, until there is one for the right size.</summary>
    internal void DrawStretchedImage(CachedImage cached, Vector2 factor)
    {
        if (cached.Image is not { } image) return;
        var position = cached.Position * factor;
        var area = cached.Area;
        Image(image, Rect.Create(position.X, position.Y, area.Width * factor.X, area.Height * factor.Y));
    }

    // ---- dry runs: nothing is drawn; the pen only finds out which images will be needed

    private SKCanvas? canvasBeforeDryRun;

    internal bool IsDryRun => TargetCanvas is SKNoDrawCanvas;

    internal void BeginDryRun()
    {
        canvasBeforeDryRun = TargetCanvas;
        var size = TargetCanvas.DeviceClipBounds;
        TargetCanvas = new SKNoDrawCanvas(size.Right, size.Bottom);
    }

    internal void EndDryRun()
    {
        TargetCanvas.Dispose();
        TargetCanvas = canvasBeforeDryRun!;
    }

    // ---- transforms

    /// <summary>
    /// Rounds the node's position to whole pixels, so that its parts don't tremble against each other while it slides.
    /// A node that is being scaled or turned keeps its exact position.
    /// </summary>
    internal Matrix3x2 Snap(Matrix3x2 transform)
    {
        bool isTurned = transform.M12 != 0;
        if (isTurned || MathF.Abs(transform.M11 * baseScale - Scale) >= 1e-3f) return transform;
        transform.M31 = MathF.Round(transform.M31 * baseScale) / baseScale;
        transform.M32 = MathF.Round(transform.M32 * baseScale) / baseScale;
        return transform;
    }

    /// <param name="transform">Converts units of the node into units of the screen.</param>
    internal void SetTransform(in Matrix3x2 transform)
    {
        deviceTransform = transform * Matrix3x2.CreateScale(baseScale);
        ApplyDeviceTransform();
    }

    private void ApplyDeviceTransform() => TargetCanvas.SetMatrix(new SKMatrix(
        deviceTransform.M11, deviceTransform.M21, deviceTransform.M31, deviceTransform.M12, deviceTransform.M22,
        deviceTransform.M32, 0, 0, 1));

    private Rect ToPixels(Rect area)
    {
        var a = Vector2.Transform(new(area.Left, area.Top), deviceTransform);
        var b = Vector2.Transform(new(area.Right, area.Bottom), deviceTransform);
        if (deviceTransform.M12 == 0) return new Rect(a.X, a.Y, b.X, b.Y).Standardized;
        var c = Vector2.Transform(new(area.Right, area.Top), deviceTransform);
        var d = Vector2.Transform(new(area.Left, area.Bottom), deviceTransform);
        var min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new Rect(min.X, min.Y, max.X, max.Y);
    }

    // ---- what the node has drawn: in Paint in units of the node, in Draw in pixels of the screen

    /// <summary>The hash of a piece if it isn't known whether that looks different.</summary>
    private const int UnknownHash = 0;
    /// <summary>A node with more pieces than this is painted again as a whole.</summary>
    private const int MaxPieces = 500;

    /// <summary>True if the node has drawn on Canvas or SparseCanvas.</summary>
    private bool usedCanvas;
    /// <summary>True if the node has drawn on Canvas, where it needn't report each piece.</summary>
    private bool mayLackPieces;

    /// <summary>The area around everything that was drawn.</summary>
    internal Rect DrawnArea { get; private set; }
    /// <summary>In Draw: everything that the node has drawn, piece by piece.</summary>
    internal readonly List<DrawnPiece> Pieces = [];
    /// <summary>
    /// True if Pieces has the area of everything that was drawn, and there aren't too many of them: then only pieces
    /// that differ are painted again.
    /// </summary>
    internal bool HasAllPieces => !mayLackPieces && Pieces.Count <= MaxPieces;

    private void ForgetDrawing()
    {
        DrawnArea = Rect.Empty;
        Pieces.Clear();
        usedCanvas = false;
        mayLackPieces = false;
    }

    /// <summary>
    /// Returns the area that the node has drawn on, in pixels. If it has drawn on Canvas and nothing was reported, this
    /// is the node's area and a quarter more on each side.
    /// </summary>
    internal Rect DrawnAreaFor(Vector2 size)
    {
        if (!mayLackPieces || !DrawnArea.IsEmpty) return DrawnArea;
        return ToPixels(new Rect(-size.X / 4, -size.Y / 4, size.X * 1.25f, size.Y * 1.25f));
    }

    /// <summary>Returns a number that changes when a piece looks different. Only Draw needs it.</summary>
    private int HashOf<T1, T2>(T1 first, T2 second) =>
        isPainting ? UnknownHash : HashCode.Combine(first, second, Opacity);

    private void ReportArea(Rect area, int hash)
    {
        // The drawing may have moved or scaled the canvas.
        bool usesCanvasTransform = isPainting || usedCanvas;
        area = usesCanvasTransform ? TargetCanvas.TotalMatrix.MapRect(area) : ToPixels(area);
        if (isPainting)
        {
            area = VisiblePart(area, TargetCanvas);
            if (area.IsEmpty) return;
        }
        DrawnArea = DrawnArea.IsEmpty ? area : Rect.Union(DrawnArea, area);
        if (!isPainting) Pieces.Add(new(area, hash));
    }

    /// <summary>
    /// Returns the part of an area that the canvas doesn't clip away, and two pixels more, so that the edges stay soft
    /// when the image is turned.
    /// </summary>
    public static Rect VisiblePart(Rect area, SKCanvas canvas)
    {
        Rect clip = canvas.DeviceClipBounds;
        clip.Inflate(2, 2);
        return Rect.Intersect(area, clip);
    }
}
