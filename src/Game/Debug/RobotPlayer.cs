namespace Zimoweave;

/// <summary>
/// Plays the game as a person would, only by simulated touches: taps the next button, and solves boards by dragging.
/// With some mischief it also makes mistakes, pauses, gives up and presses random buttons.
/// </summary>
public sealed class RobotPlayer : Owner
{
    private static Random Chance => App.Current.Random;

    /// <summary>How often it does something silly, from 0 to 1.</summary>
    public float MischiefRate;
    /// <summary>The time between two touches, in seconds.</summary>
    public float MoveInterval = 0.25f;
    /// <summary>True to lift the finger after each cell in a tutorial.</summary>
    public bool IsHesitant;
    public int LevelsWon { get; private set; }

    /// <summary>For each popup, the number of taps since the last level began.</summary>
    private readonly Dictionary<Type, int> triesByPopup = [];
    private bool hasDuelled;

    public void Play()
    {
        Listen(GameManager.OnLevelStarted, _ => triesByPopup.Clear());
        Listen(GameManager.OnAfterEndGame, stats => { if (stats.passed) LevelsWon++; });
        Start(Playing());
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

    private Steps Playing()
    {
        while (true)
        {
            yield return Wait.Seconds(MoveInterval);
            if (ZimoSceneManager.Instance.SceneChangeInProgress) continue;
            hasDuelled |= ZimoClashMatch.Instance != null;
            if (App.Current.Input.FocusedTextBox != null) WriteName();
            var covers = App.Current.Root.All<Node>().Where(node => node is ScreenCover or LeaveCard).ToArray();
            if (covers.Length > 0)
                yield return Start(Tap(covers.SelectMany(cover => cover.All<BigButton>()).FirstOrDefault()));
            else if (FollowScreenTutorial() is { } taught)
                yield return Start(taught);
            else if (PopupManager.Instance.IsAnyPopupOpened())
                yield return Start(Answer(PopupManager.Instance.popupStack.Front));
            else if (ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect))
                yield return Start(Tap(App.Current.Root.Find<PlayLevelButtonUi>()));
            else if (App.Current.Root.Find<SceneGameZimodoku>() is { } blocks)
            {
                if (BlockPlayer.FindBestPlace(blocks.Board) is var (shape, row, column))
                    yield return Start(BlockPlayer.DragToPlace(blocks, shape, row, column));
            }
            else if (FollowTutorial() is { } step)
                yield return Start(step);
            else if (TileManager.boardReadyToPlay && Game.tileManager is { dragActive: false } board)
                yield return Start(Move(board));
        }
    }

    private static void WriteName()
    {
        App.Current.Input.Type("Robo");
        App.Current.Input.Press(Key.Enter);
        App.Current.Input.Release(Key.Enter);
    }

    /// <summary>
    /// True if an endless run should be ended. The robot makes no mistakes, so the run would go on forever.
    /// </summary>
    private static bool HasEnoughPoints => Game.endlessScore >= 100;
    private bool IsMischievous => Chance.NextSingle() < MischiefRate;

    /// <summary>Taps a button in the popup. If a tutorial hand is shown there, follows the hand.</summary>
    private Steps Answer(PopupBase? popup)
    {
        if (popup?.Find<TutorialHandHelper>() is not { IsVisible: true } hand) return Tap(ButtonOf(popup));
        return Drag(hand.ToScreenPosition(hand.startPos), hand.ToScreenPosition(hand.endPos));
    }

    private Node? ButtonOf(PopupBase? popup)
    {
        if (popup == null || popup.popuper.IsTransitioning) return null;
        var all = popup.All<ZimoButton>();
        ZimoButton[] buttons = [.. all.Where(b =>
            b is { IsVisible: true, IsEnabled: true } and ({ Scale: > .95f } or RewardPackage))];
        if (buttons.Length == 0) return popup.Find<TapAnywhere>();
        bool answers = buttons.Any(b => App.Current.Input.Reaches(b, b.Center));        // false during an animation
        int tried = triesByPopup.GetValueOrDefault(popup.GetType());
        if (answers) tried++;
        triesByPopup[popup.GetType()] = tried;
        if (HasEnoughPoints && popup is EndlessGamePausePopup or EndlessGameLevelEndScreenPopup or EndlessEventPopup)
            return Named("quit") ?? Named("close") ?? buttons[0];
        if (popup is ZimoClashEventPopup && hasDuelled) return Named("close");          // one duel is enough for a day
        if (popup is ZimodokuLevelFailedPopup) return Named("quit");                // one game is enough
        if (popup is PlayNextLevelPopup && !IsMischievous) return Named("continue");      // does not go to an event
        if (tried > 4 && tried % 2 == 0
            && (Named("close") ?? buttons.FirstOrDefault(b => b is QuietButton)) is { } away)
            return away;                                                            // the main button doesn't help
        if (IsMischievous || tried > 4) return buttons[Chance.Next(buttons.Length)];
        return buttons.OfType<BigButton>().FirstOrDefault(b => b.Tone == Tone.Warm)
            ?? buttons.FirstOrDefault(b => b is RewardPackage) ?? Named("close")
            ?? buttons.FirstOrDefault(b => b.IsDefault) ?? buttons[0];

        ZimoButton? Named(string name) => buttons.FirstOrDefault(button => button.Name == name);
    }

