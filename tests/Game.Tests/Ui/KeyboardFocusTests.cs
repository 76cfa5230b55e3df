/// <summary>Players without a mouse can reach every button by keys.</summary>
public class KeyboardFocusTests : GameTestBase
{
    /// <summary>
    /// The buttons' actions add their names here in the order of the taps, and PressKeys clears and
    /// reads the list. xUnit makes a new instance of the class for each test, so no test sees
    /// another's entries.
    /// </summary>
    private readonly List<string> log = [];

    /// <summary>
    /// The frame around the selected button. The first arrow key adds it to the root, after everything else.
    /// </summary>
    private Node Frame => App.Root.Children[^1];

    /// <summary>
    /// Wraps ready-made nodes so that PopupManager can open them like a real popup. Build hands out
    /// the very tree it was given, so a popup that is opened twice needs a factory that makes new
    /// nodes each time.
    /// </summary>
    private sealed class TestPopup(Node tree) : PopupBase
    {
        protected override Node Build() => tree;
    }

    /// <summary>
    /// Opens the tree as the Info popup. By default this counts as the player's own action. With
    /// opensByItself it doesn't, which changes what the first arrow key selects when there is a
    /// close button. The two seconds let the popup settle before a test sends keys.
    /// </summary>
    private void ShowPopup(Node tree, bool opensByItself = false)
    {
        // The factory has to know the popup before it is opened, because the manager is given only
        // the type and reaches the test's tree through this name.
        NodeFactory.Instance.Add("InfoPopup", () => new TestPopup(tree));
        Action open = () => PopupManager.Instance.ShowPopupNow(PopupType.Info);
        if (opensByItself) open();
        else App.Input.RunAsUserAction(open);
        Host.Run(2);
    }

    /// <summary>
    /// The name is both the label and the entry in the log. Tone.Warm makes it the main button,
    /// which enter presses while no arrow key has chosen another.
    /// </summary>
    private BigButton MakeButton(string name, Tone? tone = null) =>
        new(name, () => log.Add(name)) { Tone = tone ?? Tone.Blue };

    /// <summary>
    /// Makes a column of twelve buttons. Each has a sign on it that can't be tapped, and one of the buttons is off.
    /// </summary>
    private Node MakeButtonColumn()
    {
        BigButton[] buttons = [.. Enumerable.Range(0, 12).Select(i => MakeButton($"{i}"))];
        // These signs are buttons by type and lie on top, but as they can't be tapped, the frame
        // must pass them by and still find the button underneath.
        foreach (var button in buttons) button.Add(new Button { Size = 90, Touchable = false });
        // With 10 off, the down key has to lead from 9 straight to 11.
        buttons[10].IsEnabled = false;
        return new Node { Layout = Layout.Column(20), Children = buttons };
    }

    /// <summary>
    /// Half a second is for tests in which the pace doesn't matter. A number as the first argument
    /// picks the other overload.
    /// </summary>
    private string[] PressKeys(params Key[] keys) => PressKeys(.5f, keys);

    /// <summary>
    /// Presses the keys, with so many seconds after each. Returns the names of the buttons that this has tapped.
    /// </summary>
    private string[] PressKeys(float pause, params Key[] keys)
    {
        // The result holds just the taps of this call, so entries from a test's setup or from an
        // earlier call don't count.
        log.Clear();
        foreach (var key in keys)
        {
            Host.Press(key);
            Host.Run(pause);
        }
        // A copy, because the next call clears the list while the test may still hold this result.
        return [.. log];
    }

