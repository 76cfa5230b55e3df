using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Draws what stands at both sides of the pet's room, and can only be seen in a wide window.</summary>
internal static class PetRoomSides
{
    public static void Draw(ClayPen c, PetRoomColours colours)
    {
        PetRoomDecor.DrawShelf(c, colours, V(860, -560));
        DrawEnlarged(c, V(-930, -96), 3.4f, () => PetRoomDecor.DrawPlant(c, colours, default));
        DrawChest(c, colours, V(860, -90));
        foreach (int side in new[] { -1, 1 })
        {
            DrawPicture(c, colours, V(side * 1352, -428), 230, 230, Palette.Leaf, "01010 11111 11111 01110 00100");
            DrawEnlarged(c, V(side * 1530, -90), 2.6f, () => PetRoomDecor.DrawPlant(c, colours, default));
            PetRoomDecor.DrawShelf(c, colours, V(side * 1960, -580));
            PetRoomDecor.DrawBlocks(c, colours, V(side * 1960, -118));
        }
    }

    private static void DrawEnlarged(ClayPen c, Vector2 position, float scale, Action draw)
    {
        c.Canvas.Save();
        c.Canvas.Translate(position.X, position.Y);
        c.Canvas.Scale(scale);
        draw();
        c.Canvas.Restore();
    }

    /// <summary>Draws a solved puzzle in a frame.</summary>
    private static void DrawPicture(ClayPen c, PetRoomColours colours, Vector2 position, float width, float height, Color colour,
        string cells)
    {
        c.Blur(RoundRect(position.X - width / 2 + 6, position.Y - height / 2 + 14, width, height, 24), 10,
            colours.Wall[0].Darker().Fade(.4f));
        c.Shape(RoundRect(position.X - width / 2, position.Y - height / 2, width, height, 24), colours.Tint(0xFFE9A86B), 9);
        c.Flat(RoundRect(position.X - width / 2 + 20, position.Y - height / 2 + 20, width - 40, height - 40, 12), colours.Tint(0xFFFFFBF0));
        string[] rows = cells.Split(' ');
        float cell = MathF.Min((width - 70) / rows[0].Length, (height - 70) / rows.Length);
        var topLeft = position - V(rows[0].Length, rows.Length) * cell / 2;
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[y].Length; x++)
                if (rows[y][x] == '1')
                    c.Shape(RoundRect(topLeft.X + x * cell + 1, topLeft.Y + y * cell + 1, cell - 2, cell - 2, cell * .25f),
                        colours.Tint(colour.Lighter()), 4);
    }

    /// <summary>Draws a chest full of toys.</summary>
    private static void DrawChest(ClayPen c, PetRoomColours colours, Vector2 position) => c.DrawAt(position.X, position.Y, 100, () =>
    {
        c.Shadow(0, 170, .3f);
        c.Shape(Disc(V(-70, -150), 48), colours.Tint(Palette.Coral.Lighter()), 12);
        c.Shape(RoundRect(0, -214, 84, 84, 20).Turned(.2f), colours.Tint(Palette.Leaf.Lighter()), 12);
        c.Shape(RoundRect(-150, -140, 300, 144, 26), colours.Tint(0xFFFFC27A), 16);
        c.Shape(RoundRect(-164, -156, 328, 40, 18), colours.Tint(0xFFFFF3DF), 9);
        c.HeartOfCells(V(0, -62), 13, colours.Tint(0xFFFFFFFF));
    });
}
