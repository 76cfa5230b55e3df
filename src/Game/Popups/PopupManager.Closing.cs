namespace Zimoweave;

/// <summary>Closes popups: one, all, or those that are still waiting.</summary>
public sealed partial class PopupManager
{
    /// <summary>The number of frames after which <see cref="CloseAllPopups(Action)"/> stops waiting.</summary>
    private const int MaxClosingFrames = 1000;

    /// <summary>While this runs, the back key is disabled.</summary>
    private Routine? backButtonPause;

    /// <summary>Closes the popup of this type as its own button would.</summary>
    public void ClosePopupByType(PopupType type) => RetrievePopupBaseByType(type)?.Close(true);

    /// <summary>Removes a popup without its transition and callbacks, and shows the next one.</summary>
    public void RemovePopupByType(PopupType type)
    {
        RemovePopupFromStack(type);
        ShowPopupFromTop();
    }

    /// <summary>Removes a popup without its transition and callbacks. No other one is shown.</summary>
    public void RemovePopupFromStack(PopupType type) => Remove(popupStack.GetIfExists(type));

    /// <summary>Removes a popup when its transition out has ended, and shows the next one.</summary>
    internal void RemovePopup(PopupBase popup)
    {
        Remove(popupStack.popupList.Find(e => e.popupBase == popup));
        ShowPopupFromTop();
    }

    private void Remove(PopupStackElement? element)
    {
        bool wasInFront = element == popupStack.FrontElement;
        if (popupStack.Remove(element)) Destroy(element!, wasInFront);
    }

    /// <summary>Closes all popups, and calls back when the last has gone.</summary>
    public Steps CloseAllPopups(Action? callbackOnAllClosed)
    {
        CloseAllPopups();
        for (int frame = 1; popupStack.Count > 0 && frame < MaxClosingFrames; frame++) yield return null;
        callbackOnAllClosed?.Invoke();
    }

    public void CloseAllPopups()
    {
        foreach (var element in popupStack.popupList.ToArray()) element.popupBase?.Close(true);
    }

    /// <summary>Closes the popups behind the one in front, except those that need an answer.</summary>
    internal void CloseHidden()
    {
        foreach (var element in popupStack.popupList.FindAll(e => e.state == PopupState.HIDDEN))
            if (element.popupBase is { canBeClosed: true } popup) popup.Close();
    }

    /// <summary>
    /// Removes all popups at once, shown or waiting, without any callbacks. A popup that is removed may open another
    /// one, which is removed, too.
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

    /// <summary>Drops everything that waits, here and on the map, because the player goes somewhere else.</summary>
    public void CancelAllQueues()
    {
        Game.interruptedFlow = true;
        RemoveQueuedPopups();
        Game.ClearMapInteractions();
    }

    /// <summary>Disables the back key for some seconds. A second call during that time changes nothing.</summary>
    public void DisableBackButton(float duration)
    {
        if (!backButtonPause.IsRunning) backButtonPause = Start(WaitForEnd());

        Steps WaitForEnd()
        {
            yield return Wait.Seconds(duration);
        }
    }

    /// <summary>
    /// Closes the popup in front, or lets it handle the back key itself. Returns false if no popup is open or waiting.
    /// </summary>
    public bool CloseLastPopup()
    {
        if (popupStack.Front is not { } popup) return popupStack.Count > 0;
        var question = popup.All<Node>().Where(node => node.IsVisible).OfType<ISmallQuestion>().LastOrDefault();
        if (question != null) question.Refuse();
        else if (popup.canBeClosed) popup.Close(true);
        else
        {
            App.Current.Input.RunAsUserAction(popup.BackButtonClose);
            popup.HintMainButton();
        }
        return true;
    }
}
