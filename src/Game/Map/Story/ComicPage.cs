namespace Zimoweave;

/// <summary>A page: its two pictures one below the other, or in a wide book beside each other.</summary>
public sealed class ComicPage : Node
{
    private static readonly Layout columnLayout = Layout.Column(34), rowLayout = Layout.Row(34);

    public ComicPage(IEnumerable<ComicFrame> frames)
    {
        Size = Length.Fill;
        Layout = columnLayout;
        AppearsWhenPainted = true;
        Padding = new(20, 10, 20, 34);  // room for the shadows
        Children = [.. frames.Take(2).Select(frame => new ComicPicture(frame))];
    }

    protected override void OnArranged() => Layout = ActualSize.IsWiderThanHigh() ? rowLayout : columnLayout;
}
