namespace Zimoweave;

public enum PopupState { INACTIVE, ACTIVE, HIDDEN }

/// <summary>One popup that is shown, hidden behind a newer one, or still to come.</summary>
public sealed class PopupStackElement(PopupType type)
{
    public readonly PopupType type = type;
    public PopupState state;
    /// <summary>None while the popup waits for its turn.</summary>
    public PopupBase? popupBase;
    public object? param;
    public Action? onCloseCallback, onShowCallback, onHideCallback;
    /// <summary>The popup that stays visible underneath.</summary>
    public PopupStackElement? popupBeforeMe;
    public PopupInfo? info;
    public string popup_spec = "";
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
