/// <summary>The screen of the season pass: its tutorial, its ladder of prizes and its story.</summary>
public sealed class SeasonPassScreenTests : SeasonPassTestBase
{
    /// <summary>Leads the tutorial to its next message.</summary>
    private void TapBesideMessage() => Host.Click(new(30, 900));

    /// <summary>
    /// Begin gives no points, so the tutorial is due at first. 30 points cancel it, although the
    /// first tier needs 100. IsDue is asked twice because its answer has to follow the current
    /// points, not the state at the start of the season.
    /// </summary>
    [Fact]
    public void The_lesson_is_skipped_if_the_player_already_has_points()
    {
        Begin();
        Assert.True(SeasonPassTutorial.IsDue());
        GivePoints(30);
        Assert.False(SeasonPassTutorial.IsDue());
    }

    [Fact]
    public void The_lesson_repeats_its_sentence_after_another_popup_has_covered_it()
    {
        Begin();
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        Host.Run(2);
        // Assert.Single proves that exactly one bubble is up before its text is kept. Nobody taps
        // from here on, so the same text has to return once the settings are closed.
        string message = Assert.Single(App.Root.All<SpeechBubble>()).Message;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        Assert.Empty(App.Root.All<SpeechBubble>());
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Host.Run(2);
        Assert.Equal(message, Assert.Single(App.Root.All<SpeechBubble>()).Message);
    }

    [Fact]
    public void The_lesson_leads_through_the_quests_and_ignores_the_back_key()
    {
        Player.SetLevelAndChapter(60, false);
        Begin();
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        List<(PopupType Popup, string Text)> messages = [];
        // Each round lets a message appear, raises the back key and runs on before it reads the
        // screen. If the key closed the popup or the bubble, the recorded type would be wrong or
        // Assert.Single would fail. The tap comes last, so the next round meets the next message.
        while (messages.Count < 4)
        {
            Host.Run(2);
            App.Input.BackKey.Raise();
            Host.Run(1);
            messages.Add((PopupManager.Instance.GetCurrentPopupType(),
                Assert.Single(App.Root.All<SpeechBubble>()).Message));
            TapBesideMessage();
        }
        Assert.Equal([PopupType.SeasonPass, PopupType.SeasonPass, PopupType.ShowQuests, PopupType.SeasonPass],
            messages.Select(message => message.Popup));
        // Popup and text are compared as pairs. A tap that failed to move the lesson on would
        // leave two equal pairs and a count below four.
        Assert.Equal(4, messages.Distinct().Count());
    }

    [Fact]
    public void The_lesson_returns_to_the_quests_if_the_player_taps_the_achievements()
    {
        Player.SetLevelAndChapter(60, false);
        Begin();
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        Host.Run(2);
        while (App.Root.Find<ShowQuestsPopup>() == null) TapBesideMessage();
        // The last tab holds the achievements. Afterwards the page of the quests must be present
        // with exactly one bubble, so the lesson is neither lost nor shown twice.
        Host.Tap(App.Root.Find<ShowQuestsPopup>()!.All<Tab>().Last());
        Host.Run(2);
        Assert.NotNull(App.Root.Find<QuestsPage>());
        Assert.Single(App.Root.All<SpeechBubble>());
    }

