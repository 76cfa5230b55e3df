using Zimoweave.LocalServices;

/// <summary>
/// The clock was ahead for a while: what becomes of things that were bought, won and done during that time.
/// </summary>
public sealed class ClockAheadTests : WrongClockTest
{
    private static CoinMultiplierAdData Twice => Player.AdsSave.CoinMultiplierAdData;

    /// <summary>Sends something to the server, whose answer also tells its time.</summary>
    private void Hear()
    {
        Wallet.Increase(Consumable.Coin, 1, "test", "test");
        Host.Run(1);
    }

    [Theory]
    [InlineData(1), InlineData(9), InlineData(365 * 73)]
    public void Nothing_that_was_done_meanwhile_lasts_longer_than_it_should(int daysAhead)
    {
        StartOnMap(61);
        var today = Now;
        int purse = World.Shop.Purse;
        Now = Now.AddDays(daysAhead);
        Player.DailyOfferSave.SetupNewOffer();
        Player.DailyOfferSave.OfferPurchased();
        Twice.StartMultiplier();
        var film = AdsController.Instance.GetAdPlacement<AdFreeEnergy>()!;
        film.Rest(30);
        Assert.Equal(purse + daysAhead * PlayStore.GainADay, World.Shop.Purse);
        Hear();

        Now = today;
        Restart();
        Assert.Equal(purse, World.Shop.Purse);
        Hear();
        // otherwise the advent calendar would be locked
        Assert.InRange((Player.GetServerTime() - Now).TotalMinutes, -1, 1);
        Assert.InRange(Twice.GetRemainingTime.TotalDays, -1, 1);
        Now = today.AddDays(1).AddMinutes(1);
        Player.DailyOfferSave.CheckForDailyOffer();
        Assert.Equal(DailyOfferSave.State.Available, Player.DailyOfferSave.state);
        Assert.InRange(AdsController.Instance.GetAdPlacement<AdFreeEnergy>()!.Pause!.Value.TotalMinutes, -1e9, 30);
    }

    /// <summary>While the clock was ahead the event seemed to be over, and its tickets were taken away.</summary>
    [Theory, InlineData(3), InlineData(30)]
    public void A_ranked_event_goes_on_and_its_tickets_with_it(int ahead)
    {
        Now = new(2026, 3, 22, 12, 0, 0, DateTimeKind.Utc);
        Begin(Files.PassingFolder());
        (Player.Settings.installTimestamp, Player.LastPassedLevel) = (Now.AddDays(-40).Ticks, 120);
        Player.Settings.onboardingCompleted = true;
        StartOnMap(120);
        Visit();
        Assert.True(Of<EndlessEventController>().isEventActive);
        Wallet.Increase(Consumable.Ticket, 9, "test", "test");
        var (today, tickets) = (Now, Wallet.Get(Consumable.Ticket));
        Now = today.AddDays(ahead);
        Restart();
        Visit();
        Assert.Equal(0, Wallet.Get(Consumable.Ticket));
        Now = today;
        Restart();
        Visit();
        Assert.True(Of<EndlessEventController>().isEventActive && Wallet.Get(Consumable.Ticket) >= tickets);
    }

    /// <summary>
    /// While the clock is ahead the player comes once a day, for some days. Then the clock is put right.
    /// </summary>
    [Theory, InlineData(5), InlineData(30), InlineData(2000)]
    public void What_was_won_while_it_was_ahead_is_added(int ahead)
    {
        StartInDecember(10);
        var today = Now;
        for (int day = 1; day <= 3; day++)
        {
            Now = today.AddDays(ahead + day);
            Restart();
            Visit();
            Player.DailyPrize.Claim();                                  // unless the map has already given it
            Season.SeasonPassPoints += 10;
            Season.Save();
            Host.Run(1);
        }
        int coins = Coins;
        Now = today.AddDays(4);
        Restart();
        Visit();
        Assert.Equal((Now, 33), (Util.DateUtcNow, Player.DailyPrize.streak));
        Assert.True(Ticket.IsBundleActive && Season is { SeasonPassPurchased: true, ended: false } && Coins >= coins);
        Assert.InRange(Season.SeasonPassPoints, 57, 57 + 3 * 10);
    }

    /// <summary>
    /// A player who sets the clock forward again and again gets from a ticket only what was bought, but sooner.
    /// </summary>
    [Fact]
    public void A_ticket_is_filled_no_more_often_than_was_bought()
    {
        StartOnMap(120);
        Wait(3);
        Earn();
        var (today, uses, each) = (Now, 0, Ticket.PerkSet[Consumable.BoosterRocket]);
        int stubs = Ticket.PerkResetDatesList.Count - 1;
        for (int leap = 0; leap < 60; leap++)
        {
            Now = today.AddDays(leap % 2 * (3 + leap * 7 % 20));
            EventsManager.ZimoClubController.Check();
            for (; Ticket.IsBundleActive && Ticket.PerkSet[Consumable.BoosterRocket] > 0; uses++)
                Ticket.PerkSet[Consumable.BoosterRocket]--;
            Ticket.Save();
            Host.Run(.1f);
        }
        Assert.InRange(uses, each, each * stubs);
    }

    /// <summary>
    /// While the clock was ahead the first ticket seemed to have run out, and the player bought another one.
    /// </summary>
    [Fact]
    public void Two_tickets_that_were_paid_for_last_for_both()
    {
        StartInDecember(10);
        var (club, today, days) = (EventsManager.ZimoClubController, Now, (Ticket.BundleResetDate - Now).TotalDays);
        Now = today.AddDays(25);
        Visit();
        Assert.False(Ticket.IsBundleActive);
        var ticket = club.GetEnabledZimoClubControllers().Find(one => one.PlayerData == Ticket)!;
        club.Activate(ticket, new(ticket.Bundle!));
        Host.Run(1);
        Now = today;
        Visit();
        Assert.Equal(2 * days, (Ticket.BundleResetDate - Now).TotalDays, 1d);
    }

    [Fact]
    public void A_gift_that_was_had_early_does_not_come_again()
    {
        Now = new(2026, 10, 31, 12, 0, 0, DateTimeKind.Utc);            // a Saturday; the gift comes on Sunday
        Begin(Files.PassingFolder());
        StartOnMap(120);
        Wait(1);
        Now = Now.AddDays(-.5);
        var gift = Of<FreeGiftEventController>();
        var (today, gifts) = (Now, 0);
        for (int turn = 0; turn < 9; turn++)
        {
            Now = today.AddDays(turn % 2 * 1.1);
            Visit();
            int shovels = Wallet.Get(Consumable.BoosterShovel);
            gift.Claim();
            gifts += Wallet.Get(Consumable.BoosterShovel) - shovels;
        }
        Assert.Equal(1, gifts);
    }
}
