/*
 * Paints a boss's face from a pose, a gaze and a time, and keeps nothing between calls. Draw
 * scales the canvas and hands over to the method for the kind of boss, which places eyes, brows
 * and mouth relative to a middle point. The eyes are left to BossEye, while the mouths share
 * DrawLips and DrawOpenMouth, except for the closed mouth of the ice boss. Later shapes cover
 * earlier ones, so the order of the calls is part of the picture. The right brow alone follows
 * BrowRaise.
 */
namespace Zimoweave;

/// <summary>
/// Draws the faces of the bosses, each 250 units wide: a sly spider with six eyes and two fangs, an old hedge with
/// brows and a beard of leaves, and a block of ice that shows its teeth.
/// </summary>
public static class BossFaces
{
    private static readonly Color ink = BossEye.Ink, violet = new(0xFF9A6BEA), leaf = new(0xFF2F8F4A),
        ice = new(0xFF59AEF5), snow = new(0xFFF4FBFF), tongueColour = new(0xFFFF7F86);
    /// <summary>
    /// These use violet and leaf, so they must stay below them: static fields are initialised in
    /// the order of the text.
    /// </summary>
    private static readonly BossEye spiderEye = new(25, new(0xFFFF6FB4), violet.Darker()),
        hedgeEye = new(23, new(0xFFF0A227), leaf), iceEye = new(24, new(0xFF36C5E8), new(0xFFBFE4FF));

    public static void Draw(ClayPen c, BossType bossType, BossPose pose, Vector2 gaze, float time, float size = 250)
    {
        c.Canvas.Save();
        // Everything below counts in units of a face 250 wide. A size of 100 gives a scale of .4,
        // which Restore takes back for whatever is drawn next.
        c.Canvas.Scale(size / 250);
        switch (bossType)
        {
            case BossType.SpiderBoss: DrawSpider(c, V(125, 108), pose, gaze, time); break;
            case BossType.IceBoss: DrawIce(c, V(125, 132), pose, gaze, time); break;
            // BossType.None ends up here too and gets the hedge's face.
            default: DrawHedge(c, V(125, 118), pose, gaze, time); break;
        }
        c.Canvas.Restore();
    }

    private static void DrawSpider(ClayPen c, Vector2 middle, in BossPose pose, Vector2 gaze, float time)
    {
        foreach (int side in new[] { -1, 1 })
        {
            // The small eyes blink one by one.
            bool isInnerShut = pose.EyeOpening < .12f || (time + side * .3f) % 3.3f < .12f;
            // The offsets spread the blinks. Within a cycle of 3.3 s the outer right eye shuts at
            // 2.3 s, the outer left at 2.9, the inner right at 3.0 and the inner left at 3.6. A
            // squeezed pose shuts all four, at the same limit as in BossEye.
            bool isOuterShut = pose.EyeOpening < .12f || (time + .7f + side * .3f) % 3.3f < .12f;
            DrawSmallEye(c, middle + V(side * 40, -34), 8.5f, isInnerShut);
            DrawSmallEye(c, middle + V(side * 56, -19), 7, isOuterShut);
            spiderEye.Draw(c, middle + V(side * 27, 3), side, pose, gaze, time);
        }
        var mouth = middle + V(0, 45);
        // Below this limit the mouth is drawn as a single line, because even a barely open one
        // would be more than 14 units high.
        bool isOpen = pose.MouthOpening > .08f;
        if (isOpen) DrawOpenMouth(c, mouth, 21 + 6 * pose.MouthOpening, pose);
        else DrawLips(c, mouth, 19, pose.Smile);
        // The fangs come after the mouth, so that they hang over it. On closed lips their roots
        // move with the bend of the smile.
        foreach (int side in new[] { -1, 1 })
        {
            var fang = mouth + V(side * 9, isOpen ? 0 : 4 * pose.Smile);
            c.Flat(Polygon(2, fang + V(-5.5f, 0), fang + V(5.5f, 0), fang + V(side * -1, 15)), SKColors.White);
        }
    }

    private static void DrawSmallEye(ClayPen c, Vector2 middle, float radius, bool isShut)
    {
        if (isShut)
        {
            c.Line(middle + V(-5, 0), middle + V(5, 0), 4, ink);
            return;
        }
        c.Dot(middle, radius, ink);
        c.Dot(middle + V(2.5f, -3), 2.8f, SKColors.White);
    }

