/*
 * Shows offer cards with sample rewards and prices, which are passed in directly instead of coming
 * from a running offer. ShowCard registers a card to be seen after some seconds, and PutOverMap
 * sets it above a map and a veil in the card's own colours. Scenes in which something moves or is
 * pressed use Play and add the same tree themselves. MakeChain and MakePastLooks build the cards
 * that several scenes share.
 */
namespace Zimoweave.Gallery;

/// <summary>Offers that are for sale for a limited time, with made-up contents.</summary>
public sealed class Offers : Page
{
    /// <summary>
    /// A text holds rewards parted by commas, each a name and an amount; "min" makes the amount a
    /// time, as in "BoosterRocket 15 min".
    /// </summary>
    private static List<Reward> Parse(string text) => OfferFiles.ParseRewards(text);
    private static Label MakeTimer(string text = "1d 12h") => new(text);
    private static BigButton MakePayButton(string price) => new(price) { Width = 420, Tone = Tone.Green };

    public Offers()
    {
        ShowCard("offer welcome",
            () => new WelcomeCard("Welcome!", Parse("Coin 5000, Energy 200"), MakePayButton("Z 50"), MakeTimer()));
        ShowCard("offer welcome, third", () => new WelcomeCard("Welcome!",
            Parse("Coin 4000, BoosterShovel 2, BoosterRocket 2, BoosterPaint 2"), MakePayButton("Z 80"),
            MakeTimer("7h 20m")));
        ShowCard("offer daily", () => new DailyCard("Today's treat",
            Parse("Coin 2500, Energy 100"), 24, MakePayButton("Z 30"), MakeTimer("9h 12m"), "150%"));
        ShowCard("offer reunion", () => new ReconversionCard("Good to see you!",
            Parse("Coin 6000, Energy 150, BoosterRocket 3"), MakePayButton("Z 20"), MakeTimer("2d 23h")));
        ShowCard("offer super sale", () => new SuperSaleCard("Super sale",
            Parse("Coin 15000, Energy 200, BoosterShovel 3"), MakePayButton("Z 100"), MakeTimer()));
        ShowCard("offer super sale of six", () => new SuperSaleCard("Super sale",
            Parse("Coin 15000, Energy 200, BoosterShovel 3, BoosterRocket 3, BoosterPaint 3, BoosterRocket 15 min"),
            MakePayButton("Z 200"), MakeTimer()));
        for (int look = 0; look < 4; look++)
        {
            // A for loop has one variable for all its rounds, so a card made after the loop would
            // see look as 4; the copy keeps 0 to 3 apart.
            int variant = look;
            ShowCard($"offer one for one, {look}", () => new BuyOneGetOneFreeCard("One for one",
                Parse("Coin 5000, Energy 130"), Parse("Energy 20, BoosterShovel 2, BoosterRocket 2, BoosterPaint 2"),
                "You buy", "Free!", MakePayButton("Z 50"), MakeTimer(), variant));
        }
        for (int look = 0; look < 3; look++)
        {
            // Copied for the same reason as above; a card made late would see 3 here.
            int variant = look;
            ShowCard($"offer bigger better, {look}", () => new BiggerBetterCard("Bigger is better",
            [
                new(Parse("Coin 3000, Energy 50"), "Z 30", IsSold: variant == 1),
                new(Parse("Coin 9000, Energy 100, BoosterShovel 3"), "Z 80"),
                new(Parse("Coin 30000, Energy 250, BoosterShovel 5, BoosterRocket 5"), "Z 200"),
            ], "Best value", MakeTimer(), variant));
        }
        ShowCard("offer bigger better, large amounts", () => new BiggerBetterCard("Bigger is better",
        [
            new(Parse("Coin 45000, Energy 250, BoosterPaint 8"), "Z 500"),
            new(Parse("Coin 70000, Energy 250, BoosterPaint 12, BoosterRocket 15 min"), "Z 800"),
            new(Parse("Coin 120000, Energy 2500, BoosterPaint 24, BoosterShovel 24, BoosterRocket 15 min"), "Z 1,200"),
        ], "Best value", MakeTimer()));
        // The card gets three avatars in a row, so 47 gives 47, 48 and 49. The variables of a
        // foreach are new in each round, so the lambda can use them without a copy.
        foreach (var (holiday, firstAvatar) in
            (IEnumerable<(Holiday, int)>)[(Holiday.Hearts, 47), (Holiday.Lanterns, 84), (Holiday.Snow, 93)])
            ShowCard($"offer feast, {holiday}",
                () => new HolidayCard($"{holiday}", Parse("Coin 12000, Energy 200, BoosterRocket 3"),
                    [firstAvatar, firstAvatar + 1, firstAvatar + 2], MakePayButton("Z 100"), MakeTimer(), holiday));
        // The lambda is needed, as a method with an optional parameter does not convert to a Func
        // without parameters.
        ShowCard("offer chain", () => MakeChain());
        ShowCard("offer chain with many gifts", () => new ChainCard("Gift train",
        [
            new(Parse("BoosterRocket 10 min"), "Free", true),
            new(Parse("Coin 12000, Energy 150, BoosterShovel 2, BoosterRocket 2, BoosterPaint 2"), "Z 100", false),
            new(Parse("Coin 500, Energy 50"), "Free", true),
            new(Parse("Coin 24000, Energy 200, BoosterRocket 5, BoosterPaint 5"), "Z 200", false),
        ], "All unloaded!", MakeTimer()));
        ShowCard("offer boats", () => MakeChain(look: 1));
        // This stops 1.02 seconds into the move; the scene below waits 2.4 seconds, to see the
        // next gift.
        Play("offer boats move on", host => MoveOn(host, 1.02f, look: 1));
        Play("offer boats, next", host => MoveOn(host, 2.4f, look: 1));
        // An empty list stands for a chain that is used up.
        ShowCard("offer boats, over", () => new ChainCard("Gift boats", [], "All unloaded!", MakeTimer(), look: 1),
            1.2f);
        Play("offer chain moves on", host => MoveOn(host, 1.15f));
        ShowCard("offer chain, over", () => new ChainCard("Gift train", [], "All unloaded!", MakeTimer()), 1.2f);
        Play("offer chain, next", host => MoveOn(host, 2.4f));
        foreach (var (booster, name) in (IEnumerable<(Consumable, string)>)[(Consumable.BoosterShovel, "Shovels"),
            (Consumable.BoosterRocket, "Rockets"), (Consumable.BoosterPaint, "Rollers")])
            ShowCard($"offer refill, {name}", () => new BoosterRefillCard(name, booster,
                new([new(booster, 3), new(Consumable.Coin, 1000)], "Z 20"),
                new([new(booster, 10), new(Consumable.Coin, 5000)], "Z 60")));
        ShowCard("offer past looks", () => MakePastLooks(false));
        ShowCard("offer past looks, one owned", () => MakePastLooks(true));
        Play("offer past looks, held", host =>
        {
            host.App.Root.Add(PutOverMap(MakePastLooks(false)));
            host.Run(1.5f);
            // A press without a release keeps the finger down while the last second runs. The run
            // before it gives the picture time to get its place, from which the centre is read.
            host.App.Input.Send(TouchPhase.Press, host.App.Root.Find<ThemePicture>()!.Center);
            host.Run(1);
        });
    }

