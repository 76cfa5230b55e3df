/// <summary>The popups and tutorials that the map shows by itself, and their order.</summary>
public sealed class MapPopupsTests : MapTestBase
{
    /// <summary>Shows a popup that opens the next level when it closes.</summary>
    private sealed class LeadingToLevel : ZimoInteraction
    {
        /// <summary>
        /// Run only asks for the popup; the rest happens when it closes. The level is requested
        /// before the queue goes on, so the request comes while other interactions may still wait.
        /// </summary>
        public override void Run() => PopupManager.Instance.ShowPopupLater(PopupType.Info, new InfoParam("ok"),
            onHideCallback: () =>
            {
                PlayLevelButtonUi.PlayNextLevel();
                Game.RunMapInteractionQueue();
            });
    }

    /// <summary>
    /// Shows a popup that opens the quests when it closes, while the map already runs what waits there.
    /// </summary>
    private sealed class LeadingToQuests : ZimoInteraction
    {
        /// <summary>
        /// The quests are opened before the queue goes on, so the queue finds a popup already open
        /// and must wait for it.
        /// </summary>
        public override void Run() => PopupManager.Instance.ShowPopupLater(PopupType.Info, new InfoParam("ok"),
            onHideCallback: () =>
            {
                PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
                Game.RunMapInteractionQueue();
            });
    }

