using Newtonsoft.Json;
using static Zimoweave.AdTerms;

namespace Zimoweave;

// What live events give for a film. How much that is, the event knows: it says so with Prize.

/// <summary>For the endless mode.</summary>
public sealed class AdFreeTicket() : AdPlacementBase(new(AdPlacement.freeTicket, "FreeTicketAd") { Limit = 1 })
{
    private static EndlessEventController Endless => EventsManager.Get<EndlessEventController>();
    private static DateTime Next => Endless.PlayerData.lastAdClaimedTicket
        .AddMinutes(Endless.EventData?.AdCooldownMinutes ?? 0);

    protected override AdPrize Usual => new(Consumable.Ticket, Endless.EventData?.AdTicket ?? 1);
    protected override bool IsOffered => Util.DateNow >= Next;
    public override TimeSpan? Pause => UsesCountryLimits ? base.Pause : Next - Util.DateNow;

    protected override void OnAdVideoEnd()
    {
        Endless.AdTicketWatched();
        base.OnAdVideoEnd();
    }
}

/// <summary>A lost level of the block puzzle goes on.</summary>
public sealed class AdZimodokuRewind()
    : AdPlacementBase(new(AdPlacement.freeLife_zimodoku, "ZimodokuRewindAd") { Day = Utc, Clock = Utc, Limit = 1 })
{
    protected override AdPrize Usual => new("red-heart");

    protected override void OnAdVideoEnd()
    {
        EventsManager.Get<ZimodokuEventController>().AdRewindWatched();
        Player.LastTimeFreeLifeShown = App.Current.UtcNow.ToLocalTime();
        base.OnAdVideoEnd();
    }
}

/// <summary>A lost duel doesn't end the streak.</summary>
public sealed class AdClashStreak()
    : AdPlacementBase(new(AdPlacement.keepStreak_clash, "ZimoClashStreakAd") { OpensGroup = true })
{
    protected override AdPrize Usual => new("fire");
}

public sealed class AdSubmarineDoubleReward()
    : AdPlacementBase(new(AdPlacement.doubleRewards_submarine) { CanSkip = false, OpensGroup = true });

/// <summary>Points of the season pass. It counts when the pass has paid them.</summary>
public sealed class AdSeasonalPassCurrency()
    : AdPlacementBase(new(AdPlacement.freeSeasonalPass, "SeasonPassPointsAd") { OpensGroup = true })
{
    protected override AdPrize Usual => new("crown");
    protected override bool IsOffered => EventsManager.Get<SeasonPassController>().AreAdConditionsMet;

    protected override void OnAdVideoEnd() { }
    public void SaveValues() => base.OnAdVideoEnd();
}

/// <summary>A pack of pieces. No pause lasts longer than the day of the shop that gives it.</summary>
public sealed class AdFreeJigsawPack()
    : AdPlacementBase(new(AdPlacement.jigsawPackCommon, "FreeJigsawPackAd") { CountsSitting = true })
{
    protected override AdPrize Usual => new(Consumable.jigsaw_pack_common, 1);
    public override bool IsReady => true;

    protected override void OnAdVideoEnd()
    {
        base.OnAdVideoEnd();
        var midnight = Util.DateNow + (Util.DateUtcNow.Date.AddDays(1) - Util.DateUtcNow);
        if (Cooldown < 1 || cooldownUntil <= midnight) return;
        cooldownUntil = midnight;
    }
}

/// <summary>More throws of the die: one film a day, or as many as the country's limits say.</summary>
public sealed class AdFreeVedarudoDice()
    : AdPlacementBase(new(AdPlacement.vedarudoDiceRoll, "FreeVedarudoDiceAd") { CanSkip = false })
{
    [JsonConverter(typeof(NotAhead))] public DateTime lastUsedDate;

    protected override AdPrize Usual => new("game-die");
    public override bool IsReady => Util.IsInternetEnabled
        && (UsesCountryLimits && HasCountryLimits ? IsGeosAdReady() : lastUsedDate.Date < Util.DateUtcNow.Date);
    public override TimeSpan? Pause => UsesCountryLimits && HasCountryLimits ? base.Pause
        : lastUsedDate.Date < Util.DateUtcNow.Date ? default : Util.DateUtcNow.Date.AddDays(1) - Util.DateUtcNow;

    protected override void OnAdVideoEnd()
    {
        lastUsedDate = Util.DateUtcNow;
        base.OnAdVideoEnd();
    }
}

/// <summary>Jello for the block puzzle: twice a day of the server's, or as often as a country's limits say.</summary>
public sealed class AdFreeZimodokuJello() : AdPlacementBase(
    new(AdPlacement.freeJello_zimodoku, "FreeZimodokuJelloAd") { Day = Server, Clock = Server, CanSkip = false })
{
    private const int FallbackDailyCap = 2;

    protected override AdPrize Usual => new(Consumable.ZimodokuJello, 1);
    protected override int MostToday => HasCountryLimits && DailyCap >= 1 ? DailyCap : FallbackDailyCap;
    protected override bool LimitsSitting => true;
    public override bool IsReady => Util.IsInternetEnabled && Allows;

    private bool Allows
    {
        get
        {
            if (UsesCountryLimits && HasCountryLimits) return IsGeosAdReady();
            RollOver();
            return !IsDayFull;
        }
    }

    /// <summary>How many films there are a day, and how many are left.</summary>
    public int AdsCap => MostToday;
    public int AdsLeft
    {
        get
        {
            RollOver();
            return Math.Max(0, MostToday - dailyAdsShown);
        }
    }

    /// <summary>When there will be another one, on the server's clock; null if no limit has been reached.</summary>
    public DateTime? GetLimitResetTime() => Pause is { Ticks: > 0 } pause ? Now + pause : null;

    public override void ShowAd(Action success, Action fail)
    {
        if (IsReady) ShowRewardedVideoAd(success, fail, dailyAdsShown);
        else fail();
    }
}
