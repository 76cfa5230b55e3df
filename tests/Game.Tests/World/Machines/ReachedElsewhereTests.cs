/*
 * Two machines play one account here, and the tests check that what was reached on either ends up
 * on both: places on the map, events, looks, coins and boosters. Play begins an account, and
 * all.Add with the same id joins a second machine to it. Player, Game and the managers are static
 * and stand for the machine whose turn it is, so Here or Turn has to come before they are read or
 * changed. A call of all.Run after a change lets it travel before the other machine looks.
 */
using Newtonsoft.Json;
using Zimoweave.LocalServices;

/// <summary>Things that were reached on one machine count as reached on the other.</summary>
public sealed class ReachedElsewhereTests : MachinesTest
{
    /// <summary>A finished place waits for a tap on both machines, and pays once.</summary>
    [Fact]
    public void A_place_that_came_alive_elsewhere_waits_no_longer()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        // Start has left the second machine as the current one, so the first is chosen again
        // before its mission is changed.
        _ = one.Here;
        var place = Player.Chapters.GetCurrentMission()!;
        (place.unlocked, place.score) = (true, place.maxScore);
        Player.Chapters.SaveOnline();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        all.Run(5);
        _ = one.Here;
        Assert.Equal(SelectLevelState.ChapterAnimations, Game.mapState);
        Look(other);
        // The variable place belongs to the first machine, so the same mission is looked up by its
        // number in the chapter of the second.
        Player.Chapters.GetCurrentChapter()!.missions[place.number].solved = true;
        Player.Chapters.SaveOnline();
        all.Run(1);
        Look(one);
        Assert.True(Player.Chapters.GetCurrentChapter()!.missions[place.number].solved);

