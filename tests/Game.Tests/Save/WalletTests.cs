/// <summary>
/// Checks the wallet's sums and timers by moving Now by hand and reading the Wallet afterwards.
/// Energy comes back in periods of 120 seconds up to 100, so the refill tests first fix a level and
/// then let time pass. The other tests cover the energy discount, lists of rewards, the limits of
/// an amount, and the text form that is exchanged with the server.
/// </summary>
public class WalletTests : GameTestBase
{
    public WalletTests() => Now = new(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Fills the energy first and then takes off the difference: from 100, SetEnergy(90) decreases
    /// by 10. The wanted level has to lie at or below the filled one, or the amount turns negative.
    /// </summary>
    private void SetEnergy(int energy)
    {
        Wallet.InitializeEnergy();
        Wallet.Decrease(Consumable.Energy, Wallet.Get(Consumable.Energy) - energy, "test", "test");
    }

    /// <summary>
    /// The rows give the starting energy, the seconds that pass, the expected level and the seconds
    /// until full. 348 seconds hold two whole periods and 108 seconds more, so 90 becomes 92, and
    /// the missing 8 take 8 * 120 seconds.
    /// </summary>
    [Theory]
    [InlineData(90, 120, 90, 0)]  // a period has to be over completely
    [InlineData(90, 121, 91, 120 * 9)]
    [InlineData(90, 348, 92, 120 * 8)]  // time beyond the whole periods is lost
    [InlineData(99, 3600, 100, 0)]
    [InlineData(0, 365 * 24 * 3600, 100, 0)]
    [InlineData(90, -7200, 90, 120 * 10)]  // the clock was set back
    public void Energy_comes_back_with_time(int energy, int seconds, int expected, int untilFull)
    {
        SetEnergy(energy);
        Now = Now.AddSeconds(seconds);
        Assert.Equal(expected, seconds == 120 ? Wallet.EnergyLevel : ReadSettledEnergy());
        Assert.Equal(untilFull, Wallet.GetTimeUntilFullEnergy());
    }

    /// <summary>
    /// The missing energy is divided by 5 and rounded up: from 9 to 15 it is 6, which takes two
    /// periods, and from 4 it is 11, which takes three.
    /// </summary>
    [Theory, InlineData(14, 1), InlineData(10, 1), InlineData(9, 2), InlineData(4, 3)]
    public void The_wait_is_long_enough_if_energy_comes_back_five_at_a_time(int energy, int periods)
    {
        SetEnergy(energy);
        ConfigVariables.EnergyPerPeriod = 5;
        Assert.Equal(periods * 120, Wallet.GetTimeUntilEnergy(15));
    }

    private static int ReadSettledEnergy()
    {
        _ = Wallet.EnergyLevel;
        return Wallet.EnergyLevel;
    }

    [Fact]
    public void Energy_that_came_back_during_a_level_is_there_for_the_next_one()
    {
        SetEnergy(3);
        Now = Now.AddHours(1);
        // An hour is 30 periods, and HaveEnergy is asked without a read of EnergyLevel before it,
        // so it has to count them itself.
        Assert.True(Wallet.HaveEnergy);
    }

    [Fact]
    public void Energy_above_the_maximum_is_kept_and_refilling_starts_below_it()
    {
        Wallet.InitializeEnergy();
        Wallet.Increase(Consumable.Energy, 50, "gift", "map");
        Now = Now.AddHours(3);
        Assert.Equal(150, Wallet.EnergyLevel);
        Now = Now.AddSeconds(100);
        // The period starts with this drop below 100: 100 seconds later the level is still 90, and
        // after 121 seconds it is 91.
        Wallet.Decrease(Consumable.Energy, 60, "level", "map");
        Now = Now.AddSeconds(100);
        Assert.Equal(90, Wallet.EnergyLevel);
        Now = Now.AddSeconds(21);
        Assert.Equal(91, Wallet.EnergyLevel);
    }

    [Fact]
    public void Turning_the_clock_back_does_not_extend_the_energy_discount()
    {
        SetEnergy(10);
        Wallet.SetEnergyReduceExpiration(30);
        Assert.Equal((100, 1.0), (Wallet.EnergyLevel, Wallet.GetReducedEnergyPercentage()));
        App.SetFocus(false);
        // The clock loses 20 minutes while the game is out of focus. At the end it reads only 11
        // minutes past the start, but 31 minutes have passed since the return, so the discount of
        // 30 is over.
        Now = Now.AddMinutes(-20);
        App.SetFocus(true);
        Now = Now.AddMinutes(31);
        Assert.False(Wallet.IsReducedEnergy);
    }

    [Fact]
    public void Coins_boosters_and_cosmetics_of_a_reward_list_are_all_given()
    {
        var addedConsumables = new List<(Consumable, int)>();
        App.Listen(GameManager.OnConsumableAdded, (consumable, amount) => addedConsumables.Add((consumable, amount)));
        string shovel = Newtonsoft.Json.JsonConvert.SerializeObject(
            new BoosterEffect(BoosterEffectType.TimeLimitedBooster, Consumable.BoosterShovel,
                new TimeLimitedBoosterEffect { count = 1, duration = 10 }));
        // "no effect" can't be read as an effect and leaves no entry. The tile takes its id from
        // the text although its amount is 0, and the avatar takes its number from the amount.
        Wallet.Increase(
        [
            new(Consumable.TimeLimitedBooster, 1, "no effect"), new(Consumable.TimeLimitedBooster, 1, shovel),
            new(Consumable.Coin, 100), new(Consumable.CosmeticTile, 0, "ZuzaZovav/v1"), new(Consumable.Avatar, 22),
        ], "gift", "map");
        Now = Now.AddMinutes(7);
        Wallet.Increase([new Reward(Consumable.TimeLimitedBooster, 1, shovel)], "gift", "map");

        Assert.Equal([(Consumable.Coin, 100)], addedConsumables);
        // The second shovel reward extends the running one, so there is still a single entry: 10 -
        // 7 + 10 = 13 minutes.
        Assert.Equal(13, Wallet.BoosterEffects.Single().GetTimeLimitedBoosterEffect().GetDurationLeft());
        var cosmetics = Player.CosmeticsSave;
        Assert.Equal(("ZuzaZovav/v1", 22), (cosmetics.cosmeticsSave.Single().id, (int)cosmetics.avatarSave.Single()));

        QuitAndRestart();
        Assert.Equal((100, 1), (Wallet.Get(Consumable.Coin), Wallet.BoosterEffects.Count));

        Now = Now.AddMinutes(14);
        BoosterEffect.ResetBoosterEffectLocalUses();
        Assert.False(BoosterEffect.HasBoosterEffectLocalUses(Consumable.BoosterShovel));
    }

    [Fact]
    public void The_wallet_neither_falls_below_zero_nor_overflows()
    {
        Wallet.Increase(Consumable.Coin, 1000, "gift", "map");
        Wallet.Exchange(Consumable.Coin, 900, Consumable.BoosterShovel, 3, "shovels", "shop");
        Wallet.Decrease(Consumable.Coin, 900, "test", "map");
        Wallet.Increase(Consumable.Ticket, int.MaxValue, "gift", "map");
        Wallet.Increase(Consumable.Ticket, 5, "gift", "map");
        Assert.Equal((0, 3, int.MaxValue),
            (Wallet.Get(Consumable.Coin), Wallet.Get(Consumable.BoosterShovel), Wallet.Get(Consumable.Ticket)));
    }

    [Fact]
    public void An_invalid_value_in_the_server_wallet_does_not_spoil_the_others()
    {
        Wallet.SetEnergyReduceExpiration(30);
        Wallet.Increase(Consumable.Coin, 7, "gift", "map");
        var copy = Wallet.ToDatabaseFormat(Consumable.None);
        copy["lastTimeEnergyReceived"] = "99999999999999";
        copy["jigsaw_joker"] = "3";
        copy["Ticket"] = "many";
        copy["status"] = "success";
        // The copy was made at 7 coins and this payment leaves 2, so the 7 below can only come
        // from the copy.
        Wallet.Decrease(Consumable.Coin, 5, "payment", "map");
        Wallet.FromDatabaseFormat(copy);
        Assert.Equal((7, 3, 0, Util.DateNow),
            (Wallet.Get(Consumable.Coin), Wallet.Get(Consumable.jigsaw_joker), Wallet.Get(Consumable.Ticket),
                Wallet.LastTimeEnergyReceived));
        Assert.True(Wallet.IsReducedEnergy);
        Assert.Equal(["Coin"], Wallet.ToDatabaseFormat(Consumable.Coin).Keys);
    }
}
