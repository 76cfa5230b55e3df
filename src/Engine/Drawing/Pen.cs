namespace Engine;

/// <summary>
/// The tool with which a node draws, in its own units. In Paint everything is allowed, because the result is kept as an
/// image. In Draw, which runs often, keep to plain colours and images at their own size: the processor does all the
/// painting, and gradients, blurs and scaled images take 20 to 200 times as long.
/// </summary>
/// <param name="beside">True for a Paint that runs on a background thread. That may wait, so icons are read at
/// once.</param>
public sealed class Pen(Assets assets, bool painting = false, bool beside = false)
{
    /// <summary>
    /// The pixel format of all images. It has the screen's byte order, because copying between different orders takes
    /// ten times as long.
    /// </summary>
    internal static readonly SKImageInfo Format = new(1, 1, SKColorType.Bgra8888, SKAlphaType.Premul);

    /// <summary>
    /// Returns a surface for one part of a picture in memory. Drawing on it uses the coordinates of the whole picture.
    /// </summary>
    internal static SKSurface SurfaceOn(nint pixels, int pitch, SKRectI place)
    {
        var part = SKSurface.Create(
            Format.WithSize(place.Width, place.Height), pixels + place.Top * pitch + place.Left * 4, pitch);
        part.Canvas.Translate(-place.Left, -place.Top);
        return part;
    }

    private static readonly SKSamplingOptions smoothSampling = new(SKFilterMode.Linear), exactSampling =
        new(SKFilterMode.Nearest);

    private readonly SKPaint fill = new() { IsAntialias = true }, imagePaint = new(), layerPaint = new();
    private readonly SKPaint strokePaint = new()
    {
        IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
    };

    private Matrix3x2 deviceTransform;
    private Rect drawnArea;
    private bool usedCanvas, hasUnknownPieces;

    internal SKCanvas Surface { get; private set; } = null!;
    internal bool IsClipped;
    /// <summary>True if nothing is really drawn: the pen only finds out which images will be needed.</summary>
    internal bool IsDryRun => Surface is SKNoDrawCanvas;
    /// <summary>True if the node has asked for an icon that hasn't been read yet.</summary>
    internal bool LacksIcon { get; private set; }

    /// <summary>
    /// In Paint: true if the image isn't needed at once, because an old one is shown or nobody can see the node yet.
    /// </summary>
    public bool CanWait { get; internal set; }

    /// <summary>
    /// To be called in Paint, if <see cref="CanWait"/> is true and something it needs is still being made: Paint is
    /// then called again later.
    /// </summary>
    public void PaintAgainLater() => LacksIcon = true;

    /// <summary>In Draw: true while the scale changes from frame to frame.</summary>
    internal bool IsZooming;
    /// <summary>True if an icon was drawn from a wrong size, because the right one is still being read.</summary>
    internal bool HasSubstituteIcon { get; private set; }

    /// <summary>
    /// The Skia canvas, for drawings for which the pen has no method. Call <see cref="ReportArea"/> to tell which area
    /// they cover.
    /// </summary>
    public SKCanvas Canvas
    {
        get
        {
            usedCanvas = hasUnknownPieces = true;
            return Surface;
        }
    }

    /// <summary>
    /// Like Canvas, for Draw methods that call <see cref="ReportArea(Rect, float)"/> for each single thing: the space
    /// between those things isn't painted again.
    /// </summary>
    public SKCanvas SparseCanvas
    {
        get
        {
            usedCanvas = true;
            return Surface;
        }
    }

    public float Opacity { get; internal set; }
    /// <summary>Pixels per unit. Animations of the scale don't change it.</summary>
    public float Scale { get; internal set; }
    private float BaseScale { get; set; }
    /// <summary>
    /// In Paint: the size for which the node is painted. Use this instead of ActualSize, which may have changed if
    /// Paint runs in the background.
    /// </summary>
    public Vector2 Size { get; private set; }

    internal void Begin(SKCanvas canvas, float scale, Vector2 room = default)
    {
        Size = room;
        Surface = canvas;
        BaseScale = scale;
        Scale = scale;
        Opacity = 1;
        drawnArea = Rect.Empty;
        deviceTransform = Matrix3x2.CreateScale(scale);
        usedCanvas = hasUnknownPieces = LacksIcon = IsClipped = false;
    }

