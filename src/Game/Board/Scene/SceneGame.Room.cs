namespace Zimoweave;

// Divides the screen between the board and Zimo.
public sealed partial class SceneGame
{
    private const float ZimoSize = 440, Gap = 40;
    private static readonly Layout columnLayout = Layout.Column(Gap);

    private readonly HashSet<string> zimoHiddenFor = [];
    private Tween? zimoFade;

    /// <summary>
    /// Zimo's position along the upper edge of the card. With worms or a boss he stands further left, because they need
    /// the room.
    /// </summary>
    private static Vector2 ZimoAnchor()
    {
        if (Game.CurrentModel?.GetBossName() != null) return new(.14f, 0);
        return new(Game.CurrentModel?.GetWormsCount() > 0 ? .2f : .5f, 0);
    }

    /// <summary>
    /// True if this level is a tutorial. Tutorials may need the room below the switch. The value is kept, because the
    /// board stays visible for a moment after the tutorial has ended.
    /// </summary>
    private readonly bool isTutorial = Game.IsTutorial;

    private static bool IsShortWindow(Vector2 screenSize, bool isTutorial) => screenSize.IsLow() && !isTutorial;
    private static bool HasBareBackdrop(Vector2 screenSize, bool isTutorial) =>
        IsShortWindow(screenSize, isTutorial) && !screenSize.IsTablet();

    private static Backdrop CreateBackdrop() => new(CosmeticLoader.LevelScenery)
    {
        IsCrowded = ZimoAnchor().X < .5f || Game.IsTutorial,
        IsBare = HasBareBackdrop(App.Current.Root.ActualSize, Game.IsTutorial),
    };

    /// <summary>
    /// The scenery behind the current board. It stays even if the event to which it belongs has ended meanwhile.
    /// </summary>
    public static Scenery CurrentScenery =>
        App.Current.Root.Find<SceneGame>()?.backdrop.Scenery ?? CosmeticLoader.LevelScenery;

    /// <summary>
    /// Creates the scenery of the next level in advance. It is invisible, but its image is ready when the level opens.
    /// </summary>
    public static Node CreateNextBackdrop()
    {
        var backdrop = CreateBackdrop();
        backdrop.AppearsWhenPainted = true;
        backdrop.Opacity = 0;
        backdrop.Touchable = false;
        return backdrop;
    }

    private static bool IsLargeBoard => Game.CurrentModel?.levelPattern.GetLength(0) > 10;

    protected override void OnArranged()
    {
        backdrop.IsBare = HasBareBackdrop(ActualSize, isTutorial);
        if (ActualSize.IsWide()) LayOutWide();
        else LayOutNarrow();
        bar.CountersBottom = (ActualSize.IsWide() ? tools.CrossButtonHelper.Find<KeyCap>()! : boardArea).Bounds.Top;
    }

    private static readonly (Vector2 Anchor, Vector2 Offset) besideMenuButton = (Place.TopRight, new(-150, 70));

    private void SetSkipButton((Vector2 Anchor, Vector2 Offset) place) =>
        (tools.skipTutButton!.Anchor, tools.skipTutButton.Offset) = place;

    /// <summary>
    /// Layout for narrow and medium windows, with Zimo above the board. The board is as wide as the window, up to the
    /// width of a tablet, or larger if the tools can lie beside it. On a short screen Zimo shrinks to fit above the
    /// board.
    /// </summary>
    private void LayOutNarrow()
    {
        bool isShort = IsShortWindow(ActualSize, isTutorial);
        bool needsSpaceBelow = isTutorial && ZimoAnchor().X < .5f;
        bool hasToolsBeside = ActualSize.IsHalfScreen() && !needsSpaceBelow;
        float boardSize = hasToolsBeside ? BoardSizeBesideTools : GetBoardSizeAboveTools(isShort);
        // The bar is as wide as the board and its tools. In a tutorial it is as wide as the window, so that its
        // counters don't cover the text.
        var barWidth = Length.FillCapped;
        if (hasToolsBeside) barWidth = boardSize + ToolsColumnWidth + 2 * LevelBar.SideMargin;
        else if (isTutorial) barWidth = Length.Fill;
        content.Layout = columnLayout;
        content.Padding = new(0, TopBarHeight, 0, MeadowHeight);
        zimoArea.Active = true;
        Column = 0;
        tools.Scale = 1;
        tools.Loose = hasToolsBeside;
        if (hasToolsBeside) PlaceToolsBeside(boardSize);
        else PlaceToolsBelow(inOneRow: isShort);
        bar.PlaceAboveBoard(barWidth);
        boosterFocus.description.PlaceAboveBoard();
        options.BarWidth = skipArea.Width = barWidth;
        // Non-stop levels have a clock beside the menu button, so the skip button moves to the left.
        SetSkipButton(Game.Mode.RefillsBoard ? (Place.TopLeft, new(36, 186)) : besideMenuButton);
        float extraHeight = IsLargeBoard && !isShort ? 36 : 0;
        boardArea.Width = boardSize;
        boardArea.Height = Math.Max(boardSize, 1060) + extraHeight;
        float maxZimoSize = ZimoAnchor().X < .5f ? 330 : ZimoSize;
        zimo.Anchor = ZimoAnchor();
        zimo.Offset = new(0, 12);
        zimo.Scale = Math.Clamp((zimoArea.ActualSize.Y + 30) / ZimoSize, .3f, maxZimoSize / ZimoSize);
    }

    private float GetBoardSizeAboveTools(bool isShort)
    {
        float margins = IsLargeBoard ? 8 : 44;
        return Math.Clamp(ActualSize.X - margins, 1036, isShort ? MaxSizeAboveTools : 1072);
    }

    /// <summary>
    /// Shows a speech bubble with Zimo's words. If he stands beside the board, the bubble stays within his column.
    /// </summary>
    public void LetZimoSay(string text, float seconds)
    {
        var head = zimo.ToScreen(new(zimo.ActualSize.X / 2, 0));
        SpeechBubbleManager.Say(Column == 0 ? new SpeechBubble(head, text, seconds)
            : new SpeechBubble(head, text, seconds, lean: .5f, widest: (Column - 140) / Bubble.WideScale));
    }

    /// <summary>How long Zimo takes to fade in or out, in seconds.</summary>
    public const float ZimoFadeTime = .2f;

    /// <summary>
    /// Shows or hides Zimo at the board. He hides while a tutorial or a popup shows him elsewhere, so that there is
    /// only one Zimo on the screen.
    /// </summary>
    /// <param name="reason">A name for the reason. Zimo comes back when no reason to hide is left.</param>
    public void ShowZimo(bool show, string reason, float seconds = ZimoFadeTime)
    {
        bool isChanged = show ? zimoHiddenFor.Remove(reason) : zimoHiddenFor.Add(reason);
        if (!isChanged || !zimo.IsInTree) return;
        bool isVisible = zimoHiddenFor.Count == 0;
        zimoFade?.End();
        zimo.Active = true;
        float from = zimo.Opacity, to = isVisible ? 1 : 0;
        zimoFade = zimo.Tween(seconds, t =>
        {
            zimo.Opacity = from + (to - from) * t;
            zimo.Active = isVisible || t < 1;
        });
    }
}
