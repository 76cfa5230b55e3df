namespace Zimoweave;

/// <summary>Handles taps beside the card of a popup. They press its close button.</summary>
public sealed partial class PopupManager
{
    /// <summary>The popup that was in front when the touch began; null if the touch began on a figure.</summary>
    private PopupBase? touchedPopup;

    /// <summary>
    /// Handles a touch beside the card. It counts only for the popup that was in front when the touch began.
    /// </summary>
    internal void HandleOutsideTouch(TouchPhase phase)
    {
        var front = popupStack.Front;
        if (phase == TouchPhase.Press) touchedPopup = IsFigureAt(App.Current.Input.Pointer) ? null : front;
        if (phase == TouchPhase.Release && touchedPopup != null && touchedPopup == front) PressCloseButton();
    }

    /// <summary>
    /// True if there is a figure at this place, such as Zimo: a tap on it doesn't count as a tap beside the card.
    /// Figures in lists are left out, because they are on the card or scrolled out of sight.
    /// </summary>
    private bool IsFigureAt(Vector2 position)
    {
        if (popupStack.Front is not { } popup) return false;
        return popup.All<Node>().Any(node => node is IFigure && node.IsVisible && node.Up<Scroll>() == null
            && node.Bounds.Contains(position.X, position.Y));
    }

    internal void PressCloseButton()
    {
        if (popupStack.Front is not { Touchable: true } popup) return;
        // The player may be dragging a list.
        if (popup.popuper.IsTransitioning || App.Current.Input.HasMovedAway) return;
        if (popup.closeButton is { IsVisible: true, Touchable: true, OnTap: { } onTap })
            App.Current.Input.RunAsUserAction(onTap);
        else popup.HandleOutsideTap();
    }
}
