namespace Zimoweave;

/// <summary>
/// Plays the game as a person would, only by simulated touches: taps the next button, and solves boards by dragging.
/// With some mischief it also makes mistakes, pauses, gives up and presses random buttons.
/// </summary>
public sealed class RobotPlayer : Owner
{
    private static Random Random => App.Current.Random;

    /// <summary>How often it does something silly, from 0 to 1.</summary>
    public float MischiefRate;
    /// <summary>The time between two touches, in seconds.</summary>
    public float MoveInterval = 0.25f;
    /// <summary>True to lift the finger after each cell in a tutorial.</summary>
    public bool IsHesitant;
    public int LevelsWon { get; private set; }

    /// <summary>For each popup, the number of taps since the last level began.</summary>
    private readonly Dictionary<Type, int> triesByPopup = [];
    private bool hasPlayedDuel;

    public void Play()
    {
        Listen(GameManager.OnLevelStarted, _ => triesByPopup.Clear());
        Listen(GameManager.OnAfterEndGame, stats => { if (stats.passed) LevelsWon++; });
        Start(PlayGame());
    }

    /// <summary>Plays for a number of seconds, and then quits the game.</summary>
    public static RobotPlayer PlayFor(float seconds)
    {
        var robot = App.Get<RobotPlayer>();
        robot.Play();
        robot.Start(Leave());
        return robot;

        Steps Leave()
        {
            yield return Wait.RealSeconds(seconds);
            Util.QuitGame();
        }
    }

    private Steps PlayGame()
    {
        while (true)
        {
            yield return Wait.Seconds(MoveInterval);
            if (ZimoSceneManager.Instance.SceneChangeInProgress) continue;
            hasPlayedDuel |= ZimoClashMatch.Instance != null;
            if (App.Current.Input.FocusedTextBox != null) WriteName();
            var covers = App.Current.Root.All<Node>().Where(node => node is ScreenCover or LeaveCard).ToArray();
            if (covers.Length > 0)
                yield return Start(Tap(covers.SelectMany(cover => cover.All<BigButton>()).FirstOrDefault()));
            else if (FollowScreenTutorial() is { } screenTutorialStep)
                yield return Start(screenTutorialStep);
            else if (PopupManager.Instance.IsAnyPopupOpened())
                yield return Start(AnswerPopup(PopupManager.Instance.popupStack.Front));
            else if (GameManager.IsOnMap)
                yield return Start(Tap(App.Current.Root.Find<PlayLevelButtonUi>()));
            else if (App.Current.Root.Find<SceneGameZimodoku>() is { } blockGame)
            {
                if (BlockPlayer.FindBestPlace(blockGame.Board) is var (shape, row, column))
                    yield return Start(BlockPlayer.DragToPlace(blockGame, shape, row, column));
            }
            else if (FollowTutorial() is { } tutorialStep)
                yield return Start(tutorialStep);
            else if (TileManager.boardReadyToPlay && Game.tileManager is { dragActive: false } board)
                yield return Start(MakeMove(board));
        }
    }

    private static void WriteName()
    {
        App.Current.Input.Type("Robo");
        PressKey(Key.Enter);
    }

    private static void PressKey(Key key)
    {
        App.Current.Input.Press(key);
        App.Current.Input.Release(key);
    }

    /// <summary>
    /// True if an endless run should be ended. The robot makes no mistakes, so the run would go on forever.
    /// </summary>
    private static bool HasEnoughPoints => Game.endlessScore >= 100;

    /// <summary>Decides at random whether to do something silly now.</summary>
    private bool DecideMischief() => Random.NextSingle() < MischiefRate;

    /// <summary>Taps a button in the popup. If a tutorial hand is shown there, follows the hand.</summary>
    private Steps AnswerPopup(PopupBase? popup)
    {
        if (popup?.Find<TutorialHandHelper>() is not { IsVisible: true } hand) return Tap(ChooseButton(popup));
        return Drag(hand.ToScreenPosition(hand.startPos), hand.ToScreenPosition(hand.endPos));
    }

