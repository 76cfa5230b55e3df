namespace Zimoweave.Gallery;

/// <summary>The event with melting ice cream cones: in a level, and in its popups.</summary>
public sealed class Cones : Page
{
    private static readonly DateTime thursday = new(2026, 3, 12, 12, 0, 0, DateTimeKind.Utc);

    private static ZodedeDariduriReworkTileController OnBoard =>
        Game.tileManager!.EventObjects.OfType<ZodedeDariduriReworkTileController>().Single();

    public Cones()
    {
        Play("cones on the map", host => Events.Map(host, thursday, level: 72));
        Play("cones begin", host =>
        {
            Open(host);
            host.Run(.4f);
        });
        Play("cones in a level", host =>
        {
            Open(host);
            host.Run(2);
            Take(host, onCone: false);
            host.Run(1);
        });
        Play("cones one is taken", host =>
        {
            Open(host);
            host.Run(2);
            Take(host, onCone: false);
            Take(host, onCone: true);
            host.Run(.2f);
        });
        Play("cones in a level, online again", host =>
        {
            Open(host);
            Device.Instance.IsOnline = () => false;
            OpenLevel(host, LevelWith(LevelFeatures.None));
            host.Run(2);
            Device.Instance.IsOnline = () => true;
            Take(host, onCone: false);
            Take(host, onCone: true);
            host.Run(1);
        });
        Play("cones taken, the others melt", host =>
        {
            Open(host);
            host.Run(2);
            for (int i = 0; i < 4; i++) Take(host, onCone: i % 2 == 1);
            Take(host, onCone: false);
            host.Run(1);
            Take(host, onCone: true);
            host.Run(1);
        });
        foreach (var with in Events.Neighbours)
            Play($"cones beside {with}", host =>
            {
                Open(host, with);
                host.Run(2);
                Take(host, onCone: true);
                host.Run(1.5f);
            });
        AtStake("", PopupType.GamePause, seconds: 1);
        AtStake(", all lives lost", PopupType.LevelFailed, seconds: 4, new LevelFailedParam(null, null));
        Play("cones level won", host =>
        {
            Open(host);
            host.Run(2);
            EventsManager.Get<ZodedeDariduriReworkController>().PlayerData.WinStreak = 3;
            for (int i = 0; i < 4; i++) Take(host, onCone: true);
            WinLevel(host);
        });
        PlayTutorial("cones", TutorialType.ZodedeDariduriRework, steps: 4, host =>
            Events.At(host, thursday, level: 72));
        PlayPopup("start", PopupType.ZodedeDariduriReworkStart);
        PlayPopup("info", PopupType.ZodedeDariduriReworkInfo);
        PlayPopup("parlour", PopupType.ZodedeDariduriRework);
        PlayPopup("parlour at first", PopupType.ZodedeDariduriRework, streak: 0, score: 0);
        PlayPopup("parlour closes", PopupType.ZodedeDariduriRework, score: 1, days: 5);
        PlayPopup("parlour closes with a prize", PopupType.ZodedeDariduriRework, score: 2000, days: 5);
    }

    private void PlayPopup(string name, PopupType type, int streak = 3, int score = 180, double days = 0) =>
        Play("cones " + name, host =>
        {
            Events.At(host, thursday.AddDays(-2), level: 72);
            var data = EventsManager.Get<ZodedeDariduriReworkController>().PlayerData;
            data.WinStreak = streak;
            data.Score = score;
            var board = EventsManager.Get<ZodedeDariduriReworkController>().Leaderboard;
            WebServiceController.Instance.Request(board.UpdateLeaderboard());
            host.Run(.2f);
            host.App.Clock = () => thursday.AddDays(days);
            MapChecks.CheckForEvents();
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            PopupManager.Instance.ShowPopupNow(type);
            host.Run(5);
        });

    private void AtStake(string when, PopupType popup, float seconds, object? param = null) =>
        Play("cones at stake" + when, host =>
        {
            Open(host);
            host.Run(2);
            EventsManager.Get<ZodedeDariduriReworkController>().PlayerData.WinStreak = 3;
            Take(host, onCone: true);
            host.Run(1);
            PopupManager.Instance.ShowPopupNow(popup, param);
            host.Run(seconds);
        });

    private static void Open(HeadlessHost host, LevelFeatures with = LevelFeatures.None) =>
        Events.Level(host, thursday, with);

    private static void Take(HeadlessHost host, bool onCone)
    {
        var board = Game.tileManager!;
        var cell = board.Cells.OrderByDescending(cell => cell.ShouldBeFilled)
            .First(cell => !cell.IsSolved() && OnBoard.HasConeAt(cell.TileIndex) == onCone);
        board.playerInput.PressCell(cell.TileIndex, !cell.ShouldBeFilled);
        board.playerInput.Release();
        host.Run(.3f);
    }
}
