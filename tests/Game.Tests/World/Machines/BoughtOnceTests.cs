/// <summary>A shop or an offer was left open, and the player buys the same thing on the other machine.</summary>
public sealed class BoughtOnceTests : MachinesTestBase
{
    private static SeasonPassController Pass => EventsManager.Get<SeasonPassController>();

    [Theory, InlineData(true), InlineData(false)]
    public void A_season_pass_bought_on_another_device_is_not_sold_again(bool isBoughtElsewhere)
    {
        var first = StartWithEvents(new(2026, 5, 31, 12, 0, 0, DateTimeKind.Utc));
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        ExternalServices.Instance.Store = App.Get<LocalServer>().Shop;
        PurchaseController.Instance.StartInit();
        Pass.UpdateRun();
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPassPurchase);
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(false);
        if (isBoughtElsewhere)
        {
            second.SwitchTo();
            Pass.Deliver(new("test", SeasonPassController.ProductId, [], 0, ""));
        }
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(true);
        first.Host.Tap(first.App.Root.Find<BuyButton>()!);
        machines.Run(5);
        first.MakeCurrent();
        Assert.Equal(isBoughtElsewhere, Pass.PlayerData.SeasonPassPurchased);
        Assert.Equal(!isBoughtElsewhere, first.App.Root.Find<PlayMoneyCard>() != null);
        Assert.Equal(isBoughtElsewhere, PopupManager.Instance.IsPopupOpened(PopupType.SeasonPass));
    }

    /// <summary>
    /// The offer closes while the game takes in what the other machine has saved. Then it opens again by itself.
    /// </summary>
    /// <param name="again">The popup that opens again, and leads to the offer; None if the map does.</param>
    [Theory, InlineData(5, 31, PopupType.ZimoClub, PopupType.ZimoClub)]
    [InlineData(5, 31, PopupType.SeasonalCollectionEventDoubleOffer, PopupType.SeasonalCollectionEvent)]
    [InlineData(5, 31, PopupType.NoEnergy, PopupType.None)]
    [InlineData(3, 7, PopupType.RavudadeLastChance, PopupType.Ravudade)]
    [InlineData(12, 22, PopupType.AdventCalendarLastChancePurchase, PopupType.AdventCalendar)]
    public void An_open_offer_opens_again_after_a_sync(int month, int day, PopupType offer, PopupType again)
    {
        var first = StartWithEvents(new(2026, month, day, 12, 0, 0, DateTimeKind.Utc)).Earn(1000);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        MapChecks.CheckForEvents();
        if (again != PopupType.None) PopupManager.Instance.ShowPopupNow(again);
        PopupManager.Instance.ShowPopupNow(offer);
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(false);
        second.SwitchTo().Earn(5);
        int coins = Coins;
        first.MakeCurrent().App.SetFocus(true);
        first.Host.Tap(PopupManager.Instance.popupStack.Front!.All<BigButton>().First(button => button.HasPrice));
        machines.Run(8);
        first.MakeCurrent();
        Assert.Equal((coins, again != PopupType.None), (Coins, PopupManager.Instance.IsPopupOpened(again)));
    }
}