    internal void ContinueOn(SKCanvas canvas) => Surface = canvas;

    /// <summary>Draws nothing from now on. Returns the surface for <see cref="EndDryRun"/>, which ends this.</summary>
    internal SKCanvas BeginDryRun()
    {
        var seen = Surface;
        var size = seen.DeviceClipBounds;
        Surface = new SKNoDrawCanvas(size.Right, size.Bottom);
        return seen;
    }

    internal void EndDryRun(SKCanvas surface)
    {
        Surface.Dispose();
        Surface = surface;
    }

    // ---- the area that a node draws on: in units of the node in Paint, in pixels of the screen in Draw

    internal Rect DrawnArea => drawnArea;
    /// <summary>In Draw: everything that the node has drawn, piece by piece.</summary>
    internal readonly List<Piece> Pieces = [];
    private const int Unknown = 0;

    /// <summary>Tells which area a drawing made by hand covers, and how much more on each side.</summary>
    public void ReportArea(Rect r, float more = 0)
    {
        r.Inflate(more, more);
        ReportArea(r, Unknown);
    }

    private void ReportArea(Rect r, int look)
    {
        // A drawing made by hand may have moved or scaled the canvas.
        r = painting || usedCanvas ? Surface.TotalMatrix.MapRect(r) : ToPixels(r);
        if (painting)
        {
            r = VisiblePart(r, Surface);
            if (r.IsEmpty) return;
        }
        drawnArea = drawnArea.IsEmpty ? r : Rect.Union(drawnArea, r);
        if (!painting) Pieces.Add(new(r, look));
    }

    /// <summary>
    /// Returns the part of an area that the canvas doesn't clip away, and two pixels more, so that the edges stay soft
    /// when the image is turned.
    /// </summary>
    public static Rect VisiblePart(Rect r, SKCanvas canvas)
    {
        Rect clip = canvas.DeviceClipBounds;
        clip.Inflate(2, 2);
        return Rect.Intersect(r, clip);
    }

    private Rect ToPixels(Rect r)
    {
        var a = Vector2.Transform(new(r.Left, r.Top), deviceTransform);
        var b = Vector2.Transform(new(r.Right, r.Bottom), deviceTransform);
        if (deviceTransform.M12 == 0) return new Rect(a.X, a.Y, b.X, b.Y).Standardized;
        var c = Vector2.Transform(new(r.Right, r.Top), deviceTransform);
        var d = Vector2.Transform(new(r.Left, r.Bottom), deviceTransform);
        var low = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var high = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new Rect(low.X, low.Y, high.X, high.Y);
    }

    private readonly SKPictureRecorder recorder = new();

    /// <param name="isKept">True if the drawing is recorded, to be replayed while the node looks the same.</param>
    /// <returns>The surface that was in use before, for <see cref="EndNode"/>.</returns>
    internal SKCanvas BeginNode(in Matrix3x2 world, float opacity, bool isKept)
    {
        Opacity = opacity;
        drawnArea = Rect.Empty;
        usedCanvas = false;
        hasUnknownPieces = false;
        LacksIcon = false;
        HasSubstituteIcon = false;
        Pieces.Clear();
        var surface = Surface;
        if (isKept && !IsDryRun) Surface = recorder.BeginRecording(Surface.DeviceClipBounds, true);
        Surface.Save();  // groups the node's commands, so that they are skipped when another area is painted
        Set(world);
        return surface;
    }

    internal SKPicture? EndNode(SKCanvas surface)
    {
        Opacity = 1;
        Surface.Restore();
        if (Surface == surface) return null;
        Surface = surface;
        var kept = recorder.EndRecording();
        Play(kept);
        return kept;
    }

    internal void Play(SKPicture kept)
    {
        Surface.Save();
        Surface.SetMatrix(SKMatrix.Identity);
        Surface.DrawPicture(kept);
        Surface.Restore();
    }

    /// <summary>
    /// True if it is known what each piece looks like: then only pieces that differ are painted again.
    /// </summary>
    internal bool KnowsPieces => !hasUnknownPieces && Pieces.Count <= MaxPieces;
    private const int MaxPieces = 500;