        // The window is left and entered again without a restart, because the test is about a game
        // that stays open. Here is read again after the run, as the caller goes on with static
        // state.
        void Look(Machine machine)
        {
            _ = machine.Here;
            PopupManager.Instance.CloseAllPopups();
            machine.Host.App.SetFocus(false);
            machine.Host.App.SetFocus(true);
            all.Run(5);
            _ = machine.Here;
        }
    }

    /// <summary>One machine has filled the place without a connection, and perhaps claimed its prize.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_place_is_neither_lost_nor_paid_again_though_the_other_machine_was_played(bool isClaimed)
    {
        // Level 63 means that 62 are completed. Four more on this machine make 66, and one on the
        // other makes 63; the result must be the higher number, not 67 as a sum. With a claimed
        // prize both reach 66, and the solved flag must survive.
        var one = Play(level: 63, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        Device.Instance.IsOnline = () => false;
        Pass(4);
        if (isClaimed) Player.Chapters.GetCurrentMission()!.solved = true;
        Player.Chapters.SaveOnline();
        other.Turn();
        Pass(isClaimed ? 4 : 1);
        all.Run(1);
        _ = one.Here;
        Device.Instance.IsOnline = () => true;
        one.Host.App.SetFocus(false);
        one.Host.App.SetFocus(true);
        all.Run(5);
        _ = one.Here;
        var place = Player.Chapters.currentChapter!.missions[1];
        Assert.Equal((66, 5, isClaimed), (Player.GetCurrentLevel(), place.score, place.solved));
    }

    /// <summary>
    /// The counter goes up before the level is recorded, so Pass(2) after 60 completed levels
    /// records 61 and 62. Levels and chapters are both reported, since a level also counts for its
    /// mission.
    /// </summary>
    private static void Pass(int levels)
    {
        for (int i = 0; i < levels; i++)
        {
            Game.LastLevelCompleted++;
            Player.AddOrUpdateLevelInfo(Game.LastLevelCompleted, mission: 1);
        }
        WebServiceController.Instance.Changed(Player.Levels, Player.Chapters);
    }

    [Fact]
    public void An_event_begins_also_where_its_level_was_reached_on_another_machine()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        // With 60 completed levels the answer must be no. With 62 it must be yes, as level 63 is
        // then the next one to play.
        var asked = new ZimoEventConditions { RequiredLevel = 63 };
        _ = one.Here;
        Assert.False(asked.LevelAvailable);
        other.Turn();
        Pass(2);
        all.Run(1);
        one.Turn();
        Assert.True(asked.LevelAvailable);
    }

    /// <summary>
    /// No other events begin as long as the first ones are open. If these stood still on the new machine, the player
    /// would never meet another event.
    /// </summary>
    [Fact]
    public void A_new_player_s_first_events_go_on_on_another_machine()
    {
        _ = Play(level: 61, coins: 300);
        OnboardingEvents.CheckOnboardingEventStart(60);
        var race = EventsManager.Get<RaceEventController>();
        Assert.True(race.IsInProgress);
        // The new machine must show this very end. A run begun afresh there would also be in
        // progress, but could end at another time.
        var end = race.Ends;
        all.Run(1);
        all.Add(Player.UniqueID!).Start();
        race = EventsManager.Get<RaceEventController>();
        Assert.Equal((true, end, true), (race.IsInProgress, race.Ends, race.PlayerData.onboarding));
        Assert.True(EventsManager.Get<LavaEventController>().IsInProgress);
    }

    /// <summary>This machine still knows the first events of an earlier account, which are long over.</summary>
    [Fact]
    public void A_new_player_s_first_events_go_on_where_an_earlier_account_has_had_its_own()
    {
        var old = Play(level: 61, coins: 300);
        OnboardingEvents.CheckOnboardingEventStart(60);
        all.Run(1);
        old.Close();
        // Nine days lie between the two accounts, so the old run can't pass for the new one when
        // the ends are compared.
        all.Now = all.Now.AddDays(9);
        _ = Play(level: 61, coins: 300);
        string chosen = Player.UniqueID!;
        OnboardingEvents.CheckOnboardingEventStart(60);
        var end = EventsManager.Get<RaceEventController>().Ends;
        all.Run(1);
        _ = old.Open().Here;
        Player.SwitchAccount(chosen, "");
        all.Run(10);
        _ = old.Rest();
        Assert.Equal(chosen, Player.UniqueID);
        var race = EventsManager.Get<RaceEventController>();
        Assert.Equal((true, end), (race.IsInProgress, race.Ends));
        Assert.True(EventsManager.Get<LavaEventController>().IsInProgress);
    }

    /// <summary>
    /// The other machine was quicker, and has overwritten what this one had sent. In the end each machine must have
    /// everything, and neither may tell the other again and again.
    /// </summary>
    [Fact]
    public void What_only_one_machine_has_reaches_the_other_although_that_one_has_written_last()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        // ToArray fixes the two looks now. The query is lazy, and if it ran again after a look was
        // added, it would choose others.
        var (ticket, looks) = (all.Now.AddDays(40), AvatarConfig.All.Where(look => !Has(look)).Take(2).ToArray());
        foreach (var (machine, look) in new[] { one, other }.Zip(looks))
        {
            _ = machine.Here;
            Player.CosmeticsSave.AddAvatars([look], 0, "test", "test");
            var club = SaveSystem.GetData<ZimoClubVIPBundlePlayerData>();
            // Both machines save this record, but the date is set on the first alone, so the later
            // save from the second comes without it.
            if (machine == one) club.BundleResetDate = ticket;
            club.Save();
            all.Run(1);
        }
        List<string> told = [];
        // Two rounds are for the exchange, and in the third nothing may be saved any more. The
        // callbacks share the one loop variable, so those set in earlier rounds also see turn as
        // 2; after the loop it is 3, and they record nothing.
        for (int turn = 0; turn < 3; turn++)
            foreach (var machine in new[] { one, other })
            {
                machine.Asked = path => { if (turn == 2 && path.Contains("save")) told.Add(path); };
                machine.Turn();
            }
        foreach (var machine in new[] { one, other })
        {
            _ = machine.Here;
            Assert.All(looks, look => Assert.True(Has(look)));
            Assert.Equal(ticket, SaveSystem.GetData<ZimoClubVIPBundlePlayerData>().BundleResetDate);
        }
        Assert.Empty(told);

        static bool Has(Avatar look) => Player.CosmeticsSave.avatarSave.Contains(look.avatarType);
    }

    [Fact]
    public void After_an_outage_an_idle_window_takes_nothing_back()
    {
        var one = Play(level: 61, coins: 300);
        string id = Player.UniqueID!;
        var other = all.Add(id).Start();
        int begin = Coins;
        one.Trouble = path => path.Contains("save") ? Fault.NoConnection : Fault.None;
        one.Earn(0);
        Player.Currencies.Increase(Consumable.BoosterRocket, 1, "test", "test");
        all.Run(1);
        other.Earn(9000);
        one.Trouble = _ => Fault.None;
        _ = one.Here;
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        all.Run(5);
        one.Rest();
        // The coins come from one machine and the rocket from the other, so taking over the whole
        // state of either would fail here.
        Assert.Equal((begin + 9000, 1), (Coins, Rockets));
        other.Open();
        Assert.Equal((begin + 9000, 1), (Coins, Rockets));
    }

    [Fact]
    public void Boosters_that_are_free_for_a_time_come_together_after_an_outage()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn().Trouble = path => path.Contains("save") ? Fault.NoConnection : Fault.None;
        Free(Consumable.BoosterRocket);
        other.Turn();
        Free(Consumable.BoosterPaint);
        one.Trouble = _ => Fault.None;
        foreach (var machine in new[] { one, other, one, other })
        {
            machine.Turn();
            if (machine == one) ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
            all.Run(5);
            machine.Rest();
        }
        foreach (var machine in new[] { one, other })
        {
            _ = machine.Here;
            // The sequences are compared as a whole, so a doubled booster or another order on one
            // machine fails as well.
            Assert.Equal([Consumable.BoosterRocket, Consumable.BoosterPaint],
                Player.Currencies.BoosterEffects.Select(effect => effect.BoosterId));
        }

        void Free(Consumable booster)
        {
            var effect = new TimeLimitedBoosterEffect { count = 1, duration = 60 };
            Player.Currencies.Increase([new(Consumable.TimeLimitedBooster, 1, JsonConvert.SerializeObject(
                new BoosterEffect(BoosterEffectType.TimeLimitedBooster, booster, effect)))], "test", "test");
            all.Run(1);
        }
    }
}
