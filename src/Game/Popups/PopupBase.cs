namespace Zimoweave;

/// <summary>
/// A popup. Write a class named after its <see cref="PopupType"/> with "Popup" behind, and return its tree from
/// <see cref="Build"/>: the way in and out, the veil, the back key and the stack are done here.
/// </summary>
public abstract partial class PopupBase : Node
{
    private enum Leaving { No, Hidden, Closed }

    private Leaving leaving, wanted;
    private Action? onCloseCallback, onHideCallback, onceIn;
    private Routine? show;

    protected PopupBase()
    {
        (Width, Height, ComesWhole) = (Length.Fill, Length.Fill, true);
        popuper = new Popuper(this);
    }

    public PopupType popupType { get; internal set; }
    /// <summary>It goes for good, at once or when it has come in.</summary>
    internal bool IsClosing => leaving == Leaving.Closed || wanted == Leaving.Closed;
    internal bool IsArriving => leaving == Leaving.No && popuper.IsTransitioning;
    public readonly Popuper popuper;
    /// <summary>What analytics hears of it, unless whoever opens it says more.</summary>
    public virtual string Spec => "";
    /// <summary>False: the back key calls <see cref="BackButtonClose"/> instead of closing.</summary>
    public bool canBeClosed { get; protected set; } = true;
    /// <summary>What a tap beside the card presses: the button named "close", unless the popup sets another.</summary>
    public Button? closeButton { get; protected set; }
    /// <summary>The bar below the map has led here. Its buttons lead away again, so no cross is needed.</summary>
    protected bool IsFromBar { get; private set; }
    /// <summary>
    /// What the player's choice leads to, once the popup has left the screen: before anything else that waits.
    /// </summary>
    protected Action? whenGone { set => onHideCallback = value + onHideCallback; }
    /// <summary>Whoever opened it goes on when it has left.</summary>
    protected bool IsAwaited => onHideCallback != null;
    /// <summary>For <see cref="Open"/>: happens once, when the popup has come in.</summary>
    protected Action whenIn { set => onceIn = value; }
    /// <summary>Gifts that the player has already, and that the popup shows one after another: the next ones.</summary>
    public virtual IEnumerable<Reward> StillToShow => [];
    /// <summary>Counters that are seen above this popup appear so many seconds after it.</summary>
    public float uiInteractionDelay { get; protected set; }

    /// <summary>The popup as a tree.</summary>
    protected abstract Node Build();

    /// <summary>Takes the parameters with which the popup was opened, before it is built.</summary>
    protected virtual void AfterOnSnow(object? param) { }

    internal void OnShow(object? param, Action? closed, Action? shown, Action? hidden)
    {
        (onCloseCallback, onHideCallback, IsFromBar) = (closed, hidden, param is BottomButton.FromHere);
        CameByItself = !App.Current.Input.IsAnswering;
        if (!CameByItself) Game.ForgetTap();
        if (shown != null) Log.Guard(shown, this);
        AfterOnSnow(param);
        Add(PutUp());
        FindCloseButton();
        Listen(popuper.OnEntryTransition, Arrive);
        Listen(popuper.OnExitTransition, Hide);
        Listen(PopupManager.OnPopupFocusChanged, OnFocusChanged);
        Start(MakeWay());
        Open();
    }

    /// <summary>Comes in: at first, and again when a popup that hid it has gone.</summary>
    public virtual void Open() => ComeIn();

    /// <summary>It was on its way out, or out of sight. What went on in it goes on, also its way out for good.</summary>
    internal void Reopen()
    {
        if (IsClosing) return;
        bool isBack = Waits;
        (Waits, leaving, wanted) = (false, Leaving.No, Leaving.No);         // it may come in only later
        if (isBack) Open();
        else ComeIn();
    }

    private void ComeIn()
    {
        Touchable = true;
        Find<Card>()?.PlacePicture();                   // what fills the screen comes in another way
        popuper.DoTransitionIn();
        if (!App.Current.Input.IsAnswering && IsCostly) Start(StandStill());
    }

    /// <summary>Closes the popup for good.</summary>
    public void Close() => Close(true);

    /// <summary>
    /// Goes out, for good or only behind a newer popup. While it still comes in, it finishes that first; only
    /// when a newer one comes at the same moment it isn't seen at all.
    /// </summary>
    public virtual void Close(bool shouldDestroy)
    {
        var way = shouldDestroy ? Leaving.Closed : Leaving.Hidden;
        if (way <= leaving) return;
        Touchable = false;                              // one answer is enough
        if (leaving == Leaving.No && popuper.IsTransitioning)
        {
            if (way > wanted) wanted = way;
            if (wanted == Leaving.Closed || !popuper.IsUnseen) return;
        }
        bool alreadyGoing = leaving == Leaving.Hidden;
        leaving = way;
        if (!alreadyGoing) SpeechBubbleManager.DismissTips();     // it told of something in here
        if (shouldDestroy) CallOnce(ref onCloseCallback);
        if (!alreadyGoing) popuper.DoTransitionOut();
        else if (!popuper.IsTransitioning) Hide();      // it was out of sight already
    }

    /// <summary>Closes, and this comes next.</summary>
    protected void CloseAnd(Action then)
    {
        whenGone = then;
        Close();
    }

