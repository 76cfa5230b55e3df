namespace Zimoweave;

// Layout for wide windows: the board is as high as the window, with lives and Zimo on its left, and the switch and the
// boosters on its right.
public sealed partial class SceneGame
{
    private const float Edge = 28, MaxColumnWidth = 680, WideToolsScale = 1.2f;
    /// <summary>Sizes for tutorials: they need space for text, but little for the switch.</summary>
    private const float TutorialEdge = 100, TutorialTextWidth = 900, TutorialToolsWidth = 560;
    /// <summary>The space above the board for a boss, who leans on its upper edge.</summary>
    private const float BossHeight = 430;
    /// <summary>Spare space around the board, because the edges of its card are rounded to whole pixels.</summary>
    private const float RoundingMargin = 12;
    /// <summary>Zimo's distance from the board's lower edge.</summary>
    public const float ZimoBottomMargin = 20;

    /// <summary>
    /// The width of the column on the left of the board; 0 if everything lies above and below the board.
    /// </summary>
    public float ZimoColumnWidth { get; private set; }
    /// <summary>Returns Zimo's size in a column of this width.</summary>
    public static float ZimoSizeInColumn(float column) => MathF.Min(column, 560);

    private static float SpaceAboveBoard => Game.CurrentModel?.GetBossName() != null ? BossHeight : 0;
    private float WideBoardSize
    {
        get
        {
            if (SpaceAboveBoard > 0) return ActualSize.Y - (SpaceAboveBoard + 2 * Edge);
            return ActualSize.Y - 2 * (isTutorial ? TutorialEdge : Edge);
        }
    }

    private void LayOutWide()
    {
        float boardSize = WideBoardSize, freeWidth = ActualSize.X - boardSize;
        float toolsWidth = MathF.Min(freeWidth / 2, isTutorial ? TutorialToolsWidth : MaxColumnWidth);
        ZimoColumnWidth = MathF.Min(freeWidth - toolsWidth, isTutorial ? TutorialTextWidth : MaxColumnWidth);
        // The board and both columns are centred together in the window.
        var left = new SideColumn((boardSize + toolsWidth) / -2, ZimoColumnWidth);
        var right = new SideColumn((boardSize + ZimoColumnWidth) / 2, toolsWidth);
        boardArea.Offset = new((ZimoColumnWidth - toolsWidth) / 2, SpaceAboveBoard / 2);
        FitCardToBoard();
        tools.Offset = new(right.Middle, 366);
        tools.PlaceBesideBoard();
        bar.PlaceBesideBoard(left, right);
        boosterFocus.description.PlaceBesideBoard(right, tools.BoosterMenuUi);
        options.BarWidth = skipArea.Width = Length.Fill;
        PlaceSkipButtonBesideMenuButton();
        PlaceZimo(Place.BottomLeft, new(-ZimoColumnWidth / 2, -ZimoBottomMargin), ZimoSizeInColumn(ZimoColumnWidth));
    }

    /// <summary>Fits the card closely around the board, whose cells are a whole number of pixels wide.</summary>
    private void FitCardToBoard()
    {
        if (!ActualSize.IsWide()) return;
        var frameSize = card.Padding.Sum + new Vector2(RoundingMargin);
        var boardSize = BoardView.FitInto(new Vector2(WideBoardSize) - frameSize);
        boardArea.Width = boardSize.X + frameSize.X;
        boardArea.Height = boardSize.Y + frameSize.Y;
    }
}

/// <summary>A column beside a board: the distance of its middle from the middle of the window, and its width.</summary>
public readonly record struct SideColumn(float Middle, float Width);
