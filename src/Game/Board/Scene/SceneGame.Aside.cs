namespace Zimoweave;

// Layout for medium windows (half a screen): the switch and the boosters lie beside the board, so that the board can be
// larger. Zimo stays above it.
public sealed partial class SceneGame
{
    /// <summary>
    /// The heights of the bar and of Zimo's place above the board, and of the strip of meadow below it.
    /// </summary>
    private const float TopBarHeight = 190, ZimoAreaHeight = 230, MeadowHeight = 50;
    /// <summary>The largest size of a board that has its tools below it.</summary>
    private const float MaxSizeAboveTools = 1200;
    /// <summary>The room for the tools beside a board, and for the strips of meadow around them.</summary>
    private const float ToolsColumnWidth = CrossButtonHelper.Thickness + ToolsMargin, ToolsMargin = 44;

    /// <summary>The size of a board that has its tools on its right.</summary>
    private float BoardSizeBesideTools =>
        MathF.Min(ActualSize.Y - TopBarHeight - ZimoAreaHeight - Gap - MeadowHeight,
        ActualSize.X - ToolsColumnWidth - 2 * ToolsMargin);

    /// <summary>Centres the board and its tools together in the window.</summary>
    private void PlaceToolsBeside(float boardSize)
    {
        tools.PlaceBesideBoard(isNarrow: true);
        boardArea.Offset = new(ToolsColumnWidth / -2, 0);
        tools.Offset = new((boardSize + ToolsMargin) / 2, (ZimoAreaHeight + Gap) / 2);
    }

    private void PlaceToolsBelow(bool inOneRow)
    {
        tools.PlaceBelowBoard(inOneRow);
        boardArea.Offset = default;
        tools.Offset = default;
    }
}
