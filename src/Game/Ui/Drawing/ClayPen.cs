namespace Zimoweave;

/// <summary>The light in a picture: the colour that it gives to bright parts, and the colour of the shadows.</summary>
public sealed record Light(Color Sun, Color Shade)
{
    public static readonly Light Noon = new(new(0xFFFFF6C8), new(0xFF5A50B4));
}

/// <summary>
/// Draws shapes that look like soft clay toys, lit from above left: a gentle gradient, a light inner edge, and an inner
/// shade that is richer, not greyer. This is slow, so use it only for what is painted once. Line, Flat and Dot are fast
/// enough for every frame.
/// </summary>
public sealed class ClayPen
{
    private const float LightTint = .1f;
    /// <summary>
    /// The strongest blur that is drawn directly, in pixels. The drawing library would cut off a stronger one, because
    /// it looks no further than 128 pixels beyond the part of a picture that a thread paints.
    /// </summary>
    private const float MaxBlur = 40;

    private readonly Pen? pen;
    private readonly SKCanvas canvas;

    /// <summary>Pixels for one unit.</summary>
    private float Scale => canvas.TotalMatrix.MapRadius(1) * (pen?.Scale ?? 1);

    /// <summary>The canvas, for anything that this class can't draw.</summary>
    public SKCanvas Canvas => pen?.Canvas ?? canvas;
    public Light Light { get; }
    /// <summary>The area that was drawn on so far, in pixels. Only for drawings without a pen.</summary>
    public Rect DrawnArea { get; private set; }

    public ClayPen(Pen pen, Light light) : this(pen.SparseCanvas, light) => this.pen = pen;

    /// <summary>Draws on any canvas, without a pen.</summary>
    public ClayPen(SKCanvas canvas, Light light)
    {
        this.canvas = canvas;
        Light = light;
    }

    /// <summary>Draws a shape that looks like soft clay.</summary>
    /// <param name="depth">How thick the thing looks: about a tenth of its size.</param>
    /// <param name="shine">How bright the upper edge is.</param>
    /// <param name="fall">How much richer the colour gets towards the bottom; use little for wide ground.</param>
    public void Shape(SKPath shape, Color colour, float depth = 14, float shine = .6f, float fall = .45f)
    {
        Color dark = colour.Darker().Mix(Light.Shade, LightTint), bright = colour.Lighter().Mix(Light.Sun, LightTint);
        Gradient(shape, colour.Mix(bright, fall), colour, colour.Mix(dark, fall));
        DrawInside(shape, () =>
        {
            InnerEdge(shape, V(-depth * .30f, -depth * .80f), depth * .75f, dark.Fade(.75f));
            InnerEdge(shape, V(depth * .25f, depth * .50f), depth * .45f, bright.Fade(shine));
        });
    }

    /// <summary>Draws a rounded box.</summary>
    public void Block(float left, float top, float width, float height, float radius, Color colour, float depth = 8) =>
        Shape(RoundRect(left, top, width, height, radius), colour, depth);

    public void Ball(float x, float y, float halfWidth, float halfHeight, Color colour, float depth = 8) =>
        Shape(Oval(x, y, halfWidth, halfHeight), colour, depth);

    /// <summary>Fills a shape with a gradient of these colours, from top to bottom.</summary>
    public void Gradient(SKPath shape, params Color[] colours)
    {
        var bounds = shape.Bounds;
        using var shader = Fill.VerticalGradient(colours, bounds.Top, bounds.Bottom,
            bounds.Width * bounds.Height * Scale * Scale);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        ReportArea(bounds);
        canvas.DrawPath(shape, paint);
    }

    /// <summary>
    /// Draws everything outside the moved outline, blurred. Clipped to the shape, this is a soft inner edge.
    /// </summary>
    public void InnerEdge(SKPath shape, Vector2 offset, float blur, Color colour)
    {
        var bounds = shape.Bounds;
        bounds.Inflate(blur * 6, blur * 6);
        using var builder = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        builder.AddRect(bounds);
        builder.AddPath(shape, offset.X, offset.Y, SKPathAddMode.Append);
        using var outside = builder.Detach();
        DrawBlurred(outside, blur, colour);
    }

    /// <summary>Draws the soft shadow of a thing on the ground where it stands.</summary>
    public void Shadow(float x, float halfWidth, float strength = .22f) =>
        Blur(Oval(x + halfWidth * .15f, 0, halfWidth, halfWidth * .32f), halfWidth * .13f, Light.Shade.Fade(strength));

    public void Blur(SKPath shape, float blur, Color colour)
    {
        ReportArea(shape.Bounds, blur * 2.5f);
        DrawBlurred(shape, blur, colour);
    }

