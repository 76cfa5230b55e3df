using Newtonsoft.Json.Linq;
using Zimoweave.LocalServices;

/// <summary>One account on several machines: it is joined, chosen, deleted, or changed by the support team.</summary>
public sealed class SharedAccountTests : MachinesTest
{
    /// <summary>The map opens before the account has arrived.</summary>
    [Fact]
    public void A_new_device_on_a_slow_connection_gets_the_whole_account()
    {
        _ = StartAccount(level: 61, coins: 300);
        Player.Currencies.Set(Consumable.Energy, 0);
        foreach (var quest in Player.DailyQuests.Quests!) quest.type = DailyQuestType.EnergyGain;
        WebServiceController.Instance.Upload(Player.DailyQuests);
        machines.Run(1);
        string id = Player.UniqueID!;
        int coins = Coins;
        var other = machines.Add(id);
        other.Lag = 6;
        other.Start();
        machines.Run(30);
        other.ClearMap();
        Assert.Equal((60, coins), (Player.GetCurrentLevel(), Coins));
        Assert.True(ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect));
        int energy = Player.Currencies.EnergyLevel;
        machines.Now = machines.Now.AddHours(1);
        machines.Run(1);
        _ = other.AsCurrent;
        Assert.True(Player.Currencies.EnergyLevel > energy);
        Assert.Contains(Player.DailyQuests.Quests!, quest => quest.score > 0);
    }

    /// <summary>A player who has a group in an A/B test keeps it, even if the game is installed again.</summary>
    [Fact]
    public void A_new_device_keeps_the_AB_test_groups_of_the_account()
    {
        _ = StartAccount(level: 61, coins: 0);
        Player.UserAbTestGroup = new() { ["mine"] = 3 };
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("userAbTestGroup"));
        machines.Run(1);
        string id = Player.UniqueID!;
        var other = machines.Add(id);
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("installTimestamp"));
        Dictionary<string, int>? known = null;
        other.OnRequest = path => known ??= path == "core/saveABTestsData" || path == "core/checkDataDeletion"
            ? new(Player.UserAbTestGroup ?? []) : null;
        other.Start();
        Assert.Equal(3, known!["mine"]);
    }

    [Fact]
    public void A_leaderboard_has_the_same_rivals_on_each_device()
    {
        var one = StartWithEvents(new(2026, 6, 12, 12, 0, 0, DateTimeKind.Utc));
        var other = machines.Add(Player.UniqueID!).Start();
        Assert.Equal(Rivals(one.SwitchTo()), Rivals(other.SwitchTo()));

        static string[] Rivals(Machine machine)
        {
            _ = machine.AsCurrent;
            var endless = EventsManager.Get<EndlessEventController>();
            endless.Check();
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
        var one = StartAccount(level: 61, coins: 300);
        Player.Currencies.Increase(Consumable.BoosterRocket, 7, "test", "test");
        Player.Settings.CollectDeepLinkReward("its gift");
        string refused = Player.UniqueID!;
        var second = machines.Add(refused).Start();
        _ = StartAccount(level: 21, coins: 50);
        string chosen = Player.UniqueID!;
        machines.World.OtherAccounts = id => machines.World.Accounts.Where(other => other != id);
        int kept = Coins;

        _ = one.AsCurrent;
        PopupManager.Instance.ShowPopupNow(PopupType.AccountSync);
        foreach (string button in (string[])["sign_in", "right", "confirm", .. isKilled ? [] : new[] { "ok" }])
        {
            machines.Run(2);
            one.Host.Tap(one.AsCurrent.Host.App.Root.Find<Button>(button)!);
        }
        machines.Run(2);
        if (isKilled) one.Open();
        else machines.Run(20);
        foreach (var machine in (Machine[])[one.ClearMap(), second.Open()])
        {
            _ = machine.AsCurrent;
            Assert.Equal((chosen, 20, kept, 0), (Player.UniqueID, Player.GetCurrentLevel(), Coins, Rockets));
            Assert.DoesNotContain("its gift", Player.Settings.collectedDeepLinks ?? []);
        }
        Assert.Equal(kept, (int)ReadServerData(chosen, "loadPlayerStash")["Coin"]!);
        Assert.Contains("\"60\"", (string)ReadServerData(refused, "loadPlayerProgress")["levels"]!);
    }

    [Fact]
    public void Playing_on_after_a_deletion_restores_everything_on_every_device()
    {
        var one = StartAccount(level: 61, coins: 300);
        Player.Currencies.Increase(Consumable.BoosterRocket, 7, "test", "test");
        machines.Run(1);
        var (id, before) = (Player.UniqueID!, Coins);
        var second = machines.Add(id).Start();
        _ = one.AsCurrent;
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        machines.Run(1);
        second.Close();
        one.Close();
        machines.Now = machines.Now.AddDays(2);
        int own = 0;
        foreach (var machine in (Machine[])[second, one])
        {
            machine.Open();
            own = Coins - before;                                           // each machine gives a daily prize
            Assert.Equal((2, 60, 7), (Player.DeleteFlag, Player.GetCurrentLevel(), Rockets));
        }
        Assert.Single(ReadServerData(id, "getLoadLastUpdates"));                     // what was deleted stays deleted
        _ = one.AsCurrent;
        int coins = Coins;
        // otherwise a tutorial would come first, which doesn't count as a level
        Player.Tutorials.Complete(TutorialType.TrialCosmetics);
        Game.StartLevel(60);
        machines.Run(8);  // no board opens here, so the paid energy is saved only after a while
        second.Open();
        Assert.Equal((0, 60, 7, coins + own), (Player.DeleteFlag, Player.GetCurrentLevel(), Rockets, Coins));
        coins = Coins;
        machines.Add(id).Start();
        Assert.Equal((0, 60, 7, coins), (Player.DeleteFlag, Player.GetCurrentLevel(), Rockets, Coins));
    }

    /// <summary>The first machine has sent everything to the server again, or has tried to.</summary>
    /// <param name="isAtOnce">Both machines had already heard that the server has nothing.</param>
    [Theory, InlineData(Fault.None, true)]
    [InlineData(Fault.None), InlineData(Fault.NoConnection), InlineData(Fault.Silence), InlineData(Fault.Unheard)]
    public void Coins_earned_on_two_devices_after_a_deletion_are_added_up(
        Fault fault, bool isAtOnce = false)
    {
        var one = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        _ = one.AsCurrent;
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        machines.Run(1);
        int coins = Coins;
        second.Close();
        one.Close();
        machines.Now = machines.Now.AddDays(2);
        if (isAtOnce) second.Open();
        foreach (var machine in (Machine[])[one, second])
        {
            _ = isAtOnce && machine == second ? machine.AsCurrent : machine.Open();
            machine.FaultFor = path => machine == one && path.Contains("forceSave") ? fault : Fault.None;
            Player.Tutorials.Complete(TutorialType.TrialCosmetics);
            Game.StartLevel(60);
            machines.Run(8);
            machine.Earn(500);
            machines.Run(10);
            machine.FaultFor = _ => Fault.None;
        }
        foreach (var machine in new[] { one, second, one, second }) machine.SwitchTo();
        foreach (var machine in new[] { one, second })
        {
            _ = machine.AsCurrent;
            Assert.InRange(Coins, coins + 1000, coins + 1040);  // and a daily prize, or one from each machine
        }
    }

    /// <summary>
    /// The old machine wasn't opened for a long time. It sends less to the server than the server had known before.
    /// </summary>
    [Fact]
    public void An_outdated_device_used_after_a_deletion_overwrites_no_newer_progress()
    {
        var one = StartAccount(level: 41, coins: 300);
        Score(2);
        var old = machines.Add(Player.UniqueID!).Start().Close();
        one.Earn(5000);
        Score(9);
        OpenLinks("one");
        Player.SetLevelAndChapter(61, false);
        Game.LastLevelCompleted = 60;
        WebServiceController.Instance.Upload(Player.Levels, Player.Chapters);
        int coins = Coins;
        machines.Run(1);
        _ = one.AsCurrent;
        WebServiceController.Instance.Request(WebServiceController.Instance.DeleteAllProgress());
        machines.Run(1);
        one.Open();
        old.Open();
        OpenLinks("other");
        Game.StartLevel(40);
        machines.Run(8);
        foreach (var machine in new[] { one, old, one, old })
        {
            machine.SwitchTo();
            OpenLinks("one", "other");
        }
        foreach (var machine in new[] { one, old })
        {
            _ = machine.AsCurrent;
            Assert.Equal((coins, 60, 9), (Coins, Player.GetCurrentLevel(), Pass.SeasonPassPoints));
        }

        void Score(int points)
        {
            Pass.version = 1007;
            Pass.ended = false;
            Pass.SeasonPassPoints = points;
            Pass.Save();
            machines.Run(1);
            _ = one.AsCurrent;
        }

        static void OpenLinks(params string[] paths)
        {
            foreach (string path in paths)
                AttributionManager.Instance.SimulateDeepLink(new() { ["path"] = path, ["Coin"] = "10" });
        }
    }

    private static SeasonPassPlayerData Pass => SaveSystem.GetData<SeasonPassPlayerData>();

    /// <summary>
    /// The game sends all records again, also those that haven't changed, and even if a window with an earlier version
    /// has already sent its coins.
    /// </summary>
    [Fact]
    public void Playing_on_after_a_deletion_sends_all_records_to_the_server()
    {
        var one = StartAccount(level: 61, coins: 300);
        string id = Player.UniqueID!;
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        machines.Run(1);
        one.Close();
        machines.Now = machines.Now.AddDays(2);
        one.Open();
        machines.Answer("core/savePlayerStash", $$$"""{"id":"{{{id}}}","stash":"{'Coin':'3'}"}""");
        _ = one.AsCurrent;
        Player.Tutorials.Complete(TutorialType.TrialCosmetics);
        Game.StartLevel(60);
        machines.Run(8);
        Assert.NotNull(ReadServerData(id, "loadPlayerSettings")["installTimestamp"]);
    }

    /// <summary>
    /// Neither a look back into the window, nor a call that fails, nor a change of mind that comes too late may bring
    /// the data back.
    /// </summary>
    [Fact]
    public void An_open_window_does_not_bring_deleted_data_back()
    {
        var one = StartAccount(level: 61, coins: 300);
        string id = Player.UniqueID!;
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        machines.Run(1);
        machines.Now = machines.Now.AddDays(2);
        one.FaultFor = path => path.Contains("Deletion") ? Fault.NoConnection : Fault.None;
        one.SwitchTo();
        one.FaultFor = _ => Fault.None;
        for (int turn = 0; turn < 2; turn++)
        {
            one.SwitchTo().Earn(5);
            Assert.Equal((2, 60), (Player.DeleteFlag, Player.GetCurrentLevel()));
            Assert.Single(ReadServerData(id, "getLoadLastUpdates"));
            WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(0));
            machines.Run(1);
        }
    }

    [Fact]
    public void A_level_lowered_by_support_stays_lowered_on_every_device()
    {
        var one = StartAccount(level: 81, coins: 0);
        string id = Player.UniqueID!;
        var other = machines.Add(id).Start();
        machines.World.StoreSupportChange(id, "forceSetProgress", "40");
        one.Open();
        machines.Run(10);
        one.ClearMap();
        Assert.Equal(40, Player.GetCurrentLevel());
        other.Open();
        Assert.Equal((40, 40), (Player.GetCurrentLevel(), Game.LastLevelCompleted));
        one.Open();
        Assert.Equal(40, Player.GetCurrentLevel());
    }

    private JObject ReadServerData(string id, string call) => JObject.Parse(machines.Answer("core/" + call, $$"""{"id":"{{id}}"}"""));
}
