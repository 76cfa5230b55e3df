/*
 * Plays scenes of levels with layers, endless levels and timed levels in a headless host, each
 * stopped at a chosen moment. Open, NonStop and Timed start a level, Rest opens one and waits
 * until its board is ready, and NextLayer or SolveLines then play a part of it. The state lies in
 * singletons such as GameManager, so a helper that starts a level has to run before one that
 * solves cells.
 */
namespace Zimoweave.Gallery;

/// <summary>Levels of several layers, against the clock, and without an end.</summary>
public sealed class Modes : Page
{
    public Modes()
    {
        Play("layers popup", host =>
        {
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            // Set by hand because no level is opened here; 316 is the index that Open derives from
            // 317, so the popup fits the scenes of layers below.
            GameManager.Instance.playerInfo.Levels.currentLevel = 316;
            PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
            host.Run(1.5f);
        });
        Play("layers at first", host => Open(host, 317, .3f));
        Play("layers pass by", host => Open(host, 317, .8f));
        Play("layers", host => Rest(host, 317));
        Play("layers slide away", host =>
        {
            // Open gets no time of its own, as NextLayer waits for the board itself.
            Open(host, 317, 0);
            NextLayer(host);
            host.Run(MultilayerComponent.PictureTime + .35f);
        });
        Play("layers second", host => { Open(host, 317, 0); NextLayer(host); host.Run(5); });

        Play("bee in its bed", host => Rest(host, 343));
        Play("nonstop", host => NonStop(host, 2));
        Play("nonstop lines leave", host => { NonStop(host, 1); SolveLines(host); host.Run(.28f); });
        Play("nonstop late", host => { NonStop(host, 2); SolveLines(host); host.Run(25); });
        Popup("nonstop pause", PopupType.EndlessGamePause, null);
        Popup("nonstop over", PopupType.EndlessGameLevelEndScreen, null);
        Popup("timed popup", PopupType.TimedLevelPlay, null);
        Popup("timed lost", PopupType.TimedLevelQuit, new TimedLevelQuitParam(timeIsUp: true));
        Play("timed begins", host => { Timed(host); host.Run(.7f); });
        Play("timed countdown", host => { Timed(host); host.Run(1.7f); });
        Play("timed", host => { Timed(host); host.Run(24); });
        Play("timed won", host => { Timed(host); host.Run(8); NextLayer(host); host.Run(2.3f); });
        Play("timed box", host => { Timed(host); host.Run(8); NextLayer(host); host.Run(6); });
        Play("timed next", host =>
        {
            Timed(host);
            NextLayer(host);
            host.Run(6);
            // The popup is closed after the same 6 seconds that "timed box" waits, and the last 4
            // seconds show what follows.
            PopupManager.Instance.ClosePopupByType(PopupType.Reward);
            host.Run(4);
        });
    }

    private void Popup(string name, PopupType type, object? param) => Play(name, host =>
    {
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        PopupManager.Instance.ShowPopupNow(type, param);
        host.Run(1.5f);
    });

    private static void NonStop(HeadlessHost host, float after)
    {
        GameManager.Instance.StartEndlessLevel();
        host.RunUntil(() => TileManager.boardReadyToPlay);
        host.Run(after);
    }

    private static void SolveLines(HeadlessHost host)
    {
        var board = GameManager.Instance.tileManager!;
        // The cells are solved between the start of a drag and its release, as if they belonged to
        // one move of the player.
        board.OnDragStart();
        // Takes columns 2 and 7 and row 4. ToArray completes the selection before the first cell
        // is solved, so solving can change Cells without upsetting the loop.
        foreach (var cell in board.Cells.Where(cell => cell.TileIndex.x is 2 or 7 || cell.TileIndex.y == 4).ToArray())
            cell.SolveDefaultState();
        board.playerInput.Release();
    }

    private static void Timed(HeadlessHost host)
    {
        GameManager.Instance.playerInfo.TimedLevels.lastLevelPlayed = 1;
        GameManager.Instance.LoadTimedLevelModel();
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        host.RunUntil(() => TileManager.boardReadyToPlay);
    }

    private static void Open(HeadlessHost host, int level, float after)
    {
        // Scenes name a level one higher than the index used here: 317 is stored and started as
        // 316.
        GameManager.Instance.playerInfo.Levels.currentLevel = level - 1;
        GameManager.Instance.StartLevel(level - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        host.Run(after);
    }

    private static void Rest(HeadlessHost host, int level)
    {
        Open(host, level, 0);
        host.RunUntil(() => TileManager.boardReadyToPlay);
        host.Run(1);
    }

    private static void NextLayer(HeadlessHost host)
    {
        host.RunUntil(() => TileManager.boardReadyToPlay);
        // Solves a copy of the whole list without any drag, so the check for the end is called by
        // hand afterwards.
        foreach (var cell in GameManager.Instance.tileManager!.Cells.ToArray()) cell.SolveDefaultState();
        GameManager.Instance.CheckForEndgame();
    }
}
