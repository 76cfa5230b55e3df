/*
 * Checks the frame that arrow keys move from button to button, and what Enter and Space press.
 * Most tests build a small tree of buttons, open it as a popup with Ask, and send keys with Heard,
 * which returns the names the pressed buttons have logged. The frame keeps its place between two
 * calls of Heard, so the assertions of a test build on each other and their order matters. A mouse
 * drag puts the frame away and lets a test begin anew. Where the frame itself is examined, it is
 * found as the last child of the app's root.
 */
using System.Numerics;

/// <summary>Players without a mouse can reach every button by keys.</summary>
public class KeyFingerTests : GameTest
{
    private readonly List<string> log = [];

    /// <summary>
    /// A popup that shows whatever tree a test hands it.
    /// </summary>
    private sealed class Asking(Node tree) : PopupBase
    {
        protected override Node Build() => tree;
    }

    /// <summary>
    /// Opens the tree as a popup and waits until it has settled. Unless it comes by itself, it is
    /// opened inside Input.Answer, as the result of something the player did. The first arrow key
    /// chooses differently in the two cases.
    /// </summary>
    private void Ask(Node tree, bool byItself = false)
    {
        Templates.Instance.Add("InfoPopup", () => new Asking(tree));
        Action open = () => PopupManager.Instance.ShowPopupNow(PopupType.Info);
        if (byItself) open(); else App.Input.Answer(open);
        Host.Run(2);
    }

    /// <summary>
    /// Makes a button that logs its own name. Tests give the warm tone to the main answer, which
    /// Enter takes without an arrow even if blue buttons stand before it.
    /// </summary>
    private BigButton Answer(string name, Tone? tone = null) =>
        new(name, () => log.Add(name)) { Tone = tone ?? Tone.Blue };

    /// <summary>
    /// Makes a column of twelve buttons. Each has a sign on it that can't be tapped, and one of the buttons is off.
    /// </summary>
    private Node Rows()
    {
        BigButton[] rows = [.. Enumerable.Range(0, 12).Select(i => Answer($"{i}"))];
        foreach (var row in rows) row.Add(new Button { Size = 90, Touchable = false });
        // The frame has to pass this one, so the last stop on the way down is 11, right after 9.
        rows[10].Interactable = false;
        return new Node { Layout = Layout.Column(20), Children = rows };
    }

    private string[] Heard(params Key[] keys) => Heard(.5f, keys);

    /// <summary>
    /// Clears the log first, so the result holds only what these keys have pressed, in order. The
    /// pause follows each key, the last one too. Tests that only want to move the frame ignore the
    /// result.
    /// </summary>
    private string[] Heard(float pause, params Key[] keys)
    {
        log.Clear();
        foreach (var key in keys)
        {
            Host.Press(key);
            Host.Run(pause);
        }
        return [.. log];
    }

    [Fact]
    public void Arrows_go_from_button_to_button_and_enter_presses_the_chosen_one()
    {
        var price = new PriceButton("price", 800, () => log.Add("price"));
        Ask(new Node
        {
            Layout = Layout.Column(20),
            Children =
            [
                new Node { Layout = Layout.Row(20), Children = [Answer("left"), Answer("right")] },
                price, Answer("on", Tone.Warm), new QuietButton("no", () => log.Add("no")),
            ],
        });
        Assert.Equal(["on"], Heard(Key.Enter));  // enter presses the first button that costs nothing
        // The price is pressed here because an arrow has led to it; Enter alone went past it to
        // the warm button.
        Assert.Equal(["price", "left"], Heard(Key.Up, Key.Enter, Key.Up, Key.Enter));
        // The second Right finds nothing further and leaves the frame where it is. Space presses
        // like Enter.
        Assert.Equal(["right", "right"], Heard(Key.Right, Key.Enter, Key.Right, Key.Space));
        // Three steps lead from the upper row to the last button, and the fourth Down has no
        // effect.
        Assert.Equal(["no"], Heard(Key.Down, Key.Down, Key.Down, Key.Down, Key.Enter));
        Host.Drag(new Vector2(5, 5));                                           // the player goes back to the mouse
        Assert.Equal(["on"], Heard(Key.Enter));
        // the same for a quick player
        Assert.Equal(["price", "left"], Heard(.1f, Key.Up, Key.Enter, Key.Up, Key.Enter));
    }

