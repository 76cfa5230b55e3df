/*
 * Gives ticket pieces their common look. MakeHoles returns discs that the caller cuts out of its
 * shape before it passes the shape to Draw, which paints shadow, edge, surface and fibres in that
 * order.
 */
namespace Zimoweave;

/// <summary>Draws thick, soft paper with rows of little holes along which it can be torn.</summary>
internal static class TicketPaper
{
    private const float HoleRadius = 5.2f, HoleSpacing = 19;
    private static readonly Color paper = new(0xFFFFF7E6), edge = new(0xFFE2C79C), fibre = new(0xFFD9BC8C);

    /// <summary>Returns the half holes along one edge of a piece of paper.</summary>
    public static SKPath MakeHoles(Vector2 from, Vector2 to)
    {
        float length = Vector2.Distance(from, to);
        // The spacing is stretched to fit whole holes: a length of 84 gets 4 holes, 21 apart, the
        // first 10.5 from the end. Edges of equal length therefore match.
        int count = Math.Max(1, (int)MathF.Round(length / HoleSpacing));
        return Union(Enumerable.Range(0, count)
            .Select(i => Disc(Vector2.Lerp(from, to, (i + .5f) / count), HoleRadius)));
    }

    public static void Draw(ClayPen c, SKPath shape, int seed)
    {
        c.Blur(shape.Moved(5, 17), 9, new Color(0xFF6B3A2A).Fade(.36f));
        c.Flat(shape.Moved(0, 8), edge);
        c.Flat(shape.Moved(0, 4), edge.Mix(paper, .35f));
        c.Gradient(shape, SKColors.White.Mix(paper, .3f), paper, paper.Mix(edge, .14f));
        // A fixed seed puts the fibres in the same places at each repaint.
        var random = new Random(seed);
        var bounds = shape.Bounds;
        c.DrawInside(shape, () =>
        {
            for (int i = 0; i < bounds.Width * bounds.Height / 2600; i++)
            {
                float x = bounds.Left + random.NextSingle() * bounds.Width;
                float y = bounds.Top + random.NextSingle() * bounds.Height;
                var start = V(x, y);
                c.Line(start, start + OvalPoint(random.NextSingle(), 9, 9), 2, fibre.Fade(.3f));
            }
        });
    }
}
