/*
 * Tests the endless event, in which tickets buy runs and the best run counts on a leaderboard.
 * Begin announces it with the numbers from RunConfig, GiveDueTickets hands out the free tickets,
 * PlayRun takes a run from its ticket to its result, and Finish pays the prize and takes the
 * tickets away. Some tests call the controller directly, others tap through the popups on a
 * simulated line whose delays and faults they choose. Clock, network and server faults are shared
 * by the whole game, so the moment at which a test changes them decides what it proves.
 */
using Newtonsoft.Json.Linq;

public sealed class EndlessTests : EventTestBase
{
    /// <summary>
    /// Replaces the ID of the player's own row when the order of the leaderboard is compared, so
    /// that the test needn't know that ID.
    /// </summary>
    private const string OwnRow = "mine";

    private static EndlessEventController Endless => Event<EndlessEventController>();
    private static EndlessEventPlayerData Data => Endless.PlayerData;
    private static int Tickets => EndlessEventController.Tickets;

    /// <summary>
    /// The sums in the tests rest on these numbers: 5 tickets at first and 3 a day, 2 for a run, 4
    /// more for 300 coins, 1 life, and 800 coins to go on after losing it. Prizes are given for
    /// ranks 1 and 3 as 1000 / rank in whole numbers, so 1000 and 333 coins.
    /// </summary>
    private JObject RunConfig(int version = 1, double hours = 60, int rows = 5) => Config(version, hours, new
    {
        Timer = 30, LivesInLevel = 1, TicketToPlayLevel = 2, StartingNumberOfTickets = 5, DailyTicketReward = 3,
        TicketBuyAmount = 4, TicketBuyCost = 300, CoinsForRewind = 800, MaxPlayers = 5, MaxPlayersInLeaderboard = rows,
        Prizes = new[] { 1, 3 }.Select(rank => new RankRewards(rank, [new(Consumable.Coin, 1000 / rank)])),
    });

    private void Begin(int version = 1, double hours = 60)
    {
        Announce(EventName.NonStop, RunConfig(version, hours));
        // The result isn't checked on purpose of the wait: if the server doesn't answer, the test
        // goes on after 3 seconds with what the game has.
        Host.RunUntil(() => Endless.CanPlay, 3);
        Host.Run(1);
    }

    /// <summary>Plays a run with this result, from its ticket to its end.</summary>
    private void PlayRun(int points)
    {
        // Needs 2 tickets. The score may be reported only when the board is ready, because the new
        // run begins at 0.
        Endless.StartRun();
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        // Sets the score of the game and reports the same number in one go, as the two have to
        // agree.
        NonstopLevelSceneHandler.OnScored.Raise(Game.endlessScore = points);
        GameManager.OnBeforeEndGameFeatures.Raise(Game.levelStats);
        Host.Run(1);
    }

    [Fact]
    public void Tickets_are_given_at_the_first_visit_and_daily_until_the_event_ends()
    {
        Begin();
        Assert.Equal(5, Endless.GiveDueTickets());
        Assert.Equal(0, Endless.GiveDueTickets());
        Assert.Equal(5, Tickets);
        // The second gift takes a full day: after 23.9 hours nothing is due, and 0.2 hours later
        // the 3 tickets come, which makes 5 + 3 = 8.
        AdvanceTime(TimeSpan.FromHours(23.9));
        Assert.Equal(0, Endless.GiveDueTickets());
        AdvanceTime(TimeSpan.FromHours(.2));
        Assert.Equal(3, Endless.GiveDueTickets());
        Assert.Equal(0, Endless.GiveDueTickets());
        Assert.Equal(8, Tickets);
        // From the second day on, tickets come as soon as it is another day both for the player and in UTC.
        Now = new[] { Now + UntilTomorrow, Now.Date.AddDays(1) }.Max().AddMinutes(1);
        Assert.Equal(3, Endless.GiveDueTickets());
        Endless.PlayerData.lastClaimedTicket = default;  // an older copy of the record brings no second tickets
        Assert.Equal(0, Endless.GiveDueTickets());

        // Without coins the purchase is refused. With 300 it succeeds and uses them up, and the
        // tickets rise from 8 + 3 = 11 to 15.
        Assert.False(Endless.BuyTickets());
        Wallet.Increase(Consumable.Coin, 300, "test", "test");
        Assert.True(Endless.BuyTickets());
        Assert.Equal((0, 15), (Coins, Tickets));
        AdvanceTime(TimeSpan.FromHours(30));
        Assert.Equal(EventState.Ending, Endless.State);
        // More than a day has passed again, but an event in its ending state gives no more
        // tickets. Finish then removes the 15 that are left.
        Assert.Equal(0, Endless.GiveDueTickets());
        Endless.Finish();
        Host.Run(1);
        Assert.Equal((EventState.Unavailable, 0), (Endless.State, Tickets));
    }

