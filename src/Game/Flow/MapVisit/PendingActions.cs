namespace Zimoweave;

/// <summary>
/// Runs what the player has chosen on the map, as soon as nothing has to come first: neither popups that are due, nor
/// the server's answer whether something was paid on another device. Only the latest choice counts.
/// </summary>
public sealed class PendingActions : Owner
{
    private Routine? waitingForSync;
    /// <summary>The number of the latest action. Older ones that still wait are dropped.</summary>
    private int latestNumber;
    /// <summary>Until when, in real time, an action waits for popups that are due.</summary>
    private double waitsUntil;

    public static PendingActions Instance => App.Get<PendingActions>();

    /// <summary>
    /// True while an action waits for popups that are due. Animations that the player only watches should then not be
    /// waited for.
    /// </summary>
    public bool IsPlayerWaiting => App.Current.RealTime <= waitsUntil;

    /// <summary>
    /// Runs an action after everything that is due on the map was shown. The action is dropped if the player or one of
    /// the popups has led elsewhere, if there is a newer action, or if the player leaves the map.
    /// </summary>
    public void RunAfterInteractions(Action action)
    {
        latestNumber++;
        // The map is looked up only now, because newer data may have replaced it.
        RunWhenSynced(() => LevelsController.Instance?.Start(WaitForInteractions(action)));
    }

    private Steps WaitForInteractions(Action action)
    {
        int number = latestNumber;
        do
        {
            yield return Wait.Until(() => !GameManager.IsMapCovered());
            if (Game.mapState != SelectLevelState.AutoshowPopups) break;
            waitsUntil = App.Current.RealTime + 3;
            yield return Wait.Until(() => Game.mapState == SelectLevelState.Player || GameManager.IsMapCovered()
                || App.Current.RealTime > waitsUntil);
            // The queue waits for the map, so it was the player who has opened something else.
            if (Game.IsWaitingForMap && GameManager.IsMapCovered()) yield break;
        }
        while (GameManager.IsMapCovered());
        if (number == latestNumber) RunWhenSynced(action);
    }

    /// <summary>
    /// Runs an action that may pay something. If the player has just come back, it first waits until the server has
    /// told whether that was paid on another device. Of several taps meanwhile, only the last one counts.
    /// </summary>
    /// <param name="canPay">False if the action pays nothing. It then runs at once.</param>
    public void RunWhenSynced(Action action, bool canPay = true)
    {
        CancelWaitForSync();
        if (!canPay || WebServiceController.Instance.MayPay() == PayAnswer.Yes)
        {
            action();
            return;
        }
        waitingForSync = Start(WaitForSync(action));
        App.Current.BusyRoutine = waitingForSync;
    }

    /// <summary>
    /// Waits for the server's answer. If there is newer data, the map opens again, and everything that is due there
    /// comes first.
    /// </summary>
    private Steps WaitForSync(Action action)
    {
        var scenes = ZimoSceneManager.Instance;
        yield return Wait.Until(() => WebServiceController.Instance.MayPay() == PayAnswer.Yes);
        if (!scenes.SceneChangeInProgress)
        {
            action();
            yield break;
        }
        yield return Wait.Until(() => !scenes.SceneChangeInProgress);
        RunAfterInteractions(action);
    }

    /// <summary>
    /// Drops the action that waits for the server, because the player has opened or chosen something else.
    /// </summary>
    public void CancelWaitForSync() => waitingForSync?.End();

    /// <summary>Drops every action that waits.</summary>
    public void CancelAll()
    {
        latestNumber++;
        CancelWaitForSync();
    }
}
