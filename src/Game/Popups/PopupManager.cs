namespace Zimoweave;

/// <summary>Opens every popup of the game, keeps those that wait, and shows the next when one has gone.</summary>
public sealed partial class PopupManager : Owner
{
    private readonly Signal<PopupType, bool, float> focusChanged = new();
    private readonly Node layer;
    private readonly PopupFader fader;
    private int topOrder;

    public readonly PopupStack popupStack = new();
    public readonly KeyboardFocus Keys = new();

    public static PopupManager Instance => App.Get<PopupManager>();

    /// <summary>
    /// Raised when a popup gets (true) or loses (false) the focus, with the delay for its counters in seconds. (None,
    /// true): all popups have closed.
    /// </summary>
    public static Signal<PopupType, bool, float> OnPopupFocusChanged => Instance.focusChanged;

    /// <summary>The number of popups that are moving in or out now.</summary>
    public static int TransitionsInProgress =>
        Instance.layer.Children.Count(n => n is PopupSnapshot or PopupBase { popuper.IsTransitioning: true });
    /// <summary>True while a popup that has closed is still visible.</summary>
    public static bool IsAnyLeaving =>
        Instance.layer.Children.Any(n => n is PopupSnapshot or PopupBase { IsClosing: true });
    /// <summary>True while a popup's veil darkens the screen, also when that popup has already gone.</summary>
    public static bool IsScreenDark => Instance.fader.IsDark;

    public PopupManager()
    {
        layer = App.Current.Root.Add(new PopupLayer(popupStack));
        fader = layer.Add(new PopupFader(HandleOutsideTouch));
        fader.Touchable = false;
        Own(Keys);
        Listen(focusChanged, OnPopupFocus);
        Listen(App.Current.Input.BackKey, BackButtonControl);
        Listen(LanguageController.Instance.Changed, _ => RemoveHidden());
    }

    // ---- opening

    /// <summary>
    /// Opens a popup at once, in front of the current one, which is hidden unless showOverCurrentPopup is set. If a
    /// popup of this type is open already, it comes to the front. But if this call has parameters or callbacks, another
    /// popup opens when the first has closed.
    /// </summary>
    public void ShowPopupNow(PopupType popupType, object? param = null, Action? onCloseCallback = null,
        Action? onShowCallback = null, Action? onHideCallback = null, bool showOverCurrentPopup = false,
        PopupInfo? popupInfo = null, string popup_spec = "", bool skipShowPopupEvent = false) =>
        Open(new(popupType, param, onCloseCallback, onShowCallback, onHideCallback, popupInfo, popup_spec),
            showOverCurrentPopup, skipShowPopupEvent);

    /// <summary>Opens a popup when all others have closed, or at once if there are none.</summary>
    public void ShowPopupLater(PopupType popupType, object? param = null, Action? onCloseCallback = null,
        Action? onShowCallback = null, Action? onHideCallback = null, PopupInfo? popupInfo = null,
        string popup_spec = "") =>
        OpenOrWait(new(popupType, param, onCloseCallback, onShowCallback, onHideCallback, popupInfo, popup_spec),
            popupStack.Insert);

    /// <summary>Opens a popup as soon as the current one has closed, before all others that wait.</summary>
    public void ShowPopupLaterImmediately(PopupType popupType, object? param = null, Action? onCloseCallback = null,
        Action? onShowCallback = null, Action? onHideCallback = null, PopupInfo? popupInfo = null,
        string popup_spec = "") =>
        OpenOrWait(new(popupType, param, onCloseCallback, onShowCallback, onHideCallback, popupInfo, popup_spec),
            popupStack.Push);

    private void OpenOrWait(PopupStackElement element, Action<PopupStackElement> enqueue)
    {
        if (popupStack.Count == 0) Open(element, showOverCurrentPopup: false, skipShowPopupEvent: false);
        else if (!IsMissing(element.type, element.onHideCallback)) enqueue(element);
    }

