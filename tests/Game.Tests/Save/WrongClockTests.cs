using Zimoweave.LocalServices;

/// <summary>The computer's clock was ahead for a while, and was put right.</summary>
public sealed class WrongClockTests : WorldTest
{
    private static CoinMultiplierAdData Twice => Player.AdsSave.CoinMultiplierAdData;

    /// <summary>The server answers a push, and says what time it is there.</summary>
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
        Assert.InRange((Player.GetServerTime() - Now).TotalMinutes, -1, 1);         // else the calendar is locked
        Assert.InRange(Twice.GetRemainingTime.TotalDays, -1, 1);
        Now = today.AddDays(1).AddMinutes(1);
        Player.DailyOfferSave.CheckForDailyOffer();
        Assert.Equal(DailyOfferSave.State.Available, Player.DailyOfferSave.state);
        Assert.InRange(AdsController.Instance.GetAdPlacement<AdFreeEnergy>()!.Pause!.Value.TotalMinutes, -1e9, 30);
    }
}
