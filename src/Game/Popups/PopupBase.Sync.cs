namespace Zimoweave;

// Asks the server before something is paid or begun in a popup. The popup may have been left open while the player took
// the same reward on another device.
public abstract partial class PopupBase
{
    private Routine? waitingForSync;
    private LiveEvent? eventToOpen;

    protected static WebServiceController Server => WebServiceController.Instance;

    /// <summary>
    /// Runs an action that gives the player something or begins a game; use it for everything that can be taken in a
    /// popup. Buttons with a price call it by themselves. First waits until the server has told whether another device
    /// has changed the player's data. If so, nothing is paid or begun, and all popups close to load the newer data;
    /// whatever can still be taken is offered again on the map. If the player taps several times meanwhile, the last
    /// tap counts.
    /// </summary>
    internal void RunWhenSynced(Action action)
    {
        RunWhenSynced(action, null);
        App.Current.BusyRoutine = waitingForSync;
    }

    /// <summary>
    /// Like <see cref="RunWhenSynced(Action)" />, for rewards that are paid without a tap: also waits until the player
    /// is back at the game.
    /// </summary>
    protected void RunWhenPlayerIsBack(Action action) =>
        RunWhenSynced(action, Wait.Until(() => Server.MayPay(needsPlayer: true) != PayAnswer.WaitForServer));

    private void RunWhenSynced(Action action, Wait? firstWait)
    {
        waitingForSync?.End();
        // In a level, newer data from another device waits for its end. On the map, the player counts as away even if
        // this very tap has brought them back.
        bool mayPayAtOnce = !GameManager.IsOnMap || Server.MayPay(needsPlayer: true) == PayAnswer.Yes;
        if (mayPayAtOnce) action();
        else waitingForSync = Start(WaitForSync(action, firstWait));
    }

    private Steps WaitForSync(Action action, Wait? firstWait)
    {
        yield return firstWait;  // null: waits for one frame, and by then the server has been asked
        yield return Wait.Until(() => Server.MayPay() != PayAnswer.WaitForServer);
        if (IsClosing) yield break;  // the player has closed the popup, so it needn't open again either
        if (Server.MayPay() == PayAnswer.NewerDataLoaded) CloseForSync();
        else action();
    }

    /// <summary>
    /// Closes all popups, because newer data from another device can be used only while the map is free. This popup
    /// opens again after that.
    /// </summary>
    protected void CloseForSync()
    {
        if (ReopenAfterSync is { } popup) Game.AddMapInteraction(popup);
        PopupManager.Instance.CloseAllPopups();
    }

    /// <summary>
    /// The event or popup to open when the newer data is in use. By default, it is the event to which this popup
    /// belongs, unless that is over.
    /// </summary>
    protected virtual ZimoInteraction? ReopenAfterSync
    {
        get
        {
            var owner = eventToOpen ?? EventsManager.Instance.All.FirstOrDefault(liveEvent => liveEvent.IsPopupOpen);
            return owner == null ? null : new InteractionOpenEvent(owner);
        }
    }

    /// <summary>
    /// Opens an event. Waits for the server like a reward does, because an event may pay something as it opens. If
    /// there is newer data, the event opens with that data, in place of this popup.
    /// </summary>
    protected void OpenEvent(LiveEvent liveEvent, Action open)
    {
        eventToOpen = liveEvent;
        RunWhenSynced(open);
    }

    /// <summary>
    /// True if the player goes on playing in the popup, touch by touch. It then closes by itself as soon as another
    /// device has changed the player's data, because everything played after that would be lost or count twice.
    /// </summary>
    protected virtual bool ClosesForSync => false;

    private Steps CloseOnSync()
    {
        yield return Wait.Until(() => Server.MayPay() == PayAnswer.NewerDataLoaded && IsInFront && ClosesForSync
            && !IsClosing);
        CloseForSync();
    }
}
