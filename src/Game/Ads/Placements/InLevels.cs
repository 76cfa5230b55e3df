using static Zimoweave.AdTerms;

namespace Zimoweave;

// Rewards for ads in a level, and after winning one.

/// <summary>Gives a life or more time, at most once in each attempt at a level.</summary>
public abstract class AdOncePerGame(AdTerms terms) : AdPlacementBase(terms)
{
    private string lastGamePlayed = "";

    /// <summary>
    /// True if the ad is offered only once in each session, and not until MinutesBetween have passed since the last
    /// one. Ignored if there are limits for countries.
    /// </summary>
    protected abstract bool IsOncePerSession { get; }
    protected abstract int MinutesBetween { get; }
    /// <summary>When the ad was last seen, by the device's clock.</summary>
    protected abstract DateTime LastTimeShown { get; set; }

    /// <summary>True if the ad may be offered in this attempt at a level.</summary>
    public virtual bool CanBeShown(string gameID)
    {
        if (lastGamePlayed == gameID) return false;
        if (UsesCountryLimits) return IsGeosAdReady();
        if (!IsOncePerSession) return true;
        ResetExpiredCounts();
        return sessionAdsShown == 0 && Util.DateNow > LastTimeShown.AddMinutes(MinutesBetween);
    }

    /// <summary>
    /// Gives the reward before counting the ad, so that reports about the continued level still include the offer.
    /// </summary>
    protected override void GiveReward(Action success)
    {
        success();
        OnAdVideoEnd();
    }

    protected override void OnAdVideoEnd()
    {
        lastGamePlayed = Game.gameID;
        LastTimeShown = App.Current.UtcNow.ToLocalTime();
        base.OnAdVideoEnd();
    }
}

public sealed class AdFreeLife()
    : AdOncePerGame(new(AdPlacement.freeLife, "FreeLifeAd") { Day = UtcNow, Clock = UtcNow, Limit = 1 })
{
    protected override AdPrize DefaultPrize => new("red-heart");
    protected override bool IsOncePerSession => ConfigVariables.AdFreeLifePerSession;
    protected override int MinutesBetween => ConfigVariables.AdFreeLifeCooldown;
    protected override DateTime LastTimeShown
    {
        get => Player.LastTimeFreeLifeShown;
        set => Player.LastTimeFreeLifeShown = value;
    }

    public override bool CanBeShown(string gameID) => !Game.IsNotEligibleForAd && base.CanBeShown(gameID);

    /// <summary>Saves the board at once, so that the reward (a life, or a bee that came back) is not lost.</summary>
    protected override void OnAdVideoEnd()
    {
        base.OnAdVideoEnd();
        Game.tileManager?.TryCreateRegularSnapshot();
    }

    /// <summary>Decides by chance whether the ad is offered. Called once each time the popup opens.</summary>
    public bool ChanceCheck() => App.Current.Random.Next(100) < ConfigVariables.RewindAdExistsChance;
    protected override AdPlacementConfig? GetConfigOverride() => FreeRewindTest.GetConfig();
}

public sealed class AdFreeTime() : AdOncePerGame(new(AdPlacement.freeTime, "FreeTimeAd") { Limit = 1 })
{
    protected override AdPrize DefaultPrize => new("alarm-clock", $"+{ConfigVariables.AddRewindsSecondsOnTimeLoss}");
    protected override bool IsOncePerSession => ConfigVariables.AdFreeTimePerSession;
    protected override int MinutesBetween => ConfigVariables.AdFreeTimeCooldown;
    protected override DateTime LastTimeShown
    {
        get => Player.LastTimeFreeTimeShown;
        set => Player.LastTimeFreeTimeShown = value;
    }
}

/// <summary>
/// Multiplies the coins of the hot streak: those for the level that was just won, and those for all levels of the next
/// minutes.
/// </summary>
public sealed class AdMultiplier()
    : AdPlacementBase(new(AdPlacement.coinMultiplier, "CoinMultiplierAd") { OpensAnalyticsGroup = true })
{
    private static CoinMultiplierAdData Multiplier => Player.AdsSave.CoinMultiplierAdData;

    protected override AdPrize DefaultPrize => new("coin", $"x{Multiplier.MultiplierAmount}");
    protected override bool IsOffered =>
        !Multiplier.IsMultiplierActive && !Multiplier.IsLimitReached && CoinMultiplierAdData.CanBeUnlocked;
    protected override AdPlacementConfig? GetConfigOverride() => CoinMultiplierEcpmTest.GetConfig();
}

/// <summary>Doubles everything that the reward popup shows.</summary>
public sealed class AdDoubleReward()
    : AdPlacementBase(new(AdPlacement.doubleReward, "DoubleRewardAd") { Day = UtcNow, OpensAnalyticsGroup = true });