    private void Open(PopupStackElement element, bool showOverCurrentPopup, bool skipShowPopupEvent)
    {
        if (IsMissing(element.type, element.onHideCallback)) return;

        // An open popup of this type can't take new parameters or open again while it closes, so the new one waits.
        var shown = popupStack.popupList.Find(e => e.type == element.type && e.state == PopupState.ACTIVE);
        if (shown != null && (element.HasArguments || shown.popupBase!.IsClosing))
        {
            popupStack.InsertBehind(shown, element);
            return;
        }

        if (!element.HasArguments && popupStack.GetIfExists(element.type) is { } existing)
        {
            BringBack(existing, showOverCurrentPopup, skipShowPopupEvent);
            return;
        }

        HideFront(element, showOverCurrentPopup);
        popupStack.Push(element);
        Show(element, skipShowPopupEvent);
    }

    /// <summary>
    /// Brings an open popup to the front as it is, with the popups that it has opened over itself, since it waits for
    /// them.
    /// </summary>
    private void BringBack(PopupStackElement existing, bool showOverCurrentPopup, bool skipShowPopupEvent)
    {
        var group = popupStack.popupList.FindAll(element => element == existing || element.LiesOver(existing));
        if (!group.Contains(popupStack.FrontElement!)) HideFront(existing, showOverCurrentPopup);
        foreach (var element in group)
        {
            popupStack.Remove(element);
            popupStack.Push(element);
            if (element == existing || element.state != PopupState.INACTIVE) Show(element, skipShowPopupEvent);
        }
    }

    /// <summary>Hides the popup in front, or leaves it visible beneath the new one.</summary>
    private void HideFront(PopupStackElement newElement, bool showOverCurrentPopup)
    {
        if (popupStack.FrontElement is not { } current) return;
        if (showOverCurrentPopup) newElement.popupBeforeMe = current;
        else Hide(current);
    }

    /// <summary>
    /// True if there is no such popup. It then counts as shown and closed, so that nothing waits for it.
    /// </summary>
    private bool IsMissing(PopupType type, Action? onHideCallback)
    {
        if (Exists(type)) return false;
        Log.Warn($"There is no popup {type}");
        if (onHideCallback != null) Log.Guard(onHideCallback, this);
        return true;
    }

    // ---- questions

    /// <summary>True if the game has such a popup. Features offer nothing whose popup doesn't exist yet.</summary>
    public static bool Exists(PopupType type) => NodeFactory.Instance.CanCreate(type + "Popup");
    /// <summary>True if there is any popup, even if it is hidden or still waiting.</summary>
    public bool IsAnyPopupOpened() => popupStack.Count > 0;
    /// <summary>True if there is such a popup, even if it is hidden or still waiting.</summary>
    public bool IsPopupOpened(PopupType type) => popupStack.Contains(type);
    /// <summary>The type of the popup that the player sees in front.</summary>
    public PopupType TypeInFront => popupStack.FrontElement?.type ?? PopupType.None;
    /// <summary>The type of the popup on top of the stack, which may still be waiting.</summary>
    public PopupType GetCurrentPopupType() => popupStack.Peek()?.type ?? PopupType.None;
    /// <summary>
    /// Returns the newest popup of this type, even if it is hidden. Null if there is none, or if it still waits.
    /// </summary>
    public PopupBase? RetrievePopupBaseByType(PopupType type) =>
        popupStack.popupList.FindLast(e => e.type == type && e.popupBase != null)?.popupBase;

    // ---- showing and hiding

    private void Show(PopupStackElement element, bool skipShowPopupEvent = false)
    {
        if (element.state == PopupState.ACTIVE)
        {
            if (!IsOnTop(element.popupBase!)) BringToFront(element.popupBase!);
            return;
        }
        if (element is { state: PopupState.HIDDEN, popupBase: { } popup })
        {
            element.state = PopupState.ACTIVE;
            BringToFront(popup);
            popup.Reopen();
        }
        else if (!Create(element)) return;
        if (element.popupBeforeMe is { } elementBelow) focusChanged.Raise(elementBelow.type, false, 0);
        if (!skipShowPopupEvent)
        {
            string spec = element.popup_spec != "" ? element.popup_spec : element.popupBase!.Spec;
            TrackView(element.type, element.info, spec);
        }
        bool isStillInFront = popupStack.FrontElement == element;  // it may already have opened another one over itself
        if (isStillInFront)
            focusChanged.Raise(element.type, true, element.popupBase!.uiInteractionDelay);
    }

