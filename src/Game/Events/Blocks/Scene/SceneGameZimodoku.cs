namespace Zimoweave;

/// <summary>
/// The scene of the block puzzle. It connects the rules with what the player sees, and reports the game to
/// achievements, statistics and the event. Full lines are free at once; their sweets still fly while the player goes
/// on.
/// </summary>
public sealed partial class SceneGameZimodoku : GameScene<SceneGameZimodoku>
{
    /// <summary>The number of notes that the sweets play.</summary>
    private const int NoteCount = 15;

    private readonly ZimodokuBoard zimodokuBoard = new(App.Current.Random);
    private readonly BlockTable table = new();
    private readonly ShapeShifterUi shapeShifterUi;
    private readonly ZimodokuPointsUi pointsUi = new() { Origin = Place.TopLeft };
    private readonly ZimodokuDopamineMessage zimodokuDopamineMessage = new();
    private readonly ZimodokuTutorial tutorial = new();
    private readonly InGameOptionsUi options = new() { BarWidth = Length.Fill };
    private readonly Node topBar;
    /// <summary>The number of sweets that the hamster is still to eat.</summary>
    private int activeFlyingCandies;
    private float currentTime;

    public ZimodokuBoard Board => zimodokuBoard;
    public ShapeShifterUi Shapes => shapeShifterUi;

    public SceneGameZimodoku()
    {
        shapeShifterUi = new(zimodokuBoard, table, OnPlaced, OnMissed);
        topBar = new Node
        {
            Width = Length.Fill, Height = 96, Anchor = Place.Top, Padding = (36, 0), Layout = Layout.Row(14),
            Children =
            [
                pointsUi, new Node { Width = Length.Fill }, new CoinsUiIndicator(), options.MakeGearButton(),
            ],
        };
        Children =
        [
            table, zimodokuDopamineMessage, topBar, tutorial, options, new BlockKeyboardInput(table, shapeShifterUi),
        ];
    }

    /// <summary>
    /// In a wide window the points are larger, and they and the settings button are nearer to the top edge: the box
    /// leaves room for them at the sides.
    /// </summary>
    protected override void OnArranged()
    {
        pointsUi.EnlargeIfWide(ActualSize, 1.5f);
        topBar.Offset = new(0, ActualSize.IsWide() ? 26 : 70);
    }

    // ---- start and pause
    protected override void AfterAwake()
    {
        Game.LevelEnd = LevelEnd.None;
        Listen(GameManager.OnPause, SetWaiting);
        Listen(GameManager.OnEndGame, _ => shapeShifterUi.HideMe());
        Listen(PopupManager.OnPopupFocusChanged, (type, isIn, _) => { if (isIn) SetWaiting(type != PopupType.None); });
        pointsUi.Active = Player.IsTutorialCompleted(TutorialType.Zimodoku);  // the tutorial has no points
        base.AfterAwake();
    }

    protected override void AfterStart()
    {
        base.AfterStart();
        DebugLogger.Log(LoggingTopic.GamePlay, "Make Zimodoku board");
        ZimoSceneManager.Instance.ActionFadeOut.Raise();
        Start(PlayEntryAnim());
    }

    private Steps PlayEntryAnim()
    {
        // Without this, the player could open the menu now, and the game would begin behind it.
        using (BlockInput("the toy box opens"))
        {
            yield return Wait.Until(() => !ZimoSceneManager.Instance.SceneChangeInProgress);
            yield return Wait.Seconds(.1f);
        }
        Game.OnStartGame();
        GameManager.OnEnterLevelAnimationFinished.Raise();
        if (!Player.IsTutorialCompleted(TutorialType.Zimodoku)) yield return Start(RunTutorial());
        zimodokuBoard.Begin();
        shapeShifterUi.IntroduceShapes();
    }

    /// <summary>
    /// Called when the game is paused or a popup opens or closes. While the player can't play, a held shape flies back
    /// to the tray.
    /// </summary>
    private void SetWaiting(bool isWaiting)
    {
        table.Touchable = !isWaiting;
        // Even a block of the input that ends at once makes the player let go of a held shape.
        if (isWaiting) BlockInput("the blocks wait", table).End();
    }

    protected override void Update(float delta)
    {
        if (!Game.isGamePaused)
        {
            currentTime += delta;
            Game.levelStats.timePlayed = (int)currentTime;
        }
        UpdateHamster(delta);
    }

