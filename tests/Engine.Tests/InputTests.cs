/// <summary>
/// Sends presses, drags, wheel turns and keys to an app without a window and checks which node
/// answers, and how. Input goes in through App.Input or through the helpers of Host, and the tests
/// let frames pass where an effect needs time. Local counters and the list of Pad record what
/// arrived. Positions are read from nodes that have been laid out, which Add ensures by running a
/// frame. The pauses are part of the tests: they decide whether clicks belong together, whether a
/// list still glides and whether a finger has rested.
/// </summary>
public class InputTests : EngineTestBase
{
    /// <summary>
    /// Keeps the phase and the button of its touches in the order of their arrival, so that a test
    /// can compare the whole sequence, including a cancel.
    /// </summary>
    private sealed class Pad : Box
    {
        public readonly List<(TouchPhase, bool)> Touches = [];

        protected override bool OnTouch(Touch touch)
        {
            Touches.Add((touch.Phase, touch.IsRightButton));
            return true;
        }
    }

    /// <summary>
    /// The counter stays at 1 during the two refused taps, under the block and under the veil, and
    /// reaches 2 only after the veil is gone.
    /// </summary>
    [Fact]
    public void Touches_reach_the_topmost_node_unless_it_is_covered_or_blocked()
    {
        int taps = 0;
        var button = Add(new Button { Size = 200, OnTap = () => taps++ });
        Host.Tap(button);
        Assert.Equal(1, taps);

        // The block lasts only for this statement, as its end disposes what BlockInput returned.
        using (button.BlockInput("wait")) Host.Tap(button);
        Assert.Equal(1, taps);

        var veil = Add(new Box { Width = Length.Fill, Height = Length.Fill, BlocksTouches = true });
        Host.Tap(button);
        Assert.Equal(1, taps);
        veil.Remove();
        Host.Run(.5f);
        Host.Tap(button);
        Assert.Equal(2, taps);
    }

    /// <summary>
    /// A button that asks for a click of its own. The tests compare it with a plain button, both
    /// for quick repeated clicks and for the click that focuses the window.
    /// </summary>
    private sealed class Price : Button
    {
        protected internal override bool NeedsSeparateClick => true;
    }

