namespace Zimoweave;

/// <summary>
/// Draws the crests, ears, gills and horns by which the kind of a pet is recognised from afar. Of a pair, the right one
/// is drawn here.
/// </summary>
internal static class PetCrests
{
    /// <summary>Draws a fan of plates, the tallest in the middle.</summary>
    public static void DrawPlates(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
    {
        DrawPlate(-.82f, 62);
        DrawPlate(.82f, 62);
        DrawPlate(-.43f, 84);
        DrawPlate(.43f, 84);
        DrawPlate(0, 102);

        void DrawPlate(float lean, float h) => c.DrawPart(V(lean * 78, 30 + lean * lean * 16), lean * .72f, _ =>
            c.Shape(Blob(V(0, -h), V(h * .26f, -h * .68f), V(h * .33f, -h * .2f), V(0, 8), V(-h * .33f, -h * .2f),
                V(-h * .26f, -h * .68f)), shape.Recipe.Trim, 10, fall: .35f));
    });

    /// <summary>Draws the three feathery gills on one side of the head.</summary>
    public static void DrawGills(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
    {
        foreach (float angle in (ReadOnlySpan<float>)[.46f, -.86f, -.2f])
        {
            c.Canvas.Save();
            c.Canvas.RotateRadians(angle);
            var lobes = Enumerable.Range(0, 4).SelectMany(i => (SKPath[])[Disc(V(26 + i * 18, -11 + i * 1.5f), 14 - i),
                Disc(V(26 + i * 18, 11 - i * 1.5f), 14 - i)]);
            c.Shape(Union([Oval(24, 0, 36, 12), .. lobes, Disc(V(94, 0), 11)]), shape.Recipe.Trim, 9, fall: .3f);
            c.Line(V(6, 0), V(88, 0), 6, shape.Recipe.Skin.Fade(.85f));
            c.Canvas.Restore();
        }
    });

    public static void DrawElephantEar(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
    {
        c.Shape(Blob(V(-16, -22), V(24, -44), V(66, -22), V(74, 26), V(44, 58), V(4, 34)), shape.Recipe.Skin, 13);
        c.Shape(Blob("6,-12 28,-26 52,-10 56,22 38,40 14,20"), shape.Recipe.Trim.Lighter(), 7, .3f);
    });

    /// <summary>Draws a curl of hair.</summary>
    public static void DrawCurl(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
        c.Shape(Blob("-20,20 -24,-14 -2,-40 26,-36 30,-16 12,-22 10,-4 22,20"), shape.Recipe.Trim, 8));

    public static void DrawRoundEar(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
    {
        c.Shape(Blob(V(-18, 14), V(-20, -26), V(4, -52), V(30, -34), V(28, 4), V(10, 20)), shape.Recipe.Skin, 10);
        c.Shape(Blob(V(-6, 2), V(-6, -22), V(6, -36), V(18, -24), V(16, 0)), new Color(0xFFFFA9C4), 5, .3f);
    });

    /// <summary>Draws a thick horn that is bent a little, so that nobody takes it for a unicorn's.</summary>
    public static void DrawHorn(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
        c.Shape(Blob(V(17, -88), V(27, -76), V(38, -30), V(46, 20), V(0, 36), V(-46, 20), V(-34, -22), V(-6, -68)),
            shape.Recipe.Trim, 14));

    public static void DrawBatEar(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
    {
        c.Shape(Blob(V(-30, 34), V(-12, -44), V(42, -112), V(76, -132), V(92, -92), V(86, -26), V(46, 40)),
            shape.Recipe.Skin, 13, fall: .3f);
        c.Shape(Blob(V(2, 18), V(14, -36), V(48, -82), V(70, -96), V(74, -64), V(64, -16), V(34, 22)),
            new Color(0xFFFFBDAE), 8, .3f);
    });

    public static void DrawFlame(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
    {
        c.Shape(Blob("-26,30 -38,2 -34,-34 -16,-20 -6,-60 16,-84 18,-46 38,-40 40,-4 26,30"), shape.Recipe.Trim, 11);
        c.Shape(Blob("-14,30 -18,4 0,-34 18,-6 14,30"), new Color(0xFFFFEE9E), 6);
    });

    private static void DrawScaled(ClayPen c, PetShape shape, Action draw) =>
        c.DrawPart(default, 0, _ => draw(), shape.FeatureScale);
}
