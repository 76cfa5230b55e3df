/*
 * Sets up the flower fest at a chosen stage and lets it run to the moment a picture should show.
 * The constructor registers named scenes, whose steps run against a host. Begin comes first in
 * them, directly or through Open and OpenPopup: it starts the event and ends the wanted number of
 * levels. ShowGarden, Reopen or a level follows. The helpers keep no state of their own; they work
 * on the event's controller and the shared managers.
 */
namespace Zimoweave.Gallery;

/// <summary>The flower fest: its garden in all stages, and what a won or lost level changes in it.</summary>
public sealed class Garden : Page
{
    private static readonly DateTime tuesday = new(2026, 3, 3, 12, 0, 0, DateTimeKind.Utc);
    private static RadiviRozoEventController Event => EventsManager.Get<RadiviRozoEventController>();

    public Garden()
    {
        Play("garden begins", host => OpenPopup(host, PopupType.RadiviRozoStart, 1.9f));
        Play("garden begins to bloom", host => OpenPopup(host, PopupType.RadiviRozoStart, 6));
        Play("garden explained", host => OpenPopup(host, PopupType.RadiviRozoInfo, 7.3f));
        Play("garden fresh", host => Open(host, 0, 2));
        // Won levels and the last visit differ here (3 against 1), which gives the garden growth
        // to show. This scene and the next share that state and differ only in the seconds they
        // run.
        Play("garden grows", host => Open(host, 3, 1.2f, winsAtLastVisit: 1));
        Play("garden flowers fly", host => Open(host, 3, 3.95f, winsAtLastVisit: 1));
        Play("garden half", host => Open(host, 3, 8));
        Play("garden reaches a milestone", host => Open(host, 8, 3.65f, winsAtLastVisit: 5));
        Play("garden milestone", host => Open(host, 8, 10, winsAtLastVisit: 5));
        Play("garden has reached all", host => { Open(host, 200, 30); Reopen(host, 3); });
        Play("garden in full bloom", host => { Open(host, 12, 12); Reopen(host, 3); });
        // The level is lost after the first visit, while the garden is still open, so the second
        // visit is the one that shows the loss.
        Play("garden wilts", host => { Open(host, 12, 12); EndLevel(false); Reopen(host, 1.1f); });
        Play("garden at stake", host =>
        {
            Begin(host, 4, 0);
            OpenLevel(host, 61);
            PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
            host.Run(1);
        });
        Play("garden before a level", host =>
        {
            Begin(host, 4, 0);
            PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
            host.Run(2);
        });
        Play("garden level won", host =>
        {
            Begin(host, 4, 0);
            OpenLevel(host, 61);
            WinLevel(host);
        });
        Play("garden without a network", host =>
        {
            Begin(host, 4, 0);
            // Goes offline only after Begin, so the event itself starts with the network as it
            // was.
            Device.Instance.IsOnline = () => false;
            ShowGarden(host, 6);
        });
        Play("garden is over", host => { Begin(host, 12, 0); MoveClock(host, 7); ShowGarden(host, 4); });
        Play("garden pays a place", host => { Begin(host, 70, 0); MoveClock(host, 7); ShowGarden(host, 3.2f); });
    }

    /// <summary>Opens the garden of a player who has won some levels during the fest.</summary>
    /// <param name="winsAtLastVisit">The number of won levels when the player last looked at the garden.</param>
    private static void Open(HeadlessHost host, int wins, float seconds, int winsAtLastVisit = 0)
    {
        Begin(host, wins, winsAtLastVisit);
        ShowGarden(host, seconds);
    }

    private static void OpenPopup(HeadlessHost host, PopupType type, float seconds)
    {
        Begin(host, 0, 0);
        PopupManager.Instance.ShowPopupNow(type);
        host.Run(seconds);
    }

    private static void Begin(HeadlessHost host, int wins, int winsAtLastVisit)
    {
        Events.BeginAt(host, tuesday, level: 60);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        for (int i = 0; i < wins; i++)
        {
            // Stores the tier as it stands before win number i is added. With 3 wins and a last
            // visit at 1, the tier after one win is stored, then two more wins follow. If
            // winsAtLastVisit is not below wins, nothing is stored.
            if (i == winsAtLastVisit) Event.PlayerData.LastSeenMultiplierTier = Event.Tier;
            EndLevel(true);
        }
        host.Run(.3f);
    }

    private static void Reopen(HeadlessHost host, float seconds)
    {
        PopupManager.Instance.CloseAllPopups();
        host.Run(1);
        ShowGarden(host, seconds);
    }

    private static void ShowGarden(HeadlessHost host, float seconds)
    {
        PopupManager.Instance.ShowPopupNow(PopupType.RadiviRozo);
        // The extra .4 s comes on top of the requested time: 1.2 runs 1.6 s.
        host.Run(.4f + seconds);
    }

    private static void MoveClock(HeadlessHost host, double days)
    {
        host.App.Clock = () => tuesday.AddDays(days);
        // A new clock alone does not tell the controller anything, so the run is updated right
        // after it.
        Event.UpdateRun();
    }
}
