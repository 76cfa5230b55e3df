namespace Zimoweave;

public sealed partial class TileManager
{
    /// <summary>The player presses a cell with a booster in hand.</summary>
    [NotBuiltYet("boosters")]
    public void UseBoosterOn(Vector2Int cell) { }
}
