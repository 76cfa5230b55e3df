/*
 * Turns the player's eCPM records, A/B tests and interstitial rules into text. EcpmStateLine is
 * the short form: it is logged after each change of the override and also opens the long text of
 * AdTestsStateText. That long text asks for the block reason first, because this call can reset
 * the daily counters that are printed further down. Limits are shown beside the player's current
 * values, so a tester can see which one is holding an ad back.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Builds the texts about the player's eCPM and the A/B tests of ads, for testers.</summary>
internal static class EcpmReport
{
    private static MyPlayerSave Settings => Player.Settings;

    /// <summary>
    /// Uses the invariant culture, so the decimal sign is a point on every device, and keeps at
    /// most three decimals: 12.3456 from "debug" gives "$12.346 (debug)".
    /// </summary>
    private static string EcpmText(ECPMRecord? record) => record == null ? "none"
        : string.Create(CultureInfo.InvariantCulture, $"${record.ECPM:0.###} ({record.Network})");

    public static string EcpmStateLine()
    {
        // For the override, "off" means that there is none, while "none" means that one is active
        // and pretends that no ad was seen. The last value is the one that Player hands to the
        // game, so it shows whether the override took effect.
        var debugData = DebugTool.Instance.PersistentData;
        return $"first={EcpmText(Settings.firstRewardedEcpm)} synced={Settings.firstRewardedEcpmSynced} "
            + $"last={EcpmText(Settings.lastRewardedEcpm)} override="
            + (debugData.FirstRewardedEcpmOverridden ? EcpmText(debugData.FirstRewardedEcpmOverride) : "off")
            + $" used={EcpmText(Player.FirstRewardedEcpm)}";
    }

    public static string AdTestsStateText()
    {
        var interstitials = AdsController.Interstitials;
        var installDate = Player.InstallDateTime;
        // Has to run before the counters are read below, because it resets them on a new day. Null
        // means that nothing blocks.
        string blocked = interstitials.GetBlockReason() ?? "no, an interstitial can show";
        string rules = interstitials.GetRules() is { } activeRules ? DescribeRules(activeRules, interstitials)
            : "No InterstitialAdConfig pulled, interstitials are off";
        string last = interstitials.lastAdShownAt == default ? "never" : $"{interstitials.lastAdShownAt:HH:mm:ss} UTC";
        // The day number compares calendar dates, not elapsed hours: an install at 23:50 is
        // already D1 twenty minutes later.
        string player = $"Install {installDate:yyyy-MM-dd HH:mm} (D{(Util.DateNow.Date - installDate.Date).Days}) "
            + $"country={Settings.CountryCode} payer={Player.IsPayer()}\nShownToday={interstitials.dailyAdsShown} "
            + $"ShownThisSession={interstitials.sessionAdsShown} SessionsToday={interstitials.sessionsToday} "
            + $"LastShown={last}";
        return $"""
            <b>eCPM</b>
            {EcpmStateLine()}

            <b>AB tests</b> (configs show debug overrides too)
            IAA pacing: {ListTestsOf(nameof(InterstitialIaaPacingTest.IaaInterstitials))}
              {TestConfigText(InterstitialIaaPacingTest.GetConfig())}
            Hybrid eCPM: {ListTestsOf(nameof(InterstitialHybridEcpmTest.HybridInterstitials))}
              {TestConfigText(InterstitialHybridEcpmTest.GetConfig())}

            <b>Interstitial rules</b>
            {rules}
            <b>Blocked: {blocked}</b>

            <b>Player</b>
            {player}

            """;
    }

    /// <summary>Lists the player's A/B tests that set this variable.</summary>
    private static string ListTestsOf(string variable)
    {
        // The variables of a test, and single groups in them, can be null. Comparing with true
        // makes these count as no match. The group number becomes a letter, so 0 is A and 1 is B.
        var tests = Settings.activeABTestDatas
            .Where(test => test.variables?.Exists(group => group?.ContainsKey(variable) == true) == true)
            .Select(test => $"{test.name} group {(char)('A' + test.group)} ({test.state})").ToList();
        return tests.Count == 0 ? "not in any AB test" : string.Join(", ", tests);
    }

    private static string TestConfigText(InterstitialTestConfig? config) =>
        config == null ? "not set" : JsonConvert.SerializeObject(config);

    /// <summary>
    /// Describes the rules that apply now, from a test or from the main config, next to the
    /// player's level, play time and last ads.
    /// </summary>
    private static string DescribeRules(InterstitialRules rules, AdInterstitial interstitials)
    {
        var pacing = rules.Pacing;
        // An empty slot stands in for a missing one, so that the limits can be printed at all. The
        // word NONE after "Slot=" tells the reader that these limits come from no config.
        var slot = rules.Slot ?? new();
        string from = rules.IsFromTest ? "AB test config" : "main config";
        string when = rules.Slot == null ? "NONE" : $"{rules.Phase}";
        // For a test, the config's own platform list is not shown, since the conditions of the A/B
        // test select the platform.
        string platforms = rules.IsFromTest ? "from AB conditions" : $"[{AdReports.FormatList(rules.Platforms)}]";
        string backgrounded = FormatAge(interstitials.lastBackgroundedAt);
        return $"""
            From {from} | Slot={when} targeted={rules.IsTargeted} platforms={platforms}
            MinLevel={pacing.MinLevel} (next level {Player.LastPassedLevel + 1})
            MinSecondsInGame={pacing.MinSecondsInGame} (played {Game.TotalTimeInGame}s)
            DailyCap={slot.DailyCap} SessionCap={slot.SessionCap} Cooldown={slot.Cooldown}s
            LevelPassLimit={slot.LevelPassLimit} LevelFailLimit={slot.LevelFailLimit}
            SessionResumeGrace={pacing.SessionResumeGraceSeconds}s, backgrounded {backgrounded}
            CooldownAfterRewarded={pacing.CooldownAfterRewarded}s,
                last rewarded ad {FormatAge(interstitials.lastRewardedAdClosedAt)}
            Test range={FormatRange(rules)} | Test block={rules.BlockReason ?? "none"}
            """;
    }

    /// <summary>
    /// Expects a UTC time, because it is subtracted from the current UTC time. A time 90 seconds
    /// ago gives "1.5 min ago", and the default time gives "never".
    /// </summary>
    private static string FormatAge(DateTime time) => time == default ? "never"
        : string.Create(CultureInfo.InvariantCulture, $"{(Util.DateUtcNow - time).TotalMinutes:0.0} min ago");

    /// <summary>
    /// Gives "-" for the main config and "none matched" if a test applies but its pacing is not an
    /// eCPM range. The lower bound is included and the upper one is not: a minimum of 250 without a
    /// maximum gives "[250, ∞)", and a maximum of 100 alone gives "[0, 100)".
    /// </summary>
    private static string FormatRange(InterstitialRules rules)
    {
        if (!rules.IsFromTest) return "-";
        if (rules.Pacing is not InterstitialEcpmRange range) return "none matched";
        string maximum = range.MaxEcpm == null ? "∞" : $"{range.MaxEcpm}";
        string bounds = range is { MinEcpm: null, MaxEcpm: null } ? "everyone"
            : $"[{range.MinEcpm ?? 0}, {maximum})";
        return range.BlockInterstitials ? bounds + " blocked" : bounds;
    }
}