    [Fact]
    public void The_best_run_counts_if_it_was_played_online_and_begun_in_time()
    {
        Begin();
        Endless.GiveDueTickets();
        PlayRun(90);
        PlayRun(50);
        // The second run with 50 doesn't lower the best of 90. Two runs at 2 tickets each leave 1
        // of 5.
        Assert.Equal((90, 90, 1), (Endless.Score, Game.previousEndlessHighscore, Tickets));
        // The network is away only while the 200 is reported. It is back before the score is read,
        // so the 90 shows that the result was dropped and not merely hidden.
        Device.Instance.IsOnline = () => false;
        NonstopLevelSceneHandler.OnScored.Raise(200);
        Device.Instance.IsOnline = () => true;
        Assert.Equal(90, Endless.Score);
        AdvanceTime(TimeSpan.FromHours(61));
        NonstopLevelSceneHandler.OnScored.Raise(300);  // from a run that was begun in time
        // Starts a run after the 60 hours. From here on reports belong to a run that began too
        // late, so the 400 is ignored and the 300 stays.
        Game.StartEndlessLevel(Endless.EventData!);
        NonstopLevelSceneHandler.OnScored.Raise(400);
        Assert.Equal(300, Endless.Score);
    }

    [Fact]
    public void A_best_run_that_was_played_offline_is_not_called_a_record()
    {
        Begin();
        Endless.GiveDueTickets();
        PlayRun(90);
        PlayRun(50);
        Device.Instance.IsOnline = () => false;
        NonstopLevelSceneHandler.OnScored.Raise(200);
        Device.Instance.IsOnline = () => true;
        // The screen takes the score of the run from here. 200 is more than the 90 on record, but
        // the offline report didn't count, so the ribbon must show the ordinary praise.
        Game.endlessScore = 200;
        PopupManager.Instance.ShowPopupNow(PopupType.EndlessGameLevelEndScreen);
        Host.Run(5);
        Assert.Equal("What a run!",
            App.Root.Find<EndlessGameLevelEndScreenPopup>()!.Find<Ribbon>()!.Find<Label>()!.Text);
    }

    /// <summary>Enter never buys tickets: a player who only wants to go on must not lose coins.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Enter_starts_another_run_or_opens_the_map_if_no_tickets_are_left(bool hasTickets)
    {
        Begin();
        // The first tickets come only with this call, so without it the player has none.
        if (hasTickets) Endless.GiveDueTickets();
        PopupManager.Instance.ShowPopupNow(PopupType.EndlessGameLevelEndScreen);
        Host.Run(5);
        Host.Press(Key.Enter);
        Assert.True(Host.RunUntil(() => App.Root.Find<EndlessGameLevelEndScreenPopup>() == null, 5));
        // With tickets a new board must become ready within 5 seconds. Without them the same wait
        // has to run out, which shows that no run began.
        Assert.Equal(hasTickets, Host.RunUntil(() => TileManager.boardReadyToPlay, 5));
    }

