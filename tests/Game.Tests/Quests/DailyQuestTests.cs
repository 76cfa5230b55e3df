/// <summary>
/// Checks the daily quests by raising game events, moving the clock and tapping the real popups,
/// then comparing scores, wallet and what is on screen. The constructor fixes the time at noon UTC
/// and the player at level 40, so the first day's quests are known. A typical test sets the quests
/// up with Init, earns score through Win, lets frames pass with Host.Run or Host.Step, and reads
/// the result from the player's save. Popup tests need those frames, because transitions and flying
/// rewards only move on while the host runs.
/// </summary>
public sealed class DailyQuestTests : GameTestBase
{
    /// <summary>
    /// Asks the player for the save at each use, so that after KillAndRestart a test reads the
    /// player's current save and not an object kept from before the restart.
    /// </summary>
    private static DailyQuestSave Quests => Player.DailyQuests;

    public DailyQuestTests()
    {
        Now = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);
        Player.SetLevelAndChapter(40, false);
    }

    /// <summary>
    /// Raises the event that comes before the end of a level, without playing one. With no mistakes
    /// given, a win also counts for the flawless quest.
    /// </summary>
    private static void Win(int times = 1, int mistakes = 0)
    {
        for (int i = 0; i < times; i++)
            GameManager.OnBeforeEndGameCore.Raise(new LevelStats { passed = true, mistakesMade = mistakes });
    }

    /// <summary>
    /// Moves the clock by whole days, backwards if the number is negative, and then calls Init,
    /// which decides whether new quests are due. Tests that set Now directly skip this Init on
    /// purpose, to see what happens while the game keeps running.
    /// </summary>
    private void NextDay(int days = 1)
    {
        Now = Now.AddDays(days);
        Quests.Init();
    }

    [Fact]
    public void Quests_of_the_first_day_are_paid_once_even_after_a_crash()
    {
        Quests.Init();
        // The first quest is complete from the start, 1 of 1, so there is something to claim
        // before any level is won.
        Assert.Equal([(1, 1), (0, 5), (0, 11)], Quests.Quests!.Select(q => (q.score, q.requiredScore)));
        Win(6);  // both quests that count levels go on at the same time
        // Six wins fill the second quest only to its limit of 5, while the third stands at 6 of
        // 11. That one can't be claimed yet, and it holds back the master reward too.
        Assert.Equal([1, 5, 6], Quests.Quests!.Select(q => q.score));
        Assert.False(Quests.ClaimReward(Quests.Quests![2]));
        Assert.False(Quests.ClaimMasterRewards());
        int energy = Wallet.Get(Consumable.Energy);
        Assert.True(Quests.ClaimReward(Quests.Quests![1]));
        // One frame passes between the claim and the kill. What the game has stored by then must
        // be enough to refuse a second payment.
        Host.Step();

        KillAndRestart();
        Quests.Init();
        Assert.False(Quests.ClaimReward(Quests.Quests![1]));
        Assert.Equal(energy + 100, Wallet.Get(Consumable.Energy));
        // The score of 6 has survived the restart as well: 6 + 5 = 11 completes the third quest.
        Win(5);
        int coinsBefore = Coins;
        // The master reward asks for completed quests, not for claimed ones: the first and third
        // are still unclaimed here. The second call must pay nothing, so the coins rise by 100
        // once.
        Assert.True(Quests.ClaimMasterRewards());
        Assert.False(Quests.ClaimMasterRewards());
        Assert.Equal(coinsBefore + 100, Coins);
        Assert.True(Game.AttentionIndicatorSpawner.IsIndicatorActive(AttentionIndicatorType.Quests));
    }

    /// <summary>The server may open missions before there are quests. Their popup would be empty then.</summary>
    [Theory, InlineData(3, 6), InlineData(6, 6), InlineData(9, 9)]
    public void Quests_introduce_themselves_when_there_are_some(int missionsUnlock, int expectedLevel)
    {
        ConfigVariables.OnboardingMissionsUnlock = missionsUnlock;
        int level = 0;
        // Climbs level by level until the introduction is queued, so the loop ends at the first
        // level that brings it. The cases show that the later of level 6 and the unlock level
        // counts: 3 gives 6, 9 gives 9.
        do
        {
            Player.Levels.currentLevel = ++level;
            Game.CheckForMapInteraction(level, isPassed: true);
        }
        while (!Game.ContainsMapInteractionType(typeof(InteractionShowDailyQuestsLater)));
        Assert.Equal(expectedLevel, level);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_quest_tutorial_lets_the_player_tap_only_the_reward(bool isResized)
    {
        Quests.Init();
        var bottomBar = App.Root.Add(new BottomBar { Anchor = Place.Bottom });
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        var popup = PopupManager.Instance.RetrievePopupBaseByType(PopupType.ShowQuests)!;
        Host.Run(2);
        // Neither this tap nor the one on the bottom bar may do anything during the tutorial. If
        // one got through, the popup would not be open any more at the check below.
        Host.Tap(popup.Find<BigButton>("play")!);
        Host.Tap(bottomBar.Find<BottomButton>()!);
        Host.Run(1);
        Assert.True(PopupManager.Instance.IsAnyPopupOpened());
        Host.Run(3);
        int framesDrawn = 0;
        // Counts how many of 300 frames are really drawn while the tutorial waits for a tap. Up to
        // 60 are allowed, so the pointing hand may move now and then but not all the time.
        for (int frame = 0; frame < 300; frame++)
        {
            Host.Step();
            if (!App.IsIdle) framesDrawn++;
        }
        Assert.InRange(framesDrawn, 0, 60);  // the hand may point for minutes, so the game must rest meanwhile
        if (isResized) App.Resize(700, 900);  // the light of the tutorial moves along with the quest
        Host.Run(1);
        int energyBefore = Wallet.Get(Consumable.Energy);
        Host.Tap(popup.Find<BigButton>("claim")!);
        Host.Run(4);
        // The claim pays 100 energy and also ends the tutorial, which is why the close button
        // works right after it.
        Assert.Equal((energyBefore + 100, false), (Wallet.Get(Consumable.Energy), Quests.ShowDailyQuestTutorial));
        Host.Tap(popup.Find<RoundButton>("close")!);
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    /// <summary>In half a screen, each page has its own picture at the left.</summary>
    [Theory, InlineData(1100, 900), InlineData(450, 975)]
    public void The_card_stays_as_it_is_when_the_other_page_opens(int width, int height)
    {
        App.Resize(width, height);
        Player.SetLevelAndChapter(60, false);
        Quests.Init();
        Quests.ShowDailyQuestTutorial = false;
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        Host.Run(2);
        var popup = App.Root.Find<ShowQuestsPopup>()!;
        var card = popup.Find<PopupCard>()!;
        var (cardBefore, pictureBefore) = (card.Bounds, FindPicture());
        // Goes to the other page and back again, so a shift that only appears on returning is
        // found too.
        foreach (var page in new[] { PopupType.Achievements, PopupType.ShowQuests })
        {
            popup.SetupContentByPopupType(page);
            Host.Run(1);
            Assert.Equal(page == PopupType.Achievements, popup.Find<AchievementsPage>() != null);
            Assert.Equal(cardBefore, card.Bounds);
            // The picture is compared only in the wide window. In the narrow one, just the card
            // has to keep its place.
            if (width > height) Assert.Equal(pictureBefore, FindPicture());
        }

        // Single fails if two pictures are visible or none is, so this also checks that the page
        // which was left has hidden its picture.
        SkiaSharp.SKRect FindPicture() => card.All<PictureWindow>().Single(picture => picture.IsVisible).Bounds;
    }

    /// <summary>
    /// Covers the popup 0.1 or 2 seconds after its opening transition, to catch the tutorial at two
    /// different points of its course.
    /// </summary>
    [Theory, InlineData(.1f), InlineData(2)]
    public void The_quest_tutorial_pauses_while_another_popup_covers_it(float secondsOpen)
    {
        Quests.Init();
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        Assert.True(Host.RunUntil(() => !App.Root.Find<ShowQuestsPopup>()!.popuper.IsTransitioning));
        Host.Run(secondsOpen);
        // Shows the settings on top and leaves the quests open below. Closing the settings must
        // then bring back exactly one speech bubble: none would mean that the tutorial is stuck,
        // two that it was started twice.
        PopupManager.Instance.ShowPopupNow(PopupType.Settings, showOverCurrentPopup: true);
        Host.Run(2);
        Assert.Empty(App.Root.All<SpeechBubble>());
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Host.Run(2);
        Assert.Single(App.Root.All<SpeechBubble>());
    }

    [Fact]
    public void The_quest_tutorial_can_be_left_if_its_quest_was_claimed_on_another_device()
    {
        Quests.Init();
        // Five wins complete the second quest, so a claim button remains although the first quest
        // counts as collected.
        Win(5);
        // Sets the flag directly instead of calling ClaimReward, as a save from another device
        // would: the quest is collected, but nothing was paid here.
        Quests.Quests![0].rewardsCollected = true;
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        Host.Run(5);
        var popup = App.Root.Find<ShowQuestsPopup>()!;
        Host.Tap(popup.Find<BigButton>("claim")!);
        Host.Run(4);
        Host.Tap(popup.Find<RoundButton>("close")!);
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Fact]
    public void An_interrupted_quest_tutorial_comes_again_at_the_next_start()
    {
        Player.AcceptTC();
        for (int start = 0; start < 2; start++)
        {
            ZimoweaveGame.Start(App);
            // Other popups may come first at a start. Whatever is in front gets closed until the
            // quest popup is there and its transition is over, or the time limit of 30 runs out.
            Assert.True(Host.RunUntil(() =>
            {
                if (PopupManager.Instance.popupStack.Front is { } front and not ShowQuestsPopup) front.Close();
                return App.Root.Find<ShowQuestsPopup>() is { popuper.IsTransitioning: false };
            }, 30));
            Host.Run(2);
            // Only the first start is cut off, two seconds after the popup has settled. The second
            // must show the tutorial anew and let it be finished by the claim.
            if (start == 0) KillAndRestart();
        }
        Host.Tap(App.Root.Find<ShowQuestsPopup>()!.Find<BigButton>("claim")!);
        Host.Run(4);
        Assert.False(Quests.ShowDailyQuestTutorial);
    }

    /// <summary>The popup stays open for the other quests, whatever happens meanwhile.</summary>
    [Fact]
    public void Quests_of_yesterday_can_be_claimed_until_the_popup_is_closed()
    {
        Player.SetLevelAndChapter(60, false);
        var popup = OpenWithCompletedQuests();
        // Searches anew at each call, because a claim button disappears once its quest is paid.
        var findClaimButtons = () => popup.All<BigButton>().Where(button => button.Name == "claim").ToArray();
        Assert.Equal(3, findClaimButtons().Length);
        Host.Tap(findClaimButtons()[0]);
        Host.Run(6);
        Assert.Equal((2, false), (findClaimButtons().Length, popup.Ended));

        // The day changes while the popup is open, without a call of Init. Changing pages there
        // and back must not bring the new quests either.
        Now = Now.AddDays(1);
        Host.Run(2);
        popup.SetupContentByPopupType(PopupType.Achievements);
        Host.Run(2);
        popup.SetupContentByPopupType(PopupType.ShowQuests);
        Host.Run(2);
        int energy = Wallet.Get(Consumable.Energy), coins = Coins;
        Host.Tap(findClaimButtons()[0]);
        Host.Run(6);
        // Adds energy and coins together, so the check holds whichever of the two this quest pays.
        Assert.True(Wallet.Get(Consumable.Energy) + Coins > energy + coins);
        Assert.Equal(0, Quests.day);

        var lastChance = popup.All<Label>().Single(label => label.Text == Text.Quests("last_chance_claim"));
        // Claiming the master reward must not hide the notice, because one quest is still unpaid.
        // Only the claim of that last quest takes it away.
        Quests.ClaimMasterRewards();
        Assert.Equal(1, lastChance.Opacity);
        Host.Tap(findClaimButtons()[0]);
        Assert.Equal(0, lastChance.Opacity);
        popup.Close();
        Host.Run(1);
        // Closing the popup is what lets the new day begin: the day was still 0 while it was open.
        Assert.Equal(1, Quests.day);
    }

    /// <summary>
    /// Opens the popup with three claimable quests, since eleven wins reach the limits 1, 5 and 11.
    /// The tutorial has to be off, as it would block taps on anything but its one reward. The five
    /// seconds let the popup settle before a test taps.
    /// </summary>
    private ShowQuestsPopup OpenWithCompletedQuests()
    {
        Quests.Init();
        Quests.ShowDailyQuestTutorial = false;
        Win(11);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        Host.Run(5);
        return App.Root.Find<ShowQuestsPopup>()!;
    }

    [Fact]
    public void The_last_chance_notice_stays_hidden_if_all_quests_were_claimed()
    {
        var popup = OpenWithCompletedQuests();
        // Claims one quest after another until no claim button is found, with time for each reward
        // to fly.
        while (popup.Find<BigButton>("claim") is { } claim)
        {
            Host.Tap(claim);
            Host.Run(6);
        }
        Quests.ClaimMasterRewards();
        Now = Now.AddDays(1);
        Host.Run(2);
        Assert.Equal(0, popup.All<Label>().Single(label => label.Text == Text.Quests("last_chance_claim")).Opacity);
    }

    [Fact]
    public void The_master_reward_can_be_claimed_while_coins_are_still_flying()
    {
        var popup = OpenWithCompletedQuests();
        Host.Tap(popup.Find<BigButton>("claim")!);
        Host.Run(2);
        // Makes sure that the reward is still on its way. Otherwise the tap on the master button
        // would prove nothing.
        Assert.NotNull(popup.Find<ClaimedRewards>());
        Host.Tap(popup.Find<BigButton>("master")!);
        Assert.True(Quests.MasterRewardClaimed);
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() != null, 3));
    }

    [Fact]
    public void A_prize_lands_before_the_next_one_hides_the_counters()
    {
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        var popup = OpenWithCompletedQuests();
        var coins = App.Root.Find<CoinsUiIndicator>()!;
        List<float> offsets = [];
        // Notes how far the coin counter is from its place whenever a reward lands. An offset of 0
        // means that the counter was fully in view at that moment.
        App.Listen(ArrivingRewards.Landed, _ => offsets.Add(coins.Translation.Y));
        Host.Tap(popup.Find<BigButton>("claim")!);
        Assert.True(Host.RunUntil(() => !popup.Find<ClaimedRewards>()!.Touchable));
        Host.Run(.5f);  // it flies now
        Host.Tap(popup.All<BigButton>().First(button => button is { Name: "claim", IsVisible: true }));
        // Both rewards must be on screen together, or the test would miss the overlap it is about.
        Assert.Equal(2, popup.All<ClaimedRewards>().Count());
        Host.Run(8);
        // Needed because Assert.All also passes for an empty list, so without a landing the next
        // check would be worthless.
        Assert.NotEmpty(offsets);
        Assert.All(offsets, offset => Assert.Equal(0, offset));
    }

    [Fact]
    public void The_play_button_slides_to_the_middle_after_the_gift_was_claimed()
    {
        var playButton = OpenWithCompletedQuests().Find<BigButton>("play")!;
        float startX = playButton.Center.X, lastX = startX, largestStep = 0;
        // Measures the movement at the end of each frame. Start and end position alone could not
        // tell a slide from a jump.
        App.Listen(App.FrameEnd, _ =>
        {
            largestStep = MathF.Max(largestStep, MathF.Abs(playButton.Center.X - lastX));
            lastX = playButton.Center.X;
        });
        Host.Tap(App.Root.Find<BigButton>("master")!);
        Host.Run(5);
        Host.Tap(App.Root.Find<RewardPopup>()!.Find<BigButton>("continue")!);
        Host.Run(3);
        Assert.InRange(playButton.Center.X, 0, startX - 100);
        // The lower limit shows that the button moved at all, the upper one that no single frame
        // carried it further than 60.
        Assert.InRange(largestStep, 1, 60);
    }

    [Fact]
    public void New_quests_come_once_per_day_even_if_the_clock_is_changed()
    {
        Quests.Init();
        Win(5);
        Now = Now.AddDays(1);
        Quests.CheckQuestsSetup();
        Assert.Equal(0, Quests.day);  // finished quests wait to be claimed
        // Tries the third quest too, though it stands at 5 of 11. It stays unfinished and doesn't
        // hold back the new day.
        Quests.Quests!.ForEach(quest => Quests.ClaimReward(quest));
        Quests.CheckQuestsSetup();
        Assert.Equal(1, Quests.day);
        NextDay(-1);
        Assert.Equal(1, Quests.day);  // the clock was set back: the quests stay
        NextDay(1);
        Assert.Equal(1, Quests.day);
        NextDay(365);
        Assert.Equal(2, Quests.day);
        NextDay(-365);
        Assert.Equal(2, Quests.day);  // the clock was a year ahead, and is right again
        // It is now 12 March 2026, long before the date in 2027 on which day 2 began, and still
        // day 3 comes. Waiting for a date later than the latest one seen would leave the player
        // without new quests for a year.
        NextDay();
        Assert.Equal(3, Quests.day);
    }

    [Fact]
    public void Every_day_holds_three_different_quests_that_can_be_done()
    {
        Quests.Init();
        // Leaves the first day behind, where two quests rise with the same wins and so don't
        // differ as the later ones must.
        NextDay();
        for (int i = 0; i < 60; i++)
        {
            // Copied before the day changes, since the save goes on using its own list. The index
            // is the difficulty, so an easy quest is compared with the easy one before.
            var yesterday = Quests.yesterdayCounter.ToArray();
            NextDay();
            var today = Quests.Quests!;
            Assert.Equal([0, 1, 2], today.Select(q => q.difficulty));
            Assert.Equal(3, today.DistinctBy(q => q.counter).Count());
            Assert.All(today, quest => Assert.NotEqual(yesterday[quest.difficulty], quest.counter));
            Assert.All(today, quest => Assert.NotEqual(QuestCategory.Liveops, quest.pool));

            // Takes the three places in turn, so each is switched 20 times in 60 days. The switch
            // must show in the list already held in today.
            var oldQuest = today[i % 3];
            Quests.SwitchQuests(oldQuest);
            Assert.NotEqual(oldQuest.name, today[i % 3].name);
            Assert.Equal(3, today.DistinctBy(q => q.counter).Count());
        }
        var completed = Quests.Quests![0];
        // A completed quest can't be switched away, or the player would lose a reward already
        // earned.
        completed.RaiseScoreTo(completed.requiredScore);
        Quests.SwitchQuests(completed);
        Assert.Contains(completed, Quests.Quests);
    }

    [Fact]
    public void A_mistake_resets_the_flawless_quest_unless_it_is_completed()
    {
        Quests.Init();
        // The flawless quest is looked up on the second day, as the first has its own fixed set.
        NextDay();
        var flawless = Quests.Quests!.Single(q => q.type == DailyQuestType.LevelNoMistake);
        Win(2);
        // The mistake takes back the two wins at once. The win that follows was made with a
        // mistake, so it adds nothing and the score stays 0.
        GameManager.OnMistakeMade.Raise();
        Win(1, mistakes: 1);
        Assert.Equal(0, flawless.score);
        Win(3);
        GameManager.OnMistakeMade.Raise();
        Assert.Equal((3, true), (flawless.score, flawless.completed));
    }

    [Fact]
    public void Daily_quests_are_restored_from_the_server_copy()
    {
        Quests.Init();
        Win(5);
        Quests.ClaimReward(Quests.Quests![1]);
        string copy = Quests.ToDatabaseFormat();
        var restored = new DailyQuestSave();
        restored.FromDatabaseFormat(copy);
        Assert.Equal(copy, restored.ToDatabaseFormat());
        // The day in this text is readable but the quest list is broken. Reading must fail as a
        // whole: if day 7 were taken over before the error, the comparison below would notice.
        Assert.ThrowsAny<Exception>(() => restored.FromDatabaseFormat("""{"day":"7","quests":"[{"}"""));
        Assert.Equal(copy, restored.ToDatabaseFormat());
    }

    [Fact]
    public void Zimo_climbs_on_after_a_look_at_the_achievements()
    {
        Player.SetLevelAndChapter(100, false);
        Quests.Init();
        Quests.ShowDailyQuestTutorial = false;
        Quests.Quests![0].RaiseScoreTo(Quests.Quests[0].requiredScore);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        var zimo = App.Root.Find<QuestHill>()!.Climber;
        float startX = zimo.Offset.X;
        // Waits until the climb has begun, so the change of tabs interrupts it halfway.
        Assert.True(Host.RunUntil(() => zimo.Offset.X > startX, 3));
        var tabs = App.Root.All<Tab>().ToArray();
        Host.Tap(tabs[1]);
        Host.Run(1);
        Host.Tap(tabs[0]);
        Host.Run(3);
        // One of three quests is complete, and the label says so only if the hill has caught up
        // after the interruption.
        Assert.Contains(App.Root.Find<QuestHill>()!.All<BarLabel>(), label => label.Text == "1/3");
    }
}
