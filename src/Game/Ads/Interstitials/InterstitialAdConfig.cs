namespace Zimoweave;

/// <summary>How often interstitials may be shown. A limit of 0 means no limit.</summary>
public sealed class InterstitialSlotConfig
{
    public int DailyCap { get; set; }
    public int SessionCap { get; set; }
    /// <summary>The pause between two interstitials, in seconds.</summary>
    public int Cooldown { get; set; }
    /// <summary>
    /// How many passed and how many failed levels come without an interstitial after the last one. With 0, one may
    /// follow each level.
    /// </summary>
    public int LevelPassLimit { get; set; }
    public int LevelFailLimit { get; set; }
}

/// <summary>
/// When interstitials may be shown. If the slot for a phase (such as the day of the installation) is null, there are
/// none in that phase.
/// </summary>
public class InterstitialPacingConfig
{
    /// <summary>The level that the player has to reach first.</summary>
    public int MinLevel { get; set; }
    /// <summary>How long the player must have played, in all sessions together.</summary>
    public int MinSecondsInGame { get; set; }
    /// <summary>If the player comes back within this time, the session and its limits continue.</summary>
    public int SessionResumeGraceSeconds { get; set; }
    /// <summary>The pause after a rewarded ad, in seconds.</summary>
    public int CooldownAfterRewarded { get; set; }
    public InterstitialSlotConfig? DayZeroFirstSession { get; set; }
    public InterstitialSlotConfig? DayZeroOtherSessions { get; set; }
    public InterstitialSlotConfig? DayOnePlusSessions { get; set; }
}

/// <summary>The server's rules for interstitials: the general pacing, and which players get them.</summary>
public sealed class InterstitialAdConfig : InterstitialPacingConfig
{
    /// <summary>True if nobody gets interstitials.</summary>
    public bool KillSwitch { get; set; }
    /// <summary>
    /// True if the players of all campaigns get interstitials, not only those of the campaigns below.
    /// </summary>
    public bool CampaignTargetingKillSwitch { get; set; }
    public List<string>? CampaignIds { get; set; }
    public List<string>? CampaignNames { get; set; }
    /// <summary>The platforms with interstitials: "Android", "iOS".</summary>
    public List<string>? Platforms { get; set; }
    /// <summary>The coins for each interstitial that was seen.</summary>
    public int CoinReward { get; set; }
    /// <summary>The codes of the countries with their own offers to remove interstitials.</summary>
    public List<string>? TierOneCountries { get; set; }
    public List<RemoveAdsOffer>? TierOneRemoveAdsOffers { get; set; }
    public List<RemoveAdsOffer>? DefaultRemoveAdsOffers { get; set; }
}