    /// <summary>The card is a button for the same purchase. The keys must not stop there as well.</summary>
    [Fact]
    public void On_a_card_that_sells_they_find_the_price()
    {
        Ask(new ZimoButton
        {
            Layout = Layout.Column(20), OnTap = () => log.Add("card"),
            Children = [new Icon("coin", 300), new BuyButton("Z 20", () => log.Add("price"))],
        });
        // Neither arrow finds a second stop, so both times Enter reaches the inner button, and the
        // card logs nothing.
        Assert.Equal(["price", "price"], Heard(1, Key.Down, Key.Enter, Key.Up, Key.Enter));
    }

    [Fact]
    public void Of_two_prizes_enter_first_shows_which_one_it_takes()
    {
        var on = Answer("on", Tone.Warm);
        // The button to go on appears only after a prize is picked, so Enter can't reach it
        // before.
        on.Active = false;
        var prizes = new DuelPrizes([("coin", "80")], [("energy", "50")])
        {
            Picked = which =>
            {
                log.Add($"{which}");
                on.Active = true;
            },
        };
        Ask(new Node { Layout = Layout.Column(20), Children = [prizes, on] });
        // The first Enter only puts the frame on the first prize. Right moves it to the second,
        // which is number 1, and Enter picks that. The last Enter finds the button that has just
        // appeared, without another arrow.
        Assert.Equal(["1", "on"], Heard(1, Key.Enter, Key.Right, Key.Enter, Key.Enter));
    }

    /// <summary>A player who presses enter again and again hasn't seen the frame yet.</summary>
    [Fact]
    public void Where_something_is_decided_for_good_enter_first_shows_the_frame()
    {
        Ask(new Node
        {
            Layout = Layout.Column(20),
            Children =
            [
                new QuietButton("no", () => log.Add("no")), new BigButton("for good", () => log.Add("yes")) { Costs = true },
            ],
        });
        // a moment ago the player was filling cells with this key
        Assert.Empty(Heard(.7f, Key.Space, Key.Space, Key.Space));
        // Five presses a second show the frame but decide nothing. Only after a rest of half a
        // second does Enter count, and it then takes the main button, not the quiet one before it.
        Assert.Empty(Heard(.2f, Key.Enter, Key.Enter, Key.Enter, Key.Enter));
        Host.Run(.5f);
        Assert.Equal(["yes"], Heard(Key.Enter));
    }

    /// <summary>
    /// Enter pays a price only if the player has gone there with an arrow key. After another popup they have to do so
    /// again.
    /// </summary>
    [Theory, InlineData(true, "close"), InlineData(false, "no")]
    public void Enter_alone_leads_past_a_price(bool hasCross, string past)
    {
        var price = new PriceButton("price", 800, () => log.Add("price"));
        Ask(new Node
        {
            Layout = Layout.Column(20),
            Children =
            [
                .. hasCross ? [new RoundButton("cross-mark", () => log.Add("close")) { Name = "close" }] : (Node[])[],
                price, new QuietButton("no", () => log.Add("no")),
            ],
        });
        // Only the first name is compared, so it stays open whether the first Enter presses
        // something or merely shows the frame.
        Assert.Equal(past, Heard(1, Key.Enter, Key.Enter)[0]);
        // The drag puts the frame away, so the Up that follows has to find the price anew.
        Host.Drag(new Vector2(5, 5));
        Assert.Equal(["price"], Heard(1, Key.Up, Key.Enter));
        ComeAndGo();
        Assert.Equal(["price"], Heard(1, Key.Up, Key.Enter));                   // the arrow brings the frame back there
        ComeAndGo();
        Assert.Equal(past, Heard(1, Key.Enter, Key.Enter)[0]);

        // Opens another popup over the card and closes it by key. The card stays open below, so
        // only the frame is put to the test.
        void ComeAndGo()
        {
            PopupManager.Instance.ShowPopupNow(PopupType.GameQuit, showOverCurrentPopup: true);
            Host.Run(1);
            Host.Press(Key.Escape);
            Host.Run(1);
        }
    }