    private Node? ChooseButton(PopupBase? popup)
    {
        if (popup == null || popup.popuper.IsTransitioning) return null;
        ZimoButton[] buttons = [.. popup.All<ZimoButton>().Where(button =>
            button is { IsVisible: true, IsEnabled: true } and ({ Scale: > .95f } or RewardPackage))];
        if (buttons.Length == 0) return popup.Find<TapAnywhere>();

        // During an animation no button reacts, so this try doesn't count.
        bool canBeTapped = buttons.Any(button => App.Current.Input.Reaches(button, button.Center));
        int tries = triesByPopup.GetValueOrDefault(popup.GetType());
        if (canBeTapped) tries++;
        triesByPopup[popup.GetType()] = tries;

        if (HasEnoughPoints && popup is EndlessGamePausePopup or EndlessGameLevelEndScreenPopup or EndlessEventPopup)
            return FindNamed("quit") ?? FindNamed("close") ?? buttons[0];
        // One duel and one block puzzle are enough for a day.
        if (popup is ZimoClashEventPopup && hasPlayedDuel) return FindNamed("close");
        if (popup is ZimodokuLevelFailedPopup) return FindNamed("quit");
        // The other buttons after a won level lead to events.
        if (popup is PlayNextLevelPopup && !DecideMischief()) return FindNamed("continue");

        // If the main button hasn't helped, tries in turn to close the popup and to press any button.
        bool isStuck = tries > 4;
        if (isStuck && tries % 2 == 0)
        {
            var closeButton = FindNamed("close") ?? buttons.FirstOrDefault(button => button is QuietButton);
            if (closeButton != null) return closeButton;
        }
        if (DecideMischief() || isStuck) return buttons[Random.Next(buttons.Length)];

        return buttons.OfType<BigButton>().FirstOrDefault(button => button.Tone == Tone.Warm)
            ?? buttons.FirstOrDefault(button => button is RewardPackage)
            ?? FindNamed("close")
            ?? buttons.FirstOrDefault(button => button.IsDefault)
            ?? buttons[0];

        ZimoButton? FindNamed(string name) => buttons.FirstOrDefault(button => button.Name == name);
    }

    private static Steps Tap(Node? node)
    {
        if (node is not { IsVisible: true }) yield break;
        App.Current.Input.Send(TouchPhase.Press, node.Center);
        yield return Wait.Seconds(.05f);
        if (node.IsVisible) App.Current.Input.Send(TouchPhase.Release, node.Center);
    }

    /// <summary>Does exactly what the tutorial hand shows. Returns null if no tutorial needs an answer.</summary>
    private Steps? FollowTutorial()
    {
        var root = App.Current.Root;
        if (Player.Tutorials.Showing is not { } tutorial) return null;
        var spotlights = root.All<SpotlightImage>();
        var spotlight = spotlights.FirstOrDefault(image => image is { IsVisible: true, Touchable: true });
        if (spotlight != null) return spotlight.IsEnabled ? Tap(spotlight) : DoNothing();
        if (root.Find<TapAnywhere>() is { IsVisible: true } tapAnywhere) return Tap(tapAnywhere);
        if (root.Find<TutorialHandHelper>() is { IsVisible: true } hand)
        {
            var end = IsHesitant ? hand.startPos : hand.endPos;
            return Drag(hand.ToScreenPosition(hand.startPos), hand.ToScreenPosition(end));
        }
        return tutorial.IsBoardFree ? null : DoNothing();
    }

