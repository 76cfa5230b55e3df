/// <summary>A door for each day: what opens when, and what it pays, whatever the clock or a kill does.</summary>
public sealed class AdventTests : EventTest
{
    private static AdventCalendarController Advent => Event<AdventCalendarController>();
    private static AdventCalendarPlayerData Data => Advent.PlayerData;

    /// <summary>Three doors of 10, 20 and 30 coins, five days, 100 coins a missed one.</summary>
    private void Begin(int day = 1)
    {
        Day(day);
        var config = Config(1, 0, new
        {
            Rows = 1, Columns = 3, MissedDoorCost = 100, LastChanceDaysBeforeEnd = 2,
            FinalDoorReward = new { type = Coin, amount = 1000 },
            Doors = new[] { 10, 20, 30 }.Select(coins => new { reward = new { type = Coin, amount = coins } }),
        });
        config["CustomConditions"]!["DateStart"] = At(1);
        config["CustomConditions"]!["DateEnd"] = At(6);
        Announce(EventName.AdventCalendar, config);
    }

    private static DateTime At(int day) => new(2026, 12, day, 0, 0, 0, DateTimeKind.Utc);

    private void Day(int day, double hour = 12)
    {
        Now = At(day).AddHours(hour);
        Player.UpdateServerTime(Now);
        Advent.Check();
    }

    [Fact]
    public void Each_day_one_door_opens_once_and_missed_ones_cost_coins()
    {
        Begin();
        Assert.Null(Advent.OpenDoor(2));
        Assert.NotNull(Advent.OpenDoor(1));
        Assert.Null(Advent.OpenDoor(1));
        Assert.Equal(10, Coins);
        Day(3);
        Assert.Equal([2], Advent.GetMissedDays());
        Assert.Null(Advent.OpenDoor(2));                                // yesterday's window, still on the screen
        Assert.Null(Advent.BuyMissedDoors([2]));                        // 10 coins are too few
        Wallet.Increase([new(Consumable.Coin, 200)], "test", "test");
        Assert.Null(Advent.BuyMissedDoors([2, 3]));                     // today's isn't for sale
        Assert.NotNull(Advent.BuyMissedDoors([2]));
        Assert.Null(Advent.CollectPendingFinalReward());
        Assert.NotNull(Advent.OpenDoor(3));
        Host.Step();
        KillAndStart();
        Advent.Check();
        Assert.Equal((10 + 200 - 100 + 20 + 30 + 1000, 3, true), (Coins, Data.OpenedDoors.Count, Data.ended));
        Advent.Check();
        Assert.Equal(1160, Coins);
    }

    [Fact]
    public void A_clock_that_was_set_opens_nothing()
    {
        Begin();
        Now = At(3);                                                    // and the server says otherwise
        Assert.Null(Advent.OpenDoor(Advent.CurrentDay));
        Assert.Equal(AdventCalendarRewardSlotState.Locked, Advent.GetDoorState(Advent.CurrentDay));
    }

    [Fact]
    public void Doors_that_were_opened_on_either_device_stay_open()
    {
        Begin();
        Advent.OpenDoor(1);
        Data.TakeOver("""{ "version": 1, "ended": false, "OpenedDoors": [2] }""");
        Assert.Equal([1, 2], Data.OpenedDoors.Order());
    }

    /// <summary>Bought on the last day, brought by the store after the end: all is open, and the last prize comes.</summary>
    [Fact]
    public void A_last_chance_that_comes_late_opens_all_that_was_missed()
    {
        Begin(4);
        Assert.Equal([1, 2], Advent.GetMissedDays());
        Assert.Equal("advent_event_offer_1", Advent.GetLastChanceProductId());
        var bought = new OwedPurchase("t", "advent_event_offer_1", Advent.GetMissedDoorRewards(), 1, "", 1, "1,2");
        Day(7);
        Assert.True(Data.ended);
        Advent.Deliver(bought);
        Assert.Equal((10 + 20 + 30 + 1000, true), (Coins, Data.FinalRewardGranted));
        Advent.Deliver(bought with { version = 0 });                    // of an older calendar: its prizes alone
        Assert.Equal((1090, 3), (Coins, Data.OpenedDoors.Count));
    }

    [Fact]
    public void A_player_opens_todays_window_by_touch_and_buys_yesterdays()
    {
        Begin(2);
        Wallet.Increase([new(Consumable.Coin, 150)], "test", "test");
        Advent.Open();
        Tap("continue");
        Tap("day 2");
        Assert.Equal([2], Data.OpenedDoors);
        Host.Run(8);
        Tap("day 1");
        Tap("buy one");
        Host.Run(8);
        Assert.Equal([2, 1], Data.OpenedDoors);
        Assert.Equal(150 + 20 - 100 + 10, Coins);
        Tap("close");
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    private void Tap(string name)
    {
        Assert.True(Host.RunUntil(() => App.Root.Find<Button>(name) is { Shown: true }, 5), name);
        Host.Run(1.2f);
        Host.Tap(App.Root.Find<Button>(name)!);
        Host.Run(1);
    }
}
