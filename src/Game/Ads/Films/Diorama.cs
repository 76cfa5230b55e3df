using static Zimoweave.Outlines;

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
            float half = Film.IsWideStage ? 1160 * FilmTheatre.SceneryStretch : 520;
            return new(-half, -1330, half, 480);
        }
    }

    /// <param name="scenery">Draws everything that does not move, from back to front.</param>
    /// <param name="beside">Draws the additional scenery of the longer island, 480 to 900 to the left and right of the
    /// middle.</param>
    public Diorama(TimeOfDay hour, Color top, Color wall, float drip, Action<ClayPen> scenery, Action<ClayPen> beside)
    {
        var outline = Blob(
            "-380,-60 -250,-150 0,-178 250,-150 385,-60 436,60 380,170 200,228 0,236 -210,226 -385,168 -436,60");
        bool isLong = App.Current.Root.ActualSize.IsWide();
        var land = isLong ? outline.Scaled(LongIslandScale * FilmTheatre.SceneryStretch, 1) : outline;
        var (ground, room) = (new Terrace(54, top, wall, drip, land), BackdropArea);
        Width = 0;
        Height = 0;
        Touchable = false;
        Children =
        [
            new Sea(hour)
            {
                Anchor = Place.TopLeft, Offset = V(room.Left, room.Top), Width = room.Width, Height = room.Height,
                Horizon = Horizon - room.Top,
            },
            new Part(150, -860, hour.Light, c => c.Cloud(300, hour.Cloud), Moves.Drift(1500, 120, .45f)),
            new Part(0, -1010, hour.Light, c => c.Cloud(210, hour.Cloud), Moves.Drift(1500, 90, .2f)),
            new Shore(ground, hour.Shallow) { Anchor = Place.TopLeft },
            new Part(0, 0, hour.Light, c =>
            {
                ground.Paint(c);
                if (FilmTheatre.SceneryStretch > 1.2f) DrawOuterScenery(c, beside);
                if (isLong) beside(c);
                scenery(c);
            }),
        ];
    }

    /// <summary>Draws the additional scenery a second time further out, for a very wide window.</summary>
    private static void DrawOuterScenery(ClayPen c, Action<ClayPen> beside)
    {
        foreach (int side in new[] { -1, 1 })
        {
            c.Canvas.Save();
            c.Canvas.ClipRect(side < 0 ? new Rect(-4000, -2000, -200, 2000) : new Rect(200, -2000, 4000, 2000));
            c.Canvas.Translate(side * 430, 0);
            beside(c);
            c.Canvas.Restore();
        }
    }
}
