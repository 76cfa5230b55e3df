using System.Numerics;

public class OfferLookTests : GameTest
{
    private static List<Reward> Of(string text) => OfferText.Rewards(text);
    private static Label Time => new("1d 12h");

    [Theory, InlineData(0), InlineData(1)]
    public void Of_a_chain_only_the_first_step_can_be_taken_and_the_next_one_follows(int look)
    {
        var taken = new List<int>();
        ChainCard card = null!;
        card = App.Root.Add(new ChainCard("Train", [.. Enumerable.Range(0, 8).Select(i =>
            new ChainStep(Of("Coin 100"), "Free", true, () =>
            {
                taken.Add(i);
                card.Convoy.Start(card.Convoy.Advance());
            }))], "Over", Time, look));
        Host.Run(2);
        for (int i = 0; i < 8; i++)
        {
            Host.Tap(Assert.Single(card.Convoy.All<BigButton>()));
            Host.Run(3);
        }
        Assert.Equal(Enumerable.Range(0, 8), taken);
        Assert.Empty(card.Convoy.All<BigButton>());
        Assert.Single(card.Convoy.All<Zimo>());
    }

    [Fact]
    public void Stamps_come_down_one_by_one_and_a_tap_hurries_them()
    {
        var card = App.Root.Add(new StampCard(Consumable.BoosterRocket, Of("Coin 200"), 1));
        Host.Run(1);
        var show = card.Start(card.Stamp(9));
        Host.Run(.4f);
        Assert.Equal(2, card.Stamps);
        Host.Drag(new Vector2(20, 20));
        Host.Run(.4f);
        Assert.True(show.Ended);
        Assert.Equal((StampCard.Room, PrizeState.Ready), (card.Stamps, card.Prize.State));
        Assert.Equal(1, App.TimeScale);
    }

    [Fact]
    public void A_look_is_tried_on_only_while_it_is_held()
    {
        var card = App.Root.Add(new PastLooksCard("Past", [new(PastLook.Theme("Snow"), "Z 60"),
            new(PastLook.Face("owl"), "Z 4")],
            () => new LookTrial("Snow", "Night/v1", "owl"), new Label("Hold"), Time));
        Host.Run(1);
        Vector2 at = card.Find<ThemePicture>()!.Center;
        App.Input.Send(Phase.Press, at);
        Host.Run(.5f);
        Assert.Single(App.Root.All<LookTrial>());
        App.Input.Send(Phase.Release, at);
        Host.Run(.4f);
        Assert.Empty(App.Root.All<LookTrial>());
    }

    [Theory, InlineData("Coin 5"), InlineData("Coin 5, Energy 5, BoosterShovel 1, BoosterRocket 1, BoosterPaint 1")]
    public void What_stands_behind_a_table_can_be_touched(string gifts)
    {
        bool isHeard = false;
        var behind = new Button { Size = 100, Anchor = Place.Top, Offset = new(0, 210), OnTap = () => isHeard = true };
        App.Root.Add(new GiftTable(Palette.Sun, Of(gifts), new Node(), behind));
        Host.Run(2);
        Host.Tap(behind);
        Assert.True(isHeard);
    }

    [Fact]
    public void Price_time_and_way_out_lie_at_the_same_places_in_every_offer()
    {
        BigButton Pay() => new("Z 50") { Name = "pay" };
        Card[] cards =
        [
            new WelcomeCard("Welcome", Of("Coin 5000"), Pay(), Time),
            new DailyCard("Today", Of("Coin 50"), 24, Pay(), Time),
            new ReunionCard("Hello", Of("Coin 5000"), Pay(), Time),
            new SuperSaleCard("Sale", Of("Coin 5000"), Pay(), Time),
            new OneForOneCard("One", Of("Coin 5000"), Of("Energy 5"), "Buy", "Free", Pay(), Time, look: 9),
            new FeastCard("Feast", Of("Coin 5000"), [47, 48], Pay(), Time, Feast.Snow),
            new BiggerBetterCard("Big", [new(Of("Coin 1"), "1"), new(Of("Coin 2"), "2"), new(Of("Coin 3"), "3")],
                "Best", Time),
            new ChainCard("Train", [], "Over", Time),
        ];
        var places = cards.Select(card =>
        {
            App.Root.Add(card);
            Host.Run(.1f);
            var found = (card.Find<TimeTag>()!.Center, card.Find<RoundButton>("close")!.Center,
                card.Find<BigButton>("pay")?.Center);
            card.Remove();
            return found;
        }).ToArray();
        Assert.Single(places.Select(place => (place.Item1, place.Item2)).Distinct());
        Assert.Single(places.Select(place => place.Item3).Where(at => at != null).Distinct());
    }
}
