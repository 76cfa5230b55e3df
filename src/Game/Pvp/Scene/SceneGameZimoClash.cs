/*
 * Builds a duel's scene and ties the match, the tiles and the table together. The constructor
 * creates the match around the scene's tile manager, then the board view on those tiles, then the
 * table around the view, and a DuelPresenter that links them while playing. The awake and start
 * steps set up the tiles, prepare the match and begin the tiles, and OnLeave ends both. OnArranged
 * fits the tools, the bars and the booster description to the window's shape.
 */
namespace Zimoweave;

/// <summary>The scene of a duel: the table with the board, and the tools below or beside it.</summary>
public sealed class SceneGameZimoClash : GameScene<SceneGameZimoClash>
{
    /// <summary>
    /// In a wide window the tools stand beside the table: how much larger they are there, and the greatest width of
    /// their column.
    /// </summary>
    private const float WideWindowScale = 1.3f, MaxColumnWidth = 800;

    private readonly BoardView view;
    private readonly DuelTable table;
    private readonly GameCanvasManager tools;
    private readonly InGameOptionsUi options = new();
    private readonly ZimoClashMatch match;
    private readonly BoosterFocus boosterFocus;
    private readonly Node topBar;

    public TileManager tileManager { get; } = new();

    public SceneGameZimoClash()
    {
        match = EventsManager.Get<ZimoClashEventController>().MakeMatch(tileManager);
        // Passed on before the view is built and before InitAwake runs, so both work with tiles
        // that know whether the match is being rejoined.
        tileManager.IsRejoined = match.IsRejoined;
        view = new BoardView(tileManager);
        var opponent = match.Opponent.info!;
        table = new DuelTable(new Camera
        {
            Size = Length.Fill, GridSpacing = BoardView.CellSize, Children = [view],
        }, (Player.PlayerNameForShowing, Player.PlayerAvatar), (opponent.DisplayName, opponent.avatar))
        {
            IsTutorial = Game.IsIngameTutorial,
        };
        table.Rival.Add(new TutorialObject(TutorialSceneObjectId.ZimoClashOpponent));
        table.Clock.Add(new TutorialObject(TutorialSceneObjectId.ZimoClashTimer));
        table[DuelSide.Mine].Add(new TutorialObject(TutorialSceneObjectId.ZimoClashMoves));
        // The tools become a child of the table's tool area, which is why they are missing from
        // Children below.
        tools = table.ToolArea.Add(new GameCanvasManager());
        var boosterAnimation = new BoosterAnimation(view);
        // The presenter plays boosters on the same BoosterAnimation that is shown here, so both
        // must get one instance.
        Children =
        [
            table, boosterAnimation, boosterFocus = new BoosterFocus(view),
            new DuelPresenter(match, table, view, boosterAnimation),
            topBar = new Node
            {
                Height = 96, Anchor = Place.Top, Offset = new(0, 70), Padding = (36, 0),
                Layout = Layout.Row(14),
                Children =
                [
                    new Node { Width = Length.Fill }, new CoinsUiIndicator(),
                    tools.pauseMenuButton = options.MakeGearButton(),
                ],
            },
            options,
        ];
    }

    /// <summary>
    /// The width of the column with the tools in a wide window, and of the free column on the other side; 0 in other
    /// windows.
    /// </summary>
    public float SideColumnWidth => ActualSize.IsWide() ? MathF.Min(MaxColumnWidth, table.ToolArea.Width.Value) : 0;

    protected override void OnArranged()
    {
        bool isWide = ActualSize.IsWide();
        // The table decides whether the tools go beside or below the board. They can stand beside
        // it in a window that isn't wide, and are then laid out narrow.
        if (table.HasToolsBeside) tools.PlaceBesideBoard(isNarrow: !isWide);
        else tools.PlaceBelowBoard(inOneRow: ActualSize.IsLow());
        tools.EnlargeIfWide(ActualSize, WideWindowScale);
        var barWidth = table.HasToolsBeside ? Length.Fill : Length.FillCapped;
        options.BarWidth = barWidth;
        topBar.Width = barWidth;
        PlaceBoosterDescription();
    }

    private void PlaceBoosterDescription()
    {
        var description = boosterFocus.description;
        if (!ActualSize.IsWide())
        {
            description.PlaceAboveBoard();
            return;
        }
        // Half the difference is the distance from the window's middle to the middle of a column
        // at its edge. In a window 1600 wide with a tool area of 500 it is 550, and the
        // description may be 500 wide; a tool area of 900 would be capped at 800.
        float columnMiddle = (ActualSize.X - table.ToolArea.Width.Value) / 2;
        description.PlaceBesideBoard(new(columnMiddle, SideColumnWidth), tools.BoosterMenuUi);
    }

    protected override void BeforeAwake()
    {
        TileManager.PrepareForLevelScene();
        base.BeforeAwake();
    }

    protected override void AfterAwake()
    {
        // Subscribed before InitAwake, so fills reported during the setup arrive here too; the
        // check keeps them silent until the match is in progress.
        Listen(tileManager.AutoFilled, () =>
        {
            if (match.IsMatchInProgress) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_LineSolved);
        });
        tileManager.InitAwake();
        base.AfterAwake();
    }

    protected override void AfterStart()
    {
        // The match is prepared before the tiles begin, and OnLeave likewise ends the match before
        // the tiles.
        match.Prepare();
        tileManager.Begin();
        base.AfterStart();
    }

    protected override void OnLeave()
    {
        match.End();
        tileManager.End();
    }
}
