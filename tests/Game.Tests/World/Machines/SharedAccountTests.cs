/*
 * Several simulated machines share one account and one simulated server, and the tests check what
 * a machine shows after it joins, after the player chooses another account, after a deletion, and
 * after a change by the support team. StartAccount makes an account with its first machine, and
 * machines.Add joins others by id. Player, Game and the managers are static, so MakeCurrent,
 * SwitchTo or Open selects a machine before its state is used. Moving machines.Now forward lets a
 * deletion fall due, and ReadServerData looks at the server without going through a machine.
 */
using Newtonsoft.Json.Linq;

/// <summary>One account on several machines: it is joined, chosen, deleted, or changed by the support team.</summary>
public sealed class SharedAccountTests : MachinesTestBase
{
    /// <summary>The map opens before the account has arrived.</summary>
    [Fact]
    public void A_new_device_on_a_slow_connection_gets_the_whole_account()
    {
        StartAccount(level: 61, coins: 300);
        // Energy starts at zero so that it has room to rise within the hour that passes later. All
        // quests are made to count gained energy, so the same hour must also give one of them a
        // score.
        Player.Currencies.Set(Consumable.Energy, 0);
        foreach (var quest in Player.DailyQuests.Quests!) quest.type = DailyQuestType.EnergyGain;
        WebServiceController.Instance.Upload(Player.DailyQuests);
        machines.Run(1);
        string id = Player.UniqueID!;
        int coins = Coins;
        var second = machines.Add(id);
        // The delay has to be set before Start, or the first replies would come at once and the
        // map couldn't open ahead of the account.
        second.ReplyDelay = 6;
        second.Start();
        machines.Run(30);
        second.ClearMap();
        Assert.Equal((60, coins), (Player.GetCurrentLevel(), Coins));
        Assert.True(ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect));
        int energy = Player.Currencies.EnergyLevel;
        machines.Now = machines.Now.AddHours(1);
        machines.Run(1);
        second.MakeCurrent();
        Assert.True(Player.Currencies.EnergyLevel > energy);
        Assert.Contains(Player.DailyQuests.Quests!, quest => quest.score > 0);
    }

    /// <summary>A player who has a group in an A/B test keeps it, even if the game is installed again.</summary>
    [Fact]
    public void A_new_device_keeps_the_AB_test_groups_of_the_account()
    {
        StartAccount(level: 61, coins: 0);
        Player.UserAbTestGroup = new() { ["mine"] = 3 };
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("userAbTestGroup"));
        machines.Run(1);
        string id = Player.UniqueID!;
        var second = machines.Add(id);
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("installTimestamp"));
        Dictionary<string, int>? groupsAtFirstSave = null;
        // The listener is set before Start so that it hears the first requests. The groups are
        // copied, since the dictionary may change later, and ??= keeps the copy from the first
        // matching request. If the groups arrived after that, the copy would lack "mine" and the
        // lookup below would throw.
        second.OnRequest = path =>
        {
            if (path is "core/saveABTestsData" or "core/checkDataDeletion")
                groupsAtFirstSave ??= new(Player.UserAbTestGroup ?? []);
        };
        second.Start();
        Assert.Equal(3, groupsAtFirstSave!["mine"]);
    }

    [Fact]
    public void A_leaderboard_has_the_same_rivals_on_each_device()
    {
        var first = StartWithEvents(new(2026, 6, 12, 12, 0, 0, DateTimeKind.Utc));
        var second = machines.Add(Player.UniqueID!).Start();
        Assert.Equal(ReadRivals(first.SwitchTo()), ReadRivals(second.SwitchTo()));

        // The rows are turned into an array of strings at once, so the result from the first
        // machine stays as it was when the second becomes current. Names, scores and their order
        // must all agree.
        static string[] ReadRivals(Machine machine)
        {
            machine.MakeCurrent();
            var endless = EventsManager.Get<EndlessEventController>();
            endless.UpdateRun();
            Assert.True(endless.isEventActive);
            return [.. endless.Leaderboard.Standings.Select(row => $"{row.Name} {row.Score}")];
        }
    }

    /// <summary>
    /// On one machine the player chooses the account with which they go on. The second machine still has the refused
    /// one.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void All_devices_switch_to_the_chosen_account_and_add_nothing_to_it(bool isKilled)
    {
        var first = StartAccount(level: 61, coins: 300);
        // The rockets and the gift mark the account that will be refused. If any of them turns up
        // after the switch, the two accounts were mixed.
        Player.Currencies.Increase(Consumable.BoosterRocket, 7, "test", "test");
        Player.Settings.CollectDeepLinkReward("its gift");
        string refused = Player.UniqueID!;
        var second = machines.Add(refused).Start();
        StartAccount(level: 21, coins: 50);
        string chosen = Player.UniqueID!;
        // The server now offers every account but the asking one, so the popup has the second
        // account to choose.
        machines.World.OtherAccounts = id => machines.World.Accounts.Where(other => other != id);
        int chosenCoins = Coins;

        first.MakeCurrent();
        PopupManager.Instance.ShowPopupNow(PopupType.AccountSync);
        // The buttons are tapped in this order, with time before each for the next view to appear.
        // In the killed case "ok" is left out, and the game is opened again straight after the
        // confirmation.
        foreach (string button in (string[])["sign_in", "right", "confirm", .. isKilled ? [] : new[] { "ok" }])
        {
            machines.Run(2);
            first.Host.Tap(first.MakeCurrent().App.Root.Find<Button>(button)!);
        }
        machines.Run(2);
        if (isKilled) first.Open();
        else machines.Run(20);
        foreach (var machine in (Machine[])[first.ClearMap(), second.Open()])
        {
            machine.MakeCurrent();
            // The account begun at level 21 has 20 completed levels, and no rockets. Had the
            // machines kept the better of both accounts, this would show 60 and 7.
            Assert.Equal((chosen, 20, chosenCoins, 0), (Player.UniqueID, Player.GetCurrentLevel(), Coins, Rockets));
            Assert.DoesNotContain("its gift", Player.Settings.collectedDeepLinks ?? []);
        }
        Assert.Equal(chosenCoins, (int)ReadServerData(chosen, "loadPlayerStash")["Coin"]!);
        // The refused account keeps its levels on the server; the switch must neither empty it nor
        // overwrite it. The levels are a string that holds JSON, hence the escaped quotes.
        Assert.Contains("\"60\"", (string)ReadServerData(refused, "loadPlayerProgress")["levels"]!);
    }

    [Fact]
    public void Playing_on_after_a_deletion_restores_everything_on_every_device()
    {
        var first = StartAccount(level: 61, coins: 300);
        Player.Currencies.Increase(Consumable.BoosterRocket, 7, "test", "test");
        machines.Run(1);
        var (id, coinsBefore) = (Player.UniqueID!, Coins);
        var second = machines.Add(id).Start();
        first.MakeCurrent();
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        machines.Run(1);
        second.Close();
        first.Close();
        machines.Now = machines.Now.AddDays(2);
        // The first machine is opened last, so this ends up as its prize. The first machine's
        // coins already contain that prize, and the second adds one of its own. With 300 coins and
        // a prize of 10, the first has 310, and 320 are expected on the second after the exchange.
        int prizeCoins = 0;
        foreach (var machine in (Machine[])[second, first])
        {
            machine.Open();
            // each machine gives a daily prize
            prizeCoins = Coins - coinsBefore;
            Assert.Equal((2, 60, 7), (Player.DeleteFlag, Player.GetCurrentLevel(), Rockets));
        }
        Assert.Single(ReadServerData(id, "getLoadLastUpdates"));  // what was deleted stays deleted
        first.MakeCurrent();
        int coins = Coins;
        // otherwise a tutorial would come first, which doesn't count as a level
        Player.Tutorials.Complete(TutorialType.TrialCosmetics);
        // Looking at the game leaves the flag at 2. Starting a level is what counts as playing on,
        // and brings it back to 0.
        Game.StartLevel(60);
        machines.Run(8);  // no board opens here, so the paid energy is saved only after a while
        second.Open();
        Assert.Equal((0, 60, 7, coins + prizeCoins), (Player.DeleteFlag, Player.GetCurrentLevel(), Rockets, Coins));
        coins = Coins;
        // A third machine has nothing of its own, so what it shows must have come from the server.
        machines.Add(id).Start();
        Assert.Equal((0, 60, 7, coins), (Player.DeleteFlag, Player.GetCurrentLevel(), Rockets, Coins));
    }

    /// <summary>The first machine has sent everything to the server again, or has tried to.</summary>
    /// <param name="isDeletionKnown">Both machines had already heard that the server has nothing.</param>
    [Theory, InlineData(Fault.None, true)]
    [InlineData(Fault.None), InlineData(Fault.NoConnection), InlineData(Fault.Silence), InlineData(Fault.Unheard)]
    public void Coins_earned_on_two_devices_after_a_deletion_are_added_up(
        Fault fault, bool isDeletionKnown = false)
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.MakeCurrent();
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        machines.Run(1);
        int coins = Coins;
        second.Close();
        first.Close();
        machines.Now = machines.Now.AddDays(2);
        // The second machine hears of the deletion before the first one plays. It then stays open,
        // and in the loop it is only made current instead of being opened again.
        if (isDeletionKnown) second.Open();
        foreach (var machine in (Machine[])[first, second])
        {
            if (isDeletionKnown && machine == second) machine.MakeCurrent();
            else machine.Open();
            // The fault is limited to the first machine and to the call that sends everything
            // again, and it ends with this machine's turn. The later rounds must make good what
            // was lost.
            machine.FaultFor = path => machine == first && path.Contains("forceSave") ? fault : Fault.None;
            Player.Tutorials.Complete(TutorialType.TrialCosmetics);
            Game.StartLevel(60);
            machines.Run(8);
            machine.Earn(500);
            machines.Run(10);
            machine.FaultFor = _ => Fault.None;
        }
        foreach (var machine in new[] { first, second, first, second }) machine.SwitchTo();
        foreach (var machine in new[] { first, second })
        {
            machine.MakeCurrent();
            // Both machines earn 500. If there were 300 coins before, 1300 to 1340 are accepted:
            // losing one share would leave about 800, and counting one twice would give about
            // 1800.
            Assert.InRange(Coins, coins + 1000, coins + 1040);  // and a daily prize, or one from each machine
        }
    }

    /// <summary>
    /// The old machine wasn't opened for a long time. It sends less to the server than the server had known before.
    /// </summary>
    [Fact]
    public void An_outdated_device_used_after_a_deletion_overwrites_no_newer_progress()
    {
        var first = StartAccount(level: 41, coins: 300);
        Score(2);
        // This machine is closed with 40 completed levels and 2 points, and so keeps that state
        // while the first goes on to 60 and 9.
        var oldMachine = machines.Add(Player.UniqueID!).Start().Close();
        first.Earn(5000);
        Score(9);
        OpenLinks("one");
        Player.SetLevelAndChapter(61, false);
        Game.LastLevelCompleted = 60;
        WebServiceController.Instance.Upload(Player.Levels, Player.Chapters);
        int coins = Coins;
        machines.Run(1);
        first.MakeCurrent();
        WebServiceController.Instance.Request(WebServiceController.Instance.DeleteAllProgress());
        machines.Run(1);
        first.Open();
        oldMachine.Open();
        OpenLinks("other");
        // Playing on makes the old machine send its 40 levels to a server that has been emptied.
        // The first machine must put its newer state above that in the rounds that follow.
        Game.StartLevel(40);
        machines.Run(8);
        foreach (var machine in new[] { first, oldMachine, first, oldMachine })
        {
            machine.SwitchTo();
            OpenLinks("one", "other");
        }
        foreach (var machine in new[] { first, oldMachine })
        {
            machine.MakeCurrent();
            // The coins were read before the deletion, so neither the links opened again nor the
            // old machine's play may change the sum.
            Assert.Equal((coins, 60, 9), (Coins, Player.GetCurrentLevel(), Pass.SeasonPassPoints));
        }

        void Score(int points)
        {
            Pass.version = 1007;
            Pass.ended = false;
            Pass.SeasonPassPoints = points;
            Pass.Save();
            machines.Run(1);
            first.MakeCurrent();
        }

        static void OpenLinks(params string[] paths)
        {
            foreach (string path in paths)
                AttributionManager.Instance.SimulateDeepLink(new() { ["path"] = path, ["Coin"] = "10" });
        }
    }

    /// <summary>
    /// The record is fetched anew at each use, so after a switch it is the one of the machine that
    /// is now current. A reference kept in a variable would still point to the former one.
    /// </summary>
    private static SeasonPassPlayerData Pass => SaveSystem.GetData<SeasonPassPlayerData>();

    /// <summary>
    /// The game sends all records again, also those that haven't changed, and even if a window with an earlier version
    /// has already sent its coins.
    /// </summary>
    [Fact]
    public void Playing_on_after_a_deletion_sends_all_records_to_the_server()
    {
        var first = StartAccount(level: 61, coins: 300);
        string id = Player.UniqueID!;
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        machines.Run(1);
        first.Close();
        machines.Now = machines.Now.AddDays(2);
        first.Open();
        // This goes straight to the server, as a window with an earlier version would send it. The
        // server then has a stash again but no other records, and the game must not take that for
        // a complete account.
        machines.HandleRequest("core/savePlayerStash", $$$"""{"id":"{{{id}}}","stash":"{'Coin':'3'}"}""");
        first.MakeCurrent();
        Player.Tutorials.Complete(TutorialType.TrialCosmetics);
        Game.StartLevel(60);
        machines.Run(8);
        // Nothing in this test changes the time of installation, so finding it here shows that
        // unchanged records were sent too.
        Assert.NotNull(ReadServerData(id, "loadPlayerSettings")["installTimestamp"]);
    }

    /// <summary>
    /// Neither a look back into the window, nor a call that fails, nor a change of mind that comes too late may bring
    /// the data back.
    /// </summary>
    [Fact]
    public void An_open_window_does_not_bring_deleted_data_back()
    {
        var first = StartAccount(level: 61, coins: 300);
        string id = Player.UniqueID!;
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        machines.Run(1);
        machines.Now = machines.Now.AddDays(2);
        // The first look after the deletion fell due can't reach the deletion calls, and must not
        // lead the game to send its data again.
        first.FaultFor = path => path.Contains("Deletion") ? Fault.NoConnection : Fault.None;
        first.SwitchTo();
        first.FaultFor = _ => Fault.None;
        for (int visit = 0; visit < 2; visit++)
        {
            first.SwitchTo().Earn(5);
            Assert.Equal((2, 60), (Player.DeleteFlag, Player.GetCurrentLevel()));
            Assert.Single(ReadServerData(id, "getLoadLastUpdates"));
            // Withdrawing the request is too late by now. The next visit shows this: the flag must
            // still be 2, and the server must still have a single entry.
            WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(0));
            machines.Run(1);
        }
    }

    [Fact]
    public void A_level_lowered_by_support_stays_lowered_on_every_device()
    {
        var first = StartAccount(level: 81, coins: 0);
        string id = Player.UniqueID!;
        var second = machines.Add(id).Start();
        // Elsewhere the higher level wins when machines differ. Here both have 80 completed
        // levels, and the 40 from the support team must win even so.
        machines.World.StoreSupportChange(id, "forceSetProgress", "40");
        first.Open();
        machines.Run(10);
        first.ClearMap();
        Assert.Equal(40, Player.GetCurrentLevel());
        second.Open();
        Assert.Equal((40, 40), (Player.GetCurrentLevel(), Game.LastLevelCompleted));
        // The first machine is opened once more because the second had 80 levels until just now,
        // and might have sent them back.
        first.Open();
        Assert.Equal(40, Player.GetCurrentLevel());
    }

    /// <summary>Both devices have heard of the gift, but the player comes to the map on the second one first.</summary>
    [Theory, InlineData(Fault.None), InlineData(Fault.Silence)]
    public void A_support_gift_is_given_on_one_device_only(Fault faultOnReturn)
    {
        var first = StartAccount(level: 61, coins: 300);
        string id = Player.UniqueID!;
        var second = machines.Add(id).Start();
        VisitMap(first).App.SetFocus(false);  // has everything from the second device, so it won't load the map again
        int coins = Coins;
        machines.World.StoreSupportChange(id, "rewards", """[{"type":"Coin","amount":70}]""");
        first.App.SetFocus(true);
        // The first machine has heard of the gift once the change is waiting in Game, but it
        // hasn't been to the map, where it would be paid. The machine is chosen inside the
        // condition because Game is static and the machines run on between the checks.
        Assert.True(machines.RunUntil(() =>
        {
            first.MakeCurrent();
            return Game.CustomStashChange.Count > 0;
        }));
        first.App.SetFocus(false);
        VisitMap(second).App.SetFocus(false);
        Assert.Equal(coins + 70, Coins);
        // The first machine comes back with the gift still waiting. Even if the server doesn't
        // answer, it may not pay: 300 coins become 370 on the second machine, and must not become
        // 440 here.
        first.FaultFor = _ => faultOnReturn;
        VisitMap(first);
        first.FaultFor = _ => Fault.None;
        VisitMap(first);
        Assert.Equal(coins + 70, Coins);

        Machine VisitMap(Machine machine)
        {
            machine.SwitchTo();
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
            machines.Run(3);
            return machine.ClearMap();
        }
    }

    /// <summary>
    /// The server is asked directly, so no machine's own copy can hide what is stored. The text has
    /// two dollar signs, so that single braces are plain JSON and double ones insert the id.
    /// </summary>
    private JObject ReadServerData(string id, string call) =>
        JObject.Parse(machines.HandleRequest("core/" + call, $$"""{"id":"{{id}}"}"""));
}
