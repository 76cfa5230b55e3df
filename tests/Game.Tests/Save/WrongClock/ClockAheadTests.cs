/// <summary>
/// The clock was ahead for a while: what becomes of things that were bought, won and done during that time.
/// </summary>
public sealed class ClockAheadTests : WrongClockTestBase
{
    private static CoinMultiplierAdData CoinDoubler => Player.AdsSave.CoinMultiplierAdData;

    /// <summary>Sends something to the server, whose answer also tells its time.</summary>
    private void ContactServer()
    {
        Wallet.Increase(Consumable.Coin, 1, "test", "test");
        Host.Run(1);
    }

    [Theory]
    [InlineData(1), InlineData(9), InlineData(365 * 73)]
    public void Timers_started_while_the_clock_was_ahead_do_not_last_too_long(int daysAhead)
    {
        StartOnMap(61);
        var today = Now;
        int moneyBefore = World.Shop.AvailableMoney;
        Now = Now.AddDays(daysAhead);
        Player.DailyOfferSave.SetupNewOffer();
        Player.DailyOfferSave.OfferPurchased();
        CoinDoubler.StartMultiplier();
        var energyAd = AdsController.Instance.GetAdPlacement<AdFreeEnergy>()!;
        energyAd.StartCooldown(30);
        Assert.Equal(moneyBefore + daysAhead * PlayMoneyStore.MoneyPerDay, World.Shop.AvailableMoney);
        ContactServer();

        Now = today;
        Restart();
        Assert.Equal(moneyBefore, World.Shop.AvailableMoney);
        ContactServer();
        // otherwise the advent calendar would be locked
        Assert.InRange((Player.GetServerTime() - Now).TotalMinutes, -1, 1);
        Assert.InRange(CoinDoubler.GetRemainingTime.TotalDays, -1, 1);
        Now = today.AddDays(1).AddMinutes(1);
        Player.DailyOfferSave.CheckForDailyOffer();
        Assert.Equal(DailyOfferSave.State.Available, Player.DailyOfferSave.state);
        Assert.InRange(AdsController.Instance.GetAdPlacement<AdFreeEnergy>()!.Pause!.Value.TotalMinutes, -1e9, 30);
    }

    /// <summary>While the clock was ahead the event seemed to be over, and its tickets were taken away.</summary>
    [Theory, InlineData(3), InlineData(30)]
    public void A_ranked_event_and_its_tickets_return_when_the_clock_is_put_right(int daysAhead)
    {
        Now = new(2026, 3, 22, 12, 0, 0, DateTimeKind.Utc);
        StartFromFolder(Files.NewTempFolder());
        Player.Settings.installTimestamp = Now.AddDays(-40).Ticks;
        Player.LastPassedLevel = 120;
        Player.Settings.onboardingCompleted = true;
        StartOnMap(120);
        VisitMap();
        Assert.True(Event<EndlessEventController>().isEventActive);
        Wallet.Increase(Consumable.Ticket, 9, "test", "test");
        var (today, tickets) = (Now, Wallet.Get(Consumable.Ticket));
        Now = today.AddDays(daysAhead);
        Restart();
        VisitMap();
        Assert.Equal(0, Wallet.Get(Consumable.Ticket));
        Now = today;
        Restart();
        VisitMap();
        Assert.True(Event<EndlessEventController>().isEventActive && Wallet.Get(Consumable.Ticket) >= tickets);
    }

    /// <summary>
    /// While the clock is ahead the player comes once a day, for some days. Then the clock is put right.
    /// </summary>
    [Theory, InlineData(5), InlineData(30), InlineData(2000)]
    public void Things_won_while_the_clock_was_ahead_are_kept(int daysAhead)
    {
        StartInDecember(10);
        var today = Now;
        for (int day = 1; day <= 3; day++)
        {
            Now = today.AddDays(daysAhead + day);
            Restart();
            VisitMap();
            Player.DailyPrize.Claim();  // unless the map has already given it
            Season.SeasonPassPoints += 10;
            Season.Save();
            Host.Run(1);
        }
        int coins = Coins;
        Now = today.AddDays(4);
        Restart();
        VisitMap();
        Assert.Equal((Now, 33), (Util.DateUtcNow, Player.DailyPrize.streak));
        Assert.True(Ticket.IsBundleActive && Season is { SeasonPassPurchased: true, ended: false } && Coins >= coins);
        Assert.InRange(Season.SeasonPassPoints, 57, 57 + 3 * 10);
    }

    /// <summary>
    /// A player who sets the clock forward again and again gets from a ticket only what was bought, but sooner.
    /// </summary>
    [Fact]
    public void Changing_the_clock_does_not_refill_a_club_ticket_more_often()
    {
        StartOnMap(120);
        Wait(3);
        GiveTimedThings();
        var (today, uses, each) = (Now, 0, Ticket.PerkSet[Consumable.BoosterRocket]);
        int refills = Ticket.PerkResetDatesList.Count - 1;
        for (int leap = 0; leap < 60; leap++)
        {
            Now = today.AddDays(leap % 2 * (3 + leap * 7 % 20));
            EventsManager.ZimoClubController.UpdateRun();
            for (; Ticket.IsBundleActive && Ticket.PerkSet[Consumable.BoosterRocket] > 0; uses++)
                Ticket.PerkSet[Consumable.BoosterRocket]--;
            Ticket.Save();
            Host.Run(.1f);
        }
        Assert.InRange(uses, each, each * refills);
    }

    /// <summary>
    /// While the clock was ahead the first ticket seemed to have run out, and the player bought another one.
    /// </summary>
    [Fact]
    public void Two_club_tickets_bought_because_of_a_wrong_clock_add_up_their_days()
    {
        StartInDecember(10);
        var (club, today, days) = (EventsManager.ZimoClubController, Now, (Ticket.BundleResetDate - Now).TotalDays);
        Now = today.AddDays(25);
        VisitMap();
        Assert.False(Ticket.IsBundleActive);
        var ticket = club.GetEnabledZimoClubControllers().Find(candidate => candidate.PlayerData == Ticket)!;
        club.Activate(ticket, new(ticket.Bundle!));
        Host.Run(1);
        Now = today;
        VisitMap();
        Assert.Equal(2 * days, (Ticket.BundleResetDate - Now).TotalDays, 1d);
    }

    [Fact]
    public void A_gift_claimed_early_by_a_wrong_clock_does_not_come_again()
    {
        Now = new(2026, 10, 31, 12, 0, 0, DateTimeKind.Utc);  // a Saturday; the gift comes on Sunday
        StartFromFolder(Files.NewTempFolder());
        StartOnMap(120);
        Wait(1);
        Now = Now.AddDays(-.5);
        var gift = Event<FreeGiftEventController>();
        var (today, gifts) = (Now, 0);
        for (int visit = 0; visit < 9; visit++)
        {
            Now = today.AddDays(visit % 2 * 1.1);
            VisitMap();
            int shovels = Wallet.Get(Consumable.BoosterShovel);
            gift.Claim();
            gifts += Wallet.Get(Consumable.BoosterShovel) - shovels;
        }
        Assert.Equal(1, gifts);
    }
}
