namespace Zimoweave;

/// <summary>The ornaments that a season puts along an island's path.</summary>
/// <param name="lights">The colours of the lamps on both edges.</param>
/// <param name="beside">Icons that stand here and there beside the stones.</param>
public sealed record TrailOrnaments(string lights, string beside);

/// <summary>
/// Draws a string of lamps on both edges of the path, and a few things beside it where the island has room.
/// </summary>
/// <param name="createMap">Finds out where there is room. It is called once, on another thread.</param>
public sealed class SeasonTrail(TrailOrnaments ornaments, SKPath path, Func<FreeSpaceMap> createMap) : AmbientNode
{
    private const float LampOffset = 35, LampDistance = 40, ThingSize = 76, MinThingDistance = 170;
    private const int MaxThings = 7;
    private static readonly Color cord = new(0xFF5A50B4);

    private readonly record struct Lamp(Vector2 Position, float Phase, Color Colour);
    private readonly record struct Thing(Vector2 Foot, string Icon);

    /// <summary>The lamps from the beginning of the path to its end, alternately on both edges.</summary>
    private readonly Lamp[] lamps = [.. PlaceLamps(path, TimesOfDay.ParseColours(ornaments.lights))];
    private readonly Lazy<List<Thing>> things =
        new(() => PlaceThings(path, ornaments.beside.Split(' '), createMap));

    public static TrailOrnaments? Current => SkinableResourceProvider.AssetFetch<TrailOrnaments>("trail");

    protected override bool IsPaintThreadSafe => true;
    protected override bool CanAppearLate => true;

    private static IEnumerable<Lamp> PlaceLamps(SKPath path, Color[] colours)
    {
        foreach (var (i, (position, direction)) in path.PointsEvery(LampDistance).Index())
            foreach (int side in new[] { 0, 1 })
            {
                var lampPosition = position + GetSideways(direction, side) * LampOffset;
                yield return new(lampPosition, i * .9f + side * 2, colours[(i + side) % colours.Length]);
            }
    }

    private static Vector2 GetSideways(Vector2 direction, int side) =>
        side == 0 ? V(direction.Y, -direction.X) : V(-direction.Y, direction.X);

    private static List<Thing> PlaceThings(SKPath path, string[] icons, Func<FreeSpaceMap> createMap)
    {
        var placed = new List<Thing>();
        using var map = createMap();
        // tries points along the path on both sides, the nearest to the path first
        foreach (var (position, direction) in path.PointsEvery(LampDistance))
            foreach (int side in new[] { 0, 1 })
                foreach (int distance in new[] { 78, 92, 108, 126 })
                {
                    var foot = position + GetSideways(direction, side) * distance + V(0, ThingSize * .3f);
                    if (placed.Count < MaxThings && map.HasSpace(foot, ThingSize)
                        && placed.TrueForAll(thing => Vector2.Distance(thing.Foot, foot) > MinThingDistance))
                        placed.Add(new(foot, icons[placed.Count % icons.Length]));
                }
        placed.Sort((a, b) => a.Foot.Y.CompareTo(b.Foot.Y));
        return placed;
    }

    protected override void Paint(Pen pen)
    {
        var clay = new ClayPen(pen, Light.Noon);
        for (int i = 2; i < lamps.Length; i++)
        {
            Vector2 from = lamps[i - 2].Position, to = lamps[i].Position;  // neighbours on the same edge
            clay.Line(Arc(from, (from + to) / 2 + V(0, 7), to), 3, cord.Fade(.55f));
        }
        foreach (var thing in things.Value) clay.Icon(thing.Icon, thing.Foot.X, thing.Foot.Y, ThingSize);
    }

    protected override float StepsPerSecond => 10;
    protected override void Draw(Pen pen)
    {
        foreach (var (position, phase, colour) in lamps)
        {
            float brightness = .5f + .5f * MathF.Sin(Time * 2.2f + phase);
            pen.Circle(position, 11 + 3 * brightness, colour.Fade(.12f + .2f * brightness));
            pen.Circle(position, 7, colour.Mix(colour.Darker(), .5f * (1 - brightness)));
            pen.Circle(position - V(1.5f, 2), 2.6f, SKColors.White.Fade(.35f + .6f * brightness));
        }
    }
}
