namespace Zimoweave;

/// <summary>Things for the voyage from the first island: a chart, a ship, and islands that wait.</summary>
public static partial class ComicCast
{
    /// <summary>Two distant islands as puzzles.</summary>
    private static readonly string[]
        castle =
        [
            "     ##     ",
            "    ####  # ",
            " #  #### ###",
            "### ########",
            "############",
            " ########## ",
        ],
        palms =
        [
            "   #        ",
            "  ###   ##  ",
            "   #   #### ",
            "  ### ######",
            "############",
            " ########## ",
        ];

    /// <summary>A distant island, as pale as a puzzle that nobody has begun.</summary>
    private static void Faraway(ClayPen c, ComicActor actor)
    {
        float cellSize = actor.size / 12;
        c.Blur(Oval(0, -actor.size * .14f, actor.size * .6f, actor.size * .34f), actor.size * .12f,
            new Color(0xFFFFF6CC).Fade(.9f));
        foreach (var (position, _, row) in GetCells(Pick(actor, castle, palms)))
            Cell(c, position * cellSize, cellSize, new Color(0xFFE4DDFF).Mix(lilac, .1f * row));
        c.Flat(Oval(0, 2, actor.size * .56f, actor.size * .03f), SKColors.White.Fade(.7f));
    }

    /// <summary>An unrolled sea chart, with all islands and the route that joins them.</summary>
    private static void Chart(ClayPen c, ComicActor actor) => c.DrawAt(0, 0, actor.size, () =>
    {
        var paper = Polygon(2, V(-44, -38), V(44, -38), V(52, 0), V(-52, 0));
        c.Blur(paper.Moved(1, 3), 3, c.Light.Shade.Fade(.4f));
        c.Shape(paper, new(0xFFFFF1CE), 4, fall: .3f);
        c.DrawInside(paper, () =>
            c.Shape(Blob("-38,-33 0,-35 38,-33 45,-5 0,-3 -45,-5"), new(0xFFA8E6EE), 2, fall: .2f));
        c.Dashes(Curve(V(-33, -11), V(-20, -22), V(-6, -15), V(8, -24), V(22, -14), V(33, -26)), 1.3f, rose, .3f, 3);
        foreach (var (i, position) in Points("-33,-10 -17,-26 -5,-13 9,-27 22,-11 34,-26").Index())
        {
            c.Shape(Oval(position.X, position.Y, 6, 2.8f), i == 0 ? leaf : new(0xFFE4DDFF), 1.2f);
            if (i == 0) c.Windmill(position.X, position.Y, 11, rose);
            else
                foreach (var offset in Points("-2,-2 0,-2 2,-2 0,-4"))
                    Cell(c, position + offset, 2.1f, lilac.Lighter());
        }
        foreach (int side in new[] { -1, 1 })
            c.Shape(Polygon(2, V(side * 42, -40), V(side * 47, -40), V(side * 56, 2), V(side * 50, 2)),
                new(0xFFF3D093), 2);
    });

    /// <summary>
    /// The sail of Zimo's ship. It is drawn behind the crew, and carries the heart from Zimo's wings.
    /// </summary>
    private static void ShipSail(ClayPen c, ComicActor actor) => c.DrawAt(0, 0, actor.size, () =>
    {
        c.Line(V(0, -10), V(0, -104), 3.4f, Materials.Bark);
        c.Shape(Blob("2,-100 34,-92 46,-62 40,-34 2,-30 14,-64"), cream, 7);
        c.HeartOfCells(V(28, -62), 5, rose);
        c.Shape(Polygon(2, V(0, -106), V(-18, -101), V(0, -95)), gold, 2);
    });

    private static void ShipHull(ClayPen c, ComicActor actor) => c.DrawAt(0, 0, actor.size, () =>
    {
        var hull = Blob("-66,-30 -40,-24 0,-22 40,-24 68,-34 56,-4 34,8 0,10 -34,8 -54,-4");
        c.Flat(Oval(0, 8, 66, 7), SKColors.White.Fade(.6f));
        c.Shape(hull, new(0xFF8E7BF5), 8);
        c.DrawInside(hull, () => c.Shape(RoundRect(-80, -8, 160, 5), gold, 2));
        c.Line(Curve(Points("-65,-30 -40,-24 0,-22 40,-24 67,-34")), 4.4f, cream);
        c.Line(Curve(Points("-60,9 -40,13 -20,9 0,13 20,9 40,13 60,9")), 3, SKColors.White.Fade(.8f));
    });

    /// <summary>The sun low over the water, with a path of light towards the viewer.</summary>
    private static void Sun(ClayPen c, ComicActor actor) => c.DrawAt(0, 0, actor.size, () =>
    {
        c.DrawInside(RoundRect(-300, -300, 600, 300), () =>
        {
            c.Blur(Disc(default, 84), 30, new Color(0xFFFFD27A).Fade(.85f));
            c.Shape(Disc(default, 44), new(0xFFFFE27A), 6, 1);
        });
        for (int i = 0; i < 9; i++)
            c.Line(V(-30 - i * 5 + i * 37 % 20, 8 + i * 11), V(26 + i * 5 - i * 23 % 18, 8 + i * 11), 3 + i * .4f,
                new Color(0xFFFFE9A0).Fade(.7f - i * .06f));
    });

    /// <summary>The stone of the next level, which invites the player to step on it.</summary>
    private static void NextStone(ClayPen c, ComicActor actor) => c.DrawAt(0, 0, actor.size, () =>
    {
        c.Blur(Oval(0, 0, 70, 40), 18, new Color(0xFFFFF0A0).Fade(.9f));
        c.Shape(RoundRect(-50, -18, 100, 58, 26), Materials.Next, 8);
        c.Shape(RoundRect(-50, -34, 100, 58, 26), Materials.Lamp, 12);
    });
}
