/// <summary>
/// The club sells tickets that give free boosters each day. A ticket opens once, and its boosters are used before the
/// player's own.
/// </summary>
public sealed class ClubTests : WorldTestBase
{
    private const Consumable Shovel = Consumable.BoosterShovel, Rocket = Consumable.BoosterRocket;

    private static ZimoClubController Club => EventsManager.ZimoClubController;
    /// <summary>
    /// Looked up at each use, so that a test that starts the game again from a folder sees the data
    /// loaded there and not the old object.
    /// </summary>
    private static ZimoClubPlayerData Intro => SaveSystem.GetData<ZimoClubEarlyBirdBundlePlayerData>();
    private static ZimoClubPlayerData Toolbox => SaveSystem.GetData<ZimoClubVIPBundlePlayerData>();
    /// <summary>
    /// The tests change this object to set the terms of the offer, so they have to do it after Join
    /// has fetched the configuration.
    /// </summary>
    private static ZimoClubBundle Ticket => Player.EventConfigData.ZimoClubEarlyBirdBundle!;

    /// <summary>
    /// Opens the club. Its first ticket gives a shovel and a rocket a day for a week, and can be had only once, within
    /// five days.
    /// </summary>
    private void Join(int level = 60)
    {
        World = LocalServer.Open();
        PurchaseController.Instance.StartInit();
        SendRequest(Web.GetConfig());
        RemoteConfigController.Instance.Init();
        Player.SetLevelAndChapter(level, false);
        Player.LastPassedLevel = level;
        SaveSystem.GetData<ZimoClubSave>().TutorialSeen = true;
        SendRequest(Web.GetEventConfigData());
        // Comes after the level, the save and the server's tickets are set, because these decide
        // whether the club is open.
        Club.UpdateRun();
        Host.Run(.3f);
    }

    /// <summary>
    /// Throws if the ticket is no longer offered. Tests that expect it to be gone search the list
    /// themselves.
    /// </summary>
    private static ZimoClubBundleController FindTicket(TicketDesign design) =>
        Club.GetEnabledZimoClubControllers().Single(ticket => ticket.Design == design);

    /// <summary>
    /// Goes around the shop, so no payment is made.
    /// </summary>
    private void Activate(TicketDesign design) => Club.Activate(FindTicket(design), new(FindTicket(design).Bundle!));

    /// <summary>
    /// The clock jumps in one go and the game runs only afterwards. Several missed days are
    /// therefore seen at once, not one after the other.
    /// </summary>
    private void AdvanceDays(double days)
    {
        Now = Now.AddDays(days);
        Host.Run(1.2f);
    }

    /// <summary>
    /// Returns the last visible node that fits. The condition stores the node while it searches, so
    /// the result is the one from the check that succeeded. The extra time lets the screen go on
    /// before the caller uses the node.
    /// </summary>
    private T WaitForNode<T>(Func<T, bool> condition) where T : Node
    {
        T? found = null;
        Assert.True(Host.RunUntil(() =>
            (found = App.Root.All<T>().LastOrDefault(node => node.IsVisible && condition(node))) != null));
        Host.Run(.6f);
        return found!;
    }

    private void Tap(string button) => Host.Tap(WaitForNode<Button>(candidate => candidate.Name == button));

    /// <summary>
    /// Positions are rounded to whole pixels. If the size of the tickets depended on their rounded height, they would
    /// change in every frame.
    /// </summary>
    [Theory, InlineData(1111, 777), InlineData(1440, 860), InlineData(1920, 1061), InlineData(2560, 1440)]
    public void Tickets_keep_a_stable_size_beside_the_close_button_in_a_wide_window(int width, int height)
    {
        App.Resize(width, height);
        AdsController.Instance.Init();  // adds the cinema's ticket, which needs adverts
        Join();
        Club.Open();
        // Two levels above a ticket is the node whose scale fits the tickets to the window.
        var counter = WaitForNode<ZimoClubTicket>(_ => true).Parent!.Parent!;
        Host.Run(1);
        float scaleBefore = counter.Scale;
        // One more frame with painting is enough to show a size that feeds back on itself. The
        // scales are compared without tolerance, because even a tiny change would repeat in each
        // frame.
        Host.Step();
        Host.Paint();
        Assert.Equal(scaleBefore, counter.Scale);
        var ticket = WaitForNode<ZimoClubTicket>(_ => true);
        var closeButton = WaitForNode<Button>(button => button.Name == "close");
        Assert.True(ticket.Bounds.Right <= closeButton.Bounds.Left);
    }