    /// <summary>
    /// One walk through a popup. The frame keeps its place from one PressKeys call to the next, so
    /// the assertions depend on their order.
    /// </summary>
    [Fact]
    public void Arrows_go_from_button_to_button_and_enter_presses_the_chosen_one()
    {
        var price = new PriceButton("price", 800, () => log.Add("price"));
        ShowPopup(new Node
        {
            Layout = Layout.Column(20),
            Children =
            [
                new Node { Layout = Layout.Row(20), Children = [MakeButton("left"), MakeButton("right")] },
                price, MakeButton("continue", Tone.Warm), new QuietButton("no", () => log.Add("no")),
            ],
        });
        Assert.Equal(["continue"], PressKeys(Key.Enter));  // enter presses the main button, if it costs nothing
        Assert.Equal(["price", "left"], PressKeys(Key.Up, Key.Enter, Key.Up, Key.Enter));
        // The second right key finds nothing beyond "right", so the frame stays there and space
        // taps the same button again.
        Assert.Equal(["right", "right"], PressKeys(Key.Right, Key.Enter, Key.Right, Key.Space));
        // Three steps lead from "right" over the price and "continue" to "no". The fourth has
        // nowhere to go and must not wrap around.
        Assert.Equal(["no"], PressKeys(Key.Down, Key.Down, Key.Down, Key.Down, Key.Enter));
        // The click hits no button but drops the selection. Otherwise the next enter would tap
        // "no", where the frame was.
        Host.Click(new Vector2(5, 5));  // the player goes back to the mouse
        Assert.Equal(["continue"], PressKeys(Key.Enter));
        // the same for a quick player
        Assert.Equal(["price", "left"], PressKeys(.1f, Key.Up, Key.Enter, Key.Up, Key.Enter));
    }

    /// <summary>The card is a button for the same purchase. The keys must not stop there as well.</summary>
    [Fact]
    public void Arrow_keys_select_the_price_button_on_a_sales_card_and_not_the_card()
    {
        ShowPopup(new ZimoButton
        {
            Layout = Layout.Column(20), OnTap = () => log.Add("card"),
            Children = [new Icon("coin", 300), new BuyButton("Z 20", () => log.Add("price"))],
        });
        // Up finds no other stop, so the second enter taps the price again. A "card" in the result
        // would mean that the frame had stopped on the card as well.
        Assert.Equal(["price", "price"], PressKeys(1, Key.Down, Key.Enter, Key.Up, Key.Enter));
    }

    [Fact]
    public void The_first_enter_on_a_choice_of_prizes_only_shows_the_selected_one()
    {
        var continueButton = MakeButton("continue", Tone.Warm);
        // Until a prize is picked there is no main button that enter could press instead of
        // showing the frame.
        continueButton.Active = false;
        var prizes = new DuelPrizes([("coin", "80")], [("energy", "50")])
        {
            Picked = index =>
            {
                log.Add($"{index}");
                continueButton.Active = true;
            },
        };
        ShowPopup(new Node { Layout = Layout.Column(20), Children = [prizes, continueButton] });
        // Four keys give two entries: the first enter picks nothing, right moves from prize 0 to
        // prize 1, the second enter picks it and thereby brings in the button, and the third enter
        // presses that button without an arrow.
        Assert.Equal(["1", "continue"], PressKeys(1, Key.Enter, Key.Right, Key.Enter, Key.Enter));
    }

    /// <summary>A player who presses enter again and again hasn't seen the frame yet.</summary>
    [Fact]
    public void The_first_enter_on_an_irreversible_choice_only_shows_the_frame()
    {
        ShowPopup(new Node
        {
            Layout = Layout.Column(20),
            Children =
            [
                new QuietButton("no", () => log.Add("no")),
                new BigButton("for good", () => log.Add("yes")) { IsCostly = true },
            ],
        });
        // a moment ago the player was filling cells with this key
        Assert.Empty(PressKeys(.7f, Key.Space, Key.Space, Key.Space));
        // The first enter brings up the frame, and the next three follow too fast, .2 seconds
        // apart, to count as an answer.
        Assert.Empty(PressKeys(.2f, Key.Enter, Key.Enter, Key.Enter, Key.Enter));
        // Together with the pause after the last key this makes .7 seconds of rest, after which
        // enter is taken as meant.
        Host.Run(.5f);
        Assert.Equal(["yes"], PressKeys(Key.Enter));
    }