    [Fact]
    public void A_list_without_buttons_is_read_before_an_arrow_leads_past_it()
    {
        var list = new Scroll
        {
            Width = 800, Height = 500, Children = [new Node { Height = 1300 }],
        };
        Ask(new Node { Layout = Layout.Column(20), Children = [Answer("above"), list, Answer("below", Tone.Warm)] });
        // The content is 800 higher than the list, so several presses go into scrolling before the
        // frame gets to the last button.
        Heard(Key.Down, Key.Down, Key.Down, Key.Down, Key.Down);
        Assert.Equal(1, list.Position);  // the list was read to its end on the way to the last button
        // Up first scrolls the list back a little while the frame stays below, so Enter still
        // presses the same button.
        Assert.Equal(["below"], Heard(Key.Up, Key.Enter));
        Assert.Equal(["above"], Heard(Key.Up, Key.Up, Key.Up, Key.Up, Key.Up, Key.Enter));
        Assert.Equal(0, list.Position);
    }

    /// <summary>A scrolling tower may fill the whole screen, with the cross in its corner.</summary>
    [Fact]
    public void What_lies_over_a_list_is_reached_before_that_is_read()
    {
        var tower = new Scroll { Width = 1000, Height = 1200, Children = [new Node { Height = 9000 }] };
        var (on, cross) = (Answer("on", Tone.Warm), new RoundButton("cross-mark", () => log.Add("cross")));
        (on.Anchor, cross.Anchor) = (Place.Bottom, Place.TopRight);
        Ask(new Node { Width = 1000, Height = 1200, Children = [tower, on, cross] });
        // At its end the tower has a long way to scroll up, which the last step needs.
        tower.Position = 1;
        Assert.Equal(["cross"], Heard(Key.Up, Key.Up, Key.Enter));
        // Above the cross there is no other button, so this Up scrolls the tower: it has left its
        // end but is still far from the top.
        Heard(Key.Up);
        Assert.InRange(tower.Position, .1f, .99f);
    }

    /// <summary>For example a list of places, of which only a few have a prize to look at.</summary>
    [Fact]
    public void A_list_is_read_to_its_end_also_where_its_last_button_comes_early()
    {
        var list = new Scroll { Width = 800, Height = 500 };
        // Add returns the tall node, whose only child is the button. It sits at the top, with most
        // of the content empty below it.
        list.Add(new Node { Height = 1500, Children = [Answer("prize")] }).Children[0].Anchor = Place.Top;
        Ask(new Node { Layout = Layout.Column(20), Children = [list, Answer("below", Tone.Warm)] });
        Assert.Equal(["prize"], Heard(Key.Up, Key.Up, Key.Enter));
        // These presses only bring the list to its end. It takes one more Down to leave it for the
        // button below.
        Heard(Key.Down, Key.Down, Key.Down, Key.Down, Key.Down);
        Assert.Equal(1, list.Position);
        Assert.Equal(["below"], Heard(Key.Down, Key.Enter));
        Assert.Equal(["prize"], Heard(Key.Up, Key.Up, Key.Up, Key.Up, Key.Up, Key.Up, Key.Enter));
    }

    /// <summary>The nearest button may be one that the list hides, just beside the button above the list.</summary>
    [Fact]
    public void From_outside_they_come_to_what_a_list_shows()
    {
        var list = new Scroll { Width = 800, Height = 700, Anchor = Place.Bottom, Children = [Rows()] };
        var above = Answer("above", Tone.Warm);
        above.Anchor = Place.TopRight;
        Ask(new Node { Width = 1400, Height = 1300, Children = [list, above] });
        list.Position = 1;
        // Left finds nothing and leaves the frame above, as the first Enter shows. Down then
        // enters the list at row 9, which is in view because the list stands at its end.
        Assert.Equal(["above", "9"], Heard(Key.Up, Key.Left, Key.Enter, Key.Down, Key.Enter));
    }

