/*
 * Draws scenery through extension methods on ClayPen that neither call each other nor share state.
 * All but Stairs pass DrawAt a callback that draws round a local origin, mostly with the foot of
 * the thing at y = 0 and negative y upwards; Stairs works directly in the caller's coordinates.
 * The order of the calls is the depth: what is drawn later covers what came before, so shadows
 * come first and small details last.
 */
namespace Zimoweave;

/// <summary>Things that stand or lie on an island, each drawn in hundredths of its size.</summary>
public static class Things
{
    public static void Rock(this ClayPen c, float x, float y, float size, Color stone) => c.DrawAt(x, y, size, () =>
    {
        var rock = Blob("-50,-12 -30,-50 8,-62 42,-38 50,-8 0,0");
        c.Shadow(0, 52);
        c.Shape(rock, stone, 14);
    });

    public static void Fence(this ClayPen c, float x, float y, int pickets, float size) => c.DrawAt(x, y, size, () =>
    {
        // Pickets stand 42 apart, the first with its middle at 0, so x is the first picket and the
        // fence grows to the right. With 3 pickets the middles are 0, 42 and 84, and the rail runs
        // from -21 to 105, half a gap beyond each end.
        SKPath rail = RoundRect(-21, -62, pickets * 42, 14, 6),
            picket = Polygon(8, Points("0,-100 14,-80 14,0 -14,0 -14,-80"));
        c.Shape(rail, Materials.White.Darker(), 5);
        for (int i = 0; i < pickets; i++) c.Shape(picket.Moved(i * 42, 0), Materials.White, 8);
    });

    /// <summary>Stairs up a wall, drawn from the top down, so that each step lies in front of the one above.</summary>
    public static void Stairs(this ClayPen c, float x, float top, float height, float width, Color stone)
    {
        // Steps are about 17 high, and their rise is then stretched to fill the height exactly:
        // 100 gives 5 steps of 20. Even a very low wall gets two.
        int count = Math.Max(2, (int)(height / 17));
        float rise = height / count;
        for (int i = 0; i < count; i++)
        {
            float stepWidth = width * (1 + .07f * i);
            // The extra 16 reaches behind the next step, which is drawn over it, so no gap shows
            // between them.
            var stair = RoundRect(x - stepWidth / 2, top + i * rise, stepWidth, rise + 16, 10);
            c.Shape(stair, stone.Mix(stone.Lighter(), .6f - .12f * i), 10);
        }
    }

    public static void Parasol(this ClayPen c, float x, float y, float size, Color cloth) => c.DrawAt(x, y, size, () =>
    {
        SKPath pole = RoundRect(-2.5f, -80, 5, 80, 2), knob = Oval(0, -100, 4, 4);
        var canopy = Blob("0,-100 34,-88 54,-56 27,-52 0,-50 -27,-52 -54,-56 -34,-88");
        SKPath[] stripes = [Blob("0,-102 22,-80 37,-50 13,-48 8,-80"), Blob("0,-102 -8,-80 -13,-48 -37,-50 -22,-80")];
        c.Shadow(10, 48);
        c.Shape(pole, Materials.White, 3);
        c.Shape(canopy, cloth, 10);
        // The stripes stick out past the canopy at the top, so they are clipped to its outline.
        c.DrawInside(canopy, () => { foreach (var stripe in stripes) c.Shape(stripe, Materials.White, 6); });
        c.Shape(knob, Materials.White, 3);
    });

