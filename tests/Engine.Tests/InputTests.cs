public class InputTests : EngineTest
{
    private sealed class Pad : Box
    {
        public readonly List<(Phase, bool)> Heard = [];

        protected override bool OnTouch(Touch touch)
        {
            Heard.Add((touch.Phase, touch.Secondary));
            return true;
        }
    }

    [Fact]
    public void Touches_reach_the_topmost_node_unless_it_is_covered_or_blocked()
    {
        int taps = 0;
        var button = Add(new Button { Size = 200, OnTap = () => taps++ });
        Host.Tap(button);
        Assert.Equal(1, taps);

        using (button.BlockInput("wait")) Host.Tap(button);
        Assert.Equal(1, taps);

        var veil = Add(new Box { Width = Length.Fill, Height = Length.Fill, Solid = true });
        Host.Tap(button);
        Assert.Equal(1, taps);
        veil.Remove();
        Host.Run(.5f);
        Host.Tap(button);
        Assert.Equal(2, taps);
    }

    private sealed class Price : Button
    {
        protected internal override bool WantsOwnClick => true;
    }

    /// <summary>
    /// The player clicks again and again at one place, where the first click has opened another button. A click that
    /// follows too quickly must not press that button, because the player can't have seen it yet.
    /// </summary>
    [Fact]
    public void What_has_come_under_a_finger_that_clicks_on_is_looked_at_first()
    {
        Assert.Equal([5, 6, 7, 8], ClicksThatReach(new Button(), .15f));
        Assert.Equal([3, 4, 5, 6, 7, 8], ClicksThatReach(new Button(), .4f));
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8], ClicksThatReach(new Button(), .5f));
        Assert.Equal([], ClicksThatReach(new Price(), .15f));
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8], ClicksThatReach(new Price(), .5f));

        List<int> ClicksThatReach(Button next, float pause)
        {
            Host.Run(1);
            List<int> heard = [];
            int click = 0;
            (next.Width, next.Height, next.OnTap) = (300, 300, () => heard.Add(click));
            var first = Add(new Button { Size = 200 });
            first.OnTap = () => Add(next);
            for (; click <= 8; click++)
            {
                Host.Tap(first);
                Host.Run(pause - 1 / 30f);
            }
            next.Remove();
            first.Remove();
            return heard;
        }
    }

    [Theory, InlineData(false, 2), InlineData(true, 1)]
    public void The_click_that_brings_the_window_to_the_front_presses_nothing_that_costs(bool costs, int expected)
    {
        int taps = 0;
        var button = Add(costs ? new Price { Size = 200 } : new Button { Size = 200 });
        button.OnTap = () => taps++;
        App.Input.Send(Phase.Press, button.Center, isCall: true);
        App.Input.Send(Phase.Release, button.Center);
        Host.Step();
        Host.Tap(button);
        Assert.Equal(expected, taps);
    }

    [Fact]
    public void A_list_that_has_just_come_can_be_pulled_at_once()
    {
        int taps = 0;
        var row = new Button { Width = 600, Height = 3000, OnTap = () => taps++ };
        Host.Drag(App.Root.Center);
        var list = Add(new Scroll { Width = 600, Height = 800, Children = [row] });
        Host.Drag(list.Center, list.Center - new Vector2(0, 60), list.Center - new Vector2(0, 200));
        Assert.Equal((true, 0), (list.At > 100, taps));
    }

    private sealed class Bar : Node;

    [Fact]
    public void Only_what_is_seen_or_listens_covers_what_lies_beneath()
    {
        int taps = 0;
        var button = Add(new Button { Size = 200, OnTap = () => taps++ });
        Assert.True(IsReachedUnder(new Bar { Children = [new Box { Size = 50, Anchor = Place.TopLeft }] }));
        foreach (Node above in (Node[])[new Bar { Solid = true }, new Pad(), new Box(), new Label("Zimo")])
            Assert.False(IsReachedUnder(above), $"{above}");

        bool IsReachedUnder(Node above)
        {
            (above.Width, above.Height, taps) = (Length.Fill, Length.Fill, 0);
            Add(above);
            Host.Tap(button);
            above.Remove();
            return taps == 1;
        }
    }

    [Fact]
    public void What_stands_out_of_a_button_belongs_to_it()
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
    public void A_button_answers_up_to_its_rim_also_when_it_moves_under_the_finger()
    {
        int taps = 0;
        var button = new Button { Width = 500, Height = 90, OnTap = () => taps++ };
        var rows = new Node { Layout = Layout.Column(), Children = [button, new Box { Width = 600, Height = 3000 }] };
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [rows] });
        Assert.True(IsTapped(() => { }));
        Assert.True(IsTapped(() => button.Shift = new(20, -30)));
        Assert.True(IsTapped(() => button.Scale = .5f));
        Assert.False(IsTapped(() => scroll.At += 200));             // the list has scrolled and carried the button away

        bool IsTapped(Action moves)
        {
            taps = 0;
            var rim = new Vector2(button.Bounds.Left + 1, button.Center.Y);
            App.Input.Send(Phase.Press, rim);
            Host.Run(.2f);
            moves();
            App.Input.Send(Phase.Release, rim);
            Host.Run(.5f);
            return taps == 1;
        }
    }

    [Theory, InlineData(false, 1), InlineData(true, 0)]
    public void A_button_that_is_held_answers_also_in_a_window_of_another_size(bool moves, int expected)
    {
        int taps = 0;
        var button = Add(new Button { Size = 150, Anchor = Place.BottomRight, OnTap = () => taps++ });
        var finger = button.Center * App.PixelScale;
        App.Input.Send(Phase.Press, button.Center);
        Host.Run(.1f);
        App.Resize(1600, 900);
        Host.Run(.1f);
        App.Input.Send(Phase.Release, (moves ? finger / 2 : finger) / App.PixelScale);
        Host.Run(.1f);
        Assert.Equal(expected, taps);
    }

    [Fact]
    public void What_takes_no_touches_any_more_is_not_tapped_by_the_finger_that_holds_it()
    {
        int taps = 0;
        var button = new Button { Size = 150, OnTap = () => taps++ };
        var card = Add(new Node { Size = 500, Children = [button] });
        App.Input.Send(Phase.Press, button.Center);
        Host.Run(.1f);
        card.Touchable = false;
        App.Input.Send(Phase.Release, button.Center);
        Host.Run(.3f);
        Assert.Equal((0, 1), (taps, button.Scale));
    }

    [Fact]
    public void A_scroller_takes_a_drag_over_and_the_button_is_let_go()
    {
        int taps = 0;
        var button = new Button { Width = 600, Height = 300, OnTap = () => taps++ };
        var rows = new Node { Layout = Layout.Column(), Children = [button, new Box { Width = 600, Height = 3000 }] };
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [rows] });
        var at = button.Center;
        Host.Drag(at, at - new Vector2(0, 60), at - new Vector2(0, 200));
        Assert.Equal(0, taps);
        Assert.True(scroll.At > 100);

        float before = scroll.At;
        App.Input.Wheel(scroll.Center, -1);
        Host.Run(.3f);
        Assert.True(scroll.At > before + 100);
    }

    [Fact]
    public void A_finger_on_a_list_that_glides_stops_it_and_taps_nothing_in_it()
    {
        int taps = 0;
        var button = new Button { Width = 600, Height = 3000, OnTap = () => taps++ };
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [button] });
        var at = scroll.Center;
        Host.Drag([.. Enumerable.Range(0, 8).Select(i => at - new Vector2(0, 40 * i))]);
        Host.Step(5);
        Host.Tap(scroll);
        float stopped = scroll.At;
        Host.Run(.5f);
        Assert.Equal((stopped, 0), (scroll.At, taps));
        Host.Tap(scroll);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void The_mouse_lies_on_a_button_only_while_a_click_would_press_it()
    {
        var button = new Button { Width = 600, Height = 3000, Children = [new Box { Size = 300 }] };
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [button] });
        App.Input.Send(Phase.Drag, scroll.Center);
        Host.Step();
        Assert.Null(App.Input.Clickable);
        App.Input.HasMouse = true;
        Assert.Null(App.Input.Clickable);
        button.OnTap = () => { };
        Assert.NotNull(App.Input.Clickable);

        using (button.BlockInput("wait")) Assert.Null(App.Input.Clickable);
        var veil = Add(new Box { Width = Length.Fill, Height = Length.Fill, Solid = true });
        Assert.Null(App.Input.Clickable);
        veil.Remove();

        Host.Drag([.. Enumerable.Range(0, 8).Select(i => scroll.Center - new Vector2(0, 40 * i))]);
        Assert.Null(App.Input.Clickable);                                       // the list still glides
        Host.Run(2);
        Assert.NotNull(App.Input.Clickable);
    }

    /// <summary>Some mice report their movement many times per frame.</summary>
    [Theory, InlineData(1, 0, true), InlineData(16, 0, true), InlineData(1, .3f, false)]
    public void A_list_glides_on_unless_the_finger_rested_before_it_was_lifted(int reports, float rest, bool glides)
    {
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [new Box { Width = 600, Height = 4000 }] });
        var at = scroll.Center;
        App.Input.Send(Phase.Press, at);
        Host.Step();
        for (int i = 0; i < 8; i++)
        {
            for (int part = 0; part < reports; part++) App.Input.Send(Phase.Drag, at -= new Vector2(0, 40f / reports));
            Host.Step();
        }
        Host.Run(rest);
        float left = scroll.At;
        App.Input.Send(Phase.Release, at);
        Host.Run(.5f);
        Assert.Equal(glides, scroll.At > left + 300);
        (scroll.Active, left) = (false, scroll.At);
        Host.Step();
        scroll.Active = true;
        Host.Run(.5f);
        Assert.Equal(left, scroll.At);                  // the list stands where it stood when it was hidden
    }

    [Fact]
    public void Quick_turns_of_the_wheel_add_up_to_the_end_of_the_list_and_back()
    {
        var rows = new Node { Layout = Layout.Column(), Children = [new Box { Width = 600, Height = 3000 }] };
        var scroll = Add(new Scroll { Width = 600, Height = 800, Children = [rows] });
        float one = After(-1);
        Assert.Equal(3 * one, After(-1, -1, -1, 1), 1f);
        Assert.Equal(scroll.Max - one, After([.. Enumerable.Repeat(-1, 20), 1]), 1f);

        float After(params int[] turns)
        {
            foreach (int turn in turns)
            {
                App.Input.Wheel(scroll.Center, turn);
                Host.Step(2);
            }
            Host.Run(.5f);
            return scroll.At;
        }
    }

    [Fact]
    public void Beside_all_lists_the_wheel_turns_the_nearest_one_that_is_not_covered()
    {
        var (upper, lower) = (AddList(Place.Top), AddList(Place.Bottom));
        var beside = new Vector2(5, App.Extent.Y * .6f);
        App.Input.Wheel(beside, -1);
        Host.Run(.3f);
        Assert.True(upper.At == 0 && lower.At > 100);
        Add(new Box { Width = Length.Fill, Height = Length.Share(.5f), Anchor = Place.Bottom, Solid = true });
        App.Input.Wheel(beside, -1);
        Host.Run(.3f);
        Assert.True(upper.At > 100);

        Scroll AddList(Vector2 anchor) => Add(new Scroll
        {
            Width = 600, Height = 500, Anchor = anchor, Children = [new Box { Width = 600, Height = 3000 }],
        });
    }

    [Fact]
    public void The_right_button_is_told_apart_and_losing_the_focus_lets_everything_go()
    {
        var pad = Add(new Pad { Size = 300 });
        Host.Drag(rightButton: true, pad.Center);
        App.Input.Send(Phase.Press, pad.Center);
        App.Input.Press(Key.X);
        Host.Step();
        App.SetFocus(false);
        Assert.Equal(
            [(Phase.Press, true), (Phase.Release, true), (Phase.Press, false), (Phase.Cancel, false)], pad.Heard);
        Assert.False(App.Input.IsHeld(Key.X));
    }

    [Fact]
    public void While_one_button_of_the_mouse_holds_something_the_other_changes_nothing()
    {
        var pad = Add(new Pad { Size = 300 });
        var (at, far) = (pad.Center, pad.Center + new Vector2(0, 100));
        App.Input.Send(Phase.Press, at);
        foreach (var point in (Vector2[])[far, at]) App.Input.Send(Phase.Drag, point);
        Host.Step();
        Host.Drag(rightButton: true, at);
        Assert.True(App.Input.HasStrayed);
        App.Input.Send(Phase.Release, at);
        Host.Step();
        Assert.Equal([Phase.Press, Phase.Drag, Phase.Drag, Phase.Release], pad.Heard.Select(touch => touch.Item1));
    }

    [Fact]
    public void What_goes_out_of_sight_is_let_go()
    {
        var pad = Add(new Pad { Size = 300 });
        App.Input.Send(Phase.Press, pad.Center);
        Host.Step();
        pad.Active = false;
        Host.Step();
        pad.Active = true;
        App.Input.Send(Phase.Release, pad.Center);
        Host.Step();
        Assert.Equal([(Phase.Press, false), (Phase.Cancel, false)], pad.Heard);
    }

    [Fact]
    public void Of_the_keys_that_are_held_only_arrows_go_on()
    {
        List<Key> heard = [];
        App.Listen(App.Input.KeyPressed, heard.Add);
        App.Listen(App.Input.BackKey, _ => heard.Add(Key.Escape));
        foreach (var key in (Key[])[Key.Space, Key.Left, Key.Escape])
            for (int i = 0; i < 3; i++)
            {
                App.Input.Press(key);
                Host.Run(.1f);
            }
        Assert.Equal([Key.Space, Key.Left, Key.Left, Key.Left, Key.Escape], heard);
    }

    [Fact]
    public void A_key_taps_a_button_after_a_right_click_too()
    {
        int taps = 0;
        var button = Add(new Button { Size = 200, OnTap = () => taps++ });
        Host.Drag(rightButton: true, button.Center);
        App.Input.Tap(button);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void A_key_that_taps_leaves_the_finger_what_it_holds()
    {
        int taps = 0;
        var held = Add(new Button { Size = 100, Anchor = Place.TopLeft, OnTap = () => taps++ });
        var other = Add(new Button { Size = 100, Anchor = Place.BottomRight });
        App.Input.Send(Phase.Press, held.Center);
        Host.Run(.1f);
        App.Input.Tap(other);
        App.Input.Send(Phase.Release, held.Center);
        Host.Run(.1f);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void One_writes_in_a_text_box_and_escape_leaves_it_before_it_goes_back()
    {
        int back = 0;
        App.Listen(App.Input.BackKey, _ => back++);
        var box = Add(new TextBox { Width = 600, MaxLength = 6 });
        Host.Tap(box);
        Host.Type("Zimo!?\u0007 and more");
        Assert.Equal("Zimo!?", box.Text);
        var (label, caret) = (box.Children[1], box.Children[2]);
        Assert.InRange(caret.Bounds.Left, label.Bounds.Right - 8, label.Bounds.Right + 8);
        Host.Press(Key.Backspace);
        Host.Press(Key.Left);
        Host.Type("o");
        Assert.Equal("Zimoo!", box.Text);
        App.Input.Compose("に");  // a character that is still being composed: backspace belongs to it, not to the text
        Host.Press(Key.Backspace);
        Assert.Equal("Zimoo!", box.Text);
        App.Input.Compose("");
        Host.Press(Key.Backspace);
        Host.Type("日");
        Assert.Equal("Zimo日!", box.Text);
        box.Text = "a\U0001F98Ab";  // an emoji is two characters in memory, but one letter for the player
        foreach (var key in (Key[])[Key.Home, Key.Right, Key.Delete]) Host.Press(key);
        Assert.Equal("ab", box.Text);
        Host.Press(Key.Escape);
        Assert.Equal((false, 0), (box.IsWriting, back));
        Host.Press(Key.Escape);
        Assert.Equal(1, back);
    }
}
