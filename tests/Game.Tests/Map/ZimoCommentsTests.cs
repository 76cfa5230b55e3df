/// <summary>What Zimo says on the map, and when he is silent.</summary>
public sealed class ZimoCommentsTests : MapTestBase
{
    [Fact]
    public void Zimo_comments_correctly_on_finished_current_and_future_places()
    {
        List<string> messages = [];
        // The listener comes before the map, so that nothing Zimo says on arrival is missed.
        App.Listen(SpeechBubbleManager.newBubbleSpawn, (_, text) => messages.Add(text));
        OpenMap(34);
        foreach (int chapter in (int[])[1, 2])
        {
            LevelsController.Instance!.GoToChapter(chapter);
            Host.Run(.5f);
            // In chapter 1 these three places are finished. In chapter 2 the first is the current
            // one, the second comes next and the third later, so each gets another kind of
            // comment.
            foreach (var spot in LevelsController.Instance.Find<Island>()!.Spots.Take(3)) spot.OnTap!();
        }
        Host.Tap(App.Root.Find<MissionProgressUi>()!);
        string[] expected =
        [
            CommentAfter(0), CommentAfter(1), CommentAfter(2), Text.Chapters("chapter_2_mission_0_comments"),
            Text.Chapters("next_stop"), Text.Chapters("i_go_later"),
            Text.Chapters("pictures_needed", ("place", "Kennel"), ("count", 3)),
        ];
        Assert.Equal(expected, messages);

        static string CommentAfter(int mission) => Text.Chapters($"chapter_1_mission_{mission}_post_mission_comments");
    }

    /// <summary>
    /// A player who went on playing during Zimo's first words hears the explanation after the next level.
    /// </summary>
    [Theory, InlineData(7, "first_mission", 5), InlineData(8, "pictures_needed", 4)]
    public void Zimo_tells_a_new_player_what_pictures_are_for(int nextLevel, string key, int count)
    {
        List<string> messages = [];
        App.Listen(SpeechBubbleManager.newBubbleSpawn, (_, text) => messages.Add(text));
        // The first mission needs 11 won levels. Before level 7 there are 6, so 5 pictures are
        // missing, and before level 8 only 4.
        OpenMap(nextLevel);
        Assert.True(Host.RunUntil(() => messages.Count > 0, 5));
        Assert.Equal([Text.Chapters(key, ("place", "Rose Arch"), ("count", count))], messages);
    }

    [Fact]
    public void Zimo_stays_silent_while_a_reward_popup_is_open()
    {
        // The reward is set before the map opens, so its popup is already due on arrival.
        Game.SetSupportToolChanges(new Dictionary<string, string> { ["rewards"] = """[{"type":10,"amount":5}]""" });
        OpenMap(8);
        Host.Run(3);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.Reward));
        Assert.Empty(App.Root.All<SpeechBubble>());
        TapContinue(PopupType.Reward);
        Assert.True(Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null, 3));
    }

    /// <summary>A closed page is removed at once. Only a picture of it slides out.</summary>
    [Fact]
    public void Zimo_stays_silent_until_a_closing_page_has_slid_away()
    {
        App.Resize(1440, 900);
        Game.AddMapInteraction(new InteractionShowDailyQuestsLater());
        OpenMap(7);
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        Host.Run(2);
        // What slides out is a picture of the page, so the page is painted before it is closed.
        Host.PaintUntilDone();
        PopupManager.Instance.CloseAllPopups();
        // After three frames the page itself is gone but its picture is still sliding, which is
        // the moment the test is about.
        Host.Step(3);
        Assert.NotNull(App.Root.Find<PopupSnapshot>());
        Assert.True(Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null, 3));
        // The wait above stops as soon as a bubble exists, so the picture has to be gone by the
        // time Zimo speaks.
        Assert.Null(App.Root.Find<PopupSnapshot>());
    }

    /// <summary>The finger was already down when the popup came.</summary>
    [Fact]
    public void Zimo_stays_silent_if_a_popup_opens_while_a_finger_is_down()
    {
        OpenMap(14);
        var spot = App.Root.All<MissionSpot>().First();
        Touch(TouchPhase.Press);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        // The finger is lifted over the same spot, which would complete the tap if the popup
        // hadn't cancelled it.
        Touch(TouchPhase.Release);
        Assert.Empty(App.Root.All<SpeechBubble>());
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        // The same touch without a popup does make Zimo speak. This proves that the point is right
        // and that the silence above was due to the popup.
        Touch(TouchPhase.Press);
        Touch(TouchPhase.Release);
        Assert.Single(App.Root.All<SpeechBubble>());

        void Touch(TouchPhase phase)
        {
            App.Input.Send(phase, spot.ToScreen(new(0, -60)));
            Host.Step();
        }
    }

    [Fact]
    public void Zimo_stays_silent_while_a_level_is_loading()
    {
        Game.SetSupportToolChanges(new Dictionary<string, string> { ["rewards"] = """[{"type":10,"amount":5}]""" });
        OpenMap(8);
        Host.Run(3);
        // The level begins to load before the popup closes. In the other order Zimo would have a
        // moment in which nothing keeps him silent.
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        PopupManager.Instance.CloseAllPopups();
        Assert.False(Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null, 1));
    }

    /// <summary>While the map gets its new layout, the bubble may lie over a button for some frames.</summary>
    [Fact]
    public void Zimos_speech_bubble_stays_above_him_when_the_window_is_resized()
    {
        App.Resize(1366, 768);
        OpenMap(500);
        Host.Run(1);
        App.Root.All<MissionSpot>().First().OnTap!();
        Host.Run(.5f);
        App.Resize(450, 975);
        Host.Run(1);
        var bubble = App.Root.Find<SpeechBubble>()!;
        // Y grows downwards, so the bubble lies above its own anchor point if its bottom is the
        // smaller value.
        Assert.True(bubble.Bounds.Bottom < bubble.Coords.Y);
    }
}
