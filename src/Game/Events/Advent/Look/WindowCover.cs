namespace Zimoweave;

/// <summary>
/// What covers a window of the house until it is opened. Coordinates start from the middle of the window. The opening
/// is 116 wide and 132 high.
/// </summary>
internal abstract class WindowCover : Node, IDrawable
{
    /// <summary>Half the size of the opening, and of this node, in which the falling parts have space.</summary>
    protected const float HalfWidth = 58, HalfHeight = 66, HalfSize = 190;
    protected readonly AdventLook look;

    /// <summary>How many seconds it takes to open.</summary>
    public virtual float Duration => 1;

    protected WindowCover(AdventLook look)
    {
        this.look = look;
        Size = 2 * HalfSize;
        Touchable = false;
    }

    /// <summary>Draws the cover with its middle at (0, 0).</summary>
    public void DrawInto(ClayPen clay)
    {
        clay.Canvas.Translate(-HalfSize, -HalfSize);
        IDrawable.DrawChildren(this, clay);
        clay.Canvas.Translate(HalfSize, HalfSize);
    }

    /// <summary>Shows the cover at a moment of its opening: from 0, shut, to 1, open.</summary>
    public abstract void Show(float t);

    protected PicturePart MakePart(float x, float y, Action<ClayPen> draw) =>
        new(HalfSize + x, HalfSize + y, look.Light, draw) { OuterRadius = 110 };

    /// <summary>Returns how much of the time between two moments has passed, from 0 to 1.</summary>
    protected static float InverseLerp(float t, float from, float to) => Math.Clamp((t - from) / (to - from), 0, 1);

    public static WindowCover Of(WindowKind kind, AdventLook look, int day)
    {
        var colour = look.Accents[day % look.Accents.Length];
        return kind switch
        {
            WindowKind.Planks => new Planks(look),
            WindowKind.Shutters => new Shutters(look, colour),
            WindowKind.Blind => new Blind(look, colour),
            WindowKind.Curtains => new Curtains(look, colour),
            WindowKind.Cat => new SillCat(look, day),
            _ => new IcePane(look),
        };
    }
}

/// <summary>
/// A panel that turns on a hinge, which is at (0, 0) of the drawing. The more it turns away from the viewer, the
/// narrower it looks.
/// </summary>
internal sealed class HingedPanel : Node, IDrawable
{
    private const float HalfSize = 80;
    private readonly Action<ClayPen> draw;
    private readonly Light light;

    /// <summary>How wide the panel looks: 1 from the front, 0 from its edge, and below 0 from behind.</summary>
    public float VisibleWidth { get; set { if (Change(ref field, value)) Repaint(); } } = 1;

    public HingedPanel(float x, float y, Light light, Action<ClayPen> draw)
    {
        this.light = light;
        this.draw = draw;
        Anchor = Place.TopLeft;
        Offset = V(x - HalfSize, y - HalfSize);
        Size = 2 * HalfSize;
    }

    protected override void Paint(Pen pen) => DrawInto(new ClayPen(pen, light));

    public void DrawInto(ClayPen clay)
    {
        float width = MathF.Abs(VisibleWidth);
        if (width < .03f) return;
        clay.Canvas.Translate(HalfSize, HalfSize);
        clay.Canvas.Scale(VisibleWidth, 1 + .05f * (1 - width));
        draw(clay);
    }
}
