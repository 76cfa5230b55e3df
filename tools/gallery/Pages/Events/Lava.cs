/*
 * Plays the lava run up to a chosen number of wins and shows its popups, its level and its mark on
 * the map. Begin starts a player's first run and ends levels as won; ShowRunState then lets the
 * controller choose what to show. Scenes that need a later popup close the front one with
 * CloseFrontPopup and wait. Timing decides much here: several scenes share the same state and
 * differ only in the seconds they run.
 */
namespace Zimoweave.Gallery;

/// <summary>The run over the lava, from the first evening to the treasure.</summary>
public sealed class Lava : Page
{
    private static readonly DateTime tuesday = new(2026, 3, 3, 12, 0, 0, DateTimeKind.Utc);
    private static LavaEventController Event => EventsManager.Get<LavaEventController>();

    public Lava()
    {
        Play("lava begins", host => ShowAfterWins(host, 0, 2));
        Play("lava crowd gathers", host => { ShowAfterWins(host, 0, 1); CloseFrontPopup(host, 2.9f); });
        Play("lava crowd arrives", host =>
        {
            ShowAfterWins(host, 0, 1);
            CloseFrontPopup(host, 5);
            // The first close brings up the next popup and the second one the popup after it, so
            // both waits are needed to reach the crowd.
            CloseFrontPopup(host, 2.2f);
        });
        Play("lava explained", host =>
        {
            ShowAfterWins(host, 0, 1);
            CloseFrontPopup(host, 5);
            CloseFrontPopup(host, 9);
        });
        Play("lava jump", host => ShowAfterWins(host, 1, 1.6f));
        Play("lava some fall", host => ShowAfterWins(host, 1, 3.4f));
        Play("lava waits", host => ShowAfterWins(host, 1, 8));
        Play("lava nearly there", host => ShowAfterWins(host, 9, 8));
        Play("lava warm feet", host => { Begin(host, 2); EndLevel(false); ShowRunState(host, 2); });
        Play("lava next run later", host =>
        {
            Begin(host, 2);
            EndLevel(false);
            ShowRunState(host, 1);
            CloseFrontPopup(host, 1);
            // Asks for the run's state a second time after the loss has been shown and closed, so
            // the picture shows what follows a lost run.
            ShowRunState(host, 2);
        });
        Play("lava shares", host =>
        {
            Begin(host, 3);
            PopupManager.Instance.ShowPopupNow(PopupType.LavaEventPlayerStatus);
            host.Run(4);
        });
        Play("lava is over", host =>
        {
            Begin(host, 3);
            // Moves the clock 30 hours on, to Wednesday 18:00, and has the run updated before its
            // state is shown.
            MoveClock(host, 30);
            ShowRunState(host, 7);
        });
        Play("lava behind a level", host => { Begin(host, 2); OpenLevel(host, 33); host.Run(1); });
        Play("lava at stake", host =>
        {
            Begin(host, 2);
            OpenLevel(host, 33);
            PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
            host.Run(1);
        });
        Play("lava on the map", host =>
        {
            Begin(host, 2);
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(2);
            // Clears away the popups and interactions that loading the map may have brought, so
            // that the map itself is in view.
            PopupManager.Instance.CloseAllPopups();
            Game.ClearMapInteractions();
            host.Run(2);
        });
        Play("lava treasure opens", host => ShowAfterWins(host, 10, 1.2f));
        Play("lava treasure", host => ShowAfterWins(host, 10, 5));
    }

    /// <summary>Starts the first run of a new player, and wins some levels in it.</summary>
    private static void Begin(HeadlessHost host, int wins)
    {
        Events.BeginAt(host, tuesday);
        // Has to be false before the onboarding check below, which is asked to start the event for
        // level 30. The run is updated only after that.
        Player.Settings.onboardingCompleted = false;
        OnboardingEvents.CheckOnboardingEventStart(30);
        Event.UpdateRun();
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        // Without wins the players count as not yet introduced, so the scenes begin with the
        // opening; with wins that part is passed over. It is set before the wins are added.
        Event.PlayerData.PlayersInitialized = wins > 0;
        for (int i = 0; i < wins; i++) EndLevel(true);
    }

    private static void MoveClock(HeadlessHost host, double hours)
    {
        host.App.Clock = () => tuesday.AddHours(hours);
        Event.UpdateRun();
    }

    private static void ShowRunState(HeadlessHost host, float seconds)
    {
        Event.ShowRunState();
        host.Run(seconds);
    }

    private static void ShowAfterWins(HeadlessHost host, int wins, float seconds)
    {
        Begin(host, wins);
        ShowRunState(host, seconds);
    }

    /// <summary>Closes the popup, so that the next one opens.</summary>
    private static void CloseFrontPopup(HeadlessHost host, float seconds)
    {
        // Needs an open popup: the lookup by the current type must find one, or Close fails on
        // null.
        PopupManager.Instance.RetrievePopupBaseByType(PopupManager.Instance.GetCurrentPopupType())!.Close();
        host.Run(seconds);
    }
}
