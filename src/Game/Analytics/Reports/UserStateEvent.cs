/*
 * Builds the user_state event in two forms, one for the tracker and one for the collector, each
 * with its own schema version. Both read the live state of the player during construction and then
 * set their group and sink. Progress, wallet and sound values come from shared helpers, so a
 * change to one of those alters both forms. The remaining settings are listed separately for each.
 */
namespace Zimoweave;

/// <summary>Reports the player's progress, currencies and settings to the tracker.</summary>
public sealed class UserStateEvent : BaseAnalitycsEvent
{
    public enum UserStateTriggerType { None = 0, Login = 1, LevelStarted = 2, Transaction = 3, CurrencyChange = 4 }

    /// <summary>
    /// Currencies and settings are sent twice, as JSON text and as nested values, and both must
    /// stay in step. The collector's form has only the nested values.
    /// </summary>
    public UserStateEvent(UserStateTriggerType trigger, AnalyticGroupUsageType groupUsage)
        : base("user_state", "1-0-4", 100,
        [
            .. ProgressValues(trigger, Game.currentLevel), PlayerElo, ("currencies", JsonLine.Write(WalletValues())),
            ("currencies_items", WalletValues()), ("settings", JsonLine.Write(Settings())),
            ("game_settings", Settings()),
        ])
    {
        GroupUsage = groupUsage;
        Sinks = AnalyticSinks.Tracker;
    }

    /// <summary>
    /// The caller supplies levelsPassed because the two forms count differently: the tracker gets
    /// Game.currentLevel, the collector Player.LastPassedLevel.
    /// </summary>
    internal static NamedValues ProgressValues(UserStateTriggerType trigger, int levelsPassed) =>
    [
        ("registration_time", ClientTracker.GetRegistrationTime()), ("levels_passed", levelsPassed),
        ("energy", Player.Currencies.Get(Consumable.Energy)), ("gold", Player.Currencies.Get(Consumable.Coin)),
        ("lifetime_ads_watched", Player.lifetimeAdsWatched), ("trigger", $"{trigger}"),
    ];

    /// <summary>
    /// Names each entry after its key in the stash. A currency without an entry there is left out
    /// instead of being reported as 0.
    /// </summary>
    internal static NamedValues WalletValues() =>
        [.. Player.Currencies.Stash.Select(item => ($"{item.Key}", (object?)item.Value))];

    /// <summary>
    /// Several options are stored as "disabled" or "muted" and are negated, so that "on" means
    /// active for each switch.
    /// </summary>
    private static NamedValues Settings() =>
    [
        .. SoundValues(), ("helper", OnOrOff(!Player.DisableHelper)),
        ("notifications", OnOrOff(!Player.DisableNotifications)),
        ("tooltip", OnOrOff(Player.BoardTooltipsActive)), ("tile_selection", OnOrOff(Player.TileSelectionActive)),
        ("language", Player.SelectedLanguage ?? ""),
    ];

    internal static NamedValues SoundValues() =>
    [
        ("music", OnOrOff(!AudioManager.Instance.isMusicMuted)), ("sound", OnOrOff(!AudioManager.Instance.isSfxMuted)),
        ("vibrations", ""),
    ];

    internal static string OnOrOff(bool isOn) => isOn ? "on" : "off";
}

/// <summary>
/// Reports the player's progress, currencies and settings to the collector, which only gets them at the login and
/// before a level.
/// </summary>
public sealed class UserStateEventCollector : BaseAnalitycsEvent
{
    public UserStateEventCollector(UserStateEvent.UserStateTriggerType trigger, AnalyticGroupUsageType groupUsage)
        : base("user_state", "1-0-2", 100,
        [
            .. UserStateEvent.ProgressValues(trigger, Player.LastPassedLevel),
            ("currencies", UserStateEvent.WalletValues()),
            ("settings", Settings()),
        ])
    {
        GroupUsage = groupUsage;
        Sinks = AnalyticSinks.Collector;
    }

    /// <summary>
    /// Unlike the tracker's list, this one has no tile_selection and takes the tooltip from
    /// Player.Settings.disableTooltips instead of Player.BoardTooltipsActive.
    /// </summary>
    private static NamedValues Settings() =>
    [
        .. UserStateEvent.SoundValues(), ("helper", UserStateEvent.OnOrOff(!Player.DisableHelper)),
        ("notifications", UserStateEvent.OnOrOff(!Player.DisableNotifications)),
        ("tooltip", UserStateEvent.OnOrOff(!Player.Settings.disableTooltips)),
        ("language", Player.SelectedLanguage ?? ""),
    ];
}