    private static Steps Tap(Node? node)
    {
        if (node is not { IsVisible: true }) yield break;
        App.Current.Input.Send(Phase.Press, node.Center);
        yield return Wait.Seconds(.05f);
        if (node.IsVisible) App.Current.Input.Send(Phase.Release, node.Center);
    }

    /// <summary>Does exactly what the tutorial hand shows. Returns null if no tutorial needs an answer.</summary>
    private Steps? FollowTutorial()
    {
        var root = App.Current.Root;
        if (Player.Tutorials.Showing is not { } lesson) return null;
        var spotlights = root.All<SpotlightImage>();
        var spotlight = spotlights.FirstOrDefault(image => image is { IsVisible: true, Touchable: true });
        if (spotlight != null) return spotlight.IsEnabled ? Tap(spotlight) : DoNothing();
        if (root.Find<TapAnywhere>() is { IsVisible: true } anywhere) return Tap(anywhere);
        if (root.Find<TutorialHandHelper>() is { IsVisible: true } hand)
            return Drag(hand.ToScreenPosition(hand.startPos),
                hand.ToScreenPosition(IsHesitant ? hand.startPos : hand.endPos));
        return lesson.IsBoardFree ? null : DoNothing();
    }

    /// <summary>Follows a tutorial over a popup or the map: types, taps or touches, whatever it asks for.</summary>
    private static Steps? FollowScreenTutorial()
    {
        var root = App.Current.Root;
        if (root.Find<ScreenTutorial>() is not { IsVisible: true } lesson) return null;
        var front = PopupManager.Instance.popupStack.Front;
        if (lesson.Up<PopupBase>() is { } home && home != front) return null;
        if (App.Current.Input.FocusedTextBox != null)
        {
            WriteName();
            return DoNothing();
        }
        if (lesson.Find<TapAnywhere>() is { IsVisible: true } anywhere) return Tap(anywhere);
        if (lesson.Find<TutorialHandHelper>() is not { IsVisible: true } hand)
            return Tap(lesson.Find<SpotlightImage>());
        return Drag(hand.ToScreenPosition(hand.startPos), hand.ToScreenPosition(hand.startPos));
    }

    private static Steps DoNothing() { yield break; }

    /// <summary>Makes one move: fills one run of a row, makes a mistake, or pauses.</summary>
    private Steps Move(TileManager board)
    {
        if (App.Current.Root.Find<BoardView>() is not { } view) yield break;
        if (HasEnoughPoints && Game.Mode.RefillsBoard)
        {
            App.Current.Input.Press(Key.Escape);
            App.Current.Input.Release(Key.Escape);
            yield break;
        }
        if (IsMischievous)
        {
            var cells = board.Cells.Where(cell => !cell.IsSolved()).ToArray();
            if (Chance.Next(6) == 0 || cells.Length == 0) App.Current.Input.Press(Key.Escape);
            else yield return Start(Drag(view, cells[Chance.Next(cells.Length)].TileIndex, null));
            App.Current.Input.Release(Key.Escape);
            yield break;
        }
        if (board.lockController.Active)                // a tap on the empty corner frees the other lines
        {
            yield return Start(Drag(view.ToScreen(new(4)), view.ToScreen(new(4))));
            yield break;
        }
        if (Game is { inputMode: InputMode.Cross, isInputModeLocked: false })
        {
            yield return Start(Tap(App.Current.Root.Find<CrossButtonHelper>()));
            yield break;
        }
        // Solves the border first, because a bee cannot escape over solved cells.
        bool hasBee = board.Bees.Exists(bee => !bee.IsGone);
        var runs = board.PairHolders.Where(strip => strip.IsRow || hasBee).SelectMany(strip => strip.TextPairs)
            .Where(run => run.GetNumber() > 0)
            .OrderBy(run => hasBee && !run.TileIndexes.TrueForAll(Util.IsBorderTile));
        // Drags only over the cells of the run that are neither solved nor covered.
        var openCells = runs.Select(run => run.TileIndexes.FindAll(IsOpen)).FirstOrDefault(cells => cells.Count > 0);
        if (openCells != null && Game.inputMode == InputMode.Fill)
            yield return Start(Drag(view, openCells[0], openCells[^1]));
        else if (board.Cells.FirstOrDefault(cell =>
            !cell.IsSolved() && !cell.ShouldBeFilled && cell.IsInteractableType()) is { } gap)
            yield return Start(Drag(view.CellToScreen(gap.TileIndex), view.CellToScreen(gap.TileIndex), crosses: true));

        bool IsOpen(Vector2Int cell) => !board[cell].IsSolved() && !board[cell].IsBlockerTileType();
    }

    private static Steps Drag(BoardView view, Vector2Int from, Vector2Int? to) =>
        Drag(view.CellToScreen(from), view.CellToScreen(to ?? from));

    private static Steps Drag(Vector2 a, Vector2 b, bool crosses = false)
    {
        var input = App.Current.Input;
        input.Send(Phase.Press, a, crosses);
        for (int i = 1; i <= 4 && a != b; i++)
        {
            yield return null;
            input.Send(Phase.Drag, Vector2.Lerp(a, b, i / 4f), crosses);
        }
        yield return null;
        input.Send(Phase.Release, b, crosses);
    }
}
