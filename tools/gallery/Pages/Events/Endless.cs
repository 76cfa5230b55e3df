/*
 * Shows the endless event before, during and after a run. Begin starts it a day early, stores a
 * score if one is given, and then sets the clock to the day of the pictures. Scenes on a board
 * call StartRun and wait until the board is ready; EndRun skips the play and reports a score
 * itself. Scenes about the end move the clock a week on and have the event checked, so that the
 * popup finds it over.
 */
namespace Zimoweave.Gallery;

/// <summary>The event that is played on endless boards.</summary>
public sealed class Endless : Page
{
    private static readonly DateTime wednesday = new(2026, 3, 18, 12, 0, 0, DateTimeKind.Utc);
    private static EndlessEventController Event => EventsManager.Get<EndlessEventController>();

    public Endless()
    {
        Play("endless begins", host => { Begin(host); Open(host, PopupType.EndlessEventStart, 2); });
        Play("endless first tickets", host => { Begin(host); Open(host, PopupType.EndlessEvent, 5); });
        Play("endless board", host => { Begin(host, 120); OpenEvent(host); });
        Play("endless leader", host => { Begin(host, 900); OpenEvent(host); });
        Play("endless is over", host =>
        {
            Begin(host, 130);
            host.App.Clock = () => wednesday.AddDays(7);
            MapChecks.CheckForEvents();
            Open(host, PopupType.EndlessEvent, 7);
        });
        // Both scenes share the same setup; the first stops before the prize is taken, the second
        // taps on and waits for the result.
        foreach (bool isTaken in new[] { false, true })
            Play("endless prize" + (isTaken ? " is taken" : ""), host =>
            {
                Begin(host, 9000);
                host.App.Clock = () => wednesday.AddDays(7);
                MapChecks.CheckForEvents();
                Open(host, PopupType.EndlessEvent, 5);
                if (!isTaken) return;
                host.Tap(host.App.Root.Find<EndlessEventPopup>()!.Find<BigButton>("way on")!);
                host.Run(4);
            });
        Play("endless on the map", host => Events.OpenMap(host, wednesday, level: 72));
        Play("endless last life", host =>
        {
            Begin(host, 40);
            // The run starts only when the player has a leaderboard, whose id is empty until then.
            host.RunUntil(() => Event.PlayerData.leaderboardId != "", 5);
            Event.StartRun();
            host.RunUntil(() => TileManager.boardReadyToPlay);
            host.Run(1);
            // Solves a corner of the board: the cell 4, 7 is included, as its sum is 11, but 4, 8
            // is not. The array is a copy, so solving cannot disturb the loop. The cell 3, 3,
            // where the life is lost, lies outside.
            foreach (var cell in Game.tileManager!.Cells.ToArray())
                if (cell.TileIndex.x > 3 && cell.TileIndex.x + cell.TileIndex.y < 12) cell.SolveDefaultState();
            host.Run(2);
            Game.LoseLife(new(3, 3));
            host.Run(5);
        });
        Play("endless pause", host =>
        {
            Begin(host, 40);
            Event.StartRun();
            host.RunUntil(() => TileManager.boardReadyToPlay);
            host.Run(1);
            Open(host, PopupType.EndlessGamePause, 2);
        });
        Play("endless offline", host =>
        {
            Begin(host, 120);
            Device.Instance.IsOnline = () => false;
            Open(host, PopupType.EndlessEvent, 2);
        });
        Play("endless sea closes", host => EndRun(host, 120, 300, .35f));
        Play("endless run over", host => EndRun(host, 120, 300, 5));
        Play("endless record", host => EndRun(host, 470, 300, 3.1f));
        Play("endless no line", host => EndRun(host, 0, 300, 4));
        Play("endless buys tickets", host =>
        {
            EndRun(host, 0, 300, 4, tickets: 0);
            host.Tap(host.App.Root.Find<BigButton>("play")!);
            host.Run(1);
        });
        Play("endless ends while one buys", host =>
        {
            EndRun(host, 0, 300, 4, tickets: 0);
            host.Tap(host.App.Root.Find<BigButton>("play")!);
            host.Run(1);
            // The time runs out while the purchase is open, and the next second lets the event
            // respond.
            host.App.Clock = () => wednesday.AddDays(7);
            host.Run(1);
        });
        Play("endless after a run", host =>
        {
            Begin(host, 40);
            OpenEvent(host);
            PopupManager.Instance.CloseAllPopups();
            host.Run(1);
            // Raises the score from 40 to 270 while the popup is closed, so that it opens on a
            // changed standing.
            Event.PlayerData.CheckUpdateScore(270);
            Open(host, PopupType.EndlessEvent, 2.1f);
        });
    }

    /// <summary>
    /// The scene depends on score against best: 120 stays below 300, while 470 beats it and makes a
    /// record.
    /// </summary>
    private static void EndRun(HeadlessHost host, int score, int best, float seconds, int tickets = 3)
    {
        Begin(host, best);
        host.RunUntil(() => Event.PlayerData.leaderboardId != "", 5);
        // One more than the scene asks for, so that with tickets 0 the player still has one to
        // start the run.
        Player.Currencies.Set(Consumable.Ticket, tickets + 1);
        Event.StartRun();
        host.RunUntil(() => TileManager.boardReadyToPlay);
        // The assignment is also the argument, so the stored score and the raised one are the
        // same.
        NonstopLevelSceneHandler.OnScored.Raise(Game.endlessScore = score);
        Open(host, PopupType.EndlessGameLevelEndScreen, seconds);
    }

    private static void Begin(HeadlessHost host, int score = 0)
    {
        Events.BeginAt(host, wednesday.AddDays(-1), level: 72);
        // The score and its tickets are given on the first day, before the clock moves; without a
        // score neither step is taken.
        if (score > 0)
        {
            Event.GiveDueTickets();
            Event.PlayerData.CheckUpdateScore(score);
        }
        host.App.Clock = () => wednesday;
        // Requested after the score is stored, so that the ranking can include it.
        WebServiceController.Instance.Request(Event.Leaderboard.UpdateLeaderboard());
        host.Run(.2f);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
    }

    private static void OpenEvent(HeadlessHost host)
    {
        // Hands out the due tickets before the popup opens, unlike the scene of the first tickets,
        // which opens it without this step.
        Event.GiveDueTickets();
        Open(host, PopupType.EndlessEvent, 5);
    }
}
