namespace Zimoweave;

/// <summary>Events about levels, the wallet and the player's progress.</summary>
public sealed partial class GameManager
{
    public static Signal<InputMode> OnInputModeChanged => Events<GameManager>.Get<Signal<InputMode>>();
    /// <summary>Raised with the number of lives left and the cell of the mistake.</summary>
    public static Signal<int, Vector2Int> OnLifeLost => Events<GameManager>.Get<Signal<int, Vector2Int>>();
    /// <summary>Raised when a timed level is continued after the last life was lost.</summary>
    public static Signal OnTimedLevelLifeRewind => Events<GameManager>.Get<Signal>();
    public static Signal OnLifeGained => Events<GameManager>.Get<Signal>();
    /// <summary>Raised after every mistake outside tutorials, even if it costs no life, as in duels.</summary>
    public static Signal OnMistakeMade => Events<GameManager>.Get<Signal>();
    /// <summary>Raised with the lives left when a resumed level takes away a life that was lost before.</summary>
    public static Signal<int> OnLifeLostWithoutAnimation => Events<GameManager>.Get<Signal<int>>();
    /// <summary>
    /// Raised when a failed level is continued, with what paid for it: "coins", "money", "free" or an ad.
    /// </summary>
    public static Signal<string> OnGameRewind => Events<GameManager>.Get<Signal<string>>();

    public static Signal<LevelStats> OnLevelStarted => Events<GameManager>.Get<Signal<LevelStats>>();
    /// <summary>Raised when the board's entry animation is over and play begins.</summary>
    public static Signal OnEnterLevelAnimationFinished => Events<GameManager>.Get<Signal>();
    public static Signal<LevelStats> OnLevelContinued => Events<GameManager>.Get<Signal<LevelStats>>();
    /// <summary>Raised when the options menu of a level opens (true) or closes (false).</summary>
    public static Signal<bool> OnPause => Events<GameManager>.Get<Signal<bool>>();
    /// <summary>
    /// Raised when the player leaves a level for the map, before that is recorded as a loss. True if no lives or no
    /// time were left, false if the level could still be won.
    /// </summary>
    public static Signal<bool> OnLeavingLevel => Events<GameManager>.Get<Signal<bool>>();
    /// <summary>Raised when the player has left a level, with the record of the attempt.</summary>
    public static Signal<LevelStats> OnLevelQuit => Events<GameManager>.Get<Signal<LevelStats>>();
    /// <summary>
    /// Raised when a board that was left in the middle can't be continued. Streaks that depend on it are then broken.
    /// </summary>
    public static Signal ResetEventData => Events<GameManager>.Get<Signal>();

    // ---- the end of a level, in this order
    /// <summary>Raised first: for streaks and the runs of live events. Nothing is paid yet.</summary>
    public static Signal<LevelStats> OnLevelOver => Events<GameManager>.Get<Signal<LevelStats>>();
    /// <summary>For features that count something in the level.</summary>
    public static Signal<LevelStats> OnBeforeEndGameFeatures => Events<GameManager>.Get<Signal<LevelStats>>();
    /// <summary>For quests and the season pass, which count what the features have counted.</summary>
    public static Signal<LevelStats> OnBeforeEndGameCore => Events<GameManager>.Get<Signal<LevelStats>>();
    /// <summary>Raised half a second later, when the screen reacts to the end.</summary>
    public static Signal<LevelStats> OnEndGame => Events<GameManager>.Get<Signal<LevelStats>>();
    /// <summary>For everything that only wants to know that the level is over.</summary>
    public static Signal<LevelStats> OnAfterEndGame => Events<GameManager>.Get<Signal<LevelStats>>();

    // ---- the wallet
    public static Signal<Consumable, int> OnConsumableAdded => Events<GameManager>.Get<Signal<Consumable, int>>();
    /// <summary>
    /// Raised with the amount. It is negative for payments and 1 for a booster that was free or bought with coins, so
    /// use its absolute value.
    /// </summary>
    public static Signal<Consumable, int> OnConsumableSpent => Events<GameManager>.Get<Signal<Consumable, int>>();
    public static Signal<int> OnCoinSpent => Events<GameManager>.Get<Signal<int>>();

    // ---- progress
    /// <summary>Raised with the name of the quest and the index of its difficulty.</summary>
    public static Signal<string, int> OnDailyQuestRewardClaimed => Events<GameManager>.Get<Signal<string, int>>();
    public static Signal OnMissionPassed => Events<GameManager>.Get<Signal>();
    public static Signal OnChapterPassed => Events<GameManager>.Get<Signal>();

    // ---- the map
    /// <summary>Raised when everything that was due on the map is shown, and the player may act.</summary>
    public static Signal PlayerMapStateEntered => Events<GameManager>.Get<Signal>();
    /// <summary>Raised when badges have to look again whether they have something to announce.</summary>
    public static Signal RefreshAttentionIndicators => Events<GameManager>.Get<Signal>();
    /// <summary>Raised when the number of unread messages may have changed.</summary>
    public static Signal MessageActionHappend => Events<GameManager>.Get<Signal>();

    // ---- groups of events in analytics
    public static Signal CloseCurrentGroupEvent => Events<GameManager>.Get<Signal>();
    public static Signal CreateNewGroupEvent => Events<GameManager>.Get<Signal>();

    // ---- methods that raise the events
    /// <summary>Raises the events for a change in the wallet. A negative amount was spent.</summary>
    public void NotifyCurrencyChanged(Consumable consumable, int amount)
    {
        if (amount >= 0)
        {
            DebugLogger.Log(LoggingTopic.Misc, "INVOKE NOTIFY CURRENCY CHANGED");
            OnConsumableAdded.Raise(consumable, amount);
            return;
        }
        OnConsumableSpent.Raise(consumable, amount);
        if (consumable == Consumable.Coin) OnCoinSpent.Raise(amount);
    }

    /// <summary>Reports a booster that wasn't one of the player's own: it was free or bought with coins.</summary>
    public void NotifyFreeBoosterUsed(Consumable booster) => OnConsumableSpent.Raise(booster, 1);
    public void NotifyLevelOver(LevelStats? stats = null) => OnLevelOver.Raise(stats ?? levelStats);
    public void NotifyLevelContinued() => OnLevelContinued.Raise(levelStats);
    public void InvokeOnBeforeEndGameCore() => OnBeforeEndGameCore.Raise(levelStats);
    public void NotifyMissionPassed() => NotifyPassed("MISSION", OnMissionPassed);
    public void NotifyChapterPassed() => NotifyPassed("CHAPTER", OnChapterPassed);
    public void AnalyticsCloseCurrentGroup() => CloseCurrentGroupEvent.Raise();
    public void AnalyticsCreateNewGroup() => CreateNewGroupEvent.Raise();

    private void NotifyPassed(string label, Signal signal)
    {
        DebugLogger.Log(LoggingTopic.Misc, $"INVOKE NOTIFY {label} PASSED");
        signal.Raise();
        CheckForFinishedQuests();
    }
}
