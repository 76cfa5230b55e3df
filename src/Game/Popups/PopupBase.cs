namespace Zimoweave;

/// <summary>
/// The base class of popups. To add one, write a class named after its <see cref="PopupType" /> with "Popup" at the
/// end, and return its content from <see cref="Build" />. The base class does the transitions, the veil, the back key
/// and the stack.
/// </summary>
public abstract partial class PopupBase : Node
{
    /// <summary>
    /// How a popup leaves the screen: hidden for a while, because a newer one covers it, or closed for good. Closing
    /// takes precedence over hiding.
    /// </summary>
    private enum Exit { None, Hidden, Closed }

    private Exit exit;
    /// <summary>How the popup leaves as soon as it has moved in.</summary>
    private Exit requestedExit;
    /// <summary>Called when the popup begins to close for good.</summary>
    private Action? onCloseCallback;
    /// <summary>Called when the closed popup has left the screen, but not when it is only hidden for a while.</summary>
    private Action? onHideCallback;
    private Routine? mainAnimation;

    public readonly Popuper popuper;

    protected PopupBase()
    {
        Size = Length.Fill;
        AppearsWhenPainted = true;
        popuper = new Popuper(this);
    }

    public PopupType popupType { get; internal set; }
    /// <summary>
    /// True if the popup was opened from the bar at the bottom of the map. It needs no close button, because the bar
    /// leads away again.
    /// </summary>
    protected bool IsFromBar { get; private set; }
    /// <summary>True if no other popup hides or covers this one.</summary>
    internal bool IsInFront => PopupManager.Instance.popupStack.Front == this;

    // ---- what each popup defines

    /// <summary>Creates the content of the popup.</summary>
    protected abstract Node Build();

    /// <summary>Creates the content of a popup that takes up the whole window and hides everything behind it.</summary>
    protected Node FillScreen(params Node[] children)
    {
        popuper.fillsScreen = true;
        return new() { Size = Length.Fill, BlocksTouches = true, Children = children };
    }

    /// <summary>
    /// Takes the parameters with which the popup was opened, before it is built. The odd name has to stay.
    /// </summary>
    protected virtual void AfterOnSnow(object? param) { }

    /// <summary>
    /// Called each time the popup has moved in. An animation that is seen only once starts here with <see
    /// cref="PlayAnimation" />.
    /// </summary>
    protected virtual void OnArrived() { }

    /// <summary>Called when the popup comes to the front.</summary>
    protected virtual void OnFocus() { }
    protected virtual void OnDefocus() { }

    /// <summary>False: the back key calls <see cref="BackButtonClose"/> instead of closing.</summary>
    public bool canBeClosed { get; protected set; } = true;

    /// <summary>
    /// Called by the back key if the popup can't simply be closed. By default only logs; the popup stays open.
    /// </summary>
    public virtual void BackButtonClose() =>
        DebugLogger.LogError(LoggingTopic.Popup, $"Closed by BackButton {popupType}");

    /// <summary>
    /// Rewards that the player has already, but that the popup will show only later. The counters leave them out until
    /// then.
    /// </summary>
    public virtual IEnumerable<Reward> UnshownRewards => [];

    /// <summary>The delay, in seconds, with which counters appear above this popup.</summary>
    public float uiInteractionDelay { get; protected set; }

    /// <summary>Describes the popup in analytics, unless the caller gives a description.</summary>
    public virtual string Spec => "";

    // ---- opening

    internal bool IsOpening => exit == Exit.None && popuper.IsTransitioning;

    /// <summary>
    /// Builds and opens the popup. PopupManager calls this once, right after it has created the popup.
    /// </summary>
    internal void OnShow(object? param, Action? onCloseCallback, Action? onShowCallback, Action? onHideCallback)
    {
        this.onCloseCallback = onCloseCallback;
        this.onHideCallback = onHideCallback;
        IsFromBar = param is BottomButton.FromBar;
        OpenedByItself = !App.Current.Input.IsUserAction;
        if (!OpenedByItself) PendingActions.Instance.CancelWaitForSync();
        if (onShowCallback != null) Log.Guard(onShowCallback, this);
        AfterOnSnow(param);
        Add(BuildContent());
        FindCloseButton();
        Listen(popuper.OnEntryTransition, FinishOpening);
        Listen(popuper.OnExitTransition, Hide);
        Listen(PopupManager.OnPopupFocusChanged, OnFocusChanged);
        Start(CloseOnSync());
        Open();
    }

    /// <summary>Shows the popup: at first, and again when a popup that hid it has closed.</summary>
    public virtual void Open() => MoveIn();

    /// <summary>
    /// Shows the popup again after it was hidden, even if it is still moving out. Everything in it continues. A popup
    /// that is closing for good isn't stopped.
    /// </summary>
    internal void Reopen()
    {
        if (IsClosing) return;
        bool wasHidden = IsSuspended;
        // This happens before Open, which may show the popup only later.
        IsSuspended = false;
        exit = Exit.None;
        requestedExit = Exit.None;
        if (wasHidden) Open();
        else MoveIn();
    }

