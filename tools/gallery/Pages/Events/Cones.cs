/*
 * Puts the event into a level or a popup and stops at a chosen moment. Level scenes go through
 * Open and then SolveCell, which presses real cells, on a cone or beside one, so that the event
 * reacts as it does in play. Popup scenes write streak and score straight into the player data,
 * fetch the ranking and then move the clock, which decides whether the event is running or
 * closing.
 */
namespace Zimoweave.Gallery;

/// <summary>The event with melting ice cream cones: in a level, and in its popups.</summary>
public sealed class Cones : Page
{
    private static readonly DateTime thursday = new(2026, 3, 12, 12, 0, 0, DateTimeKind.Utc);

    private static ZodedeDariduriReworkController Event => EventsManager.Get<ZodedeDariduriReworkController>();
    /// <summary>
    /// Searches the current board at each use. Single throws unless exactly one such controller is
    /// there, so a level must be open first.
    /// </summary>
    private static ZodedeDariduriReworkTileController ConesOnBoard =>
        Game.tileManager!.EventObjects.OfType<ZodedeDariduriReworkTileController>().Single();

    public Cones()
    {
        Play("cones on the map", host => Events.OpenMap(host, thursday, level: 72));
        Play("cones begin", host =>
        {
            Open(host);
            host.Run(.4f);
        });
        Play("cones in a level", host =>
        {
            Open(host);
            host.Run(2);
            SolveCell(host, onCone: false);
            host.Run(1);
        });
        Play("cones one is taken", host =>
        {
            Open(host);
            host.Run(2);
            SolveCell(host, onCone: false);
            SolveCell(host, onCone: true);
            host.Run(.2f);
        });
        Play("cones in a level, online again", host =>
        {
            Open(host);
            Device.Instance.IsOnline = () => false;
            // This level is loaded while the device is offline; the connection returns only after
            // two seconds, before the first cell is solved.
            OpenLevel(host, FindLevel(LevelFeatures.None));
            host.Run(2);
            Device.Instance.IsOnline = () => true;
            SolveCell(host, onCone: false);
            SolveCell(host, onCone: true);
            host.Run(1);
        });
        Play("cones taken, the others melt", host =>
        {
            Open(host);
            host.Run(2);
            // The remainder alternates the targets: beside a cone, on one, beside, on one.
            for (int i = 0; i < 4; i++) SolveCell(host, onCone: i % 2 == 1);
            SolveCell(host, onCone: false);
            host.Run(1);
            SolveCell(host, onCone: true);
            host.Run(1);
        });
        foreach (var obstacle in Events.ObstaclesBesideEvents)
            Play($"cones beside {obstacle}", host =>
            {
                Open(host, obstacle);
                host.Run(2);
                SolveCell(host, onCone: true);
                host.Run(1.5f);
            });
        PlayAtStake("", PopupType.GamePause, seconds: 1);
        PlayAtStake(", all lives lost", PopupType.LevelFailed, seconds: 4, new LevelFailedParam(null, null));
        Play("cones level won", host =>
        {
            Open(host);
            host.Run(2);
            Event.PlayerData.WinStreak = 3;
            // Needs four unsolved cone cells, as SolveCell throws when it finds no match.
            for (int i = 0; i < 4; i++) SolveCell(host, onCone: true);
            WinLevel(host);
        });
        PlayTutorial("cones", TutorialType.ZodedeDariduriRework, steps: 4, host =>
            Events.BeginAt(host, thursday, level: 72));
        PlayPopup("start", PopupType.ZodedeDariduriReworkStart);
        PlayPopup("info", PopupType.ZodedeDariduriReworkInfo);
        PlayPopup("parlour", PopupType.ZodedeDariduriRework);
        PlayPopup("parlour at first", PopupType.ZodedeDariduriRework, streak: 0, score: 0);
        PlayPopup("parlour closes", PopupType.ZodedeDariduriRework, score: 1, days: 5);
        PlayPopup("parlour closes with a prize", PopupType.ZodedeDariduriRework, score: 2000, days: 5);
        PlayPopup("ranking of ten players", PopupType.ZodedeDariduriRework, players: 10);
        PlayPopup("ranking of ten players closes", PopupType.ZodedeDariduriRework, score: 2000, days: 5, players: 10);
    }

    private void PlayPopup(string name, PopupType type, int streak = 3, int score = 180, double days = 0,
        int players = 5) =>
        Play("cones " + name, host =>
        {
            // The event starts two days before the date of the picture, so that score and streak
            // are stored while it runs. With days 5 the clock then jumps to a week after the
            // start.
            Events.BeginAt(host, thursday.AddDays(-2), level: 72);
            // Set before the ranking is requested, so that the request already works with this
            // number of players.
            Event.EventData!.MaxPlayersInLeaderboard = players;
            Event.PlayerData.WinStreak = streak;
            Event.PlayerData.Score = score;
            WebServiceController.Instance.Request(Event.Leaderboard.UpdateLeaderboard());
            host.Run(.2f);
            host.App.Clock = () => thursday.AddDays(days);
            MapChecks.CheckForEvents();
            Event.EventData!.MaxPlayersInLeaderboard = players;  // the check has loaded the usual settings again
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            PopupManager.Instance.ShowPopupNow(type);
            host.Run(5);
        });

    /// <summary>
    /// Solves one cone cell with a streak of 3 behind it, so that there is something to lose when
    /// the popup appears over the level.
    /// </summary>
    private void PlayAtStake(string nameEnd, PopupType popup, float seconds, object? param = null) =>
        Play("cones at stake" + nameEnd, host =>
        {
            Open(host);
            host.Run(2);
            Event.PlayerData.WinStreak = 3;
            SolveCell(host, onCone: true);
            host.Run(1);
            PopupManager.Instance.ShowPopupNow(popup, param);
            host.Run(seconds);
        });

    private static void Open(HeadlessHost host, LevelFeatures obstacle = LevelFeatures.None) =>
        Events.OpenEventLevel(host, thursday, obstacle);

    /// <summary>
    /// True sorts before false, so cells to be filled are tried first, and cells to be left empty
    /// only when no filled one fits. Throws if no unsolved cell matches onCone.
    /// </summary>
    private static void SolveCell(HeadlessHost host, bool onCone)
    {
        var board = Game.tileManager!;
        var cell = board.Cells.OrderByDescending(cell => cell.ShouldBeFilled)
            .First(cell => !cell.IsSolved() && ConesOnBoard.HasConeAt(cell.TileIndex) == onCone);
        // The second argument is true for a cell that must stay empty, so the press gives the
        // right answer for either kind.
        board.playerInput.PressCell(cell.TileIndex, !cell.ShouldBeFilled);
        // Ends the press, so that the next call begins a new one.
        board.playerInput.MouseRelesed();
        host.Run(.3f);
    }
}
