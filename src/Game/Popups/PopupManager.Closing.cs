namespace Zimoweave;

/// <summary>How popups go: one, all, or those that still wait.</summary>
public sealed partial class PopupManager
{
    private Routine? enablingBackButton;

    /// <summary>Closes the popup of this type as its own button would.</summary>
    public void ClosePopupByType(PopupType type) => RetrievePopupBaseByType(type)?.Close(true);

    /// <summary>Takes a popup away without further ado, and shows the next.</summary>
    public void RemovePopupByType(PopupType type)
    {
        RemovePopupFromStack(type);
        ShowPopupFromTop();
    }

    /// <summary>Takes a popup away without further ado, and leaves the screen to the caller.</summary>
    public void RemovePopupFromStack(PopupType type) => Remove(popupStack.GetIfExists(type));

    /// <summary>A popup's exit has ended.</summary>
    internal void RemovePopup(PopupBase popup)
    {
        Remove(popupStack.popupList.Find(e => e.popupBase == popup));
        ShowPopupFromTop();
    }

    private void Remove(PopupStackElement? element)
    {
        bool isInFront = element == popupStack.Shown;
        if (popupStack.Remove(element)) Destroy(element!, isInFront);
    }

    /// <summary>Closes all popups, and calls back when the last has gone.</summary>
    public Steps CloseAllPopups(Action? callbackOnAllClosed)
    {
        CloseAllPopups();
        for (int frame = 1; popupStack.Count > 0 && frame < 1000; frame++) yield return null;
        callbackOnAllClosed?.Invoke();
    }

    public void CloseAllPopups()
    {
        foreach (var element in popupStack.popupList.ToArray()) element.popupBase?.Close(true);
    }

    /// <summary>Those behind the one in front, but for what wants an answer.</summary>
    internal void CloseHidden()
    {
        foreach (var element in popupStack.popupList.FindAll(e => e.state == PopupState.HIDDEN))
            if (element.popupBase is { canBeClosed: true } hidden) hidden.Close();
    }

    /// <summary>
    /// Takes all popups away at once, shown or waiting: nothing is called back. One that goes may ask for another: that
    /// goes, too.
    /// </summary>
    public void HideAllPopups()
    {
        for (int i = 0; i < popupStack.Count; i++) popupStack.popupList[i].popupBase?.Remove();
        popupStack.popupList.Clear();
        fader.Touchable = false;
        fader.FadeTo(0);
    }

    /// <summary>Forgets the popups that wait or are hidden behind the current one.</summary>
    public void RemoveQueuedPopups()
    {
        foreach (var element in popupStack.popupList.FindAll(e => e.state != PopupState.ACTIVE))
        {
            popupStack.Remove(element);
            element.popupBase?.Remove();
        }
    }

    /// <summary>Drops all that waits, here and on the map: the player goes another way.</summary>
    public void CancelAllQueues()
    {
        Game.interruptedFlow = true;
        RemoveQueuedPopups();
        Game.ClearMapInteractions();
    }

    /// <summary>The back key does nothing for so many seconds. A second call meanwhile changes nothing.</summary>
    public void DisableBackButton(float duration)
    {
        if (enablingBackButton is not { Ended: false }) enablingBackButton = Start(Pause());
        Steps Pause() { yield return Wait.Seconds(duration); }
    }

    /// <summary>Closes the popup in front, or lets it answer the back key its own way. False: there is none.</summary>
    public bool CloseLastPopup()
    {
        if (popupStack.Front is not { } popup) return popupStack.Count > 0;
        if (popup.All<Node>().LastOrDefault(node => node is ISmallQuestion && node.Shown) is ISmallQuestion question)
            question.Refuse();
        else if (popup.canBeClosed) popup.Close(true);
        else
        {
            App.Current.Input.Answer(popup.BackButtonClose);
            popup.ShowWayOn();
        }
        return true;
    }
}
