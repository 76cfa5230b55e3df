namespace Zimoweave;

public enum PopupState { INACTIVE, ACTIVE, HIDDEN }

/// <summary>One popup that is shown, hidden behind a newer one, or still to come, and what was said with it.</summary>
public sealed record PopupStackElement(PopupType type, object? param, Action? onCloseCallback, Action? onShowCallback,
    Action? onHideCallback, PopupInfo? info, string popup_spec)
{
    public PopupState state;
    /// <summary>None while the popup waits for its turn.</summary>
    public PopupBase? popupBase;
    /// <summary>The popup that stays visible underneath.</summary>
    public PopupStackElement? popupBeforeMe;
}

/// <summary>All popups, from the one shown last (index 0) to the one in front.</summary>
public sealed class PopupStack
{
    public readonly List<PopupStackElement> popupList = [];

    public int Count => popupList.Count;
    public PopupStackElement? Peek() => popupList.LastOrDefault();
    public void Push(PopupStackElement element) => popupList.Add(element);
    public void Insert(PopupStackElement element) => popupList.Insert(0, element);
    public PopupStackElement? GetIfExists(PopupType type) => popupList.Find(e => e.type == type);
    public bool Contains(PopupType type) => GetIfExists(type) != null;
    public bool Remove(PopupStackElement? element) => element != null && popupList.Remove(element);
}
