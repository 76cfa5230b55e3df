namespace Zimoweave;

/// <summary>Arranges tiles in centred rows of nearly the same length.</summary>
public class TileRows : Node
{
    public readonly IReadOnlyList<Node> Tiles;

    public TileRows(IEnumerable<Node> tiles, int most = 4, float gap = 20)
    {
        Tiles = [.. tiles];
        Layout = Layout.Column(gap);
        int start = 0;
        foreach (int count in Extensions.PyramidSort(Tiles.Count, most))
        {
            Add(new Node { Layout = Layout.Row(gap), Children = [.. Tiles.Skip(start).Take(count)] });
            start += count;
        }
    }
}

/// <summary>A small tile with an icon and an amount.</summary>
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
        this.amount = new Label(amount) { FontSize = 46, Weight = 800 };
        Children = [new Icon(icon, 96), this.amount];
    }
}
