/*
 * Defines events about the player's currencies, progress, ad revenue and consent. Their values are
 * mostly the constructor arguments passed on to the base class, so the caller has to work them out
 * first.
 */
namespace Zimoweave;

/// <summary>
/// The currency must not be null, because it is lower-cased here: "Coin" is reported as "coin". The
/// player's rating is added without an argument.
/// </summary>
public sealed class CurrencyChangeEvent(
    string group, string currency, int amountChange, int stashUpdated, int currencyLimit, int amountWasted,
    string reason, string gameMode, string screen, string eventName, int eventVersion)
    : BaseAnalitycsEvent("currency_change", "1-0-2", 0,
    ("group_id", group), ("currency", currency.ToLowerInvariant()), ("amount_change", amountChange),
    ("stash_updated", stashUpdated), ("currency_limit", currencyLimit), ("amount_wasted", amountWasted),
    ("reason", reason), ("game_mode", gameMode), ("screen", screen), ("custom_event_name", eventName),
    ("custom_event_version", eventVersion), PlayerEloValue("custom_player_elo"));

/// <summary>An update made the player start over.</summary>
public sealed class ResetPlayerProgressEvent(int level, int coins) : BaseAnalitycsEvent("reset_player_progress",
    ("previous_level", level), ("previous_coins", coins));

public sealed class ECPMTrackerEvent(float ecpm, string network) : BaseAnalitycsEvent("ecpm_tracker", "1-0-0", 100,
    ("rewarded_ecpm", ecpm), ("ad_network", network));

/// <summary>
/// The screen is the scene that is active at construction, so an event created after a scene change
/// names the new scene.
/// </summary>
public sealed class GoogleConsentAnsweredEvent(bool accepted) : BaseAnalitycsEvent("google_answered_event",
    ("consent", accepted), ("screen", ZimoSceneManager.Instance.GetActiveSceneName()))
{
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}
