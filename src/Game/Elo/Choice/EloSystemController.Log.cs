namespace Zimoweave;

/// <summary>Logs why a level was chosen, for developers.</summary>
public sealed partial class EloSystemController
{
    /// <param name="attempt">The number of the filter that found the level (1 to 5); 0 if the level introduces a new
    /// format.</param>
    private void LogPick(PickedLevel level, EloLevelFilter filter, int attempt, int preferredGrid, LevelSearch search)
    {
        var (pool, window) = (search.Pool, search.Window);
        string text = $"[Elo] served Level{level.Number} (elo {level.Elo}, {level.Grid}x{level.Grid}, " +
            $"{EloLevelIngredients.Describe(level.Type)}) for player elo {search.PickElo} - step " +
            $"'{search.Step?.DifficultyTag}' offset {search.Step?.DifficultyEloOffset ?? 0}, target {search.Target} " +
            $"{window}, found at {level.Window}";
        if (level.Window.Exceeds(window)) text += " WIDENED past the window";
        text += attempt > 0 ? $", filter '{filter.Describe()}' (attempt {attempt}/5)"
            : $", filter '{filter.Describe()}' (introducing it before the pool runs out of levels that can)";
        text += $", cooling '{EloLevelIngredients.Describe(ResolveCoolingIngredients())}'";
        if (preferredGrid > 0) text += $", wanted {preferredGrid}x{preferredGrid}";
        if (preferredGrid > 0 && level.Grid != preferredGrid)
            text += $" but the band holds {pool.CountGridInRange(search.Target, window, preferredGrid)} of them, " +
                "so any size";
        text += $", {pool.CountInRange(search.Target, window)} candidates{(search.UsesPlainPool ? " [plain pool]" : "")}";
        DebugLogger.Log(LoggingTopic.GamePlay, text);
    }
}
