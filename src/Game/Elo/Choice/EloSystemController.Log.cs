namespace Zimoweave;

/// <summary>Logs why a level was chosen, for developers.</summary>
public sealed partial class EloSystemController
{
    /// <param name="attempt">The number of the filter that found the level (1 to 5); 0 if the level introduces a new
    /// format.</param>
    private void LogPick(PickedLevel level, EloLevelFilter by, int attempt, int preferred, LevelSearch quest)
    {
        var (pool, window) = (quest.Pool, quest.Window);
        string text = $"[Elo] served Level{level.Number} (elo {level.Elo}, {level.Grid}x{level.Grid}, " +
            $"{EloLevelIngredients.Describe(level.Type)}) for player elo {quest.PickElo} - step " +
            $"'{quest.Step?.DifficultyTag}' offset {quest.Step?.DifficultyEloOffset ?? 0}, target {quest.Target} " +
            $"{window}, found at {level.Window}";
        if (level.Window.Exceeds(window)) text += " WIDENED past the window";
        text += attempt > 0 ? $", filter '{by.Describe()}' (attempt {attempt}/5)"
            : $", filter '{by.Describe()}' (introducing it before the pool runs out of levels that can)";
        text += $", cooling '{EloLevelIngredients.Describe(ResolveCoolingIngredients())}'";
        if (preferred > 0) text += $", wanted {preferred}x{preferred}";
        if (preferred > 0 && level.Grid != preferred)
            text += $" but the band holds {pool.CountGridInRange(quest.Target, window, preferred)} of them, " +
                "so any size";
        text += $", {pool.CountInRange(quest.Target, window)} candidates{(quest.PlainOnly ? " [plain pool]" : "")}";
        DebugLogger.Log(LoggingTopic.GamePlay, text);
    }
}
