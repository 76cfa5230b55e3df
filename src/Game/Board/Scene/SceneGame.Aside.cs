namespace Zimoweave;

// Layout for medium windows (half a screen): the switch and the boosters lie beside the board, so that the board can be
// larger. Zimo stays above it.
public sealed partial class SceneGame
{
    /// <summary>
    /// The heights of the bar and of Zimo's place above the board, and of the strip of meadow below it.
    /// </summary>
    private const float Head = 190, Perch = 230, Foot = 50;
    /// <summary>The largest size of a board that has its tools below it.</summary>
    private const float MostAbove = 1200;
    /// <summary>The room for the tools beside a board, and for the strips of meadow around them.</summary>
    private const float ToolsAside = CrossButtonHelper.Thick + BesideTools, BesideTools = 44;

    /// <summary>The size of a board that has its tools on its right.</summary>
    private float SideBesideTools =>
        MathF.Min(ActualSize.Y - Head - Perch - Gap - Foot, ActualSize.X - ToolsAside - 2 * BesideTools);

    /// <summary>Centres the board and its tools together in the window.</summary>
    private void PlaceToolsBeside(float side)
    {
        tools.PlaceBesideBoard(isNarrow: true);
        desk.Offset = new(ToolsAside / -2, 0);
        tools.Offset = new((side + BesideTools) / 2, (Perch + Gap) / 2);
    }

    private void PlaceToolsBelow(bool inOneRow)
    {
        tools.PlaceBelowBoard(inOneRow);
        desk.Offset = default;
        tools.Offset = default;
    }
}
