namespace Zimoweave;

/// <summary>
/// The numbers on the board that lies on the table. They grow when a lap begins, and not before: who banks on the
/// start tile plays on with those of the last lap.
/// </summary>
public sealed class VedarudoTileManager(Vedarudo config, VedarudoPlayerData player)
{
    public List<TileData> Tiles { get; private set; } = [.. CreateTiles(config, player.LapCount)];

    public static DiceTileKind KindOf(int tile) => tile switch
    {
        0 => DiceTileKind.Start,
        3 or 8 or 13 or 18 => DiceTileKind.Gift,
        5 or 15 => DiceTileKind.Bank,
        _ => DiceTileKind.Plain,
    };

    private static IEnumerable<TileData> CreateTiles(Vedarudo config, int lap)
    {
        int times = Math.Max(1, Math.Min(lap, config.MaxLapsMultiplier));
        return config.VedarudoTileBases.Take(DiceBoard.Count)
            .Select(tile => tile with { BaseScore = tile.BaseScore * times });
    }

    public void UpdateTilesForNewLap(int lap) => Tiles = [.. CreateTiles(config, lap)];
}
