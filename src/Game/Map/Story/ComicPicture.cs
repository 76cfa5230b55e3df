namespace Zimoweave;

/// <summary>A picture of the story, with its words below.</summary>
public sealed class ComicPicture : Box
{
    public ComicPicture(ComicFrame frame)
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Radius = 44;
        Fill = Palette.Paper;
        Shadow = 18;
        Padding = 18;
        Layout = Layout.Column(10);
        Children =
        [
            new Node
            {
                Width = Length.Fill, Height = Length.Fill,
                Children = [new ComicStage(frame), new CornerMask(32, Palette.Paper)],
            },
            new Label(Text.Chapters(frame.text)) { FontSize = 46, MaxLines = 2, Width = Length.Fill },
        ];
    }
}

/// <summary>A page: its pictures one below the other, or in a wide book beside each other.</summary>
public sealed class ComicPage : Node
{
    private static readonly Layout columnLayout = Layout.Column(34), rowLayout = Layout.Row(34);

    public ComicPage(IEnumerable<ComicFrame> frames)
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Layout = columnLayout;
        AppearsWhenPainted = true;
        Padding = new(20, 10, 20, 34);                          // room for the shadows
        Children = [.. frames.Take(2).Select(frame => new ComicPicture(frame))];
    }

    protected override void OnArranged() => Layout = ActualSize.IsBroad() ? rowLayout : columnLayout;
}
