/// <summary>
/// Builds the cards of the offers directly and puts them on the screen, without an event, a store
/// or a server behind them. The rewards come from short texts such as "Coin 200", and buttons,
/// timers and callbacks are handed in by the test. Each test then lets the host run until the card
/// has settled, touches it, and checks what can be seen or has been called.
/// </summary>
public class OfferLookTests : GameTestBase
{
    private static List<Reward> ParseRewards(string text) => OfferFiles.ParseRewards(text);
    /// <summary>
    /// Each read makes a new label, so cards never share one.
    /// </summary>
    private static Label Time => new("1d 12h");

    [Theory, InlineData(0), InlineData(1)]
    public void Only_the_first_remaining_step_of_a_chain_offer_can_be_claimed(int look)
    {
        var claimedSteps = new List<int>();
        // The callbacks below need the card, which doesn't exist until its steps do. They read the
        // variable only when a wagon is tapped, and by then it is set.
        ChainCard card = null!;
        card = App.Root.Add(new ChainCard("Train", [.. Enumerable.Range(0, 8).Select(i =>
            new ChainStep(ParseRewards("Coin 100"), "Free", true, () =>
            {
                // The card doesn't move on by itself. The callback notes the step and starts the
                // train's advance, which brings the next button to the front.
                claimedSteps.Add(i);
                card.Convoy.Start(card.Convoy.Advance());
            }))], "Over", Time, look));
        Host.Run(2);
        for (int i = 0; i < 8; i++)
        {
            Host.Tap(Assert.Single(card.Convoy.All<BigButton>()));
            Host.Run(3);
        }
        Assert.Equal(Enumerable.Range(0, 8), claimedSteps);
        Assert.Empty(card.Convoy.All<BigButton>());
        Assert.Single(card.Convoy.All<Zimo>());
    }

    [Fact]
    public void Stamps_appear_one_by_one_and_a_tap_speeds_them_up()
    {
        // The card starts with one stamp.
        var card = App.Root.Add(new StampCard(Consumable.BoosterRocket, ParseRewards("Coin 200"), 1));
        Host.Run(1);
        var stamping = card.Start(card.PlayStamping(9));
        // After .4 seconds only the second stamp is there. The same time after the click is enough
        // for all the others.
        Host.Run(.4f);
        Assert.Equal(2, card.Stamps);
        Host.Click(new Vector2(20, 20));
        Host.Run(.4f);
        Assert.True(stamping.Ended);
        Assert.Equal((StampCard.MaxStamps, PrizeState.Ready), (card.Stamps, card.Prize.State));
        // The faster pace must end with the stamping, or the rest of the game would go on at that
        // speed.
        Assert.Equal(1, App.TimeScale);
    }

    [Fact]
    public void A_cosmetic_preview_is_shown_only_while_it_is_pressed()
    {
        var card = App.Root.Add(new LegacyShopCard("Past", [new(LegacyShopLook.MakeTheme("Snow"), "Z 60"),
            new(LegacyShopLook.MakeFace("owl"), "Z 4")],
            () => new LookPreview("Snow", "Night/v1", "owl"), new Label("Hold"), Time));
        Host.Run(1);
        Vector2 picturePosition = card.Find<ThemePicture>()!.Center;
        // Press and release are sent one by one, because the preview has to be seen while the
        // finger is still down.
        App.Input.Send(TouchPhase.Press, picturePosition);
        Host.Run(.5f);
        Assert.Single(App.Root.All<LookPreview>());
        App.Input.Send(TouchPhase.Release, picturePosition);
        Host.Run(.4f);
        Assert.Empty(App.Root.All<LookPreview>());
    }

    [Theory, InlineData("Coin 5"), InlineData("Coin 5, Energy 5, BoosterShovel 1, BoosterRocket 1, BoosterPaint 1")]
    public void Buttons_behind_a_gift_table_can_be_tapped(string gifts)
    {
        bool isTapped = false;
        // The table lies over this button. The tap arrives only if the table lets touches through
        // where it has nothing to tap itself, with one gift as well as with five.
        var buttonBehind =
            new Button { Size = 100, Anchor = Place.Top, Offset = new(0, 210), OnTap = () => isTapped = true };
        App.Root.Add(new GiftTable(Palette.Sun, ParseRewards(gifts), new Node(), buttonBehind));
        Host.Run(2);
        Host.Tap(buttonBehind);
        Assert.True(isTapped);
    }

    [Fact]
    public void Price_timer_and_close_button_have_the_same_position_in_every_offer()
    {
        // Each card gets a button of its own. The name is what the search for its position goes
        // by.
        BigButton MakePayButton() => new("Z 50") { Name = "pay" };
        Card[] cards =
        [
            new WelcomeCard("Welcome", ParseRewards("Coin 5000"), MakePayButton(), Time),
            new DailyCard("Today", ParseRewards("Coin 50"), 24, MakePayButton(), Time),
            new ReconversionCard("Hello", ParseRewards("Coin 5000"), MakePayButton(), Time),
            new SuperSaleCard("Sale", ParseRewards("Coin 5000"), MakePayButton(), Time),
            new BuyOneGetOneFreeCard("One", ParseRewards("Coin 5000"), ParseRewards("Energy 5"), "Buy", "Free",
                MakePayButton(), Time, look: 9),
            new HolidayCard("Feast", ParseRewards("Coin 5000"), [47, 48], MakePayButton(), Time, Holiday.Snow),
            new BiggerBetterCard("Big",
                [new(ParseRewards("Coin 1"), "1"), new(ParseRewards("Coin 2"), "2"), new(ParseRewards("Coin 3"), "3")],
                "Best", Time),
            new ChainCard("Train", [], "Over", Time),
        ];
        // The cards are shown one at a time, and each is removed before the next comes. ToArray
        // runs this only once. Without it both checks below would add all the cards again.
        var positions = cards.Select(card =>
        {
            App.Root.Add(card);
            Host.Run(.1f);
            var cardPositions = (card.Find<TimeTag>()!.Center, card.Find<RoundButton>("close")!.Center,
                card.Find<BigButton>("pay")?.Center);
            card.Remove();
            return cardPositions;
        }).ToArray();
        Assert.Single(positions.Select(place => (place.Item1, place.Item2)).Distinct());
        // Cards that were given no pay button, such as the chain, have no position here and are
        // left out.
        Assert.Single(positions.Select(place => place.Item3).Where(at => at != null).Distinct());
    }
}