    private static void DrawHedge(ClayPen c, Vector2 middle, in BossPose pose, Vector2 gaze, float time)
    {
        var mouth = middle + V(0, 43);
        if (pose.MouthOpening > .08f)
        {
            DrawOpenMouth(c, mouth, 25 + 6 * pose.MouthOpening, pose);
            c.Flat(RoundRect(mouth.X - 12, mouth.Y - 2, 11, 14, 3), SKColors.White);  // its only tooth
        }
        else DrawLips(c, mouth + V(0, 6), 16, pose.Smile);
        // Drawn after the mouth, so that the leaves of the beard lie over its corners.
        foreach (int side in new[] { -1, 1 })
        {
            hedgeEye.Draw(c, middle + V(side * 32, 0), side, pose, gaze, time);
            float browLift = side > 0 ? 12 * pose.BrowRaise : 0;
            // A slow sway of at most .05. Adding side shifts the phase, so the left and right
            // leaves don't move in step.
            float wave = .05f * MathF.Sin(time * 2.6f + side);
            var brow = middle + V(side * 33, -31 - browLift + 3 * pose.Frown);
            DrawLeaf(c, brow, side, .42f * pose.Frown + wave, 32);
            var beard = middle + V(side * 25, 33 - 4 * pose.MouthOpening);
            // The beard rests at a droop of -.12, and opens or smiles its way down from there: a
            // full smile alone brings it to .02, plus the sway.
            DrawLeaf(c, beard, side, .3f * pose.MouthOpening + .14f * pose.Smile + wave - .12f, 28);
        }
    }

    /// <summary>Draws a leaf that points outwards. <paramref name="droop"/> lets it drop towards the middle.</summary>
    private static void DrawLeaf(ClayPen c, Vector2 middle, int side, float droop, float halfWidth) =>
        c.DrawPart(middle, -side * droop, d =>
        {
            // The shape is built around the origin with its tip to the right, at 1.1 times
            // halfWidth. The left side gets the same shape mirrored, which is why the angle above
            // is multiplied by side.
            var shape = Blob(
                V(-halfWidth, 3),
                V(-halfWidth * .3f, -halfWidth * .38f), V(halfWidth * .5f, -halfWidth * .32f),
                V(halfWidth * 1.1f, -5),
                V(halfWidth * .4f, halfWidth * .34f), V(-halfWidth * .4f, halfWidth * .38f));
            d.Flat(shape, leaf.Darker());
            // The smaller copy leaves a dark edge, a little wider at the bottom because the copy
            // is moved up.
            d.Flat(shape.Scaled(.84f).Moved(0, -1.5f), leaf);
            d.Line(Arc(V(-halfWidth * .7f, 2), V(0, -halfWidth * .1f), V(halfWidth * .7f, -3)), 3, leaf.Lighter());
        }, mirrored: side < 0);

    /// <summary>
    /// The pose is passed by value here, unlike in the other faces, because the lambda below uses
    /// it and C# doesn't let a lambda capture an in parameter.
    /// </summary>
    private static void DrawIce(ClayPen c, Vector2 middle, BossPose pose, Vector2 gaze, float time)
    {
        foreach (int side in new[] { -1, 1 })
        {
            iceEye.Draw(c, middle + V(side * 34, -6), side, pose, gaze, time);
            float browLift = side > 0 ? 11 * pose.BrowRaise : 0;
            var brow = middle + V(side * 35, -41 + 3 * pose.Frown - browLift);
            // This points to the outer end of the brow. A frown of 1 lifts that end by 12 and
            // lowers the inner end by 12.
            var slope = V(side * 21, -12 * pose.Frown);
            // The shadow is the same line, 3 units lower and slightly thicker, so it has to be
            // painted before the snow.
            c.Line(brow - slope + V(0, 3), brow + slope + V(0, 3), 17, ice.Darker().Fade(.55f));
            c.Line(brow - slope, brow + slope, 15, snow);
            c.Dot(brow + slope * .3f - V(0, 5), 9, snow);
        }
        // Only a strongly unhappy boss that isn't dizzy chatters. Its mouth then shakes by 2 units
        // to each side, about eight times a second.
        bool isChattering = pose is { Smile: < -.9f, Dizzy: < .5f };
        var mouth = middle + V(isChattering ? 2 * MathF.Sin(time * 50) : 0, 38);
        if (pose.MouthOpening < .08f)
        {
            DrawGrin(c, mouth, pose.Smile);
            return;
        }
        var opening = DrawOpenMouth(c, mouth, 27 + 6 * pose.MouthOpening, pose);
        // The icicles start 5 units above the mouth's middle, and the outline cuts off what sticks
        // out. That is why DrawOpenMouth returns it.
        c.DrawInside(opening, () =>
        {
            foreach (var (i, length) in new[] { 10, 17, 11, 18, 10 }.Index())
            {
                var icicle = mouth + V((i - 2) * 12, -5);
                // The icicles grow as the mouth opens: one of length 10 reaches 7 units when it is
                // barely open and 12 when MouthOpening is 1.
                var tip = icicle + V(0, length * (.7f + .5f * pose.MouthOpening));
                c.Flat(Polygon(2, icicle + V(-6.5f, 0), icicle + V(6.5f, 0), tip), snow);
            }
        });
    }

