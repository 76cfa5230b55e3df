/*
 * Takes an advent calendar through its days, in some tests by calling the controller and in others
 * by tapping the windows on the screen. Begin announces a short calendar and BeginCalendarOf one
 * with a given number of days. There are two clocks, the computer's (Now) and the server's:
 * SetClock moves both, and GoToDay also lets the calendar react to the new day. What a step has
 * paid or opened is read from Coins and Data.
 */
using Newtonsoft.Json.Linq;

/// <summary>
/// The advent calendar: which door opens when, and what it pays, even with a wrong clock or after a kill.
/// </summary>
public sealed class AdventTests : EventTestBase
{
    /// <summary>
    /// Looked up at each use, so that a test which kills and restarts the game sees the controller
    /// and the data of the new run.
    /// </summary>
    private static AdventCalendarController Advent => Event<AdventCalendarController>();
    private static AdventCalendarPlayerData Data => Advent.PlayerData;

    /// <summary>
    /// Begins a calendar of five days with three doors, which pay 10, 20 and 30 coins. A missed door costs 100 coins.
    /// </summary>
    private void Begin(int day = 1, int version = 1)
    {
        // The clock is set first, because the announcement below is judged by the current day.
        SetClock(day);
        var config = Config(version, 0, new
        {
            Rows = 1, Columns = 3, MissedDoorCost = 100, LastChanceDaysBeforeEnd = 2,
            FinalDoorReward = new { type = Coin, amount = 1000 },
            Doors = new[] { 10, 20, 30 }.Select(coins => new { reward = new { type = Coin, amount = coins } }),
            LastChanceOffers = new AdventCalendarLastChanceOffer[]
            {
                new("advent_event_offer_1", 2), new("advent_event_offer_2", 8),
            },
        });
        // Version 1 runs from the 1st to the start of the 6th, version 2 from the 11th to the
        // start of the 16th. They never overlap, so a test can pass from one to the next.
        config["CustomConditions"]!["DateStart"] = DateOf(version * 10 - 9);
        config["CustomConditions"]!["DateEnd"] = DateOf(version * 10 - 4);
        Announce(EventName.AdventCalendar, config);
    }

