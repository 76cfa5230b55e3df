namespace Zimoweave;

public sealed partial class TileManager
{
    /// <summary>The player presses a cell with a booster in hand.</summary>
    [NotBuiltYet("boosters")]
    public void UseBoosterOn(Vector2Int cell) { }

    /// <summary>The player taps a clue strip: it locks its line, or takes the paint roller.</summary>
    public void OnPairHolderTapped(PairHolder strip) => pairHolderClick.Raise(strip);
}
