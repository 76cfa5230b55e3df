/*
 * Fills the outer parts of a wide room with furniture from PetRoomDecor and two things of its own,
 * a framed puzzle and a toy chest. PetRoomPainter calls Draw only when the room is wider than on a
 * tablet. Positions are in room coordinates, and their middles lie between 860 and 1960 from the
 * centre, outside the tablet's 730 and inside the full 2300.
 */
namespace Zimoweave;

/// <summary>Draws what stands at both sides of the pet's room, and can only be seen in a wide window.</summary>
internal static class PetRoomSides
{
    public static void Draw(ClayPen c, PetRoomColours colours)
    {
        PetRoomDecor.DrawShelf(c, colours, 860, -560);
        PetRoomDecor.DrawPlant(c, colours, -930, -96, 340);
        DrawChest(c, colours, 860, -90);
        // The outer pieces stand mirrored at both sides; the inner ones above differ, with shelf
        // and chest on the right and a large plant on the left.
        foreach (int side in new[] { -1, 1 })
        {
            DrawSolvedPuzzle(c, colours, side * 1352, -428);
            PetRoomDecor.DrawPlant(c, colours, side * 1530, -90, 260);
            PetRoomDecor.DrawShelf(c, colours, side * 1960, -580);
            PetRoomDecor.DrawBlocks(c, colours, side * 1960, -118);
        }
    }

    /// <summary>Draws a solved puzzle, a green heart, in a frame.</summary>
    private static void DrawSolvedPuzzle(ClayPen c, PetRoomColours colours, float middleX, float middleY)
    {
        const float Size = 230, CellSize = 32;
        string[] rows = ["01010", "11111", "11111", "01110", "00100"];
        // Five cells of 32 take 160 of the frame's 230, so a margin of 35 centres the heart.
        float left = middleX - Size / 2, top = middleY - Size / 2, firstX = left + 35, firstY = top + 35;
        c.Blur(RoundRect(left + 6, top + 14, Size, Size, 24), 10, colours.Wall[0].Darker().Fade(.4f));
        c.Shape(RoundRect(left, top, Size, Size, 24), colours.Tint(0xFFE9A86B), 9);
        c.Flat(RoundRect(left + 20, top + 20, Size - 40, Size - 40, 12), colours.Tint(0xFFFFFBF0));
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[y].Length; x++)
                if (rows[y][x] == '1')
                    c.Shape(RoundRect(firstX + x * CellSize + 1, firstY + y * CellSize + 1, CellSize - 2, CellSize - 2,
                        8), colours.Tint(Palette.Leaf.Lighter()), 4);
    }

    /// <summary>Draws a chest full of toys.</summary>
    private static void DrawChest(ClayPen c, PetRoomColours colours, float x, float y) => c.DrawAt(x, y, 100, () =>
    {
        c.Shadow(0, 170, .3f);
        // The ball and the block come before the chest, whose front and rim then hide their lower
        // parts.
        c.Shape(Disc(V(-70, -150), 48), colours.Tint(Palette.Coral.Lighter()), 12);
        c.Shape(RoundRect(0, -214, 84, 84, 20).Turned(.2f), colours.Tint(Palette.Leaf.Lighter()), 12);
        c.Shape(RoundRect(-150, -140, 300, 144, 26), colours.Tint(0xFFFFC27A), 16);
        c.Shape(RoundRect(-164, -156, 328, 40, 18), colours.Tint(0xFFFFF3DF), 9);
        c.HeartOfCells(V(0, -62), 13, colours.Tint(0xFFFFFFFF));
    });
}
