namespace LevelMaker;

/// <summary>A finished level with its rating, and with its boards if it has several.</summary>
sealed record FinishedLevel(LevelModel Level, int Rating, LevelModel[] Layers)
{
    public const int UsualLives = 3;
    private static readonly string folder = Path.Combine(ToolFiles.Assets, "Levels/Islands");

    /// <summary>Reads all levels of the campaign.</summary>
    public static List<FinishedLevel> ReadCampaign() =>
        [.. Enumerable.Range(1, PoolWriter.FirstLevel - 1).Where(number => File.Exists($"{folder}/Level{number}.json"))
            .AsParallel().AsOrdered().Select(number => Read(number)!)];

    /// <summary>Reads a level from its file; null if there is none.</summary>
    public static FinishedLevel? Read(int number)
    {
        if (ReadBoard($"{folder}/Level{number}.json") is not { } level) return null;
        if (level.levelType != LevelType.Multilayered) return new(level, LevelRating.Rate(level), []);
        string boards = $"{folder}/MultilayeredLevels/{number}";
        LevelModel[] layers = [.. Enumerable.Range(1, Directory.GetFiles(boards).Length)
            .Select(layer => ReadBoard($"{boards}/{layer}.json")!)];
        return new(level, RateLayers(layers), layers);
    }

    public static LevelModel? ReadBoard(string file)
    {
        if (!File.Exists(file)) return null;
        var level = new LevelModel();
        level.Setup(new TextAsset(file, File.ReadAllText(file)), GameMode.Regular);
        if (level.lives == UsualLives) level.lives = 0;  // 0 stands for the usual number, which files don't store
        return level;
    }

    public static FinishedLevel Rate(LevelModel level, params LevelModel[] layers)
    {
        int rating = layers.Length > 0 ? RateLayers(layers) : LevelRating.Rate(level);
        level.difficulty = LevelRating.GetDifficultyName(rating);
        return new FinishedLevel(level, rating, layers);
    }

    private static int RateLayers(LevelModel[] layers) =>
        layers.Max(LevelRating.Rate) + PoolLevel.EloPerLayer * (layers.Length - 1);
}