    [Fact]
    public void The_first_ticket_refills_its_free_boosters_daily_for_a_week()
    {
        Join();
        Club.Open();
        // If no popup opens in time, the count becomes 0 and the comparison with 3 fails.
        Assert.Equal(3, Host.RunUntil(() => PopupManager.Instance.IsAnyPopupOpened())
            ? App.Root.All<ZimoClubTicket>().Count() : 0);  // the cinema's ticket is missing without adverts
        Host.Run(1);
        Tap("buy Intro");
        Tap("pay");
        Tap("continue");  // the gifts that come at once
        Assert.Equal((200, 30, 1, 1), (Coins, World.Shop.AvailableMoney, Club.UsesLeft(Shovel), Club.UsesLeft(Rocket)));
        // With a shovel of the player's own beside the free one, the two payments show the order:
        // first the club's goes, then the player's.
        Wallet.Increase(Shovel, 1, "test", "test");
        Assert.True(Game.CanUseBooster(Shovel));
        // The network stays off until the end of this test, so the refills below also have to work
        // without it.
        Device.Instance.IsOnline = () => false;  // boosters that are used without a network are counted all the same
        Game.PayForBooster(Shovel);
        Assert.Equal((0, 1), (Club.UsesLeft(Shovel), Wallet.Get(Shovel)));
        Game.PayForBooster(Shovel);
        Assert.Equal((0, 0), (Club.UsesLeft(Shovel), Wallet.Get(Shovel)));
        AdvanceDays(1);
        Assert.Equal((1, 1), (Club.UsesLeft(Shovel), Club.UsesLeft(Rocket)));  // refilled to one each, not added up
        AdvanceDays(3);  // three days missed, but refilled only once
        // A single use empties the supply after three missed days. Half a day later it is still
        // empty, so the missed refills aren't handed out late.
        Club.UsePerk(Shovel);
        AdvanceDays(.5);
        Assert.Equal(0, Club.UsesLeft(Shovel));
        // Together 7.1 days have passed, just more than the week. The ticket has ended and is
        // locked, as it can be had only once.
        AdvanceDays(2.6);
        Assert.Equal((0, false, true), (Club.UsesLeft(Shovel), Intro.IsBundleActive, Intro.IsLocked));
        Assert.DoesNotContain(Club.GetEnabledZimoClubControllers(), ticket => ticket.Design == TicketDesign.Intro);
    }

    [Fact]
    public void A_ticket_that_was_paid_for_opens_once_whenever_the_game_was_killed()
    {
        Join();
        Club.Open();
        Host.Run(1);
        Tap("buy Intro");
        // The copies hold the saved game from before and after the payment. Starting from them
        // stands for a kill at either moment.
        string folderBefore = CopyFolder(App.DataFolder);
        Tap("pay");
        // Writes the saves that are still waiting, without which the copy could lack the purchase.
        SaveSystem.ForceFlaggedSaves();
        string folderAfter = CopyFolder(App.DataFolder);
        KillAndRestart();
        foreach (string folder in new[] { folderAfter, App.DataFolder })
            for (int start = 0; start < 2; start++)
            {
                StartFromFolder(folder);
                Join();
                Assert.Equal((200, 1, true), (Coins, Club.UsesLeft(Rocket), Intro.IsBundleActive));
                // The list holds nine dates. Seven are left after taking off the end of the offer
                // and one more.
                Assert.Equal(7, Intro.PerkResetDatesList.Count - 1 - 1);  // one more date marks the end of the offer
                App.Quit();
            }
        // This game was killed before the payment, so it has neither coins nor a ticket.
        StartFromFolder(folderBefore);
        Join();
        Assert.Equal((0, false), (Coins, Intro.IsBundleActive));
    }