    // ---- a move
    private void OnPlaced(ZimodokuShape shape, int row, int column)
    {
        var move = zimodokuBoard.Place(shape, row, column);
        RecordMove(shape, move);
        misses = 0;
        if (!zimodokuBoard.IsTutorial) pointsUi.IncrementScore(shape.numberOfBlocks);
        // A full tray means that its last shape was laid, and the next three were dealt.
        if (zimodokuBoard.Shapes.activeShapes.Count == ShapeShifter.Count) shapeShifterUi.IntroduceShapes();
        if (move.combo > 0) HamsterFeed(move);
        CheckEndGame();
    }

    /// <summary>
    /// Counts a move for the statistics, the achievements and the event, which are all saved together.
    /// </summary>
    private void RecordMove(ZimodokuShape shape, ZimodokuBoard.Move move)
    {
        var stats = Game.levelStats;
        stats.score = zimodokuBoard.CurrentScore;
        stats.totalTilesSolved += move.solvedTiles.Length;
        stats.dragsMade++;
        if (stats.dragsMade == 1) stats.timeFirstMove = stats.timePlayed;
        // The tutorial brings no points, but its blocks count for the achievement.
        Player.Achievements.AddStat(CustomStat.ZimodokuPoint, Math.Max(move.gain, shape.numberOfBlocks));
        EventsManager.Get<ZimodokuEventController>().UpdateScore(move.gain);
    }

    /// <summary>
    /// Turns the cleared blocks into sweets, one after another and each with a higher note, and feeds them to the
    /// hamster.
    /// </summary>
    private void HamsterFeed(ZimodokuBoard.Move move)
    {
        activeFlyingCandies += move.solvedTiles.Length;
        var sum = Vector2.Zero;
        foreach (var (row, column) in move.solvedTiles) sum += table.Box.CenterOf(row, column);
        Start(Praise(sum / move.solvedTiles.Length, move));
        for (int i = 0; i < move.solvedTiles.Length; i++)
            AudioManager.Instance.PlaySoundWithIndex(AudioType.GAMEPLAY_ZimodokuTileSolved, NoteOf(i),
                delay: i * BlockBox.MeltInterval);
        table.Feed(move.solvedTiles, _ => OnEaten(isFeast: move.combo > 1));
    }

    private Steps Praise(Vector2 position, ZimodokuBoard.Move move)
    {
        // The praise waits until the last block has become a sweet.
        yield return Wait.Seconds(move.solvedTiles.Length * BlockBox.MeltInterval);
        zimodokuDopamineMessage.ShowMessage(position, move.combo);
    }

    /// <summary>The note of a sweet. The notes go up the scale, and then trill on the highest ones.</summary>
    private static int NoteOf(int sweet) => sweet < NoteCount ? sweet : NoteCount - 1 - (sweet - NoteCount + 1) % 4;

    private void OnEaten(bool isFeast)
    {
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ZimodokuTileEaten);
        if (!zimodokuBoard.IsTutorial) pointsUi.IncrementScore();
        activeFlyingCandies--;
        if (activeFlyingCandies > 0) return;
        pointsUi.SetScore(zimodokuBoard.CurrentScore);
        PlaySound(isFeast ? AudioType.GAMEPLAY_Hamster_Happy : AudioType.GAMEPLAY_Hamster_Chew);
    }

    // ---- the end
    private void CheckEndGame()
    {
        shapeShifterUi.CheckPossibleMoves();
        if (zimodokuBoard.IsLost) Start(Lose());
    }

    private Steps Lose()
    {
        yield return Wait.Seconds(.5f);
        yield return Wait.Until(() => activeFlyingCandies == 0);
        if (ZimoSceneManager.Instance.SceneChangeInProgress) yield break;  // the player has left meanwhile
        PopupManager.Instance.ShowPopupNow(PopupType.ZimodokuLevelFailed, (Action)ContinueGame);
    }

    /// <summary>Continues a lost game with three single blocks, which always fit.</summary>
    internal void ContinueGame() => SetAllShapes(0);

    /// <summary>
    /// Fills the tray with three shapes of the same kind, or with random ones if the index is negative.
    /// </summary>
    internal void SetAllShapes(int index)
    {
        zimodokuBoard.Shapes.RemakeAllShapes(index);
        shapeShifterUi.IntroduceShapes();
        CheckEndGame();
    }
}
