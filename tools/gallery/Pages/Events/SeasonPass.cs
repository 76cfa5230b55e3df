namespace Zimoweave.Gallery;

/// <summary>The looks of a season: its story, its place, its colours.</summary>
public sealed class SeasonPass : Page
{
    public SeasonPass()
    {
        for (int i = 1; i <= BeachStory.Count; i++)
        {
            int number = i;
            Show($"beach story {number}", () => Sheet(Framed(BeachStory.Picture(number), 1)));
        }
        Show("beach place", () => SeasonLook.Of("Beach").Place());
        Show("beach things", Things);
        Show("beach story whole", () => Sheet(new Node
        {
            Width = 1060, Height = 1200, Layout = Layout.Grid(3, 14),
            Children = [.. Enumerable.Range(1, BeachStory.Count).Select(n =>
                Framed(BeachStory.Picture(n, still: true), .38f))],
        }));
    }

    /// <summary>The coin, the avatars and the tiles at the sizes in which one meets them.</summary>
    private static Node Things()
    {
        string[] icons = [SeasonLook.Of("Beach").Coin, "beach-slime", "beach-crab", "beach-octopus"];
        Node Row(float size) => new()
        {
            Layout = Layout.Row(24), Children = [.. icons.Select(icon => new Icon(icon, size))],
        };
        return Sheet(Row(230), Row(110), Row(60),
            new TilePattern(CosmeticLoader.GetThemeTiles("Beach/v1"),
                [" ## ## ", "#######", " ##### ", "  ###  ", "   #   "], 100),
            new Ribbon("9:41", 560) { Loose = false, Tone = SeasonLook.Of("Beach").Tone });
    }

    private static Node Sheet(params Node[] children) => new Box
    {
        Width = Length.Fill, Height = Length.Fill, Fill = Palette.Mist, Layout = Layout.Column(60), Children = children,
    };

    private static Node Framed(Node picture, float size) =>
        new() { Width = 900 * size, Height = 1000 * size, Children = [picture] };
}