    /// <summary>Draws a grin with sharp, closed teeth.</summary>
    private static void DrawGrin(ClayPen c, Vector2 middle, float smile)
    {
        // A positive smile lifts the corners, as y grows downwards. A negative one pulls them
        // down.
        float cornerY = -7 * smile;
        var lips = Blob(middle + V(-31, cornerY), middle + V(0, -8 + 4 * smile),
            middle + V(31, cornerY), middle + V(0, 11 + 4 * smile));
        c.Flat(lips, snow);
        // Nine corners, from -4 to 4, span 64 units. That is slightly more than the lips, so the
        // zigzag is cut off at both ends instead of stopping short.
        var teeth = Polyline([.. Enumerable.Range(-4, 9).Select(GetTeethCorner)]);
        c.DrawInside(lips, () => c.Line(teeth, 3.5f, ink));
        c.Line(lips, 5, ink);

        // The line between the teeth is a zigzag that bends with the smile.
        Vector2 GetTeethCorner(int i)
        {
            // The bend is a parabola. With a smile of 1 it is 6 in the middle and -3 at the ends,
            // where the even corners then come to -7, level with the corners of the lips.
            float bend = 2 + 4 * smile - 9 * smile * i * i / 16f;
            return middle + V(i * 8, bend + (i % 2 == 0 ? -4 : 4));
        }
    }

    /// <summary>
    /// The right corner moves more than the left, 8 units against 5, for a crooked smile. A smile
    /// of 0 gives a flat line, and a negative one turns it over.
    /// </summary>
    private static void DrawLips(ClayPen c, Vector2 middle, float halfWidth, float smile) => c.Line(
        Arc(middle + V(-halfWidth, -5 * smile), middle + V(2, 13 * smile), middle + V(halfWidth, -8 * smile)), 6, ink);

    /// <summary>
    /// Draws an open mouth: wide at the top when the boss is glad, wide at the bottom when it is in pain. Returns its
    /// outline.
    /// </summary>
    private static SKPath DrawOpenMouth(ClayPen c, Vector2 middle, float halfWidth, in BossPose pose)
    {
        float halfTopWidth = halfWidth * (.8f + .2f * pose.Smile);
        // With a smile of 1 the mouth is 1.0 times halfWidth at the top and .54 at the bottom.
        // With -1 it is .6 and 1.02.
        float halfBottomWidth = halfWidth * (.78f - .24f * pose.Smile);
        float height = 14 + 28 * pose.MouthOpening;
        var mouth = Blob(
            V(-halfTopWidth, -2), V(0, -4), V(halfTopWidth, -2),
            V(halfBottomWidth, height * .7f), V(0, height * .9f), V(-halfBottomWidth, height * .7f))
            .Moved(middle.X, middle.Y);
        c.Flat(mouth, ink);
        // The tongue is centred near the lower lip, so the outline hides its lower part.
        var tongue = Oval(middle.X, middle.Y + height * .95f, halfWidth * .7f, height * .36f);
        c.DrawInside(mouth, () => c.Flat(tongue, tongueColour));
        // Drawn last, to cover the edge where the tongue is cut off.
        c.Line(mouth, 5, ink);
        return mouth;
    }
}