    /// <summary>
    /// Takes days from 1 to 31 only. Dates outside December are reached by adding days to the
    /// result.
    /// </summary>
    private static DateTime DateOf(int day) => new(2026, 12, day, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Noon is the default, well away from midnight, when the doors change. Moving the clocks alone
    /// doesn't tell the calendar; that is what GoToDay adds.
    /// </summary>
    private void SetClock(int day, double hour = 12)
    {
        Now = DateOf(day).AddHours(hour);
        Player.UpdateServerTime(Now);
    }

    private void GoToDay(int day, double hour = 12)
    {
        SetClock(day, hour);
        Advent.UpdateRun();
    }

    [Fact]
    public void Each_day_one_door_opens_once_and_missed_ones_cost_coins()
    {
        Begin();
        // Door 2 is still ahead on day 1, and a door that was opened before gives nothing a second
        // time. Null stands for a refusal, which neither pays nor costs anything.
        Assert.Null(Advent.OpenDoor(2));
        Assert.NotNull(Advent.OpenDoor(1));
        Assert.Null(Advent.OpenDoor(1));
        Assert.Equal(10, Coins);
        GoToDay(3);
        Assert.Equal([2], Advent.GetMissedDays());
        Assert.Null(Advent.OpenDoor(2));  // yesterday's window, still on the screen
        Assert.Null(Advent.BuyMissedDoor(2));  // 10 coins are too few
        Wallet.Increase([new(Consumable.Coin, 200)], "test", "test");
        Assert.Null(Advent.BuyMissedDoors([2, 3]));  // today's door isn't for sale
        Assert.NotNull(Advent.BuyMissedDoor(2));
        // Door 3 is still closed, so the last prize isn't due yet.
        Assert.Null(Advent.CollectPendingFinalReward());
        Assert.NotNull(Advent.OpenDoor(3));
        Host.Step();
        KillAndRestart();
        Advent.UpdateRun();
        // Door 1 pays 10, the test adds 200, the missed door costs 100 and pays 20, door 3 pays 30
        // and the last prize 1000, which makes 1160. The kill must neither lose the last prize nor
        // pay it twice.
        Assert.Equal((10 + 200 - 100 + 20 + 30 + 1000, 3, true), (Coins, Data.OpenedDoors.Count, Data.ended));
        Advent.UpdateRun();
        Assert.Equal(1160, Coins);
    }

    [Fact]
    public void The_last_prize_comes_though_the_next_calendar_has_begun()
    {
        Begin();
        for (int day = 1; day <= 3; day++)
        {
            GoToDay(day);
            Assert.NotNull(Advent.OpenDoor(day));
        }
        Begin(day: 12, version: 2);
        // The old calendar is settled first: 10 + 20 + 30 for the doors and 1000 for all of them,
        // while the data still belongs to version 1. The next update moves on to version 2 and
        // pays nothing more.
        Assert.Equal((1060, true, 1), (Coins, Data.ended, Data.version));
        Advent.UpdateRun();
        Assert.Equal((1060, false, 2), (Coins, Data.ended, Data.version));
    }

    /// <summary>
    /// The server ends the calendar early while the player looks at it: by its kill switch, or by no longer announcing
    /// it.
    /// </summary>
    [Theory, InlineData(3, true, 1000), InlineData(1, true, 0), InlineData(1, false, 0)]
    public void A_calendar_that_ends_early_pays_its_last_prize_only_for_all_doors(int doors, bool isAnnounced,
        int coins)
    {
        Begin(3);
        // Works on a copy of the active configuration, so that the changed calendar can be
        // announced again under the same version.
        var config = JObject.Parse(EventsManager.GetConfigTexts(Advent)[0]);
        config["CustomConditions"]!["DateStart"] = DateOf(1).AddHours(6);
        Announce(EventName.AdventCalendar, config);
        // The doors are only marked as open, which pays nothing. Any coins at the end therefore
        // come from the last prize.
        Data.OpenedDoors = [.. Enumerable.Range(1, doors)];
        PopupManager.Instance.ShowPopupNow(PopupType.AdventCalendar);
        config["KillSwitch"] = (int)KillType.Soft;
        Announce(EventName.AdventCalendar, isAnnounced ? [config] : []);
        Assert.Equal((coins, true), (Coins, Data.ended));
    }

    [Fact]
    public void Analytics_groups_the_prizes_of_doors_bought_together_with_their_price()
    {
        Begin(day: 3);
        // Exactly the price of the two missed doors. It is given before the listener is added, so
        // that this gift isn't among the recorded payments.
        Wallet.Increase([new(Consumable.Coin, 200)], "test", "test");
        List<(string Reason, string? Group)> payments = [];
        Game.Listen(AnalyticsController.Instance.OnSendEvent, (analyticsEvent, group) =>
        {
            if (analyticsEvent is CurrencyChangeEvent)
            {
                var reason = analyticsEvent.Parameters.First(parameter => parameter.Name == "reason");
                payments.Add(($"{reason.Value}", group));
            }
        });
        Assert.NotNull(Advent.BuyMissedDoors([1, 2]));
        Assert.NotNull(Advent.OpenDoor(3));
        // Buying both doors is one payment followed by their two prizes, all in the same group.
        // The door opened afterwards forms a group of its own, hence 3 and 1.
        Assert.Equal(["spend_christmas_advent_calendar_buy_all_doors", "get_reward_christmas_advent_calendar_door_1",
            "get_reward_christmas_advent_calendar_door_2", "get_reward_christmas_advent_calendar_door_3"],
            payments.Select(payment => payment.Reason));
        Assert.Equal([3, 1], payments.GroupBy(one => one.Group).Select(together => together.Count()));
    }

    [Fact]
    public void The_badge_on_the_event_button_disappears_once_the_calendar_was_seen()
    {
        Begin();
        var badge = App.Root.Add(new EventButton(Advent)).Find<Badge>()!;
        Host.Step();
        Assert.True(badge.Active);
        Advent.MarkCalendarShownToday();
        // No step is run in between: the badge must react at once to the mark, not at the next
        // update.
        Assert.False(badge.Active);
    }

    [Fact]
    public void Setting_the_computers_clock_forward_opens_no_door()
    {
        Begin();
        Now = DateOf(3);  // only the clock of the computer was set, not the server's
        Assert.Null(Advent.OpenDoor(Advent.CurrentDay));
        // The computer's clock alone has moved, and the door of the current day is locked rather
        // than merely refused.
        Assert.Equal(AdventCalendarRewardSlotState.Locked, Advent.GetDoorState(Advent.CurrentDay));
    }

    [Fact]
    public void Doors_that_were_opened_on_either_device_stay_open()
    {
        Begin();
        Advent.OpenDoor(1);
        // The server's copy knows door 2 only and this device door 1 only. Merging must keep both,
        // so neither list simply replaces the other.
        Data.MergeServerCopy("""{ "version": 1, "ended": false, "OpenedDoors": [2] }""");
        Assert.Equal([1, 2], Data.OpenedDoors.Order());
    }

    /// <summary>Begins a calendar on its last day. All windows but the last two are open.</summary>
    private void BeginCalendarOf(int days)
    {
        // The 31st becomes the last day whatever the length. For 31 days the calendar starts on
        // the 1st of December, for 100 days on the 23rd of September.
        GoToDay(31);
        var config = Config(1, 0, new
        {
            MissedDoorCost = 100, FinalDoorReward = new { type = Coin, amount = 1000 },
            Doors = Enumerable.Range(1, days).Select(_ => new { reward = new { type = Coin, amount = 10 } }),
        });
        config["CustomConditions"]!["DateStart"] = DateOf(31).AddDays(1 - days);
        config["CustomConditions"]!["DateEnd"] = DateOf(31).AddDays(1);
        Announce(EventName.AdventCalendar, config);
        // With 31 days, the doors 1 to 29 are marked as open. For a single day the difference
        // would be -1, which Range refuses, so it is raised to 0.
        Data.OpenedDoors = [.. Enumerable.Range(1, Math.Max(0, days - 2))];
        Data.IsStartPopupShown = true;
        // Enough for exactly one missed door, the one of the day before.
        Wallet.Increase(Consumable.Coin, 100, "test", "test");
        Advent.Open();
    }

    [Fact]
    public void A_calendar_of_31_days_sells_and_opens_its_last_windows_like_the_others()
    {
        BeginCalendarOf(31);
        Tap("day 30");
        Tap("buy one");
        Assert.True(Host.RunUntil(() => FindWindow(30).Open == 1));
        // The first 29 entries were set by the test, so what follows them is what the purchase has
        // added.
        Assert.Equal([30], Data.OpenedDoors.Skip(29));
        // Gives the prize of the first window time to be shown and cleared away before the next
        // tap.
        Host.Run(8);
        Tap("day 31");
        Assert.True(Host.RunUntil(() => Data.FinalRewardGranted));
        // The 100 coins pay for day 30, the two windows give 10 each and the last prize is 1000.
        Assert.Equal(1020, Coins);
    }

    /// <summary>The server decides how many days a calendar has.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(7), InlineData(25), InlineData(40), InlineData(100)]
    public void Every_day_has_a_window_that_can_be_clicked_in_any_app_window(int days)
    {
        BeginCalendarOf(days);
        foreach (var (width, height) in new[] { (450, 975), (720, 1280), (1100, 900), (1440, 900) })
        {
            App.Resize(width, height);
            Host.Run(2);
            // One window for each day: none may be missing or appear twice after the size has
            // changed.
            Assert.Equal(Enumerable.Range(1, days), App.Root.All<DayWindow>().Select(window => window.Day).Order());
            // A click in the middle of a window must hit that window or something inside it, so
            // nothing else may cover it there.
            foreach (var window in App.Root.All<DayWindow>())
                Assert.True(App.HitTest(window.Center)?.IsIn(window), $"day {window.Day} at {width} x {height}");
        }
    }

    /// <summary>
    /// The last chance is bought on the last day and delivered after the end. It still opens all missed doors, and the
    /// last prize comes.
    /// </summary>
    [Fact]
    public void A_last_chance_offer_delivered_after_the_end_still_opens_all_missed_doors()
    {
        Begin(4);
        // Three doors are spread over five days, and on day 4 the third one doesn't count as
        // missed yet.
        Assert.Equal([1, 2], Advent.GetMissedDays());
        Assert.Equal("advent_event_offer_1", Advent.GetLastChanceProductId());
        // The prizes and the list of doors are those of day 4, when it was bought. The delivery
        // comes when the calendar has ended.
        var purchase = new OwedPurchase("t", "advent_event_offer_1", Advent.GetMissedDoorRewards(), 1, "", 1, "1,2");
        GoToDay(7);
        Assert.True(Data.ended);
        Advent.Deliver(purchase);
        // Doors 1 and 2 pay what was bought. Door 3, missed by now, opens as well and pays its 30,
        // which completes the calendar and brings the last prize.
        Assert.Equal((10 + 20 + 30 + 1000, true), (Coins, Data.FinalRewardGranted));
        // bought in an older calendar: it pays its prizes and opens no door
        Advent.Deliver(purchase with { version = 0 });
        // Only the bought prizes are paid again, 10 + 20, and the number of open doors stays 3.
        Assert.Equal((1090, 3), (Coins, Data.OpenedDoors.Count));
    }

    /// <summary>The store delivers the purchase while the game starts, before the calendar has been checked.</summary>
    [Fact]
    public void A_last_chance_offer_paid_before_a_kill_opens_its_doors_at_the_next_start()
    {
        Begin(4);
        var purchases = SaveSystem.GetData<PurchasesSave>();
        // The offer is recorded as shown, with its prizes and doors, before the purchase is noted
        // as owed. The purchase itself names just the product and the transaction.
        purchases.RememberShown("advent_event_offer_1", new("advent_event_offer_1", Advent.GetMissedDoorRewards(), 1,
            "1,2"));
        purchases.AddOwed(new("advent_event_offer_1", "", "Z 1", 1, "ZIM") { transactionID = "t" }, []);
        Host.Step();
        KillAndRestart();
        PurchaseController.Instance.StartInit();
        RemoteConfigController.Instance.Init();
        RemoteConfigController.Instance.Init();
        // The configuration was initialized twice, yet the purchase has paid its 30 coins only
        // once.
        Assert.Equal((30, 2), (Coins, Data.OpenedDoors.Count));
        Advent.UpdateRun();
        Assert.Empty(Advent.GetMissedDays());
    }

    /// <summary>A new device doesn't know yet what was sold, nor which doors there are.</summary>
    [Fact]
    public void A_last_chance_purchase_waits_until_the_calendar_is_loaded()
    {
        PurchaseController.Instance.StartInit();
        RemoteConfigController.Instance.Init();
        GoToDay(4);
        PurchaseController.Instance.ProcessPurchase(
            new(new("advent_event_offer_1", "", "Z 1", 1, "ZIM") { transactionID = "t" }));
        // Without a calendar the purchase can't be turned into doors. It must not be noted as
        // handled, or it would be lost.
        Assert.Empty(SaveSystem.GetData<PurchasesSave>().handledTransactions);
        Begin(4);
        // Starting the store again brings up the waiting purchase, and now there are doors 1 and 2
        // for it to open.
        PurchaseController.Instance.StartInit();
        Assert.Equal((30, 2), (Coins, Data.OpenedDoors.Count));
    }

    /// <summary>The last chance also pays the sweets of the doors that it opens, door by door.</summary>
    [Fact]
    public void Doors_show_and_pay_the_sweets_of_the_season()
    {
        // The event of the season has to be there before the calendar begins, since it adds its
        // sweets to the prizes of the doors.
        GoToDay(4);
        Announce(EventName.SeasonalCollectionEvent, Config(1, 50, new
        {
            TokensForReward = 80, FinalReward = new { type = 51, amount = 109 }, Sources = new[]
            {
                new { EventName = "seasonal_calendar", Payouts = new { door_1 = 2, door_2 = 3, door_3 = 4 } },
            },
        }));
        Begin(4);
        // Coins and sweets alternate, door by door: 10 and 2 for the first, 20 and 3 for the
        // second. The delivery then pays 30 coins and 5 sweets.
        Assert.Equal([10, 2, 20, 3], Advent.GetMissedDoorRewards().Select(reward => reward.amount));
        Advent.Deliver(new("t", "advent_event_offer_1", Advent.GetMissedDoorRewards(), 1, "", 1, "1,2"));
        Assert.Equal((30, 5), (Coins, Event<SeasonalCollectionEventController>().PlayerData.TotalTokens));
    }

    /// <summary>A prize is worth what the same things cost in the shop.</summary>
    [Fact]
    public void A_missed_door_costs_at_most_half_of_its_prizes_value()
    {
        // Reads the calendar that the game itself carries, so a change of its prices or prizes is
        // checked here.
        var line = JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(l => $"{l["kind"]}" == "AdventCalendar");
        var config = line["config"]!.ToObject<AdventCalendar>()!;
        // Sorted, so the first value is that of the cheapest door. If the price is at most half of
        // that one, it is for all the others, too.
        int[] values = [.. config.Doors.Select(door => ValueOf(door.reward)).Order()];
        Assert.True(2 * config.MissedDoorCost <= values[0]);

        // Coins count as they are and energy at its price in the shop. Everything else is valued
        // like a booster.
        static int ValueOf(Reward reward) => reward.amount * reward.type switch
        {
            Consumable.Coin => 1, Consumable.Energy => ConfigVariables.PriceForEnergy,
            _ => ConfigVariables.PriceForBooster,
        };
    }

    [Fact]
    public void The_last_chance_offer_opens_by_itself_once_a_day()
    {
        Begin(4);
        Assert.True(Advent.ShouldShowLastChanceToday);
        Advent.MarkLastChanceShownToday();
        // The mark only keeps the offer from opening by itself again that day. The offer stays
        // active, and on the next day it may open once more.
        Assert.Equal((true, false), (Advent.IsLastChanceActive, Advent.ShouldShowLastChanceToday));
        GoToDay(5);
        Assert.True(Advent.ShouldShowLastChanceToday);
    }

    [Fact]
    public void A_player_opens_todays_window_by_touch_and_buys_yesterdays()
    {
        Begin(2);
        Wallet.Increase([new(Consumable.Coin, 150)], "test", "test");
        Advent.Open();
        // Closes the start page, which comes before the calendar when it is opened for the first
        // time.
        Tap("continue");
        Tap("day 2");
        // The door is recorded at the tap, before its window has visibly opened.
        Assert.Equal([2], Data.OpenedDoors);
        AssertOpensAfterThePrizeHasFlown(2);
        Host.Run(8);
        Tap("day 1");
        Tap("buy one");
        // The prize of 10 coins is already in the wallet, but it is held back from the display
        // until it has arrived there.
        Assert.Equal(10, ArrivingRewards.HiddenAmountOf(Consumable.Coin));  // the purse shows the price only
        AssertOpensAfterThePrizeHasFlown(1);
        Host.Run(8);
        Assert.Equal([2, 1], Data.OpenedDoors);
        // 150 at the start, 20 for day 2, 100 paid for the missed day and 10 for its prize.
        Assert.Equal(150 + 20 - 100 + 10, Coins);
        Tap("close");
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Theory, InlineData(100), InlineData(0)]
    public void Missed_windows_show_a_coin_only_if_they_are_sold_for_coins(int price)
    {
        Begin(2);
        // A price of 0 means that missed doors aren't for sale. Their window then shows no coin,
        // and a tap on it opens no offer.
        Advent.EventData!.MissedDoorCost = price;
        Data.IsStartPopupShown = true;
        Advent.Open();
        Host.Run(2);
        var sign = FindWindow(1).Find<AdventCalendarRewardSlot>()!.Find<Icon>();
        Assert.Equal(price > 0, sign is { IsVisible: true });
        Host.Tap(FindWindow(1));
        Host.Run(1);
        Assert.Equal(price > 0, PopupManager.Instance.IsPopupOpened(PopupType.AdventCalendarBuyout));
    }

    [Fact]
    public void The_calendar_cannot_be_closed_before_the_opened_window_shows_its_prize()
    {
        Begin(2);
        Data.IsStartPopupShown = true;
        Advent.Open();
        Tap("day 2");
        // Only the position is kept, so that the clicks below go to the same spot whether the
        // button can be used there or not.
        var closeButton = App.Root.Find<AdventCalendarPopup>()!.closeButton!.Center;
        // Tries to close the calendar in each round, with the key and with the button. If either
        // worked, the prize would not appear within the limit.
        Assert.True(Host.RunUntil(() =>
        {
            Host.Press(Key.Escape);
            Host.Click(closeButton);
            return App.Root.Find<ClaimedRewards>() is { IsVisible: true };
        }, 5));
    }

    [Fact]
    public void A_popup_over_the_calendar_can_be_closed_while_a_window_opens()
    {
        Begin();
        PopupManager.Instance.ShowPopupNow(PopupType.AdventCalendar);
        Tap("day 1");
        // The popup is placed over the calendar while its window is still opening, so the two
        // overlap in time.
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam([new(Consumable.Coin, 5)]),
            showOverCurrentPopup: true);
        Host.Run(3);
        Tap("continue");
        // The prize has to appear with the calendar in front again. After that it must go away by
        // itself and release the input, otherwise the game would stay blocked.
        Assert.True(Host.RunUntil(() => App.Root.Find<ClaimedRewards>() is { IsVisible: true } && !IsCovered(), 3));
        Assert.True(Host.RunUntil(() => App.Root.Find<ClaimedRewards>() == null && !App.Input.BlockReasons.Any()));

        static bool IsCovered() => PopupManager.Instance.TypeInFront != PopupType.AdventCalendar;
    }

