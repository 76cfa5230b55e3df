namespace Zimoweave;

/// <summary>Whether a popup still waits for its turn (INACTIVE), is open, or is hidden behind a newer one.</summary>
public enum PopupState { INACTIVE, ACTIVE, HIDDEN }

/// <summary>
/// A popup that is shown, hidden behind a newer one, or still waiting, with the parameters of the call that opened it.
/// </summary>
public sealed record PopupStackElement(PopupType type, object? param, Action? onCloseCallback, Action? onShowCallback,
    Action? onHideCallback, PopupInfo? info, string popup_spec)
{
    public PopupState state;
    /// <summary>Null while the popup waits for its turn.</summary>
    public PopupBase? popupBase;
    /// <summary>The popup that stays visible underneath.</summary>
    public PopupStackElement? popupBeforeMe;

    internal bool LiesOver(PopupStackElement other) =>
        popupBeforeMe is { } elementBelow && (elementBelow == other || elementBelow.LiesOver(other));

    /// <summary>
    /// True if the popup was opened with parameters or callbacks. No other popup of its type can take its place then.
    /// </summary>
    public bool HasArguments =>
        param != null || onCloseCallback != null || onShowCallback != null || onHideCallback != null;
}

/// <summary>
/// All popups. When one closes, the last in the list is next; the one at index 0 has its turn after all others. Waiting
/// popups can therefore lie after the open one.
/// </summary>
public sealed class PopupStack
{
    public readonly List<PopupStackElement> popupList = [];

    public int Count => popupList.Count;
    public PopupStackElement? Peek() => popupList.LastOrDefault();
    /// <summary>The popup that the player sees in front. Above it there may be others that still wait.</summary>
    public PopupStackElement? FrontElement => popupList.FindLast(e => e.state == PopupState.ACTIVE);
    public PopupBase? Front => FrontElement?.popupBase;

    /// <summary>True if no other popup covers the node. A popup that is just closing doesn't count.</summary>
    public bool IsUncovered(Node? node)
    {
        var popup = node as PopupBase ?? node?.Up<PopupBase>();
        var front = popupList.FindLast(e => e.state == PopupState.ACTIVE
            && (e.popupBase == popup || e.popupBase is { IsClosing: false }));
        return front?.popupBase == popup;
    }

    public void Push(PopupStackElement element) => popupList.Add(element);
    /// <summary>Adds a popup that has its turn after all others.</summary>
    public void Insert(PopupStackElement element) => popupList.Insert(0, element);

    /// <summary>
    /// Queues a popup until <paramref name="shown"/> has closed. Those of the same type that already wait for that come
    /// first.
    /// </summary>
    public void InsertBehind(PopupStackElement shown, PopupStackElement element)
    {
        int index = popupList.IndexOf(shown);
        while (index > 0 && WaitsForShown(popupList[index - 1])) index--;
        popupList.Insert(index, element);
        element.popupBeforeMe = shown.popupBeforeMe;

        bool WaitsForShown(PopupStackElement other) =>
            other.state == PopupState.INACTIVE && other.type == shown.type;
    }

    public PopupStackElement? GetIfExists(PopupType type) => popupList.Find(e => e.type == type);
    public bool Contains(PopupType type) => GetIfExists(type) != null;
    public bool Remove(PopupStackElement? element) => element != null && popupList.Remove(element);
}
