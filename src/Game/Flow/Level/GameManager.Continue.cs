namespace Zimoweave;

/// <summary>What it costs to go on with a failed level, and what is offered then.</summary>
public sealed partial class GameManager
{
    /// <summary>The offer of the last fail popup stays for this level until it is passed or left.</summary>
    public bool KeepFailContext;
    public int KeepFailContextLevel = -1;

    /// <summary>An escaped bee found no cell to land on.</summary>
    public bool BeeFail => tileManager?.Bees.Exists(bee => bee.beeDeath) == true;

    /// <summary>Free lives don't count while levels are chosen by skill.</summary>
    public bool IsFreeRewindBlocked =>
        EloSystemController.Instance is { IsServingLevels: true, IsExistingUserEloTest: false };

    private bool TestsRewindPrice => playerInfo.UserAbTestGroup?.GetValueOrDefault("RewindPriceExperiment") == 1;

    /// <summary>The coin price of the next continue: each one that was paid or watched for makes it dearer.</summary>
    public int GetRewindPrice()
    {
        int used = GetLevelRewindAmount();
        if (IsEndlessMode) return NonStop.CoinsForRewind + used * ConfigVariables.CoinPriceIncrementExtraLives;
        if (used == 0 && !IsTimedMode && ConfigVariables.FirstRewindPrice > 0) return ConfigVariables.FirstRewindPrice;
        int price = IsTimedMode ? ConfigVariables.CoinPriceExtraLifeTimedLevel : ConfigVariables.CoinPriceExtraLife;
        int step = IsTimedMode ? ConfigVariables.CoinPriceIncrementExtraLivesTimedLevel
            : TestsRewindPrice ? ConfigVariables.ABTestCoinPriceIncrementExtraLives
                : ConfigVariables.CoinPriceIncrementExtraLives;
        price += used * step;
        return TestsRewindPrice ? Math.Min(price, ConfigVariables.MaxCeilingPriceExtraLife) : price;
    }

    /// <summary>How analytics calls the offer to continue.</summary>
    public string GetPopupSpecInfo()
    {
        if (playerInfo.Currencies.HasAny(Consumable.FreeExtraLives)) return "ad_0";
        bool ad = AdsController.Instance.GetAdPlacement<AdFreeLife>()?.CanBeShown(gameID) == true;
        return (ad ? "ad" : "gold_only") + GetRewindPrice();
    }
}