    [Fact]
    public void An_active_ticket_still_refills_after_an_update_raises_the_required_level()
    {
        Join();
        Activate(TicketDesign.Intro);
        Club.UsePerk(Shovel);
        // Raises both limits above the player's level, which is 60. The running ticket keeps the
        // club active until its seven days are over, and then nothing does.
        ConfigVariables.ZimoClubActivationLevel = Ticket.RequiredLevel = 61;
        AdvanceDays(1);
        Assert.Equal((1, true), (Club.UsesLeft(Shovel), Club.isEventActive));
        AdvanceDays(6);
        Assert.Equal((0, false), (Club.UsesLeft(Shovel), Club.isEventActive));
    }

    /// <summary>The store delivers a purchase of which this game knows nothing but its name.</summary>
    [Fact]
    public void A_ticket_that_the_store_delivers_late_is_still_activated()
    {
        PurchaseController.Instance.StartInit();
        RemoteConfigController.Instance.Init();
        Join();
        // The purchase goes straight to the controller without the club being opened. Only the
        // name of the product tells which ticket to activate.
        PurchaseController.Instance.ProcessPurchase(
            new(World.Shop.Find("club_offer_899")! with { transactionID = "late" }));
        Assert.Equal((500, true, false), (Coins, Toolbox.IsBundleActive, Intro.IsBundleActive));
    }

    /// <summary>
    /// The store didn't answer at first, so the player paid twice. The second answer may come after the offer has
    /// ended.
    /// </summary>
    [Theory, InlineData(0), InlineData(9)]
    public void A_ticket_that_was_paid_twice_runs_twice_even_after_the_offer_has_ended(int daysLater)
    {
        Join();
        Ticket.BundleAvailabilityInDays = 3;
        Club.Open();
        Host.Run(1);
        foreach (string answer in (string[])["first", "second"])
        {
            // Each answer has its own transaction ID, so the second counts as another purchase of
            // the same product.
            PurchaseController.Instance.ProcessPurchase(
                new(World.Shop.Find(Ticket.Name)! with { transactionID = answer }));
            if (answer == "first") AdvanceDays(daysLater);
        }
        Assert.Equal((daysLater > 0, true), (Intro.IsLocked, Intro.IsBundleActive));
        // With no delay the second week is added to the first, which makes 14 days. After nine
        // days the first week is over, so the new one runs for 7. The tolerance allows for the
        // time that the test itself takes.
        Assert.Equal(daysLater > 0 ? 7 : 14, (Intro.BundleResetDate - Now).TotalDays, .1);
        // The search throws if the ticket isn't listed. So an active ticket has to stay in the
        // club even when its offer is locked.
        Assert.Equal(TicketDesign.Intro, FindTicket(TicketDesign.Intro).Design);
        AdvanceDays(14.1);
        Assert.DoesNotContain(Club.GetEnabledZimoClubControllers(), ticket => ticket.Design == TicketDesign.Intro);
    }

    [Fact]
    public void A_ticket_offered_for_zero_days_disappears_and_the_shop_still_shows_the_club()
    {
        Join();
        // Set before the club opens, since opening it starts the offer. With zero days it ends at
        // once, and two tickets remain.
        Ticket.BundleAvailabilityInDays = 0;
        Club.Open();
        Host.Run(1);
        Assert.Equal((true, 2), (Intro.IsLocked, App.Root.All<ZimoClubTicket>().Count()));
        foreach (var ticket in Club.GetEnabledZimoClubControllers()) Club.Activate(ticket, new(ticket.Bundle!));
        // The shop keeps its line for the club although all offered tickets have just been
        // activated.
        Assert.Equal(PopupType.ZimoClub, Assert.Single(ShopOffers.Instance.GetLines()).popup);
    }

