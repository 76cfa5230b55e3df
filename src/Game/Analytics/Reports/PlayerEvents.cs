namespace Zimoweave;

public sealed class CurrencyChangeEvent(
    string currency, int amountChange, int stashUpdated, int currencyLimit, int amountWasted, string reason,
    string gameMode, string screen, string eventName, int eventVersion) : BaseAnalitycsEvent("currency_change",
    ("currency", currency.ToLowerInvariant()), ("amount_change", amountChange), ("stash_updated", stashUpdated),
    ("currency_limit", currencyLimit), ("amount_wasted", amountWasted), ("reason", reason), ("game_mode", gameMode),
    ("screen", screen), ("custom_event_name", eventName), ("custom_event_version", eventVersion));

/// <summary>How the player stands. The collector only wants to know at the login and before a level.</summary>
public sealed class UserStateEvent : BaseAnalitycsEvent
{
    public enum UserStateTriggerType { None = 0, Login = 1, LevelStarted = 2, Transaction = 3, CurrencyChange = 4 }

    public UserStateEvent(UserStateTriggerType trigger, AnalyticGroupUsageType groupUsage)
        : base("user_state", ("trigger", trigger.ToString())) => (GroupUsage, Sinks) = (groupUsage,
            trigger is UserStateTriggerType.Login or UserStateTriggerType.LevelStarted
                ? AnalyticSinks.Both : AnalyticSinks.Tracker);
}

/// <summary>An update made the player start over.</summary>
public sealed class ResetPlayerProgressEvent(int level, int coins) : BaseAnalitycsEvent("reset_player_progress",
    ("previous_level", level), ("previous_coins", coins));

public sealed class ECPMTrackerEvent(float ecpm, string network) : BaseAnalitycsEvent("ecpm_tracker",
    ("rewarded_ecpm", ecpm), ("ad_network", network));

public sealed class GoogleConsentAnsweredEvent(bool accepted) : BaseAnalitycsEvent("google_answered_event",
    ("consent", accepted), ("screen", ZimoSceneManager.Instance.GetActiveSceneName()))
{
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}
