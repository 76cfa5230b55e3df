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

    internal bool LiesOver(PopupStackElement other) =>
        popupBeforeMe is { } before && (before == other || before.LiesOver(other));

    /// <summary>Somebody has something to tell with it, or waits for its end: no other can stand for it.</summary>
    public bool HasWords =>
        param != null || onCloseCallback != null || onShowCallback != null || onHideCallback != null;
}

/// <summary>All popups, from the one shown last (index 0) to the one in front.</summary>
public sealed class PopupStack
{
    public readonly List<PopupStackElement> popupList = [];

    public int Count => popupList.Count;
    public PopupStackElement? Peek() => popupList.LastOrDefault();
    /// <summary>The one that the player sees: another may wait on top of it.</summary>
    public PopupStackElement? Shown => popupList.FindLast(e => e.state == PopupState.ACTIVE);
    public PopupBase? Front => Shown?.popupBase;

    /// <summary>No other popup lies over it: one that is just leaving doesn't count.</summary>
    public bool ShowsInFront(Node? node)
    {
        var home = node as PopupBase ?? node?.Up<PopupBase>();
        return popupList.FindLast(e => e.state == PopupState.ACTIVE
            && (e.popupBase == home || e.popupBase is { IsClosing: false }))?.popupBase == home;
    }

    public void Push(PopupStackElement element) => popupList.Add(element);
    public void Insert(PopupStackElement element) => popupList.Insert(0, element);

    /// <summary>It comes when <paramref name="open"/> has gone, after others of its type that wait for that.</summary>
    public void InsertBehind(PopupStackElement open, PopupStackElement element)
    {
        int at = popupList.IndexOf(open);
        while (at > 0 && popupList[at - 1] is { state: PopupState.INACTIVE } before && before.type == open.type) at--;
        popupList.Insert(at, element);
        element.popupBeforeMe = open.popupBeforeMe;
    }

    public PopupStackElement? GetIfExists(PopupType type) => popupList.Find(e => e.type == type);
    public bool Contains(PopupType type) => GetIfExists(type) != null;
    public bool Remove(PopupStackElement? element) => element != null && popupList.Remove(element);
}
