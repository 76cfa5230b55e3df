using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Draws what only one kind of pet has on its face.</summary>
internal static class PetSnouts
{
    private static readonly int[] sides = [-1, 1];

    public static void Dino(ClayPen c, PetShape s)
    {
        foreach (int side in sides)
            c.Flat(Oval(side * 12, s.EyeY + s.EyeSize * .72f, 4, 5), s.Recipe.Skin.Darker().Darker().Fade(.8f));
        foreach (var spot in (Vector2[])[V(-.52f, -1.62f), V(-.7f, -1.42f), V(.62f, -1.55f)])
            c.Flat(Oval(spot.X * s.HeadWidth, spot.Y * s.HeadHeight, 9 + spot.X * 3, 8),
                s.Recipe.Skin.Darker().Fade(.4f));
    }

    public static void Freckles(ClayPen c, PetShape s)
    {
        foreach (int side in sides)
            foreach (var at in Points("-9,0 4,-7 8,7"))
                c.Dot(V(side * (s.EyeDistance + s.EyeSize * .9f) + at.X, s.EyeY + s.EyeSize * 1.3f + at.Y), 3.2f,
                    s.Recipe.Trim.Fade(.65f));
    }

    /// <summary>Draws a broad muzzle with a small second horn.</summary>
    public static void Rhino(ClayPen c, PetShape s)
    {
        float y = -s.HeadHeight * .24f, wide = s.HeadWidth * .66f, high = s.HeadHeight * .42f;
        c.Inside(s.HeadOutline, () =>
            c.Shape(Oval(0, y, wide, high), s.Recipe.Belly.Mix(s.Recipe.Skin, .35f), 11, .5f));
        foreach (int side in sides)
            c.Flat(Oval(side * wide * .5f, y - high * .3f, 5, 6.5f), s.Recipe.Skin.Darker().Darker().Fade(.85f));
        float horn = s.HeadWidth * .15f;
        c.Shape(Blob(V(horn * .4f, -horn * 2.1f), V(horn * 1.1f, -horn * .4f), V(0, horn * .5f), V(-horn, -horn * .4f))
            .Moved(0, y - high * .74f), s.Recipe.Trim, horn * .4f);
    }

    /// <summary>Draws a lighter face, like a fox's.</summary>
    public static void Mask(ClayPen c, PetShape s)
    {
        float w = s.HeadWidth, h = s.HeadHeight;
        Vector2[] right = [V(w * .34f, -h * 1.02f), V(w * .8f, -h * .86f), V(w * .9f, -h * .3f), V(w * .5f, h * .2f)];
        var mask = Blob([V(0, -h * .66f), .. right, V(0, h * .3f), .. right.Reverse().Select(p => V(-p.X, p.Y))]);
        c.Inside(s.HeadOutline, () =>
        {
            c.Shape(mask, s.Recipe.Belly, 9, .35f);
            foreach (int side in sides)
                c.Blur(Oval(side * (s.EyeDistance + s.EyeSize * .8f), s.EyeY
                    + s.EyeSize * 1.3f, s.EyeSize * .7f, s.EyeSize * .4f), 6,
                    new Color(0x99FF8F92));
        });
        c.Shape(Blob(V(-8, -4), V(0, -6), V(8, -4), V(0, 6)).Moved(0, s.EyeY + s.EyeSize * .8f), PetFace.Ink, 3);
    }
}
