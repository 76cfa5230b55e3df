namespace Zimoweave.Gallery;

/// <summary>All pictures of the chapters' comics, in their two formats.</summary>
public sealed class Story : Page
{
    public Story()
    {
        foreach (var (name, columns, height) in new[] { ("wide", 2, 290), ("tall", 3, 330) })
            Play($"comic {name}", host =>
            {
                var frames = ChapterAssets.Comic(0)!.comicConfig.SelectMany(page => page.frames);
                host.App.Root.Add(new Box
                {
                    Size = Length.Fill, Fill = Palette.Mist,
                    Layout = Layout.Grid(columns, 12),
                    Children = [.. frames.Select(frame => new Node
                    {
                        Width = 1040f / columns, Height = height, Children = [new ComicStage(frame)],
                    })],
                });
                host.Run(1.5f);
            });
    }
}
