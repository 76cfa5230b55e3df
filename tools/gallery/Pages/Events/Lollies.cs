namespace Zimoweave.Gallery;

/// <summary>The event with ice lollies that last for some moves: in a level, and in its popups.</summary>
public sealed class Lollies : Page
{
    private static readonly DateTime thursday = new(2026, 4, 9, 12, 0, 0, DateTimeKind.Utc);

    private static ZodedeDariduriEventController Ices => EventsManager.Get<ZodedeDariduriEventController>();

    public Lollies()
    {
        Play("lollies in a level", host =>
        {
            At(host);
            var board = OpenLevel(host, LevelWith(LevelFeatures.None, from: 73));
            host.Run(2);
            var ices = board.EventObjects.OfType<IceCreamsOnBoard>().Single();
            foreach (bool onOne in (bool[])[false, false, false, true])
            {
                var cell = board.Cells.First(cell =>
                    !cell.IsSolved() && ices.HasScoopAt(cell.TileIndex) == onOne);
                board.playerInput.PressCell(cell.TileIndex, crosses: !cell.ShouldBeFilled);
                board.playerInput.Release();
                host.Run(1);
            }
        });
        Play("lollies level won", host =>
        {
            At(host);
            OpenLevel(host, LevelWith(LevelFeatures.None, from: 73));
            host.Run(2);
            WinLevel(host);
        });
        Play("lollies in a level, offline", host =>
        {
            At(host);
            Device.Instance.IsOnline = () => false;
            OpenLevel(host, LevelWith(LevelFeatures.None, from: 73));
            host.Run(2);
        });
        Play("lollies freezer, offline", host =>
        {
            At(host);
            Device.Instance.IsOnline = () => false;
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            PopupManager.Instance.ShowPopupNow(PopupType.ZodedeDariduri);
            host.Run(3);
        });
        PlayTutorial("lollies", TutorialType.ZodedeDariduri, steps: 3, host => At(host));
        PlayPopup("start", PopupType.ZodedeDariduriStart);
        PlayPopup("start, too late", PopupType.ZodedeDariduriStart, days: 5);
        PlayPopup("info", PopupType.ZodedeDariduriEventInfo);
        PlayPopup("freezer", PopupType.ZodedeDariduri, score: 40, seen: 20);
        PlayPopup("freezer at first", PopupType.ZodedeDariduri, score: 0, seen: 0);
        PlayPopup("freezer explains itself", PopupType.ZodedeDariduri, score: 0, seen: 0, isFirst: true);
        PlayPopup("freezer, a milestone is reached", PopupType.ZodedeDariduri, score: 60, seen: 40, seconds: 1.5f);
        PlayPopup("freezer, a milestone pays", PopupType.ZodedeDariduri, score: 60, seen: 40, seconds: 4.5f);
        PlayPopup("freezer closes", PopupType.ZodedeDariduri, score: 5, seen: 5, days: 5);
    }

    private static void At(HeadlessHost host, double days = 0)
    {
        Events.At(host, thursday.AddDays(days), level: 72);
        Ices.PlayerData.justActivated = Ices.infoPopupShowFirstTime = false;
    }

    private void PlayPopup(string name, PopupType type, int score = 40, int seen = 40, double days = 0,
        float seconds = 4, bool isFirst = false) =>
        Play("lollies " + name, host =>
        {
            At(host, days: -2);
            var data = Ices.PlayerData;
            data.iceCreamsCollected = score;
            data.iceCreamsCollectedBeforePopup = seen;
            data.currentMilestone = 1;
            if (score < 15) data.currentMilestone = 0;
            WebServiceController.Instance.Request(Ices.Leaderboard.UpdateLeaderboard());
            host.Run(.2f);
            host.App.Clock = () => thursday.AddDays(days);
            MapChecks.CheckForEvents();
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            Ices.infoPopupShowFirstTime = isFirst;
            PopupManager.Instance.ShowPopupNow(type);
            host.Run(seconds);
        });
}
