namespace Zimoweave;

/// <summary>What the rest of the game can hear of a level and of the player's progress.</summary>
public sealed partial class GameManager
{
    public static Signal<InputMode> OnInputModeChanged => Events<GameManager>.Get<Signal<InputMode>>();
    /// <summary>Lives left, and the cell of the mistake.</summary>
    public static Signal<int, Vector2Int> OnLifeLost => Events<GameManager>.Get<Signal<int, Vector2Int>>();
    public static Signal OnTimedLevelLifeRewind => Events<GameManager>.Get<Signal>();
    public static Signal OnLifeGained => Events<GameManager>.Get<Signal>();
    public static Signal OnMistakeMade => Events<GameManager>.Get<Signal>();
    public static Signal<int> OnLifeLostWithoutAnimation => Events<GameManager>.Get<Signal<int>>();
    /// <summary>A level was continued; what paid for it ("coins", "money", "free" or an ad).</summary>
    public static Signal<string> OnGameRewind => Events<GameManager>.Get<Signal<string>>();

    public static Signal<LevelStats> OnLevelStarted => Events<GameManager>.Get<Signal<LevelStats>>();
    /// <summary>The board has entered: play begins.</summary>
    public static Signal OnEnterLevelAnimationFinished => Events<GameManager>.Get<Signal>();
    public static Signal<LevelStats> OnLevelContinued => Events<GameManager>.Get<Signal<LevelStats>>();
    public static Signal<bool> OnPause => Events<GameManager>.Get<Signal<bool>>();
    /// <summary>The player has left a level; what was done in it stands in the record of the attempt.</summary>
    public static Signal<LevelStats> OnLevelQuit => Events<GameManager>.Get<Signal<LevelStats>>();
    /// <summary>A board that was left in the middle doesn't go on: streaks that hang on it are broken.</summary>
    public static Signal ResetEventData => Events<GameManager>.Get<Signal>();

    // ---- the end of a level, in this order
    public static Signal<LevelStats> OnLevelOver => Events<GameManager>.Get<Signal<LevelStats>>();
    public static Signal<LevelStats> OnBeforeEndGameFeatures => Events<GameManager>.Get<Signal<LevelStats>>();
    public static Signal<LevelStats> OnBeforeEndGameCore => Events<GameManager>.Get<Signal<LevelStats>>();
    public static Signal<LevelStats> OnEndGame => Events<GameManager>.Get<Signal<LevelStats>>();
    public static Signal<LevelStats> OnAfterEndGame => Events<GameManager>.Get<Signal<LevelStats>>();

    // ---- the wallet
    public static Signal<Consumable, int> OnConsumableAdded => Events<GameManager>.Get<Signal<Consumable, int>>();
    /// <summary>Payments come with their negative amount, a free booster with 1: listeners use the magnitude.</summary>
    public static Signal<Consumable, int> OnConsumableSpent => Events<GameManager>.Get<Signal<Consumable, int>>();
    public static Signal<int> OnCoinSpent => Events<GameManager>.Get<Signal<int>>();

    // ---- progress
    public static Signal<string, int> OnDailyQuestRewardClaimed => Events<GameManager>.Get<Signal<string, int>>();
    public static Signal OnMissionPassed => Events<GameManager>.Get<Signal>();
    public static Signal OnChapterPassed => Events<GameManager>.Get<Signal>();
    public static Signal PlayerMapStateEntered => Events<GameManager>.Get<Signal>();
    public static Signal RefreshAttentionIndicators => Events<GameManager>.Get<Signal>();
    public static Signal MessageActionHappend => Events<GameManager>.Get<Signal>();
    public static Signal CloseCurrentGroupEvent => Events<GameManager>.Get<Signal>();
    public static Signal CreateNewGroupEvent => Events<GameManager>.Get<Signal>();

    // ---- for those who raise them
    /// <summary>Tells the game that the player got something, or spent it (a negative amount).</summary>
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

    public void NotifyFreeBoosterUsed(Consumable booster) => OnConsumableSpent.Raise(booster, 1);
    public void NotifyLevelOver(LevelStats? stats = null) => OnLevelOver.Raise(stats ?? levelStats);
    public void NotifyLevelContinued() => OnLevelContinued.Raise(levelStats);
    public void InvokeOnBeforeEndGameCore() => OnBeforeEndGameCore.Raise(levelStats);
    public void NotifyMissionPassed() => NotifyPassed("MISSION", OnMissionPassed);
    public void NotifyChapterPassed() => NotifyPassed("CHAPTER", OnChapterPassed);
    public void AnalyticsCloseCurrentGroup() => CloseCurrentGroupEvent.Raise();
    public void AnalyticsCreateNewGroup() => CreateNewGroupEvent.Raise();

    private void NotifyPassed(string what, Signal signal)
    {
        DebugLogger.Log(LoggingTopic.Misc, $"INVOKE NOTIFY {what} PASSED");
        signal.Raise();
        CheckForFinishedQuests();
    }
}
