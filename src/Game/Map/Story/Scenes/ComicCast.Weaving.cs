namespace Zimoweave;

/// <summary>Things that Zimo weaves, and what they are made of: thread, cells, a flower.</summary>
public static partial class ComicCast
{
    /// <summary>
    /// Two pictures as puzzles. Each letter is a colour: petals, heart, red roof, white walls, green.
    /// </summary>
    private static readonly string[]
        flower =
        [
            "  ppppp  ",
            " ppppppp ",
            "ppphhhppp",
            "pphhhhhpp",
            "pphhhhhpp",
            "ppphhhppp",
            " ppppppp ",
            "  ppppp  ",
            "    g    ",
            " gg g gg ",
            "  ggggg  ",
            "    g    ",
        ],
        mill =
        [
            "w       w",
            "ww     ww",
            " ww r ww ",
            "  wrrrw  ",
            "   rhr   ",
            "  wwwww  ",
            " ww w ww ",
            "ww www ww",
            "w  www  w",
            "  wwwww  ",
            "  wwhww  ",
            "  wwhww  ",
        ];

    private static Color ColourOf(char letter) => letter switch
    {
        'p' => gold, 'h' => dark, 'r' => rose, 'w' => cream, _ => stem,
    };

    /// <summary>Returns the cells of a picture that stands on (0, 0), in units of a cell.</summary>
    private static IEnumerable<(Vector2 Position, char Letter, int Row)> GetCells(string[] picture)
    {
        for (int row = 0; row < picture.Length; row++)
            for (int column = 0; column < picture[row].Length; column++)
            {
                char letter = picture[row][column];
                if (letter == ' ') continue;
                yield return (V(column - picture[0].Length / 2f + .5f, row - picture.Length + .5f), letter, row);
            }
    }

    /// <summary>The flower, half woven from the ground up. The cells above are still empty.</summary>
    private static void FlowerToBe(ClayPen c, ComicActor actor) => DrawWoven(c, actor.size / flower.Length, flower, 5);

    /// <summary>The mill after the storm: only the empty places of its cells are left.</summary>
    private static void MillToBe(ClayPen c, ComicActor actor) =>
        DrawWoven(c, actor.size / mill.Length, mill, mill.Length);

    private static void DrawWoven(ClayPen c, float size, string[] picture, int firstWovenRow)
    {
        c.DrawAt(0, 0, size, () => c.Shadow(0, 340));
        foreach (var (position, letter, row) in GetCells(picture))
        {
            if (row >= firstWovenRow)
            {
                Cell(c, position * size, size, ColourOf(letter));
                continue;
            }
            var outline = RoundRect((position.X - .42f) * size, (position.Y - .42f) * size, size * .84f, size * .84f,
                size * .2f);
            c.Flat(outline, ColourOf(letter).Mix(SKColors.White, .5f).Fade(.85f));
            c.Line(outline, size * .06f, new Color(0xFFA99FE0));
        }
    }

    /// <summary>
    /// Cells that the storm has dropped, and that have lost their colours. The actor's size is the width on which they
    /// lie.
    /// </summary>
    private static void Crumbs(ClayPen c, ComicActor actor)
    {
        Color[] faded = [new(0xFFEDE6FF), new(0xFFFFE3EC), new(0xFFE2F3DC)];
        foreach (var (i, position) in Points("-50,-3 -38,4 -27,-6 -12,5 3,-2 14,6 26,-5 37,3 49,-4").Index())
            c.DrawTilted(position.X * actor.size / 100, position.Y * actor.size / 100, i * 47 % 90,
                () => Cell(c, default, 17 + i * 5 % 8, faded[i % 3]));
    }

    /// <summary>
    /// Beams of light behind a thing that shines. They are an actor of their own, because they are too large to move
    /// with the thing.
    /// </summary>
    private static void Shine(ClayPen c, ComicActor actor)
    {
        c.Beams(default, actor.size, 15, new Color(0xFFFFF3B0).Fade(.8f));
        c.Blur(Disc(default, actor.size * .35f), actor.size * .1f, new Color(0xFFFFF6CC).Fade(.9f));
    }

