/// <summary>
/// Checks buttons, toggles, reward icons, corner badges and curved text, each as a widget of its
/// own instead of inside a popup. Add puts a widget on the screen and runs a frame, after which a
/// test can tap it or read its texts. Callbacks count in local variables, so a test sees both
/// missing and surplus calls.
/// </summary>
public class WidgetTests : GameTestBase
{
    private T Add<T>(T node) where T : Node
    {
        App.Root.Add(node);
        // Without this frame the node would have no layout yet, and a tap at its centre could miss
        // it.
        Host.Step();
        return node;
    }

    [Fact]
    public void A_disabled_button_does_nothing_and_lets_no_tap_through()
    {
        int taps = 0, tapsBehind = 0;
        // This button fills the window behind the other one, so it would count any tap that the
        // disabled button lets through.
        Add(new ZimoButton { Width = Length.Fill, Height = Length.Fill }).SetOnClickEvent(() => tapsBehind++);
        var button = Add(new BigButton("Play", () => taps++));
        Host.Tap(button);
        button.IsEnabled = false;
        Host.Tap(button);
        Assert.Equal((1, 0), (taps, tapsBehind));
    }

    [Fact]
    public void A_button_that_is_disabled_while_it_is_held_down_gets_back_its_size()
    {
        int taps = 0;
        var button = Add(new BigButton("Play", () => taps++));
        App.Input.Send(TouchPhase.Press, button.Center);
        // The button needs time to change its size under the finger, otherwise the check of its
        // scale would prove nothing.
        Host.Run(.2f);
        button.IsEnabled = false;
        App.Input.Send(TouchPhase.Release, button.Center);
        Host.Run(.2f);
        Assert.Equal((1, 0), (button.Scale, taps));
    }

    [Fact]
    public void Repeated_clicks_do_not_press_a_priced_button_that_has_just_appeared()
    {
        int payments = 0;
        var ticket = new ButtonCornerWidget();
        ticket.SetWidgetManually(Consumable.Ticket, -1);
        var play = new BigButton("Play", () => payments++) { Children = [ticket] };
        Host.Tap(Add(new BigButton("Open", () => App.Root.Add(play))));
        // The four taps stretch over 1.2 seconds, yet none may pay. So the waiting time can't
        // simply run from the moment when the button appears: each early tap prolongs it. Half a
        // second without a tap is then enough.
        for (int i = 0; i < 4; i++)
        {
            Host.Run(.3f);
            Host.Tap(play);
        }
        Assert.Equal(0, payments);
        Host.Run(.5f);
        Host.Tap(play);
        Assert.Equal(1, payments);
    }

    [Fact]
    public void A_toggle_reports_its_new_value_once_per_change()
    {
        var reportedValues = new List<bool>();
        var toggle = Add(new ZimoToggle(true, reportedValues.Add));
        Host.Tap(toggle);
        toggle.SetBool(false);
        toggle.SetBool(true);
        // The tap turns the toggle off, so SetBool(false) changes nothing and must not report.
        // SetBool(true) is the second change.
        Assert.Equal([false, true], reportedValues);
    }

    [Fact]
    public void Reward_icons_show_their_amount_or_duration()
    {
        var plain = Add(new IconWithText());
        plain.SetText(3);
        Assert.Equal("x3", plain.iconText.Text);
        plain.SetText(0);
        Assert.Equal("", plain.iconText.Text);

        var icon = Add(new UiIcon("star"));
        // Without a name the icon keeps its star, and only the amount changes.
        icon.SetIcon((string?)null, "12");
        Assert.Equal(("star", "x12"), (icon.iconImage.IconName, icon.iconText.Text));
        // The parameters are JSON text inside JSON, so their quotes are escaped. The duration of
        // 90 must replace the amount of 1 in what the icons show.
        const string rocket = """{"BoosterId":22,"Parameters":"{\"duration\":90}"}""";
        var freeBooster = new Reward(Consumable.TimeLimitedBooster, 1, rocket);
        icon.SetIcon(freeBooster);
        Assert.Equal(("rocket", "90\u00A0min"), (icon.iconImage.IconName, icon.iconText.Text));
        Assert.Contains(new RewardIcon().Setup(freeBooster).All<Label>(), label => label.Text == "90M");
    }

    [Theory]
    [InlineData(-250, "-250")]
    [InlineData(40, "+40")]
    [InlineData(0, "Free")]
    public void A_corner_badge_shows_a_price_a_gain_or_free(int value, string text)
    {
        var badge = new ButtonCornerWidget();
        badge.SetWidgetManually(Consumable.Coin, value);
        Add(new BigButton("Go") { Children = [badge] });
        Assert.Equal((text, true), (badge.Find<Label>()!.Text, badge.IsVisible));
    }

    [Fact]
    public void A_corner_badge_without_a_price_shows_the_energy_cost_of_the_level()
    {
        var badge = new ButtonCornerWidget();
        Add(new BigButton("Play") { Children = [badge] });
        // The badge has been given no cost, so this is the text for the energy, kept to compare it
        // with the state after SetCost(0).
        string energy = badge.Find<Label>()!.Text;
        badge.SetCost(-5);
        // A cost may be set with a minus sign. Cost returns the positive amount, and the label
        // shows the minus.
        Assert.Equal((5, "-5"), (badge.Cost, badge.Find<Label>()!.Text));
        badge.SetCost(0);
        Assert.Equal(energy, badge.Find<Label>()!.Text);

        TimeButtonCornerWidget empty = new(), time = new();
        time.SetPositiveAddValue(30);
        Add(new BigButton("Go on") { Children = [empty, time] });
        // A time badge without a value hides itself instead of showing a zero.
        Assert.Equal((false, true, "+30"), (empty.IsVisible, time.IsVisible, time.Find<Label>()!.Text));
    }

    /// <summary>The Korean letters and the exclamation mark come from different fonts.</summary>
    [Fact]
    public void Text_on_a_curve_shows_the_letters_of_each_script()
    {
        // The texts share only the exclamation mark. If the font had no Korean letters, both would
        // show the same substitute and the pictures would be equal.
        Assert.NotEqual(PaintText("좋!"), PaintText("요!"));

        byte[] PaintText(string text)
        {
            // The box covers the window, so the second picture contains nothing of the first text.
            Add(new Box
            {
                Width = Length.Fill, Height = Length.Fill, Fill = Palette.Paper, OverlayOrder = int.MaxValue,
                Children = [new TextCurveShape(text)],
            });
            Host.PaintUntilDone();
            // A copy, so painting the second text can't change the first result.
            return Host.Pixels.ToArray();
        }
    }
}
