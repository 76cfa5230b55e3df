/*
 * Stages the rocket event for the gallery. Begin starts it on a Friday noon, quiets the
 * first-visit displays and wins some levels; the scene then opens a popup, a level or the progress
 * screen and runs to the wanted moment. MarkShown sets how much progress the player has already
 * seen, apart from how much was won, and must come after Begin and before the screen opens.
 */
namespace Zimoweave.Gallery;

/// <summary>The flight of the rocket, from the launch pad to the stars.</summary>
public sealed class Rocket : Page
{
    private static readonly DateTime friday = new(2026, 3, 6, 12, 0, 0, DateTimeKind.Utc);
    private static ZoruzaDoduEventController Event => EventsManager.Get<ZoruzaDoduEventController>();

    public Rocket()
    {
        Play("rocket begins", host => { Begin(host, 0); Open(host, PopupType.ZoruzaDoduStart, 2.5f); });
        Play("rocket explained", host => { Begin(host, 0); Open(host, PopupType.ZoruzaDoduInfo, 6); });
        Play("rocket on the pad", host => ShowProgress(host, 0, 3));
        Play("rocket rises", host => ShowProgress(host, 3, 1));
        Play("rocket safe opens", host => ShowProgress(host, 4, 3));
        Play("rocket safe gives", host => ShowProgress(host, 4, 6.5f));
        // Fourteen wins count as seen and a fifteenth comes after MarkShown, so the screen opens
        // with just one step that is new.
        Play("rocket halfway", host => { Begin(host, 14); MarkShown(14); EndLevel(true); OpenProgress(host, 4); });
        Play("rocket sails down", host => { LoseAfterWins(host); OpenProgress(host, 2.4f); });
        Play("rocket at the last safe", host => { LoseAfterWins(host); OpenProgress(host, 8); });
        Play("rocket shows the best", host =>
        {
            Begin(host, 1);
            // Begin sets this flag to true, so it has to be cleared afterwards and before the
            // progress screen opens.
            Event.PlayerData.HasSeenGrandRewardPreview = false;
            OpenProgress(host, 4.6f);
        });
        Play("rocket among the stars", host => { Begin(host, 40); MarkShown(40); OpenProgress(host, 3); });
        Play("rocket is over", host =>
        {
            Begin(host, 12);
            MarkShown(12);
            // Nine days on, UpdateRun lets the controller take in the new time before the screen
            // opens.
            host.App.Clock = () => friday.AddDays(9);
            Event.UpdateRun();
            OpenProgress(host, 3);
        });
        Play("rocket at stake", host =>
        {
            Begin(host, 7);
            OpenLevel(host, 33);
            PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
            host.Run(1);
        });
        Play("rocket in a level", host => { Begin(host, 7); OpenLevel(host, 33); host.Run(2); });
        Play("rocket on the map", host => { Events.OpenMap(host, friday, 60); host.Run(1); });
    }

    private static void Begin(HeadlessHost host, int wins)
    {
        Events.BeginAt(host, friday, 60);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        // These flags are set for all scenes that call Begin, so that introductions do not get in
        // the way of the picture asked for.
        Event.PlayerData.justActivated = false;
        Event.ShowInfoPopupOnFirstOpen = false;
        Event.PlayerData.HasSeenGrandRewardPreview = true;
        for (int i = 0; i < wins; i++) EndLevel(true);
    }

    /// <summary>
    /// Also drops a pending milestone reveal, so only what happens after this call is left to show.
    /// </summary>
    private static void MarkShown(int wins) =>
        (Event.PlayerData.ShownProgress, Event.PlayerData.PendingMilestoneReveal) = (wins, false);

    private static void LoseAfterWins(HeadlessHost host)
    {
        Begin(host, 9);
        // The last milestone is read while the nine wins still stand; after the loss it might no
        // longer be the value wanted here.
        MarkShown(Event.PlayerData.LastMilestoneStep);
        EndLevel(false);
    }

    private static void OpenProgress(HeadlessHost host, float seconds) =>
        Open(host, PopupType.ZoruzaDoduProgress, seconds);

    /// <summary>
    /// Leaves out MarkShown, so the wins made in Begin are not marked as seen when the screen
    /// opens.
    /// </summary>
    private static void ShowProgress(HeadlessHost host, int wins, float seconds)
    {
        Begin(host, wins);
        OpenProgress(host, seconds);
    }
}
