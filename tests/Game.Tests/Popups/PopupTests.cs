/// <summary>How popups open, hide and follow each other.</summary>
public sealed class PopupTests : PopupTestBase
{
    /// <summary>
    /// Records two separate things: how often the popup has arrived, and where it was when its show
    /// got past its first wait.
    /// </summary>
    private sealed class AnimatedPopup : PopupBase
    {
        public int AnimationCount;
        /// <summary>The distance of the popup from its place when its show began. Null before that.</summary>
        public float? DistanceAtShow;
        protected override Node Build() => new Box { Size = 400 };
        public override void Open()
        {
            base.Open();
            // Started while the popup is still on its way, so the show itself has to wait for the
            // arrival.
            PlayAnimation(Show);
        }

        /// <summary>
        /// Counts arrivals and not runs of Show, so it also grows when the popup comes back from
        /// behind another one.
        /// </summary>
        protected override void OnArrived() => AnimationCount++;

        private IEnumerator<Wait?> Show()
        {
            yield return ArrivalAround(Find<Box>()!);
            // Zero means that the popup had reached its place; null, that the wait above hasn't
            // ended.
            DistanceAtShow = Translation.Length();
        }
    }

    /// <summary>A popup whose only way out takes a second.</summary>
    private sealed class SlowClosingPopup : PopupBase
    {
        public SlowClosingPopup() => canBeClosed = false;
        protected override Node Build() => new Button { Size = 400, OnTap = BackButtonClose };
        /// <summary>
        /// Replaces the immediate close with a coroutine. If that were stopped when another popup
        /// covers this one, Close would not be reached.
        /// </summary>
        public override void BackButtonClose() => Start(CloseSlowly());

        private IEnumerator<Wait?> CloseSlowly()
        {
            // A second tap during the wait must not start a second closing.
            Find<Button>()!.OnTap = null;
            yield return Wait.Seconds(1);
            Close();
        }
    }

    /// <summary>A popup that opens an explanation over itself when it is seen for the first time.</summary>
    private sealed class ExplainingPopup(List<string> log, bool wasExplained = false) : PopupBase
    {
        protected override Node Build() => new Button { Size = 800, OnTap = () => log.Add("heard") };
        /// <summary>
        /// Logged when the popup gets the focus, which must not happen while the explanation lies
        /// over it.
        /// </summary>
        protected override void OnFocus() => log.Add("in front");

        public override void Open()
        {
            base.Open();
            // Opens the explanation from within Open, before this popup has arrived. Passing
            // wasExplained as true skips this, for tests that stack the popups themselves.
            if (!wasExplained) Popups.ShowPopupNow(PopupType.Info, showOverCurrentPopup: true);
            wasExplained = true;
        }
    }

