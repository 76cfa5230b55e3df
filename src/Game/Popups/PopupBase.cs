namespace Zimoweave;

/// <summary>
/// The base class of popups. To add one, write a class named after its <see cref="PopupType" /> with "Popup" at the
/// end, and return its content from <see cref="Build" />. The base class does the transitions, the veil, the back key
/// and the stack.
/// </summary>
public abstract partial class PopupBase : Node
{
    private enum Exit { None, Hidden, Closed }

    private Exit exit, requestedExit;
    private Action? onCloseCallback, onHideCallback, onOpened;
    private Routine? mainAnimation;

    protected PopupBase()
    {
        Width = Length.Fill;
        Height = Length.Fill;
        AppearsWhenPainted = true;
        popuper = new Popuper(this);
    }

    public PopupType popupType { get; internal set; }
    /// <summary>True if the popup closes for good, now or as soon as it has opened.</summary>
    internal bool IsClosing => exit == Exit.Closed || requestedExit == Exit.Closed;
    internal bool IsOpening => exit == Exit.None && popuper.IsTransitioning;
    public readonly Popuper popuper;
    /// <summary>Describes the popup in analytics, unless the caller gives a description.</summary>
    public virtual string Spec => "";
    /// <summary>False: the back key calls <see cref="BackButtonClose"/> instead of closing.</summary>
    public bool canBeClosed { get; protected set; } = true;
    /// <summary>
    /// The button that a tap beside the card presses: the one named "close", unless the popup sets another.
    /// </summary>
    public Button? closeButton { get; protected set; }
    /// <summary>
    /// True if the popup was opened from the bar at the bottom of the map. It needs no close button, because the bar
    /// leads away again.
    /// </summary>
    protected bool IsFromBar { get; private set; }
    /// <summary>
    /// An action that runs when the popup has left the screen, before anything else that waits for that.
    /// </summary>
    protected Action? whenClosed { set => onHideCallback = value + onHideCallback; }
    /// <summary>True if something waits for the popup to close.</summary>
    protected bool IsAwaited => onHideCallback != null;
    /// <summary>An action that runs once, when the popup has moved in. Set it in <see cref="Open" />.</summary>
    protected Action whenOpened { set => onOpened = value; }
    /// <summary>
    /// Rewards that the player has already, but that the popup will show only later. The counters leave them out until
    /// then.
    /// </summary>
    public virtual IEnumerable<Reward> UnshownRewards => [];
    /// <summary>The delay, in seconds, with which counters appear above this popup.</summary>
    public float uiInteractionDelay { get; protected set; }

    /// <summary>Creates the content of the popup.</summary>
    protected abstract Node Build();

    /// <summary>Takes the parameters with which the popup was opened, before it is built.</summary>
    protected virtual void AfterOnSnow(object? param) { }

    internal void OnShow(object? param, Action? closed, Action? shown, Action? hidden)
    {
        onCloseCallback = closed;
        onHideCallback = hidden;
        IsFromBar = param is BottomButton.FromBar;
        OpenedByItself = !App.Current.Input.IsUserAction;
        if (!OpenedByItself) PendingActions.Instance.CancelWaitForSync();
        if (shown != null) Log.Guard(shown, this);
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
        // before Open, which may show the popup only later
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
        Touchable = false;                              // only the first tap counts
        if (exit == Exit.None && popuper.IsTransitioning)
        {
            if (newExit > requestedExit) requestedExit = newExit;
            if (requestedExit == Exit.Closed || !popuper.IsUnseen) return;
        }
        bool wasHidden = exit == Exit.Hidden;
        exit = newExit;
        if (!wasHidden) SpeechBubbleManager.DismissTips();     // they point at something in this popup
        if (shouldDestroy) CallOnce(ref onCloseCallback);
        if (!wasHidden) popuper.DoTransitionOut();
        else if (!popuper.IsTransitioning) Hide();      // it was hidden already
    }

    /// <summary>Closes the popup, and then runs the action.</summary>
    protected void CloseAnd(Action action)
    {
        whenClosed = action;
        Close();
    }

    /// <summary>Closes the popup and the ones behind it from which it was opened, and then runs the action.</summary>
    protected void CloseAllAnd(Action action)
    {
        PopupManager.Instance.CloseHidden();
        CloseAnd(action);
    }

    /// <summary>
    /// Shows the gifts that the player hasn't seen because the popup closed early. Call this in OnLeave. Whatever comes
    /// next waits for it.
    /// </summary>
    protected void ShowMissedGifts(ZimoRewardsHolder unseen)
    {
        if (unseen.TotalCount == 0) return;
        var previousCallback = onHideCallback;
        onHideCallback = () => PopupManager.Instance.ShowPopupNow(PopupType.Reward, unseen, onHideCallback: previousCallback);
    }

