/*
 * Plays the game against its server, mostly as a player would: a test starts on the map, opens a
 * popup, taps buttons by name, lets time run with Host.Run and then compares the player's save
 * with what the server answers. World.Line.Trouble decides which calls fail, and it stays in force
 * until it is replaced, so a test has to clear it before it can expect a success. Several tests
 * restart the game to prove that a result was kept and not merely shown. Others leave the
 * interface out and send JSON to the server directly through World.Answer.
 */
using Zimoweave.LocalServices;

/// <summary>Letters, gifts, accounts and deletion, also when the server doesn't answer.</summary>
public sealed class PeopleTests : WorldTest
{
    /// <summary>
    /// Compared as a whole, so that a mixture, such as the new account's id with the old account's
    /// rockets, fails.
    /// </summary>
    private static (string?, int, int) WhoPlays =>
        (Player.UniqueID, Player.GetCurrentLevel(), Wallet.Get(Consumable.BoosterRocket));
    private static MessagePlayerData Inbox => Player.MessagePlayerSave;

    /// <summary>
    /// Built anew at each use, so it follows the player's id when the account changes. In this kind
    /// of string single braces are JSON and double ones insert a value.
    /// </summary>
    private static string Me => $$"""{"id":"{{Player.UniqueID}}"}""";

    /// <summary>
    /// Replaces the whole rule: a second Break mends the call that the first one broke. Only the
    /// end of the path is compared, and calls that don't match go through.
    /// </summary>
    private void Break(string call, Fault fault = Fault.ServerError) =>
        World.Line.Trouble = path => path.EndsWith(call) ? fault : Fault.None;

    /// <summary>
    /// T has to be the class that the given type opens, because the popup is looked up by class
    /// afterwards. If they don't match, the result is null and the test fails at its first use.
    /// </summary>
    private T Popup<T>(PopupType type) where T : PopupBase
    {
        PopupManager.Instance.ShowPopupNow(type);
        Host.Run(2);
        return App.Root.Find<T>()!;
    }

    private void Tap(string button)
    {
        // The button is looked up at the moment of the tap, so it has to be there already. The run
        // afterwards lets its consequences happen before the test goes on.
        Host.Tap(App.Root.Find<Button>(button)!);
        Host.Run(2);
    }

    [Fact]
    public void A_letter_is_paid_once_and_no_failure_throws_it_away()
    {
        StartOnMap(level: 51);
        // The order matters below: the last letter, "islands", is claimed, and "welcome" has to
        // remain.
        Assert.Equal(["welcome", "islands"], Inbox.GetActiveMessages.Select(letter => letter.MessageId));
        foreach (var fault in (Fault[])[Fault.ServerError, Fault.Garbled])
        {
            Break("getInGameMessages", fault);
            Ask(Web.GetInGameMessages());
            Assert.Equal(2, Inbox.GetActiveMessages.Count());
        }
        // The server can't be told that the letter is gone. The second claim must pay nothing, so
        // 300 coins come and not 600, and the restart must not bring the letter back.
        Break("deletePlayerMessage");
        int coins = Coins;
        var letter = Inbox.GetActiveMessages.Last();
        Inbox.ClaimMessageReward(letter);
        Inbox.ClaimMessageReward(letter);
        Host.Run(1);
        Restart();
        Assert.Equal((coins + 300, "welcome"), (Coins, Inbox.GetActiveMessages.Single().MessageId));
    }

    [Fact]
    public void A_letter_that_waits_speaks_the_language_that_is_chosen()
    {
        StartOnMap(level: 51);
        // The letters are there before the language changes and the test doesn't ask for them
        // again, so the title has to follow the choice by itself.
        Host.Tap(Popup<LanguagePopup>(PopupType.Language).All<Label>().Single(name => name.Text == "Deutsch"));
        Host.Run(2);
        Assert.Equal("Ein Zettel von Zimo", Inbox.GetActiveMessages.First().Title);
    }

    [Fact]
    public void Every_letter_has_its_row_and_counts_as_read_only_when_it_was_opened()
    {
        StartOnMap(level: 51);
        // A whole list replaces what was there: nine rows are expected, without the letters the
        // player started with.
        Inbox.ReloadMessages([.. Enumerable.Range(1, 9).Select(i => new MessageData { MessageId = $"{i}" })],
            isWhole: true);
        var mailbox = Popup<InGameMessagesPopup>(PopupType.InGameMessages);
        var rows = mailbox.Find<Scroll>()!.All<ZimoButton>().ToArray();
        Assert.Equal(9, rows.Length);
        Host.Tap(rows[0]);
        Host.Run(2);
        mailbox.Close();
        // Opening letter 1 moves it to the archive. The other eight were only listed, and that
        // must not mark them as read.
        Assert.Equal((8, false), (Inbox.ActiveMessages.Count, Inbox.ActiveMessages.Exists(letter => letter.HasRead)));
        Assert.True(Inbox.ArchivedMessages.Single(letter => letter.MsgId == "1").HasRead);
    }

