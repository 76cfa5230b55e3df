/*
 * Collects what decides whether an ad can appear into text: remote configs, country, attribution,
 * payer state, counters and the final verdict. LogVedarudoAdConfig joins the geo flags, the
 * country's limits, the interstitial line and the live dice ad into one message, while
 * DescribeInterstitials also serves alone as the text of a popup. A missing config or dice ad
 * becomes a line that says so instead of an error. Building the interstitial text is not a pure
 * read, because asking for the block reason can reset the daily counters.
 */
namespace Zimoweave;

/// <summary>Builds the texts that tell testers why ads appear or not.</summary>
internal static class AdReports
{
    private static AdInterstitial SavedState => AdsController.Interstitials;

    /// <summary>Logs the limits of the ad for the dice event and the state of interstitials, as one message.</summary>
    public static void LogVedarudoAdConfig()
    {
        // May be null before the ads are set up. Both methods that receive it accept null and
        // describe what is left.
        var dice = AdsController.Instance.GetAdPlacement<AdFreeVedarudoDice>();
        Log.Info(string.Join('\n',
        [
            $"[VedarudoAdConfig] Geo flags -> GroupOne={ConfigVariables.GeoAdPlacementGroupOneTestActive} "
                + $"GroupTwo={ConfigVariables.GeoAdPlacementGroupTwoTestActive}",
            .. DescribeCountry(dice), DescribeInterstitials(), .. DescribeDice(dice),
        ]));
    }

    /// <summary>
    /// Describes what the remote config holds for the player's country, whether or not it was
    /// applied. Returns one line without a config, otherwise two.
    /// </summary>
    private static string[] DescribeCountry(AdFreeVedarudoDice? dice)
    {
        // The pattern fails both when there is no config and when it has no country groups, so
        // both cases give the same NULL line.
        if (Player.EventConfigData.GeosAdPlacementConfig is not { CountryAdGroupConfig: { } groups } geosConfig)
            return ["GeosAdPlacementConfig: NULL (no remote geo config pulled)"];
        string country = $"Player country: {Player.Settings.CountryCode} | country groups: {groups.Count}";
        // The lookup needs the ad itself, so without a dice ad the limits are null and the text
        // says NONE, as it does for a country without an entry. The line from DescribeDice tells
        // the two cases apart.
        var limits = dice == null ? null : geosConfig.GetAdSpecificPlacementConfig(dice);
        string pulled = limits == null ? "Pulled 'FreeVedarudoDiceAd': NONE (no matching country or DEFAULT entry)"
            : $"Pulled 'FreeVedarudoDiceAd' -> DailyCap={limits.DailyCap} SessionCap={limits.SessionCap} "
                + $"Cooldown={limits.Cooldown} MinLevel={limits.MinLevel}";
        return [country, pulled];
    }

    /// <summary>
    /// Shows the limits that the live ad holds, to compare with the pulled ones from
    /// DescribeCountry. They can differ, for example after InjectFakeVedarudoAdConfig has applied
    /// limits that never were in the remote config.
    /// </summary>
    private static string[] DescribeDice(AdFreeVedarudoDice? dice)
    {
        if (dice == null) return ["Live AdFreeVedarudoDice: NULL (AdsController not initialized)"];
        return
        [
            $"Applied on instance -> DailyCap={dice.DailyCap} SessionCap={dice.SessionCap} Cooldown={dice.Cooldown} "
                + $"MinLevel={dice.MinLevel}",
            $"Config applied on instance: {dice.HasCountryLimits} (false => geo caps ignored, daily fallback active)",
            $"State -> IsReady={dice.IsReady} IsGeosAdReady={dice.IsGeosAdReady()} dailyAdsShown={dice.dailyAdsShown} "
                + $"sessionAdsShown={dice.sessionAdsShown} cooldownUntil={dice.cooldownUntil} "
                + $"lastUsedDate={dice.lastUsedDate}",
        ];
    }

    /// <summary>
    /// Returns early without a config, so everything after the check can read the config and its
    /// rules.
    /// </summary>
    public static string DescribeInterstitials()
    {
        if (AdInterstitial.GetConfig() is not { } config)
            return "InterstitialAdConfig: NULL (no remote interstitial config pulled) -> interstitials off";
        var attribution = AttributionManager.Instance;
        // The check above is what allows the null-forgiving operator here, since GetRules gives
        // null when there is no config.
        var rules = SavedState.GetRules()!;
        // The slot belongs to the current phase and can be absent even though the config exists.
        // The caps are then reported as NONE, not as zeros.
        string caps = rules.Slot is not { } slot ? "NONE (slot missing from config)"
            : $"DailyCap={slot.DailyCap} SessionCap={slot.SessionCap} Cooldown={slot.Cooldown}s "
                + $"LevelPassLimit={slot.LevelPassLimit} LevelFailLimit={slot.LevelFailLimit}";
        // A null reason means that nothing blocks an ad, so this gives only yes or no.
        // EcpmReport.AdTestsStateText prints the reason itself.
        bool isAllowed = SavedState.GetBlockReason() == null;  // first, because it resets the counters on a new day
        // Verdicts stand near the values they depend on, such as "supported" between the player's
        // platform and the configured ones, so that an unexpected answer can be traced to its
        // input.
        return $"Interstitial config -> KillSwitch={config.KillSwitch} MinLevel={config.MinLevel} "
            + $"CoinReward={config.CoinReward} | featureEnabled={AdsController.Instance.AreInterstitialsEnabled} "
            + $"everWatched={SavedState.HasWatchedInterstitial} totalShown={SavedState.totalAdsShown} | "
            + $"TierOneCountry={AdsController.IsTierOneCountry(config)} "
            + $"offers={AdsController.GetRemoveAdsOffers().Count} | platform={InterstitialRules.GetPlatformName} "
            + $"supported={InterstitialRules.ContainsText(config.Platforms, InterstitialRules.GetPlatformName)} "
            + $"configuredPlatforms=[{FormatList(config.Platforms)}] | "
            + $"targetedAudience={InterstitialRules.IsTargetedAudience(config)} "
            + $"campaignTargetingKilled={config.CampaignTargetingKillSwitch} campaignId='{attribution.AFCampaignId}' "
            + $"campaign='{attribution.AFCampaignName}' targeted={InterstitialRules.IsTargetedCampaign(config)} "
            + $"afStatus='{attribution.AFStatus}' organic={InterstitialRules.IsOrganicInstall} "
            + $"attributed={InterstitialRules.IsAttributedInstall} "
            + $"configuredCampaignIds=[{FormatList(config.CampaignIds)}] "
            + $"configuredCampaigns=[{FormatList(config.CampaignNames)}] | active slot {rules.Phase}: {caps} | "
            + $"isPayer={Player.IsPayer()} IsAllowed={isAllowed} | installDay={AdInterstitial.IsInstallDay} "
            + $"sessionsToday={SavedState.sessionsToday} dailyShown={SavedState.dailyAdsShown} "
            + $"sessionShown={SavedState.sessionAdsShown} "
            + $"lastShownAt={SavedState.lastAdShownAt} levelsPassedSinceAd={SavedState.levelsPassedSinceAd} "
            + $"levelsFailedSinceAd={SavedState.levelsFailedSinceAd}";
    }

    /// <summary>
    /// Null is treated as an empty list, so the callers print "[]" for it. A list of "a" and "b"
    /// gives "a,b".
    /// </summary>
    internal static string FormatList(List<string>? names) => string.Join(',', names ?? []);
}