    /// <summary>Tells analytics that the player sees a popup.</summary>
    internal void TrackView(PopupType popup, PopupInfo? info = null, string spec = "") =>
        new ShowPopupEvent(popup, info, spec, RewindMoneyPrice).Send();

    /// <summary>
    /// The price in money for continuing a lost level, if the player sees that offer now; otherwise 0.
    /// </summary>
    private int RewindMoneyPrice =>
        RetrievePopupBaseByType(PopupType.LevelFailed) is LevelFailedPopup popup ? popup.offer.MoneyPrice : 0;

    private bool Create(PopupStackElement element)
    {
        try
        {
            var popup = NodeFactory.Instance.Create<PopupBase>(element.type + "Popup")!;
            popup.popupType = element.type;
            element.popupBase = popup;
            element.state = PopupState.ACTIVE;
            layer.Add(popup);
            BringToFront(popup);
            popup.OnShow(element.param, element.onCloseCallback, element.onShowCallback, element.onHideCallback);
            return true;
        }
        catch (Exception e)  // a popup that can't be built must not hold up those behind it
        {
            Log.Error(e, element.type);
            Remove(element);
            if (element.onHideCallback is { } onHide) Log.Guard(onHide, this);
            ShowPopupFromTop();
            return false;
        }
    }

    /// <summary>
    /// Removes the hidden popups after a change of the language. They are created again when they are shown next.
    /// </summary>
    private void RemoveHidden()
    {
        foreach (var element in popupStack.popupList.FindAll(e => e.state == PopupState.HIDDEN))
        {
            element.popupBase?.Remove();
            element.popupBase = null;
            element.state = PopupState.INACTIVE;
        }
    }

    private void BringToFront(PopupBase popup)
    {
        // The number between two popups is for the veil.
        topOrder += 2;
        popup.Order = topOrder;
        if (!popup.popuper.LeavesFaderInPlace) fader.MoveBehind(popup);
    }

    private bool IsOnTop(PopupBase popup) =>
        layer.Children.All(other => other is not PopupBase || other.Order <= popup.Order);

    private void Hide(PopupStackElement element)
    {
        element.popupBase!.Close(false);
        element.state = PopupState.HIDDEN;
        focusChanged.Raise(element.type, false, element.popupBase.uiInteractionDelay);
    }

    private void ShowPopupFromTop()
    {
        if (popupStack.Peek() is { } front) Show(front);
        else focusChanged.Raise(PopupType.None, true, 0);
    }

    /// <summary>
    /// Removes a popup that has left the stack. If the popup beneath is visible, it gets the focus, unless another one
    /// opens.
    /// </summary>
    private void Destroy(PopupStackElement element, bool wasInFront)
    {
        var newFront = popupStack.FrontElement;
        if (element.popupBase is { } popup)
        {
            focusChanged.Raise(element.type, false, popup.uiInteractionDelay);
            popup.Remove();
        }
        bool isNewFrontVisible = newFront != null && newFront == popupStack.Peek();
        if (wasInFront && isNewFrontVisible) focusChanged.Raise(newFront!.type, true, 0);
    }

    private void OnPopupFocus(PopupType type, bool isFocused, float delay)
    {
        fader.Touchable = popupStack.Count > 0;
        Keys.UnframePrice();
        var front = popupStack.Front;
        if (front != null) App.Current.Input.CancelTouchBelow(front);
        if (front is { popuper.LeavesFaderInPlace: false }) fader.MoveBehind(front);
        Dim(front);
        if (ZimoSceneManager.Instance.IsOutOfGameScenes()) return;
        Game.PauseGame(popupStack.Count > 0);
        InputBlockerController.BlockInput(popupStack.Count > 0, "popupBlock", BlockerType.Board);
    }

    /// <summary>
    /// Darkens what is behind the popup in front. If the popup fills the screen, there is nothing to darken.
    /// </summary>
    internal void Dim(PopupBase? front)
    {
        bool isBackgroundVisible = front is { popuper.fillsScreen: false };
        fader.FadeTo(isBackgroundVisible ? front!.popuper.faderTransparency : 0, front?.popuper.veilColour);
    }
}