    /// <summary>
    /// Draws a round light that fades to nothing. It is as soft as a wide blur, but cheap at any size, and doesn't make
    /// the picture's image larger.
    /// </summary>
    public void Glow(Vector2 position, float radius, Color colour)
    {
        using var shader = SKShader.CreateRadialGradient(new(position.X, position.Y), radius, [colour, colour.Fade(0)],
            SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        Canvas.DrawCircle(position.X, position.Y, radius, paint);
    }

    public void Flat(SKPath shape, Color colour)
    {
        ReportArea(shape.Bounds);
        using var paint = new SKPaint { IsAntialias = true, Color = colour };
        canvas.DrawPath(shape, paint);
    }

    public void Dot(Vector2 position, float radius, Color colour) => Flat(Disc(position, radius), colour);

    public void Line(SKPath path, float width, Color colour)
    {
        ReportArea(path.Bounds, width);
        using var paint = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, Color = colour,
            StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawPath(path, paint);
    }

    /// <summary>Draws a dashed line, for stitches, road marks or railway sleepers.</summary>
    public void Dashes(SKPath path, float width, Color colour, float dashLength, float gapLength)
    {
        using var dash = SKPathEffect.CreateDash([dashLength, gapLength], 0);
        using var paint = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, Color = colour, PathEffect = dash,
            StrokeCap = gapLength > width ? SKStrokeCap.Round : SKStrokeCap.Butt,
        };
        ReportArea(path.Bounds, width);
        canvas.DrawPath(path, paint);
    }

    public void Line(Vector2 from, Vector2 to, float width, Color colour) => Line(Polyline(from, to), width, colour);

    /// <summary>Draws a thing in units of a hundredth of its size, with (0, 0) at the point where it stands.</summary>
    public void DrawAt(float x, float y, float size, Action draw)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(size / 100);
        draw();
        canvas.Restore();
    }

    /// <summary>Draws one part of a figure that doesn't move, turned around its joint.</summary>
    public void DrawPart(Vector2 position, float angle, Action<ClayPen> draw, float size = 1, bool mirrored = false)
    {
        canvas.Save();
        canvas.Translate(position.X, position.Y);
        canvas.RotateRadians(angle);
        canvas.Scale(mirrored ? -size : size, size);
        draw(this);
        canvas.Restore();
    }

    /// <param name="degrees">The angle by which the thing is turned around the point where it stands.</param>
    public void DrawTilted(float x, float y, float degrees, Action draw) =>
        DrawPart(V(x, y), degrees * MathF.PI / 180, _ => draw());

    /// <summary>Draws the same part on the left, mirrored, and on the right.</summary>
    /// <param name="angle">The angle by which both are raised.</param>
    public void DrawPair(Vector2 position, float angle, Action<ClayPen> draw, float size = 1)
    {
        DrawPart(V(-position.X, position.Y), -angle, draw, size, mirrored: true);
        DrawPart(position, angle, draw, size);
    }

    /// <summary>Draws something that is visible only inside the outline.</summary>
    public void DrawInside(SKPath outline, Action draw)
    {
        canvas.Save();
        canvas.ClipPath(outline, SKClipOperation.Intersect, true);
        draw();
        canvas.Restore();
    }

    /// <summary>Draws an icon that stands on this point.</summary>
    public void Icon(string name, float x, float y, float size, float shadow = 40) => DrawAt(x, y, size, () =>
    {
        if (shadow > 0) Shadow(0, shadow);
        var bounds = Rect.Create(-50, -96, 100, 100);
        if (pen != null)
        {
            pen.Icon(name, bounds);
            return;
        }
        int pixels = (int)canvas.TotalMatrix.MapRadius(100);
        if (App.Current.Assets.Icon(name, pixels) is { } icon)
            canvas.DrawImage(icon, bounds, RenderedImage.SmoothSampling);
    });

    private void ReportArea(Rect bounds, float margin = 0)
    {
        if (pen != null)
        {
            pen.ReportArea(bounds, margin);
            return;
        }
        bounds.Inflate(margin, margin);
        bounds = Pen.VisiblePart(canvas.TotalMatrix.MapRect(bounds), canvas);
        if (bounds.IsEmpty) return;
        DrawnArea = DrawnArea.IsEmpty ? bounds : Rect.Union(DrawnArea, bounds);
    }

    /// <summary>
    /// Draws a blurred shape. If the blur is too strong, the shape is drawn small and then enlarged, which looks the
    /// same.
    /// </summary>
    private void DrawBlurred(SKPath shape, float blur, Color colour)
    {
        using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using var paint = new SKPaint { IsAntialias = true, Color = colour, MaskFilter = filter };
        if (blur * Scale < MaxBlur)
        {
            canvas.DrawPath(shape, paint);
            return;
        }
        var bounds = shape.Bounds;
        bounds.Inflate(3 * blur, 3 * blur);
        using var smallImage = new RenderedImage(bounds, 8 / blur, c => c.DrawPath(shape, paint));
        smallImage.DrawSmooth(canvas);
    }
}