    /// <summary>
    /// Enter pays a price only if the player has gone there with an arrow key. After another popup they have to do so
    /// again.
    /// </summary>
    [Theory, InlineData(true, "close"), InlineData(false, "no")]
    public void Enter_never_pays_a_price_that_was_not_selected_with_an_arrow_key(bool hasCross, string firstPressed)
    {
        // The price stands between the cross, if there is one, and "no". So firstPressed names the
        // button that enter falls back to when it must not pay: the cross if present, else "no".
        var price = new PriceButton("price", 800, () => log.Add("price"));
        ShowPopup(new Node
        {
            Layout = Layout.Column(20),
            Children =
            [
                .. hasCross ? [new RoundButton("cross-mark", () => log.Add("close")) { Name = "close" }] : (Node[])[],
                price, new QuietButton("no", () => log.Add("no")),
            ],
        });
        // Only the first entry is compared, so it doesn't matter whether the second enter taps
        // again. If neither enter tapped a button, the index would throw and the test would fail,
        // too.
        Assert.Equal(firstPressed, PressKeys(1, Key.Enter, Key.Enter)[0]);
        Host.Click(new Vector2(5, 5));
        // The click has dropped the selection, so it is this up key that puts the frame on the
        // price and allows enter to pay.
        Assert.Equal(["price"], PressKeys(1, Key.Up, Key.Enter));
        CoverForAMoment();
        Assert.Equal(["price"], PressKeys(1, Key.Up, Key.Enter));  // the arrow brings the frame back there
        CoverForAMoment();
        // The same two keys as at the start, although the price was selected and paid just before:
        // being covered has taken that permission away.
        Assert.Equal(firstPressed, PressKeys(1, Key.Enter, Key.Enter)[0]);

        // Opens another popup over the tested one, which stays open below, and closes it with
        // escape. The waits let both transitions end, so that the next keys go to the tested popup
        // again.
        void CoverForAMoment()
        {
            PopupManager.Instance.ShowPopupNow(PopupType.GameQuit, showOverCurrentPopup: true);
            Host.Run(1);
            Host.Press(Key.Escape);
            Host.Run(1);
        }
    }

    /// <summary>
    /// The content is 1300 high in a window of 500, so there are 800 units to scroll. Position 0 is
    /// the top and 1 the end.
    /// </summary>
    [Fact]
    public void Arrow_keys_scroll_a_list_without_buttons_to_its_end_before_leaving_it()
    {
        var list = new Scroll
        {
            Width = 800, Height = 500, Children = [new Node { Height = 1300 }],
        };
        ShowPopup(new Node { Layout = Layout.Column(20),
            Children = [MakeButton("above"), list, MakeButton("below", Tone.Warm)] });
        PressKeys(Key.Down, Key.Down, Key.Down, Key.Down, Key.Down);
        Assert.Equal(1, list.NormalizedPosition);  // the list was read to its end on the way to the last button
        // One up key doesn't yet leave for "above": the list comes first, and enter still taps the
        // button where the frame was.
        Assert.Equal(["below"], PressKeys(Key.Up, Key.Enter));
        Assert.Equal(["above"], PressKeys(Key.Up, Key.Up, Key.Up, Key.Up, Key.Up, Key.Enter));
        Assert.Equal(0, list.NormalizedPosition);
    }

    /// <summary>A scrolling tower may fill the whole screen, with the cross in its corner.</summary>
    [Fact]
    public void Arrow_keys_reach_the_buttons_over_a_list_before_they_scroll_it()
    {
        var tower = new Scroll { Width = 1000, Height = 1200, Children = [new Node { Height = 9000 }] };
        var continueButton = MakeButton("continue", Tone.Warm);
        var closeButton = new RoundButton("cross-mark", () => log.Add("cross"));
        continueButton.Anchor = Place.Bottom;
        closeButton.Anchor = Place.TopRight;
        ShowPopup(new Node { Width = 1000, Height = 1200, Children = [tower, continueButton, closeButton] });
        // Starts at the end of the tower, so that the up key would have something to scroll from
        // the first press on.
        tower.NormalizedPosition = 1;
        Assert.Equal(["cross"], PressKeys(Key.Up, Key.Up, Key.Enter));
        PressKeys(Key.Up);
        // Of 9000 units 1200 are visible, so 7800 can be scrolled. The range asks for a move of at
        // least 78 units and allows at most 7020: the key scrolls, but doesn't jump to the top.
        Assert.InRange(tower.NormalizedPosition, .1f, .99f);
    }

