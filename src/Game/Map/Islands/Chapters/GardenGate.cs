/*
 * Gives the base class Island a garden landscape with its path, mission spots and moving parts.
 * The lily pond is spread over several places: DrawScenery paints its water into the ground, a
 * mission spot holds the lilies and the duck, and a waterfall node leads from it to a lower pond.
 * MakeSpot puts water and lilies together again when that mission is drawn by itself, and LilyPond
 * builds both versions. Island positions and the offsets within a spot therefore have to agree.
 */
namespace Zimoweave;

/// <summary>Chapter "Garden Gate": a mild morning, roses, a pond that runs over, a windmill on the hill.</summary>
public sealed class GardenGate : Island
{
    private static readonly Color
        lawn = new(0xFFA4E287), meadow = new(0xFFAEE688), hill = new(0xFFBDEA8A), wall = new(0xFFF3D3DC),
        rose = new(0xFFFF7FA0), lilac = new(0xFFB79BF5), yellow = new(0xFFFFD25E), cream = new(0xFFFFF6EA),
        leaf = new(0xFF74CE74), blossom = new(0xFFFFB3CB);

    public override TimeOfDay TimeOfDay => TimesOfDay.Morning;
    protected override Color PathColour => new(0xFFFFF1E6);
    /// <summary>
    /// Mirrors the SignPosition of the mill, V(-152, 40), so the character and the sign are on
    /// opposite sides of the landmark.
    /// </summary>
    protected override Vector2 LandmarkCharacterOffset => V(152, 40);

