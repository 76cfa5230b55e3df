/*
 * Builds an island of instruments and stages for the Island base class, with terrace walls
 * decorated by the Key and Cord callbacks and a top drawn by Staves. DrawScenery plants notes
 * instead of trees, and MakeSpots joins still drawings with moving notes, light beams, a mirror
 * ball and a flag. Several drawings are mirrored by multiplying x by a side of -1 or 1, and the
 * tent cuts its stripes to shape with DrawInside. Drawing methods use local units with the ground
 * at y 0 and up as negative, and their call order decides what is in front.
 */
namespace Zimoweave;

/// <summary>
/// Chapter "Music and Stage": piano keys for cliffs, a drum for a hill, and a circus tent under the evening sky.
/// </summary>
public sealed class MusicAndStage : Island
{
    private static readonly Color
        rose = new(0xFFF3B2D0), skin = new(0xFFFFE3DE), plum = new(0xFFF6C3DC), violet = new(0xFF9C84E6),
        pearl = new(0xFFFFF0F6), ivory = new(0xFFFFFBF4), ebony = new(0xFF54477E), gold = new(0xFFFFC95E),
        red = new(0xFFF0597C), blue = new(0xFF6FA4F8), mint = new(0xFF84DDC4), curtain = new(0xFFE2506E);

    public override TimeOfDay TimeOfDay => TimesOfDay.Dusk;
    protected override Color PathColour => pearl;

