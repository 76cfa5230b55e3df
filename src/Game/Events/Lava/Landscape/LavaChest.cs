/*
 * Paints the chest from back to front with fixed coordinates, in which y is negative above the
 * ground, so callers choose place and size through DrawAt.
 */
namespace Zimoweave;

/// <summary>Draws the treasure chest. It stands on (0, 0) and is three hundred units wide.</summary>
public static class LavaChest
{
    private static readonly Color wood = new(0xFFB5703C), iron = new(0xFFFFC94A), gold = new(0xFFFFD45E);

    public static void Draw(ClayPen clay)
    {
        clay.Shadow(0, 190);
        clay.Shape(RoundRect(-160, -290, 320, 130, 60), wood.Darker(), 20);  // the open lid
        clay.Shape(RoundRect(-140, -262, 280, 90, 40), new(0xFF7A4526), 14);
        // Eight coins lie in the lower row and seven in the upper, 30 units higher. The sine moves
        // each by up to 14 units, so that the heap looks uneven.
        for (int i = 0; i < 15; i++)
            clay.Ball(-120 + i % 8 * 34, -180 - i / 8 * 30 - 14 * MathF.Sin(i * 1.9f), 30, 27, gold, 7);
        clay.Icon("gem-stone", -70, -190, 92, shadow: 0);
        clay.Icon("crown", 40, -200, 120, shadow: 0);
        // The front comes after the treasure and hides its lower part; drawn earlier, the coins
        // would lie before the chest.
        clay.Shape(RoundRect(-168, -170, 336, 170, 26), wood, 22);
        foreach (float x in (float[])[-140, 104]) clay.Block(x, -174, 36, 178, 10, iron, 9);
        clay.Block(-40, -150, 80, 86, 22, iron, 11);
        clay.Dot(V(0, -112), 13, new(0xFF7A4526));
    }
}