    /// <summary>
    /// The player clicks again and again at one place, where the first click has opened another button. A click that
    /// follows too quickly must not press that button, because the player can't have seen it yet.
    /// </summary>
    [Fact]
    public void Repeated_quick_clicks_do_not_press_a_button_that_has_just_appeared()
    {
        // Click 0 opens the button, and the numbers are the later clicks that press it. With .15
        // seconds between them, clicks 1 to 4 are dropped and click 5, about .75 seconds after the
        // opening, is the first to count. With .5 seconds even click 1 counts. A Price gets none
        // of the quick ones, however many follow.
        Assert.Equal([5, 6, 7, 8], ClicksThatReach(new Button(), .15f));
        Assert.Equal([3, 4, 5, 6, 7, 8], ClicksThatReach(new Button(), .4f));
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8], ClicksThatReach(new Button(), .5f));
        Assert.Equal([], ClicksThatReach(new Price(), .15f));
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8], ClicksThatReach(new Price(), .5f));

        List<int> ClicksThatReach(Button next, float pause)
        {
            // Keeps the clicks of the case before from counting as part of this series.
            Host.Run(1);
            List<int> effectiveClicks = [];
            // Declared outside the loop because the handler below reads it: at the moment of a tap
            // it holds the number of the current click.
            int click = 0;
            // Larger than the first button of 200 units and at the same place, so it covers that
            // button completely.
            next.Width = 300;
            next.Height = 300;
            next.OnTap = () => effectiveClicks.Add(click);
            var first = Add(new Button { Size = 200 });
            first.OnTap = () => Add(next);
            for (; click <= 8; click++)
            {
                Host.Tap(first);
                // The tap itself is reckoned as 1/30 second, so this leaves the wanted pause from
                // one click to the next: .15 becomes about .117 here.
                Host.Run(pause - 1 / 30f);
            }
            next.Remove();
            first.Remove();
            return effectiveClicks;
        }
    }

    /// <summary>
    /// The focusing click and an ordinary tap follow each other. A plain button takes both and
    /// counts 2, a Price takes only the second and counts 1.
    /// </summary>
    [Theory, InlineData(false, 2), InlineData(true, 1)]
    public void The_click_that_brings_the_window_to_the_front_presses_nothing_that_costs(bool costs, int expected)
    {
        int taps = 0;
        var button = Add(costs ? new Price { Size = 200 } : new Button { Size = 200 });
        button.OnTap = () => taps++;
        App.Input.Send(TouchPhase.Press, button.Center, isFocusClick: true);
        App.Input.Send(TouchPhase.Release, button.Center);
        Host.Step();
        Host.Tap(button);
        Assert.Equal(expected, taps);
    }

    /// <summary>
    /// The click just before the list opens makes the drag look like a quick repeated click. Such
    /// clicks are held back from new buttons, but the drag must still scroll. The row fills the
    /// list, so a tap by mistake would be counted.
    /// </summary>
    [Fact]
    public void A_list_can_be_scrolled_as_soon_as_it_appears()
    {
        int taps = 0;
        var row = new Button { Width = 600, Height = 3000, OnTap = () => taps++ };
        Host.Click(App.Root.Center);
        var list = Add(new Scroll { Width = 600, Height = 800, Children = [row] });
        Host.Drag(list.Center, list.Center - new Vector2(0, 60), list.Center - new Vector2(0, 200));
        Assert.Equal((true, 0), (list.ScrollOffset > 100, taps));
    }

    /// <summary>
    /// Adds nothing to a plain node: it neither draws nor handles touches, so it lets touches
    /// through unless BlocksTouches is set.
    /// </summary>
    private sealed class Bar : Node;

    [Fact]
    public void Only_visible_or_touchable_nodes_block_touches_to_the_nodes_below()
    {
        int taps = 0;
        var button = Add(new Button { Size = 200, OnTap = () => taps++ });
        // The small box in the corner is the only visible part of the bar, so the tap at the
        // button's centre must pass beside it although the bar itself covers the screen.
        Assert.True(IsReachedUnder(new Bar { Children = [new Box { Size = 50, Anchor = Place.TopLeft }] }));
        // Each of these blocks for a reason of its own: the flag, a touch handler, a visible box
        // and a visible text.
        foreach (Node above in (Node[])[new Bar { BlocksTouches = true }, new Pad(), new Box(), new Label("Zimo")])
            Assert.False(IsReachedUnder(above), $"{above}");

        bool IsReachedUnder(Node above)
        {
            // Stretched over the screen so that it surely lies above the centre of the button,
            // where the tap goes.
            above.Width = Length.Fill;
            above.Height = Length.Fill;
            taps = 0;
            Add(above);
            Host.Tap(button);
            above.Remove();
            return taps == 1;
        }
    }

    /// <summary>
    /// The centre of the badge, where the tap lands, is outside the button's own 200 units, so the
    /// touch can reach the button only through its child. A drag that begins on the badge and ends
    /// 200 units away must not count as a tap.
    /// </summary>
    [Fact]
    public void A_badge_that_sticks_out_of_a_button_presses_the_button()
    {
        int taps = 0;
        var badge = new Box { Size = 80, Anchor = Place.TopRight, Offset = new(70, -70) };
        Add(new Button { Size = 200, OnTap = () => taps++, Children = [badge] });
        Host.Tap(badge);
        Assert.Equal(1, taps);
        Host.Drag(badge.Center, badge.Center + new Vector2(200, 0));
        Assert.Equal(1, taps);
    }

    [Fact]
    public void A_button_pressed_at_its_edge_answers_even_if_it_moves_meanwhile()
    {
        int taps = 0;
        var button = new Button { Width = 500, Height = 90, OnTap = () => taps++ };
        var rows = new Node { Layout = Layout.Column(), Children = [button, new Box { Width = 600, Height = 3000 }] };
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [rows] });
        Assert.True(IsTapped(() => { }));
        // The finger is 1 unit inside the left edge, so a shift of 20 leaves it 19 units outside
        // the button. The tap must still count, as the button moved and not the finger.
        Assert.True(IsTapped(() => button.Translation = new(20, -30)));
        Assert.True(IsTapped(() => button.Scale = .5f));
        // The 200 units are more than the button's height of 90, so nothing of it remains under
        // the finger.
        Assert.False(IsTapped(() => scroll.ScrollOffset += 200));  // the list has scrolled and carried the button away

        bool IsTapped(Action moves)
        {
            taps = 0;
            // Read anew in each case, because the translation and the scale of earlier cases stay
            // in force.
            var edge = new Vector2(button.Bounds.Left + 1, button.Center.Y);
            App.Input.Send(TouchPhase.Press, edge);
            Host.Run(.2f);
            moves();
            App.Input.Send(TouchPhase.Release, edge);
            Host.Run(.5f);
            return taps == 1;
        }
    }

    /// <summary>
    /// The resize changes the scale between pixels and units and moves the button, which hangs in a
    /// corner. A finger resting on the same pixel must still tap, one that has really moved must
    /// not.
    /// </summary>
    [Theory, InlineData(false, 1), InlineData(true, 0)]
    public void A_held_button_still_answers_after_the_window_was_resized(bool moves, int expected)
    {
        int taps = 0;
        var button = Add(new Button { Size = 150, Anchor = Place.BottomRight, OnTap = () => taps++ });
        // Kept in pixels, since the same place on the glass has other units after the resize. The
        // release divides by the new scale.
        var finger = button.Center * App.PixelScale;
        App.Input.Send(TouchPhase.Press, button.Center);
        Host.Run(.1f);
        App.Resize(1600, 900);
        Host.Run(.1f);
        App.Input.Send(TouchPhase.Release, (moves ? finger / 2 : finger) / App.PixelScale);
        Host.Run(.1f);
        Assert.Equal(expected, taps);
    }

    /// <summary>
    /// The touch is disabled at the parent, not at the button. Besides the missing tap, the scale
    /// must be back at 1, or the button would go on looking pressed.
    /// </summary>
    [Fact]
    public void A_held_button_is_not_tapped_if_touches_are_disabled_meanwhile()
    {
        int taps = 0;
        var button = new Button { Size = 150, OnTap = () => taps++ };
        var card = Add(new Node { Size = 500, Children = [button] });
        App.Input.Send(TouchPhase.Press, button.Center);
        Host.Run(.1f);
        card.Touchable = false;
        App.Input.Send(TouchPhase.Release, button.Center);
        Host.Run(.3f);
        Assert.Equal((0, 1), (taps, button.Scale));
    }

    /// <summary>
    /// The drag starts on the button and goes 200 units up in two moves, so the list must take over
    /// the touch that the button received first.
    /// </summary>
    [Fact]
    public void Dragging_a_button_in_a_list_scrolls_the_list_and_taps_nothing()
    {
        int taps = 0;
        var button = new Button { Width = 600, Height = 300, OnTap = () => taps++ };
        var rows = new Node { Layout = Layout.Column(), Children = [button, new Box { Width = 600, Height = 3000 }] };
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [rows] });
        var start = button.Center;
        Host.Drag(start, start - new Vector2(0, 60), start - new Vector2(0, 200));
        Assert.Equal(0, taps);
        Assert.True(scroll.ScrollOffset > 100);

        float oldOffset = scroll.ScrollOffset;
        // A negative turn scrolls towards the end of the list, here by more than 100 units.
        App.Input.Wheel(scroll.Center, -1);
        Host.Run(.3f);
        Assert.True(scroll.ScrollOffset > oldOffset + 100);
    }

    /// <summary>
    /// The first tap only stops the glide, and the second one, on the resting list, is an ordinary
    /// tap. The button is 3000 units high so that it still lies under the centre after the
    /// scrolling.
    /// </summary>
    [Fact]
    public void Touching_a_list_that_still_glides_stops_it_and_taps_nothing()
    {
        int taps = 0;
        var button = new Button { Width = 600, Height = 3000, OnTap = () => taps++ };
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [button] });
        var start = scroll.Center;
        // Eight points, 40 units apart, make a swift drag of 280 units that leaves the list
        // gliding when it is released.
        Host.Drag([.. Enumerable.Range(0, 8).Select(i => start - new Vector2(0, 40 * i))]);
        Host.Step(5);
        Host.Tap(scroll);
        float offsetWhenStopped = scroll.ScrollOffset;
        Host.Run(.5f);
        Assert.Equal((offsetWhenStopped, 0), (scroll.ScrollOffset, taps));
        Host.Tap(scroll);
        Assert.Equal(1, taps);
    }

    /// <summary>
    /// Takes away one condition after another: there must be a mouse, the button needs a handler,
    /// and it must be neither blocked nor covered nor in a gliding list. The expected node is
    /// checked as present in between, so that a null can't have an older cause.
    /// </summary>
    [Fact]
    public void A_button_counts_as_clickable_only_while_a_click_would_press_it()
    {
        var button = new Button { Width = 600, Height = 3000, Children = [new Box { Size = 300 }] };
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [button] });
        // A drag without a press is a pointer that just moves. It puts the pointer over the
        // button.
        App.Input.Send(TouchPhase.Drag, scroll.Center);
        Host.Step();
        Assert.Null(App.Input.ClickableNode);
        App.Input.HasMouse = true;
        Assert.Null(App.Input.ClickableNode);
        button.OnTap = () => { };
        Assert.NotNull(App.Input.ClickableNode);

        using (button.BlockInput("wait")) Assert.Null(App.Input.ClickableNode);
        var veil = Add(new Box { Width = Length.Fill, Height = Length.Fill, BlocksTouches = true });
        Assert.Null(App.Input.ClickableNode);
        veil.Remove();

        Host.Drag([.. Enumerable.Range(0, 8).Select(i => scroll.Center - new Vector2(0, 40 * i))]);
        Assert.Null(App.Input.ClickableNode);  // the list still glides
        Host.Run(2);
        Assert.NotNull(App.Input.ClickableNode);
    }

    /// <summary>
    /// The same six moves come in six frames of 1/60 second or in a single one of 1/10 second. The
    /// distance thrown must lie in the same range for both, so it may not depend on how many frames
    /// saw the movement.
    /// </summary>
    [Theory, InlineData(1), InlineData(6)]
    public void A_short_flick_throws_a_list_as_far_on_a_slow_computer(int movesPerFrame)
    {
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [new Box { Width = 600, Height = 9000 }] });
        App.RunFrame(movesPerFrame / 60f);  // a computer counts as slow after two long frames in a row
        App.Input.Send(TouchPhase.Press, scroll.Center);
        for (int move = 1; move <= 6; move++)
        {
            // The release is at 200 units, where the fifth drag of 5 * 40 already was, so it adds
            // no movement of its own.
            if (move == 6) App.Input.Send(TouchPhase.Release, scroll.Center - new Vector2(0, 200));
            else App.Input.Send(TouchPhase.Drag, scroll.Center - new Vector2(0, move * 40));
            if (move % movesPerFrame == 0) App.RunFrame(movesPerFrame / 60f);
        }
        Host.Run(3);
        Assert.InRange(scroll.ScrollOffset, 800, 900);
    }

    /// <summary>Some mice report their movement many times per frame.</summary>
    [Theory, InlineData(1, 0, true), InlineData(16, 0, true), InlineData(1, .3f, false)]
    public void A_list_glides_on_unless_the_finger_rested_before_it_was_lifted(
        int movesPerFrame, float restSeconds, bool glides)
    {
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [new Box { Width = 600, Height = 4000 }] });
        var finger = scroll.Center;
        App.Input.Send(TouchPhase.Press, finger);
        Host.Step();
        for (int frame = 0; frame < 8; frame++)
        {
            // The finger covers 40 units per frame in any case, either in one move or in 16 moves
            // of 2.5 units. Its speed is thus the same and only the number of reports differs.
            for (int move = 0; move < movesPerFrame; move++)
            {
                finger.Y -= 40f / movesPerFrame;
                App.Input.Send(TouchPhase.Drag, finger);
            }
            Host.Step();
        }
        // Zero in the cases that should glide. With .3 seconds the finger rests, so the speed of
        // the earlier moves must no longer count at the release.
        Host.Run(restSeconds);
        float offsetAtRelease = scroll.ScrollOffset;
        App.Input.Send(TouchPhase.Release, finger);
        Host.Run(.5f);
        Assert.Equal(glides, scroll.ScrollOffset > offsetAtRelease + 300);

        // Hiding the list must end whatever is left of the glide, so it may not move on when it is
        // shown again.
        float offsetWhenHidden = scroll.ScrollOffset;
        scroll.Active = false;
        Host.Step();
        scroll.Active = true;
        Host.Run(.5f);
        Assert.Equal(offsetWhenHidden, scroll.ScrollOffset);
    }

    [Fact]
    public void Quick_turns_of_the_mouse_wheel_add_up_but_stop_at_the_end_of_the_list()
    {
        var rows = new Node { Layout = Layout.Column(), Children = [new Box { Width = 600, Height = 3000 }] };
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [rows] });
        // The offset carries over from call to call. The first turn gives the distance of one,
        // three more and one back lead to 3 * one, and the last call starts from there.
        float one = After(-1);
        Assert.Equal(3 * one, After(-1, -1, -1, 1), 1f);
        // Twenty turns run past the end. If the surplus were kept, the one turn back would only
        // use it up and the list would stay at its maximum.
        Assert.Equal(scroll.Max - one, After([.. Enumerable.Repeat(-1, 20), 1]), 1f);

        float After(params int[] turns)
        {
            foreach (int turn in turns)
            {
                App.Input.Wheel(scroll.Center, turn);
                // Two frames are a short pause, so that a turn comes while the list is still
                // moving from the one before. Only the half second at the end lets it settle.
                Host.Step(2);
            }
            Host.Run(.5f);
            return scroll.ScrollOffset;
        }
    }

    [Fact]
    public void The_mouse_wheel_beside_all_lists_scrolls_the_nearest_uncovered_one()
    {
        var (upper, lower) = (AddList(Place.Top), AddList(Place.Bottom));
        // Left of both lists and at .6 of the height, thus nearer to the lower one.
        var besideLists = new Vector2(5, App.ScreenSize.Y * .6f);
        App.Input.Wheel(besideLists, -1);
        Host.Run(.3f);
        Assert.True(upper.ScrollOffset == 0 && lower.ScrollOffset > 100);
        // Covers the lower half of the screen, and with it the pointer. The upper list is now the
        // nearest that can be reached, although it is farther away.
        Add(new Box { Width = Length.Fill, Height = Length.Share(.5f), Anchor = Place.Bottom, BlocksTouches = true });
        App.Input.Wheel(besideLists, -1);
        Host.Run(.3f);
        Assert.True(upper.ScrollOffset > 100);

        Scroll AddList(Vector2 anchor) => Add(new Scroll
        {
            Width = 600, Height = 500, Anchor = anchor, Children = [new Box { Width = 600, Height = 3000 }],
        });
    }

    /// <summary>
    /// The right click is complete, so it ends with a release. The later press is still held when
    /// the focus goes, so it must end with a cancel, which does not count as a tap. No frame runs
    /// after SetFocus, so the cancel and the release of the key must happen within that call.
    /// </summary>
    [Fact]
    public void Right_clicks_are_recognised_and_losing_the_focus_releases_everything()
    {
        var pad = Add(new Pad { Size = 300 });
        Host.Click(pad.Center, rightButton: true);
        App.Input.Send(TouchPhase.Press, pad.Center);
        App.Input.Press(Key.X);
        Host.Step();
        App.SetFocus(false);
        Assert.Equal([(TouchPhase.Press, true), (TouchPhase.Release, true), (TouchPhase.Press, false),
            (TouchPhase.Cancel, false)], pad.Touches);
        Assert.False(App.Input.IsHeld(Key.X));
    }

    /// <summary>
    /// The finger leaves by 100 units, still within the pad's half size of 150, and returns.
    /// HasMovedAway must remember this although the finger is back at its start, and a right click
    /// that was not ignored could begin a new touch and forget it.
    /// </summary>
    [Fact]
    public void The_second_mouse_button_is_ignored_while_the_first_one_is_held()
    {
        var pad = Add(new Pad { Size = 300 });
        var (start, farPosition) = (pad.Center, pad.Center + new Vector2(0, 100));
        App.Input.Send(TouchPhase.Press, start);
        foreach (var point in (Vector2[])[farPosition, start]) App.Input.Send(TouchPhase.Drag, point);
        Host.Step();
        Host.Click(start, rightButton: true);
        Assert.True(App.Input.HasMovedAway);
        App.Input.Send(TouchPhase.Release, start);
        Host.Step();
        Assert.Equal([TouchPhase.Press, TouchPhase.Drag, TouchPhase.Drag, TouchPhase.Release],
            pad.Touches.Select(touch => touch.Item1));
    }

    /// <summary>
    /// The cancel comes in the frame after the hiding. The touch is then over for good: the release
    /// adds nothing, even though the pad is visible again.
    /// </summary>
    [Fact]
    public void Hiding_a_node_cancels_the_touch_on_it()
    {
        var pad = Add(new Pad { Size = 300 });
        App.Input.Send(TouchPhase.Press, pad.Center);
        Host.Step();
        pad.Active = false;
        Host.Step();
        pad.Active = true;
        App.Input.Send(TouchPhase.Release, pad.Center);
        Host.Step();
        Assert.Equal([(TouchPhase.Press, false), (TouchPhase.Cancel, false)], pad.Touches);
    }

    /// <summary>
    /// Each key is pressed three times without being let go, which is how a held key reports
    /// itself. Only the left arrow appears three times. Escape appears once although both signals
    /// are listened to, so a press of it reaches only one of them.
    /// </summary>
    [Fact]
    public void Only_arrow_keys_repeat_while_they_are_held()
    {
        List<Key> reportedKeys = [];
        App.Listen(App.Input.KeyPressed, reportedKeys.Add);
        App.Listen(App.Input.BackKey, () => reportedKeys.Add(Key.Escape));
        foreach (var key in (Key[])[Key.Space, Key.Left, Key.Escape])
            for (int i = 0; i < 3; i++)
            {
                App.Input.Press(key);
                Host.Run(.1f);
            }
        Assert.Equal([Key.Space, Key.Left, Key.Left, Key.Left, Key.Escape], reportedKeys);
    }

    /// <summary>
    /// The right click must neither count as a tap nor leave a state behind that makes the button
    /// take the key for a right click. The count is checked without a further frame, so Tap acts at
    /// once.
    /// </summary>
    [Fact]
    public void A_key_taps_a_button_after_a_right_click_too()
    {
        int taps = 0;
        var button = Add(new Button { Size = 200, OnTap = () => taps++ });
        Host.Click(button.Center, rightButton: true);
        App.Input.Tap(button);
        Assert.Equal(1, taps);
    }

    /// <summary>
    /// The tap by key must not use or end the touch of the finger, which is still down on the other
    /// button. Only the held button counts, so the 1 comes from the release.
    /// </summary>
    [Fact]
    public void Pressing_a_button_by_key_does_not_cancel_a_touch_on_another_one()
    {
        int taps = 0;
        var held = Add(new Button { Size = 100, Anchor = Place.TopLeft, OnTap = () => taps++ });
        var other = Add(new Button { Size = 100, Anchor = Place.BottomRight });
        App.Input.Send(TouchPhase.Press, held.Center);
        Host.Run(.1f);
        App.Input.Tap(other);
        App.Input.Send(TouchPhase.Release, held.Center);
        Host.Run(.1f);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void A_text_box_handles_editing_keys_and_the_first_escape_leaves_it()
    {
        int backCount = 0;
        App.Listen(App.Input.BackKey, () => backCount++);
        var box = Add(new TextBox { Width = 600, MaxLength = 6 });
        Host.Tap(box);
        // Six characters fit. The control character and the rest must be dropped.
        Host.Type("Zimo!?\u0007 and more");
        Assert.Equal("Zimo!?", box.Text);
        // Relies on the order of the children in a text box: the third is the text, the fourth the
        // caret.
        var (label, caret) = (box.Children[2], box.Children[3]);
        Assert.InRange(caret.Bounds.Left, label.Bounds.Right - 8, label.Bounds.Right + 8);
        // Backspace takes the question mark, and the left arrow puts the caret before the
        // exclamation mark, so the new letter lands between them.
        Host.Press(Key.Backspace);
        Host.Press(Key.Left);
        Host.Type("o");
        Assert.Equal("Zimoo!", box.Text);
        App.Input.Compose("に");  // a character that is still being composed: backspace belongs to it, not to the text
        Host.Press(Key.Backspace);
        Assert.Equal("Zimoo!", box.Text);
        // An empty text ends the composition, so the next backspace belongs to the box again and
        // takes the second o.
        App.Input.Compose("");
        Host.Press(Key.Backspace);
        Host.Type("日");
        Assert.Equal("Zimo日!", box.Text);
        box.Text = "a\U0001F98Ab";  // an emoji is two characters in memory, but one letter for the player
        foreach (var key in (Key[])[Key.Home, Key.Right, Key.Delete]) Host.Press(key);
        Assert.Equal("ab", box.Text);
        // The first escape only takes the focus from the box and must not be reported as going
        // back. The second one finds no focused box and is reported.
        Host.Press(Key.Escape);
        Assert.Equal((false, 0), (box.IsFocused, backCount));
        Host.Press(Key.Escape);
        Assert.Equal(1, backCount);
    }

    [Fact]
    public void Text_is_selected_by_mouse_and_keys_and_goes_through_the_clipboard()
    {
        // Four equal letters, so that each takes a quarter of the width and the places between
        // them can be computed.
        var box = Add(new TextBox("mmmm") { Width = 600, MaxLength = 5 });
        var letters = box.Children[2].Bounds;
        // Selects from the middle to far beyond the end, thus the last two letters. Cutting them
        // leaves two in the box and puts two on the clipboard.
        Host.Drag(BetweenLetters(2), new(2000, letters.MidY));
        Host.Press(Key.X, withControl: true);
        Host.Click(BetweenLetters(1));
        Host.Type("1");
        Assert.Equal(("m1m", "mm"), (box.Text, App.Clipboard.Text));

        // Only the first line that has text may be pasted. Of it, a, the fox and b take 1 + 2 + 1
        // = 4 of the 5 characters, and the second fox would need two more.
        App.Clipboard.Text = "\r\na\U0001F98Ab\U0001F98A\r\nc";
        Host.Press(Key.A, withControl: true);
        Host.Press(Key.V, withControl: true);
        Assert.Equal("a\U0001F98Ab", box.Text);  // the second fox would be cut in two
        // Two steps select b and the whole fox. The next letter replaces both, and the one after
        // it is simply added.
        for (int i = 0; i < 2; i++) Host.Press(Key.Left, withShift: true);
        Host.Type("a");
        Host.Type("b");
        Assert.Equal("aab", box.Text);

        // Long enough that the coming clicks are not joined with earlier ones.
        Host.Run(1);
        foreach (int index in (int[])[3, 0]) Host.Click(BetweenLetters(index));  // quick, but no double click
        Host.Type("c");
        Assert.Equal("caab", box.Text);
        Host.Run(1);
        // Two quick clicks at one place do select the word. The composition replaces it, and Text
        // stays empty until the composition is finished.
        for (int i = 0; i < 2; i++) Host.Click(BetweenLetters(1));
        App.Input.Compose("に");
        Assert.Equal("", box.Text);
        Host.Click(new(letters.MidX, letters.Bottom + 400));
        Assert.Equal("に", box.Text);  // what the player has read stays
        box.Text = "aaaaa";  // no room for more
        box.Focus();
        // The box is full, so the composed character must be dropped when the click ends the
        // composition. The backspace then takes a letter of the text, which shows that no
        // composition is left over.
        App.Input.Compose("に");
        Host.Click(new(letters.MidX, letters.Bottom + 400));
        box.Focus();
        Host.Press(Key.Backspace);
        Assert.Equal("aaaa", box.Text);

        // Aims a fifth of a letter past the gap, so that the gap with this index is clearly the
        // nearest. Index 2 is at .55 of the width.
        Vector2 BetweenLetters(int index) => new(letters.Left + (index + .2f) * letters.Width / 4, letters.MidY);
    }
}
