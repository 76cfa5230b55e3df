namespace Zimoweave;

/// <summary>The name of the game over the sea, and a finished island.</summary>
public sealed class SplashPicture : Node
{
    private readonly Node column;

    public SplashPicture()
    {
        (Width, Height) = (Length.Fill, Length.Fill);
        var island = new BySea { Levels = 25 };
        Children =
        [
            new IslandView(island) { Padding = new(30, 900, 30, 230) },
            column = new Node
            {
                Width = Length.Fill, Height = Length.Fill, Padding = new(30, 90, 30, 110), Layout = Layout.Column(10),
                Children =
                [
                    new Camera { Width = Length.Fill, Height = Length.Share(.42f), Fit = new(0, -20, 1080, 720), Children = [new Logo()] },
                    new Node { Width = Length.Fill, Height = Length.Fill },
                ],
            },
        ];
    }

    /// <summary>What stands at the foot of the picture.</summary>
    public Node Foot { init => column.Add(value); }
}