    private static void GreatFlower(ClayPen c, ComicActor actor) => c.DrawAt(0, 0, actor.size, () =>
    {
        c.Shadow(0, 30);
        c.Line(Curve(V(0, 0), V(-3, -24), V(0, -60)), 6, stem);
        foreach (int side in new[] { -1, 1 })
            c.Shape(Blob(V(0, -6), V(side * 14, -24), V(side * 36, -30), V(side * 28, -12)),
                stem.Lighter().Mix(stem, .4f), 4);
        for (int ring = 0; ring < 2; ring++)
            for (int i = 0; i < 13; i++)
                c.DrawPart(V(0, -68), (i + ring * .5f) / 13f * MathF.Tau, _ => c.Shape(Blob(V(-6, 10), V(-7, 26),
                    V(0, 38 - ring * 7), V(7, 26), V(6, 10)), ring == 0 ? gold.Darker().Mix(gold, .5f) : gold, 3));
        c.Shape(Disc(V(0, -68), 17), dark, 6);
        foreach (var (column, row) in CellHeart.Cells)
            c.Flat(RoundRect(-9.5f + column * 4, -77 + row * 4, 3.3f, 3.3f, 1), new(0xFFFFB27F));
    });

    private static void Spool(ClayPen c, ComicActor actor) => c.DrawAt(0, 0, actor.size, () =>
    {
        c.Shadow(0, 44);
        c.Shape(RoundRect(-40, -14, 80, 14, 6), Materials.Plank, 5);
        c.Shape(Blob("-30,-82 30,-82 34,-48 30,-12 -30,-12 -34,-48"), gold, 10);
        for (int i = 0; i < 6; i++)
            c.Line(Arc(V(-31, -74 + i * 11), V(0, -66 + i * 11), V(31, -76 + i * 11)), 2.4f, gold.Darker().Fade(.55f));
        c.Shape(RoundRect(-40, -94, 80, 14, 6), Materials.Plank.Lighter(), 5);
    });

    /// <summary>A golden thread along the actor's way. The actor's size is the thread's thickness.</summary>
    private static void Thread(ClayPen c, ComicActor actor)
    {
        var thread = Curve(Points(actor.way));
        c.Blur(thread.Thickened(16, line: true), 8, new Color(0xFFFFF3B0).Fade(.8f));
        c.Line(thread.Moved(0, 2.5f), actor.size, gold.Darker());
        c.Line(thread, actor.size * .8f, gold.Lighter());
    }

    private static void LeafBed(ClayPen c, ComicActor actor) => c.DrawAt(0, 0, actor.size, () =>
    {
        Color green = leaf.Mix(c.Light.Shade, .12f);
        c.Shape(Blob("-60,-34 -40,-22 0,-16 40,-22 60,-34 54,-6 30,14 0,20 -30,14 -54,-6"), green.Darker(), 7);
    });

    private static void LeafBlanket(ClayPen c, ComicActor actor) => c.DrawAt(0, 0, actor.size, () =>
    {
        Color green = leaf.Mix(c.Light.Shade, .06f);
        c.Shape(Blob("-60,-34 -48,-20 -20,-8 0,-6 20,-8 48,-20 60,-34 56,-6 32,16 0,23 -32,16 -56,-6"), green, 8);
        c.Line(Arc(V(-50, -16), V(0, 12), V(50, -16)), 1.8f, green.Darker().Fade(.6f));
        foreach (int x in new[] { -34, -17, 0, 17, 34 })
            c.Line(V(x, -3 - MathF.Abs(x) * .14f), V(x * .82f, 13 - MathF.Abs(x) * .16f), 1.4f,
                green.Darker().Fade(.5f));
    });
}