    /// <summary>The computer slept over midnight. Its clock shows the new day before the server confirms it.</summary>
    [Fact]
    public void A_calendar_left_open_over_midnight_highlights_the_next_days_window()
    {
        Begin();
        Data.IsStartPopupShown = true;
        Advent.Open();
        Host.Run(1);
        Assert.True(FindWindow(1).CanOpen);
        // Only the computer's clock moves at first. The server's follows two lines later, and the
        // test never calls UpdateRun: the open calendar has to notice the new day alone.
        Now = DateOf(2).AddHours(8);
        Host.Run(2);
        SetClock(2, 8);
        Assert.Equal((false, true), (FindWindow(1).CanOpen, FindWindow(2).CanOpen));
        // Enter opens the highlighted window, so this shows that the highlight has moved on to day
        // 2.
        Host.Press(Key.Enter);
        Host.Step(2);
        Assert.Equal([2], Data.OpenedDoors);
    }

    [Fact]
    public void A_player_without_coins_buys_the_last_chance_and_sees_all_windows_open()
    {
        PurchaseController.Instance.StartInit();
        RemoteConfigController.Instance.Init();
        Begin(4);
        GoToDay(5);
        Data.IsStartPopupShown = true;
        Advent.Open();  // the last chance comes by itself
        Tap("buy");
        Host.Run(.5f);
        Host.Tap(App.Root.Find<PlayMoneyCard>()!.Find<Button>("pay")!);
        // The doors count as open and the 30 coins are paid while window 1 is still almost shut.
        // Nothing bought depends on how far the windows have opened.
        Assert.True(Host.RunUntil(() => Data.OpenedDoors.Count == 2));
        Assert.Equal(30, Coins);
        Assert.InRange(FindWindow(1).Open, 0, .1);
        Assert.True(Host.RunUntil(() => FindWindow(1).Open == 1 && FindWindow(2).Open == 1, 5));
        Tap("continue");
        Host.Run(2);
        // After the prizes are confirmed, the player is back at the calendar and not at the offer.
        Assert.Equal(PopupType.AdventCalendar, PopupManager.Instance.GetCurrentPopupType());
    }

