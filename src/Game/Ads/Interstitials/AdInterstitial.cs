namespace Zimoweave;

/// <summary>Records which interstitials the player has seen, and decides whether the next one is allowed.</summary>
public sealed class AdInterstitial : SaveData<AdInterstitial>
{
    public DateTime lastAdShownAt, countersDate;
    public int totalAdsShown, dailyAdsShown, sessionAdsShown, sessionsToday;
    public string currentSessionId = "";
    /// <summary>The passed and the failed levels since the last interstitial after such a level.</summary>
    public int levelsPassedSinceAd, levelsFailedSinceAd;
    /// <summary>
    /// Whether the offer to remove ads has ever opened by itself, and whether an interstitial was ever announced.
    /// </summary>
    public bool removeAdsPopupShown, adBreakStarted;
    public DateTime lastBackgroundedAt;
    /// <summary>How many seconds after lastBackgroundedAt the player can still return to the same session.</summary>
    public int backgroundedGraceSeconds;
    public DateTime lastRewardedAdClosedAt;

    public static InterstitialAdConfig? GetConfig() => Player.EventConfigData.InterstitialAdConfig;

    public bool HasWatchedInterstitial => totalAdsShown > 0;
    /// <summary>True if the player can get interstitials at all. Players who have ever paid get none.</summary>
    public bool IsFeatureEnabled =>
        GetConfig() is { KillSwitch: false } && !Player.HasEverPaid && GetRules() is { IsForPlayer: true };

    /// <summary>Returns the rules that apply to the player now, or null if there are no interstitials.</summary>
    public InterstitialRules? GetRules() =>
        GetConfig() is { } config ? InterstitialRules.Choose(config, CurrentPhase) : null;

    internal static bool IsInstallDay => Player.InstallDateTime.Date == Util.DateNow.Date;
    private PacingSlot CurrentPhase
    {
        get
        {
            if (!IsInstallDay) return PacingSlot.DayOnePlusSessions;
            return sessionsToday < 2 ? PacingSlot.DayZeroFirstSession : PacingSlot.DayZeroOtherSessions;
        }
    }

    /// <summary>
    /// Returns why no interstitial may be shown now, or null if one may. If the clock was set back, the cooldowns are
    /// ignored.
    /// </summary>
    public string? GetBlockReason()
    {
        RefreshCounters();
        if (!IsFeatureEnabled || GetRules() is not { } rules) return "not_enabled";
        if (rules.Slot is not { } slot) return "no_slot";
        if (rules.BlockReason is { } reason) return reason;
        var pacing = rules.Pacing;
        if (IsBelow(Player.LastPassedLevel + 1, pacing.MinLevel)) return "min_level";
        if (IsBelow(Game.TotalTimeInGame, pacing.MinSecondsInGame)) return "min_time_in_game";
        if (slot.DailyCap > 0 && dailyAdsShown >= slot.DailyCap) return "daily_cap";
        if (slot.SessionCap > 0 && sessionAdsShown >= slot.SessionCap) return "session_cap";
        if (IsWithin(lastAdShownAt, slot.Cooldown)) return "cooldown";
        if (IsWithin(lastRewardedAdClosedAt, pacing.CooldownAfterRewarded)) return "rewarded_cooldown";
        return null;

        static bool IsBelow(int value, int minimum) => minimum > 0 && value < minimum;
    }

    private static bool IsWithin(DateTime since, int seconds) =>
        seconds > 0 && since <= Util.DateUtcNow && Util.DateUtcNow < since.AddSeconds(seconds);

    // ---- recording
    /// <summary>Resets the counters on a new day.</summary>
    private void RefreshCounters()
    {
        if (countersDate.Date == Util.DateNow.Date) return;
        countersDate = Util.DateNow;
        dailyAdsShown = 0;
        sessionAdsShown = 0;
        sessionsToday = 0;
        currentSessionId = "";
        Save();
    }

