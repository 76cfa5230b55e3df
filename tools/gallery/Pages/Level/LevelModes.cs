/*
 * Pictures layered, endless and timed levels and the popups around them. OpenNonStop and OpenTimed
 * start their mode and wait until the board is ready; SolveLines and SolveBoard then change cells
 * directly through Game.tileManager instead of dragging over them. The times passed to host.Run
 * choose the moment shown, such as the countdown, the lines leaving or the reward.
 */
namespace Zimoweave.Gallery;

/// <summary>Levels with several layers, levels against the clock, and endless levels.</summary>
public sealed class LevelModes : Page
{
    public LevelModes()
    {
        Play("layers popup", host =>
        {
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            // One below the layered level, so that this level is the next to play when the popup
            // opens.
            Player.Levels.currentLevel = LayeredLevel - 1;
            PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
            host.Run(1.5f);
        });
        Play("layers at first", host => { ShowLevel(LayeredLevel); host.Run(.3f); });
        Play("layers pass by", host => { ShowLevel(LayeredLevel); host.Run(.8f); });
        Play("layers", host => { OpenLevel(host, LayeredLevel); host.Run(1); });
        Play("layers slide away", host =>
        {
            ShowLevel(LayeredLevel);
            SolveBoard(host);
            // Waits for a position rather than a time: the slides must exist and have moved more
            // than 200 to the left.
            host.RunUntil(() => host.App.Root.Find<LayerSlides>() is { Translation.X: < -200 });
        });
        Play("layers second", host => { ShowLevel(LayeredLevel); SolveBoard(host); host.Run(5); });

        Play("bee in its bed", host => { OpenLevel(host, FindLevel(LevelFeatures.Bee)); host.Run(1); });
        Play("nonstop", host => OpenNonStop(host, 2));
        Play("nonstop lines leave", host => { OpenNonStop(host, 1); SolveLines(); host.Run(.28f); });
        Play("nonstop late", host => { OpenNonStop(host, 2); SolveLines(); host.Run(25); });
        ShowPopup("nonstop pause", PopupType.EndlessGamePause);
        ShowPopup("timed popup", PopupType.TimedLevelPlay);
        ShowPopup("timed lost", PopupType.TimedLevelQuit, new TimedLevelQuitParam(timeIsUp: true));
        Play("timed last heart", host =>
        {
            OpenTimed(host);
            host.Run(5);
            PopupManager.Instance.ShowPopupNow(PopupType.LevelFailed, new LevelFailedParam(null, null, true));
            host.Run(1.5f);
        });
        Play("timed begins", host => { OpenTimed(host); host.Run(.7f); });
        Play("timed countdown", host => { OpenTimed(host); host.Run(1.7f); });
        Play("timed", host => { OpenTimed(host); host.Run(24); });
        Play("timed won", host => { OpenTimed(host); host.Run(8); SolveBoard(host); host.Run(2.3f); });
        Play("timed box", host => { OpenTimed(host); host.Run(8); SolveBoard(host); host.Run(6); });
        Play("timed next", host =>
        {
            OpenTimed(host);
            SolveBoard(host);
            host.Run(6);
            // The reward that has come up after the win is closed here, and the 4 that follow show
            // what comes after it.
            PopupManager.Instance.ClosePopupByType(PopupType.Reward);
            host.Run(4);
        });
    }

    /// <summary>The first level with several boards. Its number changes with the campaign.</summary>
    private static int LayeredLevel => Enumerable.Range(1, Game.maxLevel).First(level =>
    {
        // Each use of the property searches again from level 1, setting up one model after another
        // until one is multilayered. First throws if there is none up to Game.maxLevel.
        var model = new LevelModel();
        model.Setup(TextAsset.Load(Game.GetRegularLevelPath(level) + level)!, GameMode.Regular);
        return model.levelType == LevelType.Multilayered;
    });

    private static void OpenNonStop(HeadlessHost host, float seconds)
    {
        Game.StartEndlessLevel();
        host.RunUntil(() => TileManager.boardReadyToPlay);
        host.Run(seconds);
    }

    private static void SolveLines()
    {
        var board = Game.tileManager!;
        // Rows 2 and 7 and column 4 are solved, since x is the row and y the column. The cells
        // change between the start and the release of a drag, so the release is handled with all
        // of them solved.
        board.OnDragStart();
        foreach (var cell in board.Cells.Where(cell => cell.TileIndex.x is 2 or 7 || cell.TileIndex.y == 4).ToArray())
            cell.SolveDefaultState();
        board.playerInput.MouseRelesed();
    }

    private static void OpenTimed(HeadlessHost host)
    {
        Player.TimedLevels.lastLevelPlayed = 1;
        Player.Settings.seenTimeLimitedBoosterInfo = true;
        Game.LoadTimedLevelModel();
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        host.RunUntil(() => TileManager.boardReadyToPlay);
    }

    private static void SolveBoard(HeadlessHost host)
    {
        // Callers that come straight from ShowLevel have not waited for the board yet.
        host.RunUntil(() => TileManager.boardReadyToPlay);
        foreach (var cell in Game.tileManager!.Cells.ToArray()) cell.SolveDefaultState();
        // Cells solved directly bypass the player's input, so the end of the game is checked by an
        // explicit call.
        Game.CheckForEndgame();
    }
}
