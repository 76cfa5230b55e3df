using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Draws what stands at both sides of the pet's room, and can only be seen in a wide window.</summary>
internal static class PetRoomSides
{
    public static void Draw(ClayPen c, PetRoomColours hour)
    {
        PetRoomDecor.Shelf(c, hour, V(860, -560));
        Large(c, V(-930, -96), 3.4f, () => PetRoomDecor.Plant(c, hour, default));
        Chest(c, hour, V(860, -90));
        foreach (int side in new[] { -1, 1 })
        {
            Picture(c, hour, V(side * 1352, -428), 230, 230, Palette.Leaf, "01010 11111 11111 01110 00100");
            Large(c, V(side * 1530, -90), 2.6f, () => PetRoomDecor.Plant(c, hour, default));
            PetRoomDecor.Shelf(c, hour, V(side * 1960, -580));
            PetRoomDecor.Blocks(c, hour, V(side * 1960, -118));
        }
    }

    private static void Large(ClayPen c, Vector2 at, float size, Action draw)
    {
        c.Canvas.Save();
        c.Canvas.Translate(at.X, at.Y);
        c.Canvas.Scale(size);
        draw();
        c.Canvas.Restore();
    }

    /// <summary>Draws a solved puzzle in a frame.</summary>
    private static void Picture(ClayPen c, PetRoomColours hour, Vector2 at, float wide, float high, Color colour,
        string cells)
    {
        c.Blur(RoundRect(at.X - wide / 2 + 6, at.Y - high / 2 + 14, wide, high, 24), 10,
            hour.Wall[0].Darker().Fade(.4f));
        c.Shape(RoundRect(at.X - wide / 2, at.Y - high / 2, wide, high, 24), hour.Tint(0xFFE9A86B), 9);
        c.Flat(RoundRect(at.X - wide / 2 + 20, at.Y - high / 2 + 20, wide - 40, high - 40, 12), hour.Tint(0xFFFFFBF0));
        string[] rows = cells.Split(' ');
        float cell = MathF.Min((wide - 70) / rows[0].Length, (high - 70) / rows.Length);
        var from = at - V(rows[0].Length, rows.Length) * cell / 2;
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[y].Length; x++)
                if (rows[y][x] == '1')
                    c.Shape(RoundRect(from.X + x * cell + 1, from.Y + y * cell + 1, cell - 2, cell - 2, cell * .25f),
                        hour.Tint(colour.Lighter()), 4);
    }

    /// <summary>Draws a chest full of toys.</summary>
    private static void Chest(ClayPen c, PetRoomColours hour, Vector2 at) => c.DrawAt(at.X, at.Y, 100, () =>
    {
        c.Shadow(0, 170, .3f);
        c.Shape(Disc(V(-70, -150), 48), hour.Tint(Palette.Coral.Lighter()), 12);
        c.Shape(RoundRect(0, -214, 84, 84, 20).Turned(.2f), hour.Tint(Palette.Leaf.Lighter()), 12);
        c.Shape(RoundRect(-150, -140, 300, 144, 26), hour.Tint(0xFFFFC27A), 16);
        c.Shape(RoundRect(-164, -156, 328, 40, 18), hour.Tint(0xFFFFF3DF), 9);
        c.HeartOfCells(V(0, -62), 13, hour.Tint(0xFFFFFFFF));
    });
}
