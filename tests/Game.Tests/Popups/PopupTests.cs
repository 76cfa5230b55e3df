using System.Numerics;
using SkiaSharp;

public class PopupTests : GameTest
{
    private sealed class ClosablePopup : PopupBase
    {
        protected override Node Build() =>
            new Box { Size = 400, BlocksTouches = true, Children = [new Button { Name = "close", Size = 100 }] };
    }

    private sealed class WhitePopup : PopupBase
    {
        protected override Node Build() => new Box { Size = 400, Fill = Palette.Paper };
    }

    private sealed class AnimatedPopup : PopupBase
    {
        public int AnimationCount;
        protected override Node Build() => new Box { Size = 400 };
        public override void Open()
        {
            base.Open();
            whenOpened = () => AnimationCount++;
        }
    }

    /// <summary>A popup whose only way out takes a second.</summary>
    private sealed class SlowClosingPopup : PopupBase
    {
        public SlowClosingPopup() => canBeClosed = false;
        protected override Node Build() => new Button { Size = 400, OnTap = BackButtonClose };
        public override void BackButtonClose() => Start(CloseSlowly());

        private IEnumerator<Wait?> CloseSlowly()
        {
            Find<Button>()!.OnTap = null;
            yield return Wait.Seconds(1);
            Close();
        }
    }

    private sealed class PricePopup(List<string> log) : PopupBase
    {
        protected override Node Build() => new PriceButton("Go on", 800, () => log.Add("paid"));
    }

    private sealed class ButtonsPopup(params BigButton[] buttons) : PopupBase
    {
        protected override Node Build() => new() { Layout = Layout.Column(20), Children = buttons };
    }

    /// <summary>A popup that opens an explanation over itself when it is seen for the first time.</summary>
    private sealed class ExplainingPopup(List<string> log, bool wasExplained = false) : PopupBase
    {
        protected override Node Build() => new Button { Size = 800, OnTap = () => log.Add("heard") };
        protected override void OnFocus() => log.Add("in front");

        public override void Open()
        {
            base.Open();
            if (!wasExplained) popups.ShowPopupNow(PopupType.Info, showOverCurrentPopup: true);
            wasExplained = true;
        }
    }

    /// <summary>A popup that asks for another one at the moment at which it is left.</summary>
    private sealed class ChainingPopup : PopupBase
    {
        protected override Node Build() => new Box { Size = 400 };
        protected override void OnLeave() => popups.ShowPopupLater(PopupType.Settings);
    }

    private sealed class FullScreenButtonPopup : PopupBase
    {
        public FullScreenButtonPopup() => popuper.fillsScreen = true;
        protected override Node Build() => new Button { Size = 100, Name = "close" };
    }

    private sealed class BrokenPopup : PopupBase
    {
        protected override Node Build() => throw new InvalidOperationException("no tree");
    }

    private sealed class FullScreenPopup : PopupBase
    {
        public FullScreenPopup() => popuper.fillsScreen = true;
        protected override Node Build() =>
            new Box { Width = Length.Fill, Height = Length.Fill, Fill = Palette.Paper };

        /// <summary>Changes the box in the same moment, as a pressed button does that closes its popup.</summary>
        public override void Close(bool shouldDestroy)
        {
            Find<Box>()!.Repaint();
            base.Close(shouldDestroy);
        }
    }

    private static PopupManager popups => PopupManager.Instance;
    private readonly List<string> log = [];

    public PopupTests()
    {
        foreach (var type in new[] { PopupType.GamePause, PopupType.Settings, PopupType.Info })
            NodeFactory.Instance.Add(type + "Popup", () => new ClosablePopup());
        NodeFactory.Instance.Add("ComicPopup", () => new BrokenPopup());
    }

    private void Open(PopupType type, bool isOverCurrent = false) =>
        popups.ShowPopupNow(type, null, () => log.Add($"{type} closes"), null, () =>
            log.Add($"{type} gone, top {popups.GetCurrentPopupType()}"), isOverCurrent);

    private PopupBase GetPopup(PopupType type) => popups.RetrievePopupBaseByType(type)!;

