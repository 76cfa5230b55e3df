namespace Zimoweave;

/// <summary>
/// Lets a piece of the HUD step aside when a popup comes, and come back when it goes. Over the listed popups it stays,
/// and is seen above their veil.
/// </summary>
public sealed class UiPopupInteraction
{
    /// <summary>All pieces step aside, or come back, whatever popup there is, until one comes or goes.</summary>
    public static Signal GlobalPopupFocusOverrideHide => Events<UiPopupInteraction>.Get<Signal>();
    public static Signal GlobalPopupFocusOverrideShow => Events<UiPopupInteraction>.Get<Signal>();

    /// <summary>The shows that want the screen for themselves.</summary>
    private sealed class Shows : List<Node>
    {
        public readonly Signal Changed = new();
    }

    private readonly Node widget;
    private readonly PopupType[] exeptions;
    private readonly Func<PopupType, bool>? staysOver;
    private readonly bool hidden;
    private readonly float away;
    private Tween? moving;

    /// <summary>While it says yes, the piece stays away.</summary>
    public Func<bool>? ShouldStayHidden;
    public bool IsShown { get; private set; }
    /// <summary>It comes into view.</summary>
    public readonly Signal OnFocusChangedAction = new();

    /// <summary>
    /// All pieces step aside while this lasts. Over a popup that covers the show they stand as that one wants it.
    /// </summary>
    public static Lease StepAside(Node show)
    {
        var shows = App.One<Shows>();
        shows.Add(show);
        shows.Changed.Raise();
        return show.Lease("has the screen for itself", () =>
        {
            shows.Remove(show);
            shows.Changed.Raise();
        });
    }

    /// <summary>Call it when the piece enters the tree.</summary>
    /// <param name="hidden">It is seen only over its popups.</param>
    /// <param name="away">How far aside it steps; upwards is negative.</param>
    /// <param name="staysOver">Whether it stays over a popup that isn't listed.</param>
    public UiPopupInteraction(Node widget, bool hidden = false, float away = -320,
        Func<PopupType, bool>? staysOver = null, params PopupType[] exeptions)
    {
        (this.widget, this.hidden, this.away, this.exeptions) = (widget, hidden, away, exeptions);
        this.staysOver = staysOver;
        IsShown = !hidden;
        if (hidden) widget.Shift = new(0, away);
        widget.Listen(PopupManager.OnPopupFocusChanged, OnPopupFocus);
        widget.Listen(GlobalPopupFocusOverrideHide, () => GiveWay(PopupType.ShowPictogramPrgress, 0));
        widget.Listen(GlobalPopupFocusOverrideShow, () => GiveWay(PopupType.None, 0));
        widget.Listen(App.One<Shows>().Changed, () => OnPopupFocus(PopupManager.Instance.TypeInFront, true, 0));
        if (PopupManager.Instance.TypeInFront is not (var open and not PopupType.None)) return;
        OnPopupFocus(open, true, 0);
        moving?.End();
        widget.Shift = widget.Shift with { Y = IsShown ? 0 : away };
    }

    private void OnPopupFocus(PopupType type, bool isIn, float uiDelay)
    {
        if (!isIn) return;
        bool isShowOn = App.One<Shows>().Any(PopupManager.Instance.popupStack.ShowsInFront);
        GiveWay(isShowOn ? PopupType.ShowPictogramPrgress : type, uiDelay);
    }

    private void GiveWay(PopupType type, float uiDelay)
    {
        bool listed = type != PopupType.None && (exeptions.Contains(type) || staysOver?.Invoke(type) == true);
        if (listed || type == PopupType.None || hidden) widget.Lift = listed ? Layers.Counter : 0;
        if (listed || (type == PopupType.None && !hidden)) ShowMe(uiDelay);
        else HideMe();
    }

    public void HideMe()
    {
        if (!IsShown) return;
        IsShown = false;
        Move(away, 0);
    }

    public void ShowMe(float delay = 0)
    {
        if (IsShown || ShouldStayHidden?.Invoke() == true) return;
        IsShown = true;
        Move(0, delay);
        OnFocusChangedAction.Raise();
    }

    private void Move(float to, float delay)
    {
        float from = widget.Shift.Y;
        moving?.End();
        if (widget.Shown) moving = widget.Tween(.25f, t => Set(from + (to - from) * t), delay: delay);
        else Set(to);

        void Set(float y) => widget.Shift = widget.Shift with { Y = y };
    }
}