    /// <summary>For example a list of places, of which only a few have a prize to look at.</summary>
    [Fact]
    public void Arrow_keys_scroll_a_list_to_its_end_even_after_its_last_button()
    {
        var list = new Scroll { Width = 800, Height = 500 };
        // Add returns the tall node, whose only child is the button. At its top, the button leaves
        // most of the 1500 units below without a stop for the frame.
        list.Add(new Node { Height = 1500, Children = [MakeButton("prize")] }).Children[0].Anchor = Place.Top;
        ShowPopup(new Node { Layout = Layout.Column(20), Children = [list, MakeButton("below", Tone.Warm)] });
        Assert.Equal(["prize"], PressKeys(Key.Up, Key.Up, Key.Enter));
        PressKeys(Key.Down, Key.Down, Key.Down, Key.Down, Key.Down);
        Assert.Equal(1, list.NormalizedPosition);
        // With the list at its end, the down key is free to go on to the next button.
        Assert.Equal(["below"], PressKeys(Key.Down, Key.Enter));
        // The way back takes more keys, as the list has to scroll up again before its button can
        // be selected.
        Assert.Equal(["prize"], PressKeys(Key.Up, Key.Up, Key.Up, Key.Up, Key.Up, Key.Up, Key.Enter));
    }

    /// <summary>The nearest button may be one that the list hides, just beside the button above the list.</summary>
    [Fact]
    public void Arrow_keys_that_enter_a_list_select_a_visible_button()
    {
        // The column is higher than the list, so at position 1 its upper buttons are cut off. They
        // still have bounds, which lie up beside the button above the list.
        var list = new Scroll { Width = 800, Height = 700, Anchor = Place.Bottom, Children = [MakeButtonColumn()] };
        var above = MakeButton("above", Tone.Warm);
        above.Anchor = Place.TopRight;
        ShowPopup(new Node { Width = 1400, Height = 1300, Children = [list, above] });
        list.NormalizedPosition = 1;
        // Left must not go to a hidden button, so the first enter taps "above". Down then enters
        // the list at 9, which is in view at its end.
        Assert.Equal(["above", "9"], PressKeys(Key.Up, Key.Left, Key.Enter, Key.Down, Key.Enter));
    }

    /// <summary>
    /// The windows of a calendar never stand quite in line. Below them, up and down lead from h to the last button and
    /// back, past the pencil on the right. So only the right key can reach the pencil.
    /// </summary>
    [Fact]
    public void Left_and_right_keys_leave_a_row_only_for_a_button_that_up_and_down_pass()
    {
        // Places a button of 190 units by its top left corner, so a gap of 10 or more separates
        // neighbours at these offsets.
        Button ButtonAt(string name, float x, float y) =>
            new() { Size = 190, OnTap = () => log.Add(name), Anchor = Place.TopLeft, Offset = new(x, y) };

        ShowPopup(new Node
        {
            Width = 1200, Height = 1100, Children =
            [
                ButtonAt("a", 90, 0), ButtonAt("b", 300, 6), ButtonAt("c", 500, 2), ButtonAt("d", 0, 206),
                ButtonAt("e", 200, 212), ButtonAt("f", 400, 209),
                ButtonAt("g", 400, 415), ButtonAt("h", 700, 415), ButtonAt("pencil", 960, 650),
                ButtonAt("last", 700, 880),
            ],
        });
        // The first key only selects "a". From there right leads to "b" and "c" although they
        // stand 6 and 2 units lower, and down from "c" picks "f", which overlaps it in x, rather
        // than "e".
        Assert.Equal(["b", "c", "f", "e", "d"], PressKeys(Key.Down, Key.Right, Key.Enter, Key.Right, Key.Enter,
            Key.Down, Key.Enter, Key.Left, Key.Enter, Key.Left, Key.Enter));
        // From "d" two right keys reach "f". The third does nothing, although "h" lies further
        // right: down and right lead there by way of "g". From "h" right does go to the pencil,
        // 235 units lower, since down would jump from "h" to "last".
        Assert.Equal(["f", "g", "h", "pencil"], PressKeys(Key.Right, Key.Right, Key.Right, Key.Enter,
            Key.Down, Key.Enter, Key.Right, Key.Enter, Key.Right, Key.Enter));
    }

