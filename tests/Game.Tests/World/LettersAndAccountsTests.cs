/// <summary>Letters, gifts, accounts and deletion, also when the server doesn't answer.</summary>
public sealed class LettersAndAccountsTests : WorldTestBase
{
    /// <summary>
    /// Holds the ID, the level and one item of the wallet together, so a switch that took over only
    /// a part of the other account shows as a difference. It is read anew at each use, also after a
    /// restart.
    /// </summary>
    private static (string?, int, int) CurrentAccount =>
        (Player.UniqueID, Player.GetCurrentLevel(), Wallet.Get(Consumable.BoosterRocket));
    private static MessagePlayerData Inbox => Player.MessagePlayerSave;

    /// <summary>
    /// Two dollar signs leave single braces as JSON, and only double braces insert a value: the ID
    /// "x" gives {"id":"x"}.
    /// </summary>
    private static string RequestBody => $$"""{"id":"{{Player.UniqueID}}"}""";

    /// <summary>
    /// Replaces the whole rule for faults, so only the call named last fails and the other paths
    /// get through. The end of the path is compared, which lets tests leave out "core/". To let
    /// that call succeed again, they assign FaultFor themselves.
    /// </summary>
    private void BreakCall(string call, Fault fault = Fault.ServerError) =>
        World.Line.FaultFor = path => path.EndsWith(call) ? fault : Fault.None;

    /// <summary>
    /// The host has to run before the search, so that the popup is in the tree by then. If it
    /// isn't, the result is null, and a test that uses it fails there.
    /// </summary>
    private T OpenPopup<T>(PopupType type) where T : PopupBase
    {
        PopupManager.Instance.ShowPopupNow(type);
        Host.Run(2);
        return App.Root.Find<T>()!;
    }

    /// <summary>
    /// Runs on after the tap, so that replies and following popups are there for the next line.
    /// Tests that must act or look sooner call Host.Tap directly.
    /// </summary>
    private void Tap(string button)
    {
        Host.Tap(App.Root.Find<Button>(button)!);
        Host.Run(2);
    }

    [Fact]
    public void A_letter_pays_once_and_survives_server_failures()
    {
        StartOnMap(level: 51);
        Assert.Equal(["welcome", "islands"], Inbox.GetActiveMessages.Select(letter => letter.MessageId));
        foreach (var fault in (Fault[])[Fault.ServerError, Fault.Garbled])
        {
            // A failed or garbled reply must not pass for an empty mailbox, so both letters have
            // to outlast each of them.
            BreakCall("getInGameMessages", fault);
            SendRequest(Web.GetInGameMessages());
            Assert.Equal(2, Inbox.GetActiveMessages.Count());
        }
        // From here on the server answers the deletion of a letter with an error. The claim must
        // count all the same, and the letter must not return with the restart.
        BreakCall("deletePlayerMessage");
        int coins = Coins;
        var letter = Inbox.GetActiveMessages.Last();
        Inbox.ClaimMessageReward(letter);
        // The second claim of the same letter must add nothing: the check below expects 300 more
        // coins, not 600.
        Inbox.ClaimMessageReward(letter);
        Host.Run(1);
        Restart();
        Assert.Equal((coins + 300, "welcome"), (Coins, Inbox.GetActiveMessages.Single().MessageId));
    }

    [Fact]
    public void The_game_does_not_stay_offline_if_only_the_letters_fail()
    {
        // Has to come before StartOnMap, so that the requests made during the start already meet
        // the fault.
        BreakCall("getInGameMessages");
        StartOnMap(level: 51);
        Host.Run(1);
        Assert.False(Web.lockWebRequest);
    }

