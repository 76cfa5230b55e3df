namespace LevelMaker;

/// <summary>
/// Makes the levels whose line in the lists differs from their file. All other levels stay as they are, because players
/// know them.
/// </summary>
static class LevelUpdater
{
    private const int LevelsToLearnObstacle = 2, LevelsPerAmount = 60, MaxAmount = 6;

    /// <param name="getWantedRating">Returns the rating that a level should have, or null if its picture alone decides
    /// that.</param>
    /// <param name="levelsToRemake">The numbers of levels to make again, even if their line hasn't changed.</param>
    public static List<FinishedLevel> Make(List<LevelPlan> plans, Func<int, int?> getWantedRating,
        ICollection<int> levelsToRemake)
    {
        var finished = plans.AsParallel().AsOrdered().Select(plan => ReadUnlessChanged(plan, levelsToRemake)).ToList();
        LevelPlan[] changedPlans = [.. plans.Where((_, i) => finished[i] == null)];
        var pictures = new PuzzlePictures(changedPlans.Where(plan => !Worms.IsWormSubject(plan.Pictures[0]))
            .SelectMany(plan => plan.Pictures));
        foreach (var plan in changedPlans)
        {
            int index = plans.IndexOf(plan);
            bool isNew = plan.Kinds.Any(kind =>
                plans.Take(index).Count(other => other.Kinds.Contains(kind)) < LevelsToLearnObstacle);
            int amount = isNew ? 1 : Math.Min(1 + plan.Number / LevelsPerAmount, MaxAmount);
            var level = finished[index] = Make(plan, pictures, amount, getWantedRating(plan.Number));
            LevelVersions.Write(plan.Number, level.Level, level.Layers);
            Console.WriteLine($"{plan.Number} {plan.Key}: {level.Rating}, wanted {getWantedRating(plan.Number)}"
                + (plan.IsMetBy(level) ? "" : $"  NO FAIR PLACE for {string.Join(' ', plan.Features)}"));
        }
        return finished!;
    }

    /// <summary>Returns the level from its file; null if it has to be made.</summary>
    private static FinishedLevel? ReadUnlessChanged(LevelPlan plan, ICollection<int> levelsToRemake)
    {
        var existing = FinishedLevel.Read(plan.Number);
        if (existing == null || levelsToRemake.Contains(plan.Number)) return null;
        return plan.IsMetBy(existing) ? existing : null;
    }

    private static FinishedLevel Make(LevelPlan plan, PuzzlePictures pictures, int amount, int? wantedRating)
    {
        if (Worms.IsWormSubject(plan.Pictures[0]))
            return FinishedLevel.Rate(Worms.Make(plan.Pictures[0], plan.Number, wantedRating));
        if (!plan.IsLayered)
            return FinishedLevel.Rate(Obstacles.Lay(MakePlain, plan.Kinds, amount, plan.Number, wantedRating));
        // The last board has the level's name, which the win popup shows. That board is also stored as the level
        // itself, for players for whom levels of several boards are switched off.
        LevelModel[] boards =
            [.. plan.Pictures.Select(subject => FinishedLevel.Rate(pictures.MakeLevel(subject)).Level)];
        var level = pictures.MakeLevel(plan.Pictures[^1]);
        level.levelName = boards[^1].levelName = plan.Key;
        level.levelType = LevelType.Multilayered;
        return FinishedLevel.Rate(level, boards);

        LevelModel MakePlain()
        {
            var level = pictures.MakeLevel(plan.Pictures[0]);
            level.lives = plan.Lives;
            return level;
        }
    }
}