    /// <summary>
    /// Lowest terrace first, with front edges at y 1370, 945 and 590. The upper pond lies near the
    /// left front of the second terrace, so that its water can fall over the edge.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 46, Top: lawn, Wall: wall, Drip: 24, Blob(
            "170,620 330,480 560,430 800,450 980,570 1030,780 990,980 1020,1150 900,1300 700,1350 500,1330 " +
            "290,1370 110,1270 60,1070 100,900 80,760")),
        new(Height: 60, Top: meadow, Wall: wall, Drip: 24, Blob(
            "200,560 400,430 640,390 860,430 980,580 985,750 860,870 640,890 440,930 215,945 106,856 122,690")),
        new(Height: 86, Top: hill, Wall: wall, Drip: 24, Blob(
            "440,430 540,320 700,280 860,310 950,420 900,540 750,590 570,575 460,520")),
    ];

    /// <summary>
    /// Ends at (690,510), below the mill's spot at (690,460). It climbs the upper terraces near
    /// (698,610) and (642,905), where DrawScenery places the stairs.
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "548,1330 586,1272 640,1226 700,1190 742,1146 742,1092 700,1040 655,980 642,905 585,858 480,862 " +
        "405,842 395,775 490,732 590,758 672,776 692,700 698,610 690,510");

    protected override void DrawScenery(ClayPen c)
    {
        c.Stairs(702, 574, 88, 96, cream);
        c.Stairs(643, 884, 68, 96, cream);
        c.RoundTree(520, 440, 160, blossom, rose);
        c.RoundTree(890, 450, 170, blossom, rose);
        c.Bush(560, 480, 70, leaf);
        c.RoundTree(370, 520, 150, blossom, rose);
        c.RoundTree(240, 560, 170, leaf, yellow);
        c.Pine(960, 640, 170, leaf);
        c.Pine(150, 680, 170, leaf);
        // The upper pond, whose lilies belong to the spot at (244,890). The lower pond in the next
        // line catches the waterfall, which starts at (244,893).
        StillWater(c, 244, 850);
        c.Pond(238, 1028, 180, cream);
        c.Bush(830, 990, 70, blossom);
        c.Bush(900, 1000, 90, leaf);
        c.Pine(980, 1070, 200, leaf);
        c.RoundTree(110, 1110, 170, leaf, yellow);
        c.Tufts("340,1150 620,1110 420,1040 560,800 880,840 800,550", 34, leaf.Darker());
        c.Flowers("330,1120 870,850 420,1000", 40, rose);
        c.Flowers("690,1010 560,520 320,930", 40, lilac);
        c.Flowers("820,540 600,1000 800,1270", 40, cream);
    }

    /// <summary>
    /// The order matters: MakeSpot knows the lily pond by index 2, so a spot added or moved before
    /// it needs a change there as well. The sails are a part of their own at (0, -205), so that
    /// they turn while Mill stands still.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(428, 1265, 430, 300, Still(Gate))
        {
            SignPosition = V(-130, 36), PartsWhenSolved = [Moving(-60, -190, Moves.Orbit(110, 40, 9), Butterfly)],
        },
        new(900, 1150, 340, 240, Still(Sunflowers))
        {
            SignPosition = V(10, 54),
            PartsWhenSolved =
            [
                Moving(70, -90, Moves.Orbit(56, 26, 4), Bee),
                Moving(20, -150, Moves.Orbit(-70, 30, 5.5f, .3f), Bee),
            ],
        },
        LilyPond(0, Lilies),
        new(872, 790, 310, 280, Still(Glasshouse))
        {
            PartsWhenSolved = [Moving(0, -240, Moves.Orbit(130, 50, 8), Butterfly)],
        },
        new(690, 460, 330, 400, Still(Mill), Moving(0, -205, Moves.Spin(14), c => c.Sails(140, cream)))
        {
            SignPosition = V(-152, 40),
        },
    ];

    /// <summary>
    /// Turns each drawing into a part that is shifted down by y, and moves the duck by the same
    /// amount so that it stays beside the lilies. Parts are painted in the order passed, so water
    /// has to come before Lilies. On the island y is 0; the separate picture uses 28.
    /// </summary>
    private MissionSpot LilyPond(float y, params Action<ClayPen>[] parts) =>
        new(244, 890, 260, 160, [.. parts.Select(draw => new PicturePart(0, y, TimeOfDay.Light, draw))])
        {
            SignPosition = V(-76, 30), PartsWhenSolved = [Moving(44, y - 24, Moves.Wander(18, 9), Duck)],
        };

    /// <summary>
    /// Adds a small pond to the separate picture of the lilies. On the island, the pond belongs to the ground.
    /// </summary>
    public override MissionSpot MakeSpot(int mission) =>
        mission == 2 ? LilyPond(28, c => StillWater(c, 0, -40), Lilies) : base.MakeSpot(mission);

    /// <summary>
    /// Serves both the island and the separate picture. There it is drawn at (0, -40) from the
    /// spot, which matches the island: the spot's y of 890 less 40 is the 850 used in DrawScenery.
    /// </summary>
    private void StillWater(ClayPen c, float x, float y)
    {
        c.Pond(x, y, 206, cream);
        c.Cattail(x + 74, y - 26, 74, leaf);
        c.Cattail(x + 92, y - 20, 92, leaf);
        c.Cattail(x + 108, y - 8, 108, leaf);
    }

    /// <summary>
    /// The fence is drawn first, so the rose arch stands in front of it.
    /// </summary>
    private void Gate(ClayPen c)
    {
        c.Fence(-216, 0, 4, 66);
        c.RoseArch(0, 6, 290, leaf, rose);
    }

    private void Sunflowers(ClayPen c)
    {
        // The three flowers at the back come first and the two nearer ones after them; the hive,
        // nearest of all at y 18, is drawn last.
        foreach (var position in Points("-100,-50 -28,-56 46,-48 -66,0 12,4"))
            c.Icon("sunflower", position.X, position.Y, 138);
        c.Hive(52, 18, 104);
    }

    private void Lilies(ClayPen c)
    {
        c.Lily(-4, -54, 70, blossom);
        c.Lily(-54, -30, 90, rose);
    }

    private void Glasshouse(ClayPen c)
    {
        c.Greenhouse(0, 0, 285);
        c.Icon("tulip", -124, 14, 70);
        c.Icon("hyacinth", 130, 14, 70);
    }

    private void Mill(ClayPen c) => c.Windmill(0, 0, 330, rose);
    private void Duck(ClayPen c) => c.Icon("duck", 0, 0, 92, shadow: 0);
    private void Bee(ClayPen c) => c.Icon("honeybee", 0, 0, 50, shadow: 0);
    private void Butterfly(ClayPen c) => c.Icon("butterfly", 0, 0, 56, shadow: 0);

    /// <summary>
    /// The waterfall joins the two ponds of DrawScenery, so its x has to follow theirs. The two
    /// clouds have different distances, times and starting phases, which keeps them from crossing
    /// the sky side by side.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        new Waterfall(244, 893, 74, 126),
        Moving(560, 40, Moves.Drift(2400, 170, .3f), c => c.Cloud(260, TimeOfDay.Cloud)),
        Moving(560, -60, Moves.Drift(2600, 230, .75f), c => c.Cloud(320, TimeOfDay.Cloud)),
        Moving(190, 230, Moves.Bob(16, 9), c => c.AirBalloon(170, rose, cream)),
        Moving(440, 150, Moves.Bob(10, 7), c => c.AirBalloon(90, lilac, yellow)),
        Moving(930, 1470, Moves.Bob(5, 3.4f), c => c.Afloat("swan", 120)),
        Moving(120, 1490, Moves.Bob(4, 3), c => c.Afloat("lotus", 90)),
        // This islet and the next boat are seen on wide screens only.
        Moving(-230, 1010, Moves.Bob(0, 9), Islet),
        Moving(1330, 880, Moves.Bob(6, 4), c => c.Boat(190, lilac, cream)),
    ];

    /// <summary>
    /// The ripple is drawn first and is a little larger than the land, 140 against 130, so a rim of
    /// it shows around the shore.
    /// </summary>
    private void Islet(ClayPen c)
    {
        c.Ripple(140);
        c.Shape(Oval(0, 0, 130, 40), lawn, 12);
        c.RoundTree(10, -6, 200, blossom, rose);
    }
}
