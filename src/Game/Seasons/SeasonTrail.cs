using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The ornaments that a season puts along an island's path.</summary>
/// <param name="lights">The colours of the lamps on both edges.</param>
/// <param name="beside">Icons that stand here and there beside the stones.</param>
public sealed record Trimmings(string lights, string beside);

/// <summary>
/// Draws a string of lamps on both edges of the path, and a few things beside it where the island has room.
/// </summary>
/// <param name="room">Finds out where there is room. It is called once, on another thread.</param>
public sealed class SeasonTrail(Trimmings season, SKPath way, Func<FreeSpaceMap> room) : AmbientNode
{
    private const float Edge = 35, LampDistance = 40, ThingSize = 76;
    private const int MaxThings = 7;
    private static readonly Color cord = new(0xFF5A50B4);

    private readonly (Vector2 At, float Phase, Color Colour)[] lamps =
        [.. PlaceLamps(way, TimesOfDay.ParseColours(season.lights))];
    private readonly Lazy<List<(Vector2 At, string Icon)>> things =
        new(() => Place(way, season.beside.Split(' '), room));

    public static Trimmings? Current => SkinableResourceProvider.AssetFetch<Trimmings>("trail");

    protected override bool IsPaintThreadSafe => true;
    protected override bool CanAppearLate => true;

    private static IEnumerable<(Vector2 At, float Phase, Color Colour)> PlaceLamps(SKPath way, Color[] colours)
    {
        foreach (var (i, (at, along)) in way.PointsEvery(LampDistance).Index())
            foreach (int side in new[] { 0, 1 })
            {
                var lamp = at + Sideways(along, side) * Edge;
                yield return (lamp, i * .9f + side * 2, colours[(i + side) % colours.Length]);
            }
    }

    private static Vector2 Sideways(Vector2 along, int side) => side == 0 ? V(along.Y, -along.X) : V(-along.Y, along.X);

    private static List<(Vector2 At, string Icon)> Place(SKPath way, string[] icons, Func<FreeSpaceMap> room)
    {
        var placed = new List<(Vector2 At, string Icon)>();
        using var ground = room();
        foreach (var (at, along) in way.PointsEvery(LampDistance))
            foreach (int side in new[] { 0, 1 })
                foreach (int away in new[] { 78, 92, 108, 126 })
                {
                    var foot = at + Sideways(along, side) * away + V(0, ThingSize * .3f);
                    if (placed.Count < MaxThings && ground.HasRoom(foot, ThingSize)
                        && placed.TrueForAll(thing => Vector2.Distance(thing.At, foot) > 170))
                        placed.Add((foot, icons[placed.Count % icons.Length]));
                }
        placed.Sort((a, b) => a.At.Y.CompareTo(b.At.Y));
        return placed;
    }

    protected override void Paint(Pen pen)
    {
        var clay = new ClayPen(pen, Light.Noon);
        for (int i = 2; i < lamps.Length; i++)
        {
            Vector2 from = lamps[i - 2].At, to = lamps[i].At;
            clay.Line(Arc(from, (from + to) / 2 + V(0, 7), to), 3, cord.Fade(.55f));
        }
        foreach (var (at, icon) in things.Value) clay.Icon(icon, at.X, at.Y, ThingSize);
    }

    protected override float StepsPerSecond => 10;
    protected override void Animate() => Redraw();

    protected override void Draw(Pen pen)
    {
        foreach (var (at, phase, colour) in lamps)
        {
            float shine = .5f + .5f * MathF.Sin(Time * 2.2f + phase);
            pen.Circle(at, 11 + 3 * shine, colour.Fade(.12f + .2f * shine));
            pen.Circle(at, 7, colour.Mix(colour.Darker(), .5f * (1 - shine)));
            pen.Circle(at - V(1.5f, 2), 2.6f, SKColors.White.Fade(.35f + .6f * shine));
        }
    }
}
