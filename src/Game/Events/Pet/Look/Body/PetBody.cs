using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Draws the parts that all pets have. Each part is drawn around its joint; of arms and legs, only the right one is
/// drawn here.
/// </summary>
internal static class PetBody
{
    private static readonly Color blush = new(0xB0FF8C94);

    public static void Torso(ClayPen c, PetShape s)
    {
        if (s.IsGhost)
        {
            GhostBody(c, s);
            return;
        }
        var trunk = s.BodyOutline;
        c.Shape(trunk, s.Recipe.Skin, 18, fall: .28f);
        var belly = Oval(0, -s.TorsoHeight * .36f, s.WaistWidth * .74f, s.TorsoHeight * .46f);
        c.Inside(trunk, () => c.Shape(belly, s.Recipe.Belly, 9, .3f, .2f));
        BellyMark(c, s);
        // The shadow of the head.
        c.Inside(trunk, () => c.Blur(Oval(4, -s.TorsoHeight * .98f, s.WaistWidth * 1.1f, s.TorsoHeight * .17f), 8,
            s.Recipe.Skin.Darker().Darker().Fade(.5f)));
    }

    /// <summary>Draws the body of a ghost, with a hem that fades out.</summary>
    private static void GhostBody(ClayPen c, PetShape s)
    {
        float w = s.WaistWidth * .95f, t = s.TorsoHeight;
        var sheet = Blob(V(0, -t * 1.04f), V(w * .7f, -t * .9f), V(w, -t * .2f), V(w * 1.06f, t * .3f),
            V(w * .62f, t * .14f), V(w * .3f, t * .36f), V(0, t * .16f), V(-w * .34f, t * .36f), V(-w * .66f, t * .14f),
            V(-w * 1.06f, t * .28f), V(-w, -t * .2f), V(-w * .7f, -t * .9f));
        c.Gradient(sheet, s.Recipe.Skin, s.Recipe.Skin, s.Recipe.Skin.Fade(.3f));
        c.HeartOfCells(V(0, -t * .38f), s.WaistWidth * .17f, s.Recipe.Trim.Fade(.8f));
    }

    /// <summary>Draws the mark on the belly: a single cell on a baby, a heart of cells on older pets.</summary>
    private static void BellyMark(ClayPen c, PetShape s)
    {
        var at = V(0, -s.TorsoHeight * .36f);
        if (s.Age == PetAge.Baby) c.Shape(RoundRect(at.X - 9, at.Y - 9, 18, 18, 6), s.Recipe.Trim, 4);
        else c.HeartOfCells(at, s.WaistWidth * (s.Age == PetAge.Teen ? .17f : .2f), s.Recipe.Trim);
    }

    public static void Leg(ClayPen c, PetShape s)
    {
        float half = s.WaistWidth * .3f + 3;
        var leg =
            Union([RoundRect(-half, -16, half * 2, s.LegLength + 14, half * .9f),
            Oval(4, s.LegLength - 6, half + 7, 14)]);
        c.Shape(leg, s.Recipe.Skin, 9, fall: .5f);
        for (int toe = -1; toe <= 1; toe++)
            c.Flat(Oval(5 + toe * (half * .62f), s.LegLength, 5.2f, 4.4f), s.Recipe.Belly.Fade(.95f));
    }

    public static void Arm(ClayPen c, PetShape s)
    {
        float thick = 12 + s.ArmLength * .07f;
        c.Shape(Blob(V(-thick, -2), V(0, -thick), V(thick, 2), V(thick * 1.3f, s.ArmLength * .62f),
            V(thick * .4f, s.ArmLength),
            V(-thick * .9f, s.ArmLength * .7f)), s.Recipe.Skin, 9, .7f, .3f);
    }

    public static void Head(ClayPen c, PetShape s)
    {
        var skull = s.HeadOutline;
        c.Shape(skull, s.Recipe.Skin, 24, fall: .3f);
        float at = s.EyeY + s.EyeSize * 1.25f;
        c.Inside(skull, () =>
        {
            var gleam = Oval(-s.HeadWidth * .34f, -s.HeadHeight * 1.52f, s.HeadWidth * .3f, s.HeadHeight * .13f);
            c.Blur(gleam.Turned(-.42f), s.HeadHeight * .11f, SKColors.White.Fade(.42f));
            foreach (int side in new[] { -1, 1 })
                c.Blur(Oval(side * (s.EyeDistance + s.EyeSize * .9f), at, s.EyeSize * .78f, s.EyeSize * .46f), 6,
                    blush);
        });
    }

    /// <summary>Draws an eye, with a glow in the pet's own colour and two highlights.</summary>
    public static void Eye(ClayPen c, PetShape s)
    {
        float half = s.EyeSize * .86f, high = s.EyeSize * 1.16f;
        var eye = Oval(0, 0, half, high);
        c.Flat(eye, PetFace.Ink);
        c.Inside(eye, () => c.Blur(Oval(0, high * .82f, half * .95f, high * .62f), half * .26f, s.Recipe.Iris));
        c.Dot(V(half * .26f, -high * .4f), half * .46f, SKColors.White);
        c.Dot(V(-half * .38f, high * .34f), half * .2f, SKColors.White.Fade(.9f));
    }
}