    /// <summary>A popup that asks for another one at the moment at which it is left.</summary>
    private sealed class ChainingPopup : PopupBase
    {
        protected override Node Build() => new Box { Size = 400 };
        /// <summary>
        /// Runs in the midst of closing, so a cleanup that goes through the popups just once could
        /// leave this new one behind.
        /// </summary>
        protected override void OnLeave() => Popups.ShowPopupLater(PopupType.Settings);
    }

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
        // GamePause was hidden, not closed, so its callbacks are missing here. When Settings
        // reports that it is gone, GamePause is already on top again.
        Assert.Equal(["Settings closes", "Settings gone, top GamePause"], log);
    }

    [Fact]
    public void A_new_popup_hides_the_visible_one_even_if_another_is_queued()
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        Popups.ShowPopupLaterImmediately(PopupType.Info);
        Open(PopupType.Settings);
        Host.Run(1);
        Assert.Equal((false, true), (GetPopup(PopupType.GamePause).IsVisible, GetPopup(PopupType.Settings).IsVisible));
        // Settings is in front. Behind it, the queued Info takes its turn before the hidden
        // GamePause comes back.
        foreach (var next in new[] { PopupType.Info, PopupType.GamePause })
        {
            Popups.popupStack.Front!.Close();
            Host.Run(1);
            Assert.Equal(next, Popups.popupStack.Front!.popupType);
        }
    }

    [Fact]
    public void A_hidden_popup_does_not_flash_up_between_two_popups_above_it()
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        // Settings is requested only when Info is gone, a moment at which GamePause could seem to
        // be next.
        Popups.ShowPopupNow(PopupType.Info, onHideCallback: () => Open(PopupType.Settings));
        Host.Run(1);
        GetPopup(PopupType.Info).Close();
        Assert.True(Host.RunUntil(() => Popups.IsPopupOpened(PopupType.Settings)));
        // Looks at 60 single frames, since one look after a second would miss a popup that is
        // visible for just a frame. The check precedes the step, so the frame in which Settings
        // was found open is tested, too.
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
        // The popup is closed before its first frame, in the midst of opening, or at rest.
        Host.Run(secondsOpen);
        GetPopup(PopupType.GamePause).Close();
        Open(PopupType.Settings);
        // Comes and goes without a frame in between, while GamePause has yet to finish closing.
        // The removal must not take the pending close with it.
        Popups.RemovePopupByType(PopupType.Settings);
        Host.Run(2);
        Assert.False(Popups.IsAnyPopupOpened());
    }

    [Fact]
    public void A_popups_animation_starts_once_each_time_the_popup_appears()
    {
        NodeFactory.Instance.Add("ComicPopup", () => new AnimatedPopup());
        Open(PopupType.Comic);
        Host.Run(1);
        // The first appearance comes from Open, the next two from closing Settings on top. The
        // same popup is asked each time, so its count must grow by exactly one per round.
        for (int appearance = 1; appearance <= 3; appearance++)
        {
            Assert.Equal(appearance, ((AnimatedPopup)GetPopup(PopupType.Comic)).AnimationCount);
            Open(PopupType.Settings);
            Host.Run(1);
            GetPopup(PopupType.Settings).Close();
            Host.Run(1);
        }
    }

    /// <summary>What the animation shows may count as seen as soon as it begins.</summary>
    [Fact]
    public void A_popup_that_is_closed_while_it_opens_never_starts_its_animation()
    {
        NodeFactory.Instance.Add("ComicPopup", () => new AnimatedPopup());
        Open(PopupType.Comic);
        // The reference is taken before the close, because the count is read when the popup has
        // gone.
        var popup = (AnimatedPopup)GetPopup(PopupType.Comic);
        popup.Close();
        Host.Run(1);
        Assert.Equal(0, popup.AnimationCount);
    }

    /// <summary>The animation may open an explanation, which would lie over the newer popup.</summary>
    [Fact]
    public void A_popup_that_is_covered_while_it_opens_starts_its_animation_when_it_is_back()
    {
        NodeFactory.Instance.Add("ComicPopup", () => new AnimatedPopup());
        Open(PopupType.Comic);
        // Too short for the popup to arrive, so Settings covers it on its way.
        Host.Run(.1f);
        Open(PopupType.Settings);
        Host.Run(1);
        var popup = (AnimatedPopup)GetPopup(PopupType.Comic);
        // During the whole second under Settings, the popup has neither arrived nor got past the
        // wait in its show.
        Assert.Equal((0, null), (popup.AnimationCount, popup.DistanceAtShow));
        GetPopup(PopupType.Settings).Close();
        Host.Run(1);
        // The show started once, and with the popup exactly in its place.
        Assert.Equal((1, 0f), (popup.AnimationCount, popup.DistanceAtShow));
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
        // The closing takes 1 s, so another popup covers it for a small part of that time or for
        // longer than all of it.
        Host.Run(secondsCovered);
        GetPopup(PopupType.Settings).Close();
        Host.Run(2);
        Assert.False(Popups.IsAnyPopupOpened());
        // Sorted, so that it doesn't matter which of the two closes first. The "gone" lines are
        // left out because they also name the popup on top at that moment.
        Assert.Equal(["Comic closes", "Settings closes"], log.Where(line => line.EndsWith("closes")).Order());
    }

    /// <summary>
    /// The frame in which a popup is first painted may take long. That must not skip the animation, but it also runs on
    /// a computer where all frames take long.
    /// </summary>
    [Fact]
    public void A_popup_opens_smoothly_and_in_less_than_half_a_second_on_a_very_slow_computer()
    {
        Open(PopupType.GamePause);
        // The first paint may take as long as it needs, but the animation is told of just a
        // sixtieth of a second.
        App.RunFrame(1 / 60f, Host.PaintUntilDone);
        App.RunFrame(.1f, Host.Paint);
        // After a frame of .1 s the popup is still more than 500 away from its place, so the slow
        // frame hasn't skipped the movement.
        Assert.True(GetPopup(PopupType.GamePause).Translation.Y > 500);
        // Three more frames bring the total to about .42 s, by which time the transition must have
        // ended.
        for (int i = 0; i < 3; i++) App.RunFrame(.1f, Host.Paint);
        Assert.Equal(0, PopupManager.TransitionsInProgress);
    }

    [Fact]
    public void Closing_a_popup_while_it_opens_waits_for_the_opening_to_end()
    {
        Open(PopupType.GamePause);
        GetPopup(PopupType.GamePause).Close();
        // The second call must not close twice: "GamePause closes" appears once in the log below.
        GetPopup(PopupType.GamePause).Close();
        // No callback has run yet, as the close is put off until the opening ends.
        Assert.Empty(log);
        Host.Run(1);
        Assert.Equal(["GamePause closes", "GamePause gone, top None"], log);
        // A count left above zero would mean that a transition was begun and not ended.
        Assert.Equal(0, PopupManager.TransitionsInProgress);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_tap_outside_or_the_back_key_closes_the_visible_popup_not_a_queued_one(bool usesKey)
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        // Settings now waits its turn. It must neither take the tap or key in place of GamePause
        // nor keep it from closing.
        Popups.ShowPopupLaterImmediately(PopupType.Settings);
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
        // One frame into the closing of Settings, the press still falls into its time. The release
        // comes a second later, when GamePause alone is left, and must not count as a tap beside
        // it.
        Host.Step();
        App.Input.Send(TouchPhase.Press, new(10, 10));
        Host.Run(1);
        App.Input.Send(TouchPhase.Release, new(10, 10));
        Host.Run(1);
        Assert.True(Popups.IsPopupOpened(PopupType.GamePause));
    }

    /// <summary>A player who drags beside the card wants to move a list, not to leave.</summary>
    [Theory, InlineData(20, false), InlineData(300, true)]
    public void A_drag_outside_the_card_does_not_close_the_popup(int distance, bool staysOpen)
    {
        Open(PopupType.GamePause);
        Host.Run(1);
        // The drag ends where it began, so comparing the two ends would show no movement. It is
        // the way in between that tells a click, at 20, from a drag, at 300.
        Host.Drag(new Vector2(10, 400), new Vector2(10, 400 + distance), new Vector2(10, 400));
        Host.Run(1);
        Assert.Equal(staysOpen, Popups.IsAnyPopupOpened());
    }

    /// <summary>
    /// A second click counts as part of a double click after .1 or .4 s at the same place. After 1
    /// s, or at a distance of 300, it is a click of its own and closes the popup.
    /// </summary>
    [Theory, InlineData(.1f, 0, true), InlineData(.4f, 0, true), InlineData(1, 0, false), InlineData(.4f, 300, false)]
    public void A_double_click_does_not_close_the_popup_that_its_first_click_opened(float pause, float distance,
        bool staysOpen)
    {
        foreach (bool isOnCloseButton in (bool[])[false, true])
        {
            // Opened a first time just to learn where its close button lies, then closed again, so
            // that the first click below finds no popup.
            Open(PopupType.GamePause);
            Host.Run(1);
            var position = isOnCloseButton ? GetPopup(PopupType.GamePause).closeButton!.Center : new Vector2(10, 10);
            Popups.CloseAllPopups();
            Host.Run(1);
            Host.Click(position + new Vector2(0, distance));
            // Opens right after the first click, as if that click had asked for it.
            Popups.ShowPopupNow(PopupType.GamePause);
            Host.Run(pause);
            Host.Click(position);
            Host.Run(1);
            Assert.Equal(staysOpen, Popups.IsAnyPopupOpened());
            // In the cases in which the popup stays open, it would otherwise disturb the second
            // pass.
            Popups.CloseAllPopups();
            Host.Run(1);
        }
    }

    [Fact]
    public void The_same_popup_can_be_queued_twice_and_is_shown_twice()
    {
        Open(PopupType.GamePause);
        Popups.ShowPopupLater(PopupType.Settings, onCloseCallback: () => log.Add("first"));
        Popups.ShowPopupLater(PopupType.Settings, onCloseCallback: () => log.Add("second"));
        // The three rounds close GamePause and then both Settings popups. Their callbacks log
        // different words, so a request that was merged with the other or lost would show.
        for (int i = 0; i < 3; i++)
        {
            Host.Run(1);
            Popups.CloseLastPopup();
        }
        Host.Run(1);
        // GamePause reports Settings on top, so the next popup has moved up before the callback
        // runs.
        Assert.Equal(["GamePause closes", "GamePause gone, top Settings", "first", "second"], log);
        Assert.False(Popups.IsAnyPopupOpened());
    }

    [Fact]
    public void Every_message_is_shown_when_the_same_popup_is_requested_repeatedly()
    {
        // The word is logged when its popup is shown, not when it is requested, so the log gives
        // the order in which the player sees the messages.
        void ShowMessage(string message) =>
            Popups.ShowPopupNow(PopupType.Info, message, onShowCallback: () => log.Add(message));
        void ClosePopup(PopupType type)
        {
            GetPopup(type).Close();
            Host.Run(1);
        }

        Popups.ShowPopupNow(PopupType.Info);
        // Info is already open without a message, so both words have to wait, and closing it
        // brings up just the first.
        foreach (string message in (string[])["one", "two"]) ShowMessage(message);
        ClosePopup(PopupType.Info);
        Assert.Equal(["one"], log);
        GetPopup(PopupType.Info).Close();
        Host.Run(.1f);
        Popups.ShowPopupNow(PopupType.Info);  // comes without a word, while the old popup is still closing
        Host.Run(1);
        Assert.Equal(["one", "two"], log);
        Popups.ShowPopupNow(PopupType.GamePause);  // hides the first popup
        ShowMessage("three");  // this word is shown at once, and doesn't wait for the hidden popup
        Assert.Equal("three", log[^1]);
        // Closes "three", then GamePause, then one of the two older Info popups, "two" and the one
        // without a word. The other is still open after that and takes a fourth closing, so no
        // request was lost.
        foreach (var type in (PopupType[])[PopupType.Info, PopupType.GamePause, PopupType.Info]) ClosePopup(type);
        Assert.True(Popups.IsAnyPopupOpened());
        ClosePopup(PopupType.Info);
        Assert.False(Popups.IsAnyPopupOpened());
    }

    [Theory]
    [InlineData(PopupType.Comic)]  // the nodes of this popup can't be built
    [InlineData(PopupType.Comic, true)]
    [InlineData(PopupType.None)]  // there is no such class
    public void A_popup_that_cannot_be_created_is_treated_as_closed(PopupType type, bool isOverCurrent = false)
    {
        Open(PopupType.GamePause);
        Open(type, isOverCurrent);
        // Reported at once, before any frame has run, so a caller who waits for the end isn't left
        // waiting. There is no "closes" line, as the popup was not open.
        Assert.Equal([$"{type} gone, top GamePause"], log);
        Host.Run(1);
        var closeButton = GetPopup(PopupType.GamePause).Find<Button>()!;
        Assert.True(App.Input.Reaches(closeButton, closeButton.Center));  // the dark veil is gone, too
        Host.Tap(closeButton);
        Host.Run(1);
        Assert.False(Popups.IsAnyPopupOpened());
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
        // Info hides both GamePause and the Settings popup above it.
        if (isCovered) Open(PopupType.Info);
        Host.Run(1);
        Popups.ShowPopupNow(PopupType.GamePause);
        // Although GamePause was asked for, Settings must come to the front first, visible, and
        // give way to GamePause when it closes.
        foreach (var next in (PopupType[])[PopupType.Settings, PopupType.GamePause])
        {
            Host.Run(1);
            Assert.Equal((next, true), (Popups.popupStack.Front!.popupType, Popups.popupStack.Front.IsVisible));
            Popups.popupStack.Front.Close();
        }
        Host.Run(1);
        // Info had to step back for the popup that was requested, and returns when both others are
        // closed.
        Assert.Equal(isCovered ? PopupType.Info : PopupType.None, Popups.GetCurrentPopupType());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Opening_a_board_closes_all_popups_and_those_they_would_open_next(bool isCovered)
    {
        NodeFactory.Instance.Add("ComicPopup", () => new ChainingPopup());
        Open(PopupType.Comic);
        // Hides the chaining popup, which must be closed from behind another one as well.
        if (isCovered) Open(PopupType.GamePause);
        Host.Run(1);
        TileManager.PrepareForLevelScene();
        Host.Run(1);
        Assert.False(Popups.IsAnyPopupOpened());
        // The popups must also have left the node tree, not just the stack.
        Assert.Empty(App.Root.All<PopupBase>());
    }

    [Fact]
    public void A_tap_outside_closes_the_popup_and_the_next_tap_reaches_the_game()
    {
        // Fills the whole screen below the popup, so a click that gets through anywhere is logged.
        var buttonBelow = App.Root.Add(new Button { Width = Length.Fill, Height = Length.Fill, OnTap = () =>
            log.Add("below") });
        Open(PopupType.GamePause);
        Host.Run(1);
        // This click is used up by closing the popup. The same click a second later is the one
        // that logs "below", which therefore appears once, at the end.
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
        if (liesOverAnother) Popups.ShowPopupNow(PopupType.GamePause);
        Popups.ShowPopupNow(PopupType.Comic, showOverCurrentPopup: true);
        Host.Run(1);
        // The popup has been open for a second, but the explanation took the front before it could
        // get the focus.
        Assert.Empty(log);
        Host.Tap(GetPopup(PopupType.Info).Find<Button>()!);
        Host.Run(1);
        Host.Tap(GetPopup(PopupType.Comic).Find<Button>()!);
        // Beside the button, so it adds no second "heard", and it doesn't close the popup either.
        Host.Click(new Vector2(10, 10));
        Host.Run(1);
        Assert.Equal(["in front", "heard"], log);
        Assert.Equal(PopupType.Comic, Popups.GetCurrentPopupType());
    }

    [Theory, InlineData("one follows the other"), InlineData("the lower one goes first"),
        InlineData("one that was hidden goes first")]
    public void A_popup_accepts_touches_again_after_two_popups_above_it_have_closed(string order)
    {
        NodeFactory.Instance.Add("ComicPopup", () => new ExplainingPopup(log, wasExplained: true));
        Popups.ShowPopupNow(PopupType.Comic);
        Popups.ShowPopupNow(PopupType.Info, showOverCurrentPopup: true);
        Host.Run(1);
        // In the first case Settings waits and follows Info. In the second it lies over Info,
        // which then closes beneath it. In the third it hides Info, which is closed while hidden.
        if (order == "one follows the other") Popups.ShowPopupLaterImmediately(PopupType.Settings);
        else Popups.ShowPopupNow(PopupType.Settings, showOverCurrentPopup: order == "the lower one goes first");
        Host.Run(1);
        GetPopup(PopupType.Info).Close();
        Host.Run(1);
        // The button of the lower popup is 800 wide and reaches 400 from its center, while the box
        // of the upper one reaches 200. So 300 lies on the former and beside the latter.
        var besideUpperPopup = GetPopup(PopupType.Comic).Center + new Vector2(300, 0);
        Host.Click(besideUpperPopup);  // closes the upper popup, and isn't heard beneath it
        Host.Run(1);
        Host.Click(besideUpperPopup);
        // The first "in front" comes from opening, the second from the return after both popups
        // have closed. The single "heard" belongs to the last click.
        Assert.Equal(["in front", "in front", "heard"], log);
    }

    /// <summary>
    /// The same holds for a counter that is built only now, and after a show that had hidden all counters.
    /// </summary>
    [Theory, InlineData(PopupType.Settings, true), InlineData(PopupType.GamePause, false)]
    public void A_counter_stays_visible_over_its_popup_while_another_popup_is_queued(PopupType counterPopup,
        bool isShown)
    {
        Open(PopupType.Settings);
        Popups.ShowPopupLaterImmediately(PopupType.GamePause);
        // Created when Settings is open and GamePause is queued, so it has to find out by itself
        // which popup is in front, without an event to tell it.
        var counter = new UiPopupInteraction(App.Root.Add(new Node()), onlyOverPopups: true, exeptions: counterPopup);
        Assert.Equal(isShown, counter.IsShown);
        using (UiPopupInteraction.HideHud(GetPopup(PopupType.Settings))) Assert.False(counter.IsShown);
        // Leaving the using block brings back the earlier state and doesn't simply show the
        // counter: one that was hidden before stays hidden.
        Assert.Equal(isShown, counter.IsShown);
        // Hides even the counter that is excepted for the open popup. The other case was hidden
        // already.
        UiPopupInteraction.GlobalPopupFocusOverrideHide.Raise();
        Assert.False(counter.IsShown);
    }

    [Fact]
    public void The_back_key_closes_the_popup_in_front()
    {
        Open(PopupType.GamePause);
        Open(PopupType.Info, isOverCurrent: true);
        App.Input.BackKey.Raise();
        Assert.Empty(log);  // the popup is still coming, and doesn't hear the back key yet
        Host.Run(1);
        // Info was opened over GamePause, which therefore stays visible and could be closed by
        // mistake.
        Assert.True(GetPopup(PopupType.GamePause).IsVisible);
        App.Input.BackKey.Raise();
        Host.Run(1);
        Assert.Equal(["Info closes", "Info gone, top GamePause"], log);
    }
}