    /// <summary>
    /// Returns the area that the node has drawn on, in pixels. For a drawing made by hand that hasn't told its area,
    /// this is the node's size and a quarter more on each side.
    /// </summary>
    internal Rect DrawnAreaFor(Vector2 size)
    {
        if (!hasUnknownPieces || !drawnArea.IsEmpty) return drawnArea;
        return ToPixels(new Rect(-size.X / 4, -size.Y / 4, size.X * 1.25f, size.Y * 1.25f));
    }

    internal void BeginLayer(float opacity)
    {
        layerPaint.Color = SKColors.White.WithAlpha((byte)(opacity * 255));
        Surface.SaveLayer(layerPaint);
    }

    /// <summary>
    /// Rounds the node's position to whole pixels, unless the node is being scaled or turned. Otherwise its parts would
    /// tremble against each other while it slides.
    /// </summary>
    internal Matrix3x2 Snap(Matrix3x2 m)
    {
        if (m.M12 != 0 || MathF.Abs(m.M11 * BaseScale - Scale) >= 1e-3f) return m;
        m.M31 = MathF.Round(m.M31 * BaseScale) / BaseScale;
        m.M32 = MathF.Round(m.M32 * BaseScale) / BaseScale;
        return m;
    }

    internal void Set(in Matrix3x2 world)
    {
        deviceTransform = world * Matrix3x2.CreateScale(BaseScale);
        SetMatrix();
    }

    private void SetMatrix() => Surface.SetMatrix(new SKMatrix(
        deviceTransform.M11, deviceTransform.M21, deviceTransform.M31, deviceTransform.M12, deviceTransform.M22,
        deviceTransform.M32, 0, 0, 1));

    // ---- shapes

    public void Box(Rect r, float radius, Color c) => Box(r, radius, PaintFor(c, r, HashOf(radius, WithOpacity(c))));
    public void Box(Rect r, float radius, Fill f) => Box(r, radius, PaintFor(f, r, HashOf(radius, f)));

    private int HashOf<T1, T2>(T1 first, T2 second) => painting ? 0 : HashCode.Combine(first, second, Opacity);

    private void Box(Rect r, float radius, SKPaint paint)
    {
        if (radius <= 0) Surface.DrawRect(r, paint);
        else Surface.DrawRoundRect(r, radius, radius, paint);
    }

    public void Path(SKPath path, Fill f) => Surface.DrawPath(path, PaintFor(f, path.Bounds, Unknown));
    public void Path(SKPath path, Color c) => Surface.DrawPath(path, PaintFor(c, path.Bounds, Unknown));

    public void Circle(Vector2 at, float radius, Color c) => Surface.DrawCircle(at.X, at.Y, radius,
        PaintFor(c, new Rect(at.X - radius, at.Y - radius, at.X + radius, at.Y + radius), HashOf(radius, c)));

    /// <summary>Draws a line along the inner side of a rounded box.</summary>
    public void Edge(Rect r, float radius, float width, Color c)
    {
        ReportArea(r, HashOf((radius, width), c));
        r.Inflate(-width / 2, -width / 2);
        Surface.DrawRoundRect(r, radius - width / 2, radius - width / 2, Stroke(width, c));
    }

    public void Line(Vector2 a, Vector2 b, float width, Color c)
    {
        var room = new Rect(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
        room.Inflate(width, width);
        ReportArea(room, HashOf((a, b, width), c));
        Surface.DrawLine(a.X, a.Y, b.X, b.Y, Stroke(width, c));
    }

    /// <summary>
    /// Draws a long thin outline. Only the given places count as drawn on, so that the space between them isn't painted
    /// again.
    /// </summary>
    public void Path(SKPath path, IEnumerable<Rect> places, Color c)
    {
        int look = HashOf(path, c);
        foreach (var place in places) ReportArea(place, look);
        fill.Shader = null;
        fill.Color = WithOpacity(c);
        Surface.DrawPath(path, fill);
    }

    /// <summary>Draws a line that keeps its shape, while its position, width and colour may change.</summary>
    public void Curve(SKPath path, Vector2 at, float width, Color c)
    {
        var room = path.Bounds;
        room.Offset(at.X, at.Y);
        room.Inflate(width, width);
        ReportArea(room, HashOf((path, at, width), c));
        Surface.Save();
        Surface.Translate(at.X, at.Y);
        Surface.DrawPath(path, Stroke(width, c));
        Surface.Restore();
    }

    /// <summary>Draws a soft shadow under a rounded box. Only for Paint.</summary>
    public void Shadow(Rect r, float radius, float blur, Color c)
    {
        ReportArea(r, blur * 1.6f);
        using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur * .6f);
        using var soft = new SKPaint { IsAntialias = true, Color = c, MaskFilter = filter };
        Surface.DrawRoundRect(r, radius, radius, soft);
    }

