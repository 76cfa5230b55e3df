using Values = (string Name, object? Value)[];

namespace Zimoweave;

/// <summary>Reports the player's progress, currencies and settings to the tracker.</summary>
public sealed class UserStateEvent : BaseAnalitycsEvent
{
    public enum UserStateTriggerType { None = 0, Login = 1, LevelStarted = 2, Transaction = 3, CurrencyChange = 4 }

    public UserStateEvent(UserStateTriggerType trigger, AnalyticGroupUsageType groupUsage)
        : base("user_state", "1-0-4", 100,
        [
            .. Standing(trigger, Game.currentLevel), PlayerElo, ("currencies", JsonLine.Write(Wallet())),
            ("currencies_items", Wallet()), ("settings", JsonLine.Write(Settings())), ("game_settings", Settings()),
        ]) => (GroupUsage, Sinks) = (groupUsage, AnalyticSinks.Tracker);

    internal static Values Standing(UserStateTriggerType trigger, int levelsPassed) =>
    [
        ("registration_time", ClientTracker.GetRegistrationTime()), ("levels_passed", levelsPassed),
        ("energy", Player.Currencies.Get(Consumable.Energy)), ("gold", Player.Currencies.Get(Consumable.Coin)),
        ("lifetime_ads_watched", Player.lifetimeAdsWatched), ("trigger", $"{trigger}"),
    ];

    internal static Values Wallet() =>
        [.. Player.Currencies.Stash.Select(held => ($"{held.Key}", (object?)held.Value))];

    private static Values Settings() =>
    [
        .. Sounds(), ("helper", On(!Player.DisableHelper)), ("notifications", On(!Player.DisableNotifications)),
        ("tooltip", On(Player.BoardTooltipsActive)), ("tile_selection", On(Player.TileSelectionActive)),
        ("language", Player.SelectedLanguage ?? ""),
    ];

    internal static Values Sounds() =>
    [
        ("music", On(!AudioManager.Instance.isMusicMuted)), ("sound", On(!AudioManager.Instance.isSfxMuted)),
        ("vibrations", ""),
    ];

    internal static string On(bool isOn) => isOn ? "on" : "off";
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
            .. UserStateEvent.Standing(trigger, Player.LastPassedLevel), ("currencies", UserStateEvent.Wallet()),
            ("settings", Settings()),
        ]) => (GroupUsage, Sinks) = (groupUsage, AnalyticSinks.Collector);

    private static Values Settings() =>
    [
        .. UserStateEvent.Sounds(), ("helper", UserStateEvent.On(!Player.DisableHelper)),
        ("notifications", UserStateEvent.On(!Player.DisableNotifications)),
        ("tooltip", UserStateEvent.On(!Player.Settings.disableTooltips)), ("language", Player.SelectedLanguage ?? ""),
    ];
}
