/*
 * Builds sheets of shared parts: prizes and their tracks, celebrations, cards in each listed
 * colour scheme, and an icon held by a press. MakeReward and GetState derive sample prizes from an
 * index, without chance, so the same index gives the same prize each time. MakeSheet stacks the
 * parts in a column above a backdrop.
 */
namespace Zimoweave.Gallery;

/// <summary>Parts that several features share: prizes, stages, colour schemes, offers and celebrations.</summary>
public sealed class SharedParts : Page
{
    private static readonly Consumable[] kinds =
    [
        Consumable.Coin, Consumable.Energy, Consumable.BoosterShovel, Consumable.BoosterRocket, Consumable.BoosterPaint,
    ];

    private static readonly CardColours[] colourSchemes =
    [
        CardColours.Standard, CardColours.Honey, CardColours.Rose, CardColours.Ice, CardColours.Bay, CardColours.Meadow,
        CardColours.Kitchen, CardColours.Sea, CardColours.Night, CardColours.Lava,
    ];

    /// <summary>
    /// Each fourth index gives two rewards, the others go round the kinds. Coins grow with the
    /// index and other amounts stay within 1 to 3: index 0 gives 50 coins, 1 gives 2 energy, 3
    /// gives 100 coins and a rocket, 5 gives 300 coins.
    /// </summary>
    private static List<Reward> MakeReward(int i) => i % 4 == 3
        ? [new(Consumable.Coin, 100), new(Consumable.BoosterRocket, 1)]
        : [new(kinds[i % kinds.Length], kinds[i % kinds.Length] == Consumable.Coin ? 50 * (i + 1) : i % 3 + 1)];

    private static PrizeTile MakePrize(int i, PrizeState state, float size, bool isPremium = false) =>
        new(MakeReward(i), size, isPremium) { State = state };

    /// <summary>
    /// With 3 reached, prizes 0 and 1 are taken, 2 is ready and the rest are ahead; with 0 reached,
    /// all are ahead.
    /// </summary>
    private static PrizeState GetState(int i, int reached) =>
        i < reached - 1 ? PrizeState.Taken : i == reached - 1 ? PrizeState.Ready : PrizeState.Ahead;

    public SharedParts()
    {
        // Premium prizes take a shifted index, i + 1 in the second row and i + 2 in the upright
        // track, so that they differ from the plain ones beside them. In that track the first two
        // premium prizes are locked, though the plain ones there are taken and ready.
        Show("parts prizes", () => MakeSheet(
            MakeRow([.. Enum.GetValues<PrizeState>().Select((state, i) => MakePrize(i, state, 190))]),
            MakeRow([.. Enum.GetValues<PrizeState>()
                .Select((state, i) => MakePrize(i + 1, state, 190, isPremium: true))]),
            new PrizeTrack([.. Enumerable.Range(0, 6).Select(i => new PrizeStop($"{10 * (i + 1)}",
                MakePrize(i, GetState(i, 3), 134)))], 156, 134) { Reached = 3.4f },
            new PrizeTrack([.. Enumerable.Range(0, 5).Select(i => new PrizeStop($"{i + 4}",
                MakePrize(i, GetState(i, 2), 180),
                MakePrize(i + 2, i < 2 ? PrizeState.Locked : PrizeState.Ahead, 180, isPremium: true)))],
                210, 180, isUpright: true) { Reached = 2.6f }));
        foreach (var size in Enum.GetValues<CelebrationSize>())
            Show($"parts joy, {size}", () => MakeSheet(
                new Node { Children = [new Celebration(size, 700), new Icon("trophy", 380)] }), .55f);
        Show("parts liveries", () => MakeSheet(new Node
        {
            Layout = Layout.Grid(2, 60), Children = [.. colourSchemes.Select(colours => new Card
            {
                Width = 440, Height = 230, CardColours = colours,
                Children =
                [
                    new Ribbon("Event", 300) { Tone = colours.Tone },
                    new Icon("wrapped-gift", 110) { Offset = new(0, 40) },
                ],
            })],
        }), 0);
        Play("parts dragged", host =>
        {
            var draggable = new Draggable(new Icon("puzzle-piece", 300));
            host.App.Root.Add(MakeSheet(new Icon("puzzle-piece", 300), draggable));
            host.Run(.2f);
            // No release follows, so the icon is still held when the scene ends; the plain icon on
            // the same sheet is there to compare.
            host.App.Input.Send(TouchPhase.Press, draggable.Center);
            host.Run(.4f);
        });
    }

    private static Node MakeRow(params Node[] children) => new() { Layout = Layout.Row(28), Children = children };

    private static Node MakeSheet(params Node[] children) => new()
    {
        Size = Length.Fill,
        Children = [new Backdrop(), new Node { Layout = Layout.Column(56), Children = children }],
    };
}
