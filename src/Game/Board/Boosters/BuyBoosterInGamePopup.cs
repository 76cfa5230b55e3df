/*
 * Sells a pack for coins and shows it flying to the booster bar. Build reads the pack, and
 * BuyBooster either opens the shop or exchanges the coins at once. The animations come after the
 * exchange: first the coins, then FlyToButton, which closes the popup.
 */
namespace Zimoweave;

/// <summary>The popup that sells a pack of one booster during a level.</summary>
public sealed class BuyBoosterInGamePopup : PopupBase<BoosterParam>
{
    private Icon boosterImage = null!;
    private PriceButton buyButton = null!;
    private (int Price, int Amount) pack;

    protected override Node Build()
    {
        // Kept in a field so that the price and amount shown are also the ones that BuyBooster
        // exchanges.
        pack = ConfigVariables.GetBoosterPriceAndAmmount(Param.booster);
        var (title, description) = BoosterTexts.Of(Param.booster);
        return new PopupCard(title)
        {
            Children =
            [
                new SceneryWindow(460, boosterImage = new StandingIcon(GameConstants.GetIconFor(Param.booster), 300)
                {
                    Offset = new(0, -70), Children = [new GiftLabel($"x {pack.Amount}", 64) { Pivot = Place.Top }],
                }) { StaysSmall = true },
                new Label(description) { FontSize = 52, MaxLines = 0 },
                buyButton = new PriceButton(Text.Misc("buy"), pack.Price, BuyBooster) { Name = "buy" },
            ],
        };
    }

    private void BuyBooster()
    {
        // Coins that exactly match the price suffice. With fewer, nothing is spent or counted.
        if (Player.Currencies.Get(Consumable.Coin) < pack.Price)
        {
            ShopVisit.Open();
            return;
        }
        Game.levelStats.goldSpent += pack.Price;
        Game.levelStats.goldSpentOnBoosters += pack.Price;
        Player.Currencies.Exchange(Consumable.Coin, pack.Price, Param.booster, pack.Amount,
            Game.Mode.PurchasePrefix + Param.booster, "buy_booster_in_game_popup");
        AttributionManager.LogCoinSpendOnBooster(pack.Price, Param.booster);
        WalletFlights.Instance.Spend(Consumable.Coin, buyButton, () => Start(FlyToButton()));
    }

    /// <summary>Lets the bought booster fly to its button, and then closes the popup.</summary>
    private Steps FlyToButton()
    {
        // Both last until the end of the block, so input is released before the bar refreshes and
        // the popup closes.
        using (BlockInput("a booster flies"))
        using (new FastForward(this))
        {
            buyButton.Opacity = 0;
            yield return boosterImage.Tween(.14f, t => boosterImage.Scale = 1 - .8f * t, Ease.In);
            boosterImage.Opacity = 0;
            // BoosterButton takes its name from the same ToString, so the two must match. Without
            // a visible button the flight is skipped, but the popup still closes.
            if (App.Current.Root.Find<BoosterButton>(Param.booster.ToString()) is { IsVisible: true } button)
                yield return WalletFlights.Instance.Fly(boosterImage.IconName, boosterImage.Center, button);
        }
        BoosterMenuUi.RefreshBoosterUi.Raise(Param.booster);
        Close();
    }
}
