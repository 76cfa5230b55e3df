namespace LevelMaker;

/// <summary>
/// Writes the two lists from which the game chooses levels by skill: one with all levels in the folder, one with the
/// levels that have no obstacles.
/// </summary>
static class PoolWriter
{
    /// <summary>The number of the first level outside the campaign.</summary>
    public const int FirstLevel = 1001;

    public static void Write()
    {
        var levels = PoolLevel.ReadAll();
        var pool = Write(EloLevelIndex.ResourcePath, levels);
        Write(EloLevelIndex.PlainResourcePath,
            [.. levels.Where(level => level.Type == EloLevelIngredients.RegularLevel)]);
        PrintSummary(pool);
    }

    private static EloLevelIndex Write(string path, PoolLevel[] levels)
    {
        int[][] columns = [.. Enumerable.Range(0, levels[0].Columns.Length)
            .Select(column => levels.Select(level => level.Columns[column]).ToArray())];
        int[] elos = [.. levels.Select(level => level.Elo)];
        var pool = EloLevelIndex.FromColumns(columns, elos);
        string file = Path.Combine(ToolFiles.Assets, path + ".bytes");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, pool.ToBytes());
        return pool;
    }

    /// <summary>Prints how many levels of each kind there are in each range of ratings, to find gaps.</summary>
    private static void PrintSummary(EloLevelIndex pool)
    {
        const int range = 200;
        var kinds = EloLevelIngredients.All
            .Select((level, bit) => (level.Name, Is: (Func<int, bool>)(type => (type >> bit & 1) == 1)))
            .Prepend(("Regular", type => type == 0));
        Console.WriteLine($"The pool: {pool.PoolSize} levels, rated {pool.MinElo} to {pool.MaxElo}, by {range}");
        foreach (var (name, isOf) in kinds)
        {
            var counts = Enumerable.Range(0, pool.PoolSize).Where(position => isOf(pool.LevelTypeAt(position)))
                .ToLookup(position => pool.EloAtPosition(position) / range);
            Console.WriteLine($"  {name,-11}" + string.Concat(Enumerable.Range(0, pool.MaxElo / range + 1)
                .Select(i => $"{counts[i].Count(),5}")));
        }
    }
}
