using System.Numerics;
using SkiaSharp;

public class PopupTests : GameTest
{
    private sealed class Plain : PopupBase
    {
        protected override Node Build() =>
            new Box { Size = 400, Solid = true, Children = [new Button { Name = "close", Size = 100 }] };
    }

    private sealed class White : PopupBase
    {
        protected override Node Build() => new Box { Size = 400, Fill = Palette.Paper };
    }

    private sealed class Showing : PopupBase
    {
        public int Shows;
        protected override Node Build() => new Box { Size = 400 };
        public override void Open()
        {
            base.Open();
            whenIn = () => Shows++;
        }
    }

    /// <summary>A popup whose only way out takes a second.</summary>
    private sealed class Leading : PopupBase
    {
        public Leading() => canBeClosed = false;
        protected override Node Build() => new Button { Size = 400, OnTap = BackButtonClose };
        public override void BackButtonClose() => Start(GoOn());

        private IEnumerator<Wait?> GoOn()
        {
            Find<Button>()!.OnTap = null;
            yield return Wait.Seconds(1);
            Close();
        }
    }

    private sealed class Costly(List<string> log) : PopupBase
    {
        protected override Node Build() => new PriceButton("Go on", 800, () => log.Add("paid"));
    }

    private sealed class Asking(params BigButton[] buttons) : PopupBase
    {
        protected override Node Build() => new() { Layout = Layout.Column(20), Children = buttons };
    }

    /// <summary>A popup that opens an explanation over itself when it is seen for the first time.</summary>
    private sealed class Explaining(List<string> log, bool isKnown = false) : PopupBase
    {
        protected override Node Build() => new Button { Size = 800, OnTap = () => log.Add("heard") };
        protected override void OnFocus() => log.Add("in front");

        public override void Open()
        {
            base.Open();
            if (!isKnown) popups.ShowPopupNow(PopupType.Info, showOverCurrentPopup: true);
            isKnown = true;
        }
    }

    /// <summary>A popup that asks for another one at the moment at which it is left.</summary>
    private sealed class Parting : PopupBase
    {
        protected override Node Build() => new Box { Size = 400 };
        protected override void OnLeave() => popups.ShowPopupLater(PopupType.Settings);
    }

    private sealed class Filling : PopupBase
    {
        public Filling() => popuper.fillsScreen = true;
        protected override Node Build() => new Button { Size = 100, Name = "close" };
    }

    private sealed class Broken : PopupBase
    {
        protected override Node Build() => throw new InvalidOperationException("no tree");
    }

    private sealed class Place : PopupBase
    {
        public Place() => popuper.fillsScreen = true;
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
            Templates.Instance.Add(type + "Popup", () => new Plain());
        Templates.Instance.Add("ComicPopup", () => new Broken());
    }

    private void Open(PopupType type, bool over = false) =>
        popups.ShowPopupNow(type, null, () => log.Add($"{type} closes"), null, () =>
            log.Add($"{type} gone, top {popups.GetCurrentPopupType()}"), over);

    private PopupBase Get(PopupType type) => popups.RetrievePopupBaseByType(type)!;