    /// <summary>The game was started during an outage, so it couldn't load them at the start.</summary>
    [Fact]
    public void Letters_and_support_gifts_come_as_soon_as_the_server_answers_again()
    {
        World.StoreSupportChange(Player.UniqueID!, "rewards", """[{"type":"Coin","amount":70}]""");
        World.Line.FaultFor = _ => Fault.NoConnection;
        StartOnMap(level: 51);
        Assert.Empty(Inbox.GetActiveMessages);
        // Taken while no call gets through, so the gift's 70 coins can't be in it yet.
        int coins = Coins;
        World.Line.FaultFor = _ => Fault.None;
        for (int visit = 0; visit < 2; visit++)  // the first one finds out that the server answers
        {
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
            Host.Run(3);
            CloseMapPopups();
        }
        Assert.Equal(["welcome", "islands"], Inbox.GetActiveMessages.Select(letter => letter.MessageId));
        Assert.Equal(coins + 70, Coins);
    }

    [Fact]
    public void Unread_letters_change_to_the_newly_chosen_language()
    {
        StartOnMap(level: 51);
        Host.Tap(OpenPopup<LanguagePopup>(PopupType.Language).All<Label>().Single(name => name.Text == "Deutsch"));
        Host.Run(2);
        // No restart lies between the choice and this check, so the running game itself has to
        // bring the letters in German.
        Assert.Equal("Ein Zettel von Zimo", Inbox.GetActiveMessages.First().Title);
    }

    [Fact]
    public void Only_opened_letters_count_as_read()
    {
        StartOnMap(level: 51);
        // With isWhole these letters take the place of the two from the server. Otherwise the
        // mailbox would show 11 rows, not 9.
        Inbox.ReloadMessages([.. Enumerable.Range(1, 9).Select(i => new MessageData { MessageId = $"{i}" })],
            isWhole: true);
        var mailbox = OpenPopup<InGameMessagesPopup>(PopupType.InGameMessages);
        var rows = mailbox.Find<Scroll>()!.All<ZimoButton>().ToArray();
        Assert.Equal(9, rows.Length);
        Host.Tap(rows[0]);
        Host.Run(2);
        mailbox.Close();
        // Opening one letter moves it to the archive, which leaves 9 - 1 = 8, all unread. In the
        // archive it is found by MsgId, not by MessageId.
        Assert.Equal((8, false), (Inbox.ActiveMessages.Count, Inbox.ActiveMessages.Exists(letter => letter.HasRead)));
        Assert.True(Inbox.ArchivedMessages.Single(letter => letter.MsgId == "1").HasRead);
    }

    /// <summary>The energy arrives long before the last coins do.</summary>
    [Fact]
    public void The_coin_counter_rises_as_the_coins_of_a_letter_land()
    {
        StartOnMap(level: 51);
        Inbox.ReloadMessages([new MessageData { MessageId = "1", Rewards = [new(Consumable.Coin, 500),
            new(Consumable.Energy, 5)] }], isWhole: true);
        Host.Tap(OpenPopup<InGameMessagesPopup>(PopupType.InGameMessages).Find<Scroll>()!.Find<ZimoButton>()!);
        Host.Run(2);
        var counter = App.Root.Find<CoinsUiIndicator>()!.Find<Label>()!;
        // The counter may group its digits, as in 1,500, which int.Parse refuses without
        // AllowThousands.
        int ReadShownCoins() => int.Parse(counter.Text, System.Globalization.NumberStyles.AllowThousands);
        int shownBefore = ReadShownCoins(), lastShown = shownBefore, biggestStep = 0;
        // Opening the letter has already put the 500 coins into the wallet, while the counter
        // still has to show the amount before them.
        Assert.Equal(Coins - 500, shownBefore);
        Host.Tap(App.Root.Find<Button>("accept")!);
        // The condition also measures: each time it is asked, it notes how far the counter has
        // risen since the last look. The run ends when the popups have closed.
        Host.RunUntil(() =>
        {
            biggestStep = Math.Max(biggestStep, ReadShownCoins() - lastShown);
            lastShown = ReadShownCoins();
            return !PopupManager.Instance.IsAnyPopupOpened();
        });
        // The counter has to reach the wallet's amount in steps of at most 50, so the 500 coins
        // take at least ten. If it jumped at once, the biggest step would be 500.
        Assert.Equal((Coins, 50), (lastShown, biggestStep));
    }