    [Fact]
    public void Even_a_free_ticket_cannot_be_activated_offline()
    {
        Join();
        Ticket.IsFree = true;
        Club.Open();
        Host.Run(2);
        Device.Instance.IsOnline = () => false;
        // For a free ticket this tap is the whole purchase. Without a network it leads to a
        // message and leaves the ticket closed.
        Tap("buy Intro");
        Host.Run(1);
        Assert.Equal(PopupType.Info, PopupManager.Instance.GetCurrentPopupType());
        Assert.False(Intro.IsActive);
        Tap("ok");
        Device.Instance.IsOnline = () => true;
        Host.Run(1);
        // The club is opened again for the second try, which succeeds with the network back.
        Club.Open();
        Host.Run(1);
        Tap("buy Intro");
        Host.Run(1);
        Assert.Equal((200, true), (Coins, Intro.IsBundleActive));
    }

    /// <summary>30 days aren't whole weeks. The last weeks are whole ones, so the first is short.</summary>
    [Fact]
    public void A_weekly_ticket_says_so_and_refills_when_its_countdown_ends()
    {
        Join();
        var ticket = FindTicket(TicketDesign.Toolbox);
        // The durations are changed before Activate, so that the dates of the refills follow from
        // them.
        ticket.Bundle!.PerkSetDurationInDays = 7;
        ticket.Bundle.BundleDurationInDays = 30;
        Assert.EndsWith("every 7 days, for 30 days", Club.DescribeProduct(ticket.Bundle.Name));
        Activate(TicketDesign.Toolbox);
        // 30 days are 2 + 7 + 7 + 7 + 7. The loop passes the first four refills, and the last week
        // needs none.
        foreach (int days in (int[])[2, 7, 7, 7])
        {
            Club.UsePerk(Rocket);
            Assert.Equal(days, (Toolbox.GetNextPerkResetDate!.Value - Now).TotalDays, .1);
            // Stops shortly before the countdown ends, when there must be no refill yet. The next
            // step goes just past the end.
            AdvanceDays(days - .2);
            Assert.Equal(0, Club.UsesLeft(Rocket));
            AdvanceDays(.201);
            Assert.Equal(1, Club.UsesLeft(Rocket));
        }
    }

    [Fact]
    public void The_one_time_ticket_disappears_after_its_days_and_others_can_be_rebought()
    {
        Join();
        Activate(TicketDesign.Toolbox);
        // The five days of the offer haven't begun, though the player has joined and activated
        // another ticket. They count from the first opening of the club.
        Assert.Equal(default, Intro.BundleAvailabilityResetDate);
        Club.Open();
        Host.Run(1);
        // 4.9 days are within the five, and the next step makes 5.1.
        AdvanceDays(4.9);
        Assert.False(Intro.IsLocked);
        AdvanceDays(.2);
        // the ticket is no longer offered
        Assert.Equal((true, 2), (Intro.IsLocked, App.Root.All<ZimoClubTicket>().Count()));
        AdvanceDays(14);
        Assert.False(Toolbox.IsBundleActive);
        Activate(TicketDesign.Toolbox);
        // Buying again makes a new list of 15 dates instead of adding to the old one, and the
        // boosters start at one.
        Assert.Equal((15, 1), (Toolbox.PerkResetDatesList.Count, Club.UsesLeft(Rocket)));
    }

