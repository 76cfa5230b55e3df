namespace Engine;

/// <summary>
/// Draws in a node's own units. In Paint anything goes: it happens once. In Draw, every frame, keep to plain colours
/// and images at their own size: on a memory surface gradients, blurs and scaled images cost 20 to 200 times as much.
/// </summary>
/// <param name="beside">In Paint, on a thread that may wait: icons are read at once.</param>
public sealed class Pen(Assets assets, bool painting = false, bool beside = false)
{
    /// <summary>
    /// All images have the byte order of the screen: a copy between different orders is ten times slower.
    /// </summary>
    internal static readonly SKImageInfo Format = new(1, 1, SKColorType.Bgra8888, SKAlphaType.Premul);

    /// <summary>For a place of a picture that lies in plain memory; one draws on it as on the whole.</summary>
    internal static SKSurface SurfaceOn(nint pixels, int pitch, SKRectI place)
    {
        var part = SKSurface.Create(
            Format.WithSize(place.Width, place.Height), pixels + place.Top * pitch + place.Left * 4, pitch);
        part.Canvas.Translate(-place.Left, -place.Top);
        return part;
    }

    private static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear), exact = new(SKFilterMode.Nearest);

    private readonly SKPaint fill = new() { IsAntialias = true }, picture = new(), veil = new();
    private readonly SKPaint line = new()
    {
        IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
    };

    private Matrix3x2 device;
    private Rect reached;
    private bool drawnByHand, isLoose;

    internal SKCanvas Surface { get; private set; } = null!;
    internal bool Clipped;
    /// <summary>It draws nothing, and only learns what will be needed.</summary>
    internal bool IsBlind => Surface is SKNoDrawCanvas;
    /// <summary>An icon was asked for that is still to be read.</summary>
    internal bool LacksIcon { get; private set; }

    /// <summary>In Paint: an old image is shown meanwhile, or nobody sees it yet.</summary>
    public bool CanWait { get; internal set; }

    /// <summary>In Paint, when it can wait: what it needs is still being made. It is called again.</summary>
    public void ComeLater() => LacksIcon = true;

    /// <summary>In Draw: the scale is another one in every frame.</summary>
    internal bool IsZooming;
    /// <summary>An icon was drawn from another size than its own, which is still being read.</summary>
    internal bool HasMakeshift { get; private set; }

    /// <summary>For drawings that the pen doesn't know. Tell <see cref="Use"/> how far they reach.</summary>
    public SKCanvas Canvas
    {
        get
        {
            drawnByHand = isLoose = true;
            return Surface;
        }
    }

    /// <summary>
    /// The same for who tells <see cref="Use(Rect, float)"/> of each thing by itself: in Draw, what lies between them
    /// isn't painted again.
    /// </summary>
    public SKCanvas SparseCanvas
    {
        get
        {
            drawnByHand = true;
            return Surface;
        }
    }

    public float Opacity { get; internal set; }
    /// <summary>Pixels for one unit, when nothing is in motion.</summary>
    public float Scale { get; internal set; }
    private float Base { get; set; }
    /// <summary>The size for which a node paints. Its own may be another by now, if it paints beside the game.</summary>
    public Vector2 Room { get; private set; }

    internal void Begin(SKCanvas canvas, float scale, Vector2 room = default)
    {
        Room = room;
        (Surface, Base, Scale, Opacity) = (canvas, scale, scale, 1);
        (reached, device) = (Rect.Empty, Matrix3x2.CreateScale(scale));
        drawnByHand = isLoose = LacksIcon = Clipped = false;
    }

    internal void GoOn(SKCanvas canvas) => Surface = canvas;

    /// <summary>Draws nowhere from now on. Returns the surface to look at again.</summary>
    internal SKCanvas LookAway()
    {
        var seen = Surface;
        var size = seen.DeviceClipBounds;
        Surface = new SKNoDrawCanvas(size.Right, size.Bottom);
        return seen;
    }

    internal void LookAt(SKCanvas surface)
    {
        Surface.Dispose();
        Surface = surface;
    }

    // ---- how far it draws: in Paint in the node's units, in Draw in pixels of the screen

    internal Rect Used => reached;
    /// <summary>In Draw: everything that the node has drawn.</summary>
    internal readonly List<Piece> Pieces = [];
    private const int Unknown = 0;

    public void Use(Rect r, float more = 0)
    {
        r.Inflate(more, more);
        Use(r, Unknown);
    }

    private void Use(Rect r, int look)
    {
        // A drawing made by hand may move and scale its canvas.
        r = painting || drawnByHand ? Surface.TotalMatrix.MapRect(r) : Mapped(r);
        if (painting && (r = Uncut(r, Surface)).IsEmpty) return;
        reached = reached.IsEmpty ? r : Rect.Union(reached, r);
        if (!painting) Pieces.Add(new(r, look));
    }

    /// <summary>What a clip cuts off needs no room, save an edge that stays soft when the image is turned.</summary>
    public static Rect Uncut(Rect r, SKCanvas canvas)
    {
        Rect clip = canvas.DeviceClipBounds;
        clip.Inflate(2, 2);
        return Rect.Intersect(r, clip);
    }

    private Rect Mapped(Rect r)
    {
        var a = Vector2.Transform(new(r.Left, r.Top), device);
        var b = Vector2.Transform(new(r.Right, r.Bottom), device);
        if (device.M12 == 0) return new Rect(a.X, a.Y, b.X, b.Y).Standardized;
        var c = Vector2.Transform(new(r.Right, r.Top), device);
        var d = Vector2.Transform(new(r.Left, r.Bottom), device);
        var low = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var high = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new Rect(low.X, low.Y, high.X, high.Y);
    }

    private readonly SKPictureRecorder recorder = new();

    /// <param name="isKept">What it draws can be drawn again as it is.</param>
    /// <returns>The surface that it draws on, for <see cref="EndNode"/>.</returns>
    internal SKCanvas BeginNode(in Matrix3x2 world, float opacity, bool isKept)
    {
        (Opacity, reached, drawnByHand, isLoose, LacksIcon, HasMakeshift) =
            (opacity, Rect.Empty, false, false, false, false);
        Pieces.Clear();
        var surface = Surface;
        if (isKept && !IsBlind) Surface = recorder.BeginRecording(Surface.DeviceClipBounds, true);
        Surface.Save();                     // so a small place is painted without looking at what lies elsewhere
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

    /// <summary>It is known what each piece looks like.</summary>
    internal bool KnowsPieces => !isLoose && Pieces.Count <= MostPieces;
    private const int MostPieces = 500;

    /// <summary>The pixels that the node has touched since it began.</summary>
    internal Rect Reached(Vector2 size)
    {
        if (!isLoose || !reached.IsEmpty) return reached;
        return Mapped(new Rect(-size.X / 4, -size.Y / 4, size.X * 1.25f, size.Y * 1.25f));
    }

    internal void BeginLayer(float opacity)
    {
        veil.Color = SKColors.White.WithAlpha((byte)(opacity * 255));
        Surface.SaveLayer(veil);
    }

    /// <summary>
    /// At rest every node begins on a whole pixel, so that its parts don't tremble against each other when it slides.
    /// </summary>
    internal Matrix3x2 Snap(Matrix3x2 m)
    {
        if (m.M12 != 0 || MathF.Abs(m.M11 * Base - Scale) >= 1e-3f) return m;
        m.M31 = MathF.Round(m.M31 * Base) / Base;
        m.M32 = MathF.Round(m.M32 * Base) / Base;
        return m;
    }

    internal void Set(in Matrix3x2 world)
    {
        device = world * Matrix3x2.CreateScale(Base);
        SetMatrix();
    }

    private void SetMatrix() => Surface.SetMatrix(new SKMatrix(
        device.M11, device.M21, device.M31, device.M12, device.M22, device.M32, 0, 0, 1));

    // ---- shapes

    public void Box(Rect r, float radius, Color c) => Box(r, radius, With(c, r, LookOf(radius, Seen(c))));
    public void Box(Rect r, float radius, Fill f) => Box(r, radius, With(f, r, LookOf(radius, f)));

    private int LookOf<T1, T2>(T1 one, T2 two) => painting ? 0 : HashCode.Combine(one, two, Opacity);

    private void Box(Rect r, float radius, SKPaint paint)
    {
        if (radius <= 0) Surface.DrawRect(r, paint);
        else Surface.DrawRoundRect(r, radius, radius, paint);
    }

    public void Path(SKPath path, Fill f) => Surface.DrawPath(path, With(f, path.Bounds, Unknown));
    public void Path(SKPath path, Color c) => Surface.DrawPath(path, With(c, path.Bounds, Unknown));

    public void Circle(Vector2 at, float radius, Color c) => Surface.DrawCircle(at.X, at.Y, radius,
        With(c, new Rect(at.X - radius, at.Y - radius, at.X + radius, at.Y + radius), LookOf(radius, c)));

    /// <summary>A line along the inner side of a rounded box.</summary>
    public void Edge(Rect r, float radius, float width, Color c)
    {
        Use(r, LookOf((radius, width), c));
        r.Inflate(-width / 2, -width / 2);
        Surface.DrawRoundRect(r, radius - width / 2, radius - width / 2, Stroke(width, c));
    }

    public void Line(Vector2 a, Vector2 b, float width, Color c)
    {
        var room = new Rect(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
        room.Inflate(width, width);
        Use(room, LookOf((a, b, width), c));
        Surface.DrawLine(a.X, a.Y, b.X, b.Y, Stroke(width, c));
    }

    /// <summary>A long thin outline, of which only these places have anything in them.</summary>
    public void Path(SKPath path, IEnumerable<Rect> places, Color c)
    {
        int look = LookOf(path, c);
        foreach (var place in places) Use(place, look);
        fill.Shader = null;
        fill.Color = Seen(c);
        Surface.DrawPath(path, fill);
    }

    /// <summary>A line that stays as it is, and only moves, and changes its width and colour.</summary>
    public void Curve(SKPath path, Vector2 at, float width, Color c)
    {
        var room = path.Bounds;
        room.Offset(at.X, at.Y);
        room.Inflate(width, width);
        Use(room, LookOf((path, at, width), c));
        Surface.Save();
        Surface.Translate(at.X, at.Y);
        Surface.DrawPath(path, Stroke(width, c));
        Surface.Restore();
    }

    /// <summary>A soft shadow under a rounded box. Only in Paint.</summary>
    public void Shadow(Rect r, float radius, float blur, Color c)
    {
        Use(r, blur * 1.6f);
        using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur * .6f);
        using var soft = new SKPaint { IsAntialias = true, Color = c, MaskFilter = filter };
        Surface.DrawRoundRect(r, radius, radius, soft);
    }

    private Color Seen(Color c) => Opacity >= 1 ? c : c.WithAlpha((byte)(c.Alpha * Opacity + .5f));

    private SKPaint With(Fill f, Rect r, int look)
    {
        Use(r, look);
        fill.Shader = f.Shader(r.Top, r.Bottom, r.Width * r.Height * Scale * Scale);
        fill.Color = Seen(fill.Shader == null ? f.First : SKColors.White);
        return fill;
    }

    private SKPaint With(Color c, Rect r, int look)
    {
        Use(r, look);
        fill.Shader = null;
        fill.Color = Seen(c);
        return fill;
    }

    private SKPaint Stroke(float width, Color c)
    {
        line.StrokeWidth = width;
        line.Color = Seen(c);
        return line;
    }

    // ---- images

    public void Icon(string name, Rect to)
    {
        var drawn = Surface.TotalMatrix;
        float grown = painting ? new Vector2(drawn.ScaleX, drawn.SkewY).Length() : 1;        // it may be turned
        var icon = Find(name, (int)MathF.Round(to.Width * Scale * grown));
        Use(to, LookOf(icon.Image, 0));
        LacksIcon |= icon.IsPending;
        if (icon.Image is { } image) Copy(image, new Vector2(to.Left, to.Top), to.Width / image.Width);
    }

    /// <summary>Until the right size has been read, another one will do.</summary>
    private Icons.Entry Find(string name, int pixels)
    {
        var other = painting ? null : assets.Icons.Nearest(name, pixels);
        if (IsZooming && other != null) return other;
        if (beside) assets.Icons.Read(name, pixels);
        var icon = assets.Icons.Of(name, pixels, CanWait || other != null);
        if (other == null || !icon.IsPending) return icon;
        HasMakeshift = true;
        return other;
    }

    public void Image(SKImage image, Rect to, bool sharp = false)
    {
        Use(to, LookOf(image, sharp));
        picture.Color = Seen(SKColors.White);
        Surface.DrawImage(image, to, sharp ? exact : smooth, picture);
    }

    internal void Copy(Look look)
    {
        Use(look.Area, LookOf(look, 0));
        if (look.Image is { } image) Copy(image, look.At, 1 / look.Scale);
    }

    /// <summary>Until there is one for this size, another will do.</summary>
    internal void Stretch(Look look, Vector2 by)
    {
        var (at, area) = (look.At * by, look.Area);
        if (look.Image is { } image) Image(image, Rect.Create(at.X, at.Y, area.Width * by.X, area.Height * by.Y));
    }

    /// <summary>An image made for this size: at rest it is laid on whole pixels, sharp and fast.</summary>
    private void Copy(SKImage image, Vector2 at, float unitsPerPixel)
    {
        picture.Color = Seen(SKColors.White);
        if (!painting && !drawnByHand && device.M12 == 0 && MathF.Abs(device.M11 * unitsPerPixel - 1) < .002f)
        {
            var p = Vector2.Transform(at, device);
            Surface.SetMatrix(SKMatrix.Identity);
            Surface.DrawImage(image, MathF.Round(p.X), MathF.Round(p.Y), exact, picture);
            SetMatrix();
            return;
        }
        var to = Rect.Create(at.X, at.Y, image.Width * unitsPerPixel, image.Height * unitsPerPixel);
        Surface.DrawImage(image, to, smooth, picture);
    }
}
