namespace Zimoweave;

/// <summary>A picture of the story, drawn from the game's own scenery, icons and Zimo, with its words below.</summary>
public sealed class ComicPicture : Box
{
    private const float Wide = 900, High = 600, Ground = 1950;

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
            new Window(new ThemePicture(frame.theme, 1330, Ground), new Camera
            {
                Width = Length.Fill, Height = Length.Fill, Fit = new Rect(0, 0, Wide, High), Clips = true,
                Children = [stage],
            }),
            new Label(Text.Chapters(frame.text)) { FontSize = 46, Lines = 2, Width = Length.Fill },
        ];
    }

    /// <summary>Whatever its shape, the scene fills it; a tall one has more sky.</summary>
    private sealed class Window : Node
    {
        private readonly Camera scenery, cast;

        public Window(Camera scenery, Camera cast)
        {
            (this.scenery, this.cast, Width, Height) = (scenery, cast, Length.Fill, Length.Fill);
            Children = [scenery, cast, new Corners(32, Palette.Paper)];
        }

        protected override void OnArranged()
        {
            float tall = Extent.Y / Extent.X;
            var sky = new Rect(0, Ground - 1080 * tall, 1080, Ground);
            if (scenery.Fit == sky) return;
            (scenery.Fit, cast.Fit) = (sky, new Rect(0, MathF.Min(0, High - Wide * tall), Wide, High));
        }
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