    [Fact]
    public void A_popup_hides_behind_a_newer_one_and_comes_back()
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        Open(PopupType.Settings);
        Host.Run(1);
        Assert.False(GetPopup(PopupType.GamePause).IsVisible);
        GetPopup(PopupType.Settings).Close();
        Host.Run(1);
        Assert.True(GetPopup(PopupType.GamePause).IsVisible);
        Assert.Equal(["Settings closes", "Settings gone, top GamePause"], log);
    }

    [Fact]
    public void A_new_popup_hides_the_visible_one_even_if_another_is_queued()
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        popups.ShowPopupLaterImmediately(PopupType.Info);
        Open(PopupType.Settings);
        Host.Run(1);
        Assert.Equal((false, true), (GetPopup(PopupType.GamePause).IsVisible, GetPopup(PopupType.Settings).IsVisible));
        foreach (var next in new[] { PopupType.Info, PopupType.GamePause })
        {
            popups.popupStack.Front!.Close();
            Host.Run(1);
            Assert.Equal(next, popups.popupStack.Front!.popupType);
        }
    }

    [Fact]
    public void A_hidden_popup_does_not_flash_up_between_two_popups_above_it()
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        popups.ShowPopupNow(PopupType.Info, onHideCallback: () => Open(PopupType.Settings));
        Host.Run(1);
        GetPopup(PopupType.Info).Close();
        Assert.True(Host.RunUntil(() => popups.IsPopupOpened(PopupType.Settings)));
        for (int frame = 0; frame < 60; frame++)
        {
            Assert.False(GetPopup(PopupType.GamePause).IsVisible);
            Host.Step();
        }
        GetPopup(PopupType.Settings).Close();
        Host.Run(1);
        Assert.True(GetPopup(PopupType.GamePause).IsVisible);
    }

    /// <summary>Another popup comes and goes while the first one is still closing.</summary>
    [Theory, InlineData(0), InlineData(.05f), InlineData(1)]
    public void A_closing_popup_closes_even_if_another_one_opens_meanwhile(float secondsOpen)
    {
        Open(PopupType.GamePause);
        Host.Run(secondsOpen);
        GetPopup(PopupType.GamePause).Close();
        Open(PopupType.Settings);
        popups.RemovePopupByType(PopupType.Settings);
        Host.Run(2);
        Assert.False(popups.IsAnyPopupOpened());
    }

    [Fact]
    public void A_popups_animation_starts_once_each_time_the_popup_appears()
    {
        NodeFactory.Instance.Add("ComicPopup", () => new AnimatedPopup());
        Open(PopupType.Comic);
        Host.Run(1);
        for (int appearance = 1; appearance <= 3; appearance++)
        {
            Assert.Equal(appearance, ((AnimatedPopup)GetPopup(PopupType.Comic)).AnimationCount);
            Open(PopupType.Settings);
            Host.Run(1);
            GetPopup(PopupType.Settings).Close();
            Host.Run(1);
        }
    }

    /// <summary>The show that the player has begun may be the only way out of this popup.</summary>
    [Theory, InlineData(.1f), InlineData(3)]
    public void A_closing_animation_continues_after_another_popup_has_covered_it(float secondsCovered)
    {
        NodeFactory.Instance.Add("ComicPopup", () => new SlowClosingPopup());
        Open(PopupType.Comic);
        Host.Run(1);
        Host.Tap(GetPopup(PopupType.Comic).Find<Button>()!);
        Open(PopupType.Settings);
        Host.Run(secondsCovered);
        GetPopup(PopupType.Settings).Close();
        Host.Run(2);
        Assert.False(popups.IsAnyPopupOpened());
        Assert.Equal(["Comic closes", "Settings closes"], log.Where(line => line.EndsWith("closes")).Order());
    }

    /// <summary>
    /// The player was busy with something else when the popup came, and must not buy anything by accident.
    /// </summary>
    [Theory, InlineData(false, .4f, false), InlineData(false, 1, true), InlineData(true, .5f, true)]
    public void A_price_button_ignores_clicks_for_a_moment_if_its_popup_opened_by_itself(bool isAskedFor,
        float secondsOpen, bool isPaid)
    {
        NodeFactory.Instance.Add("ComicPopup", () => new PricePopup(log));
        var button = App.Root.Add(new Button { Size = 400, OnTap = () => popups.ShowPopupNow(PopupType.Comic) });
        if (isAskedFor) Host.Tap(button);
        else popups.ShowPopupNow(PopupType.Comic);
        Host.Run(secondsOpen);
        Host.Tap(GetPopup(PopupType.Comic).Find<PriceButton>()!);
        Assert.Equal(isPaid ? ["paid"] : [], log);
    }

    [Fact]
    public void Keys_meant_for_the_board_do_not_press_a_price_button()
    {
        NodeFactory.Instance.Add("ComicPopup", () => new PricePopup(log));
        popups.ShowPopupNow(PopupType.Comic);
        for (int i = 0; i < 10; i++) PressInTurn(.2f);
        Assert.Empty(log);
        Host.Run(.5f);
        PressInTurn(.1f);
        Assert.Equal(["paid"], log);

        void PressInTurn(float pause)
        {
            foreach (var key in (Key[])[Key.Right, Key.Space])
            {
                Host.Press(key);
                Host.Run(pause);
            }
        }
    }

    [Fact]
    public void A_stuck_key_does_not_block_mouse_clicks()
    {
        NodeFactory.Instance.Add("ComicPopup", () => new PricePopup(log));
        popups.ShowPopupNow(PopupType.Comic);
        for (int i = 0; i < 70; i++)
        {
            App.Input.Press(Key.Right);
            Host.Run(.1f);
        }
        Host.Tap(GetPopup(PopupType.Comic).Find<PriceButton>()!);
        Assert.Equal(["paid"], log);
    }

    [Theory, InlineData("", true), InlineData("coins", false), InlineData("money", false),
        InlineData("no ticket now", true), InlineData("nothing, twice", true), InlineData("nothing, or money", true)]
    public void Enter_and_space_press_the_main_button_but_never_one_that_costs(string price, bool isPressed)
    {
        var free = new BigButton("Go on", Answer);
        var ticket = new ButtonCornerWidget();
        ticket.SetWidgetManually(Consumable.Ticket, -1);
        ticket.Active = false;
        NodeFactory.Instance.Add("SettingsPopup", () => new ButtonsPopup(price switch
        {
            "coins" => [new PriceButton("Go on", 800, Answer)],
            "money" => [new BuyButton("Go on", Answer)],
            "nothing, twice" => [free, new BigButton("Or so")],
            "nothing, or money" => [free, new BuyButton("Or so")],
            _ => [free],
        }));
        if (price == "no ticket now") free.Add(ticket);
        Open(PopupType.Settings);
        Host.Run(2);
        foreach (var key in (Key[])[Key.Enter, Key.Space])
        {
            Host.Press(key);
            Host.Run(.1f);
        }
        Assert.Equal(isPressed ? ["heard", "heard"] : [], log);

        void Answer() => log.Add("heard");
    }

    [Fact]
    public void Pressing_a_key_twice_does_not_answer_a_popup_that_has_just_opened()
    {
        NodeFactory.Instance.Add("SettingsPopup", () => new ButtonsPopup(new BigButton("Go on", () =>
            popups.ShowPopupNow(PopupType.Comic))));
        NodeFactory.Instance.Add("ComicPopup", () => new ButtonsPopup(new BigButton("Go on", () => log.Add("heard"))));
        Open(PopupType.Settings);
        Host.Run(2);
        Host.Press(Key.Enter);
        Assert.True(Host.RunUntil(() => popups.popupStack.Front is { popuper.IsTransitioning: false } front
            && front == GetPopup(PopupType.Comic)));
        Host.Press(Key.Enter);
        Assert.Empty(log);
        Host.Run(1);
        Host.Press(Key.Enter);
        Assert.Equal(["heard"], log);
    }

    [Fact]
    public void Closing_a_popup_while_it_opens_waits_for_the_opening_to_end()
    {
        Open(PopupType.GamePause);
        GetPopup(PopupType.GamePause).Close();
        GetPopup(PopupType.GamePause).Close();
        Assert.Empty(log);
        Host.Run(1);
        Assert.Equal(["GamePause closes", "GamePause gone, top None"], log);
        Assert.Equal(0, PopupManager.TransitionsInProgress);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_tap_outside_or_the_back_key_closes_the_visible_popup_not_a_queued_one(bool usesKey)
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        popups.ShowPopupLaterImmediately(PopupType.Settings);
        if (usesKey) Host.Press(Key.Escape);
        else Host.Click(new Vector2(10, 10));
        Host.Run(1);
        Assert.Equal("GamePause closes", log[0]);
        Assert.True(GetPopup(PopupType.Settings).IsVisible);
    }

    [Fact]
    public void A_touch_that_began_while_a_popup_closed_does_not_close_the_one_behind()
    {
        Open(PopupType.GamePause);
        Open(PopupType.Settings, isOverCurrent: true);
        Host.Run(1);
        GetPopup(PopupType.Settings).Close();
        Host.Step();
        App.Input.Send(Phase.Press, new(10, 10));
        Host.Run(1);
        App.Input.Send(Phase.Release, new(10, 10));
        Host.Run(1);
        Assert.True(popups.IsPopupOpened(PopupType.GamePause));
    }

    /// <summary>A player who drags beside the card wants to move a list, not to leave.</summary>
    [Theory, InlineData(20, false), InlineData(300, true)]
    public void A_drag_outside_the_card_does_not_close_the_popup(int distance, bool staysOpen)
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        Host.Drag(new Vector2(10, 400), new Vector2(10, 400 + distance), new Vector2(10, 400));
        Host.Run(1);
        Assert.Equal(staysOpen, popups.IsAnyPopupOpened());
    }

    [Theory, InlineData(.1f, 0, true), InlineData(.4f, 0, true), InlineData(1, 0, false), InlineData(.4f, 300, false)]
    public void A_double_click_does_not_close_the_popup_that_its_first_click_opened(float pause, float distance,
        bool staysOpen)
    {
        foreach (bool isOnCloseButton in (bool[])[false, true])
        {
            Open(PopupType.GamePause);
            Host.Run(1);
            var position = isOnCloseButton ? GetPopup(PopupType.GamePause).closeButton!.Center : new Vector2(10, 10);
            popups.CloseAllPopups();
            Host.Run(1);
            Host.Click(position + new Vector2(0, distance));
            popups.ShowPopupNow(PopupType.GamePause);
            Host.Run(pause);
            Host.Click(position);
            Host.Run(1);
            Assert.Equal(staysOpen, popups.IsAnyPopupOpened());
            popups.CloseAllPopups();
            Host.Run(1);
        }
    }

    [Fact]
    public void The_same_popup_can_be_queued_twice_and_is_shown_twice()
    {
        Open(PopupType.GamePause);
        popups.ShowPopupLater(PopupType.Settings, onCloseCallback: () => log.Add("first"));
        popups.ShowPopupLater(PopupType.Settings, onCloseCallback: () => log.Add("second"));
        for (int i = 0; i < 3; i++)
        {
            Host.Run(1);
            popups.CloseLastPopup();
        }
        Host.Run(1);
        Assert.Equal(["GamePause closes", "GamePause gone, top Settings", "first", "second"], log);
        Assert.False(popups.IsAnyPopupOpened());
    }

    [Fact]
    public void Every_message_is_shown_when_the_same_popup_is_requested_repeatedly()
    {
        void ShowMessage(string message) =>
            popups.ShowPopupNow(PopupType.Info, message, onShowCallback: () => log.Add(message));
        void ClosePopup(PopupType type)
        {
            GetPopup(type).Close();
            Host.Run(1);
        }

        popups.ShowPopupNow(PopupType.Info);
        foreach (string message in (string[])["one", "two"]) ShowMessage(message);
        ClosePopup(PopupType.Info);
        Assert.Equal(["one"], log);
        GetPopup(PopupType.Info).Close();
        Host.Run(.1f);
        popups.ShowPopupNow(PopupType.Info);  // comes without a word, while the old popup is still closing
        Host.Run(1);
        Assert.Equal(["one", "two"], log);
        popups.ShowPopupNow(PopupType.GamePause);  // hides the first popup
        ShowMessage("three");  // this word is shown at once, and doesn't wait for the hidden popup
        Assert.Equal("three", log[^1]);
        foreach (var type in (PopupType[])[PopupType.Info, PopupType.GamePause, PopupType.Info]) ClosePopup(type);
        Assert.True(popups.IsAnyPopupOpened());
        ClosePopup(PopupType.Info);
        Assert.False(popups.IsAnyPopupOpened());
    }

    [Theory]
    [InlineData(PopupType.Comic)]  // the nodes of this popup can't be built
    [InlineData(PopupType.Comic, true)]
    [InlineData(PopupType.None)]  // there is no such class
    public void A_popup_that_cannot_be_created_is_treated_as_closed(PopupType type, bool isOverCurrent = false)
    {
        Open(PopupType.GamePause);
        Open(type, isOverCurrent);
        Assert.Equal([$"{type} gone, top GamePause"], log);
        Host.Run(1);
        var closeButton = GetPopup(PopupType.GamePause).Find<Button>()!;
        Assert.True(App.Input.Reaches(closeButton, closeButton.Center));  // the dark veil is gone, too
        Host.Tap(closeButton);
        Host.Run(1);
        Assert.False(popups.IsAnyPopupOpened());
    }

    /// <summary>
    /// The popup that is asked for waits for the one above it. If both stayed hidden, nobody could close them.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_popup_requested_again_reappears_with_the_popup_it_had_opened_on_top(bool isCovered)
    {
        Open(PopupType.GamePause);
        Open(PopupType.Settings, isOverCurrent: true);
        Host.Run(1);
        if (isCovered) Open(PopupType.Info);
        Host.Run(1);
        popups.ShowPopupNow(PopupType.GamePause);
        foreach (var next in (PopupType[])[PopupType.Settings, PopupType.GamePause])
        {
            Host.Run(1);
            Assert.Equal((next, true), (popups.popupStack.Front!.popupType, popups.popupStack.Front.IsVisible));
            popups.popupStack.Front.Close();
        }
        Host.Run(1);
        Assert.Equal(isCovered ? PopupType.Info : PopupType.None, popups.GetCurrentPopupType());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Opening_a_board_closes_all_popups_and_those_they_would_open_next(bool isCovered)
    {
        NodeFactory.Instance.Add("ComicPopup", () => new ChainingPopup());
        Open(PopupType.Comic);
        if (isCovered) Open(PopupType.GamePause);
        Host.Run(1);
        TileManager.PrepareForLevelScene();
        Host.Run(1);
        Assert.False(popups.IsAnyPopupOpened());
        Assert.Empty(App.Root.All<PopupBase>());
    }

    [Fact]
    public void A_tap_outside_closes_the_popup_and_the_next_tap_reaches_the_game()
    {
        var buttonBelow = App.Root.Add(new Button { Width = Length.Fill, Height = Length.Fill, OnTap = () =>
            log.Add("below") });
        Open(PopupType.GamePause);
        Host.Run(1);
        Host.Click(new Vector2(40, 40));
        Host.Run(1);
        Host.Click(new Vector2(40, 40));
        Assert.Equal(["GamePause closes", "GamePause gone, top None", "below"], log);
        Assert.True(buttonBelow.IsVisible);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_popup_accepts_touches_after_the_explanation_on_top_has_closed(bool liesOverAnother)
    {
        NodeFactory.Instance.Add("ComicPopup", () => new ExplainingPopup(log));
        if (liesOverAnother) popups.ShowPopupNow(PopupType.GamePause);
        popups.ShowPopupNow(PopupType.Comic, showOverCurrentPopup: true);
        Host.Run(1);
        Assert.Empty(log);
        GetPopup(PopupType.Info).Close();
        Host.Run(1);
        Host.Tap(GetPopup(PopupType.Comic).Find<Button>()!);
        Host.Click(new Vector2(10, 10));
        Host.Run(1);
        Assert.Equal(["in front", "heard"], log);
        Assert.Equal(PopupType.Comic, popups.GetCurrentPopupType());
    }

    [Theory, InlineData("one follows the other"), InlineData("the lower one goes first"),
        InlineData("one that was hidden goes first")]
    public void A_popup_accepts_touches_again_after_two_popups_above_it_have_closed(string order)
    {
        NodeFactory.Instance.Add("ComicPopup", () => new ExplainingPopup(log, wasExplained: true));
        popups.ShowPopupNow(PopupType.Comic);
        popups.ShowPopupNow(PopupType.Info, showOverCurrentPopup: true);
        Host.Run(1);
        if (order == "one follows the other") popups.ShowPopupLaterImmediately(PopupType.Settings);
        else popups.ShowPopupNow(PopupType.Settings, showOverCurrentPopup: order == "the lower one goes first");
        Host.Run(1);
        GetPopup(PopupType.Info).Close();
        Host.Run(1);
        var besideUpperPopup = GetPopup(PopupType.Comic).Center + new Vector2(300, 0);
        Host.Click(besideUpperPopup);  // closes the upper popup, and isn't heard beneath it
        Host.Run(1);
        Host.Click(besideUpperPopup);
        Assert.Equal(["in front", "in front", "heard"], log);
    }

    [Fact]
    public void The_map_is_not_drawn_while_any_popup_fills_the_screen()
    {
        var map = App.Root.Add(new LevelsController());
        foreach (var type in (PopupType[])[PopupType.Comic, PopupType.Info])
        {
            NodeFactory.Instance.Add(type + "Popup", () => new FullScreenButtonPopup());
            Open(type, isOverCurrent: true);
            Host.Run(1);
            Assert.Equal(0, map.Opacity);
        }
        GetPopup(PopupType.Info).Close();
        Host.Run(1);
        Assert.Equal(0, map.Opacity);
        GetPopup(PopupType.Comic).Close();
        Host.Run(1);
        Assert.Equal(1, map.Opacity);
    }

    /// <summary>
    /// The same holds for a counter that is built only now, and after a show that had hidden all counters.
    /// </summary>
    [Theory, InlineData(PopupType.Settings, true), InlineData(PopupType.GamePause, false)]
    public void A_counter_stays_visible_over_its_popup_while_another_popup_is_queued(PopupType counterPopup,
        bool isShown)
    {
        Open(PopupType.Settings);
        popups.ShowPopupLaterImmediately(PopupType.GamePause);
        var counter = new UiPopupInteraction(App.Root.Add(new Node()), onlyOverPopups: true, exeptions: counterPopup);
        Assert.Equal(isShown, counter.IsShown);
        using (UiPopupInteraction.HideHud(GetPopup(PopupType.Settings))) Assert.False(counter.IsShown);
        Assert.Equal(isShown, counter.IsShown);
        UiPopupInteraction.GlobalPopupFocusOverrideHide.Raise();
        Assert.False(counter.IsShown);
    }

    /// <summary>
    /// The second popup waits for the first, is opened by its end, or hides it. In the last case the first one comes
    /// back.
    /// </summary>
    [Theory, InlineData("waits"), InlineData("is led to"), InlineData("hides it")]
    public void Nothing_shows_through_between_two_full_screen_popups(string next)
    {
        Host.App.Root.Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = SKColors.Black });
        foreach (var type in (PopupType[])[PopupType.Comic, PopupType.Info])
            NodeFactory.Instance.Add(type + "Popup", () => new FullScreenPopup());
        popups.ShowPopupNow(PopupType.Comic, onHideCallback: () => { if (next == "is led to") Open(PopupType.Info); });
        FindDarkestPixel(60);
        if (next == "waits") popups.ShowPopupLater(PopupType.Info);
        if (next == "hides it") Open(PopupType.Info);
        else GetPopup(PopupType.Comic).Close();
        Assert.Equal(255, FindDarkestPixel(60));
        Assert.Equal(PopupType.Info, popups.TypeInFront);
        GetPopup(PopupType.Info).Close();
        Assert.Equal(next == "hides it" ? 255 : 0, FindDarkestPixel(60));

        int FindDarkestPixel(int frames)
        {
            int darkest = 255;
            for (int i = 0; i < frames; i++)
            {
                Host.Step();
                Host.PaintUntilDone();
                darkest = Math.Min(darkest, Host.Pixels[(450 * 100 + 225) * 4]);
            }
            return darkest;
        }
    }

    /// <summary>The popup's scene is larger than the window. Its upper end must not be drawn on the map.</summary>
    [Fact]
    public void A_full_screen_popup_leaves_no_traces_on_the_screen_when_it_closes()
    {
        App.Root.Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = Palette.Ink }, 0);
        var largeScene = new Box
        {
            Width = Length.Fill, Height = 600, Anchor = Engine.Place.TopLeft, Offset = new(0, -500),
            Fill = Palette.Paper,
        };
        NodeFactory.Instance.Add("ComicPopup", () => new FullScreenPopup { Children = [largeScene] });
        Open(PopupType.Comic);
        for (int frame = 0; frame < 120; frame++)
        {
            if (frame == 60) GetPopup(PopupType.Comic).Close();
            Host.Step();
            Host.PaintUntilDone();
        }
        Assert.Equal(0, Host.MeasurePaintingError());
    }

    [Fact]
    public void A_full_screen_popup_closed_under_another_one_finishes_its_transition()
    {
        foreach (var type in (PopupType[])[PopupType.Comic, PopupType.Info])
        {
            NodeFactory.Instance.Add(type + "Popup", () => new FullScreenPopup());
            Open(type, isOverCurrent: true);
            Host.PaintUntilDone();
            Host.Run(1);
            Host.PaintUntilDone();
        }
        GetPopup(PopupType.Comic).Close();
        Host.Run(1);
        Assert.Equal(0, PopupManager.TransitionsInProgress);
    }

    [Fact]
    public void Nodes_behind_a_full_screen_popup_accept_touches_again_after_it_has_closed()
    {
        var buttonBelow = Host.App.Root.Add(new Button { Size = 100 });
        NodeFactory.Instance.Add("ComicPopup", () => new FullScreenPopup());
        Open(PopupType.Comic);
        Host.PaintUntilDone();
        Host.Run(1);
        Host.PaintUntilDone();
        GetPopup(PopupType.Comic).Close();
        Host.Step(3);
        Assert.False(popups.IsAnyPopupOpened());
        Assert.False(Host.App.Input.Reaches(buttonBelow, buttonBelow.Center));
        Host.Run(1);
        Assert.True(Host.App.Input.Reaches(buttonBelow, buttonBelow.Center));
    }

    [Fact]
    public void A_popup_stays_dimmed_between_two_popups_that_follow_each_other_above_it()
    {
        NodeFactory.Instance.Add("SettingsPopup", () => new WhitePopup());
        Open(PopupType.Settings);
        Host.Run(1);
        int brightBefore = ReadBrightness();
        Open(PopupType.Info, isOverCurrent: true);
        Host.Run(1);
        int dimmed = ReadBrightness();
        popups.ClosePopupByType(PopupType.Info);
        Assert.True(Host.RunUntil(() => !popups.IsPopupOpened(PopupType.Info)));
        Assert.Equal(dimmed, ReadBrightness());
        Open(PopupType.GamePause, isOverCurrent: true);
        for (int frame = 0; frame < 20; frame++)
        {
            Host.Step();
            Assert.InRange(ReadBrightness(), dimmed - 3, dimmed + 3);
        }
        popups.ClosePopupByType(PopupType.GamePause);
        Host.Run(1);
        Assert.Equal(brightBefore, ReadBrightness());

        int ReadBrightness()
        {
            Host.PaintUntilDone();
            return Host.Pixels[(450 * 487 + 225) * 4 + 2];
        }
    }

    /// <summary>In the wide window the popup's scene had covered everything, so nothing had to be dark.</summary>
    [Fact]
    public void The_background_of_a_popup_is_dimmed_at_once_when_the_window_gets_narrow()
    {
        App.Root.Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = SKColors.White });
        App.Resize(1600, 900);
        Open(PopupType.TimedLevelPlay);
        Host.Run(1);
        App.Resize(450, 975);
        Host.Step();
        byte firstColour = ReadCornerColour();
        Host.Run(1);
        Assert.Equal(ReadCornerColour(), firstColour);

        byte ReadCornerColour()
        {
            Host.PaintUntilDone();
            return Host.Pixels[0];
        }
    }

    [Fact]
    public void The_back_key_closes_the_popup_in_front()
    {
        Open(PopupType.GamePause);
        Open(PopupType.Info, isOverCurrent: true);
        App.Input.BackKey.Raise();
        Assert.Empty(log);  // the popup is still coming, and doesn't hear the back key yet
        Host.Run(1);
        Assert.True(GetPopup(PopupType.GamePause).IsVisible);
        App.Input.BackKey.Raise();
        Host.Run(1);
        Assert.Equal(["Info closes", "Info gone, top GamePause"], log);
    }

    [Fact]
    public void The_energy_popup_changes_its_title_when_there_is_enough_for_a_level()
    {
        Now = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);
        Wallet.Decrease(Consumable.Energy, 86, "test", "test");  // a level costs 15
        popups.ShowPopupNow(PopupType.NoEnergy);
        Host.Run(1);
        Assert.Equal("Out of energy", Title());
        Now = Now.AddMinutes(3);
        Host.Run(1);
        Assert.Equal("More energy", Title());

        string Title() => App.Root.Find<Ribbon>()!.Title.Text;
    }

    [Fact]
    public void The_energy_popup_counts_down_and_then_says_that_the_next_level_is_ready()
    {
        Now = DateTime.UtcNow;
        Wallet.Decrease(Consumable.Energy, 86, "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
        string ReadMessage() => PopupManager.Instance.popupStack.Front!.Find<PopupText>()!.Text;
        Host.Run(1);
        Assert.Contains("ready\nin", ReadMessage());
        Now += TimeSpan.FromMinutes(3);
        Host.Run(1);
        Assert.Equal("Your next level is ready!", ReadMessage());
    }
}
