/*
 * Opens the real dice game on the map with player data written by hand. Open sets up the map,
 * fills in score, tile, dice, lap and banked points, and shows the game unless the scene has
 * something to do first, such as losing a level or going offline. OpenAfterEnd uses that same gap
 * to move the clock past the end.
 */
namespace Zimoweave.Gallery;

/// <summary>The dice game and its rivals, as players see them.</summary>
public sealed class DiceGame : Page
{
    /// <summary>The third day of the event.</summary>
    private static readonly DateTime tuesday = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    private static VedarudoController Dice => EventsManager.VedarudoController;

    public DiceGame()
    {
        PlayPopup("dice game begins", PopupType.VedarudoStart, 2.2f);
        PlayPopup("dice game explained", PopupType.VedarudoInfo, 4);
        Play("dice game", host => Open(host));
        // The same throw, stopped at three moments; two dice are set so that there is one to
        // throw.
        foreach (float seconds in new[] { .8f, 2.6f, 4f })
            Play($"dice game throw {seconds:0.0}", host =>
            {
                Open(host, 9, 2, 2);
                host.Tap(host.App.Root.Find<BigButton>("throw")!);
                host.Run(seconds);
            });
        Play("dice game without dice", host => Open(host, 12, 7, 0, banked: 5));
        Play("dice game with a film", host =>
        {
            AdsController.Instance.Init();
            Open(host, 12, 7, 2, banked: 5);
        });
        Play("dice game on the last day", host => Open(host, 12, 7, 2, lap: 3, banked: 5, hours: 12));
        Play("dice game to the bank", host =>
        {
            Open(host, 12, 7, 2, banked: 5);
            host.Tap(host.App.Root.Find<BigButton>("bank")!);
            host.Run(1.5f);
        });
        Play("dice game after a lost level", host =>
        {
            // The game stays closed here, so that the lost level is counted before it opens and
            // can show the result.
            Open(host, 31, 12, 4, lap: 2, banked: 5, opens: false);
            EndLevel(passed: false);
            Dice.Open();
            host.Run(1.9f);
        });
        Play("dice game before a level", host =>
        {
            Open(host, 12, 7, 2, opens: false);
            Open(host, PopupType.LevelPlay, 2);
        });
        Play("dice game after a won level", host =>
        {
            Open(host, 12, 7, 2, opens: false);
            // Marks each tutorial type as completed before the level opens, so that none is left
            // to start over it.
            Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
            OpenLevel(host, 61);
            WinLevel(host);
        });
        Play("dice game without a prize", host => OpenAfterEnd(host, banked: 0));
        Play("dice game won", host => OpenAfterEnd(host, banked: 400));
        Play("dice game offline", host =>
        {
            Open(host, opens: false);
            Device.Instance.IsOnline = () => false;
            Dice.Open();
            host.Run(2);
        });
    }

    private void PlayPopup(string name, PopupType popup, float seconds) => Play(name, host =>
    {
        OpenMap(host);
        Open(host, popup, seconds);
    });

    private static void OpenMap(HeadlessHost host, double hours = 0)
    {
        // Makes the player look sixty days old and done with the game's tutorial; both are set
        // before the map opens.
        Player.Settings.installTimestamp = tuesday.AddDays(-60).Ticks;
        Player.Tutorials.AddFinishedTutorialType(TutorialType.Vedarudo);
        Events.OpenMap(host, tuesday.AddHours(hours), 60);
    }

    private static void Open(HeadlessHost host, int points = 0, int tile = 0, int dice = 3, int lap = 1, int banked = 0,
        double hours = 0, bool opens = true)
    {
        OpenMap(host, hours);
        // The values go in after the map has started the event and before the game opens and reads
        // them.
        var data = Dice.PlayerData;
        data.CurrentScore = points;
        data.CurrentTileIndex = tile;
        data.DiceRolls = dice;
        data.LapCount = lap;
        data.SubmittedScore = banked;
        if (opens) Dice.Open();
        host.Run(3);
    }

    /// <summary>
    /// Stores the banked points while the event runs, then moves the clock on three days. UpdateRun
    /// must come before Open, so that the controller has taken in the new time. Only the banked
    /// points differ between the scenes with and without a prize.
    /// </summary>
    private static void OpenAfterEnd(HeadlessHost host, int banked)
    {
        Open(host, banked: banked, opens: false);
        host.App.Clock = () => tuesday.AddDays(3);
        Dice.UpdateRun();
        Dice.Open();
        host.Run(3);
    }
}