    /// <summary>
    /// Makes eight gifts, with a price on the third and the sixth. The flag is true just for the
    /// free ones and has to agree with the text beside it. Look 0 gets the title of the train, any
    /// other value that of the boats.
    /// </summary>
    private static ChainCard MakeChain(int look = 0) => new(look == 0 ? "Gift train" : "Gift boats",
    [
        new(Parse("Coin 100"), "Free", true), new(Parse("BoosterShovel 1"), "Free", true),
        new(Parse("Coin 800, Energy 20, BoosterShovel 1"), "Z 10", false), new(Parse("Coin 100"), "Free", true),
        new(Parse("Energy 20"), "Free", true), new(Parse("Coin 2500, Energy 20, BoosterRocket 1"), "Z 30", false),
        new(Parse("Energy 50"), "Free", true), new(Parse("BoosterShovel 2"), "Free", true),
    ], "All unloaded!", MakeTimer(), look);

    /// <summary>
    /// The card rests for 2 seconds first, so the seconds passed in measure only the time since the
    /// move began.
    /// </summary>
    private static void MoveOn(HeadlessHost host, float seconds, int look = 0)
    {
        var card = MakeChain(look);
        host.App.Root.Add(PutOverMap(card));
        host.Run(2);
        card.Convoy.Start(card.Convoy.Advance());
        host.Run(seconds);
    }

    /// <summary>
    /// The flag changes two places together: the first look counts as owned, and the button for all
    /// three gives way to a hint.
    /// </summary>
    private static LegacyShopCard MakePastLooks(bool hasOne) => new("Past seasons",
        [
            new(LegacyShopLook.MakeTheme("Evening"), "Z 60", IsOwned: hasOne),
            new(LegacyShopLook.MakeFace("owl"), "Z 40"),
            new(LegacyShopLook.MakeTiles("Night/v1"), "Z 40"),
        ], () => new LookPreview("Evening", "Night/v1", "owl"),
            hasOne ? new Label("Hold a look to try it on.") { FontSize = 50, Colour = Palette.Soft, Height = 168 }
                : new BuyButton("All three: Z 120") { Width = 640 }, MakeTimer("4d 2h"));

    /// <summary>
    /// The card is made inside the lambda, so it comes into being together with its scene and not
    /// when the page lists it.
    /// </summary>
    private void ShowCard(string name, Func<Card> make, float seconds = 2.6f) =>
        Show(name, () => PutOverMap(make()), seconds);

    /// <summary>Shows a card as a popup does: above the map and a dark veil.</summary>
    private static Node PutOverMap(Card card) => new()
    {
        Size = Length.Fill,
        Children =
        [
            new Backdrop(),
            new Box { Size = Length.Fill, Fill = card.CardColours.Veil.Fade(.63f) },
            new ShownPopup { Children = [card] },
        ],
    };

    /// <summary>A popup that stands in its place from the start.</summary>
    private sealed class ShownPopup : PopupBase
    {
        protected override void OnShow()
        {
            // Has to come before DoTransitionIn, so that the transition already finds no direction
            // to come from.
            popuper.popupIn = PopupDirection.None;
            popuper.DoTransitionIn();
        }

        protected override Node Build() => throw new NotSupportedException("its card is there already");
    }
}
