/*
 * Splits the tiles into one child row per count that PyramidSort returns.
 */
namespace Zimoweave;

/// <summary>Arranges tiles in centred rows of nearly the same length.</summary>
public class TileRows : Node
{
    public readonly IReadOnlyList<Node> Tiles;

    public TileRows(IEnumerable<Node> tiles, int maxPerRow = 4, float gap = 20)
    {
        // Copied once, because the tiles are counted and then walked again for each row.
        Tiles = [.. tiles];
        Layout = Layout.Column(gap);
        int start = 0;
        foreach (int count in Extensions.PyramidSort(Tiles.Count, maxPerRow))
        {
            Add(new Node { Layout = Layout.Row(gap), Children = [.. Tiles.Skip(start).Take(count)] });
            // After counts of 3 and 2, start is 5.
            start += count;
        }
    }
}
