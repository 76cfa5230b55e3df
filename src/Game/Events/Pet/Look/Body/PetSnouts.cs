using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Draws what only one kind of pet has on its face.</summary>
internal static class PetSnouts
{
    private static readonly int[] sides = [-1, 1];

    public static void DrawDino(ClayPen c, PetShape shape)
    {
        foreach (int side in sides)
            c.Flat(Oval(side * 12, shape.EyeY + shape.EyeSize * .72f, 4, 5), shape.Recipe.Skin.Darker().Darker().Fade(.8f));
        foreach (var spot in (Vector2[])[V(-.52f, -1.62f), V(-.7f, -1.42f), V(.62f, -1.55f)])
            c.Flat(Oval(spot.X * shape.HeadWidth, spot.Y * shape.HeadHeight, 9 + spot.X * 3, 8),
                shape.Recipe.Skin.Darker().Fade(.4f));
    }

    public static void DrawFreckles(ClayPen c, PetShape shape)
    {
        foreach (int side in sides)
            foreach (var position in Points("-9,0 4,-7 8,7"))
                c.Dot(V(side * (shape.EyeDistance + shape.EyeSize * .9f) + position.X, shape.EyeY + shape.EyeSize * 1.3f + position.Y), 3.2f,
                    shape.Recipe.Trim.Fade(.65f));
    }

    /// <summary>Draws a broad muzzle with a small second horn.</summary>
    public static void DrawRhino(ClayPen c, PetShape shape)
    {
        float y = -shape.HeadHeight * .24f, halfWidth = shape.HeadWidth * .66f, halfHeight = shape.HeadHeight * .42f;
        c.Inside(shape.HeadOutline, () =>
            c.Shape(Oval(0, y, halfWidth, halfHeight), shape.Recipe.Belly.Mix(shape.Recipe.Skin, .35f), 11, .5f));
        foreach (int side in sides)
            c.Flat(Oval(side * halfWidth * .5f, y - halfHeight * .3f, 5, 6.5f), shape.Recipe.Skin.Darker().Darker().Fade(.85f));
        float hornSize = shape.HeadWidth * .15f;
        c.Shape(Blob(V(hornSize * .4f, -hornSize * 2.1f), V(hornSize * 1.1f, -hornSize * .4f), V(0, hornSize * .5f), V(-hornSize, -hornSize * .4f))
            .Moved(0, y - halfHeight * .74f), shape.Recipe.Trim, hornSize * .4f);
    }

    /// <summary>Draws a lighter face, like a fox's.</summary>
    public static void DrawMask(ClayPen c, PetShape shape)
    {
        float w = shape.HeadWidth, h = shape.HeadHeight;
        Vector2[] right = [V(w * .34f, -h * 1.02f), V(w * .8f, -h * .86f), V(w * .9f, -h * .3f), V(w * .5f, h * .2f)];
        var mask = Blob([V(0, -h * .66f), .. right, V(0, h * .3f), .. right.Reverse().Select(p => V(-p.X, p.Y))]);
        c.Inside(shape.HeadOutline, () =>
        {
            c.Shape(mask, shape.Recipe.Belly, 9, .35f);
            foreach (int side in sides)
                c.Blur(Oval(side * (shape.EyeDistance + shape.EyeSize * .8f), shape.EyeY
                    + shape.EyeSize * 1.3f, shape.EyeSize * .7f, shape.EyeSize * .4f), 6,
                    new Color(0x99FF8F92));
        });
        c.Shape(Blob(V(-8, -4), V(0, -6), V(8, -4), V(0, 6)).Moved(0, shape.EyeY + shape.EyeSize * .8f), PetFace.Ink, 3);
    }
}
