namespace Engine;

/// <summary>
/// The tool with which a node draws, in its own units. In Paint everything is allowed, because the result is kept as an
/// image. In Draw, which runs often, keep to plain colours and images at their own size: the processor does all the
/// painting, and gradients, blurs and scaled images take 20 to 200 times as long.
/// </summary>
/// <param name="isPainting">True in Paint, false in Draw.</param>
/// <param name="isInBackground">True for a Paint that runs on a background thread. That may wait, so icons are read at
/// once.</param>
public sealed partial class Pen(Assets assets, bool isPainting = false, bool isInBackground = false)
{
    private static readonly SKSamplingOptions smoothSampling = new(SKFilterMode.Linear);
    private static readonly SKSamplingOptions exactSampling = new(SKFilterMode.Nearest);

    private readonly SKPaint fillPaint = new() { IsAntialias = true }, imagePaint = new(), layerPaint = new();
    private readonly SKPaint strokePaint = new()
    {
        IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
    };

    public float Opacity { get; internal set; }
    /// <summary>Pixels per unit. Animations of the scale don't change it.</summary>
    public float Scale { get; internal set; }
    /// <summary>
    /// In Paint: the size for which the node is painted. Use this instead of ActualSize, which may have changed if
    /// Paint runs in the background.
    /// </summary>
    public Vector2 Size { get; private set; }

    /// <summary>
    /// In Paint: true if the image isn't needed at once, because an old one is shown or nobody can see the node yet.
    /// </summary>
    public bool CanWait { get; internal set; }
    /// <summary>
    /// To be called in Paint, if <see cref="CanWait"/> is true and something it needs is still being made: Paint is
    /// then called again later.
    /// </summary>
    public void PaintAgainLater() => IsIncomplete = true;

    // ---- shapes

    public void Box(Rect area, float radius, Color colour)
    {
        ReportArea(area, HashOf(radius, WithOpacity(colour)));
        DrawBox(area, radius, FillPaint(colour));
    }

    public void Box(Rect area, float radius, Fill fill)
    {
        ReportArea(area, HashOf(radius, fill));
        DrawBox(area, radius, FillPaint(fill, area));
    }

    private void DrawBox(Rect area, float radius, SKPaint paint)
    {
        if (radius <= 0) TargetCanvas.DrawRect(area, paint);
        else TargetCanvas.DrawRoundRect(area, radius, radius, paint);
    }

    /// <summary>Draws a line along the inner side of a rounded box.</summary>
    public void BoxOutline(Rect box, float radius, float width, Color colour)
    {
        ReportArea(box, HashOf((radius, width), colour));
        box.Inflate(-width / 2, -width / 2);
        TargetCanvas.DrawRoundRect(box, radius - width / 2, radius - width / 2, StrokePaint(width, colour));
    }