    [Fact]
    public void A_letter_with_more_coins_than_fit_into_the_wallet_can_be_read()
    {
        StartOnMap(level: 51);
        // An unchecked int sum of these two gifts would be -2. The icon and the wallet have to
        // stop at int.MaxValue instead.
        Reward[] gifts = [new(Consumable.Coin, int.MaxValue), new(Consumable.Coin, int.MaxValue)];
        Inbox.ReloadMessages([new MessageData { MessageId = "1", Rewards = [.. gifts] }], isWhole: true);
        Host.Tap(OpenPopup<InGameMessagesPopup>(PopupType.InGameMessages).Find<Scroll>()!.Find<ZimoButton>()!);
        Host.Run(2);
        Assert.Equal(int.MaxValue, App.Root.Find<InGameMessage>()!.Find<RewardIcon>()!.ammount);
        Tap("accept");
        Host.Run(4);
        // The only letter is read now, so the mailbox has to be gone too.
        Assert.Equal((int.MaxValue, null), (Coins, App.Root.Find<InGameMessagesPopup>()));
    }

    /// <summary>The server repeats a change until it has heard that it was made.</summary>
    [Fact]
    public void A_support_gift_is_given_once_even_if_its_confirmation_is_lost()
    {
        StartOnMap(level: 51);
        int coins = Coins;
        BreakCall("supportToolChangeDone");
        World.StoreSupportChange(Player.UniqueID!, "rewards", """[{"type":"Coin","amount":70}]""");
        // a change that can't be read stays on the server
        World.StoreSupportChange(Player.UniqueID!, "forceSetHotStreak", "three");
        for (int restart = 0; restart < 2; restart++)
        {
            Restart();
            // Closes whatever pops up on the map until it is the player's turn, and gives up after
            // 20 rounds.
            for (int i = 0; i < 20 && Game.mapState != SelectLevelState.Player; i++)
            {
                PopupManager.Instance.CloseAllPopups();
                Host.Run(1);
            }
            // Checked after each restart, because a gift paid again would make it 140 coins.
            Assert.Equal(coins + 70, Coins);
        }
        // A later change must still take effect, although an unreadable one and a paid one came
        // before it.
        World.StoreSupportChange(Player.UniqueID!, "forceSetProgress", "80");
        Restart();
        Host.Run(10);
        Assert.Equal((80, coins + 70), (Player.GetCurrentLevel(), Coins));
        // Asks the server itself, whose list must no longer hold the gift.
        Assert.DoesNotContain("rewards", World.HandleRequest("core/getSupportToolChanges", RequestBody));
    }

    /// <summary>At the start two replies tell of the gift. One is still on its way when the gift is paid.</summary>
    [Fact]
    public void A_support_gift_is_given_once_even_if_a_slow_reply_tells_of_it_again()
    {
        StartOnMap(level: 51);
        int coins = Coins;
        QuitAndRestart();
        // The server is opened by hand ahead of StartOnMap, so that the gift is stored and the
        // replies are prepared before the game goes to the map.
        World = LocalServer.Open();
        World.StoreSupportChange(Player.UniqueID!, "rewards", """[{"type":"Coin","amount":70}]""");
        // Kept as text, so that it can be sent again after the gift has been paid.
        string gift = World.HandleRequest("core/getSupportToolChanges", RequestBody)!;
        // Joins two JSON objects by cutting the closing brace of the first and the opening one of
        // the second: {"x":[1]} and {"y":2} become {"x":[1],"y":2}.
        World.Line.ForgeReply = (path, reply) => path switch
        {
            "core/getLoadLastUpdates" => gift.TrimEnd('}') + "," + reply[1..],
            "core/getSupportToolChanges" => gift,
            _ => reply,
        };
        // The delay is set anew for each call, so only this reply takes 6 and the one with the
        // same gift overtakes it. The run of 8 below is long enough for the late one to arrive.
        World.Line.Asked += path => World.Line.ReplyDelay = path == "core/getSupportToolChanges" ? 6 : 0;
        StartOnMap();
        CloseMapPopups();
        Host.Run(8);
        // Another visit to the map gives a gift that was noted twice the chance to be paid, which
        // would show as 140 coins.
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        CloseMapPopups();
        Host.Run(1);
        Assert.Equal(coins + 70, Coins);
    }

