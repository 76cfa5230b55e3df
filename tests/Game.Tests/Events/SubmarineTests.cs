/*
 * Plays the submarine event by winning and losing levels, spinning wheels and moving the clock,
 * and checks the player data, the coins and the popups that result. Begin announces a climb with
 * towers at 2, 5 and 9 wins and marks it as already seen; tests that need other settings announce
 * a ClimbConfig themselves. Spin rolls a package and collects it in one step, without the wheel on
 * the screen. The tests that go through popups depend on the order of taps and on the seconds
 * given to Host.Run between them, because animations move on only then.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

/// <summary>
/// The submarine event: won levels lift the submarine past towers, lost ones sink it, and each tower has a wheel that
/// pays.
/// </summary>
public sealed class SubmarineTests : EventTestBase
{
    /// <summary>
    /// Looked up at each use, as is the data below, so a test that restarts the game midway reads
    /// what exists after the restart and not an object from before.
    /// </summary>
    private static DavurezizEzirEventController Submarine => Event<DavurezizEzirEventController>();
    private static DavurezizEzirPlayerData Data => Submarine.PlayerData;

    /// <summary>
    /// Milestones are total wins, and package i pays i * 100 coins, so the three default packages
    /// add up to 600. The number of packages doesn't follow the milestones, which lets a test
    /// announce too few prizes. An empty milestone array isn't null and is therefore kept as it is.
    /// </summary>
    private JObject ClimbConfig(int version = 2, double hours = 90, int[]? milestones = null, int packages = 3) =>
        Config(version, hours, new
        {
            rewardsMilestones = milestones ?? [2, 5, 9],
            allRewards = Enumerable.Range(1, packages).Select(i => new[] { new { type = Coin, amount = i * 100 } }),
        });

    /// <summary>
    /// Besides announcing the event, this puts the data into the state after the first showing,
    /// with the submarine at its starting height. A test that needs an event the player has never
    /// seen has to set justActivated back.
    /// </summary>
    private void Begin(double hours = 90)
    {
        Announce(EventName.DavurezizEzir, ClimbConfig(hours: hours));
        Data.justActivated = false;
        Data.previousDepth = ClimbColumn.StartHeight;
    }

    /// <summary>
    /// Gives null if no wheel is waiting. The roll is made even then, so RollNextReward has to cope
    /// with having no spin left.
    /// </summary>
    private static List<Reward>? Spin() => Submarine.CollectReward(Submarine.RollNextReward());

    [Fact]
    public void Every_tower_pays_one_spin_and_the_last_one_ends_the_climb()
    {
        Begin();
        Win();
        Assert.Null(Spin());
        Win(4);
        // 1 + 4 = 5 wins reach the towers at 2 and 5, and neither wheel has been spun.
        Assert.Equal((2, true), (Submarine.SpinsAvailable, Submarine.ShouldOpenBeforeLevel));
        Submarine.towerRewardCollecting = 1;  // the player may begin with the upper wheel
        Assert.NotNull(Spin());
        Assert.NotNull(Spin());
        Assert.Null(Spin());
        Assert.Equal([1, 0], Data.collectedTowerIndexes);
        Win(4);
        Assert.NotNull(Spin());
        // The order of the packages is random, but three spins empty the wheel, so the sum is 100
        // + 200 + 300 in any case. The event stays in Ending until EndEvent is called.
        Assert.Equal((600, EventState.Ending), (Coins, Submarine.State));
        Lose(2);  // after the last tower lost levels change nothing
        Assert.Equal(9, Data.progress);
        Submarine.EndEvent();
        Submarine.UpdateRun();
        Assert.Equal((false, EventState.Unavailable), (Submarine.isEventActive, Submarine.State));
    }

    [Fact]
    public void The_badge_on_the_event_button_blinks_while_a_wheel_can_be_spun()
    {
        Begin();
        Win(2);
        var badge = App.Root.Add(new EventButton(Submarine)).Find<Badge>()!;
        Host.Run(.2f);
        // The looks fall at .2, .6, 1 and 1.4 seconds, and the badge must have switched by each
        // next one.
        foreach (bool isSeen in (bool[])[true, false, true, false])
        {
            Assert.Equal(isSeen, badge.IsVisible);
            Host.Run(.4f);
        }
    }

    [Fact]
    public void The_second_lost_level_sinks_the_submarine_and_resets_all_wheels()
    {
        Begin();
        Lose(3);  // on the ground nothing can be lost
        Assert.False(Data.failedLevelOnce);
        Win(3);
        Spin();
        // Neither this win nor the two Zimodoku losses count: progress stays at 3 and no battery
        // is used. A loss in ChampionsLottery does count, so the mode decides.
        Win(mode: GameMode.Timed);
        Lose(2, GameMode.Zimodoku);
        Assert.Equal((3, false), (Data.progress, Data.failedLevelOnce));
        Lose(mode: GameMode.ChampionsLottery);
        Assert.Equal((3, true, true), (Data.progress, Submarine.WillLoseProgressIfLose, Submarine.IsBatteryNewlyEmpty));
        // The first counted loss only emptied the battery. This second one drops progress from 3
        // to 0, keeps the 3 in progressBeforeSink and gives a fresh battery.
        Lose();
        Assert.Equal((0, 3, false, true), (Data.progress, Data.progressBeforeSink, Data.failedLevelOnce,
            Submarine.ProgressLost));
        Win(2);
        // The first wheel was already spun before the submarine sank. After two new wins it pays
        // again.
        Assert.NotNull(Spin());
        Assert.Equal(1, Data.maxMilestoneReached);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    [InlineData(2, true)]
    public void A_wheel_can_still_be_spun_if_the_event_ended_while_the_player_was_away(int wins, bool hasUpdate)
    {
        Begin(hours: 5);
        // Only the player without a win counts as never having seen the event. For that player it
        // vanishes silently; with one win its end is still to be shown, and with two a wheel is
        // waiting as well.
        Data.justActivated = wins == 0;
        Win(wins);
        QuitAndRestart();
        Now = Now.AddHours(6);
        Submarine.UpdateRun();
        Assert.Equal((hasUpdate, hasUpdate), (Submarine.HasUpdate, Submarine.isEventActive));
        Assert.Equal(wins == 2, Spin() != null);
        // With no wins the event is already inactive here, and EndEvent must still mark the data
        // as ended.
        Submarine.EndEvent();
        Assert.Equal((true, false), (Data.ended, Submarine.isEventActive));
    }

    [Fact]
    public void The_popup_can_be_closed_if_the_server_withdraws_the_event_after_a_spin()
    {
        Begin();
        // Otherwise the explanation of the rules would come up in place of the progress popup.
        Submarine.ShowInfoPopupOnFirstOpen = false;
        Win(2);
        Spin();
        Submarine.Open();
        Host.Run(8);
        // Announcing the event without any config withdraws it while its popup is open. Closing
        // must then still work, and it must end the run.
        Announce(EventName.DavurezizEzir);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(2);
        Assert.Equal((false, true), (PopupManager.Instance.IsAnyPopupOpened(), Data.ended));
    }

    /// <summary>
    /// A free booster that was won runs from the spin on. The video ad also gives back the time that has passed since
    /// then.
    /// </summary>
    [Fact]
    public void Watching_a_video_ad_pays_the_wheels_prize_a_second_time()
    {
        Begin();
        Win(2);
        var prize = Spin()!;
        // The first prize is 100, 200 or 300 coins by chance, so the check below compares with
        // twice this number and not with a fixed one.
        int coins = Coins;
        var booster = new BoosterEffect(BoosterEffectType.TimeLimitedBooster, Consumable.BoosterRocket,
            new TimeLimitedBoosterEffect { count = 1, duration = 30 });
        // The booster is only in the list for the second payment, so the wallet ends up with a
        // single one. The 150 seconds since the spin are 2.5 minutes, and 30 minutes plus 2.5 come
        // out as a whole 33.
        Submarine.CollectAgain([.. prize, new(Consumable.TimeLimitedBooster, 1, JsonConvert.SerializeObject(booster))],
            Util.DateUtcNow.AddSeconds(-150));
        Assert.Equal((2 * coins, 2 * coins), (Coins, Data.attempt_gold_reward));
        Assert.Equal(33, Assert.Single(Wallet.BoosterEffects).GetTimeLimitedBoosterEffect().duration);
    }

    [Fact]
    public void The_wheels_prize_is_paid_exactly_once_whenever_the_game_is_killed()
    {
        Begin();
        Win(2);
        // The unspun wheel has to be on the disk before the kill, or the restart would find
        // nothing to spin.
        SaveSystem.ForceFlaggedSaves();
        KillAndRestart();
        Submarine.UpdateRun();
        Assert.Equal((1, 0), (Submarine.SpinsAvailable, Coins));
        Spin();
        KillAndRestart();  // either the whole payout has reached the disk, or nothing of it
        Submarine.UpdateRun();
        Assert.Equal(Submarine.SpinsAvailable == 0, Coins > 0);
        // Makes both outcomes of the kill meet: if the payout was lost, this spin pays it, and if
        // it was saved, this gives null. Either way exactly one reward is collected from here on.
        Spin();
        SaveSystem.ForceFlaggedSaves();
        int coins = Coins;
        KillAndRestart();
        Submarine.UpdateRun();
        Assert.Null(Spin());
        Assert.Equal((coins, 1), (Coins, Data.collectedRewards.Count));
    }

    [Fact]
    public void A_second_version_on_the_same_day_counts_each_win_once()
    {
        Begin();
        Win(2);
        Announce(EventName.DavurezizEzir, ClimbConfig(3));
        Assert.Equal(2, Data.version);  // a wheel still waits to be turned
        Spin();
        Submarine.UpdateRun();
        // After the spin, the update has moved the data to version 3 with no progress. Two wins
        // must give 2; if each were counted twice, it would be 4.
        Win(2);
        Assert.Equal((3, 2), (Data.version, Data.progress));
    }

    [Fact]
    public void The_wheel_draws_better_prizes_less_often()
    {
        Announce(EventName.DavurezizEzir, ClimbConfig(milestones: [1, 2, 3, 4, 5], packages: 5));
        Win(5);
        // Packages 0 and 1 are marked as won, with the towers they came from, so 2, 3 and 4 are
        // left. Rolling alone collects nothing, so the 3000 rolls all draw from the same three.
        Data.collectedRewards = [1, 0];
        Data.collectedTowerIndexes = [0, 1];
        var drawn = Enumerable.Range(0, 3000).Select(_ => Submarine.RollNextReward()).CountBy(package => package)
            .ToDictionary();
        Assert.Equal([2, 3, 4], drawn.Keys.Order());
        // 59 % of 3000 is 1770, with a standard deviation of about 27. The range leaves more than
        // four deviations on both sides, so chance hardly ever breaks the test.
        Assert.InRange(drawn[2], 1650, 1900);                   // 59 %
        Assert.InRange(drawn[4], 350, 550);                     // 15 %
    }

    [Fact]
    public void A_new_player_wins_the_wheels_prizes_in_their_fixed_order()
    {
        var first = ClimbConfig(1);
        first["OnboardingEvent"] = true;
        Announce(EventName.DavurezizEzir, first);
        Win(9);
        for (int i = 0; i < 3; i++) Spin();
        Assert.Equal([0, 1, 2], Data.collectedRewards);
    }

    [Fact]
    public void Onboarding_shows_the_submarine_between_lava_and_race_if_Elo_levels_are_on()
    {
        ConfigVariables.EloSystemExistingUsersEnabled = true;
        StartOnMap(150);
        Player.Settings.onboardingCompleted = false;
        OnboardingEvents.CheckOnboardingEventStart(150);
        Assert.False(Submarine.isEventActive);
        // The submarine waits for the lava event to finish and is then started by that, without
        // another call from the test.
        Event<LavaEventController>().Finish("ended");
        Assert.Equal((1, true, true), (Data.version, Data.onboarding, Submarine.IsInProgress));
        Win(5);
        Assert.NotNull(Spin());
        AdvanceTime(TimeSpan.FromHours(25));
        Assert.Equal(EventState.Ending, Submarine.State);
        // Ending the submarine event hands over to the race in the same way.
        Submarine.EndEvent();
        Assert.Equal((false, true), (Submarine.isEventActive, Event<RaceEventController>().IsInProgress));
    }

    [Fact]
    public void Versions_with_invalid_milestones_or_missing_prizes_are_skipped()
    {
        // Version 3 has two prizes for three towers, 4 has no towers, 5 repeats a milestone, and 6
        // has four towers for three prizes. Version 2 must win although the others have higher
        // numbers.
        Announce(EventName.DavurezizEzir, ClimbConfig(2), ClimbConfig(3, packages: 2), ClimbConfig(4, milestones: []),
            ClimbConfig(5, milestones: [4, 4, 6]), ClimbConfig(6, milestones: [1, 2, 3, 4]));
        Assert.Equal((2, true), (Data.version, Submarine.IsInProgress));
    }

    [Fact]
    public void A_player_can_climb_spin_and_sink_by_taps_from_the_map()
    {
        StartOnFreeMap(60);
        var popups = PopupManager.Instance;
        Announce(EventName.DavurezizEzir, ClimbConfig());
        // Looks for the button in the popup that is current at that moment, so each call depends
        // on the one before it having left the right popup in front.
        void Tap(string button, float seconds)
        {
            Host.Tap(popups.RetrievePopupBaseByType(popups.GetCurrentPopupType())!.Find<Button>(button)!);
            Host.Run(seconds);
        }
        // Does what a return to the map does for the event: the update notices what has changed,
        // and then the next waiting map interaction runs and may open a popup.
        void VisitMap(float seconds)
        {
            Submarine.UpdateRun();
            Game.TryRunNext();
            Host.Run(seconds);
        }
        VisitMap(2);
        Tap("continue", 5);
        Assert.Equal(PopupType.DavurezizEzirInfo, popups.GetCurrentPopupType());
        Tap("ok", 3);
        Host.Tap(App.Root.Find<BatteryTutorial>()!);
        Host.Run(1);
        Tap("close", 1);
        Assert.False(popups.IsAnyPopupOpened());
        VisitMap(2);
        Tap("close", 1);  // every visit opens the popup, even if the submarine hasn't moved

        Win(2);
        VisitMap(1);
        Assert.Equal("HotStreak_ProgressBarFill", App.Sound.Played[^1]);
        float ReadClockX() => App.Root.Find<DavurezizEzirProgressPopup>()!.Find<TimePill>()!.Center.X;
        float clockBefore = ReadClockX();
        Host.Tap(App.Root.Find<DavurezizEzirProgressPopup>()!); // a tap cuts the rise short
        Host.Run(.1f);
        // the button that comes at the end of the rise doesn't move the clock
        Assert.Equal(clockBefore, ReadClockX(), .1f);
        // Towers count from 0, so this is the second one. Two wins complete the first tower, and
        // the submarine comes to rest at the foot of the next.
        float secondFootHeight = EventsManager.DavurezizEzir!.Column.FootHeightOf(1);
        Assert.Equal(secondFootHeight, App.Root.Find<SubmarineScene>()!.Altitude, .1f);
        Assert.False(App.Root.Find<DavurezizEzirProgressPopup>()!.Find<Button>("play")!.IsVisible);
        Host.Press(Key.Enter);  // enter leads to the wheel
        Host.Run(2);
        Assert.Equal(PopupType.DavurezizEzirSpin, popups.GetCurrentPopupType());
        int coins = Coins;
        Tap("spin", 8);
        Assert.True(Coins > coins);
        // No time runs here, because the next line has to catch the short moment in which the
        // wheel's popup is closing.
        Tap("continue", 0);
        Assert.True(Host.RunUntil(() => App.Root.Find<DavurezizEzirSpinPopup>() is { IsClosing: true }));
        // the small wheel is ticked off before the large one uncovers it
        Assert.NotNull(App.Root.Find<DavurezizEzirProgressPopup>()!.Find<Icon>("done"));
        Host.Run(4);
        Assert.Equal(PopupType.DavurezizEzirProgress, popups.GetCurrentPopupType());
        Tap("close", 1);

        Win();
        // The first loss empties the battery and the second sinks the submarine from 3 to the
        // ground, which the next visit shows.
        Lose(2);
        VisitMap(6);
        Assert.Equal("HotStreak_ProgressBarDeflating", App.Sound.Played[^1]);
        Assert.Equal(ClimbColumn.StartHeight, App.Root.Find<SubmarineScene>()!.Altitude, .1f);
        // Having shown the sinking clears the flag, so another visit wouldn't play it again.
        Assert.False(Submarine.ProgressLost);
        Tap("close", 1);
        Assert.False(popups.IsAnyPopupOpened());
    }

    [Fact]
    public void Zimo_explains_the_batteries_again_when_a_message_over_him_has_gone()
    {
        StartOnFreeMap(60);
        Begin();
        Submarine.ShowInfoPopupOnFirstOpen = false;
        Win();
        // One win and one loss leave an empty battery, which is what Zimo has to explain.
        Lose();
        PopupManager.Instance.ShowPopupNow(PopupType.DavurezizEzirProgress);
        Assert.True(Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null, 9));
        InfoPopup.ShowOffline();
        Host.Run(1);
        Assert.Null(App.Root.Find<SpeechBubble>());
        Host.Tap(App.Root.Find<InfoPopup>()!.Find<Button>("ok")!);
        Assert.True(Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null, 1));
    }

    [Theory]
    [InlineData(false)]  // the rules were never explained
    [InlineData(true)]  // a battery was lost in the last level, which would be explained
    public void No_explanation_appears_once_the_events_time_is_up(bool wasPlayed)
    {
        StartOnFreeMap(60);
        Begin(hours: 5);
        // Arms exactly one explanation in each case: the rules for a player who never played, the
        // lost battery for the other. The time then runs out before the popup opens, and neither
        // may appear.
        Submarine.ShowInfoPopupOnFirstOpen = !wasPlayed;
        if (wasPlayed) Win();
        if (wasPlayed) Lose();
        Now = Now.AddHours(6);
        PopupManager.Instance.ShowPopupNow(PopupType.DavurezizEzirProgress);
        Host.Run(5);
        Assert.Equal(PopupType.DavurezizEzirProgress, PopupManager.Instance.GetCurrentPopupType());
        Assert.Null(App.Root.Find<BatteryTutorial>());
        // With the time up and no wheel waiting, this button ends the event.
        Host.Tap(App.Root.Find<DavurezizEzirProgressPopup>()!.Find<Button>("play")!);
        Assert.True(Host.RunUntil(() => Data.ended, 2));
    }

    [Theory]
    [InlineData(1)]  // while the wheel still turns
    [InlineData(8)]
    public void A_popup_that_covers_the_spinning_wheel_does_not_block_its_prize(float secondsBeforeCovered)
    {
        StartOnFreeMap(60);
        var popups = PopupManager.Instance;
        Begin();
        Submarine.ShowInfoPopupOnFirstOpen = false;
        Win(2);
        void OpenPopup(PopupType popup, float seconds)
        {
            popups.ShowPopupNow(popup);
            Host.Run(seconds);
        }
        OpenPopup(PopupType.DavurezizEzirProgress, 8);
        // Opens the first tower's wheel, gives it two seconds to appear, and spins it. How long it
        // turns before being covered depends on the case.
        foreach (var (button, seconds) in new[] { ("wheel0", 2), ("spin", secondsBeforeCovered) })
        {
            Host.Tap(popups.popupStack.Front!.Find<Button>(button)!);
            Host.Run(seconds);
        }
        OpenPopup(PopupType.Settings, 8);
        OpenPopup(PopupType.DavurezizEzirProgress, 1.5f);  // the wheel goes on turning
        Assert.Null(App.Root.Find<ToolTipBubble>());  // the chest's content is only shown before the spin
        Host.Run(8.5f);
        // The prize must have come to the front by itself, although other popups were opened over
        // the wheel. Continuing from it leads back to the progress popup.
        Assert.Equal(PopupType.Reward, popups.popupStack.Front!.popupType);
        Host.Tap(popups.popupStack.Front.Find<Button>("continue")!);
        Host.Run(4);
        Assert.Equal(PopupType.DavurezizEzirProgress, popups.popupStack.Front!.popupType);
    }
}
