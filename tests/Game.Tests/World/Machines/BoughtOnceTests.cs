using Zimoweave.LocalServices;

/// <summary>A shop or an offer was left open, and the player has bought what it sells on the other machine.</summary>
public sealed class BoughtOnceTests : MachinesTest
{
    private static SeasonPassController Pass => EventsManager.Get<SeasonPassController>();

    [Theory, InlineData(true), InlineData(false)]
    public void A_pass_that_was_bought_elsewhere_is_not_sold_again(bool isBoughtElsewhere)
    {
        var one = PlayEvents(new(2026, 5, 31, 12, 0, 0, DateTimeKind.Utc));
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        Outside.Instance.Store = App.One<World>().Shop;
        PurchaseController.Instance.StartInit();
        Pass.Check();
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPassPurchase);
        all.Run(2);
        one.Here.Host.App.SetFocus(false);
        if (isBoughtElsewhere)
        {
            other.Turn();
            Pass.Deliver(new("test", SeasonPassController.Product, [], 0, ""));
        }
        all.Run(2);
        one.Here.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<BuyButton>()!);
        all.Run(5);
        _ = one.Here;
        Assert.Equal(isBoughtElsewhere, Pass.PlayerData.SeasonPassPurchased);
        Assert.Equal(!isBoughtElsewhere, one.Host.App.Root.Find<PlayMoneyCard>() != null);
        Assert.Equal(isBoughtElsewhere, PopupManager.Instance.IsPopupOpened(PopupType.SeasonPass));
    }

    /// <summary>It makes way for the news, and the player needn't look for it.</summary>
    [Fact]
    public void A_club_in_which_a_ticket_is_tapped_is_there_again_after_the_news()
    {
        var one = PlayEvents(new(2026, 5, 31, 12, 0, 0, DateTimeKind.Utc));
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        PopupManager.Instance.ShowPopupNow(PopupType.ZimoClub);
        all.Run(2);
        one.Here.Host.App.SetFocus(false);
        other.Turn().Earn(5);
        one.Here.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<ZimoClubTicket>()!.Find<BuyButton>()!);
        all.Run(8);
        _ = one.Here;
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.ZimoClub));
    }
}
