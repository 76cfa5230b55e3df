namespace Zimoweave;

/// <summary>Looks into coming levels without loading them for play.</summary>
public sealed partial class GameManager
{
    private const int MaxLevelsAhead = 20;

    /// <summary>Returns what makes the next level special. Empty after the last level.</summary>
    public List<LevelFeatures> GetNextLevelFeatures() =>
        currentLevel < maxLevel ? ReadLevel(currentLevel + 1)?.GetLevelFeatures() ?? [] : [];

    /// <summary>
    /// Returns the next kind of obstacle that the player will meet, or None if the coming levels have none.
    /// </summary>
    public LevelFeatures FindFirstNextIngredient()
    {
        int next = ResolveContentLevel(currentLevel + 1);
        int count = next == currentLevel + 1 ? Math.Min(MaxLevelsAhead, maxLevel - currentLevel) : 1;
        return Enumerable.Range(next, Math.Max(0, count))
            .SelectMany(BoardsOf).SelectMany(board => board.GetIngredients()).FirstOrDefault();
    }

    private IEnumerable<LevelModel> BoardsOf(int level)
    {
        if (ReadLevel(level) is not { } model) yield break;
        yield return model;
        if (model.levelType != LevelType.Multilayered) yield break;
        foreach (var layer in MultilayerComponent.LoadLayers(level)) yield return layer;
    }

    internal LevelModel? ReadLevel(int level)
    {
        if (TextAsset.Load(GetRegularLevelPath(level) + level) is not { } file) return null;
        var model = new LevelModel();
        try { model.Setup(file, GameMode.Regular); }
        catch (LevelFileException e)
        {
            Log.Error(e, this);
            return null;
        }
        return model;
    }
}
