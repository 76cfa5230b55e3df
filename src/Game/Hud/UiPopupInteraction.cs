namespace Zimoweave;

/// <summary>
/// Moves a piece of the HUD off the screen when a popup opens, and back when it closes. Over the popups that are listed
/// for it, the piece stays and is drawn above their veil.
/// </summary>
public sealed class UiPopupInteraction
{
    /// <summary>
    /// These two signals hide or show all pieces of the HUD, whatever popup is open, until the next popup opens or
    /// closes.
    /// </summary>
    public static Signal GlobalPopupFocusOverrideHide => Events<UiPopupInteraction>.Get<Signal>();
    public static Signal GlobalPopupFocusOverrideShow => Events<UiPopupInteraction>.Get<Signal>();

    /// <summary>The animations that currently need the whole screen.</summary>
    private sealed class FullScreenAnimations : List<Node>
    {
        public readonly Signal Changed = new();
    }

    /// <summary>Stands for any popup over which no piece of the HUD is shown.</summary>
    private const PopupType PopupWithoutHud = PopupType.ShowPictogramPrgress;

    /// <summary>The piece of the HUD.</summary>
    private readonly Node widget;
    /// <summary>The popups over which the piece stays.</summary>
    private readonly PopupType[] exeptions;
    private readonly Func<PopupType, bool>? staysOver;
    /// <summary>True if the piece is hidden while no popup is open.</summary>
    private readonly bool hidden;
    private readonly float hiddenOffset;
    private Tween? slideTween;
    private Routine? descent;

    /// <summary>The piece stays hidden while this returns true.</summary>
    public Func<bool>? ShouldStayHidden;
    public bool IsShown { get; private set; }
    /// <summary>Raised when the piece comes back into view.</summary>
    public readonly Signal OnFocusChangedAction = new();

    /// <summary>
    /// Hides the whole HUD until the returned lease ends, for an animation that needs the whole screen. While a popup
    /// covers that animation, the HUD follows the popup's rules instead.
    /// </summary>
    public static Lease HideHud(Node animation)
    {
        var animations = App.Get<FullScreenAnimations>();
        animations.Add(animation);
        animations.Changed.Raise();
        return animation.Lease("has the screen for itself", () =>
        {
            animations.Remove(animation);
            animations.Changed.Raise();
        });
    }

    /// <summary>Connects a piece of the HUD with the popups. Create this object in the piece's OnEnter.</summary>
    /// <param name="onlyOverPopups">True if the piece is seen only over the popups in its list.</param>
    /// <param name="away">How far the piece moves to leave the screen; negative values go upwards.</param>
    /// <param name="staysOver">Returns true if the piece stays over a popup that isn't in the list.</param>
    public UiPopupInteraction(Node piece, bool onlyOverPopups = false, float away = -320,
        Func<PopupType, bool>? staysOver = null, params PopupType[] exeptions)
    {
        this.widget = piece;
        this.hidden = onlyOverPopups;
        hiddenOffset = away;
        this.exeptions = exeptions;
        this.staysOver = staysOver;
        IsShown = !onlyOverPopups;
        if (onlyOverPopups) piece.Translation = new(0, away);
        piece.Listen(PopupManager.OnPopupFocusChanged, OnPopupFocus);
        piece.Listen(GlobalPopupFocusOverrideHide, () => UpdateVisibility(PopupWithoutHud, 0));
        piece.Listen(GlobalPopupFocusOverrideShow, () => UpdateVisibility(PopupType.None, 0));
        piece.Listen(App.Get<FullScreenAnimations>().Changed, () =>
            OnPopupFocus(PopupManager.Instance.TypeInFront, true, 0));
        var popupInFront = PopupManager.Instance.TypeInFront;
        if (popupInFront == PopupType.None) return;
        OnPopupFocus(popupInFront, true, 0);
        slideTween?.End();
        piece.Translation = piece.Translation with { Y = IsShown ? 0 : away };
    }

    private void OnPopupFocus(PopupType type, bool getsFocus, float uiDelay)
    {
        if (!getsFocus) return;
        bool isAnimationUncovered = App.Get<FullScreenAnimations>().Any(PopupManager.Instance.popupStack.IsUncovered);
        UpdateVisibility(isAnimationUncovered ? PopupWithoutHud : type, uiDelay);
    }

    private void UpdateVisibility(PopupType type, float uiDelay)
    {
        bool staysVisible = type != PopupType.None && (exeptions.Contains(type) || staysOver?.Invoke(type) == true);
        descent?.End();
        // A piece that slides away while it is drawn above a popup stays above it.
        if (staysVisible) widget.OverlayOrder = ScreenLayers.Counter;
        else if (type == PopupType.None) descent = widget.Start(Descend());
        if (staysVisible || (type == PopupType.None && !hidden)) ShowMe(uiDelay);
        else HideMe();
    }

    /// <summary>
    /// Draws the piece in its usual place again, as soon as the last popup and its veil have gone. Until then, they
    /// would cover or darken it.
    /// </summary>
    private Steps Descend()
    {
        yield return Wait.Until(() => !PopupManager.IsAnyLeaving && !PopupManager.IsScreenDark);
        widget.OverlayOrder = 0;
    }

    public void HideMe()
    {
        if (!IsShown) return;
        IsShown = false;
        Move(hiddenOffset, 0);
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
        float from = widget.Translation.Y;
        slideTween?.End();
        if (widget.IsVisible) slideTween = widget.Tween(.25f, t => Set(from + (to - from) * t), delay: delay);
        else Set(to);

        void Set(float y) => widget.Translation = widget.Translation with { Y = y };
    }
}
