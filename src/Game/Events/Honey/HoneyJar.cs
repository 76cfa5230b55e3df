/*
 * Builds a jar from three layers: the glass, a clipped filling, and on top the lid or rim with the
 * shine. Changing Fill only moves nodes and repaints nothing, so the level can be animated
 * cheaply. The layers share LidShare and FootShare, which keep the filling between lid and foot.
 */
namespace Zimoweave;

/// <summary>A glass jar, open or closed, whose filling can rise and sink.</summary>
public sealed class HoneyJar : Node
{
    /// <summary>The heights of the lid and of the glass's foot, as parts of the jar's height.</summary>
    private const float LidShare = .16f, FootShare = .05f;
    private readonly Node fillingClip, filling;
    private readonly float fillHeight;

    public HoneyJar(float width, float height, Color colour, bool isOpen = false)
    {
        Width = width;
        Height = height;
        Touchable = false;
        // A jar 200 high has room for 158 of filling, above a foot of 10.
        fillHeight = height * (1 - LidShare - FootShare);
        filling = new Filling(colour) { Width = width, Height = fillHeight };
        fillingClip = new Node
        {
            Width = width, Height = fillHeight, Anchor = Place.Bottom, Offset = new(0, -height * FootShare),
            Clips = true, Children = [filling],
        };
        Children = [new Glass(), fillingClip, new LidAndShine(isOpen)];
        // Runs the setter, which needs both filling nodes, so it has to come after they are made.
        // It hides the filling of a new jar.
        Fill = 0;
    }

    /// <summary>0 is empty, 1 is full.</summary>
    public float Fill
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            // The clipping frame moves, while the filling in it stays in place.
            fillingClip.Translation = new(0, fillHeight * (1 - field));
            // The opposite shift cancels the frame's. With fillHeight 158 and Fill .25 the frame
            // sinks by 118.5 and the filling rises by as much within it, so the lowest 39.5 remain
            // visible.
            filling.Translation = -fillingClip.Translation;
            fillingClip.Active = field > 0;
        }
    }

    /// <summary>
    /// The body begins at 11.2% of the height, higher than the lid's lower edge at 16%, so that no
    /// gap shows between them. The inset shrinks the shape on four sides and its corner radius too.
    /// </summary>
    private static SKPath MakeBodyShape(Vector2 size, float inset) =>
        RoundRect(size.X * .05f + inset, size.Y * LidShare * .7f + inset,
        size.X * .9f - inset * 2, size.Y * (1 - LidShare * .7f) - inset * 2, size.X * .24f - inset);

    private sealed class Glass : ClayPicture
    {
        protected override void Paint(ClayPen c)
        {
            using var body = MakeBodyShape(ActualSize, 0);
            c.Shape(body, new(0xFFDCEBFA), ActualSize.X * .1f, fall: .2f);
        }
    }

    private sealed class Filling(Color colour) : ClayPicture
    {
        protected override object? PaintKey => colour;
        protected override void Paint(ClayPen c)
        {
            float edge = ActualSize.X * .1f;
            // The shape starts three edges above the frame, further than its corner radius of 1.9
            // edges. So the rounded top is clipped off and the honey's surface is straight, while
            // the lower corners stay round.
            using var honey = RoundRect(edge, -edge * 3, ActualSize.X - edge * 2, ActualSize.Y + edge * 3, edge * 1.9f);
            c.Shape(honey, colour, edge, fall: .3f);
        }
    }

    private sealed class LidAndShine(bool isOpen) : ClayPicture
    {
        protected override object? PaintKey => (typeof(LidAndShine), isOpen);
        protected override void Paint(ClayPen c)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            c.Line(V(w * .2f, h * .34f), V(w * .2f, h * .62f), w * .07f, new Color(0xA0FFFFFF));
            c.Dot(V(w * .2f, h * .73f), w * .035f, new Color(0xA0FFFFFF));
            if (isOpen)
                c.Block(w * .1f, h * LidShare * .5f, w * .8f, h * .05f, h * .025f, new(0xFFF2F8FF), h * .012f);
            else c.Block(w * .12f, 0, w * .76f, h * LidShare, h * LidShare * .4f, new(0xFFE0A866), h * .03f);
        }
    }
}