    /// <summary>
    /// Starts a new session. If the player was only away for a short time, the counts of the previous session go on.
    /// </summary>
    public void RegisterSession(string id)
    {
        if (id == "" || id == currentSessionId) return;
        RefreshCounters();
        bool isSameSession = currentSessionId != "" && IsWithin(lastBackgroundedAt, backgroundedGraceSeconds);
        currentSessionId = id;
        if (!isSameSession)
        {
            sessionAdsShown = 0;
            sessionsToday++;
        }
        Save();
    }

    public void RegisterBackgrounded()
    {
        lastBackgroundedAt = Util.DateUtcNow;
        backgroundedGraceSeconds = GetRules()?.Pacing.SessionResumeGraceSeconds ?? 0;
        Save();
    }

    public void RegisterRewardedAdClosed()
    {
        lastRewardedAdClosedAt = Util.DateUtcNow;
        Save();
    }

    /// <summary>
    /// Counts a passed or a failed level. Returns true if enough of them have gone by for the next interstitial. Other
    /// limits may still forbid it.
    /// </summary>
    public bool RegisterPassedLevel() => CountLevel(ref levelsPassedSinceAd, slot => slot.LevelPassLimit);
    public bool RegisterFailedLevel() => CountLevel(ref levelsFailedSinceAd, slot => slot.LevelFailLimit);

    private bool CountLevel(ref int levels, Func<InterstitialSlotConfig, int> getLimit)
    {
        RefreshCounters();
        levels++;
        Save();
        int limit = GetRules()?.Slot is { } slot ? getLimit(slot) : 0;
        return levels > limit;
    }

    public void OnAdShown(AdPlacement placement)
    {
        RefreshCounters();
        totalAdsShown++;
        dailyAdsShown++;
        sessionAdsShown++;
        lastAdShownAt = Util.DateUtcNow;
        if (placement == AdPlacement.interstitialLevelFailed) levelsFailedSinceAd = 0;
        if (placement == AdPlacement.interstitialLevelPassed) levelsPassedSinceAd = 0;
        Save();
    }

    /// <summary>
    /// Records that the player has met an interstitial, because some A/B tests are only for such players.
    /// </summary>
    public void OnAdBreakStarted()
    {
        if (adBreakStarted) return;
        adBreakStarted = true;
        Save();
        ABTestController.Instance.RecheckEnrollment();
    }

    /// <summary>Describes everything that decides about interstitials, in one line for the log.</summary>
    public override string ToString()
    {
        var config = GetConfig();
        var rules = GetRules();
        var attribution = AttributionManager.Instance;
        var pacing = rules?.Pacing ?? new();
        string slot = rules?.Slot is { } s ? $"{rules.Phase} cap{s.DailyCap}/{s.SessionCap}/cd{s.Cooldown}sec" : "none";
        return $"payer={Player.HasEverPaid} country={Player.Settings.CountryCode} configured={config != null}"
            + $" killed={config?.KillSwitch == true} organic={InterstitialRules.IsOrganicInstall}"
            + $" attributed={InterstitialRules.IsAttributedInstall} afStatus='{attribution.AFStatus}'"
            + $" campaignId='{attribution.AFCampaignId}' campaign='{attribution.AFCampaignName}'"
            + $" targeted={InterstitialRules.IsTargetedCampaign(config)}"
            + $" campaignTargetingKilled={config?.CampaignTargetingKillSwitch == true}"
            + $" audience={rules?.IsTargeted == true} slot={slot} minLevel={pacing.MinLevel}"
            + $" minTime={pacing.MinSecondsInGame}s/timeInGame={Game.TotalTimeInGame}s"
            + $" grace={pacing.SessionResumeGraceSeconds}s afterRewarded={pacing.CooldownAfterRewarded}s"
            + $" blocked={GetBlockReason() ?? "no"}"
            + $" shownToday={dailyAdsShown} shownThisSession={sessionAdsShown} sessionsToday={sessionsToday}"
            + $" lastShown={lastAdShownAt:HH:mm:ss}";
    }
}
