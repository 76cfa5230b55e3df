/*
 * Builds a row with the coin amount and an ad button, and pays out when the button reports
 * success. The constructor decides once whether there is an offer; without one the row is still
 * built, but inactive.
 */
namespace Zimoweave;

/// <summary>
/// Offers coins for a video ad, but not during a duel. Afterwards it shows when the next ad will be available.
/// </summary>
public sealed class AdForCoinItem : Box
{
    private const int CooldownMinutes = 24 * 60;

    public AdForCoinItem(ShopPopup shop)
    {
        // Null during a duel, which hides the whole row below. This is why the button's callback
        // can use the offer without a check.
        var offer = ZimoSceneManager.Instance.IsActiveScene(Scenes.GameSceneZimoClash) ? null
            : AdsController.Instance.GetAdPlacement<AdForCoin>();
        Width = Length.Fill;
        Radius = 48;
        Fill = Palette.Mist;
        Padding = new(40, 16, 20, 18);
        Layout = Layout.Row(16);
        Children =
        [
            new Icon("coin", 92),
            new Label(Numbers.Format(ConfigVariables.AdForCoinAmount))
            {
                Width = Length.Fill, Align = Topten.RichTextKit.TextAlignment.Left, FontSize = 64, Weight = 800,
            },
            new AdButton(offer, "shop_coin", () => Give(offer!, shop),
                () => DebugLogger.Log(LoggingTopic.Ads, "AdForCoin failed"))
            {
                ShowsCountdown = true, StaysVisible = true, Width = 520, Height = 128, Radius = 48,
                Padding = new(20, 0, 20, 14),
                buttonText = { FontSize = 54 },
            },
        ];
        Active = offer != null;
    }

    private static void Give(AdForCoin offer, ShopPopup shop)
    {
        // Read once, so that the coins paid and the coins shown in the reward popup are the same.
        int coins = ConfigVariables.AdForCoinAmount;
        Player.Currencies.Increase(Consumable.Coin, coins, "ad_adforcoin", "shop");
        // 24 * 60 = 1440 minutes, so one day passes between two ads.
        offer.StartCooldown(CooldownMinutes);
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward,
            new RewardParam([new(Consumable.Coin, coins)]) { titleText = "" });
        shop.Close();
    }
}
