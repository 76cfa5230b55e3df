using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A chapter's island: its hour, its ground, what stands on it, and the five places of its missions. It is 1080 units
/// wide; the top of the highest place lies near y = 110, the boats below near y = 1525.
/// </summary>
public abstract partial class Island : Node
{
    public const int Places = 5;

    /// <summary>What must always be seen, whole.</summary>
    public static readonly Rect Frame = new(0, 110, 1080, 1525);

    public abstract Hour Hour { get; }
    /// <summary>The lowest first; each smaller than the one below, and further up the picture.</summary>
    protected abstract Terrace[] Ground { get; }
    /// <summary>The way from the landing past all places.</summary>
    protected abstract Vector2[] Way { get; }
    protected abstract Color Trail { get; }
    /// <summary>Stairs, then everything that only stands there, from the back to the front.</summary>
    protected abstract void Scenery(Clay clay);
    /// <summary>The five places, first mission first.</summary>
    protected abstract Spot[] MakeSpots();
    /// <summary>What moves about outside the places: boats, birds, clouds.</summary>
    protected abstract Node[] Life();

    /// <summary>One for each mission, in their order.</summary>
    public IReadOnlyList<Spot> Spots { get; private set; } = [];
    /// <summary>The path: a stone for each level.</summary>
    public Stones Stones { get; private set; } = null!;
    /// <summary>Levels that have a stone.</summary>
    public int Levels { get; init; } = 25;

    protected Island() => (Width, Height, Anchor) = (1080, 1560, Place.TopLeft);

    /// <summary>
    /// Makes the island of a chapter; numbers begin at 0, and after the last island the first comes again.
    /// </summary>
    public static Island Of(int chapter, int levels = 25) => Atlas.Make(chapter, levels);

    protected override void OnEnter()
    {
        Add(new Shore(Ground[0], Hour.Shallow) { Anchor = Place.TopLeft });
        Add(new Land(this) { Anchor = Place.TopLeft });
        Stones = Add(new Stones(Curve(Way), Levels, Hour.Light));
        Spots = [.. MakeSpots().Select(spot => Add(spot))];
        if (SeasonTrail.Now is { } season) Add(Trim(season), at: 2);            // on the land, under the stones
        foreach (var thing in Life()) Add(thing);
    }

    private SeasonTrail Trim(Trimmings season)
    {
        var (way, places) = (Curve(Way), Spots.SelectMany(spot => new[] { spot.Frame, spot.Sign }).ToArray());
        return new(season, way, () => new(Ground, way, places, Scenery)) { Anchor = Place.TopLeft, Touchable = false };
    }

    /// <summary>One of the places by itself, for a picture of it.</summary>
    public virtual Spot Portrait(int mission) => MakeSpots()[mission];

    /// <summary>
    /// Paints all that is large on other threads, so that the first frame in which the island is seen is short.
    /// </summary>
    public Task PaintAhead(float scale) =>
        Task.WhenAll([.. All<Painting>().Select(painting => painting.PaintAhead(scale)),
            .. Spots.Select(spot => spot.PaintAhead(scale))]);

    /// <summary>Its ground in small, for the sea chart.</summary>
    public Islet Islet() => new(Ground[0]);

    /// <summary>Where a boat waits for whoever leaves.</summary>
    public virtual Vector2 Landing => Way[0] + V(-130, 165);

    protected Part Still(Action<Clay> draw) => new(0, 0, Hour.Light, draw);
    protected Part Moving(float x, float y, Motion move, Action<Clay> draw) => new(x, y, Hour.Light, draw, move);

    /// <summary>Two clouds that cross the sky for ever.</summary>
    protected Node[] Clouds(float phase) =>
    [
        Moving(560, 50, Moves.Drift(2400, 160, phase), c => c.Cloud(230, Hour.Cloud)),
        Moving(560, -65, Moves.Drift(2600, 220, phase + .45f), c => c.Cloud(310, Hour.Cloud)),
    ];

    /// <summary>An islet on the left and a boat on the right, outside the frame: a wide screen shows them.</summary>
    protected Node[] Beyond(Color paint, Color cloth, Action<Clay> plant) =>
    [
        Moving(-230, 990, Moves.Bob(0, 9), c =>
        {
            c.Ripple(140);
            c.Ball(0, 0, 130, 40, Ground[0].Top, 12);
            plant(c);
        }),
        Moving(1330, 860, Moves.Bob(6, 4), c => c.Boat(190, paint, cloth)),
    ];

    /// <summary>All that never moves, in one image.</summary>
    private sealed class Land(Island island) : Painting(island.Hour.Light)
    {
        protected override void Picture(Clay clay)
        {
            foreach (var terrace in island.Ground) terrace.Paint(clay);
            var way = Curve(island.Way);
            clay.Line(way.Moved(0, 3), 60, island.Trail.Deep().Fade(.22f));
            clay.Line(way, 56, island.Trail);
            island.Scenery(clay);
        }
    }
}