    [Fact]
    public void A_tap_before_Zimo_speaks_does_not_close_the_quests()
    {
        App.Resize(1440, 900);
        Player.SetLevelAndChapter(60, false);
        Begin();
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        Host.Run(2);
        while (App.Root.Find<ShowQuestsPopup>() == null) TapBesideMessage();
        while (!Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null, .15f)) Host.Click(App.ScreenSize / 2);
        // The loop above clicks the middle of the screen after each wait of .15 that ends without
        // a bubble, so its clicks fall into the gap before the message. The extra run gives a
        // popup that has begun to close the time to disappear before the last check.
        Host.Run(1);
        Assert.NotNull(App.Root.Find<ShowQuestsPopup>());
    }

    /// <summary>
    /// While the first points fly in, the player taps again and again on a button that leads to the next level.
    /// </summary>
    [Fact]
    public void Quick_taps_on_the_play_button_do_not_close_the_lesson()
    {
        Begin();
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        Host.Run(1);
        var popup = App.Root.Find<SeasonPassPopup>()!;
        // The loop stops at the offer of the pass or after 60 taps, so a stuck lesson fails at the
        // last assertion and doesn't hang the test.
        for (int taps = 0; taps < 60 && !PopupManager.Instance.IsPopupOpened(PopupType.SeasonPassPurchase); taps++)
        {
            // A prize popup lies over the ladder, so its button is preferred. Without one the tap
            // hits the play button, which would close the season pass if the lesson didn't hold it
            // open.
            Host.Tap(App.Root.Find<RewardPopup>()?.Find<BigButton>("continue") ?? popup.Find<BigButton>("play")!);
            Host.Run(.2f);
            Assert.False(popup.IsClosing);
        }
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.SeasonPassPurchase));
    }

    [Fact]
    public void The_lesson_does_not_offer_the_pass_to_a_player_who_owns_it()
    {
        Begin();
        BuyPass();
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        Host.Run(2);
        // The loop ends when the tutorial has left the screen. The offer is looked for after every
        // step, because one that opened and closed again would escape a single check at the end.
        for (int taps = 0; taps < 20 && App.Root.Find<SeasonPassTutorial>() != null; taps++)
        {
            if (App.Root.Find<RewardPopup>() is { } prize) prize.Close();
            else TapBesideMessage();
            Host.Run(2);
            Assert.Null(App.Root.Find<SeasonPassPurchasePopup>());
        }
        // Running out of taps would also end the loop, so completion is checked separately. The
        // popup must be closable again too, or the player would be stuck in it.
        Assert.True(Player.IsTutorialCompleted(TutorialType.SeasonPass));
        Assert.True(App.Root.Find<SeasonPassPopup>()!.canBeClosed);
    }

    [Fact]
    public void The_button_to_the_quests_tells_their_progress_in_any_window_and_on_the_next_day()
    {
        Player.SetLevelAndChapter(60, false);
        Begin();
        GivePoints(30);
        var quests = Player.DailyQuests;
        quests.Init();
        quests.ShowDailyQuestTutorial = false;
        // Each quest is raised to exactly its required score, which gives the 3/3 on the badge.
        foreach (var quest in quests.Quests!) quest.RaiseScoreTo(quest.requiredScore);
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        Host.Run(6);
        Assert.Equal(["3/3", "!"], GetBadges());
        App.Resize(1440, 900);
        Host.Run(1);
        Assert.Equal(["3/3", "!"], GetBadges());
        // The popup of the quests is opened and closed after midnight while the season pass stays
        // beneath it. Its button must then drop the old 3/3 and the exclamation mark. The solved
        // count is read from the new quests, so the test doesn't depend on which ones are drawn.
        Now = Now.AddDays(1);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.ShowQuests);
        Host.Run(2);
        Assert.Equal([$"{quests.GetSolvedQuests}/3"], GetBadges());

        IEnumerable<string> GetBadges() => App.Root.Find<SeasonPassPopup>()!.Find<Button>("quests")!.All<Badge>()
            .Where(badge => badge.IsVisible).Select(badge => badge.Text);
    }

    [Fact]
    public void Leaving_while_the_points_fly_shows_the_prize_before_anything_else()
    {
        bool isGone = false;
        Begin();
        GivePoints(100);
        // 100 points reach the first tier, so a prize is owed at the moment the player leaves. The
        // callback tells whether the season pass has really gone.
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass, onHideCallback: () => isGone = true);
        Host.Run(1);
        App.Input.BackKey.Raise();
        Host.Run(2);
        // The back key must bring up the prize first. The hide callback may not have run yet, or
        // whatever waits for it would start before the prize is seen.
        Assert.Equal((PopupType.Reward, false), (PopupManager.Instance.TypeInFront, isGone));
        PopupManager.Instance.CloseAllPopups();
        Assert.True(Host.RunUntil(() => isGone, 2));
    }

    /// <summary>At this moment the pass pays nothing, so the player has to see what it has changed.</summary>
    [Fact]
    public void Buying_the_pass_before_the_first_tier_visibly_unlocks_the_next_prize()
    {
        Begin();
        // One point is far below the 100 of the first tier, so the purchase has no reached tier to
        // pay for.
        GivePoints(1);
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        Host.Run(4);
        Host.Tap(App.Root.Find<BigButton>("pass")!);
        Host.Run(2);
        BuyPass();
        PopupManager.Instance.ClosePopupByType(PopupType.SeasonPassPurchase);
        var popup = App.Root.Find<SeasonPassPopup>()!;
        Assert.True(Host.RunUntil(() => popup.Find<BigButton>("pass") == null));
        var prize = popup.Find<SeasonPassLadder>()!.PrizeAt(0, isPremium: true).Find<PrizeTile>()!;
        // The button of the pass has already gone while the prize is still locked. This order
        // shows that the unlocking happens afterwards, in front of the player. The next line wants
        // the new state and the enlarged scale at the same moment.
        Assert.Equal(PrizeState.Locked, prize.State);
        Assert.True(Host.RunUntil(() => prize.State == PrizeState.Ahead && prize.Scale > 1.1f, 2));
    }

    /// <summary>A pass that is bought late also pays for tiers far below the player's own.</summary>
    [Fact]
    public void Each_prize_of_the_pass_opens_in_sight()
    {
        const int Tiers = 8;
        // Begin can't set the number of tiers, so the season is announced directly and
        // justActivated is cleared by hand, as Begin does.
        Announce(EventName.SeasonPass, SeasonConfig(tiers: Tiers));
        Data.justActivated = false;
        GivePoints(Tiers * 100);
        // The prizes for everybody are paid before the purchase, so the popup has just the eight
        // prizes of the pass left to open.
        Ladder.PayReachedTiers();
        BuyPass();
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        var ladder = App.Root.Find<SeasonPassLadder>()!;
        for (int tier = 0; tier < Tiers; tier++)
        {
            var prize = ladder.PrizeAt(tier, isPremium: true).Find<PrizeTile>()!;
            Assert.True(Host.RunUntil(() => prize.State == PrizeState.Taken));
            // The position is read as soon as the prize counts as taken. The ladder must have
            // scrolled to it by then, even for the first tiers, far below the player's own.
            Assert.InRange(prize.Center.Y, ladder.Bounds.Top, ladder.Bounds.Bottom);
        }
    }

    /// <summary>The third picture stays in view, and the new ones get a badge.</summary>
    [Fact]
    public void New_story_pictures_get_a_badge_and_do_not_open_by_themselves()
    {
        Begin();
        Data.StoryProgressPoints = 3;
        var story = App.Root.Add(new SeasonPassStoryViewer(Ladder));
        Host.Run(1);
        Data.StoryProgressPoints = 5;
        // The argument is the number of new pictures: 5 - 3 = 2. Index() counts from zero, hence
        // the + 1 further down, while selectedIndex counts from one.
        story.Start(story.ShowNew(2));
        Host.Run(2);
        Assert.Equal(3, story.selectedIndex);
        Assert.Equal([4, 5], story.All<StoryPartFrame>().Index()
            .Where(frame => frame.Item.Find<Badge>() is { Active: true }).Select(frame => frame.Index + 1));
        story.SwipeToFrame(5);
        Host.Run(1);
        Assert.Equal(5, story.selectedIndex);
    }

    /// <summary>After the last picture the story says that it has ended.</summary>
    [Theory, InlineData(0, false), InlineData(5, false), InlineData(9, true)]
    public void The_story_ends_with_its_last_picture(int unlocked, bool isFinished)
    {
        // Nine is the full story, so 5 stands for a story under way and 9 for the point where the
        // closing label must appear.
        Begin();
        Data.StoryProgressPoints = unlocked;
        var story = App.Root.Add(new SeasonPassStoryViewer(Ladder));
        Assert.Equal(isFinished, story.All<Label>().Any(label => label.Text == Text.LiveOps("season_pass_story_end")));
    }

    /// <summary>
    /// The last tier is paid only when the player opens the ladder: after a level, or back from the quests.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_video_ad_for_points_disappears_once_all_points_are_earned(bool isBackFromQuests)
    {
        AdsController.Instance.Init();
        Begin();
        // 399 is one point short of the 400 that four tiers need. Three tiers are paid here, and
        // the fourth is left for the popup to pay.
        GivePoints(399);
        Ladder.PayReachedTiers();
        if (isBackFromQuests)
        {
            PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
            Host.Run(1);
            Assert.True(App.Root.Find<SeasonPassAdButton>("film")!.Active);
            PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
            Host.Run(1);
        }
        // The last point arrives while the season pass is closed or covered by the quests. Opening
        // or uncovering it must pay the tier and then hide the button, which in the second case
        // was active before.
        GivePoints(1);
        if (isBackFromQuests) PopupManager.Instance.ClosePopupByType(PopupType.ShowQuests);
        else PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        Host.Run(2);
        Assert.False(App.Root.Find<SeasonPassAdButton>("film")!.Active);
    }
}
