/*
 * Stages the rush hour event for the gallery: its popups, rounds, end and offline state. OpenPopup
 * sets the event up when it is not active and otherwise only opens a popup, so scenes can call it
 * again without losing a running round. OpenRound and OpenOffline rely on this: they open the
 * start popup first, close it, change the state and then show the popup that is wanted. The shared
 * state lives in the controller, the player and the host's clock.
 */
namespace Zimoweave.Gallery;

/// <summary>Rush hour, from the first invitation to the pause after a round.</summary>
public sealed class RushHour : Page
{
    private static readonly DateTime friday = new(2026, 3, 27, 12, 0, 0, DateTimeKind.Utc);

    private static RushHourController Rush => EventsManager.RushHourController;

    public RushHour()
    {
        Play("rush hour begins", host => OpenPopup(host, PopupType.RushHourStart, 5));
        Play("rush hour explained", host => OpenPopup(host, PopupType.RushHourEventInfo, 4));
        Play("rush hour offered", host => OpenPopup(host, PopupType.RushHour, 2));
        Play("rush hour go", host =>
        {
            OpenPopup(host, PopupType.RushHour, 2);
            host.Tap(host.App.Root.Find<BigButton>("start")!);
            host.Run(.8f);
        });
        // The same round as the next scene, caught after 1.9 seconds instead of 6.
        Play("rush hour layers fall", host => OpenRound(host, 14, 3, 1.9f));
        Play("rush hour goes on", host => OpenRound(host, 14, 3, 6));
        Play("rush hour high burgers", host => OpenRound(host, 28, 9, 9));
        Play("rush hour won", host => OpenRound(host, 31, 12, 9));
        Play("rush hour lost", host => OpenRound(host, 31, 1, 9));
        Play("rush hour pause", host =>
        {
            OpenRound(host, 31, 1, 3);
            PopupManager.Instance.CloseAllPopups();
            host.Run(1);
            OpenPopup(host, PopupType.RushHour, 3);
        });
        // Time runs out under the open popup: the clock moves four days on and the scene itself
        // makes no call to update the run.
        Play("rush hour is over", host =>
        {
            OpenPopup(host, PopupType.RushHour, 2);
            var later = friday.AddDays(4);
            host.App.Clock = () => later;
            host.Run(2);
        });
        Play("rush hour on the map", host =>
        {
            Events.OpenMap(host, friday, 60);
            PopupManager.Instance.CloseAllPopups();
            // Popups and map interactions are cleared before the tournament starts, so that the
            // map is free when the picture is taken.
            Game.ClearMapInteractions();
            Rush.StartTournament();
            host.Run(2);
        });
        Play("rush hour beside a level", host => OpenPopup(host, PopupType.LevelPlay, 2));
        Play("rush hour beside a level, running", host => OpenRound(host, 14, 3, 2, PopupType.LevelPlay));
        Play("rush hour beside a level, just begun", host =>
        {
            OpenPopup(host, PopupType.LevelPlay, 2);
            host.Tap(host.App.Root.Find<BigButton>("rush")!);
            host.Run(2);
        });
        Play("rush hour beside a level, over", host => OpenRound(host, 31, 3, 2, PopupType.LevelPlay));
        // 6000 minutes are 100 hours, a little over four days, while the scene before stops 31
        // minutes after the start.
        Play("rush hour beside a level, the last over", host => OpenRound(host, 6000, 3, 2, PopupType.LevelPlay));
        Play("rush hour beside a level, offline", host => OpenOffline(host, PopupType.LevelPlay));
        Play("rush hour offline", host => OpenOffline(host, PopupType.RushHour));
    }

    private static void OpenPopup(HeadlessHost host, PopupType popup, float seconds)
    {
        // Setting up again would put the clock back to the start and add a second backdrop, so an
        // active event is left as it is.
        if (!Rush.isEventActive)
        {
            Events.BeginAt(host, friday);
            Player.LastPassedLevel = 60;
            Rush.UpdateRun();
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            Rush.HasNeverSeenRushHour = false;
        }
        Open(host, popup, seconds);
    }

    private static void OpenOffline(HeadlessHost host, PopupType popup)
    {
        OpenPopup(host, PopupType.RushHourStart, 1);
        PopupManager.Instance.CloseAllPopups();
        host.Run(1);
        // The device goes offline only after the event was set up and its start popup closed, so
        // just the second popup opens without a connection.
        Device.Instance.IsOnline = () => false;
        OpenPopup(host, popup, 2);
    }

    /// <summary>Shows a round of rush hour, some minutes after it began and with some levels won.</summary>
    private static void OpenRound(
        HeadlessHost host, float minutes, int wins, float seconds, PopupType popup = PopupType.RushHour)
    {
        OpenPopup(host, PopupType.RushHourStart, 1);
        PopupManager.Instance.CloseAllPopups();
        host.Run(1);
        Rush.StartTournament();
        // Levels 0, 3, 6 and so on are hard and the others easy: nine wins give three hard and six
        // easy ones. The event is raised directly with its own stats, so that size and difficulty
        // are known.
        for (int i = 0; i < wins; i++)
            GameManager.OnLevelOver.Raise(
                new LevelStats { passed = true, gridSize = 15, difficulty = i % 3 == 0 ? "hard" : "easy" });
        // Wins are counted before time moves on, so they belong to the round even if the new time
        // lies past its end. Host clock and server time must agree before UpdateRun looks at them.
        var later = friday.AddMinutes(minutes);
        host.App.Clock = () => later;
        Player.UpdateServerTime(later);
        Rush.UpdateRun();
        Open(host, popup, seconds);
    }
}
