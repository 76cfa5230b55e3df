/*
 * Paints face details straight onto the head, with the neck as the origin and negative y pointing
 * up. Positions and most sizes are fractions of the measures in PetShape, so the details follow
 * the age and build of the pet, while colours come from its recipe. The methods keep no state and
 * don't depend on each other; within each, later shapes cover earlier ones.
 */
namespace Zimoweave;

/// <summary>Draws what only one kind of pet has on its face.</summary>
internal static class PetSnouts
{
    private static readonly int[] sides = [-1, 1];

    /// <summary>Draws nostrils, and spots on the forehead.</summary>
    public static void DrawDino(ClayPen c, PetShape shape)
    {
        var nostril = shape.Recipe.Skin.Darker().Darker().Fade(.8f);
        foreach (int side in sides) c.Flat(Oval(side * 12, shape.EyeY + shape.EyeSize * .72f, 4, 5), nostril);
        // The x fraction also sets the width: -.7 gives 6.9 and .62 gives 10.86, so a spot further
        // left is narrower.
        foreach (var spot in (Vector2[])[V(-.52f, -1.62f), V(-.7f, -1.42f), V(.62f, -1.55f)])
            c.Flat(Oval(spot.X * shape.HeadWidth, spot.Y * shape.HeadHeight, 9 + spot.X * 3, 8),
                shape.Recipe.Skin.Darker().Fade(.4f));
    }

    public static void DrawFreckles(ClayPen c, PetShape shape)
    {
        foreach (int side in sides)
        {
            float cheekX = side * (shape.EyeDistance + shape.EyeSize * .9f), cheekY = shape.EyeY + shape.EyeSize * 1.3f;
            // The offsets aren't multiplied by the side, so both cheeks carry the same pattern
            // instead of a mirrored one.
            foreach (var freckle in Points("-9,0 4,-7 8,7"))
                c.Dot(V(cheekX + freckle.X, cheekY + freckle.Y), 3.2f, shape.Recipe.Trim.Fade(.65f));
        }
    }

    /// <summary>Draws a broad muzzle with a small second horn.</summary>
    public static void DrawRhino(ClayPen c, PetShape shape)
    {
        float y = -shape.HeadHeight * .24f, halfWidth = shape.HeadWidth * .66f, halfHeight = shape.HeadHeight * .42f;
        // The muzzle reaches down to .18 of the head's height (-.24 + .42), past the outline's
        // lowest point at .16, so it is clipped to the head.
        c.DrawInside(shape.HeadOutline, () =>
            c.Shape(Oval(0, y, halfWidth, halfHeight), shape.Recipe.Belly.Mix(shape.Recipe.Skin, .35f), 11, .5f));
        var nostril = shape.Recipe.Skin.Darker().Darker().Fade(.85f);
        foreach (int side in sides) c.Flat(Oval(side * halfWidth * .5f, y - halfHeight * .3f, 5, 6.5f), nostril);
        float size = shape.HeadWidth * .15f;
        var horn = Blob(V(size * .4f, -size * 2.1f), V(size * 1.1f, -size * .4f), V(0, size * .5f),
            V(-size, -size * .4f));
        // Drawn outside the clip, after the muzzle, so that it stands on top of it.
        c.Shape(horn.Moved(0, y - halfHeight * .74f), shape.Recipe.Trim, size * .4f);
    }

    /// <summary>Draws a lighter face, like a fox's.</summary>
    public static void DrawMask(ClayPen c, PetShape shape)
    {
        float w = shape.HeadWidth, h = shape.HeadHeight;
        Vector2[] right = [V(w * .34f, -h * 1.02f), V(w * .8f, -h * .86f), V(w * .9f, -h * .3f), V(w * .5f, h * .2f)];
        float eyeSize = shape.EyeSize;
        c.DrawInside(shape.HeadOutline, () =>
        {
            // The middle of the upper edge (-.66) is lower than the points beside it (-1.02), so
            // the skin colour dips between the eyes.
            c.Shape(PetShape.MakeSymmetricBlob(-h * .66f, right, h * .3f), shape.Recipe.Belly, 9, .35f);
            foreach (int side in sides)
                c.Blur(Oval(side * (shape.EyeDistance + eyeSize * .8f), shape.EyeY + eyeSize * 1.3f, eyeSize * .7f,
                    eyeSize * .4f), 6, new Color(0x99FF8F92));
        });
        var nose = Blob(V(-8, -4), V(0, -6), V(8, -4), V(0, 6));
        c.Shape(nose.Moved(0, shape.EyeY + eyeSize * .8f), PetFace.Ink, 3);
    }
}
