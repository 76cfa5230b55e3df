namespace Zimoweave;

/// <summary>
/// Paints the parts of the hamster's body, each around its joint. Of pairs, such as ears, it paints the right one.
/// </summary>
internal static class HamsterBody
{
    private static readonly Color gold = new(0xFFF7A94B), cream = new(0xFFFFF4E2), pink = new(0xFFFFA79E);

    public static void DrawTrunk(ClayPen c)
    {
        c.Shape(Blob("0,-236 92,-214 146,-130 150,-50 92,6 -92,6 -150,-50 -146,-130 -92,-214"), gold, 30, .6f, .35f);
        c.Shape(Blob("0,-190 66,-160 96,-84 66,-12 -66,-12 -96,-84 -66,-160"), cream, 16, .6f, .3f);
    }

    public static void DrawFoot(ClayPen c)
    {
        c.Shape(Blob("-34,2 -30,-18 0,-26 32,-18 38,2 0,12"), pink, 9);
        foreach (int toe in new[] { -14, 4, 21 }) c.Line(V(toe, -4), V(toe + 1, 6), 4, pink.Darker());
    }

    /// <summary>Draws a short arm of fur, and a small hand with fingers.</summary>
    public static void DrawArm(ClayPen c)
    {
        foreach (var finger in Points("-9,66 2,71 13,67")) c.Shape(Oval(finger.X, finger.Y, 8, 11), pink, 5);
        c.Shape(Oval(2, 56, 17, 15), pink, 7);
        c.Shape(Blob("-16,-8 4,-20 24,-6 27,30 18,54 -10,54 -20,28"), gold, 12);
    }

    public static void DrawEar(ClayPen c)
    {
        c.Shape(Blob("-20,16 -26,-24 0,-52 32,-42 42,-8 26,22"), gold, 12);
        c.Shape(Blob("-4,8 -8,-16 6,-32 22,-26 27,-6 18,10"), pink, 7);
    }

    public static void DrawSkull(ClayPen c)
    {
        c.Shape(Blob("0,-190 74,-178 124,-122 134,-56 100,4 0,24 -100,4 -134,-56 -124,-122 -74,-178"), gold, 30, .65f,
            .3f);
        var blaze = Blob("0,-168 14,-128 22,-96 62,-62 84,-20 50,16 0,22 -50,16 -84,-20 -62,-62 -22,-96 -14,-128");
        c.DrawInside(blaze, () => c.Gradient(blaze, cream, cream, cream.Darker().Mix(cream, .6f)));
    }

    /// <summary>Draws a cheek, in which the hamster keeps the sweets.</summary>
    public static void DrawCheek(ClayPen c)
    {
        c.Shape(Oval(26, 4, 48, 44), cream, 15, .7f, .35f);
        c.Blur(Oval(36, 0, 20, 13), 8, new Color(0xFFFF8F92).Fade(.62f));
    }

    public static void DrawSnout(ClayPen c)
    {
        c.Shape(Union([Oval(-19, 0, 27, 21), Oval(19, 0, 27, 21)]), SKColors.White.Mix(cream, .35f), 9);
        c.Shape(Blob("0,-8 -15,-22 -9,-29 9,-29 15,-22"), new(0xFFFF7F86), 5);
    }
}
