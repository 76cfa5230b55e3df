/// <summary>Clicks and keys that come too early for a popup, and what keys may press.</summary>
public sealed class PopupKeysTests : PopupTestBase
{
    /// <summary>
    /// A press that gets through leaves "paid" in the log, so an empty log proves that nothing was
    /// bought.
    /// </summary>
    private sealed class PricePopup(List<string> log) : PopupBase
    {
        protected override Node Build() => new PriceButton("Go on", 800, () => log.Add("paid"));
    }

    /// <summary>
    /// Takes finished buttons, so that a test can keep a reference to one and still change it
    /// before the popup opens.
    /// </summary>
    private sealed class ButtonsPopup(params BigButton[] buttons) : PopupBase
    {
        protected override Node Build() => new() { Layout = Layout.Column(20), Children = buttons };
    }

    /// <summary>
    /// The player was busy with something else when the popup came, and must not buy anything by accident.
    /// </summary>
    [Theory, InlineData(false, .4f, false), InlineData(false, 1, true), InlineData(true, .5f, true)]
    public void A_price_button_ignores_clicks_for_a_moment_if_its_popup_opened_by_itself(bool isAskedFor,
        float secondsOpen, bool isPaid)
    {
        NodeFactory.Instance.Add("ComicPopup", () => new PricePopup(log));
        var button = App.Root.Add(new Button { Size = 400, OnTap = () => Popups.ShowPopupNow(PopupType.Comic) });
        // A popup opened from a button's tap counts as asked for and takes a click after .5 s. One
        // that came by itself still refuses it after .4 s, but accepts it after 1 s.
        if (isAskedFor) Host.Tap(button);
        else Popups.ShowPopupNow(PopupType.Comic);
        Host.Run(secondsOpen);
        Host.Tap(GetPopup(PopupType.Comic).Find<PriceButton>()!);
        Assert.Equal(isPaid ? ["paid"] : [], log);
    }

    [Fact]
    public void Keys_meant_for_the_board_do_not_press_a_price_button()
    {
        NodeFactory.Instance.Add("ComicPopup", () => new PricePopup(log));
        Popups.ShowPopupNow(PopupType.Comic);
        // Ten rounds of two keys with .2 s after each make 4 s, so the age of the popup alone
        // doesn't let Space pay while the keys keep coming.
        for (int i = 0; i < 10; i++) PressInTurn(.2f);
        Assert.Empty(log);
        // With the last pause, .7 s have now passed without a key. The Right key that follows
        // doesn't start the wait anew, as Space pays .1 s after it.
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
        Popups.ShowPopupNow(PopupType.Comic);
        // The key is pressed 70 times in 7 s, and the click follows .1 s after the last press. A
        // wait for silence that also held for the mouse would swallow it.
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
        // Both "" and "no ticket now" end in the default case. The buttons called "Or so" log
        // nothing, so "heard" proves that the first button was pressed.
        NodeFactory.Instance.Add("SettingsPopup", () => new ButtonsPopup(price switch
        {
            "coins" => [new PriceButton("Go on", 800, Answer)],
            "money" => [new BuyButton("Go on", Answer)],
            "nothing, twice" => [free, new BigButton("Or so")],
            "nothing, or money" => [free, new BuyButton("Or so")],
            _ => [free],
        }));
        // An inactive ticket must not count as a price, so the keys still press this button.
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
            Popups.ShowPopupNow(PopupType.Comic))));
        NodeFactory.Instance.Add("ComicPopup", () => new ButtonsPopup(new BigButton("Go on", () => log.Add("heard"))));
        Open(PopupType.Settings);
        Host.Run(2);
        Host.Press(Key.Enter);
        // Stops as soon as the second popup is in front and at rest, the earliest moment at which
        // Enter could reach its button.
        Assert.True(Host.RunUntil(() => Popups.popupStack.Front is { popuper.IsTransitioning: false } front
            && front == GetPopup(PopupType.Comic)));
        Host.Press(Key.Enter);
        Assert.Empty(log);
        Host.Run(1);
        Host.Press(Key.Enter);
        Assert.Equal(["heard"], log);
    }
}