    /// <summary>
    /// After 1 hour nothing is due, so the tap on play leads to the offer to buy. After 25 hours
    /// the 3 daily tickets come as a reward instead, 1 + 3 = 4, and nothing is offered for sale.
    /// </summary>
    [Theory, InlineData(1, 0), InlineData(25, 3)]
    public void Free_tickets_that_came_due_during_a_run_are_given_before_any_are_sold(int hours, int freeTickets)
    {
        Begin();
        Endless.GiveDueTickets();
        PlayRun(90);
        PlayRun(50);
        // One ticket is left, and a run costs 2. The button can't simply start a run, which forces
        // the choice between giving and selling.
        Assert.Equal(1, Tickets);
        AdvanceTime(TimeSpan.FromHours(hours));
        PopupManager.Instance.ShowPopupNow(PopupType.EndlessGameLevelEndScreen);
        Host.Run(8);
        TapIn<EndlessGameLevelEndScreenPopup>("play");
        Host.Run(1);
        Assert.Equal(1 + freeTickets, Tickets);
        Assert.Equal(freeTickets == 0, App.Root.Find<BuyTicketsEndless>() != null);
        Assert.Equal(freeTickets > 0, PopupManager.Instance.IsPopupOpened(PopupType.Reward));
    }

    /// <summary>Two names are equal even if one of them is written in small letters.</summary>
    [Fact]
    public void No_two_players_on_the_leaderboard_have_the_same_name()
    {
        Begin();
        var board = Endless.Leaderboard;
        // Adds two players with new IDs who bear the names of two others in small letters. Their
        // score of 5000 puts them at the top, so they can't drop off the board unnoticed.
        board.EntriesList = [.. board.GetSortedEntries().Where(row => !row.me).Take(2).Select(row =>
            new LeaderboardEntry { ID = "like " + row.ID, name = row.name!.ToLowerInvariant(), score = 5000 })];
        string[] names = [.. board.GetSortedEntries().Select(row => row.name!.ToLowerInvariant())];
        // Still 5 rows and 5 different names: a double is replaced or renamed without leaving a
        // gap.
        Assert.Equal((5, 5), (names.Length, names.Distinct().Count()));
    }

    [Fact]
    public void A_ticket_is_not_lost_if_the_game_is_killed_before_the_run_begins()
    {
        Begin();
        Endless.GiveDueTickets();
        Host.Run(1);
        Endless.StartRun();
        // A tenth of a second is too short for the board to get ready, so the kill falls between
        // the start of the run and its first move. The 2 tickets must not be gone from the disk by
        // then.
        Host.Run(.1f);
        KillAndRestart();
        Assert.Equal(5, Tickets);
    }

    /// <summary>The tickets are taken away when the event ends, so nobody may buy any after that.</summary>
    [Fact]
    public void Nobody_pays_for_tickets_of_an_event_that_is_over()
    {
        Begin();
        Wallet.Increase(Consumable.Coin, 300, "test", "test");
        Endless.Open();
        Host.Run(3);
        // The first tickets come as a reward when the popup opens, and they cover it.
        PopupManager.Instance.ClosePopupByType(PopupType.Reward);
        var popup = App.Root.Find<EndlessEventPopup>()!;
        BuyTicketsEndless.Show(popup, () => { });
        Host.Run(1);
        Host.Press(Key.Escape);  // closes only the offer
        Host.Run(1);
        // The back key closes the offer alone. The popup behind it must still be there to show the
        // offer a second time.
        Assert.Equal((true, null), (popup.IsVisible, popup.Find<BuyTicketsEndless>()));
        BuyTicketsEndless.Show(popup, () => { });
        Host.Run(1);
        var buy = popup.Find<PriceButton>("buy")!;
        // The clock jumps past the end while the offer is open, and the host doesn't run before
        // the tap. The purchase itself therefore has to check the time, as the popup had no chance
        // to close the offer.
        Now = Now.AddHours(61);
        buy.OnTap!();
        Host.Run(3);
        Assert.Equal((300, null), (Coins, popup.Find<BuyTicketsEndless>()));
        string buttonText = popup.Find<BigButton>("way on")!.buttonText.Text;
        // Both texts are right because the test doesn't fix the player's rank, and only a rank
        // with a prize gives something to claim.
        Assert.True(buttonText == Text.Misc("ok") || buttonText == Text.Misc("claim"));
    }

