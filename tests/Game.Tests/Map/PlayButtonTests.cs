/// <summary>The button on the map that leads to the next level.</summary>
public sealed class PlayButtonTests : MapTestBase
{
    [Fact]
    public void The_play_button_shows_the_coin_doubler_while_it_runs()
    {
        Player.AdsSave.Init();
        // The doubler runs before the map opens, so the button has to find it while it is being
        // set up.
        Player.AdsSave.CoinMultiplierAdData.StartMultiplier();
        OpenMap(40);
        bool ShowsDoubler() =>
            PlayButton.All<Badge>().Any(badge => badge is { IsVisible: true } && badge.Text.StartsWith("x2"));
        Assert.True(ShowsDoubler());
        // One second after this date the doubler is over. Moving the clock there saves the test
        // the real waiting time.
        Now = Player.AdsSave.CoinMultiplierAdData.LastDatePlayed.ToUniversalTime().AddSeconds(1);
        // The map isn't loaded again, so the button itself has to notice within this time that the
        // doubler has ended.
        Host.Run(1.5f);
        Assert.False(ShowsDoubler());
    }

    [Fact]
    public void The_hand_points_at_the_play_button_after_the_first_quests_were_shown()
    {
        RobotHand.StartLevel(Host, 6);
        Game.EndGame(true);
        Host.Run(2);
        // What the won level has opened is put away, so that the popup found below comes from the
        // map.
        PopupManager.Instance.HideAllPopups();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        // The wait is meant to run out, because the hand may not appear while the quests are in
        // front.
        Assert.False(Host.RunUntil(IsPointedAt, 3));
        Assert.Equal(PopupType.ShowQuests, PopupManager.Instance.TypeInFront);
        CloseMapPopups();
        Assert.True(IsPointedAt());

        // Without a button the expression is null, and the comparison turns that into false.
        bool IsPointedAt() => App.Root.Find<PlayLevelButtonUi>()?.All<Icon>()
            .Any(icon => icon is { IsVisible: true, IconName: "backhand-index-pointing-up" }) == true;
    }

    /// <summary>
    /// Without a due popup the kept tap opens the level popup. With one, it does so after that
    /// popup is closed. In the third case the level popup must not come at all.
    /// </summary>
    [Theory, InlineData(false), InlineData(true), InlineData(true, true)]
    public void An_early_tap_on_play_is_kept_unless_a_popup_leads_elsewhere(
        bool isDue, bool leadsElsewhere = false)
    {
        OpenMap(24);
        // A won level gives the map something to show, so the taps below come before it is ready
        // to play.
        Player.AddOrUpdateLevelInfo(24, Player.Chapters.GetCurrentMissionNumber());
        PopupQueue.Instance.Show("facebook_like", () => isDue);
        ReturnToMap();
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress, 3));
        Host.Tap(PlayButton);
        Host.Tap(PlayButton);
        Host.Run(4);
        Assert.Equal(isDue, PopupManager.Instance.IsPopupOpened(PopupType.SocialLike));
        // The queue is emptied before the popup closes, because closing it is the moment when the
        // kept tap would take effect.
        if (leadsElsewhere) PopupQueue.Instance.ClearQueue();
        PopupManager.Instance.ClosePopupByType(PopupType.SocialLike);
        Host.Run(1);
        var openPopups = PopupManager.Instance.popupStack.popupList.Select(popup => popup.type);
        Assert.Equal(leadsElsewhere ? [] : [PopupType.LevelPlay], openPopups);
    }

    [Fact]
    public void Opening_another_popup_cancels_an_early_tap_on_play()
    {
        OpenMap(24);
        Player.AddOrUpdateLevelInfo(24, Player.Chapters.GetCurrentMissionNumber());
        ReturnToMap();
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress, 3));
        Host.Tap(PlayButton);
        Host.Tap(App.Root.Find<SettingsButton>()!);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        // A tap that was still kept would open the level popup within this time.
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Fact]
    public void An_early_tap_on_play_does_not_speed_up_the_place_animation()
    {
        OpenMap(24);
        // Each round records one more level as won, until the pictures of the mission are
        // complete. The loop ends because the current level rises each time.
        while (!Game.SolveMissionMode)
            Player.AddOrUpdateLevelInfo(Game.currentLevel + 1, Player.Chapters.GetCurrentMissionNumber());
        ReturnToMap();
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress, 3));
        Host.Run(.3f);
        Host.Tap(PlayButton);
        // This block shows that the place has begun to come alive, so the speed is read during the
        // animation and not before it.
        Assert.True(Host.RunUntil(() => App.Input.BlockReasons.Contains("mission comes alive"), 3));
        Assert.Equal(1, App.TimeScale);
    }

    /// <summary>The second tap isn't finished yet when the popup of the first one comes.</summary>
    [Fact]
    public void A_double_tap_on_play_opens_only_one_popup()
    {
        OpenMap(24);
        App.Input.Send(TouchPhase.Press, PlayButton.Center);
        Host.Step();
        // The signal stands for the first tap, while the finger of the second one is already down.
        // That finger is lifted only when the popup is open.
        PlayLevelButtonUi.TriggerCurrentFlow.Raise();
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay), 2));
        App.Input.Send(TouchPhase.Release, PlayButton.Center);
        Host.Run(1);
        // Only the popup in front is closed. A second one beneath it would still be open at the
        // end.
        PopupManager.Instance.popupStack.Front!.Close();
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Theory, InlineData(.1f), InlineData(.3f)]
    public void Repeated_taps_on_play_do_not_close_the_popup_they_opened(float pause)
    {
        OpenMap(2);
        // this place lies beside the popup's card
        var playCenter = PlayButton.Center;
        List<bool> wasOpen = [];
        for (float time = 0; time < 3; time += pause)
        {
            // The click goes to a fixed point and not to the button. Once the popup is open, the
            // same point lies outside its card, where a click can close it.
            Host.Click(playCenter);
            Host.Run(pause);
            wasOpen.Add(PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay));
        }
        Assert.DoesNotContain(false, wasOpen);
        Host.Run(1);
        // After a pause of a second the same click does close the popup, so only quick repeats are
        // ignored.
        Host.Click(playCenter);
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay));
    }
}