    [Fact]
    public void Popups_wait_until_the_map_has_shown_the_won_level()
    {
        OpenMap(24);
        Player.AddOrUpdateLevelInfo(24, Player.Chapters.GetCurrentMissionNumber());
        // The function tells whether the popup is due when its turn comes. Here it is, so only the
        // map can be what holds it back.
        PopupQueue.Instance.Show("facebook_like", () => true);
        ReturnToMap();
        var island = App.Root.Find<Island>()!;
        Assert.True(Host.RunUntil(() => island.Stones.DoneCount == 24, 3));
        // The stone is done but no popup is open yet. As the scene change is over too, it can't be
        // the reason for the wait.
        Assert.False(ZimoSceneManager.Instance.SceneChangeInProgress);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.SocialLike), 3));
    }

    [Fact]
    public void A_new_island_is_seen_before_popups_cover_it()
    {
        OpenMap(24);
        Player.SetLevelAndChapter(40, showUpgradeAnimation: false);
        PopupQueue.Instance.Show("facebook_like", () => true);
        // The state is set by hand and the trip started directly, as the map would do on arrival
        // in a new chapter. Level 40 lies in the second one.
        Game.mapState = SelectLevelState.ChapterAnimations;
        var map = LevelsController.Instance!;
        var animation = map.Start(map.SailToNextChapter());
        Assert.True(Host.RunUntil(() => animation.Ended));
        Host.Run(1);
        // A second after the trip the new island must still be in plain view. The popup has to
        // come after that, but within three more seconds.
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.SocialLike), 3));
    }

    /// <summary>The game may be closed after the level, before the map has come.</summary>
    [Fact]
    public void Introductions_due_after_a_level_stay_due_until_they_were_seen()
    {
        Game.CheckForMapInteraction(ConfigVariables.OnboardingAccountSyncUnlock, isPassed: true);
        Game.CheckForMapInteraction(ConfigVariables.LevelsBeforeAvatars, isPassed: true);
        Assert.Equal((true, true), ReadDueIntroductions());
        Device.Instance.IsOnline = () => false;
        // this only says that there is no network, so the popup stays due
        new InteractionShowAccountSyncPopupLater().Run();
        Assert.Equal((true, true), ReadDueIntroductions());
        // The restart in ReadDueIntroductions lies between this run and the one without a network.
        // This time the popup counts as seen. The avatar tutorial is different: it stays due until
        // it has been completed.
        new InteractionShowAccountSyncPopupLater().Run();
        Player.Tutorials.Complete(TutorialType.Avatar);
        Assert.Equal((false, false), ReadDueIntroductions());

        (bool Account, bool Avatar) ReadDueIntroductions()
        {
            Host.Step();
            // After the restart nothing is left in memory, so CheckFeatures can only rebuild the
            // queue from what was saved. That is what shows whether an introduction is really
            // still due.
            KillAndRestart();
            MapChecks.CheckFeatures();
            return (Game.ContainsMapInteractionType(typeof(InteractionShowAccountSyncPopupLater)),
                Game.ContainsMapInteractionType(typeof(InteractionAvatarTutorial)));
        }
    }

    [Fact]
    public void A_popup_can_lead_to_the_next_level_if_the_queued_popups_are_not_due()
    {
        OpenMap(24);
        Game.AddMapInteraction(new LeadingToLevel { priority = 1000 });
        // This one is queued but says that it is not due. It must neither open nor keep the level
        // popup from opening.
        PopupQueue.Instance.Show("facebook_like", () => false);
        // Going to the map scene again is what makes the map run its queue, with the interaction
        // added above.
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.Info)));
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay), 2));
    }

    [Fact]
    public void The_energy_popup_leads_to_the_level_once_energy_has_come_back()
    {
        // The clock is fixed before the map opens, so energy is counted from a known time and
        // comes back only when the test moves the clock.
        Now = DateTime.UtcNow;
        OpenMap(24);
        Wallet.Decrease(Consumable.Energy, 86, "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
        Host.Run(1);
        Now += TimeSpan.FromMinutes(4);
        Host.Run(1);
        // The key confirms the popup, which must now find enough energy and go on to the level
        // instead of staying open.
        Host.Press(Key.Enter);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay), 2));
    }

    [Fact]
    public void A_tutorial_on_the_map_comes_before_the_level_popup()
    {
        OpenMap(30);
        Game.AddMapInteraction(new LeadingToLevel { priority = 1000 });
        Game.AddMapInteraction(new InteractionAvatarTutorial());
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.Info)));
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        // When the popup closes it asks for the level while the tutorial still waits in the queue.
        // Six seconds are long enough for a level popup that was wrongly kept to show up over the
        // tutorial.
        Host.Run(6);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.True(App.Root.Find<AvatarTutorial>() is { IsVisible: true });
    }

    /// <summary>This happens when the player has just bought looks on the map.</summary>
    [Fact]
    public void A_waiting_tutorial_starts_when_the_player_taps_play()
    {
        OpenMap(30);
        // The map must have finished its own queue first. Otherwise it could start the tutorial by
        // itself, and the tap on the button would prove nothing.
        Assert.True(Host.RunUntil(() => Game.IsPlayersTurn));
        Player.Settings.avatarLessonWaits = true;
        Game.AddMapInteraction(new InteractionAvatarTutorial());
        Host.Tap(PlayButton);
        Host.Run(1);
        Assert.True(App.Root.Find<AvatarTutorial>() is { IsVisible: true });
        // The flag must be cleared with the start, or the next tap would lead to the tutorial
        // again instead of the level.
        Assert.False(Player.Settings.avatarLessonWaits);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Fact]
    public void A_popup_that_becomes_due_during_a_tutorial_on_the_map_opens_after_it()
    {
        OpenMap(30);
        Assert.True(Host.RunUntil(() => Game.IsPlayersTurn));
        Game.AddMapInteraction(new InteractionAvatarTutorial());
        // The tutorial has to be running before the quests are added, as the test is about
        // something that becomes due in the middle of it. Asking for due interactions must then
        // open nothing.
        Game.TryRunNext();
        Game.AddMapInteraction(new InteractionShowDailyQuestsLater());
        Game.ShowDueInteractions();
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        // This tap is the step that the tutorial leads to, and it opens the settings. Only when
        // those are closed may the quests follow.
        Host.Tap(App.Root.Find<ProfileImageButtonUi>()!);
        Host.Run(1);
        Assert.Equal(PopupType.Settings, PopupManager.Instance.TypeInFront);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Assert.Equal(PopupType.ShowQuests, PopupManager.Instance.TypeInFront);
    }

    [Fact]
    public void Queued_popups_open_one_at_a_time_and_the_level_popup_opens_once_at_the_end()
    {
        OpenMap(24);
        var popups = PopupManager.Instance;
        Game.AddMapInteraction(new LeadingToQuests { priority = 1000 });
        Game.AddMapInteraction(new LeadingToLevel { priority = 900 });
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        // By priority the quests come first: their leading popup, then the quests, then the popup
        // that leads to the level. The two info popups are alike in type, so their place in the
        // order is what tells them apart.
        foreach (var next in (PopupType[])[PopupType.Info, PopupType.ShowQuests, PopupType.Info])
        {
            Assert.True(Host.RunUntil(() => popups.GetCurrentPopupType() == next), $"{next} never came");
            Host.Run(1);
            Assert.Equal((1, SelectLevelState.AutoshowPopups), (popups.popupStack.Count, Game.mapState));
            // The level is asked for in each of the three rounds and once more by the callback of
            // the last popup. These four requests must wait until the queue is empty and then open
            // one popup, not four.
            PlayLevelButtonUi.PlayNextLevel();
            popups.ClosePopupByType(next);
        }
        Host.Run(2);
        Assert.Equal([PopupType.LevelPlay], popups.popupStack.popupList.Select(popup => popup.type));
    }

    [Fact]
    public void A_closed_popup_stays_in_sight_until_the_transition_to_another_scene_covers_it()
    {
        App.Resize(1440, 900);  // there, popups fill the window
        OpenMap(60);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        // The popup must have been painted completely, since a picture of it is to take its place.
        Host.PaintUntilDone();
        // The change of scene is requested before the popup closes. In this order the closed popup
        // is replaced by a still picture until the transition covers the window.
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Assert.True(Host.RunUntil(() => App.Root.Find<PopupSnapshot>() != null, 1));
        var picture = App.Root.Find<PopupSnapshot>()!;
        // Stops at whichever comes first, the cover or a movement of the picture. The next line
        // then fails if the picture moved or ended before it was covered.
        Assert.True(Host.RunUntil(() => App.IsCovered || picture.Translation != default, 3));
        Assert.Equal((false, Vector2.Zero), (picture.Ended, picture.Translation));
        Assert.True(Host.RunUntil(() => !App.IsCovered, 5));
        // Once the new scene can be seen, the picture must be gone, or it would lie over the map.
        Assert.True(picture.Ended);
    }
}