    [Fact]
    public void The_retry_button_asks_a_server_again_that_has_not_answered()
    {
        Begin();
        // Puts the game into the state after a request without a reply, in which others are
        // blocked. The retry has to get past this lock and not only past the fault.
        Web.lockWebRequest = true;
        World.Line.FaultFor = _ => Fault.NoConnection;
        Endless.Open();
        Host.Run(3);
        Assert.NotNull(App.Root.Find<NoConnectionCard>());
        World.Line.FaultFor = _ => Fault.None;
        Host.Tap(App.Root.Find<NoConnectionCard>()!.Find<BigButton>()!);
        Host.Run(3);
        Assert.Null(App.Root.Find<NoConnectionCard>());
    }

    /// <summary>An earlier request had no reply in time, so others are blocked.</summary>
    [Theory, InlineData(1, false), InlineData(4, true)]
    public void A_slow_server_is_not_taken_for_a_missing_network_for_long(float replyDelay, bool seemsOffline)
    {
        Begin();
        Web.lockWebRequest = true;
        World.Line.ReplyDelay = replyDelay;
        Endless.Open();
        // A reply after 1 second comes before the card about the network would, one after 4
        // seconds comes too late to prevent it. Either way the podium must appear in the end, so a
        // late answer still removes the card.
        Assert.Equal(seemsOffline, Host.RunUntil(() => App.Root.Find<NoConnectionCard>() != null, 3));
        Assert.True(Host.RunUntil(() => App.Root.Find<Podium>() != null, 6));
    }

    /// <summary>Otherwise a click on its button could be lost.</summary>
    [Fact]
    public void The_card_about_a_missing_network_stays_when_a_silent_server_is_given_up()
    {
        Begin();
        Web.lockWebRequest = true;
        // Silence means that the request neither succeeds nor fails until the game gives it up.
        // That has to happen within the 12 seconds below.
        World.Line.FaultFor = _ => Fault.Silence;
        Endless.Open();
        Host.Run(3);
        var card = App.Root.Find<NoConnectionCard>();
        Host.Run(12);
        Assert.NotNull(card);
        // The same object is required, not just some card: one that was built anew between press
        // and release would lose the click.
        Assert.Same(card, App.Root.Find<NoConnectionCard>());
    }

    /// <summary>
    /// Bots stay on the board when the server's players join them, and the player's own row is always shown.
    /// </summary>
    [Fact]
    public void The_leaderboard_ranks_the_player_behind_others_with_the_same_score()
    {
        // Set before the event begins, so that no players arrive from the server and the board
        // consists of bots and the player.
        World.Line.FaultFor = _ => Fault.NoConnection;
        Begin();
        var board = Endless.Leaderboard;
        // Without a score the player is last of 5.
        Assert.Equal((5, 5), (board.GetSortedEntries().Count, board.GetPlayerRank()));
        int[] bots = [.. board.GetSortedEntries().Where(row => row.fake).Select(row => row.score)];
        Assert.All(bots, score => Assert.InRange(score, 0, 140));
        // These four join as if they came from the server. The 400 meets the player's own 400
        // below, and the equal score puts the player behind, in third place.
        foreach (int score in new[] { 500, 400, 300, 1 })
            board.AddOrUpdateEntry(new() { ID = $"{score}", score = score });
        Data.CheckUpdateScore(400);
        Assert.Equal(["500", "400", OwnRow, "300"],
            board.GetSortedEntries().Take(4).Select(row => row.me ? OwnRow : row.ID));
        // Rank 2 has no prize of its own and gets that of rank 3, the next one that covers it.
        // Rank 4 is beyond the last prize and gets null.
        Assert.Equal([1000, 333, 333], new[] { 1, 2, 3 }.Select(rank => Endless.PrizeAt(rank)![0].amount));
        Assert.Null(Endless.PrizeAt(4));
    }

