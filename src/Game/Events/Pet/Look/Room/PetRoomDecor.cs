/*
 * Models small groups of furniture from simple clay shapes. Shelf, blocks and plant are drawn
 * around a local origin through DrawAt, so one method serves many places; the curtains use room
 * coordinates and fit only the one window. Within a group later shapes cover earlier ones, so the
 * calls must stay in order from back to front.
 */
namespace Zimoweave;

/// <summary>Draws the things that decorate the pet's room: shelf, toys, curtains and plant.</summary>
internal static class PetRoomDecor
{
    public static void DrawShelf(ClayPen c, PetRoomColours colours, float x, float y) => c.DrawAt(x, y, 100, () =>
    {
        c.Blur(RoundRect(-104, 12, 214, 26, 10), 9, colours.Wall[0].Darker().Fade(.5f));
        if (colours.IsNight) c.Blur(Disc(V(49, -50), 100), 46, new Color(0xA0FFD98A));
        c.Shape(RoundRect(-110, 0, 220, 26, 12), colours.Tint(0xFFE9A86B), 7);
        Color[] books = [Palette.Coral, Palette.Sea, Palette.Leaf];
        // The heights are 96, 86 and 76, and each top moves down by as much, so all books stand
        // level on the board at y = 0.
        for (int i = 0; i < 3; i++)
            c.Shape(RoundRect(-96 + i * 29, -96 + i * 10, 26, 96 - i * 10, 7), colours.Tint(books[i].Lighter()), 6);
        c.Shape(RoundRect(38, -46, 22, 46, 9), colours.Tint(0xFFFFF6E6), 5);  // a lamp like a mushroom
        c.Shape(Dome(-34, 50, 56).Moved(49, 0), colours.IsNight ? new Color(0xFFFFD071) : new Color(0xFFFF8F7A), 10);
        foreach (var dot in Points("30,-56 52,-70 68,-48")) c.Dot(dot, 6, SKColors.White.Fade(.85f));
    });

    /// <summary>Draws a small heap of toy blocks.</summary>
    public static void DrawBlocks(ClayPen c, PetRoomColours colours, float x, float y) => c.DrawAt(x, y, 100, () =>
    {
        c.Shadow(0, 92, .3f);
        c.Shape(RoundRect(-78, -74, 76, 76, 18), colours.Tint(Palette.Sea.Lighter()), 12);
        c.Shape(RoundRect(4, -74, 76, 76, 18), colours.Tint(Palette.Sun), 12);
        c.Shape(RoundRect(-40, -148, 76, 76, 18).Turned(.07f), colours.Tint(Palette.Coral), 12);
        c.HeartOfCells(V(-1, -108), 9, colours.Tint(0xFFFFFFFF));
    });

    public static void DrawCurtains(ClayPen c, PetRoomColours colours)
    {
        var cloth = colours.Tint(0xFFFF9FB0);
        c.Shape(RoundRect(-290, -1052, 580, 18, 9), colours.Tint(0xFFE9A86B), 6);
        foreach (int side in new[] { -1, 1 })
        {
            c.Shape(Disc(V(side * 292, -1043), 17), colours.Tint(Palette.Sun), 6);
            // These are the points of the right drape. A side of -1 mirrors them, so x = 270
            // becomes -270.
            var drape = Blob([.. Points("96,-1044 270,-1044 276,-860 262,-760 282,-586 204,-586 216,-752 184,-880")
                .Select(p => V(side * p.X, p.Y))]);
            c.Shape(drape, cloth, 16, fall: .3f);
            c.DrawInside(drape, () =>
            {
                // The third point gathers the folds at the tie: 170, 214 and 250 become 210, 227.6
                // and 242 there.
                foreach (int fold in new[] { 170, 214, 250 })
                    c.Line(Curve(V(side * (fold - 20), -1050), V(side * (fold + 12), -880),
                        V(side * (fold * .4f + 142), -760), V(side * fold, -580)), 6, cloth.Darker().Fade(.45f));
            });
            c.Shape(RoundRect(side * 238 - 32, -776, 64, 24, 12), colours.Tint(Palette.Sun), 6);
        }
    }

    /// <param name="size">100 for a plant on a window sill.</param>
    public static void DrawPlant(ClayPen c, PetRoomColours colours, float x, float y, float size) =>
        c.DrawAt(x, y, size, () =>
    {
        var green = colours.Tint(Palette.Leaf);
        foreach (var (angle, height) in ((float, float)[])[(-.7f, 58), (.7f, 58), (-.25f, 82), (.3f, 76)])
        {
            // Each leaf turns around its root at (0, -34), because the move comes before the
            // rotation. Without Save and Restore the moves and turns would add up.
            c.Canvas.Save();
            c.Canvas.Translate(0, -34);
            c.Canvas.RotateRadians(angle);
            c.Shape(Blob(V(0, 8), V(-15, -height * .5f), V(0, -height), V(15, -height * .5f)), green, 6);
            c.Canvas.Restore();
        }
        // Drawn last to hide the roots: the pot's upper edge at -42 is above the point where the
        // leaves turn.
        c.Shape(Polygon(10, V(-32, -42), V(32, -42), V(24, 4), V(-24, 4)), colours.Tint(0xFFFFB56B), 7);
    });
}
