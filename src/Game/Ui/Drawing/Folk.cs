using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Draws animals in clothes: the head of an icon on a body of clay. The unit is a hundredth of their height.
/// </summary>
public static class Folk
{
    /// <param name="left">Where the left paw is. Null: the arm hangs down.</param>
    /// <param name="wears">Drawn over the coat: an apron, a scarf, buttons.</param>
    public static void Animal(this Clay c, string head, float x, float y, float size, Color coat, Color fur,
        Vector2? left = null, Vector2? right = null, Action? wears = null) => c.Stand(x, y, size, () =>
    {
        c.Ground(0, 30);
        foreach (int side in new[] { -12, 12 }) c.Form(Oval(side, -3, 11, 6), coat.Deep().Deep(), 4);
        c.Form(Blob("0,-54 18,-46 27,-18 22,-3 -22,-3 -27,-18 -18,-46"), coat, 9);
        wears?.Invoke();
        c.Arm(V(-17, -40), left ?? V(-29, -16), coat, fur);
        c.Arm(V(17, -40), right ?? V(29, -16), coat, fur);
        c.Icon(head, 0, -37, 68, shadow: 0);
    });

    private static void Arm(this Clay c, Vector2 shoulder, Vector2 paw, Color coat, Color fur)
    {
        var elbow = (shoulder + paw) / 2 + V(MathF.Sign(shoulder.X) * 6, 5);
        c.Form(Disc(paw, 6.5f), fur, 3);
        c.Form(Bow(shoulder, elbow, Vector2.Lerp(elbow, paw, .8f)).Thick(12, line: true), coat.Mix(coat.Bright(), .3f),
            5);
    }

    public static void Apron(this Clay c, Color cloth)
    {
        c.Form(Blob("-10,-42 10,-42 17,-22 15,-4 -15,-4 -17,-22"), cloth, 5);
        c.Form(Slab(-8, -20, 16, 9, 3), cloth.Deep(), 3);
    }

    public static void Scarf(this Clay c, Color wool)
    {
        c.Form(Slab(8, -42, 10, 27, 4), wool.Deep(), 4);
        c.Form(Slab(-20, -47, 40, 12, 6), wool, 5);
    }

    public static void Buttons(this Clay c, Color colour)
    {
        foreach (int down in new[] { -33, -23, -13 }) c.Form(Oval(0, down, 2.6f, 2.6f), colour, 1.5f);
    }

    /// <summary>A cook's hat, over a head of the same size.</summary>
    public static void CooksHat(this Clay c, float x, float y, float size) => c.Stand(x, y, size, () =>
    {
        c.Form(Union([Oval(-13, -21, 13, 12), Oval(13, -21, 13, 12), Oval(0, -27, 14, 13), Slab(-17, -22, 34, 20, 4)]),
            Stuff.White, 7);
        c.Form(Slab(-18, -7, 36, 9, 4), Stuff.White.Deep(), 3);
    });
}