    private Color WithOpacity(Color c) => Opacity >= 1 ? c : c.WithAlpha((byte)(c.Alpha * Opacity + .5f));

    private SKPaint PaintFor(Fill f, Rect r, int look)
    {
        ReportArea(r, look);
        fill.Shader = f.Shader(r.Top, r.Bottom, r.Width * r.Height * Scale * Scale);
        fill.Color = WithOpacity(fill.Shader == null ? f.First : SKColors.White);
        return fill;
    }

    private SKPaint PaintFor(Color c, Rect r, int look)
    {
        ReportArea(r, look);
        fill.Shader = null;
        fill.Color = WithOpacity(c);
        return fill;
    }

    private SKPaint Stroke(float width, Color c)
    {
        strokePaint.StrokeWidth = width;
        strokePaint.Color = WithOpacity(c);
        return strokePaint;
    }

    // ---- images

    public void Icon(string name, Rect to)
    {
        var drawn = Surface.TotalMatrix;
        float grown = painting ? new Vector2(drawn.ScaleX, drawn.SkewY).Length() : 1;        // the canvas may be turned
        var icon = FindIcon(name, (int)MathF.Round(to.Width * Scale * grown));
        ReportArea(to, HashOf(icon.Image, 0));
        LacksIcon |= icon.IsPending;
        if (icon.Image is { } image) Copy(image, new Vector2(to.Left, to.Top), to.Width / image.Width);
    }

    /// <summary>Returns the icon in the right size, or in another one until that has been read.</summary>
    private Icons.Entry FindIcon(string name, int pixels)
    {
        var other = painting ? null : assets.Icons.Nearest(name, pixels);
        if (IsZooming && other != null) return other;
        if (beside) assets.Icons.Read(name, pixels);
        var icon = assets.Icons.Get(name, pixels, CanWait || other != null);
        if (other == null || !icon.IsPending) return icon;
        HasSubstituteIcon = true;
        return other;
    }

    public void Image(SKImage image, Rect to, bool sharp = false)
    {
        ReportArea(to, HashOf(image, sharp));
        imagePaint.Color = WithOpacity(SKColors.White);
        Surface.DrawImage(image, to, sharp ? exactSampling : smoothSampling, imagePaint);
    }

    internal void Copy(CachedImage look)
    {
        ReportArea(look.Area, HashOf(look, 0));
        if (look.Image is { } image) Copy(image, look.Position, 1 / look.Scale);
    }

    /// <summary>Draws a painted image in another size, until there is one for the right size.</summary>
    internal void Stretch(CachedImage look, Vector2 by)
    {
        var (at, area) = (look.Position * by, look.Area);
        if (look.Image is { } image) Image(image, Rect.Create(at.X, at.Y, area.Width * by.X, area.Height * by.Y));
    }

    /// <summary>
    /// Draws an image that was made for this size. At rest it is placed on whole pixels, which is sharp and fast.
    /// </summary>
    private void Copy(SKImage image, Vector2 at, float unitsPerPixel)
    {
        imagePaint.Color = WithOpacity(SKColors.White);
        bool isActualSize = deviceTransform.M12 == 0 && MathF.Abs(deviceTransform.M11 * unitsPerPixel - 1) < .002f;
        if (!painting && !usedCanvas && isActualSize)
        {
            var p = Vector2.Transform(at, deviceTransform);
            Surface.SetMatrix(SKMatrix.Identity);
            Surface.DrawImage(image, MathF.Round(p.X), MathF.Round(p.Y), exactSampling, imagePaint);
            SetMatrix();
            return;
        }
        var to = Rect.Create(at.X, at.Y, image.Width * unitsPerPixel, image.Height * unitsPerPixel);
        Surface.DrawImage(image, to, smoothSampling, imagePaint);
    }
}
