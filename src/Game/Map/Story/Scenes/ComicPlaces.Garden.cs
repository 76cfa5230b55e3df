/*
 * Paints the garden island from afar for two entries of the table of places, the calm garden and
 * the storm. Both lay down the sea first, because it covers the whole drawn area, then the shallow
 * water and the island. The storm draws the island twice: into an image that yields one colour for
 * each cell, and then into the picture, clipped to the cells that still hold. The remaining cells
 * are drawn singly along the wind. Scattered positions come from fixed formulas, so a picture
 * looks the same at each drawing.
 */
namespace Zimoweave;

/// <summary>The island of the first chapter from afar: as it was, and in the storm.</summary>
public static partial class ComicPlaces
{
    /// <summary>
    /// The side of a cell in units of the picture. The storm's area should stay a multiple of it,
    /// because columns and rows are cut to whole numbers: 900 / 15 gives 60 columns.
    /// </summary>
    private const float CellSize = 15;

    private static void Garden(ClayPen c, TimeOfDay timeOfDay)
    {
        OpenSea(c, timeOfDay, 150);
        foreach (var (x, size) in new[] { (118f, 52f), (764, 60) }) Neighbour(c, x, 164, size);
        Shallows(c, timeOfDay);
        GardenIsland(c);
    }

    /// <summary>Another island far out at sea, alive as well.</summary>
    private static void Neighbour(ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        c.Flat(Oval(0, 8, 116, 22), SKColors.White.Fade(.5f));
        c.Shape(Oval(0, 0, 104, 24), lawn, 8);
        c.Lighthouse(-30, -4, 130, new(0xFFFF7FA0));
        c.RoundTree(36, 0, 70, leaf, gold);
    });

    private static void Shallows(ClayPen c, TimeOfDay timeOfDay)
    {
        // The island's place is set separately in GardenIsland, so this oval must move along with
        // it.
        var edge = Oval(450, 362, 386, 122);
        c.Blur(edge.Scaled(1.1f), 26, timeOfDay.Shallow.Fade(.7f));
        c.Line(edge.Scaled(1.03f), 7, SKColors.White.Fade(.6f));
    }

    /// <summary>The whole island, drawn with the sizes of the map and then made smaller.</summary>
    private static void GardenIsland(ClayPen c) => c.DrawAt(450, 326, 58, () =>
    {
        new Terrace(52, lawn, wall, 24, Blob("-610,0 -500,-130 -200,-190 180,-190 480,-140 620,10 540,150 240,210 "
            + "-120,214 -480,150")).Paint(c);
        new Terrace(62, new(0xFFBDEA8A), wall, 24, Blob("-210,-180 -90,-262 110,-270 270,-190 240,-90 60,-50 "
            + "-130,-74")).Paint(c);
        var path = Curve(Points("-60,190 20,130 150,90 170,40 90,6 34,-16"));
        c.Line(path, 52, trail);
        c.Stairs(34, -62, 66, 84, new(0xFFFFF6EA));
        foreach (var (position, _) in path.PointsEvery(58)) PathStone(c, position);
        c.RoundTree(-150, -130, 150, new(0xFFFFB3CB), new(0xFFFF7FA0));
        c.RoundTree(210, -130, 150, new(0xFFFFB3CB), new(0xFFFF7FA0));
        c.Windmill(34, -118, 300, new(0xFFFF7FA0));
        // The sails are drawn apart from the windmill, so their x must stay equal to its 34.
        c.DrawAt(34, -304, 100, () => c.Sails(130, new(0xFFFFF6EA)));
        c.Pine(-430, -60, 190, leaf);
        c.Greenhouse(400, 20, 250);
        c.Pine(560, 40, 170, leaf);
        c.RoseArch(-322, 112, 220, leaf, new(0xFFFF7FA0));
        foreach (var position in Points("330,118 400,132 470,112")) c.Icon("sunflower", position.X, position.Y, 116);
        SleepingZimo(c);
    });

    private static void PathStone(ClayPen c, Vector2 position)
    {
        // The darker stone lies 6 lower, and that much of it shows as the side of the lighter one.
        c.Shape(RoundRect(position.X - 20, position.Y - 9, 40, 26, 10), Materials.Cell.Darker(), 4);
        c.Shape(RoundRect(position.X - 20, position.Y - 15, 40, 26, 10), Materials.Cell, 6);
    }

    /// <summary>
    /// Zimo asleep in a tree, for players who look closely. It sleeps there before the storm and still in it.
    /// </summary>
    private static void SleepingZimo(ClayPen c)
    {
        // At x = -500 the tree stands left of the cells that the storm tears off, so it stays
        // whole there.
        c.RoundTree(-500, 96, 260, leaf, gold);
        c.Shape(Blob("-560,-20 -500,4 -440,-20 -452,16 -500,30 -548,16"), leaf.Lighter(), 6);
        c.Zimo(-500, 8, 104, ZimoPose.Sleep);
    }

    /// <summary>
    /// The same island in the storm. The part that the wind has reached breaks up into cells and flies away.
    /// </summary>
    private static void Storm(ClayPen c, TimeOfDay timeOfDay)
    {
        OpenSea(c, timeOfDay, 150);
        Whirlwind(c);
        Shallows(c, timeOfDay);
        var area = new Rect(0, -30, 900, 510);
        int columns = (int)(area.Width / CellSize), rows = (int)(area.Height / CellSize);
        using var image = new RenderedImage(area, 8 / CellSize,
            canvas => GardenIsland(new ClayPen(canvas, timeOfDay.Light)));
        using var smallImage = image.Shrunk(columns, rows);  // one pixel for each cell
        // Counts the cells of a row that still hold, from the left. Lower rows tend to keep more,
        // and the sines roughen the edge: row 0 keeps 26, row 10 gets 26 + 4.2 + 2.0 + 0.6, cut to
        // 32.
        int CountKeptCells(int row) =>
            (int)(26 + .42f * row + 2.4f * MathF.Sin(row * 2.1f) + 1.4f * MathF.Sin(row * 5.3f));
        var keptCells = Build(b =>
        {
            // Each strip is half a unit too high, so that no seam shows between rows.
            for (int row = 0; row < rows; row++)
                b.AddRect(Rect.Create(area.Left, area.Top + row * CellSize,
                    CountKeptCells(row) * CellSize, CellSize + .5f));
        });
        c.DrawInside(keptCells, () => GardenIsland(c));
        // Cells with an alpha of 120 or less are skipped as empty. The age grows by 1 over 28
        // columns: in row 0 the last column, 59, gets 33.5 / 28, about 1.2.
        for (int row = 0; row < rows; row++)
            for (int column = CountKeptCells(row); column < columns; column++)
                if (smallImage.GetPixel(column, row) is { Alpha: > 120 } colour)
                    FlyingCell(c, V(area.Left + (column + .5f) * CellSize, area.Top + (row + .5f) * CellSize),
                        (column - CountKeptCells(row) + .5f) / 28, colour);
    }

    /// <summary>
    /// Draws a cell that the wind carries away. Cells further to the right have been in the wind for longer.
    /// </summary>
    private static void FlyingCell(ClayPen c, Vector2 start, float age, Color colour)
    {
        // A value from 0 to 1 that depends only on the starting point, so a cell takes the same
        // path at every drawing.
        float random = .5f + .5f * MathF.Sin(start.X * 1.7f + start.Y * 2.9f);
        // The square leaves cells near the break almost in place. At age 1 and random .5 the
        // distance is 1, which is 130 to the right and 420 up, before the sway is added.
        float distance = age * age * (.6f + .8f * random);
        if (age > .35f && random < age * .5f) return;  // out of sight already
        var position = start + V(130 * distance, -420 * distance)
            + V(60 * MathF.Sin(start.Y * .02f + age * 5), 30 * random) * age;
        float halfSize = CellSize * (.46f - .1f * age * random);
        // Moving the origin first makes the cell turn about its own middle; Restore undoes both
        // for the next cell.
        c.Canvas.Save();
        c.Canvas.Translate(position.X, position.Y);
        c.Canvas.RotateRadians(age * (random - .4f) * 3);
        c.Shape(RoundRect(-halfSize, -halfSize, halfSize * 2, halfSize * 2, halfSize * .5f), colour.WithAlpha(255), 3);
        c.Canvas.Restore();
    }

    private static void Whirlwind(ClayPen c)
    {
        Color cloud = new(0xFF5B5A9E), bright = new(0xFFC9CCF8);
        c.Blur(Oval(720, 60, 420, 170), 60, new Color(0xFF23235E).Fade(.6f));
        var funnel = Blob("360,-150 1200,-150 980,0 872,110 824,220 800,330 782,440 764,330 740,220 692,110 580,0");
        c.Shape(funnel, cloud.Mix(bright, .22f), 40, .7f, .3f);
        c.DrawInside(funnel, () =>
        {
            for (int i = 0; i < 13; i++)
            {
                // The swirls narrow quickly towards the foot: the width is 360 at the top and
                // about 31 at the last one.
                float y = -110 + 40 * i, width = 30 + 330 * MathF.Pow(1 - i / 13f, 2.2f);
                var swirl = Arc(V(782 - width, y - 8), V(782 - width * .3f, y + width * .24f + 14),
                    V(782 + width * .7f, y - 4));
                c.Line(swirl, 9 - i * .4f, bright.Fade(.2f + .16f * (i % 3)));
            }
        });
        foreach (var position in Points("-90,10 380,4 160,62 560,-60"))
            c.Cloud(216, cloud.Mix(bright, .18f), position);
        // lightning and rain
        c.Shape(Polygon(3, Points("210,60 262,60 236,112 268,112 190,206 214,138 182,138")), gold, 6);
        // The remainders scatter the drops without a pattern that shows: drop 5 lands at x = -180
        // + 175 and y = -200 + 125.
        for (int i = 0; i < 46; i++)
        {
            var position = V(-180 + i * 283 % 1240, -200 + i * 197 % 860);
            c.Line(position, position + V(34, -13), 3.4f, SKColors.White.Fade(.28f));
        }
    }
}
