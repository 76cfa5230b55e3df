namespace Zimoweave.Gallery;

/// <summary>Rush hour, from the first invitation to the pause after a round.</summary>
public sealed class RushHour : Page
{
    private static readonly DateTime friday = new(2026, 3, 27, 12, 0, 0, DateTimeKind.Utc);

    private static RushHourController Rush => EventsManager.RushHourController;

    public RushHour()
    {
        Play("rush hour begins", host => Show(host, PopupType.RushHourStart, 5));
        Play("rush hour explained", host => Show(host, PopupType.RushHourEventInfo, 4));
        Play("rush hour offered", host => Show(host, PopupType.RushHour, 2));
        Play("rush hour go", host =>
        {
            Show(host, PopupType.RushHour, 2);
            host.Tap(host.App.Root.Find<BigButton>("start")!);
            host.Run(.8f);
        });
        Play("rush hour layers fall", host => Round(host, 14, 3, 1.9f));
        Play("rush hour goes on", host => Round(host, 14, 3, 6));
        Play("rush hour high burgers", host => Round(host, 28, 9, 9));
        Play("rush hour won", host => Round(host, 31, 12, 9));
        Play("rush hour lost", host => Round(host, 31, 1, 9));
        Play("rush hour pause", host =>
        {
            Round(host, 31, 1, 3);
            PopupManager.Instance.CloseAllPopups();
            host.Run(1);
            Show(host, PopupType.RushHour, 3);
        });
        Play("rush hour is over", host =>
        {
            Show(host, PopupType.RushHour, 2);
            var later = friday.AddDays(4);
            host.App.Clock = () => later;
            host.Run(2);
        });
        Play("rush hour on the map", host =>
        {
            Events.Map(host, friday, 60);
            PopupManager.Instance.CloseAllPopups();
            Game.ClearMapInteractions();
            Rush.StartTournament();
            host.Run(2);
        });
        Play("rush hour beside a level", host => Show(host, PopupType.LevelPlay, 2));
        Play("rush hour beside a level, running", host => Round(host, 14, 3, 2, PopupType.LevelPlay));
        Play("rush hour beside a level, just begun", host =>
        {
            Show(host, PopupType.LevelPlay, 2);
            host.Tap(host.App.Root.Find<BigButton>("rush")!);
            host.Run(2);
        });
        Play("rush hour beside a level, over", host => Round(host, 31, 3, 2, PopupType.LevelPlay));
        Play("rush hour beside a level, the last over", host => Round(host, 6000, 3, 2, PopupType.LevelPlay));
        Play("rush hour beside a level, offline", host => Offline(host, PopupType.LevelPlay));
        Play("rush hour offline", host => Offline(host, PopupType.RushHour));
    }

    private static void Show(HeadlessHost host, PopupType popup, float seconds)
    {
        if (!Rush.isEventActive)
        {
            Events.At(host, friday);
            Player.LastPassedLevel = 60;
            Rush.Check();
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            Rush.HasNeverSeenRushHour = false;
        }
        Open(host, popup, seconds);
    }

    private static void Offline(HeadlessHost host, PopupType popup)
    {
        Show(host, PopupType.RushHourStart, 1);
        PopupManager.Instance.CloseAllPopups();
        host.Run(1);
        Device.Instance.IsOnline = () => false;
        Show(host, popup, 2);
    }

    /// <summary>Shows a round of rush hour, some minutes after it began and with some levels won.</summary>
    private static void Round(
        HeadlessHost host, float minutes, int wins, float seconds, PopupType popup = PopupType.RushHour)
    {
        Show(host, PopupType.RushHourStart, 1);
        PopupManager.Instance.CloseAllPopups();
        host.Run(1);
        Rush.StartTournament();
        for (int i = 0; i < wins; i++)
            GameManager.OnLevelOver.Raise(
                new LevelStats { passed = true, gridSize = 15, difficulty = i % 3 == 0 ? "hard" : "easy" });
        var later = friday.AddMinutes(minutes);
        host.App.Clock = () => later;
        Player.UpdateServerTime(later);
        Rush.Check();
        Open(host, popup, seconds);
    }
}
