namespace Zimoweave;

/// <summary>A picture of the story, drawn from the game's own scenery, icons and Zimo, with its words below.</summary>
public sealed class ComicPicture : Box
{
    private const float Wide = 900, High = 600;

    private static readonly Dictionary<string, Pose> poses = new()
    {
        ["Stand"] = Pose.Stand, ["Look"] = Pose.Look, ["Cheer"] = Pose.Cheer, ["Sorry"] = Pose.Sorry,
        ["Point"] = Pose.Point, ["Sleep"] = Pose.Sleep, ["Wave"] = Pose.Wave,
    };

    public ComicPicture(ComicFrame frame)
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Radius = 44;
        Fill = Palette.Paper;
        Shadow = 18;
        Padding = 18;
        Layout = Layout.Column(10);
        var stage = new Node { Width = Wide, Height = High, Anchor = Place.TopLeft, Children = [.. Cast(frame)] };
        Children =
        [
            new Node
            {
                Width = Length.Fill, Height = Length.Fill,
                Children =
                [
                    new ThemePicture(frame.theme, 1330, 1950),
                    new Camera
                    {
                        Width = Length.Fill, Height = Length.Fill, Fit = new Rect(0, 0, Wide, High), Clips = true,
                        Children = [stage],
                    },
                    new Corners(32, Palette.Paper),
                ],
            },
            new Label(Text.Chapters(frame.text)) { FontSize = 46, Lines = 2, Width = Length.Fill },
        ];
    }

    private static IEnumerable<Node> Cast(ComicFrame frame)
    {
        foreach (var actor in frame.actors)
            yield return new Icon(actor.icon, actor.size)
            {
                Anchor = Place.TopLeft, Pivot = Place.Center, Offset = new(actor.x, actor.y), Turn = actor.turn,
            };
        if (frame.zimo != null)
            yield return new Zimo(frame.zimoSize, poses.GetValueOrDefault(frame.zimo))
            {
                Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = new(frame.zimoX, 520),
            };
    }
}

/// <summary>A page: its pictures one below the other.</summary>
public sealed class ComicPage : Node
{
    public ComicPage(IEnumerable<ComicFrame> frames)
    {
        (Width, Height, Layout) = (Length.Fill, Length.Fill, Layout.Column(34));
        Padding = new(20, 10, 20, 34);                          // for the shadows
        Children = [.. frames.Take(2).Select(frame => new ComicPicture(frame))];
    }
}
