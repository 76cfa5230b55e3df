/*
 * An account is played on two machines, often while one has no connection, and the tests check
 * that the merged result loses nothing and pays nothing twice. StartAccount gives the first
 * machine and machines.Add the second one with the same id. The game's state is static, so
 * MakeCurrent or SwitchTo decides whose state the next lines touch. Most tests change one machine,
 * let machines.Run carry the change to the server, and then bring the other back by focus, scene
 * or restart before they compare.
 */
using Newtonsoft.Json;

/// <summary>Things that were reached on one machine count as reached on the other.</summary>
public sealed class SharedProgressTests : MachinesTestBase
{
    /// <summary>A finished place waits for a tap on both machines, and pays once.</summary>
    [Fact]
    public void A_mission_solved_on_another_device_no_longer_waits_on_the_map()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.MakeCurrent();
        // Unlocked and full but not yet solved is the state in which the map stops and waits for a
        // tap, as mapState shows below.
        var place = Player.Chapters.GetCurrentMission()!;
        place.unlocked = true;
        place.score = place.maxScore;
        Player.Chapters.SaveOnline();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        machines.Run(5);
        first.MakeCurrent();
        Assert.Equal(SelectLevelState.ChapterAnimations, Game.mapState);
        RefocusWindow(second);
        // The prize is claimed on the second machine by setting the flag, and saved before the
        // first one looks again.
        Player.Chapters.GetCurrentChapter()!.missions[place.number].solved = true;
        Player.Chapters.SaveOnline();
        machines.Run(1);
        RefocusWindow(first);
        Assert.True(Player.Chapters.GetCurrentChapter()!.missions[place.number].solved);

