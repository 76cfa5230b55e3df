using static Zimoweave.Outlines;

namespace Zimoweave.Art;

/// <summary>Draws plain signs for buttons and hints, in the colour and with the round strokes of the "?".</summary>
internal static class Signs
{
    private const float Stroke = 50;
    private static readonly Color ink = Tone.Blue.Edge;

    /// <param name="direction">1 points to the right, -1 to the left.</param>
    public static Action<ClayPen> Arrow(int direction) => c =>
    {
        c.Line(V(160 - direction * 100, 160), V(160 + direction * 92, 160), Stroke, ink);
        var head = Polyline(V(160 + direction * 12, 74), V(160 + direction * 98, 160), V(160 + direction * 12, 246));
        c.Line(head, Stroke, ink);
    };

    public static void Play(ClayPen c) => c.Flat(Polygon(30, V(84, 44), V(276, 160), V(84, 276)), ink);

    public static void FastForward(ClayPen c)
    {
        foreach (float x in new[] { 18f, 154f }) c.Flat(Polygon(22, V(x, 62), V(x + 150, 160), V(x, 258)), ink);
    }

    /// <summary>Draws the "i" sign, on its own white disc, because it overlaps the corner of other things.</summary>
    public static void Information(ClayPen c)
    {
        c.Dot(V(160, 160), 148, ink);
        c.Dot(V(160, 160), 120, SKColors.White);
        c.Dot(V(160, 102), 25, ink);
        c.Line(V(160, 164), V(160, 224), 44, ink);
    }

    /// <summary>Draws the sign for "no connection": radio waves, crossed out.</summary>
    public static void Offline(ClayPen c)
    {
        var (from, to) = (V(58, 44), V(262, 248));
        using var gap = Polyline(from, to).Thickened(70, line: true);
        c.Dot(V(160, 262), 27, ink);
        foreach (float radius in new[] { 76, 136, 196 })
        {
            var along = Enumerable.Range(-4, 9).Select(i => V(160, 262) + OvalPoint(i / 33f - .25f, radius, radius));
            using var wave = Curve([.. along]).Thickened(36, line: true);
            c.Flat(wave.Without(gap), ink);
        }
        c.Line(from, to, 34, ink);
    }
}
