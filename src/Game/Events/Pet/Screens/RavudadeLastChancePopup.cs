namespace Zimoweave;

/// <summary>
/// Sells all hearts for a pet that has only one left, or none. A player who declines also leaves the pet's popup.
/// </summary>
public sealed class RavudadeLastChancePopup : PopupBase
{
    private static RavudadeController Event => EventsManager.Get<RavudadeController>();
    private static RavudadePlayerData Data => Event.PlayerData;

    protected override Node Build()
    {
        string offerKind = Data.petDead ? "revive" : "save";
        int price = Event.OfferPrice;
        var offer = new PriceButton(Text.LiveOps($"ravudade_{offerKind}"), price) { Name = "save" };
        offer.SetOnClickEvent(() => Buy(offer, price));
        var room = new PetRoom(new Pet(Event.PetType, Data.Age, PetRoom.PetSize, Data.petDead), night: Data.petDead);
        Listen(Event.stateChanged, () => ShowMood(room));
        ShowMood(room);
        return new PopupCard(Text.LiveOps($"ravudade_{offerKind}_title"), closes: false)
        {
            CardColours = Event.CardColours,
            Children =
            [
                new PictureWindow(600, room),
                new Node
                {
                    Layout = Layout.Row(14), Children = [.. Enumerable.Range(0, RavudadePlayerData.MaxLives)
                        .Select(i => new Icon(i < Data.petLives ? "red-heart" : "grey-heart", 92))],
                },
                new PetOffer(new PopupText(Text.LiveOps($"ravudade_{offerKind}_desc", Event.NameVariable)), offer),
                RoundButton.Close(Decline),
            ],
        };
    }

    /// <summary>Shows a sad pet that wants food. After the end of the event it lacks nothing any more.</summary>
    private static void ShowMood(PetRoom room)
    {
        room.Pet.Mood = Event.IsInProgress ? PetAct.Sad : PetAct.Glad;
        room.ShowNeeds(isHungry: Event.IsInProgress);
    }

    private void Decline()
    {
        PopupManager.Instance.ClosePopupByType(PopupType.Ravudade);
        Close();
    }

    /// <summary>
    /// Buys the hearts. Only closes the popup if the price has changed since it was opened: the pet has then died at
    /// midnight, and saving it costs more.
    /// </summary>
    private void Buy(Node button, int price)
    {
        if (Event.OfferPrice != price) Close();
        else if (Event.BuySecondChance()) WalletFlights.Instance.Spend(Consumable.Coin, button, Close);
        else ShopVisit.Open();
    }
}
