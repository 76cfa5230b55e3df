/*
 * Draws each animal from simple shapes in its own coordinates, which DrawAt places and scales. The
 * ground is y = 0 and up is negative. Later shapes cover earlier ones, so shadow, limbs, body and
 * face must keep their order. Faces and eyes come from FriendFaces; Tentacle alone works directly
 * in the pen's coordinates.
 */
namespace Zimoweave;

/// <summary>
/// Draws the animals that live with Zimo. They stand on (x, y), and their unit is a hundredth of their width.
/// </summary>
public static class AnimalFriends
{
    private static readonly Color cream = new(0xFFFFE9CF), teal = new(0xFF35CBC4), red = new(0xFFFF6258),
        shank = new(0xFFDE3F45);

    public static void Slime(this ClayPen c, float x, float y, float size, FaceMood mood, Vector2 gaze = default,
        bool shadow = true) => c.DrawAt(x, y, size, () =>
    {
        Color green = new(0xFF86DC4E);
        var drop = Blob("-50,-11 -45,-32 -33,-66 0,-92 33,-66 45,-32 50,-11 35,-1 17,-6 0,0 -18,-6 -36,-1");
        if (shadow) c.Shadow(0, 50);
        c.Shape(drop, green, 13);
        c.Flat(Oval(-17, -71, 8, 4).Turned(-.7f), SKColors.White.Fade(.7f));
        c.Face(2, -40, 14, 8.5f, mood, gaze);
    });

    /// <param name="claws">How high it holds its claws, from 0 to 1.</param>
    public static void Crab(this ClayPen c, float x, float y, float size, FaceMood mood, float claws = .5f,
        Vector2 gaze = default, bool shadow = true) => c.DrawAt(x, y, size, () =>
    {
        if (shadow) c.Shadow(0, 46);
        foreach (int side in new[] { -1, 1 })
        {
            // From the first leg to the last, the knee moves out and down while the foot moves in:
            // knees at 44, 47, 50 and feet at 46, 37, 28.
            for (int leg = 0; leg < 3; leg++)
                c.Line(Arc(V(side * 24, -20), V(side * (44 + leg * 3), -24 + leg * 7), V(side * (46 - leg * 9), 0)), 7,
                    shank);
            // Raising the claws lifts the hand more than the elbow. At 0 they are at heights 44
            // and 32, at 1 at 84 and 46.
            Vector2 elbow = V(side * 46, -32 - 14 * claws), hand = V(side * (50 - 4 * claws), -44 - 40 * claws);
            c.Line(Curve(V(side * 28, -28), elbow, hand), 9, shank);
            // The wedge reaches above the top of the oval (26 against 21 over the hand), so the
            // cut leaves an open pincer.
            var bite = Polygon(1, hand + V(-side * 3, 2), hand + V(-side * 16, -26), hand + V(side * 5, -26));
            c.Shape(Oval(hand.X, hand.Y - 4, 15, 17).Without(bite), red, 6);
            c.Line(V(side * 12, -44), V(side * 14, -60), 7, shank);
        }
        c.Shape(Blob("-40,-32 -24,-52 0,-56 24,-52 40,-32 28,-10 0,-5 -28,-10"), red, 11);
        // A second loop, because the eyes have to lie over the shell, which in turn hides the
        // lower ends of arms and stalks.
        foreach (int side in new[] { -1, 1 })
        {
            c.Shape(Disc(V(side * 14, -66), 11), SKColors.White, 4);
            // The scared eye brings its own white, but here a white disc is already drawn. Fright
            // therefore shows only in the mouth, whose middle rises to -38, above its ends at -30.
            c.Eye(side * 14, -66, 7, mood == FaceMood.Scared ? FaceMood.Glad : mood, gaze, side);
        }
        c.Line(Arc(V(-9, -30), V(0, mood is FaceMood.Scared or FaceMood.Sad ? -38 : -20), V(9, -30)), 3.4f,
            new(0xFF7A1F35));
    });

