namespace Zimoweave.Gallery;

/// <summary>Offers that are for sale for a limited time, with made-up contents.</summary>
public sealed class Offers : Page
{
    private static List<Reward> Of(string text) => OfferFiles.ParseRewards(text);
    private static Label Time(string text = "1d 12h") => new(text);
    private static BigButton Pay(string price) => new(price) { Width = 420, Tone = Tone.Green };

    public Offers()
    {
        Card("offer welcome", () => new WelcomeCard("Welcome!", Of("Coin 5000, Energy 200"), Pay("Z 50"), Time()));
        Card("offer welcome, third", () => new WelcomeCard("Welcome!",
            Of("Coin 4000, BoosterShovel 2, BoosterRocket 2, BoosterPaint 2"), Pay("Z 80"), Time("7h 20m")));
        Card("offer daily", () => new DailyCard("Today's treat", Of("Coin 2500, Energy 100"), 24, Pay("Z 30"),
            Time("9h 12m"), "150%"));
        Card("offer reunion", () => new ReunionCard("Good to see you!", Of("Coin 6000, Energy 150, BoosterRocket 3"),
            Pay("Z 20"), Time("2d 23h")));
        Card("offer super sale", () => new SuperSaleCard("Super sale",
            Of("Coin 15000, Energy 200, BoosterShovel 3"), Pay("Z 100"), Time()));
        Card("offer super sale of six", () => new SuperSaleCard("Super sale",
            Of("Coin 15000, Energy 200, BoosterShovel 3, BoosterRocket 3, BoosterPaint 3, BoosterRocket 15 min"),
            Pay("Z 200"), Time()));
        for (int look = 0; look < 4; look++)
        {
            int dress = look;
            Card($"offer one for one, {look}", () => new OneForOneCard("One for one", Of("Coin 5000, Energy 130"),
                Of("Energy 20, BoosterShovel 2, BoosterRocket 2, BoosterPaint 2"), "You buy", "Free!", Pay("Z 50"),
                Time(), dress));
        }
        for (int look = 0; look < 3; look++)
        {
            int dress = look;
            Card($"offer bigger better, {look}", () => new BiggerBetterCard("Bigger is better",
            [
                new(Of("Coin 3000, Energy 50"), "Z 30", IsSold: dress == 1),
                new(Of("Coin 9000, Energy 100, BoosterShovel 3"), "Z 80"),
                new(Of("Coin 30000, Energy 250, BoosterShovel 5, BoosterRocket 5"), "Z 200"),
            ], "Best value", Time(), dress));
        }
        foreach (var (feast, first) in (IEnumerable<(Holiday, int)>)[(Holiday.Hearts, 47), (Holiday.Lanterns, 84),
            (Holiday.Snow, 93)])
            Card($"offer feast, {feast}",
                () => new HolidayCard($"{feast}", Of("Coin 12000, Energy 200, BoosterRocket 3"),
                    [first, first + 1, first + 2], Pay("Z 100"), Time(), feast));
        Card("offer chain", () => Chain());
        Card("offer boats", () => Chain(look: 1));
        Play("offer boats move on", host => MoveOn(host, 1.02f, look: 1));
        Play("offer boats, next", host => MoveOn(host, 2.4f, look: 1));
        Card("offer boats, over", () => new ChainCard("Gift boats", [], "All unloaded!", Time(), look: 1), 1.2f);
        Play("offer chain moves on", host => MoveOn(host, 1.15f));
        Card("offer chain, over", () => new ChainCard("Gift train", [], "All unloaded!", Time()), 1.2f);
        Play("offer chain, next", host => MoveOn(host, 2.4f));
        foreach (var (booster, name) in (IEnumerable<(Consumable, string)>)[(Consumable.BoosterShovel, "Shovels"),
            (Consumable.BoosterRocket, "Rockets"), (Consumable.BoosterPaint, "Rollers")])
            Card($"offer refill, {name}", () => new RefillCard(name, booster,
                new([new(booster, 3), new(Consumable.Coin, 1000)], "Z 20"),
                new([new(booster, 10), new(Consumable.Coin, 5000)], "Z 60")));
        Card("offer past looks", () => PastLooks(false));
        Card("offer past looks, one owned", () => PastLooks(true));
        Play("offer past looks, held", host =>
        {
            host.App.Root.Add(Behind(PastLooks(false)));
            host.Run(1.5f);
            host.App.Input.Send(Phase.Press, host.App.Root.Find<ThemePicture>()!.Center);
            host.Run(1);
        });
    }

    private static ChainCard Chain(int look = 0) => new(look == 0 ? "Gift train" : "Gift boats",
    [
        new(Of("Coin 100"), "Free", true), new(Of("BoosterShovel 1"), "Free", true),
        new(Of("Coin 800, Energy 20, BoosterShovel 1"), "Z 10", false), new(Of("Coin 100"), "Free", true),
        new(Of("Energy 20"), "Free", true), new(Of("Coin 2500, Energy 20, BoosterRocket 1"), "Z 30", false),
        new(Of("Energy 50"), "Free", true), new(Of("BoosterShovel 2"), "Free", true),
    ], "All unloaded!", Time(), look);

    private static void MoveOn(HeadlessHost host, float after, int look = 0)
    {
        var card = Chain(look);
        host.App.Root.Add(Behind(card));
        host.Run(2);
        card.Convoy.Start(card.Convoy.Advance());
        host.Run(after);
    }

    private static PastLooksCard PastLooks(bool hasOne) => new("Past seasons",
        [
            new(PastLook.Theme("Evening"), "Z 60", IsOwned: hasOne), new(PastLook.MakeFace("owl"), "Z 40"),
            new(PastLook.Tiles("Night/v1"), "Z 40"),
        ], () => new LookPreview("Evening", "Night/v1", "owl"),
            hasOne ? new Label("Hold a look to try it on.") { FontSize = 50, Color = Palette.Soft, Height = 168 }
                : new BuyButton("All three: Z 120") { Width = 640 }, Time("4d 2h"));

    private void Card(string name, Func<Card> make, float after = 2.6f) => Show(name, () => Behind(make()), after);

    /// <summary>Shows a card as a popup does: above the map and a dark veil.</summary>
    private static Node Behind(Card card) => new()
    {
        Width = Length.Fill, Height = Length.Fill,
        Children =
        [
            new Backdrop(),
            new Box { Width = Length.Fill, Height = Length.Fill, Fill = card.CardColours.Veil.Fade(.63f) },
            new Shown { Children = [card] },
        ],
    };

    private sealed class Shown : PopupBase
    {
        protected override Node Build() => throw new NotSupportedException("its card is there already");
    }
}
