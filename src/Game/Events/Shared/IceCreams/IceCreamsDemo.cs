namespace Zimoweave;

/// <summary>
/// Explains the ice creams: a row of cells with ice creams from fresh to nearly gone, each with a sign.
/// </summary>
public sealed class IceCreamsDemo : Node
{
    /// <summary>
    /// How far the ice creams reach up from the lower edge of a picture that is higher than above the text.
    /// </summary>
    public const float CoveredHeight = 395;
    private const float WindowHeight = 470;

    private readonly IceCream[] iceCreams;

    /// <summary>Creates the explanation in a picture.</summary>
    /// <param name="behind">The background of the picture.</param>
    /// <param name="signs">The texts of the signs, from the fresh ice cream to the melted one.</param>
    /// <param name="figure">The figure that leans out of the picture.</param>
    public static Node InWindow(Node behind, IEnumerable<string> signs, bool onStick, Node figure) =>
        new PictureWindow(WindowHeight, behind, new IceCreamsDemo(signs, onStick))
        {
            ContentScale = 1.15f, LeaningOutOffset = new(70, -214),
            LeaningOut = new Node { Anchor = Place.TopLeft, Offset = new(-104, -96), Children = [figure] },
        };

    private IceCreamsDemo(IEnumerable<string> signs, bool onStick)
    {
        string[] signTexts = [.. signs];
        float lastIndex = MathF.Max(1, signTexts.Length - 1);
        Size = Length.Fill;
        Touchable = false;
        iceCreams = [.. signTexts.Select((_, i) => new IceCream(196, flavour: 0, melted: i / lastIndex, onStick))];
        var cells = signTexts.Zip(iceCreams, MakeCell);
        Children = [new Node { Offset = new(0, 24), Layout = Layout.Row(28), Children = [.. cells] }];
    }

    private static Node MakeCell(string sign, IceCream iceCream) => new()
    {
        Layout = Layout.Column(-26), Children =
        [
            new Box { Size = 212, Radius = 34, Fill = Palette.OpenCell, Shadow = 16, Children = [iceCream] },
            new Badge(sign, iceCream.Melted == 0 ? Palette.Leaf : Palette.Sun)
            {
                IgnoresLayout = false, Anchor = Place.Center, Offset = default, Height = 76, Radius = 38,
            },
        ],
    };

    protected override void OnShow() => Start(Bounce());

    /// <summary>Lets the ice creams hop one after the other.</summary>
    private Steps Bounce()
    {
        for (int i = 0;; i++)
        {
            yield return Wait.LoopPause(.8f);
            var iceCream = iceCreams[i % iceCreams.Length];
            iceCream.Pulse(.5f, growth: .12f, swings: 2);
        }
    }
}
