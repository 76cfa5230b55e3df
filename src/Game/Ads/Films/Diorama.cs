namespace Zimoweave;

/// <summary>
/// The stage of a film: a small island in the sea, as wide as the picture. In a wide window the island is longer.
/// </summary>
public sealed class Diorama : Node
{
    private const float Horizon = -330, LongIslandScale = 2.25f;

    /// <summary>The area that sea and sky fill behind a film.</summary>
    public static Rect BackdropArea
    {
        get
        {
            float halfWidth = Film.ShowsMoreThanPhone ? 1160 * FilmTheatre.SceneryStretch : 520;
            return new(-halfWidth, -1330, halfWidth, 480);
        }
    }

    /// <param name="drip">How far the top of the island hangs over its wall.</param>
    /// <param name="scenery">Draws everything that does not move, from back to front.</param>
    /// <param name="sideScenery">Draws the additional scenery of the longer island, 480 to 900 to the left and right
    /// of the middle.</param>
    public Diorama(TimeOfDay timeOfDay, Color topColour, Color wallColour, float drip, Action<ClayPen> scenery,
        Action<ClayPen> sideScenery)
    {
        var outline = Blob(
            "-380,-60 -250,-150 0,-178 250,-150 385,-60 436,60 380,170 200,228 0,236 -210,226 -385,168 -436,60");
        bool isLong = App.Current.Root.ActualSize.IsWide();
        var land = isLong ? outline.Scaled(LongIslandScale * FilmTheatre.SceneryStretch, 1) : outline;
        var ground = new Terrace(54, topColour, wallColour, drip, land);
        var backdrop = BackdropArea;
        Size = 0;
        Touchable = false;
        Children =
        [
            new Sea(timeOfDay)
            {
                Anchor = Place.TopLeft, Offset = V(backdrop.Left, backdrop.Top), Width = backdrop.Width,
                Height = backdrop.Height, Horizon = Horizon - backdrop.Top,
            },
            new PicturePart(150, -860, timeOfDay.Light, c => c.Cloud(300, timeOfDay.Cloud),
                Moves.Drift(1500, 120, .45f)),
            new PicturePart(0, -1010, timeOfDay.Light, c => c.Cloud(210, timeOfDay.Cloud), Moves.Drift(1500, 90, .2f)),
            new Shore(ground, timeOfDay.Shallow) { Anchor = Place.TopLeft },
            new PicturePart(0, 0, timeOfDay.Light, c =>
            {
                ground.Paint(c);
                if (FilmTheatre.SceneryStretch > 1.2f) DrawOuterScenery(c, sideScenery);
                if (isLong) sideScenery(c);
                scenery(c);
            }),
        ];
    }

    /// <summary>Draws the additional scenery a second time further out, for a very wide window.</summary>
    private static void DrawOuterScenery(ClayPen c, Action<ClayPen> sideScenery)
    {
        foreach (int side in new[] { -1, 1 })
        {
            c.Canvas.Save();
            c.Canvas.ClipRect(side < 0 ? new Rect(-4000, -2000, -200, 2000) : new Rect(200, -2000, 4000, 2000));
            c.Canvas.Translate(side * 430, 0);
            sideScenery(c);
            c.Canvas.Restore();
        }
    }
}
