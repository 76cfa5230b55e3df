namespace Zimoweave;

/// <summary>Sells tickets for coins, on a card over the popup that needs them.</summary>
public sealed class BuyTicketsEndless : Box, ISmallQuestion
{
    private readonly Action onTicketsBought;
    private readonly Counter coins = new("coin", Coins);

    private static int Coins => Player.Currencies.Get(Consumable.Coin);
    private static EndlessEventController Endless => EventsManager.Get<EndlessEventController>();

    private BuyTicketsEndless(Action onTicketsBought)
    {
        this.onTicketsBought = onTicketsBought;
        Size = Length.Fill;
        Fill = Palette.Veil;
        BlocksTouches = true;
        Order = 60;
        var config = Endless.EventData!;
        Add(new PopupCard(Text.LiveOps("non_stop_get_tickets"), closes: false)
        {
            Children =
            [
                RoundButton.Close(Refuse),
                new PictureWindow(400,
                [
                    new EndlessSea(300),
                    .. new[] { -1, 1, 0 }.Select(side => new Icon("ticket", 280)
                    {
                        Rotation = .28f * side, Offset = new(84 * side - 50, 14 * Math.Abs(side)),  // beside the sun
                    }),
                ]) { StaysSmall = true },
                new Label($"+{config.TicketBuyAmount}") { FontSize = 110, Weight = 800 },
                coins,
                new PriceButton(Text.Misc("buy"), -config.TicketBuyCost, Buy) { Name = "buy" },
            ],
        });
    }

    public static void Show(PopupBase popup, Action onTicketsBought) =>
        popup.Add(new BuyTicketsEndless(onTicketsBought));

    public void Refuse()
    {
        if (IsOpen) FadeAway();
    }

    /// <summary>True until the card is closed. After that, it only fades out.</summary>
    private bool IsOpen => Touchable;

    /// <summary>Closes the card when the event ends, because tickets would be worth nothing then.</summary>
    protected override void OnEnter()
    {
        Listen(Endless.stateChanged, CloseIfOver);
        Listen(GameManager.OnConsumableAdded, (_, _) => coins.Set(Coins));  // the player may get coins in the shop
    }

    private void CloseIfOver()
    {
        if (Endless.CanActivateInLevel || !IsOpen) return;
        Notice.Show(Text.LiveOps("event_ended"), "stopwatch");
        Refuse();
    }

    protected override void OnShow()
    {
        coins.Set(Coins);
        FadeIn(.15f);
    }

    /// <summary>Closes the card when the player taps beside it.</summary>
    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == TouchPhase.Release) Refuse();
        return true;
    }

    private void Buy()
    {
        CloseIfOver();
        if (!IsOpen) return;
        if (Endless.BuyTickets()) Start(FinishPurchase());
        else ShopVisit.Open();
    }

    private Steps FinishPurchase()
    {
        using var inputBlock = BlockInput("tickets are bought");
        AudioManager.Instance.PlaySound(AudioType.HotStreak_Coin);
        coins.CountTo(Coins);
        WalletFlights.Instance.Send(Consumable.Coin, coins.Icon, Find<PriceButton>("buy"), () => { });
        yield return Wait.Seconds(.7f);
        onTicketsBought();
        Refuse();
    }
}
