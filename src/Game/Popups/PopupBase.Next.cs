namespace Zimoweave;

// What comes after a popup: another popup, or the next level.
public abstract partial class PopupBase
{
    /// <summary>
    /// Adds an action that runs when the popup has left the screen, before anything else that waits for that.
    /// </summary>
    protected Action? whenClosed { set => onHideCallback = value + onHideCallback; }

    /// <summary>True if something waits for the popup to close.</summary>
    protected bool IsAwaited => onHideCallback != null;

    /// <summary>Closes the popup, and then runs the action.</summary>
    protected void CloseAnd(Action action)
    {
        whenClosed = action;
        Close();
    }

    /// <summary>Closes the popup and the ones behind it from which it was opened, and then runs the action.</summary>
    protected void CloseAllAnd(Action action)
    {
        PopupManager.Instance.CloseHidden();
        CloseAnd(action);
    }

    /// <summary>
    /// Shows the gifts that the player hasn't seen because the popup closed early. Call this in OnLeave. Whatever comes
    /// next waits for it.
    /// </summary>
    protected void ShowMissedGifts(ZimoRewardsHolder unseen)
    {
        if (unseen.TotalCount == 0) return;
        var nextCallback = onHideCallback;
        onHideCallback =
            () => PopupManager.Instance.ShowPopupNow(PopupType.Reward, unseen, onHideCallback: nextCallback);
    }

    /// <summary>
    /// Closes the popup and starts the next level, unless a mission waits to be solved on the map.
    /// </summary>
    protected void PlayNextLevel() => CloseAllAnd(PlayLevelButtonUi.PlayNextLevel);

    /// <summary>
    /// Closes the popup and starts the next level, or solves the mission that waits on the map.
    /// </summary>
    protected void PlayOrSolveMission() => CloseAllAnd(PlayLevelButtonUi.PlayOrSolveMission);

    /// <summary>
    /// Closes the popup and opens the next level, if there is one, even if a mission waits to be solved on the map.
    /// </summary>
    protected void PlayLevel()
    {
        if (Game.currentLevel >= Game.maxLevel) PlayNextLevel();
        else CloseAllAnd(() => PendingActions.Instance.RunAfterInteractions(ShowLevelPopup));
    }

    private static void ShowLevelPopup()
    {
        bool isTimedLevel = Player.TimedLevels.TimeForATimedLevel();
        PopupManager.Instance.ShowPopupLater(isTimedLevel ? PopupType.TimedLevelPlay : PopupType.LevelPlay);
    }
}
