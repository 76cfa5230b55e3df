using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>What sets one gift for a film apart from the others.</summary>
/// <param name="Key">The server limits it under this name; without one it has no limits.</param>
public sealed record AdTerms(AdPlacement Placement, string? Key = null)
{
    public static DateTime Local() => Util.DateNow;
    public static DateTime Utc() => Util.DateUtcNow;
    public static DateTime Server() => Player.GetServerTime();

    /// <summary>Says which day it is. The stored day is of this clock.</summary>
    public Func<DateTime> Day { get; init; } = Local;
    /// <summary>Says when a pause is over.</summary>
    public Func<DateTime> Clock { get; init; } = Local;
    /// <summary>Else whoever gives the gift calls <see cref="AdPlacementBase.Rest"/>.</summary>
    public bool RestsByItself { get; init; } = true;
    /// <summary>The club may spare the player the film.</summary>
    public bool CanSkip { get; init; } = true;
    /// <summary>Analytics sees the film and what comes of it together: whoever gives the gift closes that.</summary>
    public bool OpensGroup { get; init; }
    /// <summary>Analytics is told so, and how many of them were seen in this sitting.</summary>
    public int Limit { get; init; }
    public bool CountsSitting { get; init; }
}

/// <summary>
/// One thing that the player can have for a film: how often it is offered, and how often it was taken. It pays nothing
/// itself: whoever offers it does.
/// </summary>
public abstract partial class AdPlacementBase(AdTerms terms) : SaveData<AdPlacementBase>, IAdPlacement
{
    /// <summary>Limits; below 1 there is none. The cooldown is in minutes.</summary>
    public int DailyCap, SessionCap, Cooldown, MinLevel;

    [JsonConverter(typeof(NotAhead))] public DateTime lastAdWatchedDate;
    /// <summary>Until then it is not offered again.</summary>
    [JsonConverter(typeof(NotAhead), NotAhead.Month)] public DateTime cooldownUntil;
    public int dailyAdsShown, sessionAdsShown;

    private AdPlacementConfig? countryConfig;
    private string session = "";

    public AdPlacement Placement => terms.Placement;
    public string? Key => terms.Key;

    protected DateTime Now => terms.Clock();
    /// <summary>In this run of the game the player's country has set the limits.</summary>
    internal bool HasCountryLimits => countryConfig != null;
    protected static bool UsesCountryLimits => AdsController.UsesCountryLimits;

    /// <summary>What the theatre shows. Who gives something else, or more of it, says so.</summary>
    [JsonIgnore] public AdPrize Prize { get => field == default ? Usual : field; set; }
    protected virtual AdPrize Usual => new("wrapped-gift");

    // ---- may it be offered?
    public virtual bool IsReady => UsesCountryLimits ? IsGeosAdReady() : IsOffered;
    public bool IsSkipAdPerkReady => terms.CanSkip && AdsController.Instance.IsSkipAdPerkAvailable;
    /// <summary>Its own rule, where countries set no limits.</summary>
    protected virtual bool IsOffered => true;

    /// <summary>May it be offered in this attempt at a level?</summary>
    public virtual bool CanBeShown(string gameID) => true;
    /// <summary>Some are offered only now and then: one throw for each opening.</summary>
    public virtual bool ChanceCheck() => true;

    /// <summary>Films that count against the day's limit.</summary>
    protected virtual int SeenToday => dailyAdsShown;
    protected virtual int MostToday => DailyCap;
    /// <summary>Where a day has no limit, a sitting has none either.</summary>
    protected virtual bool LimitsSitting => DailyCap >= 1;

    /// <summary>Do the limits allow another film?</summary>
    public virtual bool IsGeosAdReady() => IsOpenAgain && !IsDayFull && !IsSittingFull;

    protected bool IsDayFull => MostToday >= 1 && SeenToday >= MostToday;
    private bool IsSittingFull => LimitsSitting && SessionCap >= 1 && sessionAdsShown >= SessionCap;
    private bool IsUnlocked => MinLevel < 1 || Player.LastPassedLevel + 1 >= MinLevel;

    private bool IsOpenAgain
    {
        get
        {
            RollOver();
            return IsUnlocked && (Cooldown < 1 || Now > cooldownUntil);
        }
    }

    public virtual TimeSpan? Pause
    {
        get
        {
            RollOver();
            if (!IsUnlocked || IsSittingFull && !IsDayFull) return null;
            var pause = Cooldown >= 1 || !UsesCountryLimits ? cooldownUntil - Now : default;
            var untilTomorrow = IsDayFull ? terms.Day().Date.AddDays(1) - terms.Day() : default;
            return pause > untilTomorrow ? pause : untilTomorrow;
        }
    }

    /// <summary>
    /// A new sitting, or a new day, has seen none yet. And a pause that is longer than it may be began while the clock
    /// was ahead.
    /// </summary>
    protected virtual void RollOver()
    {
        if ((cooldownUntil - Now).TotalMinutes > Math.Max(Cooldown, 24 * 60)) cooldownUntil = Now;
        string now = SessionManager.Instance.GetSessionID;
        if (session != now) (session, sessionAdsShown) = (now, 0);
        if (lastAdWatchedDate.Date < terms.Day().Date) dailyAdsShown = 0;
    }

    // ---- a film was seen
    /// <summary>It counts, together with what it has paid.</summary>
    protected virtual void OnAdVideoEnd()
    {
        RollOver();
        dailyAdsShown++;
        sessionAdsShown++;
        lastAdWatchedDate = terms.Day();
        if (terms.RestsByItself && Cooldown >= 1) cooldownUntil = Now.AddMinutes(Cooldown);
        Save();
    }

    /// <summary>The gift was given: the next comes after a pause. The country may say how long.</summary>
    public void Rest(int minutes)
    {
        if (UsesCountryLimits && countryConfig != null) minutes = countryConfig.Cooldown;
        if (minutes < 1 || cooldownUntil > Now) return;
        cooldownUntil = Now.AddMinutes(minutes);
        Save();
    }

    // ---- limits
    /// <summary>A test sets other limits than the country.</summary>
    protected virtual AdPlacementConfig? GetConfigOverride() => null;

    public void ApplyConfig(AdPlacementConfig config, bool isNews)
    {
        countryConfig = config;
        ReapplyConfig();
        if (!isNews) return;
        StartOver();
        Save();
    }

    public void ReapplyConfig()
    {
        if ((GetConfigOverride() ?? countryConfig) is not { } config) return;
        (DailyCap, SessionCap, Cooldown, MinLevel) =
            (config.DailyCap, config.SessionCap, config.Cooldown, config.MinLevel);
    }

    /// <summary>New limits count from now on.</summary>
    protected virtual void StartOver() =>
        (dailyAdsShown, sessionAdsShown, lastAdWatchedDate, cooldownUntil, session) = (0, 0, default, default, "");
}
