namespace Zimoweave;

/// <summary>The scene of a level: the board on its card with Zimo above it, and the switch and the boosters.</summary>
public sealed partial class SceneGame : GameScene<SceneGame>
{
    private readonly Backdrop backdrop;
    private readonly Zimo zimo;
    private readonly Node content, zimoArea, boardArea;
    private readonly LevelBar bar;
    private readonly Card card;
    private readonly BossView boss;
    private readonly GameCanvasManager tools;
    private readonly Particles confetti;
    private readonly InGameOptionsUi options = new();
    private readonly BoosterFocus boosterFocus;
    private readonly Node skipArea;

    public TileManager tileManager { get; } = new();
    public BoardView BoardView { get; }

    public SceneGame()
    {
        BoardView = new BoardView(tileManager);
        var light = LevelTypeUI.For(Game.CurrentModel);
        Children =
        [
            backdrop = CreateBackdrop(),
            .. When(light != null, () => light!),
            .. When(Game.Mode.RefillsBoard, () => new NonstopSea(tileManager, () => card!, () => zimo!)),
            content = new Node
            {
                Size = Length.Fill,
                Children =
                [
                    zimoArea = new Node { Width = 1000, Height = Length.Fill },
                    boardArea = new Node
                    {
                        Width = MinSizeAboveTools, Height = MinBoardAreaHeight,
                        Children =
                        [
                            new LayerSlides(tileManager, card = new Card
                            {
                                Size = Length.Fill, Padding = IsLargeBoard ? 8 : 20, Radius = 60,
                                Children =
                                [
                                    new Camera
                                    {
                                        Size = Length.Fill, GridSpacing = BoardView.CellSize,
                                        Children = [BoardView],
                                    },
                                ],
                            }),
                            zimo = new Zimo(ZimoSize)
                            {
                                IgnoresLayout = true, Pivot = Zimo.Feet, Origin = Zimo.Feet,
                                Children = [new TutorialObjectIdentifier("Zimo")],
                            },
                            boss = new BossView(tileManager, BoardView)
                            {
                                IgnoresLayout = true, Anchor = new(.62f, 0), Pivot = Place.Bottom, Offset = new(0, 16),
                            },
                            new TutorialObject(TutorialSceneObjectId.Board),
                        ],
                    },
                    tools = new GameCanvasManager(),
                ],
            },
            bar = new LevelBar(tileManager, BoardView,
                tools.pauseMenuButton = options.MakeGearButton()),
            new EncouragementMessage(tileManager, PlaceForPraise) { Size = Length.Fill, Touchable = false },
            new BoosterAnimation(BoardView),
            boosterFocus = new BoosterFocus(card) { Order = 1 },  // also above the box of a timed level
            options,
            confetti = new Particles { Size = Length.Fill, Order = 2 },
            skipArea = new Node  // as wide as the bar; touches beside the button pass through
            {
                Height = 0, Anchor = Place.Top, Order = 2, Children = [tools.skipTutButton = new SkipTutorialButton()],
            },
        ];
    }

    protected override void BeforeAwake()
    {
        TileManager.PrepareForLevelScene();
        base.BeforeAwake();
    }

    protected override void AfterAwake()
    {
        tools.CrossButtonHelper.Add(new WebOnSwitch(tileManager));
        Listen(tileManager.zimoCharacterInLevel, LetZimoReact);
        Listen(tileManager.zimoCharacterInLevel, ZimoSounds.Comment);
        Listen(TileManager.BoosterActivated, booster => ShowZimo(booster == Consumable.None, "booster"));
        Listen(TileManager.BoosterStarted, (_, _) => ShowZimo(true, "booster"));
        Listen(tileManager.AutoFilled, PlayFinishedLineSound);
        Listen(tileManager.PictogramRevealed, _ => Start(Celebrate()));
        Listen(PopupManager.OnPopupFocusChanged, (type, hasOpened, _) =>
        {
            if (hasOpened) ShowZimo(type == PopupType.None, "popup");
        });
        Listen(tileManager.Built, FitCardToBoard);
        Listen(App.Current.FocusChanged, hasFocus =>
        {
            if (!hasFocus && Game.Mode.RunsAgainstClock) Start(PauseWhenUnfocused());
        });
        tileManager.InitAwake();
        base.AfterAwake();
    }

    protected override void AfterStart()
    {
        tileManager.Begin();
        base.AfterStart();
    }

    protected override void OnLeave() => tileManager.End();

    /// <summary>
    /// Lets Zimo react to what happens on the board. He doesn't greet the player at the start of a tutorial. A finished
    /// line never interrupts him: his jump would be cut short, or he would cheer while he is still sorry for a mistake.
    /// </summary>
    private void LetZimoReact(ZimoAct act)
    {
        if (act == ZimoAct.EnterLevel && (Game.IsTutorial || Game.IsIngameTutorial)) return;
        if (act is ZimoAct.Row or ZimoAct.Column && !zimo.IsAtRest) return;
        zimo.Play(act);
    }

    /// <summary>
    /// Opens the pause after the window has lost the focus, because another window may cover the board. Not every
    /// desktop reports that.
    /// </summary>
    private Steps PauseWhenUnfocused()
    {
        yield return Wait.Until(() =>
            App.Current.HasFocus || !Game.isGamePaused && !App.Current.Input.BlockReasons.Any());
        if (!App.Current.HasFocus) options.OpenOptions();
    }

    /// <summary>Plays the sound of a finished line. The non-stop board has its own sound.</summary>
    private static void PlayFinishedLineSound()
    {
        if (!Game.Mode.RefillsBoard) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_LineSolved);
    }

    private Steps Celebrate()
    {
        yield return Wait.Seconds(.9f);
        for (int i = 0; i < 3; i++)
        {
            confetti.Burst(ActualSize / 2 + new Vector2((i - 1) * 260, -260), 34, 1500, 26, 2.2f, Palette.Confetti);
            yield return Wait.Seconds(.12f);
        }
    }
}
