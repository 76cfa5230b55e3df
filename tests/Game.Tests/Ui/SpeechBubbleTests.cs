/// <summary>
/// Checks the lifetime and position of tooltips and speech bubbles: what replaces them, what closes
/// them and how they follow their target. Bubbles are looked up in the tree below App.Root, so a
/// closed one must have left that tree. Times matter here, as some bubbles close by themselves, and
/// the tests choose their Host.Run calls to end before or after that moment.
/// </summary>
public class SpeechBubbleTests : GameTestBase
{
    private readonly List<string> closedTooltips = [];

    /// <summary>
    /// Searches the tree again at each read, so it shows the present state. It is an empty text if
    /// there is no bubble.
    /// </summary>
    private string ShownMessages => string.Join(", ", App.Root.All<SpeechBubble>().Select(bubble => bubble.Message));

    [Fact]
    public void A_new_tooltip_replaces_the_old_one_and_closes_by_itself()
    {
        ToolTipBubble.ShowToolTip("one", new(200, 800), () => closedTooltips.Add("one"));
        ToolTipBubble.ShowToolTipUp("below", new(200, 900));
        Host.Run(.5f);
        var second = ToolTipBubble.ShowToolTip("two", new(1070, 800), () => closedTooltips.Add("two"));
        // The first tooltip was replaced before the second one with a callback appeared. Its
        // callback must have run exactly once, and that of the new tooltip not yet.
        Assert.Equal(["one"], closedTooltips);
        Assert.Same(second, Assert.Single(App.Root.All<ToolTipBubble>()));
        Host.Step();
        // The target at x = 1070 is so far to the right that a bubble centred on it would leave
        // the screen.
        Assert.True(second.Bounds.Right <= App.Root.ActualSize.X);
        Host.Run(4);
        Assert.Equal(["one", "two"], closedTooltips);
        Assert.Empty(App.Root.All<ToolTipBubble>());
    }

    /// <summary>
    /// A touch of .1 seconds counts as a tap, after which the preview stays open. After 3 seconds
    /// it counts as holding, and the release closes the preview.
    /// </summary>
    [Theory, InlineData(.1f, true), InlineData(3, false)]
    public void A_gift_box_previews_its_rewards_after_a_tap_or_while_it_is_held(float seconds, bool staysAfterTap)
    {
        var box = App.Root.Add(new RankBox(BoxesRank.Gold, () => [new(Consumable.Coin, 5)], 200));
        Host.Step(2);
        App.Input.Send(TouchPhase.Press, box.Center);
        Host.Run(seconds);
        Assert.NotNull(App.Root.Find<ToolTipBubble>());
        App.Input.Send(TouchPhase.Release, box.Center);
        Host.Run(.3f);
        Assert.Equal(staysAfterTap, App.Root.Find<ToolTipBubble>() != null);
    }

    [Fact]
    public void Bubbles_close_with_the_tab_or_popup_to_which_they_belong()
    {
        Player.Levels.currentLevel = ConfigVariables.OnboardingAchievementsUnlock + 10;
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        Host.Run(1);
        var popup = PopupManager.Instance.RetrievePopupBaseByType(PopupType.ShowQuests)!;
        // Closing the popup must come last, because the other way needs its tabs.
        foreach (var close in (Action[])[() => Host.Tap(popup.All<Tab>().First(tab => !tab.IsChosen)), popup.Close])
        {
            RewardPreview.Show(popup.Find<Tab>()!, [new(Consumable.Coin, 5)]);
            SpeechBubbleManager.Say(popup.Find<Tab>()!.Center, "short", 2);
            Host.Run(.5f);
            // Half a second is less than the 2 seconds of the speech bubble, so both bubbles are
            // still open and only close can remove them.
            Assert.Equal(2, App.Root.All<Bubble>().Count());
            close();
            Assert.Empty(App.Root.All<Bubble>());
        }
    }