    /// <summary>The same, and the player is done with what this popup was opened from, too.</summary>
    protected void LeadOn(Action then)
    {
        PopupManager.Instance.CloseHidden();
        CloseAnd(then);
    }

    /// <summary>
    /// For <see cref="OnLeave"/>: who goes before all gifts were seen sees the others now. What comes next waits for
    /// that.
    /// </summary>
    protected void ShowFirst(ZimoRewardsHolder unseen)
    {
        if (unseen.TotalCount == 0) return;
        var next = onHideCallback;
        onHideCallback = () => PopupManager.Instance.ShowPopupNow(PopupType.Reward, unseen, onHideCallback: next);
    }

    /// <summary>Closes, and leads on to the next level.</summary>
    protected void PlayOn() => LeadOn(PlayLevelButtonUi.PlayOn);
    /// <summary>The same; but if a place waits to come alive, that does.</summary>
    protected void PlayOrBuild() => LeadOn(PlayLevelButtonUi.PlayOrBuild);
    /// <summary>Closes, and opens the next level, if there is one, whatever place waits.</summary>
    protected void PlayLevel()
    {
        if (Game.currentLevel >= Game.maxLevel) PlayOn();
        else LeadOn(() => Game.AfterWhatIsDue(() => PopupManager.Instance.ShowPopupLater(
            Player.TimedLevels.TimeForATimedLevel() ? PopupType.TimedLevelPlay : PopupType.LevelPlay)));
    }

    /// <summary>No other popup hides it, or lies over it.</summary>
    internal bool IsInFront => PopupManager.Instance.popupStack.Front == this;

    /// <summary>
    /// The popup's show: it begins once. While another popup hides this one it stands still, and then it goes on.
    /// </summary>
    protected void Perform(Func<Steps> steps) => show ??= Start(steps());

    /// <summary>Another popup over this one, until the player has closed it.</summary>
    protected static Steps ShowOver(PopupType popup, object? param = null, PopupInfo? info = null)
    {
        bool isSeen = false;
        PopupManager.Instance.ShowPopupNow(popup, param, onHideCallback: () => isSeen = true,
            showOverCurrentPopup: true, popupInfo: info);
        yield return Wait.Until(() => isSeen);
    }

    /// <summary>Plays it to its end; a tap cuts it short.</summary>
    protected Steps Watch(Clip clip)
    {
        var playing = Play(clip);
        var skip = Add(new TapAnywhere(playing.Finish));
        try { yield return playing; }
        finally { skip.Remove(); }
    }

    private void Arrive()
    {
        if (wanted != Leaving.No) Close(wanted == Leaving.Closed);
        CallOnce(ref onceIn);
    }

    private void Hide()
    {
        if (leaving == Leaving.Hidden)
        {
            Waits = true;
            return;
        }
        using var unseen = new HeldBack(PopupManager.Instance, StillToShow);        // until what shows them has come
        PopupManager.Instance.RemovePopup(this);
        CallOnce(ref onHideCallback);
    }

    private void CallOnce(ref Action? callback)
    {
        var call = callback;
        callback = null;
        if (call != null) Log.Guard(call, this);
    }

    private void OnFocusChanged(PopupType type, bool isIn, float uiDelay)
    {
        if (type != popupType || isIn && Waits) return;
        if (isIn) OnFocus(); else OnDefocus();
    }

    /// <summary>It is the popup in front now.</summary>
    protected virtual void OnFocus() { }
    protected virtual void OnDefocus() { }

    /// <summary>The back key, where it doesn't simply close the popup.</summary>
    public virtual void BackButtonClose() =>
        DebugLogger.LogError(LoggingTopic.Popup, $"Closed by BackButton {popupType}");

    /// <summary>Who tries to wave away a popup that wants an answer sees its main button hop.</summary>
    internal void ShowWayOn()
    {
        if (leaving != Leaving.No) return;
        foreach (var button in All<BigButton>())
            if (button is { Shown: true, Interactable: true, Scale: 1 } && button.Tone == Tone.Warm)
                button.Tween(.45f, t => button.Scale = 1 + .09f * t, Ease.Punch(2));
    }

    /// <summary>It has no cross, but a tap beside its card closes it.</summary>
    internal bool IsLeftBeside => IsFromBar && canBeClosed;

    /// <summary>A tap beside its card, where no cross is seen.</summary>
    internal void TapBeside()
    {
        if (IsLeftBeside) Close();
        else ShowWayOn();
    }

    /// <summary>Beside its card a popup lets touches through to the veil, if that lies right behind it.</summary>
    protected override bool Covers(Vector2 p) => popuper.LeavesFader;

    protected override bool WantsOwnClick => true;
    protected override bool OnTouch(Touch touch)
    {
        PopupManager.Instance.TouchBeside(touch.Phase);
        return true;
    }
}

/// <summary>A popup that is opened with a record of its own, such as <see cref="InfoParam"/>.</summary>
public abstract class PopupBase<T> : PopupBase where T : class
{
    protected T Param { get; private set; } = null!;

    protected override void AfterOnSnow(object? param) => Param = param as T
        ?? throw new ArgumentException($"{popupType} needs a {typeof(T).Name}, not {param ?? "nothing"}");
}
