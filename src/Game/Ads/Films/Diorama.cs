using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A little island in the sea, as wide as the picture: the ground on which a film is played. In a wide window it is a
/// long one.
/// </summary>
public sealed class Diorama : Node
{
    private const float Horizon = -330, Longer = 2.25f;

    /// <summary>Sea and sky behind a film.</summary>
    public static Rect Room => Film.IsBroad ? new(-1160, -1330, 1160, 480) : new(-520, -1330, 520, 480);

    /// <param name="scenery">Everything that only stands there, from the back to the front.</param>
    /// <param name="beside">The same, left and right of it on the long island: from 480 to 900.</param>
    public Diorama(Hour hour, Color top, Color wall, float drip, Action<Clay> scenery, Action<Clay> beside)
    {
        var outline = Blob(
            "-380,-60 -250,-150 0,-178 250,-150 385,-60 436,60 380,170 200,228 0,236 -210,226 -385,168 -436,60");
        bool isLong = App.Current.Root.Extent.IsWide();
        var (ground, room) = (new Terrace(54, top, wall, drip, isLong ? outline.Grown(Longer, 1) : outline), Room);
        (Width, Height, Touchable) = (0, 0, false);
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
                if (isLong) beside(c);
                scenery(c);
            }),
        ];
    }
}