    [Fact]
    public void The_right_key_at_the_end_of_a_row_does_nothing_and_scrolls_no_other_list()
    {
        // This query makes new buttons whenever it is read. It is read once, when the row below is
        // filled.
        var prizes = Enumerable.Range(0, 12).Select(i => MakeButton($"{i}"));
        var ladder = new Scroll
        {
            IsHorizontal = true, Width = 1200, Height = 300,
            Children = [new Node { Layout = Layout.Row(20), Children = [.. prizes] }],
        };
        ShowPopup(new Node { Layout = Layout.Column(20), Children = [ladder, MakeButton("continue", Tone.Warm)] });
        // The frame is on "continue" when the right keys come. Nothing stands beside it, so enter
        // still taps it, and the ladder above must not take the keys for itself.
        Assert.Equal(["continue"], PressKeys(Key.Down, Key.Right, Key.Right, Key.Enter));
        Assert.Equal(0, ladder.NormalizedPosition);
    }

    /// <summary>The switches stand at the end of their rows, far from the tabs.</summary>
    [Fact]
    public void The_down_key_leads_from_the_settings_tabs_to_the_switches()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        // Finds the first toggle in the tree. It writes nothing to the log, so the test compares
        // the frame's bounds with it instead of pressing enter.
        var music = App.Root.Find<ZimoToggle>()!;
        PressKeys(Key.Down, Key.Left, Key.Down);
        Assert.True(Frame.Bounds.Contains(music.Bounds));
    }

    [Fact]
    public void The_frame_stays_on_a_tab_after_enter_has_opened_it()
    {
        // The tabs' actions need the array, and the array needs the tabs. The local functions
        // capture the variable and not its value, so they see the real tabs once it is filled,
        // which must happen before OpenTab is first called.
        Tab[] tabs = [];
        Tab CreateTab(int index) => new("scroll", $"{index}", () => OpenTab(index)) { Width = 300, Height = 100 };
        void OpenTab(int index)
        {
            log.Add($"{index}");
            for (int i = 0; i < tabs.Length; i++) tabs[i].IsChosen = i == index;
        }

        tabs = [CreateTab(0), CreateTab(1), CreateTab(2)];
        OpenTab(0);
        ShowPopup(new Node
        {
            Layout = Layout.Column(20),
            Children =
            [
                new RoundButton("cross-mark", () => log.Add("close")) { Name = "close" },
                new Tray { Layout = Layout.Row(20), Children = [.. tabs] },
            ],
        });
        // The second enter on a tab adds nothing: the tab is open already, and the key must not
        // fall through to "close". Right then leads from 1 to 2, which shows that the frame had
        // stayed on 1.
        Assert.Equal(["1", "2"], PressKeys(1, Key.Down, Key.Enter, Key.Enter, Key.Right, Key.Enter, Key.Enter));
        App.Root.Find<TestPopup>()!.Add(new TapAnywhere(() => log.Add("lesson")));
        Assert.Equal(["lesson"], PressKeys(Key.Left, Key.Enter));  // the tutorial also lies over the tabs
    }

    [Fact]
    public void The_frame_is_visible_on_screens_above_popups()
    {
        ShowPopup(MakeButton("buy"));
        var payButton = MakeButton("pay");
        // Add returns the node it was given, so the button ends up on the cover and not on the
        // root. The cover lies over the popup, so the up key has to choose "pay" and not "buy".
        App.Root.Add(new ScreenCover { OverlayOrder = ScreenLayers.Transition }).Add(payButton);
        PressKeys(Key.Up);
        // The order must be greater than Transition, which rules out the cover itself: it holds
        // the button too, but has exactly that order.
        Assert.Contains(App.Root.Children,
            node => node is { IsVisible: true, Opacity: 1, OverlayOrder: > ScreenLayers.Transition }
            && node.Bounds.Contains(payButton.Bounds));
    }

    [Fact]
    public void A_list_scrolls_to_a_hidden_button_that_an_arrow_key_selects()
    {
        ShowPopup(new Scroll
        {
            Width = 800, Height = 700,
            Children = [MakeButtonColumn()],
        });
        // Twenty steps are more than the column has. The surplus ones must leave the frame on 11.
        Assert.Equal(["11"], PressKeys([.. Enumerable.Repeat(Key.Down, 20), Key.Enter]));
        // Drops the selection but leaves the list scrolled down, so the next arrow key has to
        // choose among the buttons in view.
        Host.Click(new Vector2(5, 5));
        Assert.Equal(["8"], PressKeys(Key.Down, Key.Enter));  // the first button that can be seen
        // Eight steps lead from 8 to 0, the other three change nothing.
        Assert.Equal(["0"], PressKeys([.. Enumerable.Repeat(Key.Up, 11), Key.Enter]));
    }

    /// <summary>
    /// The same popup and the same key each time: only the way it was opened decides whether the
    /// frame starts on the close button or passes it for the price.
    /// </summary>
    [Theory, InlineData(false, "price"), InlineData(true, "close")]
    public void The_first_arrow_key_selects_the_close_button_only_if_the_popup_opened_by_itself(
        bool opensByItself, string firstSelected)
    {
        var closeButton = new RoundButton("cross-mark", () => log.Add("close")) { Name = "close" };
        ShowPopup(new Node
        {
            Layout = Layout.Column(20), Children = [closeButton, new PriceButton("price", 800, () => log.Add("price"))],
        }, opensByItself);
        Assert.Equal([firstSelected], PressKeys(Key.Down, Key.Enter));
    }

    [Fact]
    public void Arrow_keys_reach_a_card_behind_the_button_on_its_corner()
    {
        // The corner button is a child of the card and lies within its bounds, so from "continue"
        // it is met first, and the card has to be found behind it.
        var corner = new RoundButton("cross-mark", () => log.Add("corner"))
        {
            IgnoresLayout = true, Anchor = Place.TopRight,
        };
        var card = new Button { Size = 320, OnTap = () => log.Add("card"), Children = [corner] };
        ShowPopup(new Node { Layout = Layout.Row(20), Children = [card, MakeButton("continue", Tone.Warm)] });
        Assert.Equal(["continue", "corner", "card"], PressKeys(Key.Enter, Key.Left, Key.Enter, Key.Left, Key.Enter));
    }

    /// <summary>Rounding to whole pixels puts the button a little beside the card's middle.</summary>
    [Fact]
    public void Arrow_keys_lead_from_a_button_on_a_card_to_the_button_beside_the_card()
    {
        var buy = MakeButton("buy", Tone.Warm);
        buy.Anchor = Place.Bottom;
        // One unit to the right puts the card's middle to the left of the button's middle. A
        // search that compares just the middles would take the card for the left neighbour and
        // stop there.
        buy.Offset = new(1, 0);
        var card = new Button { Width = 600, Height = 500, OnTap = () => log.Add("card"), Children = [buy] };
        ShowPopup(new Node { Layout = Layout.Row(20), Children = [MakeButton("beside"), card] });
        Assert.Equal(["buy", "beside"], PressKeys(Key.Enter, Key.Left, Key.Enter));
    }

    [Fact]
    public void The_frame_returns_to_its_button_after_another_popup_has_closed()
    {
        // The button is made inside the factory, so each opening of the survey gets a new one. The
        // test opens it twice.
        NodeFactory.Instance.Add("SurveyPopup", () => new TestPopup(MakeButton("inner", Tone.Warm)));
        var moreButton = MakeButton("more");
        // Added to the action that writes the log, so one tap does both.
        moreButton.OnTap += () => PopupManager.Instance.ShowPopupNow(PopupType.Survey, showOverCurrentPopup: true);
        ShowPopup(new Node { Layout = Layout.Column(20), Children = [moreButton, MakeButton("continue", Tone.Warm)] });
        Assert.Equal(["more"], PressKeys(Key.Up, Key.Up, Key.Enter));
        Host.Run(1);
        Assert.Equal(["inner"], PressKeys(Key.Down, Key.Enter));
        Host.Press(Key.Escape);
        Host.Run(1);
        // No arrow key was pressed since the survey closed, so the frame itself must have come
        // back. This tap also opens the survey for the second time.
        Assert.Equal(["more"], PressKeys(Key.Enter));
        Host.Run(1);
        Assert.Equal(["inner"], PressKeys(Key.Enter));  // the inner popup is answered without an arrow
        // This time code closes the survey and not a key. The frame has to return all the same.
        PopupManager.Instance.ClosePopupByType(PopupType.Survey);
        Host.Run(1);
        Assert.Equal(["more"], PressKeys(Key.Enter));
    }

    /// <summary>
    /// Brings a player past the onboarding to the map. The player's state is set before the scene
    /// loads, and the popups that the map opens are closed, as they would get the keys instead of
    /// the map.
    /// </summary>
    private void OpenMap()
    {
        Player.SetLevelAndChapter(30, false);
        Player.Settings.onboardingCompleted = true;
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        CloseMapPopups();
        Host.Run(1);
    }

    [Fact]
    public void Arrow_keys_reach_the_buttons_on_the_map()
    {
        OpenMap();
        // Equal places count once, so the set tells how many different places the frame has had.
        // Five arrows must give at least three, which leaves room for keys that find nothing.
        var frameCenters = new HashSet<Vector2>();
        foreach (var arrow in (Key[])[Key.Down, Key.Down, Key.Left, Key.Left, Key.Left])
        {
            Host.Press(arrow);
            Host.Step(2);
            frameCenters.Add(Frame.Center);
        }
        Assert.True(frameCenters.Count > 2);
        Host.Press(Key.Enter);
        // It doesn't matter which button the frame has reached, as long as enter opens something
        // there.
        Assert.True(Host.RunUntil(PopupManager.Instance.IsAnyPopupOpened, 3));
    }

    /// <summary>Whatever screens came between, back on the map the frame is where it was.</summary>
    [Fact]
    public void Arrow_keys_reach_the_bottom_bar_from_an_open_screen()
    {
        OpenMap();
        var bar = App.Root.Find<BottomBar>()!;
        PressKeys(.3f, Key.Down, Key.Down, Key.Left, Key.Left, Key.Left, Key.Left);
        var frameCenter = Frame.Center;
        PressKeys(1, Key.Enter);
        // Waits for the shop to exist and to have finished its transition. The pattern is also
        // false while there is no shop.
        Assert.True(Host.RunUntil(() => App.Root.Find<ShopPopup>() is { popuper.IsTransitioning: false }));
        PressKeys(.3f, [.. Enumerable.Repeat(Key.Down, 8)]);
        Assert.True(bar.Bounds.Contains(Frame.Center));
        PressKeys(1, Key.Right, Key.Right, Key.Enter);
        // Choosing another entry in the bar replaces the shop, so both must hold: the shop is gone
        // and some other popup is open.
        Assert.True(Host.RunUntil(() =>
            App.Root.Find<ShopPopup>() == null && PopupManager.Instance.IsAnyPopupOpened()));
        // The down key moves the frame inside this last screen, so the place checked below can't
        // simply be left over.
        PressKeys(1, Key.Down, Key.Escape);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.Equal((1, frameCenter), (Frame.Opacity, Frame.Center));
    }
}
