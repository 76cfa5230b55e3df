using static Zimoweave.AdTerms;

namespace Zimoweave;

// What one can have in a level, and for having won it. The terms are the table; below them stands what is special.

/// <summary>A life or more time: once in each attempt, whatever the limits say.</summary>
public abstract class AdOncePerGame(AdTerms terms) : AdPlacementBase(terms)
{
    private string lastGamePlayed = "";

    protected abstract bool IsOncePerSitting { get; }
    protected abstract int MinutesBetween { get; }
    /// <summary>By the device's own clock.</summary>
    protected abstract DateTime LastTimeShown { get; set; }

    public override bool CanBeShown(string gameID)
    {
        if (lastGamePlayed == gameID) return false;
        if (UsesCountryLimits) return IsGeosAdReady();
        if (!IsOncePerSitting) return true;
        RollOver();
        return sessionAdsShown == 0 && Util.DateNow > LastTimeShown.AddMinutes(MinutesBetween);
    }

    /// <summary>What is told of the level that goes on still names the offer.</summary>
    protected override void Give(Action success)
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
    : AdOncePerGame(new(AdPlacement.freeLife, "FreeLifeAd") { Day = Utc, Clock = Utc, Limit = 1 })
{
    protected override AdPrize Usual => new("red-heart");
    protected override bool IsOncePerSitting => ConfigVariables.AdFreeLifePerSession;
    protected override int MinutesBetween => ConfigVariables.AdFreeLifeCooldown;
    protected override DateTime LastTimeShown
    {
        get => Player.LastTimeFreeLifeShown;
        set => Player.LastTimeFreeLifeShown = value;
    }

    public override bool CanBeShown(string gameID) => !Game.IsNotEligibleForAd && base.CanBeShown(gameID);

    /// <summary>The stored board knows it at once, also when a bee came back for it.</summary>
    protected override void OnAdVideoEnd()
    {
        base.OnAdVideoEnd();
        Game.tileManager?.TryCreateRegularSnapshot();
    }

    public override bool ChanceCheck() => App.Current.Random.Next(100) < ConfigVariables.RewindAdExistsChance;
    protected override AdPlacementConfig? GetConfigOverride() => FreeRewindTest.GetConfig();
}

public sealed class AdFreeTime() : AdOncePerGame(new(AdPlacement.freeTime, "FreeTimeAd") { Limit = 1 })
{
    protected override AdPrize Usual => new("alarm-clock", $"+{ConfigVariables.AddRewindsSecondsOnTimeLoss}");
    protected override bool IsOncePerSitting => ConfigVariables.AdFreeTimePerSession;
    protected override int MinutesBetween => ConfigVariables.AdFreeTimeCooldown;
    protected override DateTime LastTimeShown
    {
        get => Player.LastTimeFreeTimeShown;
        set => Player.LastTimeFreeTimeShown = value;
    }
}

/// <summary>The streak's coins once more, and for a while those of every level.</summary>
public sealed class AdMultiplier()
    : AdPlacementBase(new(AdPlacement.coinMultiplier, "CoinMultiplierAd") { OpensGroup = true })
{
    private static CoinMultiplierAdData Multiplier => Player.AdsSave.CoinMultiplierAdData;

    protected override AdPrize Usual => new("coin", $"x{Multiplier.MultiplierAmount}");
    protected override bool IsOffered =>
        !Multiplier.IsMultiplierActive && !Multiplier.IsLimitReached && CoinMultiplierAdData.CanBeUnlocked;
    protected override AdPlacementConfig? GetConfigOverride() => CoinMultiplierEcpmTest.GetConfig();
}

/// <summary>All that the reward popup shows, once more.</summary>
public sealed class AdDoubleReward()
    : AdPlacementBase(new(AdPlacement.doubleReward, "DoubleRewardAd") { Day = Utc, OpensGroup = true });
