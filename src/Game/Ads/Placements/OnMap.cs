using static Zimoweave.AdTerms;

namespace Zimoweave;

// Rewards for ads before a level, in the shop and for quests.

public sealed class AdFreeEnergy() : AdPlacementBase(
    new(AdPlacement.freeEnergy, "FreeEnergyAd")
    {
        Day = UtcNow, StartsCooldown = false, ReportsSessionCount = true, OpensAnalyticsGroup = true,
    })
{
    protected override AdPrize DefaultPrize => new(Consumable.Energy, ConfigVariables.AdFreeEnergyAmount);
    protected override bool IsOffered => cooldownUntil < Now;
}

/// <summary>Makes levels cost less energy for a while. It has its own rule, and no other limits.</summary>
public sealed class AdReducedEnergy() : AdPlacementBase(new(AdPlacement.reducedEnergy))
{
    protected override AdPrize DefaultPrize => new("high-voltage", $"−{SavedEnergy}");
    /// <summary>
    /// The text that says for how many minutes levels are cheaper, and what they cost before and during that time.
    /// </summary>
    public static string Description =>
        $"{ConfigVariables.EnergyAdReduceDuration} {Text.Misc("date_format_minute")}: <icon=high-voltage> "
        + $"{ConfigVariables.EnergyCostFull} → {ConfigVariables.EnergyCostReduced}";
    private static int SavedEnergy => ConfigVariables.EnergyCostFull - ConfigVariables.EnergyCostReduced;

    public override bool IsReady => Player.Currencies is { IsReducedEnergyUnlocked: true, IsReducedEnergy: false }
        && ConfigVariables.EnergyABTestGroup == 1;
}

/// <summary>Gives coins in the shop.</summary>
public sealed class AdForCoin() : AdPlacementBase(
    new(AdPlacement.adForCoin, "FreeCoinAd") { StartsCooldown = false, ReportsSessionCount = true })
{
    protected override AdPrize DefaultPrize => new(Consumable.Coin, ConfigVariables.AdForCoinAmount);
    protected override bool IsOffered => cooldownUntil < Now;
}

/// <summary>Replaces a daily quest with another one.</summary>
public sealed class AdSwitchQuest() : AdPlacementBase(
    new(AdPlacement.switchQuest, "SwitchQuestAd") { StartsCooldown = false, ReportsSessionCount = true })
{
    protected override AdPrize DefaultPrize => new("scroll");
    protected override bool IsOffered => cooldownUntil < Now;
}

/// <summary>Replaces the raffle's level with another one.</summary>
public sealed class AdSwitchLotteryLevel() : AdPlacementBase(
    new(AdPlacement.switchLotteryLevel, "SwitchLotteryAd") { Day = UtcNow, Clock = UtcNow, ReportsSessionCount = true })
{
    protected override AdPrize DefaultPrize => new("game-die");
    protected override bool IsOffered => cooldownUntil < Now;
    /// <summary>Null if there is no cooldown, so that no countdown is shown.</summary>
    public override TimeSpan? Pause => Cooldown >= 1 ? base.Pause : null;
}
