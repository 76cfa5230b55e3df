/*
 * Gives an existing player a starting rating, either the mean of the hardest rated levels up to
 * their current one or a fixed rating from the configuration, with the default as the last resort.
 * Activate first asks TryQualifyExistingPlayer, which only reads, then starts a new record, and
 * then calls SeedExistingPlayer to store the rating and pick a level. The level pool supplies the
 * ratings, so it has to be loaded first.
 */
namespace Zimoweave;

/// <summary>Calculates the starting rating of an existing player from the levels that they have passed.</summary>
public sealed partial class EloSystemController
{
    /// <summary>
    /// True if there is something to calculate the player's starting rating from. Logs the reason if not.
    /// </summary>
    private bool TryQualifyExistingPlayer(EloSystem config)
    {
        // Returning false leaves the player's version as it was, so the check runs again at the
        // next start of the game.
        if (Index == null) Log.Error("[Elo] the level pool is not loaded, so this player cannot be seeded yet.");
        else if (config.SeedFromPassedLevels)
        {
            // A single rated level is enough; SeedHardestLevelsCount is an upper limit.
            if (CollectPassedGrades().Count > 0) return true;
            LogInfo($"[Elo] skipped for now: none of the levels this player has passed up to Level{CurrentLevel} " +
                "carry an elo grade, so there is nothing to seed from. This is checked again on the next launch.");
        }
        else if (config.ExistingUserStartingElo > 0) return true;
        else
            Log.Error("[Elo] SeedFromPassedLevels is off and ExistingUserStartingElo is not set, so there is nothing " +
                "to seed this player with. Leaving them alone until one of the two is configured.");
        return false;
    }

    private List<int> CollectPassedGrades() => [.. ListRatedPassedLevels().Select(level => level.Elo)];

    private List<(int Level, int Elo)> ListRatedPassedLevels()
    {
        List<(int Level, int Elo)> levels = [];
        // Goes by level number up to and including CurrentLevel. Numbers that the pool does not
        // know are skipped, and without a pool the list stays empty.
        for (int level = 1; level <= CurrentLevel; level++)
            if (Index?.TryGetElo(level, out int elo) == true) levels.Add((level, elo));
        return levels;
    }

    /// <summary>
    /// For 900, 1200, 1100 and 1000 with a count of 3, the mean of 1200, 1100 and 1000 is 1100. If
    /// there are fewer ratings than the count, all are used.
    /// </summary>
    public static int MeanOfHardest(IEnumerable<int> elos, int count)
    {
        int[] hardest = [.. elos.OrderDescending().Take(count)];
        // Average throws on an empty array, so 0 stands for no ratings. Halves go to the even
        // number: 1000.5 becomes 1000.
        return hardest.Length == 0 ? 0 : (int)Math.Round(hardest.Average(), MidpointRounding.ToEven);
    }

    /// <summary>Returns the player's starting rating.</summary>
    /// <param name="sampleCount">The number of passed levels that the rating is calculated from.</param>
    private int ResolveExistingPlayerSeed(out int sampleCount)
    {
        // Stays 0 if the rating does not come from passed levels, which is how the caller words
        // its log message.
        sampleCount = 0;
        if (Config is { SeedFromPassedLevels: true } config)
        {
            var grades = CollectPassedGrades();
            int count = OrDefault(config.SeedHardestLevelsCount, DefaultHardestLevelsCount);
            // With a count of 10 but only 4 rated levels, the mean covers 4, and that number is
            // reported.
            sampleCount = Math.Min(count, grades.Count);
            if (sampleCount > 0) return ClampToPool(MeanOfHardest(grades, count));
            Log.Error(Index == null ? "[Elo] the level pool is not loaded, so the default starting elo is used."
                : "[Elo] none of the levels this player has passed carry a rating, so the default starting elo is " +
                    "used.");
        }
        else if (Config is { ExistingUserStartingElo: > 0 and var fixedElo }) return ClampToPool(fixedElo);
        else
            Log.Error("[Elo] neither SeedFromPassedLevels nor ExistingUserStartingElo is configured, so the default " +
                "starting elo is used.");
        return DefaultStartingElo;
    }

    private void SeedExistingPlayer()
    {
        var data = PlayerData;
        // The rating is set before the pick, and the commit follows both, so that the rating and
        // the level chosen for it are stored together.
        data.SetSeededElo(ResolveExistingPlayerSeed(out int sampleCount));
        PickAndStore();
        data.CommitChanges();
        FirstEnterEvent.SendOldPlayerElo(data.PlayerElo);
        string seed = sampleCount < 1 ? $"the configured starting elo {data.PlayerElo}."
            : $"elo {data.PlayerElo} - mean of the {sampleCount} hardest level(s) they have passed.";
        LogInfo($"[Elo] existing player seeded at {seed} Now serving Level{data.ServedLevel} " +
            $"(elo {data.ServedLevelElo}).");
    }
}
