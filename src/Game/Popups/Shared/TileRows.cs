namespace Zimoweave;

/// <summary>Tiles in rows that are centred and nearly even.</summary>
public class TileRows : Node
{
    public readonly IReadOnlyList<Node> Tiles;

    public TileRows(IEnumerable<Node> tiles, int most = 4, float gap = 20)
    {
        (Tiles, Layout) = ([.. tiles], Layout.Column(gap));
        int from = 0;
        foreach (int count in Extensions.PyramidSort(Tiles.Count, most))
        {
            Add(new Node { Layout = Layout.Row(gap), Children = [.. Tiles.Skip(from).Take(count)] });
            from += count;
        }
    }
}

/// <summary>A small thing and how much of it there is.</summary>
public class SmallTile : Box
{
    protected readonly Label amount;

    public SmallTile(string icon, string amount)
    {
        Width = 170;
        Height = 180;
        Radius = 36;
        Fill = Palette.Mist;
        Layout = Layout.Column(0);
        Children = [new Icon(icon, 96), this.amount = new Label(amount) { FontSize = 46, Weight = 800 }];
    }
}
