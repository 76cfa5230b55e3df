/*
 * Fills the currency page of the debug tool with rows that change the player's wallet. Amounts are
 * replaced, by emptying the currency and then giving the new amount, while timed boosters are
 * added to those the player already has. SetBooster and GiveForMinute raise their events last,
 * when the wallet has already changed.
 */
using static Zimoweave.Consumable;

namespace Zimoweave;

/// <summary>Test buttons that fill the wallet.</summary>
public sealed class WalletDebugRows : DebugRows
{
    private const string Reason = "debug_tool";

    private static CurrenciesSave Wallet => Player.Currencies;

    public override void Fill(DebugPages pages)
    {
        var page = pages.Currencies;
        page.Number(2, "Set Coins", amount => Set(Coin, amount));
        page.Number(3, "Set Energy", amount =>
        {
            Set(Energy, amount);
            EnergyUiIndicator.UpdateEnergyUi.Raise();
        });
        page.Number(4, "Set Shovels", amount => SetBooster(BoosterShovel, amount), stays: true);
        page.Number(5, "Set Rockets", amount => SetBooster(BoosterRocket, amount), stays: true);
        page.Number(6, "Set Rollers", amount => SetBooster(BoosterPaint, amount), stays: true);
        page.Number(7, "Set Jello", amount => Set(ZimodokuJello, amount), stays: true);
        page.Number(8, "Set Time Limited Shovels", uses => GiveForMinute(BoosterShovel, uses));
        page.Number(9, "Set Time Limited Rockets", uses => GiveForMinute(BoosterRocket, uses));
        page.Number(10, "Set Time Limited Paint Rolls", uses => GiveForMinute(BoosterPaint, uses));
        page.Button(11, "Clear All Time Limited Boosters", () =>
        {
            Wallet.BoosterEffects = [];
            BoosterEffect.UpdateDB();
        }, stays: true);
    }

    private static void Set(Consumable currency, int amount)
    {
        // Checked before Reset, so that a negative number leaves the wallet as it was.
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        // Increase adds to what is there, so the old amount must go first: with 120 coins, setting
        // 50 takes 120 and then gives 50. Each use also raises TimesEmptied by 1.
        Wallet.Reset(currency, Reason);
        Wallet.Increase(currency, amount, Reason, Reason);
    }

    private static void SetBooster(Consumable booster, int amount)
    {
        Set(booster, amount);
        TileManager.BoosterUsed.Raise(booster);
    }

    private static void GiveForMinute(Consumable booster, int uses)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(uses);
        var effect = new TimeLimitedBoosterEffect { count = uses, duration = 1 };
        Wallet.GiveBoosterEffect(new(BoosterEffectType.TimeLimitedBooster, booster, effect), "dev", "Dev", 0, "Dev");
        // The wallet's public GiveBoosterEffect only adds to its list, so the steps that follow a
        // new effect are done here.
        BoosterEffect.RefreshBoosterEffects();
        BoosterEffect.UpdateDB();
        TimeLimitedBoosterTimer.OnTimerCheck.Raise();
    }
}
