using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Draws the parts that all pets have. Each part is drawn around its joint; of arms and legs, only the right one is
/// drawn here.
/// </summary>
internal static class PetBody
{
    private static readonly Color blush = new(0xB0FF8C94);

    public static void DrawTorso(ClayPen c, PetShape shape)
    {
        if (shape.IsGhost)
        {
            DrawGhostBody(c, shape);
            return;
        }
        var outline = shape.BodyOutline;
        c.Shape(outline, shape.Recipe.Skin, 18, fall: .28f);
        var belly = Oval(0, -shape.TorsoHeight * .36f, shape.WaistWidth * .74f, shape.TorsoHeight * .46f);
        c.Inside(outline, () => c.Shape(belly, shape.Recipe.Belly, 9, .3f, .2f));
        DrawBellyMark(c, shape);
        // The shadow of the head.
        c.Inside(outline, () => c.Blur(Oval(4, -shape.TorsoHeight * .98f, shape.WaistWidth * 1.1f, shape.TorsoHeight * .17f), 8,
            shape.Recipe.Skin.Darker().Darker().Fade(.5f)));
    }

    /// <summary>Draws the body of a ghost, with a hem that fades out.</summary>
    private static void DrawGhostBody(ClayPen c, PetShape shape)
    {
        float width = shape.WaistWidth * .95f, height = shape.TorsoHeight;
        var outline = Blob(V(0, -height * 1.04f), V(width * .7f, -height * .9f), V(width, -height * .2f), V(width * 1.06f, height * .3f),
            V(width * .62f, height * .14f), V(width * .3f, height * .36f), V(0, height * .16f), V(-width * .34f, height * .36f), V(-width * .66f, height * .14f),
            V(-width * 1.06f, height * .28f), V(-width, -height * .2f), V(-width * .7f, -height * .9f));
        c.Gradient(outline, shape.Recipe.Skin, shape.Recipe.Skin, shape.Recipe.Skin.Fade(.3f));
        c.HeartOfCells(V(0, -height * .38f), shape.WaistWidth * .17f, shape.Recipe.Trim.Fade(.8f));
    }

    /// <summary>Draws the mark on the belly: a single cell on a baby, a heart of cells on older pets.</summary>
    private static void DrawBellyMark(ClayPen c, PetShape shape)
    {
        var position = V(0, -shape.TorsoHeight * .36f);
        if (shape.Age == PetAge.Baby) c.Shape(RoundRect(position.X - 9, position.Y - 9, 18, 18, 6), shape.Recipe.Trim, 4);
        else c.HeartOfCells(position, shape.WaistWidth * (shape.Age == PetAge.Teen ? .17f : .2f), shape.Recipe.Trim);
    }

    public static void DrawLeg(ClayPen c, PetShape shape)
    {
        float halfWidth = shape.WaistWidth * .3f + 3;
        var leg =
            Union([RoundRect(-halfWidth, -16, halfWidth * 2, shape.LegLength + 14, halfWidth * .9f),
            Oval(4, shape.LegLength - 6, halfWidth + 7, 14)]);
        c.Shape(leg, shape.Recipe.Skin, 9, fall: .5f);
        for (int toe = -1; toe <= 1; toe++)
            c.Flat(Oval(5 + toe * (halfWidth * .62f), shape.LegLength, 5.2f, 4.4f), shape.Recipe.Belly.Fade(.95f));
    }

    public static void DrawArm(ClayPen c, PetShape shape)
    {
        float thickness = 12 + shape.ArmLength * .07f;
        c.Shape(Blob(V(-thickness, -2), V(0, -thickness), V(thickness, 2), V(thickness * 1.3f, shape.ArmLength * .62f),
            V(thickness * .4f, shape.ArmLength),
            V(-thickness * .9f, shape.ArmLength * .7f)), shape.Recipe.Skin, 9, .7f, .3f);
    }

    public static void DrawHead(ClayPen c, PetShape shape)
    {
        var outline = shape.HeadOutline;
        c.Shape(outline, shape.Recipe.Skin, 24, fall: .3f);
        float cheekY = shape.EyeY + shape.EyeSize * 1.25f;
        c.Inside(outline, () =>
        {
            var gleam = Oval(-shape.HeadWidth * .34f, -shape.HeadHeight * 1.52f, shape.HeadWidth * .3f, shape.HeadHeight * .13f);
            c.Blur(gleam.Turned(-.42f), shape.HeadHeight * .11f, SKColors.White.Fade(.42f));
            foreach (int side in new[] { -1, 1 })
                c.Blur(Oval(side * (shape.EyeDistance + shape.EyeSize * .9f), cheekY, shape.EyeSize * .78f, shape.EyeSize * .46f), 6,
                    blush);
        });
    }

    /// <summary>Draws an eye, with a glow in the pet's own colour and two highlights.</summary>
    public static void DrawEye(ClayPen c, PetShape shape)
    {
        float halfWidth = shape.EyeSize * .86f, halfHeight = shape.EyeSize * 1.16f;
        var eye = Oval(0, 0, halfWidth, halfHeight);
        c.Flat(eye, PetFace.Ink);
        c.Inside(eye, () => c.Blur(Oval(0, halfHeight * .82f, halfWidth * .95f, halfHeight * .62f), halfWidth * .26f, shape.Recipe.Iris));
        c.Dot(V(halfWidth * .26f, -halfHeight * .4f), halfWidth * .46f, SKColors.White);
        c.Dot(V(-halfWidth * .38f, halfHeight * .34f), halfWidth * .2f, SKColors.White.Fade(.9f));
    }
}