    /// <summary>
    /// StudSpacing is tied to the callback beside it: 36 leaves 2 units between piano keys 34 wide,
    /// and 62 is the width of one cord, so neighbouring cords meet. Change spacing and shape
    /// together.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 58, Top: rose, Wall: violet, Drip: 0, Blob(
            "120,700 280,520 540,440 800,500 970,680 1010,880 965,1060 1005,1200 880,1330 640,1372 400,1365 " +
            "180,1330 70,1190 110,1030 75,860")) { Pattern = Staves, Studs = Key, StudSpacing = 36 },
        new(Height: 66, Top: skin, Wall: red, Drip: 0, Oval(540, 680, 425, 235))
        {
            Studs = Cord, StudSpacing = 62, Layers = [gold, red, red, red, red, gold],
        },
        new(Height: 84, Top: plum, Wall: violet, Drip: 22, Oval(540, 425, 250, 142)) { Studs = (_, _, _) => { } },
    ];

    /// <summary>
    /// Draws one white key and perhaps the black key at its left edge, for stud number i.
    /// </summary>
    private static void Key(ClayPen c, Vector2 position, int i)
    {
        c.Block(position.X - 17, position.Y - 6, 34, 62, 6, ivory, 6);
        // Keys 0, 1, 3, 4 and 5 of each seven get a black key, which gives the groups of two and
        // three of a real keyboard. The brackets are needed, since "not 2 or 6" would also accept
        // 6. The black key reaches over the white key to the left, so that one must be drawn
        // earlier or it would cover part of it.
        if (i % 7 is not (2 or 6)) c.Block(position.X - 28, position.Y - 6, 20, 40, 4, ebony, 5);
    }

    /// <summary>
    /// One V from 31 left to 31 right of the stud, 50 units deep. Repeated at a spacing of 62, it
    /// becomes an unbroken zigzag.
    /// </summary>
    private static void Cord(ClayPen c, Vector2 position, int i) =>
        c.Line(Polyline(position + V(-31, 8), position + V(0, 58), position + V(31, 8)), 6, pearl);

    /// <summary>The five lines of a music staff.</summary>
    private static void Staves(ClayPen c, SKPath top)
    {
        // The lines are 17 units apart, so the last lies 68 below the first. They use fixed map
        // coordinates from x 0 to 1080 and do not follow the outline passed in; a terrace that
        // moves needs new numbers here.
        for (int line = 0; line < 5; line++)
            c.Line(Curve(V(0, 1010 + line * 17), V(280, 1080 + line * 17), V(560, 1010 + line * 17),
                V(820, 1060 + line * 17), V(1080, 990 + line * 17)), 3, violet.Fade(.5f));
    }

    /// <summary>
    /// Starts at the front, 540,1340, and ends at 515,505, before the tent spot at 530,465. The
    /// stairs in DrawScenery stand near its points 490,560 and 515,925.
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "540,1340 650,1295 685,1205 590,1145 465,1122 398,1050 455,985 515,925 555,865 655,830 675,755 580,712 " +
        "460,700 425,632 490,560 515,505");

    protected override void DrawScenery(ClayPen c)
    {
        c.Stairs(488, 560, 88, 94, pearl);
        c.Stairs(518, 908, 72, 94, pearl);
        Note(c, 330, 440, 150, violet);
        Note(c, 745, 450, 160, gold);
        Note(c, 160, 620, 150, blue);
        Note(c, 940, 640, 160, mint);
        Note(c, 85, 960, 150, gold);
        Note(c, 995, 990, 150, violet);
        Note(c, 575, 1040, 100, red);
        c.Icon("headphone", 780, 985, 74);
        c.Icon("admission-tickets", 400, 1300, 70);
        c.Icon("radio", 545, 1240, 76);
        c.Icon("trumpet", 290, 985, 80);
    }

    /// <summary>A musical note that stands in the ground like a tree.</summary>
    private static void Note(ClayPen c, float x, float y, float size, Color colour) => c.DrawAt(x, y, size, () =>
    {
        c.Shadow(0, 26);
        // The stem comes first so that the round head, drawn last, covers its foot at 14,-10.
        c.Line(V(14, -10), V(14, -88), 8, colour.Darker());
        c.Shape(Blob("11,-100 40,-78 38,-48 32,-62 11,-72"), colour, 6);
        c.Ball(-2, -12, 21, 15, colour, 8);
    });

    protected override MissionSpot[] MakeSpots() =>
    [
        new(865, 1195, 280, 220, Still(Piano))
        {
            PartsWhenSolved = [Tune(-40, -210, 0), Tune(30, -220, .35f), Tune(90, -200, .7f)],
        },
        new(215, 1195, 280, 170, Still(Drums)) { PartsWhenSolved = [Tune(0, -150, .2f), Tune(60, -160, .7f)] },
        new(830, 800, 250, 260, Still(DanceFloor),
            Moving(0, -188, Moves.Sway(.05f, 3), c => c.Icon("mirror-ball", 0, 44, 108, shadow: 0)))
        {
            // Phases 0 and .5 set the two beams half a cycle apart, so they do not twinkle
            // together.
            PartsWhenSolved = [Beam(-60, mint, 0), Beam(60, gold, .5f)],
        },
        new(250, 795, 250, 230, Still(Theatre))
        {
            PartsWhenSolved = [Tune(-70, -230, .1f), Tune(60, -236, .6f)],
        },
        new(530, 465, 420, 360, Still(Tent), Moving(0, -318, Moves.Sway(.1f, 2.4f), Flag))
        {
            SignPosition = V(94, 44), PartsWhenSolved = [Tune(-150, -190, 0), Tune(160, -210, .5f)],
        },
    ];

    /// <summary>
    /// The phase also picks the picture: below .5 a single note, from .5 upwards the group. The
    /// piano's phases 0, .35 and .7 thus give two single notes and one group.
    /// </summary>
    private PicturePart Tune(float x, float y, float phase) =>
        Moving(x, y, Moves.Rise(110, 4, phase), c =>
            c.Icon(phase < .5f ? "musical-note" : "musical-notes", 0, 0, 48, shadow: 0));

    private void Piano(ClayPen c)
    {
        c.Shadow(0, 140);
        // The legs go first, so that the body can cover their tops.
        foreach (int leg in new[] { -112, 20, 104 }) c.Block(leg, -70, 15, 74, 5, ebony.Darker());
        c.Shape(Blob("-128,-112 -120,-206 -50,-226 30,-206 76,-160 128,-150 132,-112"), ebony, 14);
        c.Shape(Blob("-114,-112 -106,-190 -46,-208 24,-190 70,-146 116,-138 120,-112"), gold.Darker(), 8);
        c.Block(-136, -118, 272, 60, 14, ebony.Lighter().Mix(ebony, .6f), 14);
        c.Block(-116, -84, 206, 28, 5, ivory, 5);
        // Nine black keys start at x -104 and step by 22; the last ends at 82, inside the white
        // strip that ends at 90.
        for (int key = 0; key < 9; key++) c.Block(-104 + key * 22, -84, 10, 16, 2, ebony, 3);
        // The stool stands before the piano and is therefore drawn after it.
        c.Block(-56, -30, 92, 18, 8, red, 6);
        foreach (int leg in new[] { -46, 18 }) c.Block(leg, -16, 8, 28, 3, ebony);
    }

    private void Drums(ClayPen c)
    {
        // The middle drum is last and has the largest y, so it stands in front of the other two
        // instruments.
        c.Icon("long-drum", -88, -14, 130);
        c.Icon("maracas", 88, -24, 100);
        c.Icon("drum", 0, 12, 158);
    }

    private void DanceFloor(ClayPen c)
    {
        Color[] tiles = [red, gold, mint, blue, violet];
        c.DrawAt(0, -20, 100, () => c.Shadow(0, 140));
        c.Shape(Polygon(10, V(-96, -66), V(96, -66), V(128, 22), V(-128, 22)), ebony, 8);
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 5; column++)
            {
                // Widths here are half widths, and they grow downwards so that the floor seems to
                // recede. Row 0 goes from 90 to 99, row 2 from 112 to 121.
                float upperWidth = 90 + row * 11, lowerWidth = upperWidth + 9;
                // The edges left and right are fractions of the half width: column 0 covers -1 to
                // -.6, column 4 .6 to 1. After the inset of 2 units, the upper edge of the first
                // tile runs from -88 to -56.
                float top = -60 + row * 25, left = column / 2.5f - 1, right = left + .4f;
                var tile = Polygon(4, V(left * upperWidth + 2, top), V(right * upperWidth - 2, top),
                    V(right * lowerWidth - 2, top + 21), V(left * lowerWidth + 2, top + 21));
                // Each row shifts the colours by two: row 0 starts with red, row 1 with mint, row
                // 2 with violet. With five colours, no tile matches one beside, below or diagonal
                // to it.
                c.Shape(tile, tiles[(row * 2 + column) % 5], 5);
            }
        foreach (int side in new[] { -108, 108 }) c.Block(side - 6, -250, 12, 214, 5, gold);
        c.Block(-120, -256, 240, 15, 7, gold);
        c.Line(V(0, -244), V(0, -216), 4, ebony);
    }

    /// <summary>
    /// A cone that widens from 12 to 96 units over a height of 180. It starts at y -200, so it ends
    /// at -20, on the dance floor.
    /// </summary>
    private PicturePart Beam(float x, Color colour, float phase) => Moving(x, -200, Moves.Twinkle(1.8f, phase), c =>
        c.Flat(Polygon(4, V(-6, 0), V(6, 0), V(48, 180), V(-48, 180)), colour.Fade(.3f)));

    private void Theatre(ClayPen c)
    {
        c.Shadow(0, 130);
        c.Block(-122, -216, 244, 200, 20, gold, 14);
        c.Block(-100, -184, 200, 166, 10, ebony, 10);
        c.Icon("performing-arts", 0, -42, 118, shadow: 0);
        // Each curtain is written once and mirrored by side; its folds are drawn after the cloth
        // so that they lie on it.
        foreach (int side in new[] { -1, 1 })
        {
            c.Shape(Blob(V(side * 102, -188), V(side * 40, -186), V(side * 52, -120), V(side * 80, -82),
                V(side * 72, -18), V(side * 104, -18)), curtain, 12);
            foreach (int fold in new[] { 66, 86 })
                c.Line(Arc(V(side * fold, -180), V(side * (fold + 4), -110), V(side * 92, -84)), 4, curtain.Darker());
        }
        // The balls are 46 wide and 40 apart, so they overlap into a valance. It is drawn after
        // the curtains to hide their upper edges, as the stage boards below hide their feet.
        for (int i = 0; i < 5; i++) c.Ball(-80 + i * 40, -188, 23, 20, curtain, 8);
        c.Block(-134, -22, 268, 30, 8, Materials.Plank, 9);
        for (int i = 0; i < 7; i++) c.Dot(V(-102 + i * 34, -204), 5, ivory);
    }

    private void Tent(ClayPen c)
    {
        c.Shadow(0, 190);
        var wall = Polygon(8, V(-150, -128), V(150, -128), V(164, 4), V(-164, 4));
        c.Shape(wall, ivory, 16);
        // The stripes run a little past the wall, from -130 to 10 against -128 to 4, and are
        // trimmed to its outline.
        c.DrawInside(wall, () =>
        {
            // The step of 2 gives four red stripes, centred at -129, -43, 43 and 129 on the upper
            // edge, with ivory between. Below, the factor is 47 instead of 43, so they spread as
            // the wall does.
            for (int i = -3; i <= 3; i += 2)
                c.Shape(Polygon(2, V(i * 43 - 21, -130), V(i * 43 + 21, -130), V(i * 47 + 23, 10), V(i * 47 - 23, 10)),
                    red, 8);
        });
        var roof = Blob(
            "0,-300 40,-222 110,-164 178,-128 120,-110 60,-104 0,-102 -60,-104 -120,-110 -178,-128 -110,-164 -40,-222");
        c.Shape(roof, red, 20);
        c.DrawInside(roof, () =>
        {
            // Two wedges on each side meet at -304, just above the roof's tip at -300, so the
            // stripes fill the tip completely.
            foreach (int side in new[] { -1, 1 })
            {
                c.Shape(Polygon(2, V(0, -304), V(side * 28, -98), V(side * 78, -98)), ivory, 8);
                c.Shape(Polygon(2, V(0, -304), V(side * 126, -98), V(side * 200, -110)), ivory, 8);
            }
        });
        // The gold scallops follow the curved hem: y is -112 in the middle and -126.4 at x 152 on
        // either side.
        for (int i = -4; i <= 4; i++) c.Ball(i * 38, -112 - i * i * .9f, 20, 14, gold, 6);
        c.Shape(Polygon(6, V(0, -104), V(46, 4), V(-46, 4)), ebony, 10);
        foreach (int side in new[] { -1, 1 })
            c.Shape(Polygon(4, V(side * 2, -106), V(side * 48, 4), V(side * 70, 4)), gold, 6);
        c.Icon("clown-face", 112, 16, 82);
    }

    /// <summary>
    /// MakeSpots sets the origin at y -318, so the foot of the pole at 26 comes to -292, 8 units
    /// below the roof's tip. The overlap keeps the two joined while the flag sways.
    /// </summary>
    private void Flag(ClayPen c)
    {
        c.Line(V(0, 26), V(0, -30), 6, gold);
        c.Shape(Polygon(4, V(2, -30), V(52, -16), V(2, 0)), blue, 7);
    }

    /// <summary>
    /// The balloons have y 300 and less, above the land, while guitar and boat have 1470 and more,
    /// in front of it.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Clouds(.95f),
        Moving(170, 300, Moves.Bob(14, 7), c => c.Icon("balloon", 0, 0, 110, shadow: 0)),
        Moving(920, 250, Moves.Bob(12, 8), c => c.AirBalloon(130, blue, gold)),
        Moving(160, 1480, Moves.Bob(5, 3.6f), c => c.Afloat("guitar", 110)),
        Moving(940, 1470, Moves.Bob(6, 4), c => c.Boat(140, violet, gold)),
        .. WideScreenExtras(red, gold, c => Note(c, 10, -6, 200, gold)),
    ];
}
