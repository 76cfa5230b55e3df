/*
 * Draws each tail around its joint at (0, 0), reaching right and up, in fixed coordinates that
 * DrawScaled fits to the pet's age. Pet flips the canvas by the recipe's TailSide, so nothing here
 * needs to handle a tail on the left.
 */
namespace Zimoweave;

/// <summary>Draws the tails. They stick out on the right, so that each kind of pet has its own outline.</summary>
internal static class PetTails
{
    public static void DrawPlated(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
    {
        // The plates come first, so that the tail covers their lower parts and only the tops stick
        // out.
        foreach (var plate in Points("52,-34 84,-44 112,-62")) c.Shape(Disc(plate, 17), shape.Recipe.Trim, 6);
        c.Shape(Blob("-20,-34 40,-32 92,-42 132,-78 140,-56 112,-8 56,18 -20,20"), shape.Recipe.Skin, 13);
    });

    public static void DrawFin(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
    {
        // The fin is larger than the skin-coloured core drawn over it, which leaves a rim.
        c.Shape(Blob("0,-30 60,-60 104,-112 140,-108 136,-56 100,-2 40,22 -6,18"), shape.Recipe.Trim.Lighter(), 9, .4f);
        c.Shape(Blob("-10,-16 50,-28 96,-72 122,-92 108,-52 62,0 0,16"), shape.Recipe.Skin, 9);
    });

    public static void DrawTuft(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
    {
        // The stalk ends at (100, -52), inside the tuft, which hides the end.
        c.Line(Arc(V(0, -8), V(80, 10), V(100, -52)), 13, GetStalkColour(shape));
        c.Shape(Blob("88,-46 82,-72 100,-94 122,-74 114,-46"), shape.Recipe.Trim, 8);
    });

    public static void DrawStub(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
    {
        c.Line(Arc(V(20, -14), V(90, -10), V(104, -34)), 15, GetStalkColour(shape));
        c.Shape(Disc(V(106, -38), 13), shape.Recipe.Trim, 6);
    });

    public static void DrawHeart(ClayPen c, PetShape shape) => DrawScaled(c, shape, () =>
    {
        c.Line(Curve(V(0, -6), V(54, 6), V(92, -20), V(100, -66)), 12, GetStalkColour(shape));
        c.Shape(Blob("100,-58 72,-84 76,-110 100,-104 124,-114 132,-86"), shape.Recipe.Skin, 9);
    });

    private static Color GetStalkColour(PetShape shape) => shape.Recipe.Skin.Darker().Mix(shape.Recipe.Skin, .65f);

    /// <summary>
    /// With the factor .94, a baby's tail is drawn at about .58 of the written coordinates and an
    /// adult's at 1.07.
    /// </summary>
    private static void DrawScaled(ClayPen c, PetShape shape, Action draw) =>
        c.DrawPart(default, 0, _ => draw(), shape.FeatureScale * .94f);
}