    [Theory]
    [InlineData(33, 0, 0)]
    [InlineData(34, 0, 2)]
    [InlineData(60, 1, 0)]
    [InlineData(60, 0, 3)]
    public void The_club_opens_at_the_required_level_unless_the_server_disables_it(int level, int killSwitch,
        int tickets)
    {
        Join(level);
        Player.EventConfigData.ZimoClub!.KillSwitch = killSwitch;
        // Join has already updated the club, so it has to look again after the kill switch was
        // changed.
        Club.UpdateRun();
        Host.Run(.3f);
        Assert.Equal(tickets > 0, Club.IsOnMap);
        if (Club.IsOnMap) Assert.Equal(tickets, Club.GetEnabledZimoClubControllers().Count);
        // Going offline takes the club off the map without another UpdateRun.
        Device.Instance.IsOnline = () => false;
        Host.Run(.3f);
        Assert.False(Club.IsOnMap);
    }

    /// <summary>If the server sends no tickets, neither the map nor the shop may lead to the empty club.</summary>
    [Fact]
    public void Without_the_server_s_tickets_there_is_no_club()
    {
        // The level is high enough, so only the absent tickets can keep the club closed.
        Player.LastPassedLevel = 60;
        Player.EventConfigData.Init();
        Club.UpdateRun();
        Host.Run(.3f);
        Assert.Equal((false, 0),
            (Club.IsOnMap, ShopOffers.Instance.GetLines(place => place == ShopPlace.ZimoClub).Length));
    }

    [Fact]
    public void An_older_server_copy_neither_removes_nor_refills_a_ticket()
    {
        Join();
        // Written before the ticket is activated, so this copy knows nothing of it. Merging it
        // must not end the ticket.
        string before = Toolbox.WriteForServer();
        Activate(TicketDesign.Toolbox);
        Toolbox.MergeServerCopy(before);
        Assert.True(Toolbox.IsBundleActive);
        // This copy still has the unused rocket. Merging it after the rocket was spent must not
        // bring the rocket back.
        string full = Toolbox.WriteForServer();
        Club.UsePerk(Rocket);
        Toolbox.MergeServerCopy(full);
        Assert.Equal(0, Club.UsesLeft(Rocket));
    }

    /// <summary>Begins the tutorial in which Zimo shows the way into the club.</summary>
    private void BeginLesson(Action? prepare = null, bool hasOneTicket = false)
    {
        StartOnMap(34);
        Player.LastPassedLevel = 34;
        while (PopupManager.Instance.IsAnyPopupOpened() || Game.mapState != SelectLevelState.Player)
        {
            PopupManager.Instance.CloseAllPopups();  // closes popups of events, which come first
            Host.Run(1);
        }
        var store = Player.EventConfigData;
        // Removes the other bundles before the club is introduced and updated, so that a single
        // ticket is left.
        if (hasOneTicket)
        {
            store.ZimoClubFestivalBundle = null;
            store.ZimoClubVipBundle = null;
            store.ZimoClubBackstageBundle = null;
        }
        Club.Introduce();
        Club.UpdateRun();
        prepare?.Invoke();
        Game.TryRunNext();
    }

    /// <summary>
    /// Searched for at each use, because the map may have created the button again since the last
    /// one.
    /// </summary>
    private EventButton ClubButton => App.Root.Find<EventButton>($"{Club.Name}")!;

    /// <summary>
    /// A popup that the player had asked for opens together with the tutorial. Meanwhile the map's buttons are hidden,
    /// also the one to which the hand points.
    /// </summary>
    [Fact]
    public void The_lessons_hand_still_points_at_the_club_after_a_popup_has_covered_it()
    {
        BeginLesson();
        // Follows the start of the lesson without a frame in between, so the popup and the lesson
        // really open together.
        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(2);
        var hand = App.Root.Find<TutorialZimoClub>()!.Find<TutorialHandHelper>()!;
        // The hand keeps its position in its own coordinates, so it is converted to the screen's
        // before the distance to the button is measured. Up to 100 is close enough.
        Assert.InRange((hand.ToScreenPosition(hand.startPos) - ClubButton.Center).Length(), 0, 100);
    }

