using static Zimoweave.AdTerms;

namespace Zimoweave;

// What one can have before a level, in the shop and for quests.

public sealed class AdFreeEnergy() : AdPlacementBase(
    new(AdPlacement.freeEnergy, "FreeEnergyAd")
    {
        Day = Utc, RestsByItself = false, CountsSitting = true, OpensGroup = true,
    })
{
    protected override AdPrize Usual => new(Consumable.Energy, ConfigVariables.AdFreeEnergyAmount);
    protected override bool IsOffered => cooldownUntil < Now;
}

/// <summary>Levels cost less for a while. It has no limits but its own rule.</summary>
public sealed class AdReducedEnergy() : AdPlacementBase(new(AdPlacement.reducedEnergy))
{
    protected override AdPrize Usual => new("high-voltage", $"−{Cheaper}");
    /// <summary>How long levels are cheaper, and what they cost before and then.</summary>
    public static string Tells =>
        $"{ConfigVariables.EnergyAdReduceDuration} {Text.Misc("date_format_minute")}: <icon=high-voltage> "
        + $"{ConfigVariables.EnergyCostFull} → {ConfigVariables.EnergyCostReduced}";
    private static int Cheaper => ConfigVariables.EnergyCostFull - ConfigVariables.EnergyCostReduced;

    public override bool IsReady => Player.Currencies is { IsReducedEnergyUnlocked: true, IsReducedEnergy: false }
        && ConfigVariables.EnergyABTestGroup == 1;
}

/// <summary>Coins in the shop.</summary>
public sealed class AdForCoin() : AdPlacementBase(
    new(AdPlacement.adForCoin, "FreeCoinAd") { RestsByItself = false, CountsSitting = true })
{
    protected override AdPrize Usual => new(Consumable.Coin, ConfigVariables.AdForCoinAmount);
    protected override bool IsOffered => cooldownUntil < Now;
}

/// <summary>Another quest of the day.</summary>
public sealed class AdSwitchQuest() : AdPlacementBase(
    new(AdPlacement.switchQuest, "SwitchQuestAd") { RestsByItself = false, CountsSitting = true })
{
    protected override AdPrize Usual => new("scroll");
    protected override bool IsOffered => cooldownUntil < Now;
}

/// <summary>Another level of the raffle.</summary>
public sealed class AdSwitchLotteryLevel() : AdPlacementBase(
    new(AdPlacement.switchLotteryLevel, "SwitchLotteryAd") { Day = Utc, Clock = Utc, CountsSitting = true })
{
    protected override AdPrize Usual => new("game-die");
    protected override bool IsOffered => cooldownUntil < Now;
    /// <summary>Only a pause of its own is counted down.</summary>
    public override TimeSpan? Pause => Cooldown >= 1 ? base.Pause : null;
}