        // Popups are closed first so that none is in the way when the window comes back. Losing
        // and regaining the focus stands for a player who returns to a running game.
        void RefocusWindow(Machine machine)
        {
            machine.MakeCurrent();
            PopupManager.Instance.CloseAllPopups();
            machine.App.SetFocus(false);
            machine.App.SetFocus(true);
            machines.Run(5);
            machine.MakeCurrent();
        }
    }

    /// <summary>One machine has filled the place without a connection, and perhaps claimed its prize.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_mission_filled_offline_is_neither_lost_nor_paid_twice(bool isClaimed)
    {
        var first = StartAccount(level: 63, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        // The connection is cut while the first machine is current and restored when it is current
        // again, so the levels passed here can't reach the server before the second machine has
        // played.
        Device.Instance.IsOnline = () => false;
        PassLevels(4);
        if (isClaimed) Player.Chapters.GetCurrentMission()!.solved = true;
        Player.Chapters.SaveOnline();
        second.SwitchTo();
        // In the unclaimed case the second machine is behind, with 63 completed levels against 66.
        // In the claimed case it has just as many, but its place is unsolved and was saved
        // earlier, and this must not undo the claim.
        PassLevels(isClaimed ? 4 : 1);
        machines.Run(1);
        first.MakeCurrent();
        Device.Instance.IsOnline = () => true;
        first.App.SetFocus(false);
        first.App.SetFocus(true);
        machines.Run(5);
        first.MakeCurrent();
        var place = Player.Chapters.currentChapter!.missions[1];
        Assert.Equal((66, 5, isClaimed), (Player.GetCurrentLevel(), place.score, place.solved));
    }

    /// <summary>
    /// The levels are recorded one by one under mission 1, which is why the offline test reads
    /// missions[1]. The upload comes once, after the loop, with levels and chapters together.
    /// </summary>
    private static void PassLevels(int levels)
    {
        for (int i = 0; i < levels; i++)
        {
            Game.LastLevelCompleted++;
            Player.AddOrUpdateLevelInfo(Game.LastLevelCompleted, mission: 1);
        }
        WebServiceController.Instance.Upload(Player.Levels, Player.Chapters);
    }

    [Fact]
    public void An_event_unlocks_if_its_level_was_reached_on_another_device()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        // The same object is asked twice on the first machine, which never passes a level itself.
        // Only the two levels from the second can turn the answer from no to yes.
        var conditions = new ZimoEventConditions { RequiredLevel = 63 };
        first.MakeCurrent();
        Assert.False(conditions.LevelAvailable);
        second.SwitchTo();
        PassLevels(2);
        machines.Run(1);
        first.SwitchTo();
        Assert.True(conditions.LevelAvailable);
    }

    /// <summary>
    /// No other events begin as long as the first ones are open. If these stood still on the new machine, the player
    /// would never meet another event.
    /// </summary>
    [Fact]
    public void Onboarding_events_continue_on_another_device()
    {
        StartAccount(level: 61, coins: 300);
        OnboardingEvents.CheckOnboardingEventStart(60);
        var race = EventsManager.Get<RaceEventController>();
        Assert.True(race.IsInProgress);
        var end = race.EndTime;
        machines.Run(1);
        machines.Add(Player.UniqueID!).Start();
        // The variable still holds the controller of the first machine, so it is fetched again for
        // the one just started.
        race = EventsManager.Get<RaceEventController>();
        Assert.Equal((true, end, true), (race.IsInProgress, race.EndTime, race.PlayerData.onboarding));
        Assert.True(EventsManager.Get<LavaEventController>().IsInProgress);
    }

    /// <summary>This machine still knows the first events of an earlier account, which are long over.</summary>
    [Fact]
    public void Onboarding_events_continue_after_switching_to_another_account()
    {
        var oldMachine = StartAccount(level: 61, coins: 300);
        OnboardingEvents.CheckOnboardingEventStart(60);
        machines.Run(1);
        oldMachine.Close();
        machines.Now = machines.Now.AddDays(9);
        StartAccount(level: 61, coins: 300);
        string chosen = Player.UniqueID!;
        OnboardingEvents.CheckOnboardingEventStart(60);
        // This end belongs to the chosen account. The old machine has to take it over in place of
        // the end it remembers from nine days before.
        var end = EventsManager.Get<RaceEventController>().EndTime;
        machines.Run(1);
        oldMachine.Open().MakeCurrent();
        Player.SwitchAccount(chosen, "");
        machines.Run(10);
        oldMachine.ClearMap();
        Assert.Equal(chosen, Player.UniqueID);
        var race = EventsManager.Get<RaceEventController>();
        Assert.Equal((true, end), (race.IsInProgress, race.EndTime));
        Assert.True(EventsManager.Get<LavaEventController>().IsInProgress);
    }

    /// <summary>
    /// The other machine was quicker, and has overwritten what this one had sent. In the end each machine must have
    /// everything, and neither may tell the other again and again.
    /// </summary>
    [Fact]
    public void Two_devices_exchange_everything_that_only_one_of_them_has()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        var ticketEnd = machines.Now.AddDays(40);
        // The two avatars must be new to the account, and the choice must be fixed before one is
        // added, because IsOwned reads the current state of the player.
        var newAvatars = AvatarConfig.All.Where(avatar => !IsOwned(avatar)).Take(2).ToArray();
        foreach (var (machine, look) in new[] { first, second }.Zip(newAvatars))
        {
            machine.MakeCurrent();
            Player.CosmeticsSave.AddAvatars([look], 0, "test", "test");
            var club = SaveSystem.GetData<ZimoClubVIPBundlePlayerData>();
            // The second machine saves the same record later and without the date. If the last
            // save simply won, the date would be lost on both.
            if (machine == first) club.BundleResetDate = ticketEnd;
            club.Save();
            machines.Run(1);
        }
        List<string> savesInLastTurn = [];
        for (int turn = 0; turn < 3; turn++)
            foreach (var machine in new[] { first, second })
            {
                // The callback reads turn when a request is made, not when it is set. Saves in
                // rounds 0 and 1 are part of the exchange and aren't counted; one in round 2 would
                // mean that the machines keep telling each other the same things.
                machine.OnRequest = path => { if (turn == 2 && path.Contains("save")) savesInLastTurn.Add(path); };
                machine.SwitchTo();
            }
        foreach (var machine in new[] { first, second })
        {
            machine.MakeCurrent();
            Assert.All(newAvatars, look => Assert.True(IsOwned(look)));
            Assert.Equal(ticketEnd, SaveSystem.GetData<ZimoClubVIPBundlePlayerData>().BundleResetDate);
        }
        Assert.Empty(savesInLastTurn);

        static bool IsOwned(Avatar avatar) => Player.CosmeticsSave.avatarSave.Contains(avatar.avatarType);
    }

    [Fact]
    public void An_idle_window_takes_no_coins_back_after_an_outage()
    {
        var first = StartAccount(level: 61, coins: 300);
        string id = Player.UniqueID!;
        var second = machines.Add(id).Start();
        int startCoins = Coins;
        // Just the saves fail, so the first machine can still load. It holds a rocket that the
        // server doesn't know, and a sum of coins that is soon out of date.
        first.FaultFor = path => path.Contains("save") ? Fault.NoConnection : Fault.None;
        first.Earn(0);
        Player.Currencies.Increase(Consumable.BoosterRocket, 1, "test", "test");
        machines.Run(1);
        second.Earn(9000);
        first.FaultFor = _ => Fault.None;
        first.MakeCurrent();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        machines.Run(5);
        first.ClearMap();
        // The 9000 coins were earned on the second machine and the rocket on the first. Opening
        // the second afterwards shows that the rocket has arrived there too.
        Assert.Equal((startCoins + 9000, 1), (Coins, Rockets));
        second.Open();
        Assert.Equal((startCoins + 9000, 1), (Coins, Rockets));
    }

    [Fact]
    public void Time_limited_boosters_of_two_devices_are_merged_after_an_outage()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo().FaultFor = path => path.Contains("save") ? Fault.NoConnection : Fault.None;
        GiveFreeBooster(Consumable.BoosterRocket);
        second.SwitchTo();
        GiveFreeBooster(Consumable.BoosterPaint);
        first.FaultFor = _ => Fault.None;
        // The first round brings the boosters together. The second shows that a further exchange
        // neither drops one nor adds it again.
        foreach (var machine in new[] { first, second, first, second })
        {
            machine.SwitchTo();
            if (machine == first) ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
            machines.Run(5);
            machine.ClearMap();
        }
        foreach (var machine in new[] { first, second })
        {
            machine.MakeCurrent();
            // Both machines must list the rocket first and then the paint, each once, though they
            // received them in different ways.
            Assert.Equal([Consumable.BoosterRocket, Consumable.BoosterPaint],
                Player.Currencies.BoosterEffects.Select(effect => effect.BoosterId));
        }

        void GiveFreeBooster(Consumable booster)
        {
            // The effect is packed as JSON into the item that grants it. The run afterwards gives
            // the machine time to send the change, or to fail at it during the outage.
            var effect = new TimeLimitedBoosterEffect { count = 1, duration = 60 };
            Player.Currencies.Increase([new(Consumable.TimeLimitedBooster, 1, JsonConvert.SerializeObject(
                new BoosterEffect(BoosterEffectType.TimeLimitedBooster, booster, effect)))], "test", "test");
            machines.Run(1);
        }
    }
}
