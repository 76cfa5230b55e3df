/*
 * Builds a card that takes one of two forms: if the purse covers the price, it offers to pay,
 * otherwise it tells how much is missing and how fast the purse fills. The buttons and the back
 * key all end in the local function Answer, which fades the cover away and hands the decision to
 * the caller. No money moves here: PlayMoneyStore pays or refuses when it gets the answer.
 */
namespace Zimoweave.LocalServices;

/// <summary>Asks whether the player wants to buy something, and explains that this costs only play money.</summary>
public sealed class PlayMoneyCard : ScreenCover
{
    private readonly Action decline;
    private readonly PopupCard card;

    /// <param name="answer">Called once, with true if the player pays.</param>
    public PlayMoneyCard(StoreProduct product, int purse, Action<bool> answer) : base(darkens: false)
    {
        OverlayOrder = ScreenLayers.Transition;
        // Must be set before the buttons are made, because they take the action as it is at that
        // moment.
        decline = () => Answer(false);
        // A purse that holds exactly the price is enough.
        bool canPay = purse >= product.localizedPrice;
        var rewards = ZimoRewardsHolder.Combine(PurchaseController.Instance.GetShownRewards(product.id)).AsList();
        // Stays 0 unless coins are the only reward. A lone reward of 500 coins gives 500, which
        // puts the number in the title and shows the coin picture; coins together with another
        // reward keep the product's own title and the rows of icons.
        int coins = rewards is [{ type: Consumable.Coin } onlyReward] ? onlyReward.amount : 0;
        string title = coins == 0 ? product.localizedTitle
            : Text.Shop("coins_number", ("NUMBER", Numbers.Format(coins)));
        string description = PurchaseController.DescribeProduct(product.id);
        string money = Palette.Highlight(PlayMoneyStore.Format(purse));
        string explanation;
        BigButton button;
        if (canPay)
        {
            explanation = Text.Shop("play_money");
            string price = product.localizedPriceString;
            button = new(Text.Shop("pay", ("price", price)), () => Answer(true))
            {
                Name = "pay", Width = 700, HasPrice = true,
            };
        }
        else
        {
            // With a price of 80 and a purse of 50, 30 is missing. The store relies on this text:
            // it treats a declined payment as a failure that the player already knows about.
            string missing = PlayMoneyStore.Format((int)product.localizedPrice - purse);
            string gain = PlayMoneyStore.Format(PlayMoneyStore.MoneyPerDay);
            explanation = Text.Shop("purse_fills", ("missing", missing), ("gain", gain));
            // This button declines too, so the quiet button below is active only if the player can
            // pay.
            button = new(Text.Misc("ok"), decline) { Name = "ok" };
        }
        card = new PopupCard(title, closes: false)
        {
            Ribbon = { Tone = Tone.Green },
            Children =
            [
                coins > 0 ? MakeCoinPicture(coins)
                    : new TileRows(rewards.Select(reward => new RewardIcon().Setup(reward)), maxPerRow: 3),
                .. When(description != "", () => new PopupText(description)),
                new Label("<icon=purse> " + Text.Shop("purse_holds", ("money", money))) { FontSize = 60, Weight = 800 },
                new PopupText(explanation),
                button,
                new QuietButton(Text.Misc("no_thanks"), decline) { Name = "cancel", Active = canPay },
            ],
        };
        Add(card);

        void Answer(bool pays)
        {
            // Drops taps and back keys while the cover can't be touched, so they neither pay nor
            // decline.
            if (!Touchable) return;
            FadeAway();
            answer(pays);
        }
    }

    private static PictureWindow MakeCoinPicture(int coins) => new(400,
    [
        new CellWall(Tone.Green.Face.FirstColour, Palette.Mist), new Tablecloth(Tone.Green.Face.FirstColour, 270, 336),
        new Icon(GameConstants.GetIconFor(Consumable.Coin, coins), 350)
            { Anchor = Place.Top, Pivot = Place.Bottom, Offset = new(0, 360) },
    ]) { Width = Length.Fill };

    /// <summary>The back key does the same as the button that declines.</summary>
    protected override void OnEnter() => Listen(App.Current.Input.BackKey, decline);
    protected override void OnShow()
    {
        FadeIn(.1f);
        card.PopIn();
    }
}