    /// <summary>
    /// Two rows of a calendar, whose windows never stand quite in line. And a pencil between two other buttons, which
    /// the up and down keys pass.
    /// </summary>
    [Fact]
    public void To_the_side_they_stay_in_the_row()
    {
        // Offsets count from the upper left corner of the card, so the numbers below are the
        // places of the buttons.
        Button At(string name, float x, float y) =>
            new() { Size = 190, OnTap = () => log.Add(name), Anchor = Place.TopLeft, Offset = new(x, y) };

        // Tops within a row differ by up to 6, and the second row is shifted by about half a
        // button against the first.
        Ask(new Node
        {
            Width = 1200, Height = 1100, Children =
            [
                At("a", 90, 0), At("b", 300, 6), At("c", 500, 2), At("d", 0, 206), At("e", 200, 212), At("f", 400, 209),
                At("g", 400, 415), At("h", 700, 415), At("pencil", 960, 650), At("last", 700, 880),
            ],
        });
        // The first Down shows the frame on a, and two Rights lead to b and c. Down comes to f,
        // which is shifted to the left, and two Lefts go back through e to d.
        Assert.Equal(["b", "c", "f", "e", "d"], Heard(Key.Down, Key.Right, Key.Enter, Key.Right, Key.Enter,
            Key.Down, Key.Enter, Key.Left, Key.Enter, Key.Left, Key.Enter));
        // From d the third Right has no effect: the frame stays on f, although h stands further
        // right in the row below. From h, with nothing beside it, Right does go on to the pencil,
        // 235 lower.
        Assert.Equal(["f", "g", "h", "pencil"], Heard(Key.Right, Key.Right, Key.Right, Key.Enter,
            Key.Down, Key.Enter, Key.Right, Key.Enter, Key.Right, Key.Enter));
    }

    [Fact]
    public void At_the_end_of_a_row_the_frame_stays_and_so_does_the_ladder_above()
    {
        var prizes = Enumerable.Range(0, 12).Select(i => Answer($"{i}"));
        var ladder = new Scroll
        {
            Across = true, Width = 1200, Height = 300,
            Children = [new Node { Layout = Layout.Row(20), Children = [.. prizes] }],
        };
        Ask(new Node { Layout = Layout.Column(20), Children = [ladder, Answer("on", Tone.Warm)] });
        // Down shows the frame on the warm button, which has no neighbour to the right. The two
        // Rights must neither move the frame nor scroll the ladder above.
        Assert.Equal(["on"], Heard(Key.Down, Key.Right, Key.Right, Key.Enter));
        Assert.Equal(0, ladder.Position);
    }

