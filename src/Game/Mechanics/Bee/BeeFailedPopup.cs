namespace Zimoweave;

/// <summary>The cell from which a bee has flown away, and the cell on which it may land again.</summary>
public sealed record BeeFailedParam(Vector2Int errorTile, Vector2Int returnTile);

/// <summary>
/// The popup after a bee has flown away for good. The bee comes back for coins or a video; otherwise the level is lost.
/// </summary>
public sealed class BeeFailedPopup : PopupBase<BeeFailedParam>
{
    private PriceButton exchangeCoinsButton = null!;

    private static AdFreeLife? FreeLife => AdsController.Instance.GetAdPlacement<AdFreeLife>();

    public BeeFailedPopup() => canBeClosed = false;

    protected override Node Build() => new PopupCard(Text.Misc("bee_failed_title"), closes: false)
    {
        Ribbon = { Tone = Tone.Red },
        Children =
        [
            new SceneryWindow(440, new StandingIcon("honeybee", 320)),
            new PopupText(Text.Misc("bee_failed")),
            exchangeCoinsButton = new PriceButton(
                Text.Misc("continue"), ConfigVariables.CoinPriceExtraBee, PayCoinsForExtraLife) { Name = "continue" },
            .. When(FreeLife is { } ad && ad.CanBeShown(Game.gameID) && ad.ChanceCheck(), WatchAd),
            new QuietButton(Text.Misc("give_up"), GiveUp),
        ],
    };

    /// <summary>Creates the button for a video that brings the bee back.</summary>
    private AdButton WatchAd() => new(FreeLife, "bee_failed_popup", () =>
    {
        Game.levelStats.extraBeesFree++;
        ReviveBee();
    });

    /// <summary>Brings the bee back for coins.</summary>
    private void PayCoinsForExtraLife()
    {
        int price = ConfigVariables.CoinPriceExtraBee;
        if (Player.Currencies.Get(Consumable.Coin) < price)
        {
            ShopVisit.Open();
            return;
        }
        Game.levelStats.goldSpent += price;
        Game.levelStats.extraBeesPaid++;
        Player.Currencies.Decrease(Consumable.Coin, price, "Level_Map_Extra_Life_Bee", "level_failed_popup");
        AttributionManager.LogCoinSpendOnLevelFail(price, "bee");
        // The bee comes back together with the payment, not after the animation.
        Game.tileManager?.BringBackBee(Param.errorTile, Param.returnTile);
        WalletFlights.Instance.Spend(Consumable.Coin, exchangeCoinsButton, ContinueLevel);
    }

    private void ReviveBee()
    {
        Game.tileManager?.BringBackBee(Param.errorTile, Param.returnTile);
        ContinueLevel();
    }

    private void ContinueLevel()
    {
        AudioManager.Instance.PlayMusic(Game.IsHardLevel ? AudioType.MUSIC_Hard_Level : AudioType.MUSIC_DefaultMusic);
        Close();
    }

    public override void BackButtonClose() => GiveUp();

    private void GiveUp()
    {
        Game.levelStats.failReason = "bee";
        Game.levelStats.movesCaptureBee = 0;
        LevelFailedPopup.LoseLevel();
        Close();
    }
}