    /// <summary>Draws a soft shadow under a rounded box. Only for Paint.</summary>
    public void Shadow(Rect box, float radius, float blur, Color colour)
    {
        ReportArea(box, blur * 1.6f);
        using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur * .6f);
        using var paint = new SKPaint { IsAntialias = true, Color = colour, MaskFilter = filter };
        TargetCanvas.DrawRoundRect(box, radius, radius, paint);
    }

    public void Circle(Vector2 center, float radius, Color colour)
    {
        var area = new Rect(center.X - radius, center.Y - radius, center.X + radius, center.Y + radius);
        ReportArea(area, HashOf(radius, colour));
        TargetCanvas.DrawCircle(center.X, center.Y, radius, FillPaint(colour));
    }

    public void Line(Vector2 a, Vector2 b, float width, Color colour)
    {
        var area = new Rect(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
        area.Inflate(width, width);
        ReportArea(area, HashOf((a, b, width), colour));
        TargetCanvas.DrawLine(a.X, a.Y, b.X, b.Y, StrokePaint(width, colour));
    }

    /// <summary>Draws a line that keeps its shape, while its position, width and colour may change.</summary>
    public void StrokePath(SKPath path, Vector2 position, float width, Color colour)
    {
        var area = path.Bounds;
        area.Offset(position.X, position.Y);
        area.Inflate(width, width);
        ReportArea(area, HashOf((path, position, width), colour));
        TargetCanvas.Save();
        TargetCanvas.Translate(position.X, position.Y);
        TargetCanvas.DrawPath(path, StrokePaint(width, colour));
        TargetCanvas.Restore();
    }

    public void Path(SKPath path, Color colour)
    {
        ReportArea(path.Bounds, UnknownHash);
        TargetCanvas.DrawPath(path, FillPaint(colour));
    }

    public void Path(SKPath path, Fill fill)
    {
        var area = path.Bounds;
        ReportArea(area, UnknownHash);
        TargetCanvas.DrawPath(path, FillPaint(fill, area));
    }

    /// <summary>
    /// Draws a long thin outline. Only the given areas count as drawn on, so that the space between them isn't painted
    /// again.
    /// </summary>
    public void Path(SKPath path, IEnumerable<Rect> areas, Color colour)
    {
        int hash = HashOf(path, colour);
        foreach (var area in areas) ReportArea(area, hash);
        TargetCanvas.DrawPath(path, FillPaint(colour));
    }

    private SKPaint FillPaint(Color colour)
    {
        fillPaint.Shader = null;
        fillPaint.Color = WithOpacity(colour);
        return fillPaint;
    }

    private SKPaint FillPaint(Fill fill, Rect area)
    {
        float pixels = area.Width * area.Height * Scale * Scale;
        fillPaint.Shader = fill.Shader(area.Top, area.Bottom, pixels);
        fillPaint.Color = WithOpacity(fillPaint.Shader == null ? fill.FirstColour : SKColors.White);
        return fillPaint;
    }

    private SKPaint StrokePaint(float width, Color colour)
    {
        strokePaint.StrokeWidth = width;
        strokePaint.Color = WithOpacity(colour);
        return strokePaint;
    }

    private Color WithOpacity(Color colour) =>
        Opacity >= 1 ? colour : colour.WithAlpha((byte)(colour.Alpha * Opacity + .5f));

    // ---- icons and images

    public void Icon(string name, Rect area)
    {
        float canvasScale = 1;
        if (isPainting)
        {
            var transform = TargetCanvas.TotalMatrix;
            canvasScale = new Vector2(transform.ScaleX, transform.SkewY).Length();  // the canvas may be turned
        }
        var icon = FindIcon(name, (int)MathF.Round(area.Width * Scale * canvasScale));
        ReportArea(area, HashOf(icon.Image, 0));
        IsIncomplete |= icon.IsPending;
        if (icon.Image is { } image) DrawAtOwnSize(image, new Vector2(area.Left, area.Top), area.Width / image.Width);
    }

    /// <summary>Returns the icon in the right size, or in another one until that has been read.</summary>
    private Icons.Entry FindIcon(string name, int pixels)
    {
        var substitute = isPainting ? null : assets.Icons.Nearest(name, pixels);
        if (IsZooming && substitute != null) return substitute;
        if (isInBackground) assets.Icons.Read(name, pixels);
        var icon = assets.Icons.Get(name, pixels, CanWait || substitute != null);
        if (substitute == null || !icon.IsPending) return icon;
        HasSubstituteIcon = true;
        return substitute;
    }

    /// <param name="sharp">True keeps the edges of the pixels sharp when a small image is shown large.</param>
    public void Image(SKImage image, Rect area, bool sharp = false)
    {
        ReportArea(area, HashOf(image, sharp));
        imagePaint.Color = WithOpacity(SKColors.White);
        TargetCanvas.DrawImage(image, area, sharp ? exactSampling : smoothSampling, imagePaint);
    }

    /// <summary>
    /// Draws an image that was made for this size. At rest it is placed on whole pixels, which is sharp and fast.
    /// </summary>
    private void DrawAtOwnSize(SKImage image, Vector2 position, float unitsPerPixel)
    {
        imagePaint.Color = WithOpacity(SKColors.White);
        bool isActualSize = deviceTransform.M12 == 0 && MathF.Abs(deviceTransform.M11 * unitsPerPixel - 1) < .002f;
        if (!isPainting && !usedCanvas && isActualSize)
        {
            var pixel = Vector2.Transform(position, deviceTransform);
            TargetCanvas.SetMatrix(SKMatrix.Identity);
            TargetCanvas.DrawImage(image, MathF.Round(pixel.X), MathF.Round(pixel.Y), exactSampling, imagePaint);
            ApplyDeviceTransform();
            return;
        }
        var area = Rect.Create(position.X, position.Y, image.Width * unitsPerPixel, image.Height * unitsPerPixel);
        TargetCanvas.DrawImage(image, area, smoothSampling, imagePaint);
    }

    // ---- drawings for which the pen has no method

    /// <summary>
    /// The Skia canvas. Call <see cref="ReportArea(Rect, float)"/> to tell which area the drawing covers.
    /// </summary>
    public SKCanvas Canvas
    {
        get
        {
            usedCanvas = true;
            mayLackPieces = true;
            return TargetCanvas;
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
            return TargetCanvas;
        }
    }

    /// <summary>Tells which area a drawing on the canvas covers, and how much more on each side.</summary>
    public void ReportArea(Rect area, float more = 0)
    {
        area.Inflate(more, more);
        ReportArea(area, UnknownHash);
    }
}