    /// <summary>The switches stand at the end of their rows, far from the tabs.</summary>
    [Fact]
    public void Down_from_a_tab_come_the_switches()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        var music = App.Root.Find<ZimoToggle>()!;
        Heard(Key.Down, Key.Left, Key.Down);
        // The last child of the root is the frame, and it has to enclose the whole switch.
        Assert.True(App.Root.Children[^1].Bounds.Contains(music.Bounds));
    }

    [Fact]
    public void On_a_page_that_enter_has_opened_the_frame_stays()
    {
        // The list starts empty because Open reads it and the tabs are made with Open as their
        // action, so it needs a value before they exist.
        Tab[] tabs = [];
        Tab Page(int at) => new("scroll", $"{at}", () => Open(at)) { Width = 300, Height = 100 };
        void Open(int at)
        {
            log.Add($"{at}");
            for (int i = 0; i < tabs.Length; i++) tabs[i].IsChosen = i == at;
        }

        tabs = [Page(0), Page(1), Page(2)];
        // Chooses the first tab. The entry this leaves in the log is cleared by the first call of
        // Heard.
        Open(0);
        Ask(new Node
        {
            Layout = Layout.Column(20),
            Children =
            [
                new RoundButton("cross-mark", () => log.Add("close")) { Name = "close" },
                new Tray { Layout = Layout.Row(20), Children = [.. tabs] },
            ],
        });
        // Six keys give only two entries. Down comes to tab 1 and not to tab 0, which is already
        // chosen, and the second Enter of each pair meets a tab that is open by then and does
        // nothing.
        Assert.Equal(["1", "2"], Heard(1, Key.Down, Key.Enter, Key.Enter, Key.Right, Key.Enter, Key.Enter));
        App.Root.Find<Asking>()!.Add(new TapAnywhere(() => log.Add("lesson")));
        Assert.Equal(["lesson"], Heard(Key.Left, Key.Enter));                   // the lesson also lies over the tabs
    }

    [Fact]
    public void The_frame_is_seen_on_what_lies_over_popups_too()
    {
        Ask(Answer("buy"));
        var button = Answer("pay");
        App.Root.Add(new ScreenCover { Lift = Layers.Transition }).Add(button);
        Heard(Key.Up);
        // Looks for the frame by what it must be: visible, opaque, higher than the cover and
        // around the whole button.
        Assert.Contains(App.Root.Children, node => node is { Shown: true, Opacity: 1, Lift: > Layers.Transition }
            && node.Bounds.Contains(button.Bounds));
    }

    [Fact]
    public void What_a_list_hides_comes_to_be_seen_when_an_arrow_chooses_it()
    {
        Ask(new Scroll
        {
            Width = 800, Height = 700,
            Children = [Rows()],
        });
        // Twenty presses are more than the rows need, so this also shows that the frame stops at
        // the last one and doesn't start again at the top.
        Assert.Equal(["11"], Heard([.. Enumerable.Repeat(Key.Down, 20), Key.Enter]));
        Host.Drag(new Vector2(5, 5));
        Assert.Equal(["8"], Heard(Key.Down, Key.Enter));                        // the first button that can be seen
        // Eight of the eleven steps lead from row 8 to row 0, and the list scrolls along. The rest
        // have no effect.
        Assert.Equal(["0"], Heard([.. Enumerable.Repeat(Key.Up, 11), Key.Enter]));
    }

    /// <summary>
    /// A card the player has asked for starts at its price, although the cross comes first in the
    /// column. On one that came unasked the first arrow finds the cross, so that Down and Enter
    /// close it and buy nothing.
    /// </summary>
    [Theory, InlineData(false, "price"), InlineData(true, "close")]
    public void The_first_arrow_chooses_what_a_card_offers_and_its_cross_only_if_the_offer_came_by_itself(
        bool byItself, string first)
    {
        var cross = new RoundButton("cross-mark", () => log.Add("close")) { Name = "close" };
        Ask(new Node
        {
            Layout = Layout.Column(20), Children = [cross, new PriceButton("price", 800, () => log.Add("price"))],
        }, byItself);
        Assert.Equal([first], Heard(Key.Down, Key.Enter));
    }

    [Fact]
    public void A_card_is_reached_also_behind_the_button_on_its_corner()
    {
        var corner = new RoundButton("cross-mark", () => log.Add("corner")) { Loose = true, Anchor = Place.TopRight };
        var card = new Button { Size = 320, OnTap = () => log.Add("card"), Children = [corner] };
        Ask(new Node { Layout = Layout.Row(20), Children = [card, Answer("on", Tone.Warm)] });
        // The corner button lies inside the card's bounds. The first Left stops at it and the
        // second goes on to the card itself.
        Assert.Equal(["on", "corner", "card"], Heard(Key.Enter, Key.Left, Key.Enter, Key.Left, Key.Enter));
    }

    /// <summary>Rounding to whole pixels puts the button a little beside the card's middle.</summary>
    [Fact]
    public void From_a_button_below_the_middle_of_a_card_one_comes_to_what_lies_beside_the_card()
    {
        var buy = Answer("buy", Tone.Warm);
        (buy.Anchor, buy.Offset) = (Place.Bottom, new(1, 0));
        var card = new Button { Width = 600, Height = 500, OnTap = () => log.Add("card"), Children = [buy] };
        Ask(new Node { Layout = Layout.Row(20), Children = [Answer("beside"), card] });
        // The offset of 1 puts the card's middle just to the left of its button. Left must not
        // take the card for a neighbour there, but go on to the button beside it.
        Assert.Equal(["buy", "beside"], Heard(Key.Enter, Key.Left, Key.Enter));
    }

    [Fact]
    public void After_a_popup_the_frame_is_where_it_was()
    {
        Templates.Instance.Add("SurveyPopup", () => new Asking(Answer("inner", Tone.Warm)));
        var more = Answer("more");
        // Added to the action that logs the name, so a press is heard and also opens the inner
        // popup.
        more.OnTap += () => PopupManager.Instance.ShowPopupNow(PopupType.Survey, showOverCurrentPopup: true);
        Ask(new Node { Layout = Layout.Column(20), Children = [more, Answer("on", Tone.Warm)] });
        Assert.Equal(["more"], Heard(Key.Up, Key.Up, Key.Enter));
        Host.Run(1);
        Assert.Equal(["inner"], Heard(Key.Down, Key.Enter));
        Host.Press(Key.Escape);
        Host.Run(1);
        // No arrow is needed here, because this button costs nothing. For a price, the frame would
        // have to be brought back by an arrow first.
        Assert.Equal(["more"], Heard(Key.Enter));
        Host.Run(1);
        Assert.Equal(["inner"], Heard(Key.Enter));  // the inner popup is answered without an arrow
        // This time the popup is closed by code and not by Escape, and the frame must return all
        // the same.
        PopupManager.Instance.ClosePopupByType(PopupType.Survey);
        Host.Run(1);
        Assert.Equal(["more"], Heard(Key.Enter));
    }

    /// <summary>
    /// Loads the map with the onboarding done and closes the popups that would otherwise take the
    /// keys.
    /// </summary>
    private void OpenMap()
    {
        Player.SetLevelAndChapter(30, false);
        Player.Settings.onboardingCompleted = true;
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        CloseWhatWaits();
        Host.Run(1);
    }

    [Fact]
    public void On_the_map_they_reach_what_lies_around_the_way_on()
    {
        OpenMap();
        var seen = new HashSet<Vector2>();
        foreach (var way in (Key[])[Key.Down, Key.Down, Key.Left, Key.Left, Key.Left])
        {
            Host.Press(way);
            Host.Step(2);
            seen.Add(App.Root.Children[^1].Center);
        }
        // Five arrows must lead to at least three different places. Which ones they are is left
        // open, as long as Enter on the last opens a popup.
        Assert.True(seen.Count > 2);
        Host.Press(Key.Enter);
        Assert.True(Host.RunUntil(PopupManager.Instance.IsAnyPopupOpened, 3));
    }

    /// <summary>Whatever screens came between, back on the map the frame is where it was.</summary>
    [Fact]
    public void From_a_screen_they_reach_the_bar_that_stays_below_it()
    {
        OpenMap();
        var bar = App.Root.Find<BottomBar>()!;
        Heard(.3f, Key.Down, Key.Down, Key.Left, Key.Left, Key.Left, Key.Left);
        // Remembers where the frame stood on the map, to compare it after two other screens have
        // come and gone.
        var place = App.Root.Children[^1].Center;
        Heard(1, Key.Enter);
        Assert.True(Host.RunUntil(() => App.Root.Find<ShopPopup>() is { popuper.IsTransitioning: false }));
        // Eight presses leave room to pass what the shop itself offers before the bar is reached.
        Heard(.3f, [.. Enumerable.Repeat(Key.Down, 8)]);
        Assert.True(bar.Bounds.Contains(App.Root.Children[^1].Center));
        Heard(1, Key.Right, Key.Right, Key.Enter);
        // The shop has to be gone as well, since it would count as an open popup itself and end
        // the wait too early.
        Assert.True(Host.RunUntil(() => App.Root.Find<ShopPopup>() == null && PopupManager.Instance.IsAnyPopupOpened()));
        Heard(1, Key.Down, Key.Escape);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        // The frame is fully visible again at its old place, without another arrow.
        Assert.Equal((1, place), (App.Root.Children[^1].Opacity, App.Root.Children[^1].Center));
    }
}