    /// <summary>The energy arrives long before the last coins do.</summary>
    [Fact]
    public void The_coins_of_a_letter_are_counted_as_they_land()
    {
        StartOnMap(level: 51);
        Inbox.ReloadMessages([new MessageData { MessageId = "1", Rewards = [new(Consumable.Coin, 500),
            new(Consumable.Energy, 5)] }], isWhole: true);
        Host.Tap(Popup<InGameMessagesPopup>(PopupType.InGameMessages).Find<Scroll>()!.Find<ZimoButton>()!);
        Host.Run(2);
        var counter = App.Root.Find<CoinsUiIndicator>()!.Find<Label>()!;
        // The label may group its digits, which a plain int.Parse would refuse.
        int Seen() => int.Parse(counter.Text, System.Globalization.NumberStyles.AllowThousands);
        int before = Seen(), last = before, most = 0;
        // The wallet holds the 500 coins as soon as the letter is open, while the counter still
        // shows the old sum until they are accepted.
        Assert.Equal(Coins - 500, before);
        Host.Tap(App.Root.Find<Button>("accept")!);
        Host.RunUntil(() =>
        {
            (most, last) = (Math.Max(most, Seen() - last), Seen());
            return !PopupManager.Instance.IsAnyPopupOpened();
        });
        // No step may exceed 50, so 500 coins need at least ten. A counter that jumped at once
        // would give 500, and a popup that closed with the energy would leave the last reading
        // below the wallet.
        Assert.Equal((Coins, 50), (last, most));
    }

    [Fact]
    public void A_letter_that_brings_more_than_a_wallet_holds_is_read_all_the_same()
    {
        StartOnMap(level: 51);
        // Added as plain ints these two would wrap round to -2. Both the icon in the letter and
        // the wallet have to stop at int.MaxValue instead.
        Reward[] gifts = [new(Consumable.Coin, int.MaxValue), new(Consumable.Coin, int.MaxValue)];
        Inbox.ReloadMessages([new MessageData { MessageId = "1", Rewards = [.. gifts] }], isWhole: true);
        Host.Tap(Popup<InGameMessagesPopup>(PopupType.InGameMessages).Find<Scroll>()!.Find<ZimoButton>()!);
        Host.Run(2);
        Assert.Equal(int.MaxValue, App.Root.Find<InGameMessage>()!.Find<RewardIcon>()!.ammount);
        Tap("accept");
        Host.Run(4);
        Assert.Equal((int.MaxValue, null), (Coins, App.Root.Find<InGameMessagesPopup>()));
    }

    /// <summary>The server repeats a change until it has heard that it was made.</summary>
    [Fact]
    public void A_gift_whose_confirmation_is_lost_is_given_once()
    {
        StartOnMap(level: 51);
        int coins = Coins;
        // The server never hears that the gift arrived and offers it again at the next start, so
        // the game itself has to know that it was given.
        Break("supportToolChangeDone");
        World.Change(Player.UniqueID!, "rewards", """[{"type":"Coin","amount":70}]""");
        // a change that can't be read stays on the server
        World.Change(Player.UniqueID!, "forceSetHotStreak", "three");
        for (int start = 0; start < 2; start++)
        {
            Restart();
            // Popups are closed in each round so that they can't keep the map from reaching its
            // resting state. After 20 rounds the loop gives up.
            for (int i = 0; i < 20 && Game.mapState != SelectLevelState.Player; i++)
            {
                PopupManager.Instance.CloseAllPopups();
                Host.Run(1);
            }
            Assert.Equal(coins + 70, Coins);
        }
        // A later change still gets through, although the unreadable one was sent before it, and
        // it must not bring the 70 coins a second time.
        World.Change(Player.UniqueID!, "forceSetProgress", "80");
        Restart();
        Host.Run(10);
        Assert.Equal((80, coins + 70), (Player.GetCurrentLevel(), Coins));
        Assert.DoesNotContain("rewards", World.Answer("core/getSupportToolChanges", Me));
    }

