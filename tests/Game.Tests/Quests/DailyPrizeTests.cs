/// <summary>
/// Checks the daily prize: which days pay, how the streak grows or breaks, how the popup presents
/// the gift, and how records from a server or another device are merged. A test moves the clock
/// through `Now` and calls `Init`, which lets the record notice the new day, before `Claim` or
/// `ClaimSpecial` pays what is waiting. Most of this is wrapped in `ClaimAfter`. Opening the popup
/// pays as well, so those tests compare the wallet with what the counter shows at certain moments.
/// The frame at which something is closed or covered often matters, so changed animation times can
/// affect these tests.
/// </summary>
public sealed class DailyPrizeTests : GameTestBase
{
    private static DailyPrizeSave Prize => Player.DailyPrize;

    public DailyPrizeTests()
    {
        Now = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);
        Player.SetLevelAndChapter(40, false);
        Prize.Init();
    }

    /// <summary>
    /// Returns the rewards, or null if nothing was waiting. The days may be 0, for another look at
    /// the same day, or negative, for a clock that was turned back.
    /// </summary>
    private List<Reward>? ClaimAfter(int days)
    {
        Now = Now.AddDays(days);
        Prize.Init();
        return Prize.Claim();
    }

    [Fact]
    public void Each_day_pays_one_prize_and_a_missed_day_restarts_the_streak()
    {
        int coinsBefore = Coins;
        Assert.Equal([new(Consumable.Coin, 200)], Prize.Claim());
        Assert.Null(Prize.Claim());
        Assert.Null(ClaimAfter(0));
        Assert.Equal(coinsBefore + 200, Coins);
        // Day 1 is already claimed, so these six claims complete the first week. Day 8 then pays
        // 20 coins.
        for (int day = 2; day <= 7; day++) Assert.NotNull(ClaimAfter(1));
        Assert.Equal([new(Consumable.Coin, 20)], ClaimAfter(1));  // after the first week the usual prizes come
        Assert.Equal((8, 7), (Prize.streak, Prize.Prizes[0].day));
        // Two days ahead means that one was missed. The prize is still paid, but the streak starts
        // again at 1, while the highest streak stays at 8 and the first week does not come back.
        Assert.NotNull(ClaimAfter(2));
        Assert.Equal((1, 8, false), (Prize.streak, Prize.highestStreak, Prize.showFirstWeek));
    }

    [Fact]
    public void The_daily_prize_popup_does_not_open_after_the_prize_was_claimed()
    {
        Prize.Claim();
        Game.CheckForMapInteraction(ConfigVariables.OnboardingDailyPrizeUnlock, isPassed: true);
        Assert.False(PopupQueue.Instance.IsDue(PopupQueue.Instance.Get("daily_prize")!));
    }

    [Fact]
    public void An_unclaimed_prize_waits_and_turning_the_clock_back_gives_nothing()
    {
        // Nothing has been claimed yet, so five days of waiting break no streak.
        Now = Now.AddDays(5);
        Prize.Init();
        Assert.Equal((1, true), (Prize.streak, Prize.currentPrizeAvailable));
        Assert.NotNull(Prize.Claim());
        // The claim was made on March 15. The clock goes back to the 14th and then to the 15th
        // again, and neither pays. Only the 16th does, as day 2.
        Assert.Null(ClaimAfter(-1));
        Assert.Null(ClaimAfter(1));
        Assert.NotNull(ClaimAfter(1));
        Assert.Equal(2, Prize.streak);
    }

    /// <summary>An evening with the clock a year ahead takes nothing away, and a journey gives nothing twice.</summary>
    [Fact]
    public void A_wrong_clock_or_another_time_zone_does_not_break_the_prize_streak()
    {
        Prize.Claim();
        Assert.NotNull(ClaimAfter(1));
        string today = $"{Util.Day:yyyy-MM-dd}T00:00:00";
        // The date is stored without an offset. The next step reads the same day with +09:00
        // attached, which must still count as today and not pay again.
        Assert.Contains($"\"LastClaimedDate\": \"{today}\"", RecordText.Write(Prize));
        Prize.FromDatabaseFormat($$"""{"LastClaimedDate":"\"{{today}}+09:00\""}""");
        Assert.Null(ClaimAfter(0));
        // The prize a year ahead is paid, but must not lift the streak for good. Back in the right
        // year, the claims of March 10, 11 and 12 make 3.
        Assert.NotNull(ClaimAfter(365));
        Assert.Null(ClaimAfter(-365));
        Host.Step();
        KillAndRestart();
        Assert.NotNull(ClaimAfter(1));
        Assert.Equal(3, Prize.streak);
    }

    /// <summary>
    /// A new record has no last prize, and so no date. In time zones east of Greenwich that once made the clock seem to
    /// be in doubt.
    /// </summary>
    [Fact]
    public void The_first_prize_day_is_today_even_if_the_clock_was_in_doubt()
    {
        SaveSystem.GetData<SteadyClock>().Doubted = Now;
        var prize = new DailyPrizeSave();
        prize.Init();
        Assert.Equal((1, Util.Day), (prize.streak, prize.LastClaimedDate));
    }

    [Fact]
    public void The_gift_gets_its_own_popup_if_the_daily_prize_closes_before_it_appears()
    {
        bool IsGiftShown() => App.Root.Find<ClaimedRewards>() != null;
        PopupManager.Instance.ShowPopupNow(PopupType.DailyPrize);
        int frames = 0;
        // The first opening measures how many frames pass before the gift appears, with 600 as a
        // limit so that a failure cannot loop forever.
        for (; !IsGiftShown() && frames < 600; frames++) Host.Step();
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Now = Now.AddDays(1);
        PopupManager.Instance.ShowPopupNow(PopupType.DailyPrize);
        // On the next day the popup is closed three frames before that moment. The gift must not
        // appear inside the closing popup, but in a reward popup of its own.
        Host.Step(frames - 3);
        App.Root.Find<DailyPrizePopup>()!.Close();
        Assert.False(Host.RunUntil(IsGiftShown, 1));
        Assert.Equal(PopupType.Reward, PopupManager.Instance.TypeInFront);
    }

    /// <summary>In a wide window the pots stand beside the card.</summary>
    [Fact]
    public void The_daily_prize_closes_on_a_tap_on_the_background_but_not_on_a_pot()
    {
        // With the prize already claimed, no gift appears that could take the clicks meant for the
        // pot and the background.
        Prize.Claim();
        App.Resize(1440, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.DailyPrize, BottomButton.FromBar);
        Host.Run(3);
        Host.Click(App.Root.Find<DailyPrizeItem>()!.Center);
        Host.Run(1);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.DailyPrize));
        Host.Click(new Vector2(10, 10));
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 1));
    }

    /// <summary>While the gift is shown the counters step aside. They have to come back for the shop.</summary>
    [Fact]
    public void The_shop_shows_the_coin_counter_even_if_it_opens_while_a_gift_appears()
    {
        var coinCounter = App.Root.Add(new CoinsUiIndicator { Anchor = Place.TopRight });
        // The shop is opened at many moments of the animation, from .3 seconds on in steps of .05.
        // The clock moves on a day in each pass, so a new prize is waiting every time.
        for (float moment = .3f; moment < 1; moment += .05f, Now = Now.AddDays(1))
        {
            PopupManager.Instance.ShowPopupNow(PopupType.DailyPrize);
            Host.Run(moment);
            ShopVisit.Open();
            Host.Run(1);
            Assert.True(coinCounter.PopupInteraction.IsShown, $"after {moment} s");
            PopupManager.Instance.HideAllPopups();
        }
    }

    [Theory, InlineData(1.5f), InlineData(1.7f)]
    public void The_shop_shows_all_coins_even_if_it_opens_while_they_are_counted_up(float moment)
    {
        var coinLabel = App.Root.Add(new CoinsUiIndicator { Anchor = Place.TopRight }).Find<Label>()!;
        PopupManager.Instance.ShowPopupNow(PopupType.DailyPrize);
        Assert.True(Host.RunUntil(() => App.Root.Find<ClaimedRewards>() != null));
        Host.Run(moment);
        ShopVisit.Open();
        Host.Run(1.5f);
        // The wallet holds the full sum from the start. The label has to reach it too and must not
        // stop halfway when the shop interrupts the counting.
        Assert.Equal((200, "200"), (Coins, coinLabel.Text));
    }

    [Fact]
    public void The_coin_counter_adds_a_second_gift_only_with_its_own_animation()
    {
        var coinLabel = App.Root.Add(new CoinsUiIndicator { Anchor = Place.TopRight }).Find<Label>()!;
        PopupManager.Instance.ShowPopupNow(PopupType.DailyPrize);
        Assert.True(Host.RunUntil(() => App.Root.Find<ClaimedRewards>() != null));
        // The wallet gets the second gift while the first is still being counted. The label must
        // stop at 200 although the wallet holds 250, because the other 50 belong to the popup
        // opened next.
        Wallet.Increase(Consumable.Coin, 50, "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam([new(Consumable.Coin, 50)]));
        Host.Run(1.5f);
        Assert.Equal((250, "200"), (Coins, coinLabel.Text));
    }

    /// <summary>
    /// After a tap the counter has only a frame or two to come back. Without a counter the coins would fly into a bag.
    /// </summary>
    [Fact]
    public void Coins_fly_to_their_counter_even_if_a_tap_speeds_them_up()
    {
        App.Root.Add(new CoinsUiIndicator { Anchor = Place.TopRight });
        PopupManager.Instance.ShowPopupNow(PopupType.DailyPrize);
        Assert.True(Host.RunUntil(() => App.Root.Find<ClaimedRewards>() != null));
        Host.Run(.5f);
        Host.Tap(App.Root);
        bool isBagSeen = false;
        Assert.True(Host.RunUntil(() =>
        {
            // The result is collected in every frame, since the bag might be visible only briefly
            // and be gone by the time the gift ends.
            isBagSeen |= App.Root.All<Icon>().Any(icon => icon is { IconName: "backpack", Opacity: > 0 });
            return App.Root.Find<ClaimedRewards>() == null;
        }));
        Assert.False(isBagSeen);
    }

    [Fact]
    public void A_special_box_comes_on_every_tenth_day_in_a_row()
    {
        var boxDays = new List<int>();
        Prize.Claim();
        for (int day = 2; day <= 41; day++)
        {
            ClaimAfter(1);
            if (Prize.ClaimSpecial() is { Count: > 0 }) boxDays.Add(day);
            // On every day, with or without a box, a second claim must give null.
            Assert.Null(Prize.ClaimSpecial());
        }
        Assert.Equal([10, 20, 30, 40], boxDays);
    }

    [Theory, InlineData(1), InlineData(10)]
    public void The_coin_counter_counts_the_gift_and_the_special_box_once_each(int day)
    {
        // For day 10 this claims nine days in a row, so the popup opens on the tenth with a gift
        // and a box. For day 1 the loop does not run and only the gift is waiting.
        for (int i = 1; i < day; i++) ClaimAfter(1);
        Now = Now.AddDays(1);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        PopupManager.Instance.CloseAllPopups();
        int coinsBefore = Coins;
        PopupManager.Instance.ShowPopupNow(PopupType.DailyPrize);
        var shownNumbers = new List<string>();
        var counter = App.Root.Find<CoinsUiIndicator>()!;
        for (int frame = 0; frame < 900; frame++)
        {
            Host.Step();
            if (App.Root.Find<RewardPopup>()?.Find<BigButton>("continue") is { IsVisible: true } next) Host.Tap(next);
            string number = counter.Find<Label>()!.Text;
            // A number is noted only when it changes. If one turned up twice, as in 200, 220, 200,
            // the counter would have jumped back and counted something again.
            if (shownNumbers.LastOrDefault() != number) shownNumbers.Add(number);
        }
        Assert.Equal(Numbers.Format(Coins), shownNumbers[^1]);
        Assert.True(Coins > coinsBefore && shownNumbers.Distinct().Count() == shownNumbers.Count,
            string.Join(" ", shownNumbers));
    }

    [Fact]
    public void A_special_box_left_over_from_a_killed_game_is_opened_and_paid()
    {
        Prize.streak = 10;
        Prize.availableSpecialDay = 10;
        // Only the daily gift is claimed before the kill, and the box is left over. The coins are
        // read after the restart, so the 100 more must come from the box.
        Prize.Claim();
        Host.Step();
        KillAndRestart();
        int coinsBefore = Coins;
        PopupManager.Instance.ShowPopupNow(PopupType.DailyPrize);
        Host.Run(4);
        Assert.Equal(coinsBefore + 100, Coins);
        Host.Tap(PopupManager.Instance.RetrievePopupBaseByType(PopupType.Reward)!.Find<BigButton>("continue")!);
        Host.Run(2);
        Host.Tap(PopupManager.Instance.RetrievePopupBaseByType(PopupType.DailyPrize)!.Find<BigButton>("continue")!);
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Theory, InlineData(.6f), InlineData(2), InlineData(3.5f)]
    public void The_daily_prize_can_be_closed_after_another_popup_has_covered_it(float moment)
    {
        Prize.streak = 10;
        Prize.availableSpecialDay = 10;
        int coinsBefore = Coins;
        PopupManager.Instance.ShowPopupNow(PopupType.DailyPrize);
        Host.Run(moment);
        // Another popup covers the prize before, during or after its gifts, depending on the
        // moment. The robot must still be able to close everything, and the coins of the box must
        // have been paid.
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        App.Get<RobotPlayer>().Play();
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 30));
        Assert.True(Coins >= coinsBefore + 100);
    }

    [Theory]
    [InlineData("""{"streak":"4","currentPrizeAvailable":"true","availableSpecialDay":"0"}""", true, 0)]
    [InlineData("""{"streak":"4","Prizes":"[{\"day\":3,\"available\":true}]"}""", true, 0)]
    [InlineData("""{"streak":"4","SpecialPrizes":"[{\"day\":10},{\"day\":20,\"available\":true}]"}""", false, 20)]
    [InlineData("""{"streak":"4","Prizes":"[{"}""", false, 0)]
    public void Waiting_prizes_are_read_from_the_old_and_the_new_server_format(string copy, bool isWaiting,
        int specialDay)
    {
        // A prize counts as waiting if the old flag says so or an entry in the list is available.
        // A box is known by the day of its available entry, here 20. A list that cannot be parsed
        // means that nothing waits, but the streak of 4 is still read.
        Prize.FromDatabaseFormat(copy);
        Assert.Equal((4, isWaiting, specialDay),
            (Prize.streak, Prize.currentPrizeAvailable, Prize.availableSpecialDay));
    }

    /// <summary>
    /// After an outage every record is sent. So a copy may arrive in which the gift and the box still wait.
    /// </summary>
    [Theory, InlineData(true, false), InlineData(true, true), InlineData(false, true)]
    public void A_prize_claimed_on_one_device_is_not_offered_on_the_other(bool isGiftClaimed, bool isBoxClaimed)
    {
        Prize.Claim();
        for (int day = 2; day < 10; day++) ClaimAfter(1);
        Now = Now.AddDays(1);
        // `Init` without a claim leaves both the gift and the box of day 10 waiting, and this
        // state becomes the outdated copy.
        Prize.Init();
        string waitingCopy = Prize.ToDatabaseFormat();
        if (isGiftClaimed) Prize.Claim();
        if (isBoxClaimed) Prize.ClaimSpecial();
        string claimedCopy = Prize.ToDatabaseFormat();
        // The outdated copy arrives both before and after the claimed one. What was claimed must
        // stay claimed each time, and what was not must stay available.
        foreach (string copy in (string[])[waitingCopy, claimedCopy, waitingCopy])
        {
            Buckets.Stats.Merge(new() { ["dailyPrize"] = copy });
            Assert.Equal((10, !isGiftClaimed, isBoxClaimed ? 0 : 10),
                (Prize.streak, Prize.currentPrizeAvailable, Prize.availableSpecialDay));
        }
    }

    /// <summary>
    /// On day 0 both machines had a row of 14 days, and they have heard nothing of each other since. The numbers are
    /// the length of the row and its last day: here, and on the other machine.
    /// </summary>
    [Theory]
    [InlineData(16, 2, 15, 1, true), InlineData(15, 1, 16, 2, false)]
    [InlineData(1, 3, 16, 2, false)]  // here the row only seemed to be broken
    [InlineData(16, 2, 3, 20, false), InlineData(3, 20, 16, 2, true)]
    public void The_longer_unbroken_prize_streak_of_two_devices_is_kept(
        int ownDays, int ownLastDay, int otherDays, int otherLastDay, bool isReplaced)
    {
        // The state of day 0, a row of 14 days, is the last one that both machines share.
        string lastServerRevision = CreateSave(14, 0).Revision;
        // True means that the record on this machine wins. A row of 16 days up to day 2 and one of
        // 15 up to day 1 both began on day -13, so the longer one is kept. A row of 3 days up to
        // day 20 began on day 18, long after the other had ended on day 2, so there the later row
        // wins although it is shorter.
        Assert.Equal(isReplaced,
            CreateSave(ownDays, ownLastDay).Replaces(CreateSave(otherDays, otherLastDay), lastServerRevision));

        DailyPrizeSave CreateSave(int days, int lastDay) =>
            new() { streak = days, LastClaimedDate = Now.Date.AddDays(lastDay) };
    }
}
