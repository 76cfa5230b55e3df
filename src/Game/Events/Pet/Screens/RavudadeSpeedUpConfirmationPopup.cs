namespace Zimoweave;

/// <summary>Offers to complete one of the day's tasks at once, for coins or for a video ad.</summary>
public sealed class RavudadeSpeedUpConfirmationPopup : PopupBase
{
    private Care care;

    private static RavudadeController Event => EventsManager.Get<RavudadeController>();
    private static RavudadePlayerData Data => Event.PlayerData;

    protected override void AfterOnSnow(object? param) => care = (Care)param!;

    protected override Node Build()
    {
        int price = Event.GetSpeedUpPrice(care);
        var ring = new CircleProgressBar(330) { Thickness = 32, Children = [new CareIcon(care, 200)] };
        ring.SetProgres(Data.GetProgress(care));
        var payButton = new PriceButton(Text.LiveOps("ravudade_speed_up"), price) { Name = "pay" };
        payButton.SetOnClickEvent(() => BuySpeedUp(payButton, price));
        var videoAd = AdsController.Instance.GetAdPlacement<AdRavudadeQuestSpeedUp>()?.For(care);
        return new PopupCard(Text.LiveOps($"ravudade_care_{care}"))
        {
            CardColours = Event.CardColours,
            Children =
            [
                ring, new Label(Data.FormatProgress(care)) { FontSize = 76, Weight = 800 },
                new PetOffer(new PopupText(Text.LiveOps("ravudade_speed_up_desc")), payButton,
                    new AdButton(videoAd, "ravudade_popup", CompleteForVideoAd) { StaysVisible = true }),
            ],
        };
    }

    /// <summary>
    /// Completes the task for coins. Only closes the popup if the task or its price has changed since it was opened.
    /// </summary>
    private void BuySpeedUp(Node button, int price)
    {
        Event.RefreshState();
        if (!Event.CanSpeedUp(care) || Event.GetSpeedUpPrice(care) != price) Close();
        else if (Event.BuySpeedUp(care)) WalletFlights.Instance.Spend(Consumable.Coin, button, Close);
        else ShopVisit.Open();
    }

    private void CompleteForVideoAd()
    {
        Event.RefreshState();
        Event.CompleteQuest(care);
        if (!Ended) Close();
    }
}