    [Fact]
    public void Tapping_the_last_chance_offline_only_shows_the_no_connection_card()
    {
        Begin(4);
        Data.IsStartPopupShown = true;
        // Otherwise the offer would open by itself, and the test wants to reach it by a tap.
        Advent.MarkLastChanceShownToday();
        Advent.Open();
        Host.Run(2);
        // The connection is cut after the calendar has opened, so only the tap on the offer meets
        // the missing network.
        Device.Instance.IsOnline = () => false;
        Tap("last chance");
        Assert.Equal(PopupType.AdventCalendar, PopupManager.Instance.GetCurrentPopupType());
        Assert.True(App.Root.Find<NoConnectionCard>()!.IsVisible);
    }

    /// <summary>
    /// A message covers the windows while they open, or the calendar is closed before the last of them has opened.
    /// </summary>
    [Theory]
    [InlineData("buy all", false)]
    [InlineData("buy one", false)]
    [InlineData("buy all", true)]
    public void Prizes_of_bought_doors_are_shown_even_if_the_calendar_is_covered_or_closed(string offer, bool isClosed)
    {
        Begin(4);
        // Enough for both missed doors at 100 each, so the same sum serves either offer.
        Wallet.Increase([new(Consumable.Coin, 250)], "test", "test");
        Data.IsStartPopupShown = true;
        Advent.MarkLastChanceShownToday();
        Advent.Open();
        Tap("day 1");
        Tap(offer);
        // Half a second after the purchase the windows are still opening. That is the moment to
        // cover or close the calendar.
        Host.Run(.5f);
        if (isClosed) PopupManager.Instance.ClosePopupByType(PopupType.AdventCalendar);
        else PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(2);
        // Uncovers the calendar again; in the other case no such message was opened.
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        // Which of the two shows the prizes depends on whether the calendar is still there, so
        // either will do.
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() is { IsVisible: true }
            || App.Root.Find<ClaimedRewards>() is { IsVisible: true }, 5));
    }

    [Fact]
    public void The_start_page_shows_whole_days_left_and_its_close_button_opens_the_calendar()
    {
        Begin(4);
        Advent.Open();
        Host.Run(1);
        // From noon on day 4 to the end at midnight before day 6 there are one and a half days,
        // which are rounded up.
        Assert.Equal("2d", App.Root.Find<TimeLeft>()!.Text);
        Tap("close");
        Assert.True(Host.RunUntil(() => App.Root.Find<AdventCalendarPopup>() != null));
    }

    private DayWindow FindWindow(int day) => App.Root.All<DayWindow>().First(window => window.Day == day);

    private void AssertOpensAfterThePrizeHasFlown(int day)
    {
        var window = FindWindow(day);
        // Half a second after the tap the prize is still on its way, so the window must not have
        // begun to open.
        Host.Run(.5f);
        Assert.Equal(0, window.Open);
        Host.Tap(App.Root.Find<Button>("info")!);  // a tap anywhere hurries the flight, even where a button was
        Assert.True(Host.RunUntil(() => window.Open == 1, 4));
        // The tap landed where the info button is. It must only have hurried the prize, so the
        // calendar has to be in front still.
        Assert.Equal(PopupType.AdventCalendar, PopupManager.Instance.GetCurrentPopupType());
    }

    /// <summary>
    /// Waits for the button to appear and then a little longer, so that moving parts come to rest.
    /// It is searched again before the tap, as the button may have been replaced meanwhile. The two
    /// steps let the game handle the tap.
    /// </summary>
    private void Tap(string name)
    {
        Assert.True(Host.RunUntil(() => App.Root.Find<Button>(name) is { IsVisible: true }, 5), name);
        Host.Run(1.2f);
        Host.Tap(App.Root.Find<Button>(name)!);
        Host.Step(2);
    }
}
