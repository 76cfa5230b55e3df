namespace Zimoweave;

// The layout for narrow and medium windows, with Zimo above the board. The tools (the fill/cross switch and the
// boosters) lie below it or, in a medium window such as half a screen, beside it, so that the board can be larger.
public sealed partial class SceneGame
{
    private const float TopBarHeight = 190, ZimoAreaHeight = 230;
    /// <summary>The height of the strip of meadow below everything.</summary>
    private const float MeadowHeight = 50;
    /// <summary>
    /// The limits for the size of a board that has its tools below it. A low window allows a larger one.
    /// </summary>
    private const float MinSizeAboveTools = 1036, MaxSizeAboveTools = 1072, MaxSizeAboveToolsInLowWindow = 1200;
    private const float ToolsMargin = 44, ToolsColumnWidth = CrossButtonHelper.Thickness + ToolsMargin;
    /// <summary>The lowest height of the area for the board's card, and what a large board adds to it.</summary>
    private const float MinBoardAreaHeight = 1060, ExtraHeightForLargeBoard = 36;
    private const float Gap = 40;
    private static readonly Layout columnLayout = Layout.Column(Gap);

    /// <summary>
    /// True if this level is a tutorial. Tutorials may need the space below the switch. The value is kept, because the
    /// board stays visible for a moment after the tutorial has ended.
    /// </summary>
    private readonly bool isTutorial = Game.IsTutorial;

    private static bool IsShortWindow(Vector2 screenSize, bool isTutorial) => screenSize.IsLow() && !isTutorial;
    private static bool IsLargeBoard =>
        Game.CurrentModel?.levelPattern is { } pattern && Math.Max(pattern.GetLength(0), pattern.GetLength(1)) > 10;

    protected override void OnArranged()
    {
        bool isWide = ActualSize.IsWide();
        backdrop.IsBare = HasBareBackdrop(ActualSize, isTutorial);
        content.Layout = isWide ? Layout.Anchored : columnLayout;
        content.Padding = isWide ? default : new(0, TopBarHeight, 0, MeadowHeight);
        zimoArea.Active = !isWide;
        zimo.PaintsAtScale = isWide;
        tools.EnlargeIfWide(ActualSize, WideToolsScale);
        if (isWide) LayOutWide();
        else LayOutNarrow();
        // In a wide window the counters end above the switch, whose uppermost part is the label of its key.
        Node belowCounters = isWide ? tools.CrossButtonHelper.Find<KeyCap>()! : boardArea;
        bar.CountersBottom = belowCounters.Bounds.Top;
    }

    /// <summary>
    /// Makes the board as wide as the window, up to the width of a tablet, or larger if the tools can lie beside it. On
    /// a short screen Zimo shrinks to fit above the board.
    /// </summary>
    private void LayOutNarrow()
    {
        bool isShort = IsShortWindow(ActualSize, isTutorial);
        bool needsSpaceBelow = isTutorial && IsZimoAside;
        bool hasToolsBeside = ActualSize.IsHalfScreen() && !needsSpaceBelow;
        float boardSize = hasToolsBeside ? GetBoardSizeBesideTools() : GetBoardSizeAboveTools(isShort);
        // The bar is as wide as the board and its tools. In a tutorial it is as wide as the window, so that its
        // counters don't cover the text.
        var barWidth = Length.FillCapped;
        if (hasToolsBeside) barWidth = boardSize + ToolsColumnWidth + 2 * LevelBar.SideMargin;
        else if (isTutorial) barWidth = Length.Fill;
        ZimoColumnWidth = 0;
        tools.IgnoresLayout = hasToolsBeside;
        if (hasToolsBeside) PlaceToolsBeside(boardSize);
        else PlaceToolsBelow(inOneRow: isShort);
        bar.PlaceAboveBoard(barWidth);
        boosterFocus.description.PlaceAboveBoard();
        options.BarWidth = skipArea.Width = barWidth;
        if (Game.Mode.RefillsBoard) PlaceSkipButton(Place.TopLeft, new(36, 186));  // a clock is beside the menu button
        else PlaceSkipButtonBesideMenuButton();
        float extraHeight = IsLargeBoard && !isShort ? ExtraHeightForLargeBoard : 0;
        boardArea.Width = boardSize;
        boardArea.Height = Math.Max(boardSize, MinBoardAreaHeight) + extraHeight;
        float zimoSize = Math.Clamp(zimoArea.ActualSize.Y + 30, .3f * ZimoSize, IsZimoAside ? 330 : ZimoSize);
        PlaceZimo(ZimoAnchor, new(0, 12), zimoSize);
    }

    private float GetBoardSizeAboveTools(bool isShort)
    {
        float margins = IsLargeBoard ? 8 : 44;
        float maxSize = isShort ? MaxSizeAboveToolsInLowWindow : MaxSizeAboveTools;
        return Math.Clamp(ActualSize.X - margins, MinSizeAboveTools, maxSize);
    }

    private float GetBoardSizeBesideTools()
    {
        float height = ActualSize.Y - TopBarHeight - ZimoAreaHeight - Gap - MeadowHeight;
        return MathF.Min(height, ActualSize.X - ToolsColumnWidth - 2 * ToolsMargin);
    }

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

    private void PlaceSkipButtonBesideMenuButton() => PlaceSkipButton(Place.TopRight, new(-150, 70));

    private void PlaceSkipButton(Vector2 anchor, Vector2 offset)
    {
        tools.skipTutButton!.Anchor = anchor;
        tools.skipTutButton.Offset = offset;
    }

    private void PlaceZimo(Vector2 anchor, Vector2 offset, float size)
    {
        zimo.Anchor = anchor;
        zimo.Offset = offset;
        zimo.Scale = size / ZimoSize;
    }
}