    /// <summary>
    /// The prize of the old event is paid and its tickets are taken away before the new one begins. From then on runs
    /// count for the new one.
    /// </summary>
    [Fact]
    public void A_new_version_waits_until_the_old_one_is_finished()
    {
        Begin();
        Endless.GiveDueTickets();
        // Enough for the first place, so there is a prize of 1000 coins that the new version could
        // swallow.
        Data.CheckUpdateScore(9000);
        AdvanceTime(TimeSpan.FromHours(61));
        Announce(EventName.NonStop, RunConfig(version: 2));
        // The new version is known but not taken up: the record still belongs to version 1.
        Assert.Equal((1, EventState.Ending), (Data.version, Endless.State));
        Endless.Finish();
        Host.Run(1);
        // This update lets version 2 in, now that the old one is finished. It begins with no score
        // and no tickets, and the 1000 coins remain.
        Endless.UpdateRun();
        Assert.Equal((2, EventState.InProgress, 0, 0), (Data.version, Endless.State, Endless.Score, Tickets));
        Assert.Equal(1000, Coins);
        Endless.GiveDueTickets();
        PlayRun(30);
        Assert.Equal(30, Endless.Score);
    }

    /// <summary>
    /// At every moment the disk holds the paid prize, the end of the event and the removal of its tickets, or none of
    /// the three.
    /// </summary>
    [Fact]
    public void A_prize_is_paid_once_whenever_the_game_is_killed()
    {
        Begin();
        Endless.GiveDueTickets();
        Data.CheckUpdateScore(9000);
        Host.Run(1);
        Now = Now.AddHours(61);
        KillAndRestart();  // the event ended while the game was closed
        // The restarted game gets a new server and has to synchronise before the event is updated,
        // since the prize can be settled only with its answers.
        World = LocalServer.Open();
        SendRequest(Web.SyncFullPlayer());
        Endless.UpdateRun();
        Assert.Equal((EventState.Ending, 5), (Endless.State, Tickets));
        List<string> diskCopies = [];
        // Coins coming in and tickets going out are the two moments at which the settlement is
        // half done. A copy of the disk is taken at each.
        Game.Listen(GameManager.OnConsumableAdded, (_, _) => CopyDisk());
        Game.Listen(GameManager.OnConsumableSpent, (_, _) => CopyDisk());
        // the server may have lost the board meanwhile, so the event has to ask again
        for (int i = 0; i < 3 && !Data.ended; i++)
        {
            Endless.Finish();
            Host.Run(2);
        }
        CopyDisk();
        // One copy for the coins, one for the tickets and one for the end. A second payment would
        // raise a signal again and make the number larger.
        Assert.Equal(3, diskCopies.Count);
        // Opens a fresh game on each copy. The two from the middle must still show 0 coins, a
        // running event and 5 tickets, and only the last shows the finished state. A kill at any
        // of these points therefore neither loses the prize nor pays it twice.
        foreach (string diskCopy in diskCopies)
            using (new HeadlessHost(new App(Files.FindAssets(), seed: 1, dataFolder: diskCopy)))
                Assert.Equal(diskCopy == diskCopies[^1] ? (1000, true, 0) : (0, false, 5),
                    (Coins, Data.ended, Tickets));

        void CopyDisk()
        {
            // Writes whatever is marked for saving and commits it, the worst case for a half done
            // settlement, and then copies the folder, because the game goes on changing the first
            // one.
            SaveSystem.ForceFlaggedSaves();
            Preferences.Current.Commit();
            diskCopies.Add(CopyFolder(App.DataFolder));
        }
    }