    /// <summary>
    /// Closes the popup and goes on to the next level, unless a place on the map is ready to come alive.
    /// </summary>
    protected void PlayOn() => CloseAllAnd(PlayLevelButtonUi.PlayNextLevel);
    /// <summary>
    /// Closes the popup and goes on to the next level. If a place on the map is ready to come alive, that happens
    /// instead.
    /// </summary>
    protected void PlayOrBuild() => CloseAllAnd(PlayLevelButtonUi.PlayOrSolveMission);
    /// <summary>
    /// Closes the popup and opens the next level, if there is one, even if a place on the map is ready to come alive.
    /// </summary>
    protected void PlayLevel()
    {
        if (Game.currentLevel >= Game.maxLevel) PlayOn();
        else CloseAllAnd(() => PendingActions.Instance.RunAfterInteractions(ShowLevelPopup));
    }

    private static void ShowLevelPopup() => PopupManager.Instance.ShowPopupLater(
        Player.TimedLevels.TimeForATimedLevel() ? PopupType.TimedLevelPlay : PopupType.LevelPlay);

    /// <summary>True if no other popup hides or covers this one.</summary>
    internal bool IsInFront => PopupManager.Instance.popupStack.Front == this;

    /// <summary>
    /// Starts the main animation of the popup. It starts only once; while another popup hides this one, it pauses.
    /// </summary>
    protected void PlayAnimation(Func<Steps> steps) => mainAnimation ??= Start(steps());

    /// <summary>Opens another popup over this one, and waits until the player has closed it.</summary>
    protected static Steps ShowOver(PopupType popup, object? param = null, PopupInfo? info = null)
    {
        bool isClosed = false;
        PopupManager.Instance.ShowPopupNow(popup, param, onHideCallback: () => isClosed = true,
            showOverCurrentPopup: true, popupInfo: info);
        yield return Wait.Until(() => isClosed);
    }

    /// <summary>Plays a clip to its end. A tap skips it.</summary>
    protected Steps PlaySkippable(Clip clip)
    {
        var playback = Play(clip);
        var skip = Add(new TapAnywhere(playback.Finish));
        try { yield return playback; }
        finally { skip.Remove(); }
    }

    private void FinishOpening()
    {
        if (requestedExit != Exit.None) Close(requestedExit == Exit.Closed);
        CallOnce(ref onOpened);
    }

    private void Hide()
    {
        if (exit == Exit.Hidden)
        {
            IsSuspended = true;
            return;
        }
        // the counters leave these rewards out until the next popup shows them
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

    private void OnFocusChanged(PopupType type, bool isFocused, float uiDelay)
    {
        if (type != popupType || isFocused && IsSuspended) return;
        if (isFocused) OnFocus();
        else OnDefocus();
    }

    /// <summary>Called when the popup comes to the front.</summary>
    protected virtual void OnFocus() { }
    protected virtual void OnDefocus() { }

    /// <summary>Called by the back key if the popup can't simply be closed.</summary>
    public virtual void BackButtonClose() =>
        DebugLogger.LogError(LoggingTopic.Popup, $"Closed by BackButton {popupType}");

    /// <summary>Lets the main button hop, because the player has tried to close a popup that needs an answer.</summary>
    internal void HintMainButton()
    {
        if (exit != Exit.None) return;
        foreach (var button in All<BigButton>())
            if (button is { IsVisible: true, IsEnabled: true, Scale: 1 } && button.Tone == Tone.Warm)
                button.Tween(.45f, t => button.Scale = 1 + .09f * t, Ease.Punch(2));
    }

    /// <summary>True if a tap beside the card closes the popup although it has no close button.</summary>
    internal bool ClosesOnOutsideTap => IsFromBar && canBeClosed;

    /// <summary>Handles a tap beside the card when no close button is visible.</summary>
    internal void HandleOutsideTap()
    {
        if (ClosesOnOutsideTap) Close();
        else HintMainButton();
    }

    /// <summary>
    /// Lets touches beside the card through to the veil, unless the veil isn't right behind this popup.
    /// </summary>
    protected override bool Covers(Vector2 p) => popuper.LeavesFaderInPlace;

    protected override bool NeedsSeparateClick => true;
    protected override bool OnTouch(Touch touch)
    {
        PopupManager.Instance.HandleOutsideTouch(touch.Phase);
        return true;
    }
}

/// <summary>A popup that is opened with parameters of a certain type, such as <see cref="InfoParam" />.</summary>
public abstract class PopupBase<T> : PopupBase where T : class
{
    protected T Param { get; private set; } = null!;

    protected override void AfterOnSnow(object? param) => Param = param as T
        ?? throw new ArgumentException($"{popupType} needs a {typeof(T).Name}, not {param ?? "nothing"}");
}
