/*
 * Records how Grade arrives at a new rating, without changing the player's data. BeginResultReport
 * has to run after the streaks are counted but before the match result is registered, because it
 * reads the old rating and win count and works out the multipliers from the current streaks.
 * CompleteResultReport runs once the next level is stored. Grade calls them only while debugging
 * is on, so no grading may depend on them.
 */
namespace Zimoweave;

/// <summary>
/// Fills the report about a level's result: one half before the rating changes, the other after the next level is
/// chosen.
/// </summary>
public sealed partial class EloSystemController
{
    private EloLevelResultReport BeginResultReport(EloSystemPlayerData data, bool won, LevelStats? stats, double score,
        bool wasNewcomer)
    {
        // Read before Grade advances the flow, so this is the step of the level just played. The
        // same call in CompleteResultReport gives the step of the next one.
        var step = GetEffectiveDifficultyStep();
        // Without stats the sum of the rewinds is null and becomes 0, like the other counts.
        return new()
        {
            LevelNumber = data.ServedLevel, LevelName = Game.LevelModel?.levelName, LevelElo = data.ServedLevelElo,
            LevelType = data.ServedLevelType,
            DifficultyTag = step?.DifficultyTag, DifficultyOffset = step?.DifficultyEloOffset ?? 0,
            SearchWindowBelow = ResolveSearchWindow().Below, SearchWindowAbove = ResolveSearchWindow().Above,
            AllowedIngredients = lastPickAllowed.AllowedIngredients, AllowsRegular = lastPickAllowed.AllowRegular,
            CoolingIngredients = ResolveCoolingIngredients(),
            WinsUntilNextNewIngredient = data.WinsUntilNextNewIngredient,
            IngredientSpacingActive = !AreAllIngredientTutorialsSeen,
            Won = won, MistakesMade = stats?.mistakesMade ?? 0, BoostersUsed = stats?.boostersUsed ?? 0,
            Rewinds = (stats?.extraLivesAd + stats?.extraLivesPaid + stats?.extraLivesFree) ?? 0,
            ExpectedWinRate = CalculateExpectedWinRate(data.PlayerElo, data.ServedLevelElo), ResultScore = score,
            ChangeFactor = GetEloChangeFactor(won), IsNewcomer = wasNewcomer, NewcomerWinIndex = data.Wins,
            PerfectMatchesCount = data.PerfectMatchesCount, PerfectMatchLimit = ResolvePerfectMatchRule().Limit,
            PerfectMatchMultiplier = ResolvePerfectMatchMultiplier(),
            LoseStreakCount = data.LoseStreakCount, LoseStreakLimit = ResolveLoseStreakRule().Limit,
            LoseStreakMultiplier = ResolveLoseStreakMultiplier(),
            StartingSkill = data.StartingSkill, EloBefore = data.PlayerElo,
            FlowLength = ResolveDifficultyFlow().Count,
        };
    }

    private void CompleteResultReport(EloLevelResultReport report, EloSystemPlayerData data)
    {
        // Repeats the sum in CalculateEloDelta without its rounding, its minimum for wins or the
        // pool's limits. A score of 1, an expected rate of 0.75 and a factor of 40 give 10, and a
        // multiplier of 1.5 makes it 15.
        double change = (report.ResultScore - report.ExpectedWinRate) * report.ChangeFactor;
        report.RawDelta = change * (change > 0 ? report.PerfectMatchMultiplier : report.LoseStreakMultiplier);
        report.EloAfter = data.PlayerElo;
        report.NextLevelNumber = data.ServedLevel;
        report.NextLevelElo = data.ServedLevelElo;
        report.NextLevelType = data.ServedLevelType;
        report.RepeatLevelType = data.RepeatLevelType;
        // Must match the conditions under which Grade calls AdvanceDifficultyFlow. IsNewcomer in
        // the report is the state before the result, while NextIsNewcomer is the state after it.
        report.FlowAdvanced = report is { Won: true, IsNewcomer: false, FlowLength: > 0 };
        report.NextFlowIndex = data.CurrentFlowIndex;
        report.NextIsNewcomer = IsNewcomer;
        report.NextDifficultyTag = GetEffectiveDifficultyStep()?.DifficultyTag;
        // Published only when complete, so until here readers still see the previous report.
        LastResultReport = report;
        DebugLogger.Log(LoggingTopic.GamePlay, "[Elo] level result\n" + report.Format());
    }
}