    /// <summary>Follows a tutorial over a popup or the map: types, taps or touches, whatever it asks for.</summary>
    private static Steps? FollowScreenTutorial()
    {
        var root = App.Current.Root;
        if (root.Find<ScreenTutorial>() is not { IsVisible: true } tutorial) return null;
        var frontPopup = PopupManager.Instance.popupStack.Front;
        if (tutorial.Up<PopupBase>() is { } popup && popup != frontPopup) return null;
        if (App.Current.Input.FocusedTextBox != null)
        {
            WriteName();
            return DoNothing();
        }
        if (tutorial.Find<TapAnywhere>() is { IsVisible: true } tapAnywhere) return Tap(tapAnywhere);
        if (tutorial.Find<TutorialHandHelper>() is not { IsVisible: true } hand)
            return Tap(tutorial.Find<SpotlightImage>());
        return TapAt(hand.ToScreenPosition(hand.startPos));
    }

    private static Steps DoNothing() { yield break; }

    /// <summary>Makes one move: fills one run of a row, makes a mistake, or pauses.</summary>
    private Steps MakeMove(TileManager board)
    {
        if (App.Current.Root.Find<BoardView>() is not { } view) yield break;
        if (HasEnoughPoints && Game.Mode.RefillsBoard)
        {
            PressKey(Key.Escape);
            yield break;
        }
        if (DecideMischief())
        {
            var cells = board.Cells.Where(cell => !cell.IsSolved()).ToArray();
            if (Random.Next(6) == 0 || cells.Length == 0) PressKey(Key.Escape);
            else yield return Start(TapAt(view.CellToScreen(cells[Random.Next(cells.Length)].TileIndex)));
            yield break;
        }
        if (board.lockController.Active)
        {
            // While a line is locked, a tap on the empty corner of the board frees the other lines.
            yield return Start(TapAt(view.ToScreen(new(4))));
            yield break;
        }
        if (Game is { inputMode: InputMode.Cross, isInputModeLocked: false })
        {
            yield return Start(Tap(App.Current.Root.Find<CrossButtonHelper>()));
            yield break;
        }
        var runCells = FindOpenRun(board);
        if (runCells != null && Game.inputMode == InputMode.Fill)
        {
            yield return Start(Drag(view.CellToScreen(runCells[0]), view.CellToScreen(runCells[^1])));
            yield break;
        }
        var emptyCell = board.Cells.FirstOrDefault(cell =>
            !cell.IsSolved() && !cell.ShouldBeFilled && cell.IsInteractableType());
        if (emptyCell != null) yield return Start(TapAt(view.CellToScreen(emptyCell.TileIndex), crosses: true));
    }

    /// <summary>
    /// Returns the cells of a run that are neither solved nor covered. Null if nothing is left to fill.
    /// </summary>
    private static List<Vector2Int>? FindOpenRun(TileManager board)
    {
        // If there is a bee, solves the border first, because the bee cannot escape over solved cells.
        bool hasBee = board.Bees.Exists(bee => !bee.IsGone);
        return board.PairHolders.Where(strip => strip.IsRow || hasBee).SelectMany(strip => strip.TextPairs)
            .Where(run => run.GetNumber() > 0)
            .OrderBy(run => hasBee && !run.TileIndexes.TrueForAll(Util.IsBorderTile))
            .Select(run => run.TileIndexes.FindAll(IsOpen))
            .FirstOrDefault(cells => cells.Count > 0);

        bool IsOpen(Vector2Int cell) => !board[cell].IsSolved() && !board[cell].IsBlockerTileType();
    }

    private static Steps TapAt(Vector2 position, bool crosses = false) => Drag(position, position, crosses);

    private static Steps Drag(Vector2 from, Vector2 to, bool crosses = false)
    {
        var input = App.Current.Input;
        input.Send(TouchPhase.Press, from, crosses);
        for (int i = 1; i <= 4 && from != to; i++)
        {
            yield return null;
            input.Send(TouchPhase.Drag, Vector2.Lerp(from, to, i / 4f), crosses);
        }
        yield return null;
        input.Send(TouchPhase.Release, to, crosses);
    }
}