    [Fact]
    public void A_popup_hides_behind_a_newer_one_and_comes_back()
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        Open(PopupType.Settings);
        Host.Run(1);
        Assert.False(Get(PopupType.GamePause).Shown);
        Get(PopupType.Settings).Close();
        Host.Run(1);
        Assert.True(Get(PopupType.GamePause).Shown);
        Assert.Equal(["Settings closes", "Settings gone, top GamePause"], log);
    }

    [Fact]
    public void A_popup_hides_the_one_that_is_seen_also_when_another_waits_for_its_end()
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        popups.ShowPopupLaterImmediately(PopupType.Info);
        Open(PopupType.Settings);
        Host.Run(1);
        Assert.Equal((false, true), (Get(PopupType.GamePause).Shown, Get(PopupType.Settings).Shown));
        foreach (var next in new[] { PopupType.Info, PopupType.GamePause })
        {
            popups.popupStack.Front!.Close();
            Host.Run(1);
            Assert.Equal(next, popups.popupStack.Front!.popupType);
        }
    }

    [Fact]
    public void What_lies_below_stays_away_when_a_popup_leads_to_another()
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        popups.ShowPopupNow(PopupType.Info, onHideCallback: () => Open(PopupType.Settings));
        Host.Run(1);
        Get(PopupType.Info).Close();
        Assert.True(Host.RunUntil(() => popups.IsPopupOpened(PopupType.Settings)));
        for (int frame = 0; frame < 60; frame++)
        {
            Assert.False(Get(PopupType.GamePause).Shown);
            Host.Step();
        }
        Get(PopupType.Settings).Close();
        Host.Run(1);
        Assert.True(Get(PopupType.GamePause).Shown);
    }

    /// <summary>Another popup comes and goes while the first one is still closing.</summary>
    [Theory, InlineData(0), InlineData(.05f), InlineData(1)]
    public void What_is_closing_closes(float isIn)
    {
        Open(PopupType.GamePause);
        Host.Run(isIn);
        Get(PopupType.GamePause).Close();
        Open(PopupType.Settings);
        popups.RemovePopupByType(PopupType.Settings);
        Host.Run(2);
        Assert.False(popups.IsAnyPopupOpened());
    }

    [Fact]
    public void A_show_begins_once_each_time_that_its_popup_comes()
    {
        Templates.Instance.Add("ComicPopup", () => new Showing());
        Open(PopupType.Comic);
        Host.Run(1);
        for (int times = 1; times <= 3; times++)
        {
            Assert.Equal(times, ((Showing)Get(PopupType.Comic)).Shows);
            Open(PopupType.Settings);
            Host.Run(1);
            Get(PopupType.Settings).Close();
            Host.Run(1);
        }
    }

    /// <summary>The show that the player has begun may be the only way out of this popup.</summary>
    [Theory, InlineData(.1f), InlineData(3)]
    public void What_the_player_has_begun_goes_on_when_another_popup_has_covered_it(float covered)
    {
        Templates.Instance.Add("ComicPopup", () => new Leading());
        Open(PopupType.Comic);
        Host.Run(1);
        Host.Tap(Get(PopupType.Comic).Find<Button>()!);
        Open(PopupType.Settings);
        Host.Run(covered);
        Get(PopupType.Settings).Close();
        Host.Run(2);
        Assert.False(popups.IsAnyPopupOpened());
        Assert.Equal(["Comic closes", "Settings closes"], log.Where(line => line.EndsWith("closes")).Order());
    }

    /// <summary>
    /// The player was busy with something else when the popup came, and must not buy anything by accident.
    /// </summary>
    [Theory, InlineData(false, .4f, false), InlineData(false, 1, true), InlineData(true, .5f, true)]
    public void What_has_a_price_and_comes_by_itself_is_deaf_for_a_moment(bool isAskedFor, float after, bool isPaid)
    {
        Templates.Instance.Add("ComicPopup", () => new Costly(log));
        var door = App.Root.Add(new Button { Size = 400, OnTap = () => popups.ShowPopupNow(PopupType.Comic) });
        if (isAskedFor) Host.Tap(door);
        else popups.ShowPopupNow(PopupType.Comic);
        Host.Run(after);
        Host.Tap(Get(PopupType.Comic).Find<PriceButton>()!);
        Assert.Equal(isPaid ? ["paid"] : [], log);
    }

    [Fact]
    public void Keys_that_were_meant_for_the_board_choose_no_price_and_pay_none()
    {
        Templates.Instance.Add("ComicPopup", () => new Costly(log));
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
    public void A_stuck_key_does_not_keep_the_mouse_from_answering()
    {
        Templates.Instance.Add("ComicPopup", () => new Costly(log));
        popups.ShowPopupNow(PopupType.Comic);
        for (int i = 0; i < 70; i++)
        {
            App.Input.Press(Key.Right);
            Host.Run(.1f);
        }
        Host.Tap(Get(PopupType.Comic).Find<PriceButton>()!);
        Assert.Equal(["paid"], log);
    }

    [Theory, InlineData("", true), InlineData("coins", false), InlineData("money", false),
        InlineData("no ticket now", true), InlineData("nothing, twice", true), InlineData("nothing, or money", true)]
    public void A_key_answers_what_leads_on_but_never_pays(string price, bool isHeard)
    {
        var free = new BigButton("Go on", Answer);
        var ticket = new ButtonCornerWidget();
        ticket.SetWidgetManually(Consumable.Ticket, -1);
        ticket.Active = false;
        Templates.Instance.Add("SettingsPopup", () => new Asking(price switch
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
        Assert.Equal(isHeard ? ["heard", "heard"] : [], log);

        void Answer() => log.Add("heard");
    }

    [Fact]
    public void A_key_pressed_twice_closes_nothing_that_has_only_just_come()
    {
        Templates.Instance.Add("SettingsPopup", () => new Asking(new BigButton("Go on", () =>
            popups.ShowPopupNow(PopupType.Comic))));
        Templates.Instance.Add("ComicPopup", () => new Asking(new BigButton("Go on", () => log.Add("heard"))));
        Open(PopupType.Settings);
        Host.Run(2);
        Host.Press(Key.Enter);
        Assert.True(Host.RunUntil(() => popups.popupStack.Front is { popuper.IsTransitioning: false } front
            && front == Get(PopupType.Comic)));
        Host.Press(Key.Enter);
        Assert.Empty(log);
        Host.Run(1);
        Host.Press(Key.Enter);
        Assert.Equal(["heard"], log);
    }

    [Fact]
    public void A_close_during_the_way_in_waits_for_its_end()
    {
        Open(PopupType.GamePause);
        Get(PopupType.GamePause).Close();
        Get(PopupType.GamePause).Close();
        Assert.Empty(log);
        Host.Run(1);
        Assert.Equal(["GamePause closes", "GamePause gone, top None"], log);
        Assert.Equal(0, PopupManager.TransitionsInProgress);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_tap_beside_the_card_and_the_back_key_answer_what_is_seen_though_another_waits_on_top(bool byKey)
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        popups.ShowPopupLaterImmediately(PopupType.Settings);
        if (byKey) Host.Press(Key.Escape);
        else Host.Drag(new Vector2(10, 10));
        Host.Run(1);
        Assert.Equal("GamePause closes", log[0]);
        Assert.True(Get(PopupType.Settings).Shown);
    }

    [Fact]
    public void A_finger_that_came_while_another_popup_was_leaving_does_not_close_the_one_behind_it()
    {
        Open(PopupType.GamePause);
        Open(PopupType.Settings, over: true);
        Host.Run(1);
        Get(PopupType.Settings).Close();
        Host.Step();
        App.Input.Send(Phase.Press, new(10, 10));
        Host.Run(1);
        App.Input.Send(Phase.Release, new(10, 10));
        Host.Run(1);
        Assert.True(popups.IsPopupOpened(PopupType.GamePause));
    }

    /// <summary>A player who drags beside the card wants to move a list, not to leave.</summary>
    [Theory, InlineData(20, false), InlineData(300, true)]
    public void A_finger_that_is_pulled_beside_the_card_does_not_close_it(int far, bool staysOpen)
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        Host.Drag(new Vector2(10, 400), new Vector2(10, 400 + far), new Vector2(10, 400));
        Host.Run(1);
        Assert.Equal(staysOpen, popups.IsAnyPopupOpened());
    }

    [Theory, InlineData(.1f, 0, true), InlineData(.4f, 0, true), InlineData(1, 0, false), InlineData(.4f, 300, false)]
    public void The_second_click_of_a_double_click_leaves_open_what_the_first_one_opened(float pause, float away,
        bool staysOpen)
    {
        foreach (bool onCross in (bool[])[false, true])
        {
            Open(PopupType.GamePause);
            Host.Run(1);
            var at = onCross ? Get(PopupType.GamePause).closeButton!.Center : new Vector2(10, 10);
            popups.CloseAllPopups();
            Host.Run(1);
            Host.Drag(at + new Vector2(0, away));
            popups.ShowPopupNow(PopupType.GamePause);
            Host.Run(pause);
            Host.Drag(at);
            Host.Run(1);
            Assert.Equal(staysOpen, popups.IsAnyPopupOpened());
            popups.CloseAllPopups();
            Host.Run(1);
        }
    }

    [Fact]
    public void A_type_may_wait_twice_and_is_shown_twice()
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
    public void What_is_said_with_a_popup_is_never_lost()
    {
        void Say(string word) => popups.ShowPopupNow(PopupType.Info, word, onShowCallback: () => log.Add(word));
        void Close(PopupType type) { Get(type).Close(); Host.Run(1); }

        popups.ShowPopupNow(PopupType.Info);
        foreach (string word in (string[])["one", "two"]) Say(word);
        Close(PopupType.Info);
        Assert.Equal(["one"], log);
        Get(PopupType.Info).Close();
        Host.Run(.1f);
        popups.ShowPopupNow(PopupType.Info);  // comes without a word, while the old popup is still closing
        Host.Run(1);
        Assert.Equal(["one", "two"], log);
        popups.ShowPopupNow(PopupType.GamePause);                   // hides the first popup
        Say("three");  // this word is shown at once, and doesn't wait for the hidden popup
        Assert.Equal("three", log[^1]);
        foreach (var type in (PopupType[])[PopupType.Info, PopupType.GamePause, PopupType.Info]) Close(type);
        Assert.True(popups.IsAnyPopupOpened());
        Close(PopupType.Info);
        Assert.False(popups.IsAnyPopupOpened());
    }

    [Theory]
    [InlineData(PopupType.Comic)]          // the nodes of this popup can't be built
    [InlineData(PopupType.Comic, true)]
    [InlineData(PopupType.None)]           // there is no such class
    public void A_popup_that_cannot_be_made_counts_as_gone(PopupType type, bool over = false)
    {
        Open(PopupType.GamePause);
        Open(type, over);
        Assert.Equal([$"{type} gone, top GamePause"], log);
        Host.Run(1);
        var close = Get(PopupType.GamePause).Find<Button>()!;
        Assert.True(App.Input.Reaches(close, close.Center));                // the dark veil is gone, too
        Host.Tap(close);
        Host.Run(1);
        Assert.False(popups.IsAnyPopupOpened());
    }

    /// <summary>
    /// The popup that is asked for waits for the one above it. If both stayed hidden, nobody could close them.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_popup_that_is_asked_for_again_brings_along_what_it_has_opened_over_itself(bool isCovered)
    {
        Open(PopupType.GamePause);
        Open(PopupType.Settings, over: true);
        Host.Run(1);
        if (isCovered) Open(PopupType.Info);
        Host.Run(1);
        popups.ShowPopupNow(PopupType.GamePause);
        foreach (var next in (PopupType[])[PopupType.Settings, PopupType.GamePause])
        {
            Host.Run(1);
            Assert.Equal((next, true), (popups.popupStack.Front!.popupType, popups.popupStack.Front.Shown));
            popups.popupStack.Front.Close();
        }
        Host.Run(1);
        Assert.Equal(isCovered ? PopupType.Info : PopupType.None, popups.GetCurrentPopupType());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void When_a_board_opens_no_popup_is_left_though_one_wants_another_after_it(bool isCovered)
    {
        Templates.Instance.Add("ComicPopup", () => new Parting());
        Open(PopupType.Comic);
        if (isCovered) Open(PopupType.GamePause);
        Host.Run(1);
        TileManager.ClearTheWay();
        Host.Run(1);
        Assert.False(popups.IsAnyPopupOpened());
        Assert.Empty(App.Root.All<PopupBase>());
    }

    [Fact]
    public void The_veil_presses_the_close_button_and_then_lets_touches_through()
    {
        var below = App.Root.Add(new Button { Width = Length.Fill, Height = Length.Fill, OnTap = () =>
            log.Add("below") });
        Open(PopupType.GamePause);
        Host.Run(1);
        Host.Drag(new Vector2(40, 40));
        Host.Run(1);
        Host.Drag(new Vector2(40, 40));
        Assert.Equal(["GamePause closes", "GamePause gone, top None", "below"], log);
        Assert.True(below.Shown);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_popup_that_explains_itself_as_it_opens_hears_touches_when_that_has_gone(bool liesOverAnother)
    {
        Templates.Instance.Add("ComicPopup", () => new Explaining(log));
        if (liesOverAnother) popups.ShowPopupNow(PopupType.GamePause);
        popups.ShowPopupNow(PopupType.Comic, showOverCurrentPopup: true);
        Host.Run(1);
        Assert.Empty(log);
        Get(PopupType.Info).Close();
        Host.Run(1);
        Host.Tap(Get(PopupType.Comic).Find<Button>()!);
        Host.Drag(new Vector2(10, 10));
        Host.Run(1);
        Assert.Equal(["in front", "heard"], log);
        Assert.Equal(PopupType.Comic, popups.GetCurrentPopupType());
    }

    [Theory, InlineData("one follows the other"), InlineData("the lower one goes first"),
        InlineData("one that was hidden goes first")]
    public void What_lies_beneath_two_popups_hears_touches_when_both_have_gone(string way)
    {
        Templates.Instance.Add("ComicPopup", () => new Explaining(log, isKnown: true));
        popups.ShowPopupNow(PopupType.Comic);
        popups.ShowPopupNow(PopupType.Info, showOverCurrentPopup: true);
        Host.Run(1);
        if (way == "one follows the other") popups.ShowPopupLaterImmediately(PopupType.Settings);
        else popups.ShowPopupNow(PopupType.Settings, showOverCurrentPopup: way == "the lower one goes first");
        Host.Run(1);
        Get(PopupType.Info).Close();
        Host.Run(1);
        var besideTheUpper = Get(PopupType.Comic).Center + new Vector2(300, 0);
        Host.Drag(besideTheUpper);                  // closes the upper popup, and isn't heard beneath it
        Host.Run(1);
        Host.Drag(besideTheUpper);
        Assert.Equal(["in front", "in front", "heard"], log);
    }

    [Fact]
    public void The_map_is_not_drawn_while_any_popup_fills_the_screen()
    {
        var map = App.Root.Add(new LevelsController());
        foreach (var type in (PopupType[])[PopupType.Comic, PopupType.Info])
        {
            Templates.Instance.Add(type + "Popup", () => new Filling());
            Open(type, over: true);
            Host.Run(1);
            Assert.Equal(0, map.Opacity);
        }
        Get(PopupType.Info).Close();
        Host.Run(1);
        Assert.Equal(0, map.Opacity);
        Get(PopupType.Comic).Close();
        Host.Run(1);
        Assert.Equal(1, map.Opacity);
    }

    /// <summary>
    /// The same holds for a counter that is built only now, and after a show that had hidden all counters.
    /// </summary>
    [Theory, InlineData(PopupType.Settings, true), InlineData(PopupType.GamePause, false)]
    public void A_counter_stands_over_its_popup_while_another_waits_for_the_end_of_that(PopupType its, bool isSeen)
    {
        Open(PopupType.Settings);
        popups.ShowPopupLaterImmediately(PopupType.GamePause);
        var counter = new UiPopupInteraction(App.Root.Add(new Node()), hidden: true, exeptions: its);
        Assert.Equal(isSeen, counter.IsShown);
        using (UiPopupInteraction.StepAside(Get(PopupType.Settings))) Assert.False(counter.IsShown);
        Assert.Equal(isSeen, counter.IsShown);
        UiPopupInteraction.GlobalPopupFocusOverrideHide.Raise();
        Assert.False(counter.IsShown);
    }

    /// <summary>
    /// The second popup waits for the first, is opened by its end, or hides it. In the last case the first one comes
    /// back.
    /// </summary>
    [Theory, InlineData("waits"), InlineData("is led to"), InlineData("hides it")]
    public void Between_two_popups_that_fill_the_screen_nothing_else_is_seen(string next)
    {
        Host.App.Root.Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = SKColors.Black });
        foreach (var type in (PopupType[])[PopupType.Comic, PopupType.Info])
            Templates.Instance.Add(type + "Popup", () => new Place());
        popups.ShowPopupNow(PopupType.Comic, onHideCallback: () => { if (next == "is led to") Open(PopupType.Info); });
        Watch(60);
        if (next == "waits") popups.ShowPopupLater(PopupType.Info);
        if (next == "hides it") Open(PopupType.Info);
        else Get(PopupType.Comic).Close();
        Assert.Equal(255, Watch(60));
        Assert.Equal(PopupType.Info, popups.TypeInFront);
        Get(PopupType.Info).Close();
        Assert.Equal(next == "hides it" ? 255 : 0, Watch(60));

        int Watch(int frames)
        {
            int darkest = 255;
            for (int i = 0; i < frames; i++)
            {
                Host.Step();
                Host.PaintAll();
                darkest = Math.Min(darkest, Host.Pixels[(450 * 100 + 225) * 4]);
            }
            return darkest;
        }
    }

    /// <summary>The popup's scene is larger than the window. Its upper end must not be drawn on the map.</summary>
    [Fact]
    public void A_popup_that_fills_the_screen_leaves_nothing_behind_when_it_goes()
    {
        App.Root.Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = Palette.Ink }, 0);
        var beyond = new Box
        {
            Width = Length.Fill, Height = 600, Anchor = Engine.Place.TopLeft, Offset = new(0, -500), Fill = Palette.Paper,
        };
        Templates.Instance.Add("ComicPopup", () => new Place { Children = [beyond] });
        Open(PopupType.Comic);
        for (int frame = 0; frame < 120; frame++)
        {
            if (frame == 60) Get(PopupType.Comic).Close();
            Host.Step();
            Host.PaintAll();
        }
        Assert.Equal(0, Host.PaintingError());
    }

    [Fact]
    public void What_filled_the_screen_and_goes_beneath_another_holds_up_nobody()
    {
        foreach (var type in (PopupType[])[PopupType.Comic, PopupType.Info])
        {
            Templates.Instance.Add(type + "Popup", () => new Place());
            Open(type, over: true);
            Host.PaintAll();
            Host.Run(1);
            Host.PaintAll();
        }
        Get(PopupType.Comic).Close();
        Host.Run(1);
        Assert.Equal(0, PopupManager.TransitionsInProgress);
    }

    [Fact]
    public void What_a_popup_that_fills_the_screen_has_hidden_is_touched_when_it_is_seen_again()
    {
        var beneath = Host.App.Root.Add(new Button { Size = 100 });
        Templates.Instance.Add("ComicPopup", () => new Place());
        Open(PopupType.Comic);
        Host.PaintAll();
        Host.Run(1);
        Host.PaintAll();
        Get(PopupType.Comic).Close();
        Host.Step(3);
        Assert.False(popups.IsAnyPopupOpened());
        Assert.False(Host.App.Input.Reaches(beneath, beneath.Center));
        Host.Run(1);
        Assert.True(Host.App.Input.Reaches(beneath, beneath.Center));
    }

    [Fact]
    public void What_lies_under_two_popups_in_a_row_stays_dark_between_them()
    {
        Templates.Instance.Add("SettingsPopup", () => new White());
        Open(PopupType.Settings);
        Host.Run(1);
        int bright = Seen();
        Open(PopupType.Info, over: true);
        Host.Run(1);
        int dark = Seen();
        popups.ClosePopupByType(PopupType.Info);
        Assert.True(Host.RunUntil(() => !popups.IsPopupOpened(PopupType.Info)));
        Assert.Equal(dark, Seen());
        Open(PopupType.GamePause, over: true);
        for (int frame = 0; frame < 20; frame++)
        {
            Host.Step();
            Assert.InRange(Seen(), dark - 3, dark + 3);
        }
        popups.ClosePopupByType(PopupType.GamePause);
        Host.Run(1);
        Assert.Equal(bright, Seen());

        int Seen()
        {
            Host.PaintAll();
            return Host.Pixels[(450 * 487 + 225) * 4 + 2];
        }
    }

    /// <summary>In the wide window the popup's scene had covered everything, so nothing had to be dark.</summary>
    [Fact]
    public void In_a_window_that_is_made_narrow_what_lies_behind_a_popup_is_dark_at_once()
    {
        App.Root.Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = SKColors.White });
        App.Resize(1600, 900);
        Open(PopupType.TimedLevelPlay);
        Host.Run(1);
        App.Resize(450, 975);
        Host.Step();
        byte first = Corner();
        Host.Run(1);
        Assert.Equal(Corner(), first);

        byte Corner()
        {
            Host.PaintAll();
            return Host.Pixels[0];
        }
    }

    [Fact]
    public void The_back_key_closes_the_popup_in_front()
    {
        Open(PopupType.GamePause);
        Open(PopupType.Info, over: true);
        App.Input.BackKey.Raise(true);
        Assert.Empty(log);                  // the popup is still coming, and doesn't hear the back key yet
        Host.Run(1);
        Assert.True(Get(PopupType.GamePause).Shown);
        App.Input.BackKey.Raise(true);
        Host.Run(1);
        Assert.Equal(["Info closes", "Info gone, top GamePause"], log);
    }

    [Fact]
    public void Out_of_energy_counts_down_to_the_next_level_and_says_when_there_is_enough()
    {
        Now = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);
        Player.Currencies.Decrease(Consumable.Energy, 86, "test", "test");              // a level costs 15
        popups.ShowPopupNow(PopupType.NoEnergy);
        Host.Run(1);
        Assert.Equal("Out of energy", Title());
        Now = Now.AddMinutes(3);
        Host.Run(1);
        Assert.Equal("More energy", Title());

        string Title() => App.Root.Find<Ribbon>()!.Title.Text;
    }

    [Fact]
    public void Who_waits_for_energy_reads_when_there_is_enough()
    {
        Now = DateTime.UtcNow;
        Wallet.Decrease(Consumable.Energy, 86, "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
        string Said() => PopupManager.Instance.popupStack.Front!.Find<Words>()!.Text;
        Host.Run(1);
        Assert.Contains("ready\nin", Said());
        Now += TimeSpan.FromMinutes(3);
        Host.Run(1);
        Assert.Equal("Your next level is ready!", Said());
    }
}
