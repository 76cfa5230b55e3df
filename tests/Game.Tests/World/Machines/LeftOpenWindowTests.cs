/// <summary>Something that was left open in a window pays only once, wherever the player goes on.</summary>
public sealed class LeftOpenWindowTests : MachinesTestBase
{
    /// <summary>
    /// The popup that is due pays something, and may have done so on the other machine. So it waits until the player is
    /// back.
    /// </summary>
    /// <param name="hasSlept">True if the computer has slept, and wakes up in this very frame.</param>
    [Theory, InlineData(true, false), InlineData(false, false), InlineData(true, true)]
    public void A_popup_due_in_an_unattended_window_waits_for_the_player(bool isOnline, bool hasSlept)
    {
        // The window counts as unattended in two ways here. Either 70 seconds pass without any
        // input, or the sleep time jumps by an hour just before the popup falls due, with no frame
        // in between.
        var first = StartAccount(level: 61, coins: 300).SwitchTo();
        Device.Instance.IsOnline = () => isOnline;
        if (!hasSlept) machines.Run(70);
        // Statics such as Game, Player and PopupManager.Instance belong to the current machine,
        // and Run may leave a different one current. So MakeCurrent comes again after a Run,
        // before the statics are used.
        first.MakeCurrent();
        if (hasSlept) first.App.DeviceSleepTime += 3600;
        Game.AddMapInteraction(new InteractionShowDailyQuestsLater());
        Game.ShowDueInteractions();
        machines.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        // A wheel movement of zero scrolls nothing and clicks nothing, but is input all the same,
        // so it shows that the player is back.
        first.MakeCurrent().App.Input.Wheel(default, 0);
        machines.Run(2);
        first.MakeCurrent();
        // The popup was held back and not dropped: it opens without being added a second time.
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.ShowQuests));
    }

    /// <summary>
    /// A level was left open. Winning it reaches a safe of the rocket, and a milestone of the flower fest.
    /// </summary>
    /// <param name="replyDelay">The delay of each answer to the machine on which the level was left open.</param>
    /// <param name="secondsBeforeWin">The time between the player's return to that machine and the win there.</param>
    [Theory, InlineData(true, 0, 0), InlineData(true, 0, 3), InlineData(true, 1.5f, 1), InlineData(false, 1.5f, 0)]
    [InlineData(true, 2.7f, .7f)]
    public void Event_milestones_of_a_level_open_on_two_devices_pay_once(bool isWonElsewhere, float replyDelay,
        float secondsBeforeWin)
    {
        // The date has to lie in both events, because the test uses the controllers of the two
        // directly.
        var first = StartWithEvents(new(2026, 5, 29, 12, 0, 0, DateTimeKind.Utc));
        MapChecks.CheckForEvents();
        // Both events stand one point below their first milestone, so a single win is enough to
        // reach it in each. The saves come before the second machine starts, which can then load
        // this state.
        Fest.PlayerData.Score = Fest.Milestones[0].ScoreRequired - 1;
        Fest.PlayerData.Save();
        Flight.PlayerData.Progress = Flight.EventData!.rewardsMilestones[0] - 1;
        Flight.PlayerData.Save();
        machines.Run(1);
        // Both machines report into this one list. It is a list and not a set so that a milestone
        // paid on both machines appears twice and fails the comparison.
        List<string> paidReasons = [];
        // The same player ID makes this a second device of the same account, not another player.
        var second = machines.Add(Player.UniqueID!).Start();
        // The level has to be open on both machines before either wins. Otherwise the second would
        // begin it with the milestones already paid.
        Begin(second);
        second.App.SetFocus(false);
        Begin(first.SwitchTo());
        // Without this win the second machine has to pay by itself, which shows that the
        // protection against double payment doesn't swallow a payment that is due.
        if (isWonElsewhere) Win(first);
        first.App.SetFocus(false);
        second.MakeCurrent();
        // The delay is set after the level has opened, so it doesn't slow down the start, but
        // before the focus returns, so it applies to the answers that follow the return.
        second.ReplyDelay = replyDelay;
        second.App.SetFocus(true);
        // This decides whether the win comes before or after the answers. With a delay of 1.5 and
        // a wait of 1 second, the player wins before an answer can arrive; with 0 and 3, there was
        // plenty of time for it.
        machines.Run(secondsBeforeWin);
        Win(second);
        // Which event pays first doesn't matter, so the reasons are sorted, and the expected ones
        // are written in that order.
        Assert.Equal(["get_reward_flower_fest_milestone_1", "get_reward_rocket_rise_bronze_0"], paidReasons.Order());
        Assert.Equal((1, 1), (Fest.PlayerData.ClaimedMilestones, Flight.PlayerData.ClaimedMilestones));

        // Opens the level on this machine and starts listening there. It must run once per
        // machine, as a second call would register the listeners again and count payments double.
        void Begin(Machine machine)
        {
            machine.MakeCurrent();
            SaveSystem.GetData<ZimoClubSave>().SetTutorialSeen();
            // The listener hangs on the analytics of the machine that is current now, so this has
            // to follow MakeCurrent.
            ListenForPayments("reward_flower", paidReasons.Add);
            ListenForPayments("reward_rocket", paidReasons.Add);
            Game.StartLevel(60);
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
            machines.Run(5);
        }

        // Wins the open level and goes back to the map, with time for the milestones to pay there.
        // The map is cleared at the end.
        void Win(Machine machine)
        {
            machine.MakeCurrent();
            Game.EndGame(true);
            machines.Run(1);
            // The run above may have made the other machine current, and the scene must change on
            // the one that has won.
            machine.MakeCurrent();
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
            machines.Run(5);
            machine.ClearMap();
        }
    }

    /// <summary>
    /// This is looked up at each use and not kept in a field, since each machine has its own
    /// controllers. A stored one would still point to the first machine after a switch.
    /// </summary>
    private static RadiviRozoEventController Fest => EventsManager.Get<RadiviRozoEventController>();
    private static ZoruzaDoduEventController Flight => EventsManager.Get<ZoruzaDoduEventController>();

    /// <summary>Players can't leave the gifts of a storm before they have picked one.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Storm_gifts_left_open_in_a_window_pay_once(bool isPickedElsewhere)
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        Storm.UpdateRun();
        // Exactly the amount of the first cloud, so one cloud is full and its gifts are due.
        Storm.PlayerData.energyCollected = Storm.EventData!.Clouds[0].Amount;
        Storm.PlayerData.Save();
        PopupManager.Instance.ShowPopupNow(PopupType.StormEvent);
        machines.Run(5);
        first.MakeCurrent().App.SetFocus(false);
        // Taken before either machine can pay, so the difference at the end covers a pick on the
        // second machine as well as one on the first.
        int startCoins = Coins;
        second.SwitchTo();
        // The gifts must not be empty. This proves that the second machine had received the
        // collected energy and has really paid, as the case would otherwise test nothing.
        if (isPickedElsewhere) Assert.NotEmpty(Storm.Claim());
        machines.Run(2);
        // No frame runs between the focus and the tap, so the tap meets the gifts as they were
        // left, before newer data can replace them.
        first.MakeCurrent().App.SetFocus(true);
        first.Host.Tap(first.App.Root.Find<RewardPackage>()!);  // the click that brings the window to the front
        machines.Run(12);
        first.MakeCurrent();
        // if there was newer data, the gifts have opened again
        if (first.App.Root.Find<RewardPackage>() is { } again) first.Host.Tap(again);
        machines.Run(5);
        first.SwitchTo();
        Assert.Equal(1, Storm.PlayerData.cloudsCollected);
        // The gifts vary, so this is a range. It still rules out a double payment: two picks of at
        // least 100 coins would give 200 or more, well above 140.
        Assert.InRange(Coins - startCoins, 100, 140);
    }

    private static StormEventController Storm => EventsManager.Get<StormEventController>();

    /// <summary>Players can't leave the submarine while one of its wheels waits.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_submarine_wheel_left_open_in_a_window_pays_once(bool isTurnedElsewhere)
    {
        var first = StartWithEvents(new(2026, 5, 25, 12, 0, 0, DateTimeKind.Utc));
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        Climb.UpdateRun();
        Climb.ShowInfoPopupOnFirstOpen = false;
        // Progress stands exactly at the first milestone, so the wheel with index 0 is the one
        // that waits. It is "wheel0" in the popup and CollectReward(0) in the controller.
        Climb.PlayerData.progress = Climb.EventData!.rewardsMilestones[0];
        Climb.PlayerData.Save();
        PopupManager.Instance.ShowPopupNow(PopupType.DavurezizEzirProgress);
        machines.Run(8);
        first.MakeCurrent().App.SetFocus(false);
        // A set of machines, as the question is who paid. Several reports from the same machine
        // count once, while a payment on both gives two entries. The loop variable is new in each
        // round, so each listener adds its own machine.
        HashSet<Machine> paid = [];
        foreach (var machine in new[] { second, first })
        {
            machine.MakeCurrent();
            ListenForPayments("reward_submarine", _ => paid.Add(machine));
        }
        second.SwitchTo();
        // A null here would mean that the second machine had no wheel to turn, and then the case
        // wouldn't test a double payment.
        if (isTurnedElsewhere) Assert.NotNull(Climb.CollectReward(0));
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(true);
        Spin();
        // if there was newer data, the wheel has opened again
        if (first.MakeCurrent().App.Root.Find<DavurezizEzirProgressPopup>() != null && Climb.HasUnpaidPrize) Spin();
        first.SwitchTo();
        // The save must hold one collected reward, and the set one paying machine. The first alone
        // would miss a wheel that paid on both machines but was recorded once.
        Assert.Single(Climb.PlayerData.collectedRewards);
        Assert.Single(paid);

        void Spin()
        {
            // The first tap chooses the wheel and the second turns it. Buttons are searched for
            // just before their tap, because the turn button is needed after the popup has reacted
            // to the first one. The turn gets 12 seconds to finish and pay.
            foreach (string button in (string[])["wheel0", "spin"])
            {
                first.Host.Tap(first.MakeCurrent().App.Root.Find<Button>(button)!);
                machines.Run(button == "wheel0" ? 2 : 12);
            }
        }
    }

    private static DavurezizEzirEventController Climb => EventsManager.Get<DavurezizEzirEventController>();

    /// <summary>
    /// Both machines show the same last die. The second throws it, and the tap on the first comes
    /// before that news has arrived.
    /// </summary>
    [Fact]
    public void The_last_die_left_in_a_window_is_thrown_once()
    {
        var first = StartWithEvents(new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc));
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        Dice.UpdateRun();
        // With a single roll, the throw on the second machine leaves none for the first, though
        // its window still shows the die.
        Dice.PlayerData.DiceRolls = 1;
        Dice.PlayerData.Save();
        Player.Tutorials.AddFinishedTutorialType(TutorialType.Vedarudo);
        PopupManager.Instance.ShowPopupNow(PopupType.Vedarudo);
        machines.Run(5);
        first.MakeCurrent().App.SetFocus(false);
        // One counter for both machines. The throw on the second already brings it to 1, so the
        // tap on the first must add nothing.
        int throws = 0;
        foreach (var machine in new[] { first, second })
        {
            machine.MakeCurrent();
            Game.Listen(Dice.onDiceRoll, () => throws++);
        }
        second.SwitchTo();
        Assert.NotNull(Dice.RollDice(new(Dice.EventData!, Dice.PlayerData)));
        machines.Run(2);
        // With answers a second late, the tap surely comes while the window still shows the old
        // state.
        first.ReplyDelay = 1;
        first.MakeCurrent().App.SetFocus(true);
        first.Host.Tap(first.App.Root.Find<DieThrowGesture>()!);
        machines.Run(12);
        Assert.Equal(1, throws);
    }

    private static VedarudoController Dice => EventsManager.VedarudoController;

    /// <summary>
    /// The endless board was left open overnight, and "Play" there also gives the tickets of the day. Or its
    /// introduction was left open, which leads to the first tickets.
    /// </summary>
    [Theory, InlineData(PopupType.EndlessEvent, "way on", 3), InlineData(PopupType.EndlessEventStart, "continue", 8)]
    public void Due_tickets_are_given_once(PopupType popup, string button, int dueTickets)
    {
        // Both cases end with 8 tickets. On the board, the first day's tickets are given before
        // the night and 3 more are due on the next day, so the first day gives 5. In the
        // introduction nothing has been given yet, so 5 + 3 = 8 are due at once.
        var first = StartWithEvents(new(2026, 3, 18, 12, 0, 0, DateTimeKind.Utc));
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        Endless.UpdateRun();
        if (popup == PopupType.EndlessEvent) Endless.GiveDueTickets();
        PopupManager.Instance.ShowPopupNow(popup);
        machines.Run(8);
        first.MakeCurrent().App.SetFocus(false);
        // The clock is shared by the machines, so the new day also begins for the window that was
        // left open.
        machines.Now = machines.Now.AddDays(1);
        second.SwitchTo();
        Endless.UpdateRun();
        // The second machine takes what is due first. The button in the old window would give the
        // same tickets again if it worked with the old data.
        Assert.Equal(dueTickets, Endless.GiveDueTickets());
        machines.Run(3);
        first.MakeCurrent().App.SetFocus(true);
        // Searches the popup in front, so that a button of the same name further down can't be
        // hit.
        first.Host.Tap(PopupManager.Instance.popupStack.Front!.Find<BigButton>(button)!);
        machines.Run(10);
        first.MakeCurrent();
        PopupManager.Instance.CloseAllPopups();
        first.SwitchTo();
        Assert.Equal(8, EndlessEventController.Tickets);
    }

    private static EndlessEventController Endless => EventsManager.Get<EndlessEventController>();

    /// <summary>The points of a game that the player begins before the newer data is loaded would be lost.</summary>
    [Fact]
    public void A_block_game_begins_only_after_a_sync()
    {
        var first = StartWithEvents(new(2026, 3, 13, 12, 0, 0, DateTimeKind.Utc));
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        Blocks.UpdateRun();
        PopupManager.Instance.ShowPopupNow(PopupType.ZimodokuLevelPlay);
        machines.Run(3);
        first.MakeCurrent().App.SetFocus(false);
        second.SwitchTo();
        Blocks.UpdateRun();
        // The second machine uses up the free attempt and scores 120 points, while the first still
        // offers to play with the old data.
        Blocks.FreeAttemptUsed();
        Blocks.UpdateScore(120);
        Blocks.PlayerData.Save();
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(true);
        first.Host.Tap(first.App.Root.Find<ZimodokuLevelPlayPopup>()!.Find<BigButton>("play")!);
        machines.Run(8);
        first.MakeCurrent();
        // Still being on the map shows that the tap started no game, and the 120 points show that
        // the newer data has arrived. Either alone would also hold if the tap had simply been
        // lost, or if the game had begun after loading.
        Assert.Equal((Scenes.LevelSelect, 120), (ZimoSceneManager.Instance.GetActiveScene(), Blocks.PlayerData.score));
    }

    private static ZimodokuEventController Blocks => EventsManager.Get<ZimodokuEventController>();

    /// <summary>The popup with the chests was left open, and on the next day the team has filled the first one.</summary>
    /// <param name="replyDelay">The delay of each answer to the machine with the popup. With 4 seconds, the game no
    /// longer waits for them.</param>
    [Theory, InlineData(0), InlineData(4)]
    public void A_chest_that_was_filled_overnight_pays_once(float replyDelay)
    {
        var first = StartWithEvents(new(2026, 3, 11, 12, 0, 0, DateTimeKind.Utc));
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        Chests.UpdateRun();
        Chests.ChooseMode(isSolo: false);
        Chests.PlayerData.qualifyingPassed = true;
        // One short of the first chest, so it is still closed today, and what the team adds
        // overnight fills it.
        Chests.PlayerData.chestScores[0] = Chests.Chests[0].RequiredRank - 1;
        Chests.PlayerData.Save();
        int coins = Coins;
        PopupManager.Instance.ShowPopupNow(PopupType.TreasureChest);
        machines.Run(8);
        first.MakeCurrent().App.SetFocus(false);
        second.SwitchTo();
        machines.Now = machines.Now.AddDays(1);
        machines.Run(8);
        second.MakeCurrent();
        // The second machine opens the event on the new day and has 8 seconds to pay, before the
        // player returns to the first.
        Chests.Open();
        machines.Run(8);
        first.ReplyDelay = replyDelay;
        first.MakeCurrent().App.SetFocus(true);
        machines.Run(12);
        // The delay is taken away again so that the last switch isn't held up by late answers.
        first.ReplyDelay = 0;
        first.SwitchTo();
        // The chest gives 140 coins, so a second payment would show as 280 more. Day must be 1 on
        // the first machine too, which shows that it has moved on to the next day.
        Assert.Equal((coins + 140, 1), (Coins, Chests.Day));
    }

    private static TreasureChestController Chests => EventsManager.Get<TreasureChestController>();

    /// <summary>
    /// What the player claims in the test below. It has to be public because it is a parameter of a
    /// public test method.
    /// </summary>
    public enum Claim { Quest, AllQuests, Letter, Achievement }

    /// <summary>The click that brings the window to the front hits the button that pays.</summary>
    [Theory]
    [InlineData(Claim.Quest), InlineData(Claim.AllQuests), InlineData(Claim.Letter), InlineData(Claim.Achievement)]
    [InlineData(Claim.Quest, false)]
    public void Quests_letters_and_achievements_left_open_in_a_window_pay_once(Claim claim,
        bool isClaimedElsewhere = true)
    {
        var first = StartAccount(level: 61, coins: 300);
        var quests = Player.DailyQuests;
        quests.ShowDailyQuestTutorial = false;
        quests.Quests!.ForEach(quest => quest.RaiseScoreTo(quest.requiredScore));
        // The reward for all quests is due once the single ones are collected, so these are marked
        // as such and only that reward remains.
        if (claim == Claim.AllQuests) quests.Quests.ForEach(quest => quest.rewardsCollected = true);
        // Uploaded before the second machine starts, so that it finds the same finished quests.
        // The achievements follow later, and reach it with the switch.
        WebServiceController.Instance.Upload(quests);
        machines.Run(1);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        Player.Achievements.AddStat(CustomStat.RegularTiles, 9999);
        WebServiceController.Instance.Upload(Player.Achievements);
        PopupManager.Instance.ShowPopupNow(claim == Claim.Letter ? PopupType.InGameMessages : PopupType.ShowQuests);
        machines.Run(5);
        first.MakeCurrent().App.SetFocus(false);
        HashSet<Machine> paid = [];
        foreach (var machine in new[] { second, first })
        {
            machine.MakeCurrent();
            ListenForPayments(claim switch { Claim.Letter => "msg", Claim.Achievement => "achievement", _ => "quest" },
                _ => paid.Add(machine));
        }
        second.SwitchTo();
        if (isClaimedElsewhere) ClaimReward();
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(true);
        // The button is tapped in the same frame in which the focus returns, before an answer can
        // change the popup.
        first.Host.Tap(FindClaimButton());
        machines.Run(12);
        // other newer data has opened the popup again
        if (!isClaimedElsewhere) first.Host.Tap(FindClaimButton());
        first.SwitchTo();
        // If nothing was claimed elsewhere, the first machine must have paid, so this also fails
        // if neither tap worked. Otherwise the second has paid already, and the first must not
        // join it.
        Assert.Single(paid);

        // Claims directly through the saves of the current machine, without any popup, so the
        // second machine must be current.
        void ClaimReward()
        {
            if (claim == Claim.Quest) Player.DailyQuests.ClaimReward(Player.DailyQuests.Quests![0]);
            if (claim == Claim.AllQuests) Player.DailyQuests.ClaimMasterRewards();
            if (claim == Claim.Letter)
                Player.MessagePlayerSave.ClaimMessageReward(Player.MessagePlayerSave.GetActiveMessages.First());
            if (claim != Claim.Achievement) return;
            Player.Achievements.CheckAchievements();
            Player.Achievements.ClaimAchievement(Player.Achievements.GetActiveAchievements()[0]);
        }

        // Searches anew at each call, since a popup that has opened again consists of new nodes.
        // For achievements it returns the last tab and not a button: their rewards open by
        // themselves once that page is shown.
        Node FindClaimButton() => claim switch
        {
            Claim.Letter => first.App.Root.Find<InGameMessagesPopup>()!.Find<Scroll>()!.Find<ZimoButton>()!,
            Claim.Achievement => first.App.Root.All<Tab>().Last(),
            _ => first.App.Root.Find<Button>(claim == Claim.Quest ? "claim" : "master")!,
        };
    }

    /// <summary>
    /// A door of the advent calendar, or a pack of the jigsaw, was bought on the other machine. With the newer data the
    /// event opens again, and shows it as bought.
    /// </summary>
    [Theory]
    [InlineData(12, 5, PopupType.AdventCalendar, "buy one", "door_2")]
    [InlineData(2, 24, PopupType.JigsawPuzzle, "buy", "barter")]
    public void An_event_item_bought_on_another_device_is_not_bought_again(
        int month, int day, PopupType screen, string button, string reason)
    {
        // The dates decide which event runs. On the 5th of December, door 2 has been missed and
        // can be bought.
        var first = StartWithEvents(new(2026, month, day, 12, 0, 0, DateTimeKind.Utc));
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        bool isCalendar = screen == PopupType.AdventCalendar;
        // The screen of the event opens first and the popup with the buy button on top of it, as
        // the screen is what must be open again in the end.
        PopupManager.Instance.ShowPopupNow(screen);
        if (isCalendar)
            PopupManager.Instance.ShowPopupNow(PopupType.AdventCalendarBuyout, new MissedDoor(2, (_, _) => { }));
        else PopupManager.Instance.ShowPopupNow(PopupType.JigsawBarterCorner);
        machines.Run(5);
        first.MakeCurrent().App.SetFocus(false);
        HashSet<Machine> paid = [];
        foreach (var machine in new[] { second, first })
        {
            machine.MakeCurrent();
            ListenForPayments(reason, _ => paid.Add(machine));
        }
        second.SwitchTo();
        // The purchase has to succeed on the second machine, or the tap on the first would be a
        // rightful one. Items paid for by watching an ad are left out, as the test listens for a
        // payment.
        if (isCalendar) Assert.NotNull(EventsManager.Get<AdventCalendarController>().BuyMissedDoor(2));
        else Assert.True(Jigsaw.BuyPack(Jigsaw.BarterItems.First(item => !item.watchAdd)));
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(true);
        first.Host.Tap(first.App.Root.Find<BigButton>(button)!);
        machines.Run(12);
        first.MakeCurrent();
        Assert.True(PopupManager.Instance.IsPopupOpened(screen));
        // Stricter than a count of one: it must be the second machine that paid, so a purchase
        // that moved to the first would fail as well.
        Assert.Equal([second], paid);
    }

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    /// <summary>
    /// The rewards of achievements open by themselves, but not if the player has left that page again.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Achievement_rewards_open_after_a_sync_only_if_their_page_is_still_open(bool staysOnPage)
    {
        // One machine is enough here. Losing the focus and getting it back starts the sync, and
        // the delay keeps it open while the player changes pages.
        var first = StartAccount(level: 61, coins: 300).SwitchTo();
        var quests = Player.DailyQuests;
        quests.ShowDailyQuestTutorial = false;
        quests.Quests![0].RaiseScoreTo(quests.Quests[0].requiredScore);
        Player.Achievements.AddStat(CustomStat.RegularTiles, 9999);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        machines.Run(2);
        first.ReplyDelay = 1;
        first.MakeCurrent().App.SetFocus(false);
        first.App.SetFocus(true);
        first.Host.Tap(first.App.Root.Find<Button>("claim")!);
        // The last tab holds the achievements. It is tapped while the answers are still on their
        // way, so its rewards have to wait.
        first.Host.Tap(first.App.Root.All<Tab>().Last());
        machines.Run(1);
        if (!staysOnPage) first.Host.Tap(first.MakeCurrent().App.Root.All<Tab>().First());
        machines.Run(5);
        first.MakeCurrent();
        // Opening the reward on another page would interrupt the player, so the popup is expected
        // exactly if the player has stayed.
        Assert.Equal(staysOnPage, PopupManager.Instance.IsPopupOpened(PopupType.Reward));
    }

    /// <summary>Anything that the player did there before the newer data is loaded would be lost.</summary>
    [Fact]
    public void The_pet_popup_closes_for_a_sync_and_opens_again()
    {
        var first = StartWithEvents(new(2026, 3, 7, 12, 0, 0, DateTimeKind.Utc));
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        EventsManager.Get<RavudadeController>().UpdateRun();
        PopupManager.Instance.ShowPopupNow(PopupType.Ravudade);
        machines.Run(15);  // the pet hatches
        first.MakeCurrent().App.SetFocus(false);
        // Read on the first machine before the second earns anything, as the base for the sum at
        // the end.
        int coins = Coins;
        second.SwitchTo().Earn(77);
        first.MakeCurrent().App.SetFocus(true);
        // Two separate waits, because a popup that never closed would satisfy the second one
        // alone. The conditions make the first machine current themselves, since they are checked
        // while the machines run.
        Assert.True(machines.RunUntil(() => first.MakeCurrent().App.Root.Find<RavudadePopup>() == null, 5));
        Assert.True(machines.RunUntil(() => first.MakeCurrent().App.Root.Find<RavudadePopup>() != null, 5));
        // The 77 coins from the other machine are there once the popup is back, so it has opened
        // with the newer data.
        Assert.Equal(coins + 77, Coins);
    }

    /// <summary>Some window managers pass clicks on to a window that isn't in front.</summary>
    [Fact]
    public void A_click_works_in_a_window_without_focus()
    {
        var first = StartAccount(level: 61, coins: 300).SwitchTo();
        var quest = Player.DailyQuests.Quests![0];
        quest.RaiseScoreTo(quest.requiredScore);
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        machines.Run(2);
        // The focus doesn't return before the tap, unlike in the other tests, so the click has to
        // pay without it.
        first.MakeCurrent().App.SetFocus(false);
        first.Host.Tap(first.App.Root.Find<Button>("claim")!);
        machines.Run(1);
        // This is the quest object from the start of the test, so the claim must have reached the
        // data that was already loaded.
        Assert.True(quest.rewardsCollected);
    }

    /// <summary>Reports each payment of the current game whose reason contains this text.</summary>
    private static void ListenForPayments(string reasonPart, Action<string> onPayment) =>
        Game.Listen(AnalyticsController.Instance.OnSendEvent, (analyticsEvent, _) =>
        {
            // Events without such a parameter, or with one that isn't text, give null here.
            string? reason =
                analyticsEvent.Parameters.FirstOrDefault(parameter => parameter.Name == "reason").Value as string;
            // The type is checked first, so the null of other events is never used. A currency
            // change is expected to carry a reason as text, and would throw here without one.
            if (analyticsEvent is CurrencyChangeEvent && reason!.Contains(reasonPart)) onPayment(reason);
        });
}
