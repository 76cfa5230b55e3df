using Newtonsoft.Json;
using static Zimoweave.AdTerms;

namespace Zimoweave;

// Rewards for ads in live events. The event knows the amount, and sets it as Prize.

/// <summary>Gives a ticket for the endless mode.</summary>
public sealed class AdFreeTicket() : AdPlacementBase(new(AdPlacement.freeTicket, "FreeTicketAd") { Limit = 1 })
{
    private static EndlessEventController Endless => EventsManager.Get<EndlessEventController>();
    private static DateTime NextTicketTime => Endless.PlayerData.lastAdClaimedTicket
        .AddMinutes(Endless.EventData?.AdCooldownMinutes ?? 0);

    protected override AdPrize DefaultPrize => new(Consumable.Ticket, Endless.EventData?.AdTicket ?? 1);
    protected override bool IsOffered => Util.DateNow >= NextTicketTime;
    public override TimeSpan? Pause => UsesCountryLimits ? base.Pause : NextTicketTime - Util.DateNow;

    protected override void OnAdVideoEnd()
    {
        Endless.AdTicketWatched();
        base.OnAdVideoEnd();
    }
}

/// <summary>Continues a lost level of the block puzzle.</summary>
public sealed class AdZimodokuRewind() : AdPlacementBase(
    new(AdPlacement.freeLife_zimodoku, "ZimodokuRewindAd") { Day = UtcNow, Clock = UtcNow, Limit = 1 })
{
    protected override AdPrize DefaultPrize => new("red-heart");

    protected override void OnAdVideoEnd()
    {
        EventsManager.Get<ZimodokuEventController>().AdRewindWatched();
        Player.LastTimeFreeLifeShown = App.Current.UtcNow.ToLocalTime();
        base.OnAdVideoEnd();
    }
}

/// <summary>Keeps the winning streak after a lost duel.</summary>
public sealed class AdClashStreak()
    : AdPlacementBase(new(AdPlacement.keepStreak_clash, "ZimoClashStreakAd") { OpensAnalyticsGroup = true })
{
    protected override AdPrize DefaultPrize => new("fire");
}

public sealed class AdSubmarineDoubleReward()
    : AdPlacementBase(new(AdPlacement.doubleRewards_submarine) { CanSkip = false, OpensAnalyticsGroup = true });

/// <summary>
/// Gives points for the season pass. The ad only counts once the pass has paid them and calls SaveValues.
/// </summary>
public sealed class AdSeasonalPassCurrency()
    : AdPlacementBase(new(AdPlacement.freeSeasonalPass, "SeasonPassPointsAd") { OpensAnalyticsGroup = true })
{
    protected override AdPrize DefaultPrize => new("crown");
    protected override bool IsOffered => EventsManager.Get<SeasonPassController>().AreAdConditionsMet;

    protected override void OnAdVideoEnd() { }
    public void SaveValues() => base.OnAdVideoEnd();
}

/// <summary>
/// Gives a pack of jigsaw pieces. The cooldown ends at midnight (UTC) at the latest, when the shop has a new free pack.
/// </summary>
public sealed class AdFreeJigsawPack()
    : AdPlacementBase(new(AdPlacement.jigsawPackCommon, "FreeJigsawPackAd") { ReportsSessionCount = true })
{
    protected override AdPrize DefaultPrize => new(Consumable.jigsaw_pack_common, 1);
    public override bool IsReady => true;

    protected override void OnAdVideoEnd()
    {
        base.OnAdVideoEnd();
        var midnight = Util.DateNow + (Util.DateUtcNow.Date.AddDays(1) - Util.DateUtcNow);
        if (Cooldown < 1 || cooldownUntil <= midnight) return;
        cooldownUntil = midnight;
    }
}

/// <summary>Gives more throws of the die, for one ad a day or as many as the limits of the country allow.</summary>
public sealed class AdFreeVedarudoDice()
    : AdPlacementBase(new(AdPlacement.vedarudoDiceRoll, "FreeVedarudoDiceAd") { CanSkip = false })
{
    [JsonConverter(typeof(PastTimeConverter))] public DateTime lastUsedDate;

    protected override AdPrize DefaultPrize => new("game-die");
    public override bool IsReady => Util.IsInternetEnabled && (UsesCountryLimits && HasCountryLimits
        ? IsGeosAdReady() : lastUsedDate.Date < Util.DateUtcNow.Date);

    protected override void OnAdVideoEnd()
    {
        lastUsedDate = Util.DateUtcNow;
        base.OnAdVideoEnd();
    }
}

/// <summary>
/// Gives jello for the block puzzle, for two ads a day or as many as the limits of the country allow. The server's
/// clock decides when a day begins.
/// </summary>
public sealed class AdFreeZimodokuJello() : AdPlacementBase(
    new(AdPlacement.freeJello_zimodoku, "FreeZimodokuJelloAd") { Day = ServerNow, Clock = ServerNow, CanSkip = false })
{
    private const int FallbackDailyCap = 2;

    protected override AdPrize DefaultPrize => new(Consumable.ZimodokuJello, 1);
    protected override int DailyLimit => HasCountryLimits && DailyCap >= 1 ? DailyCap : FallbackDailyCap;
    protected override bool HasSessionLimit => true;
    public override bool IsReady => Util.IsInternetEnabled && IsWithinLimits;

    private bool IsWithinLimits
    {
        get
        {
            if (UsesCountryLimits && HasCountryLimits) return IsGeosAdReady();
            ResetExpiredCounts();
            return !IsDailyLimitReached;
        }
    }

    /// <summary>The number of ads for each day, and how many of them are left today.</summary>
    public int AdsCap => DailyLimit;
    public int AdsLeft
    {
        get
        {
            ResetExpiredCounts();
            return Math.Max(0, DailyLimit - dailyAdsShown);
        }
    }

    /// <summary>
    /// Returns when the next ad will be available, by the server's clock, or null if no limit has been reached.
    /// </summary>
    public DateTime? GetLimitResetTime() => Pause is { Ticks: > 0 } pause ? Now + pause : null;

    public override void ShowAd(Action success, Action fail)
    {
        if (IsReady) ShowRewardedVideoAd(success, fail, dailyAdsShown);
        else fail();
    }
}