    [Fact]
    public void Data_is_deleted_only_after_the_server_has_agreed_and_not_after_it_has_taken_it_back()
    {
        StartOnMap(level: 51);
        Break("requestDataDeletion");
        Popup<RequestDataDeletionPopup>(PopupType.RequestDataDeletion);
        Tap("send");
        Assert.Equal(0, Player.DeleteFlag);
        World.Line.Trouble = _ => Fault.None;
        Tap("send");
        Assert.Equal((1, new DateTime(2026, 3, 5, 8, 0, 0)), (Player.DeleteFlag, Player.TimeUntilDeleted));
        // Taking the request back uses the same call as making it, so this failure has to leave
        // the flag at 1.
        Break("requestDataDeletion");
        Tap("cancel");
        Assert.Equal(1, Player.DeleteFlag);
        foreach (var leave in (Action[])[() => Tap("leave"), () => Host.Press(Key.Escape)])
        {
            // Reset in each pass, so that the button and the Escape key each prove on their own
            // that they quit.
            App.WantsToQuit = false;
            leave();                                                // this leaves the game, not only the popup
            Assert.NotNull(App.Root.Find<DataDeletionRequestedPopup>());
            Assert.Equal((true, 1), (App.WantsToQuit, Player.DeleteFlag));
        }
        World.Line.Trouble = _ => Fault.None;
        Device.Instance.IsOnline = () => false;
        // Offline this tap only leads to "retry". After that the popup is usable again, and the
        // second "cancel" is the one that takes the request back.
        Tap("cancel");
        Device.Instance.IsOnline = () => true;
        Tap("retry");
        Tap("cancel");
        // Even days later the server must not delete anything: the flag is 0 and the progress is
        // still there.
        Now = Now.AddDays(3);
        Ask(Web.CheckDataDeletion());
        Assert.Equal(0, Player.DeleteFlag);
        Assert.Contains("progress", World.Answer("core/getLoadLastUpdates", Me));
        Player.DeleteFlag = 2;  // the deletion is done, and can't be taken back any more
        Ask(Web.RequestDataDeletion(0));
        Assert.Equal(2, Player.DeleteFlag);
    }

    [Fact]
    public void Offline_the_account_has_to_wait_and_ones_data_get_another_try()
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
            // Needed in each pass, because the one before ended online. The first "retry" must not
            // bring the button back, the second must.
            Device.Instance.IsOnline = () => false;
            PopupManager.Instance.ShowPopupNow(popup);
            Host.Run(2);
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
    public void Whoever_chooses_the_other_account_goes_on_with_it()
    {
        StartOnMap(level: 51);
        string own = Player.UniqueID!;
        World.OtherAccounts = _ => ["another"];
        // The stash and the levels are JSON texts inside JSON, hence the escaped quotes.
        World.Answer("core/savePlayerStash", """{"id":"another","stash":"{\"BoosterRocket\":\"42\"}"}""");
        World.Answer("core/savePlayerProgress", """{"id":"another","levels":"{\"currentLevel\":\"128\"}"}""");
        Break("syncSignInAccounts");
        var popup = Popup<AccountSyncPopup>(PopupType.AccountSync);
        // The place is kept because the second click has to hit the same spot, whatever lies there
        // by then.
        var place = App.Root.Find<Button>("sign_in")!.Center;
        Host.Drag(place);
        Assert.True(Host.RunUntil(() => App.Root.Find<Button>("ok") != null));
        Host.Drag(place);  // a double click must not answer a text that nobody has read yet
        Host.Run(2);
        Assert.Equal((true, AccountSyncPhase.Info, null), (popup.InTree, popup.Phase, Player.PlatformID));
        Tap("ok");

        World.Line.Trouble = _ => Fault.None;  // another try notices by itself that the server answers again
        Popup<AccountSyncPopup>(PopupType.AccountSync);
        Tap("sign_in");
        Tap("right");
        // Choosing fails on the server, so the player keeps the old id and can confirm again from
        // the same popup.
        Break("updatePlayersMapUniqueIDs");
        Tap("confirm");
        Assert.Equal((own, null), (Player.UniqueID, Player.PlatformID));
        World.Line.Trouble = _ => Fault.None;
        Tap("confirm");
        World.Line.Lag = .5f;
        // these rockets are on their way to the server while the account changes
        Wallet.Increase(Consumable.BoosterRocket, 3, "test", "test");
        Host.Tap(App.Root.Find<Button>("ok")!);
        Host.Run(20);
        Assert.Equal(("another", 128, 42), WhoPlays);
        Restart();
        Assert.Equal(("another", 128, 42), WhoPlays);
    }

