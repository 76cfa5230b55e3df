namespace Zimoweave;

/// <summary>
/// Draws animals in clothes: the head of an icon on a body of clay. The unit is a hundredth of their height.
/// </summary>
public static class DressedAnimals
{
    /// <param name="leftPaw">Where the left paw is. Null: the arm hangs down.</param>
    /// <param name="drawClothes">Drawn over the coat: an apron, a scarf, buttons.</param>
    public static void Animal(this ClayPen c, string head, float x, float y, float size, Color coat, Color fur,
        Vector2? leftPaw = null, Vector2? rightPaw = null, Action? drawClothes = null) => c.DrawAt(x, y, size, () =>
    {
        c.Shadow(0, 30);
        foreach (int footX in new[] { -12, 12 }) c.Shape(Oval(footX, -3, 11, 6), coat.Darker().Darker(), 4);
        c.Shape(Blob("0,-54 18,-46 27,-18 22,-3 -22,-3 -27,-18 -18,-46"), coat, 9);
        drawClothes?.Invoke();
        c.Arm(V(-17, -40), leftPaw ?? V(-29, -16), coat, fur);
        c.Arm(V(17, -40), rightPaw ?? V(29, -16), coat, fur);
        c.Icon(head, 0, -37, 68, shadow: 0);
    });

    private static void Arm(this ClayPen c, Vector2 shoulder, Vector2 paw, Color coat, Color fur)
    {
        var elbow = (shoulder + paw) / 2 + V(MathF.Sign(shoulder.X) * 6, 5);
        c.Shape(Disc(paw, 6.5f), fur, 3);
        c.Shape(Arc(shoulder, elbow, Vector2.Lerp(elbow, paw, .8f)).Thickened(12, line: true),
            coat.Mix(coat.Lighter(), .3f), 5);
    }

    public static void Apron(this ClayPen c, Color cloth)
    {
        c.Shape(Blob("-10,-42 10,-42 17,-22 15,-4 -15,-4 -17,-22"), cloth, 5);
        c.Shape(RoundRect(-8, -20, 16, 9, 3), cloth.Darker(), 3);
    }

    public static void Scarf(this ClayPen c, Color wool)
    {
        c.Shape(RoundRect(8, -42, 10, 27, 4), wool.Darker(), 4);
        c.Shape(RoundRect(-20, -47, 40, 12, 6), wool, 5);
    }

    public static void Buttons(this ClayPen c, Color colour)
    {
        foreach (int y in new[] { -33, -23, -13 }) c.Shape(Oval(0, y, 2.6f, 2.6f), colour, 1.5f);
    }

    /// <summary>Draws a cook's hat, over a head of the same size.</summary>
    public static void CooksHat(this ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        c.Shape(Union([Oval(-13, -21, 13, 12), Oval(13, -21, 13, 12), Oval(0, -27, 14, 13),
            RoundRect(-17, -22, 34, 20, 4)]), Materials.White, 7);
        c.Shape(RoundRect(-18, -7, 36, 9, 4), Materials.White.Darker(), 3);
    });
}