    [Fact]
    public void A_data_deletion_counts_only_once_the_server_confirms_and_can_be_cancelled()
    {
        StartOnMap(level: 51);
        BreakCall("requestDataDeletion");
        OpenPopup<RequestDataDeletionPopup>(PopupType.RequestDataDeletion);
        Tap("send");
        // The server refused, so nothing may count as requested, and the popup has to stay open
        // for the second "send".
        Assert.Equal(0, Player.DeleteFlag);
        World.Line.FaultFor = _ => Fault.None;
        Tap("send");
        Assert.Equal((1, new DateTime(2026, 3, 5, 8, 0, 0)), (Player.DeleteFlag, Player.TimeUntilDeleted));
        BreakCall("requestDataDeletion");
        Tap("cancel");
        Assert.Equal(1, Player.DeleteFlag);
        foreach (var leave in (Action[])[() => Tap("leave"), () => Host.Press(Key.Escape)])
        {
            // Reset in each round, so that the button and the Escape key each have to set it
            // themselves.
            App.WantsToQuit = false;
            leave();  // this leaves the game, not only the popup
            Assert.NotNull(App.Root.Find<DataDeletionRequestedPopup>());
            Assert.Equal((true, 1), (App.WantsToQuit, Player.DeleteFlag));
        }
        World.Line.FaultFor = _ => Fault.None;
        // Cancelling without a network leads to "retry", which brings "cancel" back once the
        // device is online.
        Device.Instance.IsOnline = () => false;
        Tap("cancel");
        Device.Instance.IsOnline = () => true;
        Tap("retry");
        Tap("cancel");
        // Days later the server is asked again, because a cancellation known only to the game
        // would not save the progress there.
        Now = Now.AddDays(3);
        SendRequest(Web.CheckDataDeletion());
        Assert.Equal(0, Player.DeleteFlag);
        Assert.Contains("progress", World.HandleRequest("core/getLoadLastUpdates", RequestBody));
        Player.DeleteFlag = 2;  // the deletion is done, and can't be taken back any more
        SendRequest(Web.RequestDataDeletion(0));
        Assert.Equal(2, Player.DeleteFlag);
    }

    [Fact]
    public void Account_sync_needs_a_network_and_data_deletion_offers_a_retry()
    {
        StartOnMap(level: 51);
        Player.TimeUntilDeleted = Now.AddDays(1);
        Device.Instance.IsOnline = () => false;
        PopupManager.Instance.ShowPopupNow(PopupType.AccountSync);
        Host.Run(3);
        Assert.Equal(PopupType.Info, PopupManager.Instance.GetCurrentPopupType());
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        foreach (var (popup, button) in ((PopupType, string)[])
            [(PopupType.DataDeletionRequested, "cancel"), (PopupType.RequestDataDeletion, "send")])
        {
            // The round before ended online, so the network has to go away again for each popup.
            Device.Instance.IsOnline = () => false;
            PopupManager.Instance.ShowPopupNow(popup);
            Host.Run(2);
            // A retry while still offline must not bring the real button, but offer "retry" once
            // more, which the next tap needs.
            Tap("retry");
            Assert.Null(App.Root.Find<Button>(button));
            Device.Instance.IsOnline = () => true;
            Tap("retry");
            Assert.NotNull(App.Root.Find<Button>(button));
            PopupManager.Instance.CloseAllPopups();
            Host.Run(1);
        }
    }

