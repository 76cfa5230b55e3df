/*
 * Stages the submarine event through wins, lost levels and spins of the wheel. Begin starts the
 * event and plays the wins, SpinWheel and EndLevel change the state further without any popup, and
 * OpenProgress then shows the result. The wheel can also be worked by hand: OpenWheel and Tap
 * press buttons by name, so the progress popup must be open before them. The state lives in the
 * shared event controller, which is why Begin comes first wherever wins or spins are staged.
 */
namespace Zimoweave.Gallery;

/// <summary>The submarine event, from the sea floor up to the harbour.</summary>
public sealed class Submarine : Page
{
    private static readonly DateTime monday = new(2026, 3, 30, 12, 0, 0, DateTimeKind.Utc);
    private static DavurezizEzirEventController Event => EventsManager.Get<DavurezizEzirEventController>();

    public Submarine()
    {
        Play("submarine begins", host => { Begin(host, 0); Open(host, PopupType.DavurezizEzirStart, 2); });
        Play("submarine explained", host => { Begin(host, 0); Open(host, PopupType.DavurezizEzirInfo, 4); });
        Play("submarine at the ground", host => ShowProgress(host, 0, 4));
        Play("submarine two batteries", host =>
        {
            // With isNew the information popup comes along on the first opening, and ClosePopup
            // then closes whichever popup is current after 5 seconds.
            Begin(host, 0, isNew: true);
            OpenProgress(host, 5);
            ClosePopup(host, 2);
        });
        Play("submarine rises", host => ShowProgress(host, 3, 1));
        Play("submarine wheel waits", host => ShowProgress(host, 4, 5));
        Play("submarine wheel", host => { ShowProgress(host, 4, 5); OpenWheel(host, 1.5f); });
        Play("submarine wheel turns", host =>
        {
            ShowProgress(host, 4, 5);
            OpenWheel(host, 1.5f);
            // The three pictures of the turning wheel share these steps and differ in the time
            // after the tap: 1.2 is in the turn, 4.6 after the stop, 8 at the reward.
            Tap(host, "spin", 1.2f);
        });
        Play("submarine wheel has stopped", host =>
            { ShowProgress(host, 4, 5); OpenWheel(host, 1.5f); Tap(host, "spin", 4.6f); });
        Play("submarine wheel gives", host =>
        {
            ShowProgress(host, 4, 5);
            OpenWheel(host, 1.5f);
            Tap(host, "spin", 8);
        });
        // The fifth win is played outside Begin, so previousDepth keeps the height from before the
        // fourth.
        Play("submarine goes on", host => { Begin(host, 4); SpinWheel(1); EndLevel(true); OpenProgress(host, 5); });
        Play("submarine halfway", host => { Begin(host, 23); SpinWheel(3); OpenProgress(host, 6); });
        Play("submarine one battery", host =>
        {
            Begin(host, 7);
            SpinWheel(1);
            EndLevel(false);
            OpenProgress(host, 6);
        });
        Play("submarine sinks", host => { SinkAfterWins(host); OpenProgress(host, 2.2f); });
        Play("submarine has sunk", host => { SinkAfterWins(host); OpenProgress(host, 7); });
        Play("submarine last wheel", host => { Begin(host, 40); SpinWheel(4); OpenProgress(host, 6); });
        Play("submarine is home", host => { Begin(host, 40); SpinWheel(5); OpenProgress(host, 6); });
        Play("submarine is over", host =>
        {
            Begin(host, 12);
            SpinWheel(2);
            host.App.Clock = () => monday.AddDays(9);
            // The controller has to be updated after the clock jumps nine days ahead, so that it
            // sees the end before the popup opens.
            Event.UpdateRun();
            OpenProgress(host, 6);
        });
        Play("submarine at stake", host =>
        {
            Begin(host, 7);
            // One lost level before the next is opened puts the submarine in danger, which the
            // pause popup then has to tell.
            EndLevel(false);
            OpenLevel(host, 33);
            PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
            host.Run(1);
        });
        Play("submarine in a level", host => { Begin(host, 7); OpenLevel(host, 33); host.Run(2); });
        Play("submarine on the map", host =>
        {
            Events.OpenMap(host, monday, 60);
            host.Run(1);
        });
    }

    private static void Begin(HeadlessHost host, int wins, bool isNew = false)
    {
        Events.BeginAt(host, monday, 60);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        // Cleared so that the event does not count as just started when a popup opens.
        Event.PlayerData.justActivated = false;
        Event.ShowInfoPopupOnFirstOpen = isNew;
        for (int i = 0; i < wins; i++)
        {
            // Just before the last win the height is stored as the previous depth, so the popup
            // has one win to rise through. With 4 wins it is the height after 3. With 0 wins the
            // loop does not run and the depth stays as it was.
            if (i == wins - 1) Event.PlayerData.previousDepth =
                EventsManager.DavurezizEzir!.Column.HeightOf(Event.PlayerData.progress);
            EndLevel(true);
        }
    }

    private static void SpinWheel(int spins)
    {
        // Rolls and collects at once, without the wheel on the screen, so several spins cost no
        // running time.
        for (int i = 0; i < spins; i++) Event.CollectReward(Event.RollNextReward());
    }

    /// <summary>
    /// Two lost levels in a row make the submarine sink. The one-battery picture stops after a
    /// single loss.
    /// </summary>
    private static void SinkAfterWins(HeadlessHost host)
    {
        Begin(host, 9);
        SpinWheel(1);
        EndLevel(false);
        EndLevel(false);
    }

    private static void OpenProgress(HeadlessHost host, float seconds) =>
        Open(host, PopupType.DavurezizEzirProgress, seconds);

    private static void ShowProgress(HeadlessHost host, int wins, float seconds)
    {
        Begin(host, wins);
        OpenProgress(host, seconds);
    }

    /// <summary>
    /// The button is found in the open progress popup, so this works after OpenProgress and with a
    /// wheel that is waiting.
    /// </summary>
    private static void OpenWheel(HeadlessHost host, float seconds) => Tap(host, "wheel0", seconds);

    private static void Tap(HeadlessHost host, string button, float seconds)
    {
        host.Tap(host.App.Root.Find<Button>(button)!);
        host.Run(seconds);
    }

    private static void ClosePopup(HeadlessHost host, float seconds)
    {
        PopupManager.Instance.RetrievePopupBaseByType(PopupManager.Instance.GetCurrentPopupType())!.Close();
        host.Run(seconds);
    }
}