    public static void Hedgehog(this ClayPen c, float x, float y, float size, FaceMood mood, Vector2 gaze = default) =>
        c.DrawAt(x, y, size, () =>
    {
        Color quill = new(0xFFA8694A);
        c.Shadow(0, 44);
        c.Shape(Polygon(3.5f, [.. Enumerable.Range(0, 23).Select(QuillPoint), V(30, 0), V(-30, 0)]), quill, 9);
        foreach (int side in new[] { -1, 1 })
        {
            c.Shape(Disc(V(side * 25, -62), 9), quill.Lighter(), 4);
            c.Shape(Oval(side * 15, -3, 11, 6), new(0xFFE59B78), 4);
        }
        c.Shape(Blob("0,-56 16,-66 32,-52 35,-30 24,-9 0,-3 -24,-9 -35,-30 -32,-52 -16,-66"), cream, 9);
        c.Face(0, -39, 14, 8, mood, gaze);
        c.Shape(Oval(gaze.X * 2, -31, 6.5f, 5), new(0xFF4A2F4F), 3);

        static Vector2 QuillPoint(int i)
        {
            // Goes from the lower left over the top to the lower right, .86 to 2.14 times pi. Even
            // points lie at 41 and odd ones at 53, which makes 11 spikes; the middle one, i = 11,
            // points straight up. Two more points close the outline along the ground.
            var (sin, cos) = MathF.SinCos(MathF.PI * (.86f + i / 22f * 1.28f));
            return V(cos, sin * 1.02f) * (i % 2 == 0 ? 41 : 53) + V(0, -40);
        }
    });

    /// <summary>Draws a little octopus that sits on its curled arms.</summary>
    public static void Octopus(this ClayPen c, float x, float y, float size, FaceMood mood, Vector2 gaze = default,
        bool shadow = true) => c.DrawAt(x, y, size, () =>
    {
        if (shadow) c.Shadow(0, 52);
        // Outer arms come first and inner ones last, so that the inner ones lie in front; the body
        // then covers where they all begin.
        foreach (int side in new[] { -1, 1 })
        {
            c.Line(Curve(V(side * 18, -24), V(side * 38, -10), V(side * 50, -16), V(side * 47, -28)), 12,
                teal.Darker());
            c.Line(Curve(V(side * 12, -18), V(side * 24, -5), V(side * 36, -5)), 13, teal);
            c.Line(Curve(V(side * 5, -16), V(side * 8, -5), V(side * 14, -4)), 12, teal.Mix(teal.Darker(), .3f));
        }
        c.Shape(Blob("0,-98 30,-90 44,-62 38,-36 24,-16 0,-12 -24,-16 -38,-36 -44,-62 -30,-90"), teal, 13);
        foreach (var spot in Points("-20,-82 -8,-88 -28,-72")) c.Dot(spot, 3.6f, SKColors.White.Fade(.6f));
        c.Face(0, -48, 15, 9.5f, mood, gaze);
    });

    /// <summary>Draws a tentacle that holds something or waves. It gets thinner from one point to the other.</summary>
    public static void Tentacle(this ClayPen c, Vector2 from, Vector2 towards, Vector2 to, float width)
    {
        for (int i = 0; i <= 26; i++)
        {
            float t = i / 26f;
            // Two rounds of blending give a quadratic curve that is pulled to the middle point
            // without reaching it: at t = .5 it counts half, each end a quarter.
            var position = Vector2.Lerp(Vector2.Lerp(from, towards, t), Vector2.Lerp(towards, to, t), t);
            // With a width of 20, the radius shrinks from 10 to 5.5. The dots form a closed line
            // only while their distance stays below their diameter, so a long tentacle needs
            // enough width.
            c.Dot(position, width * (1 - .45f * t) / 2, teal.Mix(teal.Darker(), .35f * (1 - t)));
        }
    }
}
