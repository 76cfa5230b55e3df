namespace Zimoweave.Gallery;

/// <summary>Parts that several features share: prizes, stages, colour schemes, offers and celebrations.</summary>
public sealed class SharedParts : Page
{
    private static readonly Consumable[] kinds =
    [
        Consumable.Coin, Consumable.Energy, Consumable.BoosterShovel, Consumable.BoosterRocket, Consumable.BoosterPaint,
    ];

    private static readonly CardColours[] liveries =
    [
        CardColours.Standard, CardColours.Honey, CardColours.Rose, CardColours.Ice, CardColours.Bay, CardColours.Meadow,
        CardColours.Kitchen, CardColours.Sea, CardColours.Night, CardColours.Lava,
    ];

    private static List<Reward> Gift(int i) => i % 4 == 3
        ? [new(Consumable.Coin, 100), new(Consumable.BoosterRocket, 1)]
        : [new(kinds[i % kinds.Length], kinds[i % kinds.Length] == Consumable.Coin ? 50 * (i + 1) : i % 3 + 1)];

    private static PrizeTile Prize(int i, PrizeState state, float size, bool isPremium = false) =>
        new(Gift(i), size, isPremium) { State = state };

    private static PrizeState At(int i, int reached) =>
        i < reached - 1 ? PrizeState.Taken : i == reached - 1 ? PrizeState.Ready : PrizeState.Ahead;

    public SharedParts()
    {
        Show("parts prizes", () => Sheet(
            Row([.. Enum.GetValues<PrizeState>().Select((state, i) => Prize(i, state, 190))]),
            Row([.. Enum.GetValues<PrizeState>().Select((state, i) => Prize(i + 1, state, 190, isPremium: true))]),
            new PrizeTrack([.. Enumerable.Range(0, 6).Select(i => new PrizeStop($"{10 * (i + 1)}",
                Prize(i, At(i, 3), 134)))], 156, 134) { Reached = 3.4f },
            new PrizeTrack([.. Enumerable.Range(0, 5).Select(i => new PrizeStop($"{i + 4}",
                Prize(i, At(i, 2), 180),
                Prize(i + 2, i < 2 ? PrizeState.Locked : PrizeState.Ahead, 180, isPremium: true)))],
                210, 180, isUpright: true) { Reached = 2.6f }));
        foreach (var joy in Enum.GetValues<CelebrationSize>())
            Show($"parts joy, {joy}", () => Sheet(
                new Node { Children = [new Celebration(joy, 700), new Icon("trophy", 380)] }), .55f);
        Show("parts liveries", () => Sheet(new Node
        {
            Layout = Layout.Grid(2, 60), Children = [.. liveries.Select(livery => new Card
            {
                Width = 440, Height = 230, CardColours = livery,
                Children =
                [
                    new Ribbon("Event", 300) { Tone = livery.Tone },
                    new Icon("wrapped-gift", 110) { Offset = new(0, 40) },
                ],
            })],
        }), 0);
        foreach (int rows in new[] { 1, 3 })
            Show($"parts stage, {rows}", () => new Stage(new Bay(), new(1900, 3200), new(640, 1280, 1260, 1900),
                [
                    new Ribbon("A stage") { Loose = false, Anchor = Place.Center, Offset = default },
                    new Label("What matters stays free."),
                ],
                [.. Enumerable.Range(0, rows).Select(_ => new BigButton("Play"))]));
        Play("parts dragged", host =>
        {
            var thing = new Draggable(new Icon("puzzle-piece", 300));
            host.App.Root.Add(Sheet(new Icon("puzzle-piece", 300), thing));
            host.Run(.2f);
            host.App.Input.Send(Phase.Press, thing.Center);
            host.Run(.4f);
        });
    }

    /// <summary>A wide bay with a chest in it, which must be visible on every screen.</summary>
    private sealed class Bay : Node
    {
        protected override void OnEnter() => Children[0].Width = Children[0].Height = Length.Fill;
        public Bay() => Children =
        [
            new ChestBeach(),
            new ChestView(0, 4, 560) { Mood = ChestMood.Open, Anchor = Place.TopLeft, Offset = new(670, 1310) },
        ];
    }

    private static Node Row(params Node[] children) => new() { Layout = Layout.Row(28), Children = children };

    private static Node Sheet(params Node[] children) => new()
    {
        Width = Length.Fill, Height = Length.Fill,
        Children = [new Backdrop(), new Node { Layout = Layout.Column(56), Children = children }],
    };
}