    [Fact]
    public void The_coins_for_signing_in_are_counted_up_from_those_that_were_there()
    {
        StartOnFreeMap(51);
        int before = Coins;
        Popup<AccountSyncPopup>(PopupType.AccountSync);
        Tap("sign_in");
        Host.Tap(App.Root.Find<Button>("ok")!);
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() != null));
        // When the reward appears, the wallet already has the 200 coins but the label must still
        // show the old sum, or there would be nothing left to count up.
        Assert.Equal(($"{before}", before + 200), (App.Root.Find<CoinsUiIndicator>()!.Find<Label>()!.Text, Coins));
    }

    [Fact]
    public void An_account_is_paid_for_once_and_what_was_refused_leads_to_the_last_choice()
    {
        string Accounts(string platform, string own) =>
            World.Answer("core/syncSignInAccounts", $$"""{"platform":"{{platform}}","unique":"{{own}}"}""")!;
        void Choose(string keep, string remove) =>
            World.Answer("core/updatePlayersMapUniqueIDs", $$"""{"unique":"{{keep}}","remove":"{{remove}}"}""");
        string Account(string id) => World.Answer("core/getUniqueID", $$"""{"AND":"{{id}}'s","GUID":"{{id}}"}""")!;

        Assert.Contains("\"a\"", Accounts("one", "a"));
        Assert.Contains("\"a\"", Accounts("one", "a"));  // asked again, as if the first answer had been lost
        // Account "a" was already paid for on the first platform, so a second platform brings
        // nothing.
        Assert.Equal("{}", Accounts("another", "a"));
        World.OtherAccounts = _ => ["a", "b"];
        // values that can't be read
        World.Answer("core/savePlayerStash", """{"id":"b","stash":"{\"Coin\":\"many\"}"}""");
        World.Answer("core/savePlayerProgress", """{"id":"b","levels":"many"}""");
        Assert.Contains("\"b\"", Accounts("one", "c"));
        // First "a" leads to "b", then "b" to "c". Asking for "a" has to follow both steps and end
        // at "c", not at the refused "b".
        Choose("b", "a");
        Choose("c", "b");
        Assert.Equal(["[\"c\"]", "[\"c\"]"], [Account("a"), Account("b")]);
        // OtherAccounts still names "b", but an account that was refused is not offered again.
        Assert.DoesNotContain("\"b\"", Accounts("one", "c"));
    }

    [Fact]
    public void Who_is_deleted_is_on_no_board()
    {
        string Board(string id, string board) => World.Answer("core/getLeaderboards", $$"""
            {"leaderboardId":"{{board}}","eventType":"RaceEvent","eventVersion":"1","category":"1","categoryOrder":"1",
            "uniqueId":"{{id}}","maxPlayers":"5","endTime":"{{Now.AddDays(1):o}}","player":"{\"name\":\"I am {{id}}\"}"}
            """)!;
        // An empty board id lets the server choose one. Its answer names the board, so that "ben"
        // can join the same one.
        string board = (string)Newtonsoft.Json.Linq.JObject.Parse(Board("ada", ""))["leaderboardId"]!;
        Assert.Contains("I am ada", Board("ben", board));
        World.Answer("core/deleteAllProgress", """{"id":"ada"}""");
        Board("ada", board);  // the deleted player's game may still ask for the board
        Assert.DoesNotContain("I am ada", Board("ben", board));
    }

    private sealed class LostScene : SceneBase { }

    [Fact]
    public void A_scene_that_never_comes_leaves_a_way_out_that_reports_it()
    {
        Templates.Instance.Add("SceneSelectLevel", () => new LostScene());
        var scenes = ZimoSceneManager.Instance;
        scenes.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        // The way out is still hidden after 4.5 and has to be there after 5.5, so an ordinary wait
        // doesn't show it.
        Host.Run(4.5f);
        var fader = App.Root.Find<ScreenTransitionFader>()!;
        Assert.False(fader.Find<BigButton>()!.Shown);
        Host.Run(1);
        Host.Tap(fader.Find<BigButton>()!);
        Host.Run(2);
        Assert.Contains(Log.Heard, line => line.Contains("A player reports an error"));
        // Reporting alone is not enough: the change of scene, the fader and the input block all
        // have to end, or the player would remain stuck.
        Assert.False(scenes.SceneChangeInProgress);
        Assert.True(fader.Ended);
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Ui));
    }
}
