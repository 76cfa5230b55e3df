namespace Zimoweave;

public enum WindowKind { Planks, Shutters, Blind, Curtains, Cat, Ice }

/// <summary>
/// The plan of the house: a gable over five storeys, each a little out of line with the one below. Lengths are in units
/// of a phone's screen, and y grows downwards.
/// </summary>
internal static class AdventPlan
{
    public const float Middle = 540, Eaves = 600, StoreyHeight = 204, Ridge = 130, Ground = Eaves + 5 * StoreyHeight;
    public static readonly Rect Frame = new(0, 40, 1080, 1850);

    /// <summary>
    /// For each storey, from the top: half its width, how far it stands to the side, and how much it leans.
    /// </summary>
    public static readonly (float HalfWidth, float Offset, float Lean)[] Storeys =
        [(452, 10, .017f), (428, -15, -.021f), (444, 13, .015f), (416, -14, -.019f), (430, 5, .012f)];

    /// <summary>
    /// The windows of each row, from the top. The days are in no order, so that the player has to look for them. The
    /// last day is under the ridge.
    /// </summary>
    private static readonly (int Day, WindowKind Kind)[][] rows =
    [
        [(24, WindowKind.Shutters)],
        [(7, WindowKind.Blind), (19, WindowKind.Ice), (2, WindowKind.Curtains)],
        [(15, WindowKind.Planks), (4, WindowKind.Shutters), (22, WindowKind.Cat), (11, WindowKind.Blind)],
        [(9, WindowKind.Curtains), (18, WindowKind.Blind), (1, WindowKind.Shutters), (13, WindowKind.Ice)],
        [(23, WindowKind.Ice), (6, WindowKind.Cat), (16, WindowKind.Curtains), (20, WindowKind.Planks)],
        [(3, WindowKind.Shutters), (12, WindowKind.Planks), (21, WindowKind.Blind), (8, WindowKind.Curtains)],
        [(17, WindowKind.Cat), (10, WindowKind.Ice), (5, WindowKind.Shutters), (14, WindowKind.Blind)],
    ];

    public static readonly (int Day, WindowKind Kind, Vector2 Position, float Tilt)[] Windows =
        [.. rows.SelectMany(PlaceRow)];

    private static IEnumerable<(int Day, WindowKind Kind, Vector2 Position, float Tilt)> PlaceRow(
        (int Day, WindowKind Kind)[] windows, int row) => windows.Select((window, column) =>
            (window.Day, window.Kind, PositionOf(row, column, window.Day), TiltOf(row, window.Day)));

    private static Vector2 PositionOf(int row, int column, int day)
    {
        var jitter = V(8 * MathF.Sin(day * 2.3f), 6 * MathF.Sin(day * 1.7f));
        if (row == 0) return V(Middle, 318);  // the gable has the first two rows
        if (row == 1) return V(Middle + (column - 1) * 206, 498) + jitter * .5f;
        var (_, offset, lean) = Storeys[row - 2];
        float x = (column - 1.5f) * 203;
        return V(Middle + offset + x, Eaves + (row - 1.5f) * StoreyHeight + 4 + x * lean) + jitter;
    }

    private static float TiltOf(int row, int day)
    {
        float lean = row < 2 ? 0 : Storeys[row - 2].Lean;
        return lean + .035f * MathF.Sin(day * 4.1f);
    }
}