    [Fact]
    public void A_player_can_get_from_the_map_into_runs_and_back_to_the_leaderboard()
    {
        StartOnFreeMap(70);
        Begin();
        // Queues the popups that are due on entering the map. TryRunNext opens the first of them,
        // the start popup of the event.
        PopupQueue.Instance.AddToEnterInteraction();
        Game.TryRunNext();
        Game.ClearMapInteractions();  // also removes the offers that were due
        TapIn<EndlessEventStartPopup>("continue");
        Assert.True(Host.RunUntil(() => App.Root.Find<EndlessEventPopup>()?.Find<LeaderboardUi>() != null));
        PressBack();  // the back key doesn't skip the tickets that have just come
        TapIn<RewardPopup>("continue");
        TapIn<EndlessEventPopup>("way on");
        Assert.True(Host.RunUntil(() => Game.IsEndlessMode && TileManager.boardReadyToPlay));
        // The run has taken 2 of the 5 tickets. The second run leaves 1, which is too few for a
        // third.
        Assert.Equal(3, Tickets);
        NonstopLevelSceneHandler.OnScored.Raise(Game.endlessScore = 70);
        QuitRun();
        TapIn<EndlessGameLevelEndScreenPopup>("play");
        Assert.True(Host.RunUntil(() => Game.endlessScore == 0 && TileManager.boardReadyToPlay));
        Assert.Equal((1, 70), (Tickets, Game.previousEndlessHighscore));
        QuitRun();
        TapIn<EndlessGameLevelEndScreenPopup>("play");  // no tickets are left
        // The coins come only now, so that the purchase is made from the end screen: 1 + 4 = 5
        // tickets.
        Wallet.Increase(Consumable.Coin, 300, "test", "test");
        TapIn<EndlessGameLevelEndScreenPopup>("buy");
        Assert.True(Host.RunUntil(() => Tickets == 5));
        TapIn<EndlessGameLevelEndScreenPopup>("quit");
        Assert.True(Host.RunUntil(() => PopupManager.Instance.GetCurrentPopupType() == PopupType.EndlessEvent, 20));
    }

    /// <summary>
    /// 9000 points reach a prize, so the button says claim and pays 1000 coins. With 0 points the
    /// same button only confirms and ends the event.
    /// </summary>
    [Theory, InlineData(9000, "claim", 1000), InlineData(0, "ok", 0)]
    public void At_the_end_the_prize_waits_for_a_tap(int score, string buttonText, int coins)
    {
        Begin();
        Data.CheckUpdateScore(score);
        Host.Run(1);
        AdvanceTime(TimeSpan.FromHours(61));
        PopupManager.Instance.ShowPopupNow(PopupType.EndlessEvent);
        Host.Run(5);
        Assert.Equal((Text.Misc(buttonText), 0),
            (App.Root.Find<EndlessEventPopup>()!.Find<BigButton>("way on")!.buttonText.Text, Coins));
        TapIn<EndlessEventPopup>("way on");
        Assert.True(Host.RunUntil(() => Data.ended));
        Assert.Equal(coins, Coins);
    }

    /// <summary>A prize that was paid while the game ends would never be seen.</summary>
    [Fact]
    public void A_prize_that_waits_for_a_tap_still_waits_after_a_restart()
    {
        Begin();
        Data.CheckUpdateScore(9000);
        Host.Run(1);
        AdvanceTime(TimeSpan.FromHours(61));
        PopupManager.Instance.ShowPopupNow(PopupType.EndlessEvent);
        Host.Run(5);
        // An orderly quit and not a kill, so the game has the chance to settle things while
        // closing. It must leave the prize unpaid and the event open.
        QuitAndRestart();
        Assert.Equal((0, false), (Coins, Data.ended));
    }

    [Theory, InlineData("close"), InlineData("way on")]
    public void The_first_tickets_are_shown_even_if_the_player_taps_on_quickly(string button)
    {
        Begin();
        Endless.Open();
        Assert.True(Host.RunUntil(() => App.Root.Find<LeaderboardUi>() != null, 5));
        // Short enough for the tap to come before the reward with the first tickets has opened.
        // Neither closing nor going on may skip that reward.
        Host.Run(.7f);
        Host.Tap(App.Root.Find<EndlessEventPopup>()!.Find<ZimoButton>(button)!);
        Host.Run(1);
        Assert.Equal(PopupType.Reward, PopupManager.Instance.GetCurrentPopupType());
    }

    [Fact]
    public void The_back_key_still_closes_the_leaderboard_after_a_notice_has_covered_it()
    {
        Begin();
        Endless.GiveDueTickets();
        Endless.Open();
        var popup = App.Root.Find<EndlessEventPopup>()!;
        // The popup can't be closed right after it opens. Waiting here makes sure that the notice
        // interrupts it only after this state has been reached, so the last check proves that it
        // comes back.
        Assert.True(Host.RunUntil(() => popup.canBeClosed));
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        Host.Run(5);
        Assert.True(popup.canBeClosed);
    }