    [Fact]
    public void The_back_key_ends_the_lesson_and_does_not_ask_whether_to_leave_the_game()
    {
        BeginLesson();
        WaitForNode<TutorialZimoClub>(_ => true);
        Host.Run(1);
        Host.Press(Key.Escape);
        Host.Run(1);
        Assert.Null(App.Root.Find<TutorialZimoClub>());
        // A question about leaving would be an open popup.
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Fact]
    public void The_lesson_is_skipped_if_it_was_completed_on_another_device()
    {
        // The other device's progress arrives before the next step is chosen. Later the lesson
        // would already have begun.
        BeginLesson(() => Player.Tutorials.FromDatabaseFormat(ServerCopy.Write(
            (nameof(TutorialSave.completedTutorialsIds), new[] { TutorialType.ZimoClub }))));
        Host.Run(5);
        Assert.Null(App.Root.Find<TutorialZimoClub>());
    }

    [Fact]
    public void Zimo_only_shows_the_way_into_the_club_if_there_is_just_one_ticket()
    {
        BeginLesson(hasOneTicket: true);
        WaitForNode<TutorialZimoClub>(_ => true);
        Host.Run(1);
        Host.Tap(ClubButton);
        Assert.Single(WaitForNode<ZimoClubPopup>(_ => true).All<ZimoClubTicket>());
        Host.Run(1);
        // Inside the club neither a further lesson nor a speech bubble may follow.
        Assert.Null(App.Root.Find<ScreenTutorial>());
        Assert.Null(App.Root.Find<SpeechBubble>());
    }

    [Fact]
    public void The_level_opens_after_the_lesson_if_play_was_pressed_before_it()
    {
        BeginLesson(() =>
        {
            // Play is pressed while the map is busy with popups, so the level has to wait until
            // the lesson is done.
            Game.mapState = SelectLevelState.AutoshowPopups;  // as when the popup of another event closes
            HotStreakController.Instance.MarkEncountered();
            PlayLevelButtonUi.PlayNextLevel();
        });
        WaitForNode<TutorialZimoClub>(_ => true);
        Host.Run(1);
        Host.Tap(ClubButton);
        WaitForNode<TicketsTutorial>(_ => true);
        Host.Run(1);
        // Closing the club is enough to bring up the waiting level; play isn't pressed again.
        PopupManager.Instance.ClosePopupByType(PopupType.ZimoClub);
        WaitForNode<LevelPlayPopup>(_ => true);
    }

    /// <summary>On the map Zimo shows the way into the club, and there he explains two tickets.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_lesson_leads_into_the_club_and_through_its_tickets(bool usesKey)
    {
        BeginLesson();
        WaitForNode<TutorialZimoClub>(_ => true);
        Club.stateChanged.Raise();  // the map creates the club's button again
        Host.Run(1);
        // On the map a tap beside the button doesn't end the lesson. Inside the club, a tap
        // anywhere moves it on.
        Host.Tap(App.Root);
        Host.Run(1);
        Assert.NotNull(App.Root.Find<TutorialZimoClub>());
        if (usesKey) Host.Press(Key.Enter);  // enter presses the button to which the hand points
        else Host.Tap(ClubButton);
        WaitForNode<TicketsTutorial>(_ => true);
        // Each of the four steps waits for a tap, and the fourth tap ends the lesson and marks it
        // as completed.
        for (int step = 1; step <= 4; step++)
        {
            Assert.NotNull(App.Root.Find<SpeechBubble>()!.Find<TapToContinue>());
            Host.Tap(App.Root);
            Host.Run(.6f);
        }
        Assert.Null(App.Root.Find<TicketsTutorial>());
        Assert.True(SaveSystem.GetData<ZimoClubSave>().TutorialSeen);
        Assert.True(Player.IsTutorialCompleted(TutorialType.ZimoClub));
        // Shows that the lesson no longer blocks the tickets: the tap reaches the button and opens
        // the payment.
        Tap("buy Intro");
        WaitForNode<PlayMoneyCard>(_ => true);
    }
}
