using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

internal static class EcpmReport
{
    private static MyPlayerSave Settings => Player.Settings;

    private static string EcpmText(ECPMRecord? record) => record == null ? "none"
        : string.Create(CultureInfo.InvariantCulture, $"${record.ECPM:0.###} ({record.Network})");

    public static string EcpmStateLine()
    {
        var testers = DebugTool.Instance.PersistentData;
        return $"first={EcpmText(Settings.firstRewardedEcpm)} synced={Settings.firstRewardedEcpmSynced} "
            + $"last={EcpmText(Settings.lastRewardedEcpm)} override="
            + (testers.FirstRewardedEcpmOverridden ? EcpmText(testers.FirstRewardedEcpmOverride) : "off")
            + $" used={EcpmText(Player.FirstRewardedEcpm)}";
    }

    public static string AdTestsStateText()
    {
        var (seen, installed) = (AdsController.Interstitials, Player.InstallDateTime);
        string blocked = seen.GetBlockReason() ?? "no, an interstitial can show";
        string rules = seen.GetRules() is { } hold ? DescribeRules(hold, seen)
            : "No InterstitialAdConfig pulled, interstitials are off";
        string last = seen.lastAdShownAt == default ? "never" : $"{seen.lastAdShownAt:HH:mm:ss} UTC";
        string player = $"Install {installed:yyyy-MM-dd HH:mm} (D{(Util.DateNow.Date - installed.Date).Days}) "
            + $"country={Settings.CountryCode} payer={Player.IsPayer()}\nShownToday={seen.dailyAdsShown} "
            + $"ShownThisSession={seen.sessionAdsShown} SessionsToday={seen.sessionsToday} LastShown={last}";
        return $"""
            <b>eCPM</b>
            {EcpmStateLine()}

            <b>AB tests</b> (configs show debug overrides too)
            IAA pacing: {AbTestsSetting(nameof(InterstitialIaaPacingTest.IaaInterstitials))}
              {TestConfigText(InterstitialIaaPacingTest.GetConfig())}
            Hybrid eCPM: {AbTestsSetting(nameof(InterstitialHybridEcpmTest.HybridInterstitials))}
              {TestConfigText(InterstitialHybridEcpmTest.GetConfig())}

            <b>Interstitial rules</b>
            {rules}
            <b>Blocked: {blocked}</b>

            <b>Player</b>
            {player}

            """;
    }

    /// <summary>Lists the player's A/B tests that set this variable.</summary>
    private static string AbTestsSetting(string variable)
    {
        var tests = Settings.activeABTestDatas
            .Where(test => test.variables?.Exists(group => group?.ContainsKey(variable) == true) == true)
            .Select(test => $"{test.name} group {(char)('A' + test.group)} ({test.state})").ToList();
        return tests.Count == 0 ? "not in any AB test" : string.Join(", ", tests);
    }

    private static string TestConfigText(InterstitialTestConfig? config) =>
        config == null ? "not set" : JsonConvert.SerializeObject(config);

    private static string DescribeRules(InterstitialRules rules, AdInterstitial seen)
    {
        var (pacing, slot) = (rules.Pacing, rules.Slot ?? new());
        string from = rules.IsFromTest ? "AB test config" : "main config";
        string when = rules.Slot == null ? "NONE" : $"{rules.When}";
        string platforms = rules.IsFromTest ? "from AB conditions" : $"[{AdReports.FormatList(rules.Platforms)}]";
        return $"""
            From {from} | Slot={when} targeted={rules.IsTargeted} platforms={platforms}
            MinLevel={pacing.MinLevel} (next level {Player.LastPassedLevel + 1})
            MinSecondsInGame={pacing.MinSecondsInGame} (played {Game.TotalTimeInGame}s)
            DailyCap={slot.DailyCap} SessionCap={slot.SessionCap} Cooldown={slot.Cooldown}s
            LevelPassLimit={slot.LevelPassLimit} LevelFailLimit={slot.LevelFailLimit}
            SessionResumeGrace={pacing.SessionResumeGraceSeconds}s, backgrounded {FormatAge(seen.lastBackgroundedAt)}
            CooldownAfterRewarded={pacing.CooldownAfterRewarded}s,
                last rewarded ad {FormatAge(seen.lastRewardedAdClosedAt)}
            Test range={RangeText(rules)} | Test block={rules.BlockReason ?? "none"}
            """;
    }

    private static string FormatAge(DateTime moment) => moment == default ? "never"
        : string.Create(CultureInfo.InvariantCulture, $"{(Util.DateUtcNow - moment).TotalMinutes:0.0} min ago");

    private static string RangeText(InterstitialRules rules)
    {
        if (!rules.IsFromTest) return "-";
        if (rules.Pacing is not InterstitialEcpmRange range) return "none matched";
        string bounds = range is { MinEcpm: null, MaxEcpm: null } ? "everyone"
            : $"[{range.MinEcpm ?? 0}, {(range.MaxEcpm is { } most ? most : "∞")})";
        return range.BlockInterstitials ? bounds + " blocked" : bounds;
    }
}
