using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The properties in which one ad offer differs from the others.</summary>
/// <param name="Key">The name under which the server sets limits for the offer. Without it, the offer has no
/// limits.</param>
public sealed record AdTerms(AdPlacement Placement, string? Key = null)
{
    public static DateTime LocalNow() => Util.DateNow;
    public static DateTime UtcNow() => Util.DateUtcNow;
    public static DateTime ServerNow() => Player.GetServerTime();

    /// <summary>The clock that decides when a new day begins. The stored date comes from this clock.</summary>
    public Func<DateTime> Day { get; init; } = LocalNow;
    /// <summary>The clock that decides when the cooldown is over.</summary>
    public Func<DateTime> Clock { get; init; } = LocalNow;
    /// <summary>
    /// True if the cooldown starts by itself. Otherwise <see cref="AdPlacementBase.StartCooldown"/> starts it, after
    /// the reward was given.
    /// </summary>
    public bool StartsCooldown { get; init; } = true;
    /// <summary>True if the club may let the player skip the ad.</summary>
    public bool CanSkip { get; init; } = true;
    /// <summary>
    /// True to group the ad and its reward in analytics. The code that gives the reward closes the group.
    /// </summary>
    public bool OpensAnalyticsGroup { get; init; }
    /// <summary>
    /// The limit that is reported to analytics. With ReportsSessionCount, the number of ads seen in this session is
    /// reported, too.
    /// </summary>
    public int Limit { get; init; }
    public bool ReportsSessionCount { get; init; }
}

/// <summary>
/// A reward that the player can get for watching an ad. Decides how often it is offered and counts how often it was
/// taken. The screen that offers it gives the reward.
/// </summary>
public abstract partial class AdPlacementBase(AdTerms terms) : SaveData<AdPlacementBase>, IAdPlacement
{
    /// <summary>The limits. Below 1, there is none. The cooldown is in minutes.</summary>
    public int DailyCap, SessionCap, Cooldown, MinLevel;

    [JsonConverter(typeof(PastTimeConverter))] public DateTime lastAdWatchedDate;
    /// <summary>The time at which the ad may be offered again.</summary>
    [JsonConverter(typeof(PastTimeConverter), PastTimeConverter.Month)] public DateTime cooldownUntil;
    public int dailyAdsShown, sessionAdsShown;

    private AdPlacementConfig? countryConfig;
    private string sessionId = "";

    public AdPlacement Placement => terms.Placement;
    public string? Key => terms.Key;

    protected DateTime Now => terms.Clock();
    /// <summary>True if the limits for the player's country have been applied in this run.</summary>
    internal bool HasCountryLimits => countryConfig != null;
    protected static bool UsesCountryLimits => AdsController.UsesCountryLimits;

    /// <summary>The reward that a house ad shows. Set it if the reward differs from the usual one.</summary>
    [JsonIgnore] public AdPrize Prize { get => field == default ? DefaultPrize : field; set; }
    protected virtual AdPrize DefaultPrize => new("wrapped-gift");

    // ---- availability
    public virtual bool IsReady => UsesCountryLimits ? IsGeosAdReady() : IsOffered;
    public bool IsSkipAdPerkReady => terms.CanSkip && AdsController.Instance.IsSkipAdPerkAvailable;
    /// <summary>True if the offer's own rule allows it. Only used if there are no limits for countries.</summary>
    protected virtual bool IsOffered => true;

    /// <summary>The number of ads that count against the daily limit.</summary>
    protected virtual int WatchedToday => dailyAdsShown;
    protected virtual int DailyLimit => DailyCap;
    /// <summary>True if the limit for a session applies. Usually it needs a daily limit, too.</summary>
    protected virtual bool HasSessionLimit => DailyCap >= 1;

    /// <summary>True if the limits allow another ad.</summary>
    public virtual bool IsGeosAdReady() => IsCooldownOver && !IsDailyLimitReached && !IsSessionLimitReached;

    protected bool IsDailyLimitReached => DailyLimit >= 1 && WatchedToday >= DailyLimit;
    private bool IsSessionLimitReached => HasSessionLimit && SessionCap >= 1 && sessionAdsShown >= SessionCap;
    private bool IsUnlocked => MinLevel < 1 || Player.LastPassedLevel + 1 >= MinLevel;

    private bool IsCooldownOver
    {
        get
        {
            ResetExpiredCounts();
            return IsUnlocked && (Cooldown < 1 || Now > cooldownUntil);
        }
    }

    public virtual TimeSpan? Pause
    {
        get
        {
            ResetExpiredCounts();
            if (!IsUnlocked || IsSessionLimitReached && !IsDailyLimitReached) return null;
            var pause = Cooldown >= 1 || !UsesCountryLimits ? cooldownUntil - Now : default;
            var timeUntilTomorrow = IsDailyLimitReached ? terms.Day().Date.AddDays(1) - terms.Day() : default;
            return pause > timeUntilTomorrow ? pause : timeUntilTomorrow;
        }
    }

    /// <summary>
    /// Resets the counts for a new session or a new day. Also ends a cooldown that is longer than possible, because it
    /// began while the clock was ahead.
    /// </summary>
    protected virtual void ResetExpiredCounts()
    {
        if ((cooldownUntil - Now).TotalMinutes > Math.Max(Cooldown, 24 * 60)) cooldownUntil = Now;
        string currentSession = SessionManager.Instance.GetSessionID;
        if (sessionId != currentSession)
        {
            sessionId = currentSession;
            sessionAdsShown = 0;
        }
        if (lastAdWatchedDate.Date < terms.Day().Date) dailyAdsShown = 0;
    }

    // ---- counting
    /// <summary>Counts an ad that was seen. Saved together with its reward.</summary>
    protected virtual void OnAdVideoEnd()
    {
        ResetExpiredCounts();
        dailyAdsShown++;
        sessionAdsShown++;
        lastAdWatchedDate = terms.Day();
        if (terms.StartsCooldown && Cooldown >= 1) cooldownUntil = Now.AddMinutes(Cooldown);
        Save();
    }

    /// <summary>Starts the cooldown after the reward was given.</summary>
    /// <param name="minutes">The usual length. The limits of the player's country may replace it.</param>
    public void StartCooldown(int minutes)
    {
        if (UsesCountryLimits && countryConfig != null) minutes = countryConfig.Cooldown;
        if (minutes < 1 || cooldownUntil > Now) return;
        cooldownUntil = Now.AddMinutes(minutes);
        Save();
    }

    // ---- changing the limits
    /// <summary>Returns the limits from an A/B test, which replace those of the country, or null.</summary>
    protected virtual AdPlacementConfig? GetConfigOverride() => null;

    public void ApplyConfig(AdPlacementConfig config, bool resetsCounts)
    {
        countryConfig = config;
        ReapplyConfig();
        if (!resetsCounts) return;
        ResetAllCounts();
        Save();
    }

    public void ReapplyConfig()
    {
        if ((GetConfigOverride() ?? countryConfig) is not { } config) return;
        DailyCap = config.DailyCap;
        SessionCap = config.SessionCap;
        Cooldown = config.Cooldown;
        MinLevel = config.MinLevel;
    }

    /// <summary>Resets all counts and the cooldown, because new limits count from now on.</summary>
    protected virtual void ResetAllCounts()
    {
        dailyAdsShown = 0;
        sessionAdsShown = 0;
        lastAdWatchedDate = default;
        cooldownUntil = default;
        sessionId = "";
    }
}
