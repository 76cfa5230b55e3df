/*
 * Takes its scenery from Meadow and replaces only the ground cover, with faint arcs as ripples.
 */
namespace Zimoweave;

/// <summary>Dunes with ripples from the wind.</summary>
internal sealed class Desert : Meadow
{
    protected override void DrawGroundCover(Vector2 position, int i)
    {
        var ripple = Arc(position - V(46, 0), position - V(0, 16), position + V(46, 4));
        c.Line(ripple, 5, scenery.Near[^1].Darker().Fade(.22f));
    }
}