    private void MoveIn()
    {
        Touchable = true;
        Find<Card>()?.PlacePicture();  // first, because a popup that fills the screen has another transition
        popuper.DoTransitionIn();
        if (!App.Current.Input.IsUserAction && IsCostly) Start(BlockEarlyInput());
    }

    private void FinishOpening()
    {
        if (requestedExit != Exit.None) Close(requestedExit == Exit.Closed);
        // Not if the popup leaves again at once: it might open something over the newer one, or count as seen.
        if (exit == Exit.None) OnArrived();
    }

    private void OnFocusChanged(PopupType type, bool isFocused, float uiDelay)
    {
        if (type != popupType || isFocused && IsSuspended) return;
        if (isFocused) OnFocus();
        else OnDefocus();
    }

    // ---- animations

    /// <summary>
    /// Starts the main animation of the popup, usually in <see cref="OnArrived" />. It starts only once; while another
    /// popup hides this one, it pauses.
    /// </summary>
    protected void PlayAnimation(Func<Steps> steps) => mainAnimation ??= Start(steps());

    /// <summary>
    /// Waits until the popup around a node has moved in, so that the player sees all of what follows. The node may also
    /// be the popup itself, if something has to be prepared before. Outside of popups there is nothing to wait for.
    /// </summary>
    public static Wait ArrivalAround(Node node)
    {
        var popup = node as PopupBase ?? node.Up<PopupBase>();
        return Wait.Until(() => popup?.popuper.IsOpenFor(0) != false);
    }

    /// <summary>Plays a clip to its end. A tap skips it.</summary>
    protected Steps PlaySkippable(Clip clip)
    {
        var playback = Play(clip);
        var skip = Add(new TapAnywhere(playback.Finish));
        try { yield return playback; }
        finally { skip.Remove(); }
    }

    /// <summary>Opens another popup over this one, which stays visible behind it.</summary>
    /// <param name="whenHidden">Called when the other popup has disappeared.</param>
    protected static void OpenOver(
        PopupType popup, object? param = null, Action? whenHidden = null, PopupInfo? info = null) =>
        PopupManager.Instance.ShowPopupNow(
            popup, param, onHideCallback: whenHidden, showOverCurrentPopup: true, popupInfo: info);

    /// <summary>Opens another popup over this one, and waits until the player has closed it.</summary>
    protected static Steps ShowOver(PopupType popup, object? param = null, PopupInfo? info = null)
    {
        bool isClosed = false;
        OpenOver(popup, param, () => isClosed = true, info);
        yield return Wait.Until(() => isClosed);
    }

    // ---- closing

    /// <summary>True if the popup closes for good, now or as soon as it has opened.</summary>
    internal bool IsClosing => exit == Exit.Closed || requestedExit == Exit.Closed;

    /// <summary>Closes the popup for good.</summary>
    public void Close() => Close(true);

    /// <summary>
    /// Closes the popup for good, or hides it behind a newer one. While it is still moving in, it finishes that first.
    /// Only if a newer popup opens at the same moment, this one isn't seen at all.
    /// </summary>
    public virtual void Close(bool shouldDestroy)
    {
        var newExit = shouldDestroy ? Exit.Closed : Exit.Hidden;
        if (newExit <= exit) return;
        Touchable = false;  // only the first tap counts
        if (IsOpening)
        {
            if (newExit > requestedExit) requestedExit = newExit;
            bool isSkipped = requestedExit == Exit.Hidden && popuper.IsUnseen;
            if (!isSkipped) return;  // FinishOpening calls this method again
        }
        bool wasOpen = exit == Exit.None;
        exit = newExit;
        if (wasOpen) SpeechBubbleManager.DismissTips();  // they point at something in this popup
        if (shouldDestroy) CallOnce(ref onCloseCallback);
        if (wasOpen) popuper.DoTransitionOut();
        else if (!popuper.IsTransitioning) Hide();  // it was hidden already
    }

    /// <summary>
    /// Called when the popup has left the screen: pauses it if it is only hidden for a while, and removes it if it was
    /// closed for good.
    /// </summary>
    private void Hide()
    {
        if (exit == Exit.Hidden)
        {
            IsSuspended = true;
            return;
        }
        // onHideCallback may open a popup that shows these rewards. The counters leave them out until it has.
        using var unseen = new ArrivingRewards(PopupManager.Instance, UnshownRewards);
        PopupManager.Instance.RemovePopup(this);
        CallOnce(ref onHideCallback);
    }

    private void CallOnce(ref Action? callback)
    {
        var action = callback;
        callback = null;
        if (action != null) Log.Guard(action, this);
    }
}

/// <summary>A popup that is opened with parameters of a certain type, such as <see cref="InfoParam" />.</summary>
public abstract class PopupBase<T> : PopupBase where T : class
{
    protected T Param { get; private set; } = null!;

    protected override void AfterOnSnow(object? param) => Param = param as T
        ?? throw new ArgumentException($"{popupType} needs a {typeof(T).Name}, not {param ?? "nothing"}");
}