    [Fact]
    public void No_tickets_are_offered_for_sale_before_the_first_free_ones_have_arrived()
    {
        Begin();
        Wallet.Increase(Consumable.Coin, 300, "test", "test");
        // Holds the leaderboard back for 3 seconds, so the tap falls into the time when the popup
        // is open but its first tickets haven't been given.
        World.Line.ReplyDelay = 3;
        Endless.Open();
        Host.Run(1);
        var popup = App.Root.Find<EndlessEventPopup>()!;
        Assert.Equal((Text.Misc("play"), null),
            (popup.Find<BigButton>("way on")!.buttonText.Text, popup.Find<LeaderboardUi>()));
        TapIn<EndlessEventPopup>("way on");
        Host.Run(1);
        // The tap gives the 5 free tickets at once and shows them. The 300 coins would pay for
        // more, yet no offer appears.
        Assert.Equal((PopupType.Reward, 5, null),
            (PopupManager.Instance.GetCurrentPopupType(), Tickets, popup.Find<BuyTicketsEndless>()));
    }

    [Fact]
    public void Popups_that_wait_on_the_map_open_before_a_run_begins()
    {
        StartOnFreeMap(70);
        Begin();
        Endless.GiveDueTickets();
        Game.ClearMapInteractions();
        Endless.Open();
        // Queued while the leaderboard is already open, with a condition that holds at once. The
        // tap must then lead to this popup and not into a run, and all 5 tickets are kept.
        PopupQueue.Instance.Show("tiny_sprint", () => true);
        TapIn<EndlessEventPopup>("way on");
        Assert.True(Host.RunUntil(() => PopupManager.Instance.GetCurrentPopupType() == PopupType.RaceEvent));
        Assert.Equal(5, Tickets);
    }

    [Fact]
    public void A_bought_life_continues_the_run_and_no_new_run_begins_after_the_event()
    {
        Player.SetLevelAndChapter(70, false);
        Begin(hours: 1);
        Endless.GiveDueTickets();
        PlayRun(20);
        Game.LoseLife(default);
        Wallet.Increase(Consumable.Coin, 1000, "test", "test");
        Assert.True(Host.RunUntil(() => App.Root.Find<LevelFailedPopup>()?.Find<PriceButton>() is { IsVisible: true }));
        Host.Run(1);
        Host.Tap(App.Root.Find<LevelFailedPopup>()!.Find<PriceButton>()!);
        Assert.True(Host.RunUntil(() => Game.livesCount == 1 && !PopupManager.Instance.IsAnyPopupOpened()));
        // Going on costs 800 of the 1000 coins, and the 20 points of the run are kept.
        Assert.Equal((200, 20), (Coins, Game.endlessScore));
        var timer = Game.tileManager!.nonStop!.timer;
        // The timer of a run starts at 30, so a value below 25 shows that it is counting again
        // after the purchase.
        Assert.True(Host.RunUntil(() => timer.endlessTimer < 25, 10));
        AdvanceTime(TimeSpan.FromHours(2));
        Assert.Equal(EventState.Ending, Endless.State);
        QuitRun();
        Assert.True(Host.RunUntil(() => App.Root.Find<EndlessGameLevelEndScreenPopup>() != null));
        Host.Run(4);
        // 3 of the 5 tickets are left, enough for a run. The button is hidden only because the
        // event is over.
        Assert.False(App.Root.Find<EndlessGameLevelEndScreenPopup>()!.Find<BigButton>("play")!.IsVisible);
    }

    private void QuitRun()
    {
        Host.Run(5);  // after the pause popup has closed, the back key does nothing for some seconds
        PressBack();
        TapIn<EndlessGamePausePopup>("quit");
    }

    /// <summary>
    /// Press and release are sent without running the host between them, so even the quickest tap
    /// on the back key is covered.
    /// </summary>
    private void PressBack()
    {
        App.Input.Press(Key.Escape);
        App.Input.Release(Key.Escape);
    }
}
