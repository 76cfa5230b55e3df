namespace Zimoweave;

/// <summary>
/// The tiles with the numbers that the board shows now. The numbers grow when a new lap begins. A player who banks on
/// the start tile goes on with the numbers of the last lap.
/// </summary>
public sealed class VedarudoTileManager(Vedarudo config, VedarudoPlayerData data)
{
    public List<TileData> Tiles { get; private set; } = [.. CreateTiles(config, data.LapCount)];

    public static DiceTileKind KindOf(int tile) => tile switch
    {
        0 => DiceTileKind.Start,
        3 or 8 or 13 or 18 => DiceTileKind.Gift,
        5 or 15 => DiceTileKind.Bank,
        _ => DiceTileKind.Plain,
    };

    private static IEnumerable<TileData> CreateTiles(Vedarudo config, int lap)
    {
        int multiplier = Math.Max(1, Math.Min(lap, config.MaxLapsMultiplier));
        return config.VedarudoTileBases.Take(DiceBoard.TileCount)
            .Select(tile => tile with { BaseScore = tile.BaseScore * multiplier });
    }

    public void UpdateTilesForNewLap(int lap) => Tiles = [.. CreateTiles(config, lap)];
}
