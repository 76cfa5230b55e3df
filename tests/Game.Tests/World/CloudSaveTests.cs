/*
 * Plays through saving, losing and restoring the player's data between the game and a local
 * server. A test usually starts on the map, earns coins, disturbs something and restarts, then
 * compares Coins on the device with ServerCoins. World.Line stands between the two: FaultFor
 * chooses a fault for each path, ReplyDelay holds answers back and Asked reports each request.
 * StoppedDisk does the same for the disk. Restart, KillAndRestart and QuitAndRestart differ in how
 * the game ends, which decides what can still be written.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

/// <summary>The copy of the player's data on the server, with everything that can go wrong on the way.</summary>
public sealed class CloudSaveTests : WorldTestBase
{
    /// <summary>
    /// Asks the server itself what it holds, so the result doesn't depend on what the game believes
    /// to have sent.
    /// </summary>
    private JObject ReadServerData(string call) => JObject.Parse(World.HandleRequest("core/" + call, RequestBody())!);
    private int ServerCoins => (int)ReadServerData("loadPlayerStash")["Coin"]!;

    private static string RequestBody(params (string Key, object Value)[] extraFields)
    {
        var request = new JObject { ["id"] = Player.UniqueID };
        // Each extra value becomes JSON text inside the request. A stash with 20 coins is sent as
        // the text {"Coin":"20"}, not as a nested object.
        foreach (var (key, value) in extraFields) request[key] = JsonConvert.SerializeObject(value);
        return request.ToString();
    }

    /// <summary>Stores coins on the server, as another device with the same account does.</summary>
    private void SaveFromAnotherDevice(int coins) =>
        World.HandleRequest("core/savePlayerStash", RequestBody(("stash", new { Coin = $"{coins}" })));

    private void Earn(int coins)
    {
        Wallet.Increase(Consumable.Coin, coins, "test", "test");
        // This short run lets the change be saved and sent. One test looks at the request directly
        // after this method.
        Host.Run(.1f);
    }

    private void GoToMap()
    {
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(2);
        // Popups and tutorials can appear at any time on the way to the map, so they are removed
        // again at each check until the player may choose a level.
        Assert.True(Host.RunUntil(() =>
        {
            PopupManager.Instance.CloseAllPopups();
            if (App.Root.Find<ScreenTutorial>() is { } tutorial) Host.Tap(tutorial);
            return Game.mapState == SelectLevelState.Player;
        }));
        // The map being ready doesn't mean that the exchange with the server is over. The callers
        // compare both sides next.
        Host.Run(12);
    }

    [Fact]
    public void A_lost_save_is_restored_from_the_server_and_written_again()
    {
        StartOnMap(level: 61);
        Earn(300);
        int coins = Coins;
        Player.CosmeticsSave.SaveOnline();
        string name = Player.PlayerName = "Zimo";
        SendRequest(Web.SavePlayerSettings("playerName"));
        Web.Upload(Player.Levels, Player.Chapters, Player.Tutorials);
        Host.Run(1);
        Assert.NotNull(ReadServerData("loadPlayerStats")["cosmeticsSave"]);
        App.Quit();
        // The game must have quit before, or it could write the files again. Only the preferences
        // are deleted; the server keeps its data in the folder "world".
        foreach (string file in Directory.GetFiles(App.DataFolder, "preferences*")) File.Delete(file);
        QuitAndRestart();
        World = LocalServer.Open();
        // After the loss nothing may be written at first, so that the empty state doesn't take the
        // place of the real data.
        Assert.True(SaveSystem.WritesDisabled);
        StartOnMap();
        // A start with level: 61 gives 60 as the current level, here and in the other tests.
        Assert.Equal((60, coins, name), (Player.GetCurrentLevel(), Coins, Player.PlayerName));
        // The second start shows that the restored data lasts and isn't only in memory.
        Restart();
        Assert.Equal((60, coins, name), (Player.GetCurrentLevel(), Coins, Player.PlayerName));
    }

    [Theory, InlineData(nameof(CurrenciesSave)), InlineData(nameof(CosmeticsSave)), InlineData(nameof(MyPlayerSave))]
    public void A_single_lost_record_is_restored_from_the_server(string record)
    {
        StartOnMap(level: 61);
        Earn(300);
        Player.PlayerName = "Zimo";
        SendRequest(Web.SavePlayerSettings("playerName"));
        Player.CosmeticsSave.AddAvatars([AvatarConfig.All[^1]], 0, "test", "test");
        Player.CosmeticsSave.SaveOnline();
        Host.Run(1);
        var owned = ListOwned();
        // A single brace isn't valid JSON, so this one record can't be read while the others stay
        // intact.
        Preferences.Current.Set(record, "{");
        Preferences.Current.Commit();
        // The game is killed because an orderly end could save the good record over the broken
        // one.
        KillAndRestart();
        StartOnMap();
        Assert.Equal(owned, ListOwned());

        static (int, string?, int) ListOwned() =>
            (Coins, Player.PlayerName, Player.CosmeticsSave.avatarSave.Count);
    }

    /// <summary>Each call causes several writes, so a slow disk would fall further and further behind.</summary>
    [Fact]
    public void A_slow_disk_catches_up_before_more_is_sent()
    {
        StartOnMap(level: 61);
        int calls = 0;
        using (new StoppedDisk())
        {
            Earn(1);
            Assert.True(SpinWait.SpinUntil(() => Preferences.Current.IsBehind, TimeSpan.FromSeconds(10)));
            // Counting starts only when the disk is behind, so the request of the first coin can't
            // be counted.
            World.Line.Asked += _ => calls++;
            for (int i = 0; i < 10; i++) Earn(1);
        }
        Assert.Equal(0, calls);
        Preferences.Current.Commit();
        // With the disk up to date again, one second must be enough to send all that was held
        // back.
        Host.Run(1);
        Assert.Equal(Coins, ServerCoins);
    }

    /// <summary>Another device needs the data, and the disk may not catch up before the player stops playing.</summary>
    [Fact]
    public void A_server_on_the_network_receives_changes_while_a_slow_disk_is_behind()
    {
        StartOnMap(level: 61);
        ExternalServices.Instance.Line = null;  // the open connection now counts as one over the network
        bool isSent = false;
        World.Line.Asked += path =>
        {
            if (!path.StartsWith("core/save")) return;
            isSent = true;
            throw new HttpRequestException();  // the server can't run on this thread
        };
        using (new StoppedDisk())
        {
            // Gives the stopped disk something to write, so that it falls behind.
            Preferences.Current.Set("level", 1);
            Preferences.Current.CommitSoon();
            Assert.True(SpinWait.SpinUntil(() => Preferences.Current.IsBehind, TimeSpan.FromSeconds(10)));
            Earn(1);
            Host.Run(30);
            // Even after 30 seconds nothing is sent while the disk stands still, and this wait
            // must not be taken for a failure of the server, which would lock the requests.
            Assert.Equal((false, false), (isSent, Web.lockWebRequest));  // it is the disk that is slow, not the server
        }
        // The disk works again here, but no frame runs. The request must therefore go out without
        // the game loop, on another thread, so the test polls for it.
        Assert.True(SpinWait.SpinUntil(() => isSent, TimeSpan.FromSeconds(10)));
    }

    [Fact]
    public void A_server_without_data_of_the_player_receives_everything()
    {
        StartOnMap(level: 61);
        Earn(300);
        App.Quit();
        // This folder is all that the server knows. The files of the device lie beside it and
        // stay.
        Directory.Delete(Path.Combine(App.DataFolder, "world"), recursive: true);
        QuitAndRestart();
        StartOnMap();
        // The levels are stored as JSON text inside the answer, so they are parsed a second time.
        Assert.Equal(60, (int)JObject.Parse((string)ReadServerData("loadPlayerProgress")["levels"]!)["currentLevel"]!);
        Assert.Equal(Coins, ServerCoins);
        Assert.NotNull(ReadServerData("loadPlayerSettings")["installTimestamp"]);
    }

    [Fact]
    public void AB_test_groups_are_sent_as_texts_and_locked_features_load_empty()
    {
        StartOnMap(level: 61);
        Player.UserAbTestGroup = new() { ["a"] = 1 };
        // The group is the number 1 in the game but the text "1" on the server. Loading turns such
        // a text back into a number.
        Assert.Equal("""{"a":"1"}""", Player.Settings.GetDatabaseValue("userAbTestGroup"));
        Player.Settings.LoadFromDatabase(new() { ["userAbTestGroup"] = """{"a":"2"}""" });
        Assert.Equal(2, Player.UserAbTestGroup!["a"]);

        Player.SetLevelAndChapter(3, false);
        Assert.True(Player.DailyQuests.HasAnyContent);
        // Reading an empty record replaces the quests. At level 3 they aren't filled again.
        Buckets.Stats.Read([]);
        Assert.False(Player.DailyQuests.HasAnyContent);
    }

    [Theory, InlineData(Fault.None, true), InlineData(Fault.ServerError, false), InlineData(Fault.NoConnection, false)]
    public void Revenue_of_the_first_ad_counts_as_synced_only_if_the_server_took_it(Fault fault, bool isSynced)
    {
        // Only this one call fails, so the result can't come from a fault elsewhere.
        World.Line.FaultFor = path => path == "core/savePlayerSettings" ? fault : Fault.None;
        Player.RegisterRewardedAdLoaded(.004, "test");
        Host.Run(1);
        Assert.Equal(isSynced, Player.Settings.firstRewardedEcpmSynced);
    }

    [Fact]
    public void Empty_texts_from_the_server_remove_no_cosmetics_tutorials_or_levels()
    {
        StartOnMap(level: 61);
        Player.CosmeticsSave.AddAvatars([AvatarConfig.All[^1]], 0, "test", "test");
        var ownedBefore = CountOwned();
        // Merges an empty text for each item of both buckets. Such a text must count as no data
        // and not as an empty collection.
        foreach (var bucket in new[] { Buckets.Progress, Buckets.Stats })
            bucket.Merge(bucket.Items().ToDictionary(item => item, _ => ""));
        Assert.Equal(ownedBefore, CountOwned());

        static (int, int, int, int, int) CountOwned() => (Player.CosmeticsSave.avatarSave.Count,
            Player.Tutorials.completedTutorialsIds.Count, Player.GetCurrentLevel(), Player.Chapters.Chapters.Count,
            Player.Chapters.GetCurrentChapterNumber());
    }

    /// <summary>The copy that the server received last holds. Coins aren't added up.</summary>
    [Fact]
    public void The_save_of_another_device_is_taken_over_at_the_next_start()
    {
        StartOnMap(level: 61);
        Earn(100);
        SaveFromAnotherDevice(20);
        Restart();
        // The other device wrote last, so its 20 coins hold and not 120. The 5 coins earned next
        // are added to these 20.
        Assert.Equal(20, Coins);
        Earn(5);
        Restart();
        Assert.Equal((25, 25), (Coins, ServerCoins));
    }

    /// <summary>
    /// After an outage the device doesn't know when the server was last written. It knows only what it has sent.
    /// </summary>
    [Fact]
    public void Coins_and_a_first_ticket_earned_during_an_outage_are_kept()
    {
        StartOnMap(level: 61);
        Earn(100);
        // Puts the device into the state in which it doesn't know the time of the last write.
        Buckets.Stash.Timestamp = 0;
        World.Line.FaultFor = path => path == "core/savePlayerStash" ? Fault.NoConnection : Fault.None;
        // The server has never heard of tickets for this player, so its copy has no entry that
        // could be compared.
        Wallet.Increase(Consumable.Ticket, 1, "test", "test");
        Earn(50);
        int coins = Coins;
        Restart();
        Assert.Equal((coins, 1, coins), (Coins, Wallet.Get(Consumable.Ticket), ServerCoins));
    }

    /// <summary>
    /// The disk must hold a note of everything that is sent. Without it, a device that is killed in the next moment
    /// would take its own copy for that of another one. Later gains would be lost.
    /// </summary>
    [Fact]
    public void Changes_are_on_disk_before_they_are_sent_to_the_server()
    {
        StartOnMap(level: 61);
        bool? isOnDisk = null;
        // Notes at the moment of the request whether anything is still unsaved. Other paths leave
        // the value as it is. If the save is never sent, it stays null and the test fails too.
        World.Line.Asked += path => isOnDisk = path == "core/savePlayerStash" ? !SaveSystem.HasUnsaved : isOnDisk;
        Earn(5);
        Assert.True(isOnDisk);
    }

    /// <summary>The game is updated between something that it has sent and the answer.</summary>
    [Fact]
    public void Sync_marks_of_an_earlier_version_are_still_understood()
    {
        var marks = JsonConvert.DeserializeObject<BucketMarks>("""{"Held":{"Coin":"100 130 120","Ticket":" 1"}}""")!;
        // Each of the three amounts in the mark counts as known, because any of them may be what
        // the server holds. 7 was never sent and must be refused.
        Assert.Equal([100, 130, 120], new[] { 100, 130, 120, 7 }.Where(coins => marks.Knows("Coin", $"{coins}")));
        // The last number is the shared amount. The space before the 1 does no harm, and a
        // currency without a mark gives 0.
        Assert.Equal([120, 1, 0], new[] { "Coin", "Ticket", "Energy" }.Select(marks.GetSharedAmount));
        Assert.True(marks.Knows(new Dictionary<string, string> { ["Coin"] = "100" }));
        var copy = new Dictionary<string, string> { ["Coin"] = "120", ["by_another"] = "1a2b" };
        marks.ResolveUnanswered(copy);  // a copy from another device, which was updated before this one
        Assert.Equal((true, 120), (marks.Knows("Coin", "120"), marks.GetSharedAmount("Coin")));
    }

    /// <summary>An earlier save may be on its way for longer. It must not reach the server last.</summary>
    [Fact]
    public void An_older_delayed_save_does_not_overwrite_a_newer_full_save()
    {
        StartOnMap(level: 61);
        // The first save takes half a second and the next ones no time, so without an order the
        // older amount would arrive last.
        World.Line.ReplyDelay = .5f;
        Earn(100);
        World.Line.ReplyDelay = 0;
        Earn(10);
        Web.Request(Web.ForceSaveFullPlayer());
        Host.Run(2);
        Assert.Equal(Coins, ServerCoins);
        // Now the save fails altogether. The 7 coins must survive the restart and reach the server
        // after it.
        World.Line.FaultFor = path => path == "core/savePlayerStash" ? Fault.NoConnection : Fault.None;
        Earn(7);
        int coins = Coins;
        Restart();
        Assert.Equal((coins, coins), (Coins, ServerCoins));
    }

    /// <summary>
    /// Whatever happens to a save on its way, the player plays on. Neither a new start nor the return of the network
    /// takes anything back.
    /// </summary>
    [Theory]
    [InlineData(Fault.NoConnection), InlineData(Fault.Silence), InlineData(Fault.Unheard)]
    [InlineData(Fault.ServerError), InlineData(Fault.Garbled)]
    public void A_failed_save_to_the_server_takes_no_coins_back(Fault fault)
    {
        StartOnMap(level: 61);
        Earn(100);
        // The configuration fails too, so the game can't learn from this call that the server is
        // back.
        World.Line.FaultFor = path => path.Contains("save") || path.Contains("getConfig") ? fault : Fault.None;
        Earn(10);
        Host.Run(11);
        // One more coin after the long wait, so that a change also follows the failed attempts.
        Earn(1);
        int coins = Coins;
        Restart();
        Assert.Equal((coins, coins), (Coins, ServerCoins));

        // The first half ended with a restart, after which saves arrived again, so the fault must
        // be set once more.
        World.Line.FaultFor = path => path.Contains("save") ? fault : Fault.None;
        Earn(10);
        Host.Run(11);
        Earn(1);
        World.Line.FaultFor = _ => Fault.None;
        GoToMap();
        // The network returns without a restart this time. The gains of 10 and 1 during the fault
        // must be there on both sides.
        Assert.Equal((coins + 11, coins + 11), (Coins, ServerCoins));
        Restart();
        Assert.Equal(coins + 11, Coins);
    }

    /// <summary>
    /// A new device, or one that has lost its files, has nothing. This nothing must never replace the account.
    /// </summary>
    [Theory]
    [InlineData("getUniqueID", Fault.Silence), InlineData("getLoadLastUpdates", Fault.ServerError)]
    [InlineData("getLoadLastUpdates", Fault.Garbled), InlineData("loadPlayerStash", Fault.Garbled)]
    [InlineData("loadPlayerStash", Fault.NoConnection)]
    public void An_empty_device_never_overwrites_the_account_after_a_failed_start(string call, Fault fault)
    {
        // Links the name of this device to the account, so that the device can find its player
        // again after it has lost all files.
        World.HandleRequest("core/getUniqueID", $$"""{"AND":"this device","GUID":"{{Player.UniqueID}}"}""");
        StartOnMap(level: 61);
        Earn(4000);
        Web.Upload(Player.Levels, Player.Chapters, Player.Tutorials);
        Host.Run(1);
        int coins = Coins;
        App.Quit();
        // the server's files lie elsewhere
        foreach (string file in Directory.GetFiles(App.DataFolder)) File.Delete(file);
        QuitAndRestart();
        World = LocalServer.Open();
        // Must be set before the game starts, as the wiped device no longer knows the name under
        // which the server has the account.
        Player.Settings.deviceID = "this device";
        World.Line.FaultFor = path => path.EndsWith(call) ? fault : Fault.None;
        Player.AcceptTC();
        ZimoweaveGame.Start(App);
        Host.Run(20);
        // Coins earned on the empty device. They must neither overwrite the account nor be added
        // to it, so the test expects the old amount without these 3.
        Earn(3);
        // The first visit to the map happens while the call still fails, the second after the
        // connection is back. Only then can the account be loaded.
        GoToMap();
        World.Line.FaultFor = _ => Fault.None;
        GoToMap();
        Assert.Equal((coins, 60), (Coins, Player.GetCurrentLevel()));
        Assert.Equal(coins, ServerCoins);
    }

    [Fact]
    public void Many_changes_on_a_slow_connection_all_reach_the_server_in_two_calls()
    {
        World.Line.ReplyDelay = .5f;
        int calls = 0;
        World.Line.Asked += path => calls += path == "core/savePlayerStash" ? 1 : 0;
        // 30 coins and 30 paint boosters in turn, all before the next frame, so they can share one
        // call.
        for (int i = 0; i < 60; i++) Wallet.Increase(i % 2 == 0 ? Consumable.Coin : Consumable.BoosterPaint, 1, "", "");
        Host.Run(.1f);
        // The first answer is still on its way after .1 of .5 seconds. This change has to wait and
        // causes the second call.
        Earn(7);
        Host.Run(2);
        Assert.Equal((Coins, 2), (ServerCoins, calls));
        Assert.Equal(30, (int)ReadServerData("loadPlayerStash")["BoosterPaint"]!);
    }

    [Fact]
    public void A_level_missing_in_one_record_is_restored_from_the_other()
    {
        StartOnMap(level: 41);
        Game.LastLevelCompleted = 40;
        // One record now says 35 and the other 40. The higher one must win, or the player would
        // lose five levels.
        Player.Levels.currentLevel = 35;
        Player.Levels.Save();
        // Several starts show that the repaired level stays and isn't raised or lowered again by
        // the next comparison.
        for (int start = 0; start < 3; start++)
        {
            Restart();
            Assert.Equal((40, 40), (Player.GetCurrentLevel(), Game.LastLevelCompleted));
            Assert.False(Player.Chapters.IsNotCorrect());
        }
    }
}
