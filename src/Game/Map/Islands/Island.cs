namespace Zimoweave;

/// <summary>
/// The island of a chapter: its time of day, its ground, its scenery and the places of its five missions. It is 1080
/// units wide; the top of the highest place lies near y = 110, the boats below near y = 1525. In derived classes, a
/// method that draws or creates a thing is named after the thing.
/// </summary>
public abstract partial class Island : Node
{
    public const int MissionCount = 5;

    /// <summary>The part of the island that must always be visible as a whole.</summary>
    public static readonly Rect Frame = new(0, 110, 1080, 1525);

    public abstract TimeOfDay TimeOfDay { get; }
    /// <summary>
    /// The terraces of the island, the lowest first. Each is smaller than the one below, and lies further up in the
    /// picture.
    /// </summary>
    protected abstract Terrace[] Terraces { get; }
    /// <summary>The points of the path that leads from the landing past all places.</summary>
    protected abstract Vector2[] PathPoints { get; }
    protected abstract Color PathColour { get; }
    /// <summary>Draws the stairs, then everything else that never moves, from the back to the front.</summary>
    protected abstract void DrawScenery(ClayPen clay);
    /// <summary>Creates the places of the five missions, in the order of the missions.</summary>
    protected abstract MissionSpot[] MakeSpots();
    /// <summary>Creates what moves outside the places: boats, birds, clouds.</summary>
    protected abstract Node[] MakeMovingParts();

    /// <summary>The places, one for each mission, in the order of the missions.</summary>
    public IReadOnlyList<MissionSpot> Spots { get; private set; } = [];
    /// <summary>The path: a stone for each level.</summary>
    public StonePath Stones { get; private set; } = null!;
    /// <summary>The number of levels, each of which has a stone on the path.</summary>
    public int Levels { get; init; } = 25;

    protected Island()
    {
        Width = 1080;
        Height = 1560;
        Anchor = Place.TopLeft;
    }

    /// <summary>
    /// Creates the island of a chapter. Chapter 1 has the index 0; after the last island the first comes again.
    /// </summary>
    public static Island Of(int chapterIndex, int levels = 25) => ChapterIslands.Make(chapterIndex, levels);

    protected override void OnEnter()
    {
        Add(new Shore(Terraces[0], TimeOfDay.Shallow) { Anchor = Place.TopLeft });
        Add(new Land(this) { Anchor = Place.TopLeft });
        Stones = Add(new StonePath(Curve(PathPoints), Levels, TimeOfDay.Light));
        Spots = [.. MakeSpots().Select(spot => Add(spot))];
        // above the land, below the stones
        if (SeasonTrail.Current is { } ornaments) Add(CreateSeasonTrail(ornaments), at: 2);
        foreach (var thing in MakeMovingParts()) Add(thing);
    }

    private SeasonTrail CreateSeasonTrail(TrailOrnaments ornaments)
    {
        var path = Curve(PathPoints);
        Rect[] places = [.. Spots.SelectMany(spot => new[] { spot.Frame, spot.SignArea })];
        return new(ornaments, path, () => new(Terraces, path, places, DrawScenery))
        {
            Anchor = Place.TopLeft, Touchable = false,
        };
    }

    /// <summary>Creates one of the places by itself, for a separate picture of it.</summary>
    public virtual MissionSpot MakeSpot(int mission) => MakeSpots()[mission];

    /// <summary>
    /// Paints all that is large on other threads, so that the first frame in which the island is seen is short.
    /// </summary>
    public Task PaintAhead(float scale) =>
        Task.WhenAll([.. All<Painting>().Select(painting => painting.PaintAhead(scale)),
            .. Spots.Select(spot => spot.PaintAhead(scale))]);

    /// <summary>Creates a small picture of the island's ground, for the sea chart.</summary>
    public Islet MakeIslet() => new(Terraces[0]);

    /// <summary>The point where the boat lands to take characters away or bring them.</summary>
    public virtual Vector2 Landing => PathPoints[0] + V(-130, 165);

    /// <summary>Creates a part of a place that doesn't move.</summary>
    protected PicturePart Still(Action<ClayPen> draw) => new(0, 0, TimeOfDay.Light, draw);
    /// <summary>Creates a part that moves. It is drawn round (0, 0).</summary>
    protected PicturePart Moving(float x, float y, Motion motion, Action<ClayPen> draw) =>
        new(x, y, TimeOfDay.Light, draw, motion);

    /// <summary>Creates two clouds that cross the sky again and again.</summary>
    protected Node[] Clouds(float phase) =>
    [
        Moving(560, 50, Moves.Drift(2400, 160, phase), c => c.Cloud(230, TimeOfDay.Cloud)),
        Moving(560, -65, Moves.Drift(2600, 220, phase + .45f), c => c.Cloud(310, TimeOfDay.Cloud)),
    ];

    /// <summary>
    /// Creates an islet on the left and a boat on the right, outside the frame. Only a wide screen shows them.
    /// </summary>
    protected Node[] WideScreenExtras(Color boatColour, Color sailColour, Action<ClayPen> plant) =>
    [
        Moving(-230, 990, Moves.Bob(0, 9), c =>
        {
            c.Ripple(140);
            c.Ball(0, 0, 130, 40, Terraces[0].Top, 12);
            plant(c);
        }),
        Moving(1330, 860, Moves.Bob(6, 4), c => c.Boat(190, boatColour, sailColour)),
    ];

    /// <summary>Paints everything that never moves into one image.</summary>
    private sealed class Land(Island island) : Painting(island.TimeOfDay.Light)
    {
        protected override void DrawPicture(ClayPen clay)
        {
            foreach (var terrace in island.Terraces) terrace.Paint(clay);
            var path = Curve(island.PathPoints);
            clay.Line(path.Moved(0, 3), 60, island.PathColour.Darker().Fade(.22f));
            clay.Line(path, 56, island.PathColour);
            island.DrawScenery(clay);
        }
    }
}
