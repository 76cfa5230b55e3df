namespace Zimoweave;

/// <summary>
/// The two landmarks by which the player recognises a place. The first is near, on a small terrace, and is seen behind
/// Zimo; the second is far away. In a wide window, both are large, and stand beside the board.
/// </summary>
internal abstract partial class Landscape
{
    private const float FarHaze = .26f;
    /// <summary>The width that the board takes up in a wide window, with Zimo and the tools beside it.</summary>
    private const float BoardWidth = 1800;

    private bool HasNoBoard => foreground == Foreground.None;
    /// <summary>
    /// True in a wide window with a board. Zimo and the tools stand beside the board, where the ground stays plain, and
    /// large landmarks beside them.
    /// </summary>
    protected bool HasLargeLandmarks => FullWidth > WindowShape.Wide && !HasNoBoard;
    /// <summary>The free width on each side of the board.</summary>
    protected float SideWidth => (FullWidth - BoardWidth) / 2;
    /// <summary>True if a card covers the right side, where the second landmark would be.</summary>
    private bool IsBesideCard => VisibleWidth < FullWidth;
    private float NearHaze => .04f + darkness;

    /// <summary>The size of the first landmark on a screen without a board.</summary>
    protected virtual float LoneLandmarkSize => 270;

    protected float LandmarkX(int side)
    {
        if (side == 1 && IsBesideCard) return VisibleWidth - 100;
        float inwards = HasLargeLandmarks ? SideWidth * .53f
            : FarLandmarkDistance(side) + CurtainWidth * .5f + (FullWidth - 1080) * .16f;
        return side == 0 ? inwards : FullWidth - inwards;
    }

    private float FarLandmarkDistance(int side)
    {
        if (HasNoBoard) return 330;
        return side == 0 ? 190 : 150;
    }

    /// <summary>Draws the landmarks that are seen above the board.</summary>
    private void DrawLandmarks()
    {
        if (HasLargeLandmarks) return;
        DrawFarLandmark(1);
        if (foreground == Foreground.Crowd) DrawFarLandmark(0);
        else
        {
            float x = LandmarkX(0), bottom = IsTablet || HasNoBoard ? FarGroundY(x) + 10 : Horizon + 8;
            DrawLandmark(0, V(x, bottom), HasNoBoard ? LoneLandmarkSize : MathF.Min(400, Horizon - 158));
        }
    }

    private void DrawFarLandmark(int side)
    {
        float x = LandmarkX(side), y = FarGroundY(x), outwards = side == 0 ? -1 : 1;
        if (HasTrees(side)) DrawThing(TreeOf(side), x + outwards * 108, y - 6, 112, FarHaze);
        DrawThing(scenery.Landmarks[side], x, y + 12, 230, FarHaze);
        if (HasTrees(side)) DrawThing(TreeOf(side), x - outwards * 104, y + 22, 84, FarHaze);
    }

    private string TreeOf(int side) => (side == 0 ? scenery.Left : scenery.Right)[0];

    /// <summary>Draws the large landmarks beside the board.</summary>
    protected virtual void DrawLargeLandmarks()
    {
        foreach (int side in new[] { 1, 0 })
        {
            var position = V(LandmarkX(side), GroundY(side == 0 ? .38f : .26f));
            DrawLandmark(side, position, MathF.Min(SideWidth * .66f, 720));
        }
    }

    protected void DrawLandmark(int side, Vector2 position, float size)
    {
        float x = position.X, y = position.Y, outwards = side == 0 ? -size : size;
        string tree = TreeOf(side);
        DrawTerrace(position, size);
        if (HasTrees(side)) DrawThing(tree, x + outwards * .52f, y - size * .05f, size * .52f, NearHaze);
        DrawThing(scenery.Landmarks[side], x, y, size, NearHaze);
        if (HasTrees(side)) DrawThing(tree, x - outwards * .56f, y + size * .05f, size * .34f, NearHaze);
    }

    /// <summary>Draws the terrace on which a landmark stands, in the colours of the place.</summary>
    protected virtual void DrawTerrace(Vector2 position, float size) =>
        MakeTerrace(position, size, scenery.Near[0], scenery.Sky[^1].Mix(c.Light.Shade, .1f)).Paint(c);

    protected static Terrace MakeTerrace(Vector2 position, float size, Color top, Color wall)
    {
        var edge = Blob(Point(-1, 0), Point(-.62f, -.8f), Point(0, -1), Point(.6f, -.82f), Point(1, 0),
            Point(.5f, .8f), Point(-.1f, 1), Point(-.7f, .74f));
        return new(size * .13f, top, wall, size * .05f, edge);

        Vector2 Point(float x, float y) => position + V(size * .8f * x, size * .15f * y);
    }
}
