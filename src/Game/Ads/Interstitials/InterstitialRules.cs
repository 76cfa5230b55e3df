namespace Zimoweave;

/// <summary>The phases since the installation. Each has its own limits.</summary>
public enum PacingSlot { None, DayZeroFirstSession, DayZeroOtherSessions, DayOnePlusSessions }

/// <summary>
/// The rules for interstitials that apply to the player now: the server's general ones, or those of an A/B test.
/// </summary>
public sealed record InterstitialRules(PacingSlot Phase, InterstitialPacingConfig Pacing, bool IsTargeted)
{
    private static readonly string[] emptyCampaignValues = ["null", "none", "unknown", "(not set)"];

    /// <summary>Remembers that the conflict of two tests was logged, so that it is logged only once.</summary>
    private sealed class ConflictLog
    {
        public bool IsReported;
    }

    /// <summary>
    /// The platforms with interstitials. Ignored if the rules come from a test, which has its own conditions.
    /// </summary>
    public List<string>? Platforms { get; init; }
    public bool IsFromTest { get; init; }
    /// <summary>Why the test allows no interstitial now, for the log. Null if it allows them.</summary>
    public string? BlockReason { get; init; }

    /// <summary>The limits of the current phase. Null if it has no interstitials.</summary>
    public InterstitialSlotConfig? Slot { get; } = Phase switch
    {
        PacingSlot.DayZeroFirstSession => Pacing.DayZeroFirstSession,
        PacingSlot.DayZeroOtherSessions => Pacing.DayZeroOtherSessions,
        _ => Pacing.DayOnePlusSessions,
    };

    public bool IsForPlayer => IsTargeted && (IsFromTest || ContainsText(Platforms, GetPlatformName));
    public static string GetPlatformName => Util.IsIOS ? "iOS" : "Android";

    public static InterstitialRules Choose(InterstitialAdConfig config, PacingSlot phase)
    {
        if (GetActiveTestConfig() is not { } test)
            return new(phase, config, IsTargetedAudience(config)) { Platforms = config.Platforms };
        var range = test.FindRange(Player.FirstRewardedEcpm, Player.InstallDateTime, Util.DateNow);
        if (range == null) return new(phase, new(), false) { IsFromTest = true, BlockReason = "no_ecpm_range" };
        return new(phase, range, true)
        {
            IsFromTest = true, BlockReason = range.BlockInterstitials ? "ecpm_range_blocked" : null,
        };
    }

    private static InterstitialTestConfig? GetActiveTestConfig()
    {
        var pacingTest = InterstitialIaaPacingTest.GetConfig();
        var hybridTest = InterstitialHybridEcpmTest.GetConfig();
        if (pacingTest != null && hybridTest != null && !App.Get<ConflictLog>().IsReported)
        {
            App.Get<ConflictLog>().IsReported = true;
            DebugLogger.LogError(LoggingTopic.Ads,
                "[Interstitial] more than one interstitial AB test controls this player, only the first one is used");
        }
        return pacingTest ?? hybridTest;
    }

    // ---- players who came through an ad campaign
    /// <summary>
    /// True if the player came through a campaign whose players get interstitials. Players without a campaign never get
    /// any.
    /// </summary>
    internal static bool IsTargetedAudience(InterstitialAdConfig config) =>
        IsAttributedInstall && (config.CampaignTargetingKillSwitch || IsTargetedCampaign(config));

    public static bool IsAttributedInstall => !IsOrganicInstall && HasCampaign;
    public static bool IsOrganicInstall => AttributionManager.Instance.IsOrganicInstall ?? !HasCampaign;
    private static bool HasCampaign =>
        HasCampaignValue(AttributionManager.Instance.AFCampaignId)
        || HasCampaignValue(AttributionManager.Instance.AFCampaignName);
    private static bool HasCampaignValue(string text) =>
        !string.IsNullOrWhiteSpace(text) && !ContainsText(emptyCampaignValues, text);

    public static bool IsTargetedCampaign(InterstitialAdConfig? config) => config != null
        && (ContainsText(config.CampaignIds, AttributionManager.Instance.AFCampaignId)
            || ContainsText(config.CampaignNames, AttributionManager.Instance.AFCampaignName));

    /// <summary>
    /// True if the list contains the value. Case and surrounding spaces are ignored. An empty value is never found.
    /// </summary>
    internal static bool ContainsText(IEnumerable<string?>? list, string? value)
    {
        if (list == null || string.IsNullOrWhiteSpace(value)) return false;
        return list.Any(text => string.Equals(text?.Trim(), value.Trim(), StringComparison.OrdinalIgnoreCase));
    }
}
