/*
 * Paints the wall with its shelves in the far layer and the table in the near layer, both placed
 * by TableTop. The inherited landmark drawing calls the overrides here for ground height, trees
 * and terrace, so a landmark gets a plate under it.
 */
namespace Zimoweave;

/// <summary>A kitchen with tiles on the wall, a shelf on each side, and a table with a cloth.</summary>
internal sealed class CookingPlace : Landscape
{
    private float TableTop => IsTablet ? GroundY(.16f) : Bottom - 400;

    /// <summary>
    /// Lies within the shelf board, which spans Horizon + 14 to Horizon + 38, so that landmarks
    /// placed by this height seem to stand on it. Move both together.
    /// </summary>
    protected override float FarGroundY(float x) => Horizon + 20;
    protected override bool HasTrees(int side) => !IsTablet;

    protected override void DrawFarLayer()
    {
        Color tile = scenery.Far[0], joint = scenery.Far[^1];
        for (float x = 0; x < FullWidth; x += 90) c.Flat(RoundRect(x, 0, 45, Horizon + 90), SKColors.White.Fade(.1f));
        // The tiles reach 90 below TableTop, so the cloth overlaps them without a gap.
        c.Bricks(RoundRect(0, Horizon + 90, FullWidth, TableTop - Horizon), tile, 108, 96, 0, tile.Mix(joint, .3f), 5);
        c.Shape(RoundRect(-20, Horizon + 84, FullWidth + 40, 22, 8), Materials.White, 7);
        foreach (int side in HasLargeLandmarks ? [] : new[] { 0, 1 })
        {
            float x = LandmarkX(side);
            c.Blur(RoundRect(x - 190, Horizon + 30, 392, 34, 8), 9, c.Light.Shade.Fade(.3f));
            c.Shape(RoundRect(x - 200, Horizon + 14, 400, 24, 8), Materials.Plank.Lighter(), 7);
        }
    }

    protected override void DrawNearLayer()
    {
        Color cloth = scenery.Near[0];
        // Extends 20 past each side, as much as the corner radius, which keeps the rounded corners
        // out of view.
        using var top = RoundRect(-20, TableTop, FullWidth + 40, Bottom - TableTop + 40, 20);
        c.Blur(RoundRect(-20, TableTop - 20, FullWidth + 40, 40), 14, c.Light.Shade.Fade(.3f));
        c.Gradient(top, cloth.Lighter(), cloth, cloth.Mix(scenery.Near[^1], .5f));
        c.DrawInside(top, () => TerracePatterns.Checks(SKColors.White, 74)(c, top));
        c.Line(V(0, TableTop + 5), V(FullWidth, TableTop + 5), 8, SKColors.White.Fade(.6f));
    }

    protected override void DrawTerrace(Vector2 position, float size) =>
        DrawBed(position + V(0, size * .05f), size * 1.5f);

    /// <summary>Draws a plate.</summary>
    protected override void DrawBed(Vector2 position, float size) =>
        c.DrawAt(position.X, position.Y - size * .03f, size, () =>
        {
            c.Shadow(4, 52);
            c.Ball(0, 0, 48, 13, Materials.White, 5);
            c.Flat(Oval(0, -1, 36, 8), Materials.White.Darker().Fade(.35f));
        });
}