    [Fact]
    public void Choosing_the_other_account_switches_to_it_completely()
    {
        StartOnMap(level: 51);
        string ownAccount = Player.UniqueID!;
        World.OtherAccounts = _ => ["another"];
        // The stash is JSON inside a JSON string, hence the escaped quotes, and its numbers are
        // strings too.
        World.HandleRequest("core/savePlayerStash", """{"id":"another","stash":"{\"BoosterRocket\":\"42\"}"}""");
        World.HandleRequest("core/savePlayerProgress", """{"id":"another","levels":"{\"currentLevel\":\"128\"}"}""");
        BreakCall("syncSignInAccounts");
        var popup = OpenPopup<AccountSyncPopup>(PopupType.AccountSync);
        // Kept as a point, because the second click has to hit the same place even if another
        // button is there by then.
        var buttonCenter = App.Root.Find<Button>("sign_in")!.Center;
        Host.Click(buttonCenter);
        Assert.True(Host.RunUntil(() => App.Root.Find<Button>("ok") != null));
        Host.Click(buttonCenter);  // a double click must not answer a text that nobody has read yet
        Host.Run(2);
        Assert.Equal((true, AccountSyncPhase.Info, null), (popup.IsInTree, popup.Phase, Player.PlatformID));
        Tap("ok");

        World.Line.FaultFor = _ => Fault.None;  // another try notices by itself that the server answers again
        OpenPopup<AccountSyncPopup>(PopupType.AccountSync);
        Tap("sign_in");
        Tap("right");
        // Set only now, so that signing in and choosing succeed and just the final switch fails.
        // The player must then still have the old account, without a PlatformID.
        BreakCall("updatePlayersMapUniqueIDs");
        Tap("confirm");
        Assert.Equal((ownAccount, null), (Player.UniqueID, Player.PlatformID));
        World.Line.FaultFor = _ => Fault.None;
        Tap("confirm");
        World.Line.ReplyDelay = .5f;
        // these rockets are on their way to the server while the account changes
        Wallet.Increase(Consumable.BoosterRocket, 3, "test", "test");
        // Tapped without the run that Tap adds, right after the purchase of rockets is under way.
        Host.Tap(App.Root.Find<Button>("ok")!);
        Host.Run(20);
        // The rockets belong to the old account: 42 must not become 45.
        Assert.Equal(("another", 128, 42), CurrentAccount);
        Restart();
        Assert.Equal(("another", 128, 42), CurrentAccount);
    }

    /// <summary>
    /// Each row lists the taps that lead up to its silent call. The second call is reached only
    /// after the other account has been chosen and confirmed.
    /// </summary>
    [Theory]
    [InlineData("syncSignInAccounts", new[] { "sign_in" })]
    [InlineData("updatePlayersMapUniqueIDs", new[] { "sign_in", "right", "confirm" })]
    public void The_map_offers_to_sign_in_again_if_the_server_was_silent(string silentCall, string[] buttons)
    {
        StartOnFreeMap(51);
        World.OtherAccounts = _ => ["another"];
        BreakCall(silentCall, Fault.NoConnection);
        OpenPopup<AccountSyncPopup>(PopupType.AccountSync);
        foreach (string button in buttons) Tap(button);
        Tap("close");
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        WaitForPopup<AccountSyncPopup>();
    }

