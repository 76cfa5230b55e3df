namespace Zimoweave;

/// <summary>
/// Draws the shell of an egg that stands on (0, 0): the lower half, and the lid that comes off. Its colours tell which
/// kind of pet is inside.
/// </summary>
internal static class PetShell
{
    private const float FullHeight = 300;
    /// <summary>The middle of the hole through which an eye looks out.</summary>
    public static readonly Vector2 Hole = V(26, -166);
    /// <summary>The corners of the piece that breaks out of the hole.</summary>
    private static readonly Vector2[] shardPoints =
        [V(-34, -18), V(-8, -44), V(20, -34), V(46, -14), V(38, 18), V(12, 40), V(-22, 32), V(-44, 8)];

    private static SKPath EggOutline =>
        Blob("0,-300 66,-262 108,-170 118,-96 82,-22 0,0 -82,-22 -118,-96 -108,-170 -66,-262");

    /// <summary>Everything above the line along which the shell breaks.</summary>
    private static SKPath UpperArea => Polyline(Points(
        "-160,-400 160,-400 160,-118 96,-140 62,-104 26,-138 -12,-102 -46,-140 -82,-108 -160,-134"));

    public static void DrawFullShell(ClayPen c, PetRecipe recipe) => Draw(c, recipe, EggOutline);
    public static void DrawLowerHalf(ClayPen c, PetRecipe recipe) => Draw(c, recipe, EggOutline.Without(UpperArea));
    public static void DrawLid(ClayPen c, PetRecipe recipe) => Draw(c, recipe, EggOutline.Within(UpperArea));

    /// <summary>Draws the lid as a hat for the pet.</summary>
    public static void DrawCap(ClayPen c, PetRecipe recipe)
    {
        c.Canvas.RotateRadians(.12f);
        c.Canvas.Scale(.66f);
        c.Canvas.Translate(0, 142);
        DrawLid(c, recipe);
    }

    private static void Draw(ClayPen c, PetRecipe recipe, SKPath outline)
    {
        c.DrawInside(outline, () =>
        {
            c.Shape(EggOutline, recipe.Belly.Mix(recipe.Skin, .12f), 30, .7f, .3f);
            for (int row = 0; row < 8; row++)
                for (int i = -3; i <= 3; i++)
                    if ((row * 3 + i * 5 + 40) % 7 < 2)
                        c.Shape(RoundRect(i * 40 - 17, -row * 40 - 34, 34, 34, 10),
                            (row + i) % 2 == 0 ? recipe.Skin : recipe.Trim, 7);
        });
        bool isBroken = outline.Bounds.Height < FullHeight - 5;
        if (isBroken) c.Line(outline, 5, recipe.Belly.Lighter());
    }

    /// <summary>Draws one of the three cracks, which begin at the hole.</summary>
    public static void DrawCrack(ClayPen c, int index)
    {
        var ink = new Color(0xFF7A5A78);
        SKPath[] cracks =
        [
            Polyline(Hole + V(-8, 4), Hole + V(10, -14), Hole + V(2, -30), Hole + V(24, -50)),
            Polyline(Hole + V(-8, 4), Hole + V(-30, 14), Hole + V(-42, -2), Hole + V(-70, 16), Hole + V(-88, 4)),
            Polyline(Hole + V(0, 8), Hole + V(18, 26), Hole + V(36, 18), Hole + V(58, 44)),
        ];
        c.Line(cracks[index].Moved(1.5f, 3), 5, SKColors.White.Fade(.7f));
        c.Line(cracks[index], 5, ink);
    }

    public static void DrawOpening(ClayPen c, PetRecipe recipe)
    {
        var hole = Polygon(4, shardPoints);
        c.Flat(hole, recipe.Skin.Darker());
        c.DrawInside(hole, () => c.Blur(hole.Thickened(8, line: true), 9, PetFace.Ink.Fade(.85f)));
        c.Line(hole, 5, recipe.Belly.Lighter());
    }

    public static void DrawShard(ClayPen c, PetRecipe recipe) =>
        c.Shape(Polygon(4, shardPoints), recipe.Belly.Mix(recipe.Skin, .12f), 10);
}
