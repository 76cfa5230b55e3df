/*
 * Turns the outcome of a level search into log text for developers. SearchLevel calls it right
 * after a level is found and passes the values that the search used, so the text explains that
 * choice without affecting it.
 */
namespace Zimoweave;

/// <summary>Logs why a level was chosen, for developers.</summary>
public sealed partial class EloSystemController
{
    /// <param name="attempt">The number of the filter that found the level (1 to 5); 0 if the level introduces a new
    /// format.</param>
    /// <param name="cooling">The ingredients that are on cooldown.</param>
    private static void LogPick(PickedLevel level, EloLevelFilter filter, int attempt, int cooling, int preferredGrid,
        LevelSearch search)
    {
        // IsServedLevelStale runs a trial search only to compare, so its result must not be logged
        // as served.
        if (search.IsTrial) return;
        // The masks share a bit if the filter still allows a cooling ingredient. Introductions
        // pass attempt 0 and skip this.
        if (attempt > 0 && (cooling & filter.AllowedIngredients) != 0)
            DebugLogger.Log(LoggingTopic.GamePlay, "[Elo] every ingredient allowed at " +
                $"'{search.Step?.DifficultyTag}' around elo {search.Target} was on cooldown, so the best rating " +
                "match is being served and its cooldown broken.");
        // Returns before the pool is counted for the text below.
        if (!DebugLogger.IsDebugActive) return;
        var pool = search.Pool;
        var window = search.Window;
        string text = $"[Elo] served Level{level.Number} (elo {level.Elo}, {level.Grid}x{level.Grid}, " +
            $"{EloLevelIngredients.Describe(level.Type)}) for player elo {search.PickElo} - step " +
            $"'{search.Step?.DifficultyTag}' offset {search.Step?.DifficultyEloOffset ?? 0}, target {search.Target} " +
            $"{window}, found at {level.Window}";
        if (level.Window.Exceeds(window)) text += " WIDENED past the window";
        // SearchLevel passes its filter index plus one, so the 5 here must match the length of its
        // filter array.
        text += attempt > 0 ? $", filter '{filter.Describe()}' (attempt {attempt}/5)"
            : $", filter '{filter.Describe()}' (introducing it before the pool runs out of levels that can)";
        text += $", cooling '{EloLevelIngredients.Describe(cooling)}'";
        if (preferredGrid > 0) text += $", wanted {preferredGrid}x{preferredGrid}";
        // Each filter tries the preferred grid before any size, but an introduction never asks for
        // it. The count uses the window searched for, not the one in which the level was found.
        if (preferredGrid > 0 && level.Grid != preferredGrid)
            text += $" but the band holds {pool.CountGridInRange(search.Target, window, preferredGrid)} of them, " +
                "so any size";
        // Counts by rating only; neither the filter nor the excluded levels are passed in.
        text += $", {pool.CountInRange(search.Target, window)} candidates";
        if (search.UsesPlainPool) text += " [plain pool]";
        DebugLogger.Log(LoggingTopic.GamePlay, text);
    }
}