    [Fact]
    public void The_sign_in_reward_is_counted_up_from_the_previous_coins()
    {
        StartOnFreeMap(51);
        int before = Coins;
        OpenPopup<AccountSyncPopup>(PopupType.AccountSync);
        Tap("sign_in");
        Host.Tap(App.Root.Find<Button>("ok")!);
        // Stops as soon as the popup is there, before the counter starts to rise. The wallet
        // already holds the 200 coins, while the label must still show the old amount.
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() != null));
        Assert.Equal(($"{before}", before + 200), (App.Root.Find<CoinsUiIndicator>()!.Find<Label>()!.Text, Coins));
    }

    [Fact]
    public void Signing_in_pays_once_and_refused_accounts_lead_to_the_chosen_one()
    {
        // These helpers talk to the server directly, so several accounts can take part without a
        // game for each.
        string RequestAccounts(string platform, string own) =>
            World.HandleRequest("core/syncSignInAccounts", $$"""{"platform":"{{platform}}","unique":"{{own}}"}""")!;
        void ChooseAccount(string keep, string remove) =>
            World.HandleRequest("core/updatePlayersMapUniqueIDs", $$"""{"unique":"{{keep}}","remove":"{{remove}}"}""");
        string RequestAccountIds(string id) =>
            World.HandleRequest("core/getUniqueID", $$"""{"AND":"{{id}}'s","GUID":"{{id}}"}""")!;

        Assert.Contains("\"a\"", RequestAccounts("one", "a"));
        Assert.Contains("\"a\"", RequestAccounts("one", "a"));  // asked again, as if the first answer had been lost
        Assert.Equal("{}", RequestAccounts("another", "a"));
        World.OtherAccounts = _ => ["a", "b"];
        // values that can't be read
        World.HandleRequest("core/savePlayerStash", """{"id":"b","stash":"{\"Coin\":\"many\"}"}""");
        World.HandleRequest("core/savePlayerProgress", """{"id":"b","levels":"many"}""");
        Assert.Contains("\"b\"", RequestAccounts("one", "c"));
        // The choices form a chain, a to b and b to c. Both old IDs have to lead to its end, so
        // "a" must not stop at "b".
        ChooseAccount("b", "a");
        ChooseAccount("c", "b");
        Assert.Equal(["[\"c\"]", "[\"c\"]"], [RequestAccountIds("a"), RequestAccountIds("b")]);
        // OtherAccounts still names "b", but an account that was given up must not be offered
        // again.
        Assert.DoesNotContain("\"b\"", RequestAccounts("one", "c"));
    }

    [Fact]
    public void A_deleted_player_disappears_from_the_leaderboards()
    {
        string RequestBoard(string id, string board) => World.HandleRequest("core/getLeaderboards", $$"""
            {"leaderboardId":"{{board}}","eventType":"RaceEvent","eventVersion":"1","category":"1","categoryOrder":"1",
            "uniqueId":"{{id}}","maxPlayers":"5","endTime":"{{Now.AddDays(1):o}}","player":"{\"name\":\"I am {{id}}\"}"}
            """)!;
        // Without an ID the server picks the board, and its reply tells which one, so that ben can
        // join ada there.
        string board = (string)Newtonsoft.Json.Linq.JObject.Parse(RequestBoard("ada", ""))["leaderboardId"]!;
        Assert.Contains("I am ada", RequestBoard("ben", board));
        World.HandleRequest("core/deleteAllProgress", """{"id":"ada"}""");
        RequestBoard("ada", board);  // the deleted player's game may still ask for the board
        Assert.DoesNotContain("I am ada", RequestBoard("ben", board));
    }

    private sealed class LostScene : SceneBase { }

    [Fact]
    public void A_scene_that_fails_to_load_offers_a_button_that_reports_the_error()
    {
        // Puts an empty scene in the place of the map, so the change to LevelSelect can't finish
        // as usual.
        NodeFactory.Instance.Add("SceneSelectLevel", () => new LostScene());
        var scenes = ZimoSceneManager.Instance;
        scenes.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Host.Run(4.5f);
        var fader = App.Root.Find<ScreenTransitionFader>()!;
        // The button is still hidden after 4.5 and has to be there after 5.5, so a load that is
        // merely slow doesn't show it at once.
        Assert.False(fader.Find<BigButton>()!.IsVisible);
        Host.Run(1);
        Host.Tap(fader.Find<BigButton>()!);
        Host.Run(2);
        Assert.Contains(Log.RecentLines, line => line.Contains("A player reports an error"));
        // After the report nothing may hold the player up: the change is over, the fader has ended
        // and input is free again.
        Assert.False(scenes.SceneChangeInProgress);
        Assert.True(fader.Ended);
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Ui));
    }
}