    [Fact]
    public void A_speech_bubble_keeps_pointing_at_its_target_when_the_window_is_resized()
    {
        // The anchor ties the box to a share of the window, so its centre moves at each resize and
        // the bubble has to follow.
        var target = App.Root.Add(new Box { Size = 200, Anchor = new(.8f, .3f) });
        Host.Step();
        SpeechBubbleManager.Say(target.Center, "here");
        Host.Run(.5f);
        foreach (var (width, height) in ((int, int)[])[(1600, 900), (960, 1280), (450, 975)])
        {
            App.Resize(width, height);
            Host.Run(.5f);
            Assert.True(Vector2.Distance(target.Center, App.Root.Find<SpeechBubble>()!.Coords) < 3);
        }
    }

    [Fact]
    public void Zimos_speech_bubble_stays_at_his_head_when_the_window_is_resized()
    {
        App.Resize(1920, 1060);
        SaveSystem.GetData<SnapshotSave>().RegularSnapshot = new() { levelStats = new() { levelNumber = 3 } };
        PopupManager.Instance.ShowPopupNow(PopupType.ContinueLevel);
        Host.Run(2);
        foreach (var (width, height) in ((int, int)[])[(860, 724), (1440, 900), (450, 975)])
        {
            App.Resize(width, height);
            Host.Run(1);
            var zimo = App.Root.Find<ContinueLevelPopup>()!.Find<Zimo>()!;
            // The middle of Zimo's upper edge, converted from his own coordinates to those of the
            // screen.
            var head = zimo.ToScreen(new(zimo.ActualSize.X / 2, 0));
            Assert.True(Vector2.Distance(head, App.Root.Find<SpeechBubble>()!.Coords) < 3);
        }
    }

    [Fact]
    public void Zimo_greets_only_when_a_message_over_the_greeting_has_closed()
    {
        SaveSystem.GetData<SnapshotSave>().RegularSnapshot = new() { levelStats = new() { levelNumber = 3 } };
        PopupManager.Instance.ShowPopupNow(PopupType.ContinueLevel);
        // Waits until Zimo is mostly visible but has not greeted yet, so that the message opens
        // just before the greeting.
        Assert.True(Host.RunUntil(() => App.Root.Find<ContinueLevelPopup>()!.Find<Zimo>()!.Opacity > .7f));
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        Assert.Equal("", ShownMessages);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        Host.Run(1);
        Assert.NotEqual("", ShownMessages);
    }

    [Fact]
    public void A_reward_without_an_amount_is_previewed_by_its_icon_alone()
    {
        var bubble = RewardPreview.Show(App.Root, [new(Consumable.CosmeticTile, 1, "Snow")], lower: 900);
        Host.Run(.5f);
        Host.PaintUntilDone();
        // A point 20 units inside the left edge of the bubble, converted from layout units to the
        // pixels of a picture 450 wide.
        var edge = new Vector2(bubble.Bounds.Left + 20, bubble.Center.Y) * 450 / App.Root.ActualSize.X;
        // Full blue shows that nothing darker, such as an amount, is drawn there.
        Assert.Equal(255, Host.ColourAt((int)edge.X, (int)edge.Y).Blue);
    }

    [Fact]
    public void A_speech_bubble_replaces_one_at_the_same_place_and_empty_text_closes_all()
    {
        SpeechBubbleManager.Say(new(300, 900), "stays");
        SpeechBubbleManager.Say(new(800, 900), "short", 1);
        Host.Run(3);
        // The second bubble has closed after its 1 second. The first was given no time and is
        // still there after 3.
        Assert.Equal("stays", ShownMessages);
        SpeechBubbleManager.Say(new(300, 900), "new");
        SpeechBubbleManager.Say(new(800, 300), "other");
        // The same position replaces a bubble, while another position adds one.
        Assert.Equal("new, other", ShownMessages);
        SpeechBubbleManager.Say(Vector2.Zero, "");
        Assert.Equal("", ShownMessages);
    }
}
