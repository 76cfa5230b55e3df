/*
 * Paints a pet's torso, legs, arms, head and eyes in clay, with sizes from PetShape and colours
 * from its Recipe. Each method stands alone and keeps no state; the caller places the joint at (0,
 * 0), and negative y lies above it. Within a method, what is drawn later covers what came before,
 * so the order of the calls matters. The head comes without eyes and mouth: DrawEye gives the open
 * eye, and PetFace adds shut lids, brows and mouth.
 */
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
        // A ghost gets a body of its own and leaves here, so it has no belly patch and no shadow
        // under the head.
        if (shape.IsGhost)
        {
            DrawGhostBody(c, shape);
            return;
        }
        var outline = shape.BodyOutline;
        c.Shape(outline, shape.Recipe.Skin, 18, fall: .28f);
        // Reaches from .82 of the torso's height above the joint to .1 below it, so it is drawn
        // inside the outline to keep it from spilling over the edge.
        var belly = Oval(0, -shape.TorsoHeight * .36f, shape.WaistWidth * .74f, shape.TorsoHeight * .46f);
        c.DrawInside(outline, () => c.Shape(belly, shape.Recipe.Belly, 9, .3f, .2f));
        DrawBellyMark(c, shape);
        // The shadow that the head throws on the top of the torso. It is wider than the waist, and
        // the outline cuts it off; it comes last so that it also darkens the belly.
        var headShadow = Oval(4, -shape.TorsoHeight * .98f, shape.WaistWidth * 1.1f, shape.TorsoHeight * .17f);
        c.DrawInside(outline, () => c.Blur(headShadow, 8, shape.Recipe.Skin.Darker().Darker().Fade(.5f)));
    }

    /// <summary>Draws the body of a ghost, with a hem that fades out.</summary>
    private static void DrawGhostBody(ClayPen c, PetShape shape)
    {
        float w = shape.WaistWidth * .95f, h = shape.TorsoHeight;
        // Runs from the top down the right side, along the hem and up the left. The hem swings
        // between about .14 and .36 of the height below the joint, which makes four tails,
        // slightly uneven.
        var outline = Blob(V(0, -h * 1.04f), V(w * .7f, -h * .9f), V(w, -h * .2f), V(w * 1.06f, h * .3f),
            V(w * .62f, h * .14f), V(w * .3f, h * .36f), V(0, h * .16f), V(-w * .34f, h * .36f), V(-w * .66f, h * .14f),
            V(-w * 1.06f, h * .28f), V(-w, -h * .2f), V(-w * .7f, -h * .9f));
        // The skin colour is given twice so that the upper part stays full and only the hem fades.
        c.Gradient(outline, shape.Recipe.Skin, shape.Recipe.Skin, shape.Recipe.Skin.Fade(.3f));
        c.HeartOfCells(V(0, -h * .38f), shape.WaistWidth * .17f, shape.Recipe.Trim.Fade(.8f));
    }

    /// <summary>Draws the mark on the belly: a single cell on a baby, a heart of cells on older pets.</summary>
    private static void DrawBellyMark(ClayPen c, PetShape shape)
    {
        // The same height as the middle of the belly in DrawTorso; change both together.
        float y = -shape.TorsoHeight * .36f;
        if (shape.Age == PetAge.Baby) c.Shape(RoundRect(-9, y - 9, 18, 18, 6), shape.Recipe.Trim, 4);
        else c.HeartOfCells(V(0, y), shape.WaistWidth * (shape.Age == PetAge.Teen ? .17f : .2f), shape.Recipe.Trim);
    }

    public static void DrawLeg(ClayPen c, PetShape shape)
    {
        float halfWidth = shape.WaistWidth * .3f + 3;
        // Begins 16 above the joint, so that the leg overlaps the torso and no gap opens when it
        // turns. With a LegLength of 40 it ends at 38, and the foot reaches 48.
        var leg = RoundRect(-halfWidth, -16, halfWidth * 2, shape.LegLength + 14, halfWidth * .9f);
        var foot = Oval(4, shape.LegLength - 6, halfWidth + 7, 14);
        // Leg and foot are joined first, so that they are shaded as one piece without a seam.
        c.Shape(Union([leg, foot]), shape.Recipe.Skin, 9, fall: .5f);
        for (int toe = -1; toe <= 1; toe++)
            c.Flat(Oval(5 + toe * (halfWidth * .62f), shape.LegLength, 5.2f, 4.4f), shape.Recipe.Belly.Fade(.95f));
    }

    public static void DrawArm(ClayPen c, PetShape shape)
    {
        // A longer arm is also a little thicker: a length of 60 gives 12 + 4.2 = 16.2.
        float w = 12 + shape.ArmLength * .07f, length = shape.ArmLength;
        c.Shape(Blob(V(-w, -2), V(0, -w), V(w, 2), V(w * 1.3f, length * .62f), V(w * .4f, length),
            V(-w * .9f, length * .7f)), shape.Recipe.Skin, 9, .7f, .3f);
    }

    public static void DrawBareHead(ClayPen c, PetShape shape)
    {
        float w = shape.HeadWidth, h = shape.HeadHeight, eyeSize = shape.EyeSize;
        var outline = shape.HeadOutline;
        c.Shape(outline, shape.Recipe.Skin, 24, fall: .3f);
        // The shine at the upper left and the blush below both eyes are soft and may reach past
        // the head; the outline holds them in.
        c.DrawInside(outline, () =>
        {
            c.Blur(Oval(-w * .34f, -h * 1.52f, w * .3f, h * .13f).Turned(-.42f), h * .11f, SKColors.White.Fade(.42f));
            foreach (int side in new[] { -1, 1 })
                c.Blur(Oval(side * (shape.EyeDistance + eyeSize * .9f), shape.EyeY + eyeSize * 1.25f, eyeSize * .78f,
                    eyeSize * .46f), 6, blush);
        });
    }

    /// <summary>Draws an eye, with a glow in the pet's own colour and two highlights.</summary>
    public static void DrawEye(ClayPen c, PetShape shape)
    {
        float w = shape.EyeSize * .86f, h = shape.EyeSize * 1.16f;
        var eye = Oval(0, 0, w, h);
        c.Flat(eye, PetFace.Ink);
        // The glow's middle lies near the lower edge of the eye, so only its upper part is seen,
        // as a coloured rim below.
        c.DrawInside(eye, () => c.Blur(Oval(0, h * .82f, w * .95f, h * .62f), w * .26f, shape.Recipe.Iris));
        c.Dot(V(w * .26f, -h * .4f), w * .46f, SKColors.White);
        c.Dot(V(-w * .38f, h * .34f), w * .2f, SKColors.White.Fade(.9f));
    }
}
