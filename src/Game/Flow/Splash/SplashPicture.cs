using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The first thing one sees: the name of the game, Zimo on top of it, and a finished island.</summary>
public sealed class SplashPicture : Node
{
    private static readonly Rect islandRoom = new(-110, 60, 1190, 1630);     // with the glow of its shore

    private readonly Sea sea = new(new BySea().Hour);
    private readonly Camera island;
    private readonly Node column;
    private readonly Zimo zimo = new(360, Pose.Stand) { Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = V(640, 128), Origin = Zimo.Feet };

    public SplashPicture()
    {
        (Width, Height) = (Length.Fill, Length.Fill);
        Children =
        [
            sea,
            column = new Node
            {
                Width = Length.Fill, Height = Length.Fill, Padding = new(30, 60, 30, 90), Layout = Layout.Column(10),
                Children =
                [
                    new Camera
                    {
                        Width = Length.Fill, Height = Length.Share(.44f), Order = 1, Fit = new(0, -200, 1080, 720),
                        Children = [new Picture("title-logo") { Width = 1200, Height = 800, Anchor = Place.TopLeft, Offset = V(-60, -40) }, zimo],
                    },
                    island = new Camera
                    {
                        Width = Length.Fill, Height = Length.Fill, Fit = new(-10, 90, 1090, 1600),
                        Children = [new Picture("title-island") { Width = islandRoom.Width, Height = islandRoom.Height, Anchor = Place.TopLeft, Offset = V(islandRoom.Left, islandRoom.Top) }],
                    },
                ],
            },
        ];
    }

    /// <summary>What stands at the foot of the picture.</summary>
    public Node Foot { init => column.Add(value); }

    protected override void OnArranged() => sea.Horizon = sea.ToLocal(island.Children[0].ToScreen(V(0, 130))).Y;

    protected override void OnShow() => Start(Greet());

    private Steps Greet()
    {
        foreach (var pose in new[] { Pose.Cheer, Pose.Stand, Pose.Look, Pose.Stand, Pose.Point })
        {
            zimo.Take(pose);
            yield return Wait.Seconds(1.2f);
        }
    }
}
