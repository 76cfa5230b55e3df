/// <summary>The bar at the bottom of the map, and the screens that it opens.</summary>
public sealed class BottomBarTests : MapTestBase
{
    [Fact]
    public void Only_the_last_of_several_quickly_tapped_screens_opens()
    {
        // The shop gets a second to open, and the other four buttons are then tapped with no time
        // between them. So the test covers both an open screen that must give way and requests
        // that overtake each other. Only the screen of the last tap, the trophy, may be left on
        // the stack.
        OpenMap(60);
        var bar = App.Root.Find<BottomBar>()!;
        foreach (string icon in (string[])["shopping-bags", "world-map", "sunflower", "scroll", "trophy"])
        {
            Host.Tap(bar.All<BottomButton>().Single(button => button.Icon.IconName == icon));
            if (icon == "shopping-bags") Host.Run(1);
        }
        Host.Run(2);
        var openPopups = PopupManager.Instance.popupStack.popupList.Select(popup => popup.type);
        Assert.Equal([PopupType.ShowLeaderboardsStart], openPopups);
    }

    [Fact]
    public void The_bottom_bar_stays_visible_over_screens_opened_from_it()
    {
        OpenMap(60);
        var bar = App.Root.Find<BottomBar>()!;
        // Opened directly and not by the bar, the shop makes the bar move out of its place. That
        // is the contrast to the tap further down, after which the same shop is open and the bar
        // still stands at 0.
        PopupManager.Instance.ShowPopupNow(PopupType.Shop);
        Host.Run(1);
        Assert.NotEqual(0, bar.Translation.Y);
        PopupManager.Instance.ClosePopupByType(PopupType.Shop);
        Host.Run(1);
        // This takes the first button found, which has to be the one for the shop, as the last
        // assertion expects that popup.
        Host.Tap(bar.Find<BottomButton>()!);
        Host.Run(1);
        Assert.Equal((true, 0), (PopupManager.Instance.IsPopupOpened(PopupType.Shop), bar.Translation.Y));
    }

    /// <summary>The shop slides out; the gifts fade, and so does their veil.</summary>
    [Theory, InlineData(PopupType.Shop, null), InlineData(PopupType.Reward, Consumable.BoosterShovel)]
    public void A_popup_that_leaves_does_not_cover_the_counter_that_stood_above_it(PopupType type, Consumable? gift)
    {
        OpenMap(60);
        var counter = App.Root.Find<CoinsUiIndicator>()!;
        // The gifts need a list of rewards to show, here one shovel. The shop is opened with null.
        PopupManager.Instance.ShowPopupNow(type, gift is { } item ? new List<Reward> { new(item, 1) } : null);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(type);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 1));
        // The order of these checks matters: at the moment when the manager no longer counts the
        // popup as open, the counter must still be raised, and only after that may it fall back to
        // 0. If it fell back earlier, the popup on its way out would be painted over it.
        Assert.NotEqual(0, counter.OverlayOrder);
        Assert.True(Host.RunUntil(() => counter.OverlayOrder == 0, 1));
    }

    [Theory, InlineData("shopping-bags"), InlineData("sunflower"), InlineData("world-map"), InlineData("scroll")]
    public void Screens_opened_from_the_bottom_bar_are_left_by_it_and_have_no_close_button(string icon)
    {
        OpenMap(60);
        Player.DailyPrize.Claim();  // an unclaimed prize would be shown again
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        var popup = OpenScreen();
        Assert.DoesNotContain(popup.All<Button>(), button => button is { Name: "close", IsVisible: true });
        Host.Tap(FindButton("desert-island"));
        Assert.True(Host.RunUntil(() => popup.Ended, 1));
        if (icon == "world-map") return;  // this screen has nothing beside it
        popup = OpenScreen();
        // Four pixels from the left edge at half height is beside the popup, so this is the second
        // way to leave the screen, after the island button.
        Host.Click(new Vector2(4, App.ScreenSize.Y / 2));
        Assert.True(Host.RunUntil(() => popup.Ended, 1));

        BottomButton FindButton(string icon) =>
            App.Root.All<BottomButton>().Single(button => button.Icon.IconName == icon);

        // Waits until the front popup may be closed and is ready, since a tap that came earlier
        // would not test the closing. The wait has matched a popup, so Front is not null
        // afterwards.
        PopupBase OpenScreen()
        {
            Host.Tap(FindButton(icon));
            Assert.True(Host.RunUntil(() => PopupManager.Instance.popupStack.Front is { canBeClosed: true } open
                && IsReady(open), 20));
            return PopupManager.Instance.popupStack.Front!;
        }
    }

    /// <summary>The clicks hit Zimo, or something painted at the left edge.</summary>
    [Theory]
    [InlineData(PopupType.Shop, false)]
    [InlineData(PopupType.Shop, true)]
    [InlineData(PopupType.DailyPrize, true)]
    [InlineData(PopupType.ShowQuests, false)]
    [InlineData(PopupType.ShowQuests, true)]
    public void Clicks_on_decorations_beside_a_popup_do_not_close_it(PopupType screen, bool isZimo)
    {
        // The wide window leaves room beside the popup. In it the decoration is clicked at about
        // (43, 630) and the free background at about (43, 18), so the two clicks differ only in
        // height.
        App.Resize(1440, 900);
        OpenMap(60);
        Player.DailyPrize.Claim();
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        // Whatever the map opened by itself must go first, or Front could be another popup than
        // the one under test.
        PopupManager.Instance.HideAllPopups();
        PopupManager.Instance.ShowPopupNow(screen, BottomButton.FromBar);
        Host.Run(3);
        var popup = PopupManager.Instance.popupStack.Front!;
        Host.Click(isZimo ? popup.Find<Zimo>()!.Center : App.ScreenSize * new Vector2(.03f, .7f));
        Host.Run(1);
        // Checked a second after the click, so that a popup which had begun to close would have
        // been noticed. The next click then shows that this popup does close when the background
        // is hit.
        Assert.False(popup.Ended);
        Host.Click(App.ScreenSize * new Vector2(.03f, .02f));  // a click on the sky or on the wall
        Assert.True(Host.RunUntil(() => popup.Ended, 1));
    }

    [Theory, InlineData(8, false), InlineData(17, true)]
    public void The_daily_prize_button_is_hidden_until_it_is_unlocked(int nextLevel, bool isShown)
    {
        OpenMap(nextLevel);
        // Any is used because the button may be missing from the tree altogether, where Single
        // would throw.
        Assert.Equal(isShown, App.Root.All<BottomButton>().Any(button => button.Icon.IconName == "sunflower"));
    }
}
