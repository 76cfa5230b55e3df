/*
 * Shows the lolly event in a level and in its popups, with progress either played or written into
 * the player's data. Begin starts the event and silences its first-time explanation. Level scenes
 * then open a level and press cells. PlayPopup starts two days early, stores the scores, moves the
 * clock on and opens the popup last.
 */
namespace Zimoweave.Gallery;

/// <summary>The event with ice lollies that last for some moves: in a level, and in its popups.</summary>
public sealed class Lollies : Page
{
    private static readonly DateTime thursday = new(2026, 4, 9, 12, 0, 0, DateTimeKind.Utc);

    private static ZodedeDariduriEventController Event => EventsManager.Get<ZodedeDariduriEventController>();

    public Lollies()
    {
        Play("lollies in a level", host =>
        {
            Begin(host);
            var board = OpenLevel(host, FindLevel(LevelFeatures.None, from: 73));
            host.Run(2);
            var iceCreams = board.EventObjects.OfType<IceCreamsOnBoard>().Single();
            // Solves three cells without an ice cream and then one with it. The cell is looked up
            // afresh in each round, because the board has changed since; First throws if no such
            // cell is left.
            foreach (bool onIceCream in (bool[])[false, false, false, true])
            {
                var cell = board.Cells.First(cell =>
                    !cell.IsSolved() && iceCreams.HasIceCreamAt(cell.TileIndex) == onIceCream);
                // Plays the correct move, a cross where the cell should stay empty, so the round
                // costs no mistake.
                board.playerInput.PressCell(cell.TileIndex, crosses: !cell.ShouldBeFilled);
                board.playerInput.MouseRelesed();
                host.Run(1);
            }
        });
        Play("lollies level won", host =>
        {
            Begin(host);
            OpenLevel(host, FindLevel(LevelFeatures.None, from: 73));
            host.Run(2);
            WinLevel(host);
        });
        Play("lollies in a level, offline", host =>
        {
            Begin(host);
            // Goes offline between the start of the event and the opening of the level, so that
            // the event is already running when the network is lost.
            Device.Instance.IsOnline = () => false;
            OpenLevel(host, FindLevel(LevelFeatures.None, from: 73));
            host.Run(2);
        });
        Play("lollies freezer, offline", host =>
        {
            Begin(host);
            Device.Instance.IsOnline = () => false;
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            PopupManager.Instance.ShowPopupNow(PopupType.ZodedeDariduri);
            host.Run(3);
        });
        PlayTutorial("lollies", TutorialType.ZodedeDariduri, steps: 3, host => Begin(host));
        PlayPopup("start", PopupType.ZodedeDariduriStart);
        PlayPopup("start, too late", PopupType.ZodedeDariduriStart, days: 5);
        PlayPopup("info", PopupType.ZodedeDariduriEventInfo);
        PlayPopup("freezer", PopupType.ZodedeDariduri, score: 40, scoreAtLastVisit: 20);
        PlayPopup("freezer at first", PopupType.ZodedeDariduri, score: 0, scoreAtLastVisit: 0);
        PlayPopup("freezer explains itself", PopupType.ZodedeDariduri, score: 0, scoreAtLastVisit: 0, isFirst: true);
        PlayPopup("freezer, a milestone is reached", PopupType.ZodedeDariduri, score: 60, scoreAtLastVisit: 40,
            seconds: 1.5f);
        PlayPopup("freezer, a milestone pays", PopupType.ZodedeDariduri, score: 60, scoreAtLastVisit: 40,
            seconds: 4.5f);
        PlayPopup("freezer closes", PopupType.ZodedeDariduri, score: 5, scoreAtLastVisit: 5, days: 5);
        PlayPopup("ranking of ten players", PopupType.ZodedeDariduri, players: 10);
    }

    private static void Begin(HeadlessHost host, double days = 0)
    {
        Events.BeginAt(host, thursday.AddDays(days), level: 72);
        // Clears both flags, so that the event neither counts as just started nor explains itself
        // in scenes that show something else.
        Event.PlayerData.justActivated = Event.infoPopupShowFirstTime = false;
    }

    private void PlayPopup(string name, PopupType type, int score = 40, int scoreAtLastVisit = 40, double days = 0,
        float seconds = 4, bool isFirst = false, int players = 5) =>
        Play("lollies " + name, host =>
        {
            // Starts on Tuesday, two days before the date the scene is counted from. With days 5
            // the clock later stands on the Tuesday after, a week from the start.
            Begin(host, days: -2);
            Event.EventData!.MaxPlayersInLeaderboard = players;
            var data = Event.PlayerData;
            data.iceCreamsCollected = score;
            // The difference to the score is what the popup can show as new: 60 against 40 gives
            // 20, while the default 40 against 40 gives nothing.
            data.iceCreamsCollectedBeforePopup = scoreAtLastVisit;
            data.currentMilestone = 1;
            // Keeps the milestone in step with the score: 0, 5 and others below 15 have not passed
            // the first one, while 40 and 60 have.
            if (score < 15) data.currentMilestone = 0;
            // Sent after the score is stored, and given .2 s before the clock moves on.
            WebServiceController.Instance.Request(Event.Leaderboard.UpdateLeaderboard());
            host.Run(.2f);
            host.App.Clock = () => thursday.AddDays(days);
            MapChecks.CheckForEvents();
            Event.EventData!.MaxPlayersInLeaderboard = players;  // the check has loaded the usual settings again
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            // Set only here, as Begin has cleared it and the popup is about to read it.
            Event.infoPopupShowFirstTime = isFirst;
            PopupManager.Instance.ShowPopupNow(type);
            host.Run(seconds);
        });
}