    public static void Sandcastle(this ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        Color sand = new(0xFFF3BE72);
        SKPath gate = RoundRect(-7, -20, 14, 20, 7), flag = Polygon(3, Points("0,-104 24,-95 0,-86"));
        c.Shadow(0, 60);
        // The middle tower comes first, because the side towers overlap it by 4 on each side.
        foreach (var (middle, halfWidth, height) in new[] { (0, 22, 66), (-36, 18, 42), (36, 18, 42) })
        {
            SKPath tower = Taper(halfWidth * .84f, halfWidth, height).Moved(middle, 0);
            // The notch sinks 4 into the tower, so that it joins the top without a seam.
            SKPath notch = RoundRect(middle - .24f * halfWidth, -height - 9, halfWidth * .48f, 13, 3);
            c.Shape(tower, sand, 10);
            foreach (float offset in new[] { -.64f, 0, .64f })
                c.Shape(notch.Moved(offset * halfWidth, 0), sand.Lighter(), 4);
        }
        c.Shape(gate, sand.Darker(), 4);
        c.Line(V(0, -74), V(0, -102), 3.5f, Materials.Bark);
        c.Shape(flag, new(0xFFFF6F7A), 4);
    });

    public static void Barrel(this ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        var barrel = Blob("-30,-86 30,-86 38,-45 30,0 -30,0 -38,-45");
        c.Shadow(0, 40);
        c.Shape(barrel, Materials.Plank, 14);
        foreach (int hoop in new[] { -22, -64 })
            c.Line(Arc(V(-35, hoop), V(0, hoop + 10), V(35, hoop)), 7, new(0xFF7C8AB0));
    });

    public static void Hive(this ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        c.Shadow(0, 42);
        for (int i = 0; i < 4; i++)
        {
            // The square makes a dome: the half widths are 42, 39, 30 and 15. A fifth ring would
            // come out negative, at -6.
            float halfWidth = 42 - 3 * i * i;
            // Rings are 26 high but only 21 apart, so each covers the top 5 of the one below.
            var ring = RoundRect(-halfWidth, -26 - 21 * i, halfWidth * 2, 26, 13);
            c.Shape(ring, new(0xFFFFC65A), 8);
        }
        var entrance = Oval(0, -18, 10, 10);
        c.Shape(entrance, Materials.Bark.Darker(), 4);
    });

    /// <summary>
    /// A pond in a rim of stone, with its middle at (x, y). The water lies lower than the ground, so that the far bank
    /// is seen.
    /// </summary>
    public static void Pond(this ClayPen c, float x, float y, float size, Color stone) => c.DrawAt(x, y, size, () =>
    {
        var hole = Blob("-50,0 -27,-19 10,-20 50,-4 37,17 -5,21 -40,15");
        c.Shape(hole.Scaled(1.1f, 1.15f), stone, 2.5f, fall: .2f);
        c.DrawInside(hole, () =>
        {
            c.Gradient(hole, Materials.Plank, stone);
            // Moved down by 5, the water leaves a strip of the gradient bare at the far bank; the
            // clip cuts off what passes the near one.
            c.Shape(hole.Moved(0, 5), Materials.Water, 5, .9f);
        });
        foreach (var glint in Points("-27,-6 10,4 -12,13"))
            c.Line(glint, glint + V(14, 0), 2.5f, SKColors.White.Fade(.7f));
    });

    /// <summary>An arch of leaves and roses over two posts.</summary>
    public static void RoseArch(this ClayPen c, float x, float y, float size, Color leaf, Color rose) =>
        c.DrawAt(x, y, size, () =>
    {
        // Turns a progress from 0 to 1 into a point on half an oval, whose centre is level with
        // the tops of the posts.
        Vector2 OnArch(float progress, float radius) =>
            V(0, -56) + OvalPoint(.5f + progress / 2, radius, radius * 1.05f);
        var leaves = new List<SKPath> { Oval(-36, -43, 8.5f, 12), Oval(36, -43, 8.5f, 12) };
        for (int i = 0; i <= 10; i++) leaves.Add(Disc(OnArch(i / 10f, 36), 10 + 2 * (i % 2)));
        foreach (int side in new[] { -36, 36 })
        {
            var post = RoundRect(side - 3.5f, -56, 7, 56, 3);
            c.Shadow(side, 14);
            c.Shape(post, Materials.White, 5);
        }
        // The union gives the leaves one common outline, and it is drawn after the posts to hide
        // their tops.
        c.Shape(Union(leaves), leaf, 7);
        for (int i = 0; i < 9; i++)
        {
            // Progress runs from about .02 to .98, which keeps the roses off the very ends, while
            // the sine moves them up to 3 off the middle of the leaves.
            var position = OnArch((i + .2f) / 8.4f, 36 + 3 * MathF.Sin(i * 2.3f));
            float radius = i % 2 == 0 ? 4.8f : 3.6f;
            // Colour repeats every three roses and size every two, so the pattern only recurs
            // after six.
            var colour = i % 3 == 1 ? Materials.White : rose;
            SKPath blossom = Disc(position, radius), centre = Disc(position, radius * .35f);
            c.Shape(blossom, colour, radius * .7f);
            c.Flat(centre, colour.Darker());
        }
    });
}
