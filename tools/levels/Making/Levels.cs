namespace LevelMaker;

/// <summary>
/// Makes the levels whose line in the lists differs from their file. All other levels stay as they are, because players
/// know them.
/// </summary>
static class Levels
{
    private const int UsesToLearn = 2, LevelsPerDose = 60, MaxDose = 6;

    /// <param name="wanted">Returns the rating that a level should have, or null if its picture alone decides
    /// that.</param>
    /// <param name="again">The numbers of levels to make again, even if their line hasn't changed.</param>
    public static List<Entry> Make(List<LevelPlan> plans, Func<int, int?> wanted, ICollection<int> again)
    {
        var finished = plans.AsParallel().AsOrdered().Select(plan => Entry.Read(plan.Number) is { } old
            && !again.Contains(plan.Number) && plan.IsMetBy(old) ? old : null).ToList();
        LevelPlan[] due = [.. plans.Where((_, i) => finished[i] == null)];
        var book =
            new PictureBook(due.Where(plan => !Worms.IsWormSubject(plan.Pictures[0]))
            .SelectMany(plan => plan.Pictures));
        foreach (var plan in due)
        {
            int at = plans.IndexOf(plan);
            bool isNew = plan.Kinds.Any(kind => plans.Take(at).Count(one => one.Kinds.Contains(kind)) < UsesToLearn);
            int dose = isNew ? 1 : Math.Min(1 + plan.Number / LevelsPerDose, MaxDose);
            var entry = finished[at] = Make(plan, book, dose, wanted(plan.Number));
            Versions.Write(plan.Number, entry.Level, entry.Layers);
            Console.WriteLine($"{plan.Number} {plan.Key}: {entry.Rating}, wanted {wanted(plan.Number)}"
                + (plan.IsMetBy(entry) ? "" : $"  NO FAIR PLACE for {string.Join(' ', plan.Things)}"));
        }
        return finished!;
    }

    private static Entry Make(LevelPlan plan, PictureBook book, int dose, int? wanted)
    {
        if (Worms.IsWormSubject(plan.Pictures[0]))
            return Entry.Finish(Worms.Make(plan.Pictures[0], plan.Number, wanted));
        if (!plan.IsLayered) return Entry.Finish(Obstacles.Lay(Plain, plan.Kinds, dose, plan.Number, wanted));
        // The last board has the level's name, which the win popup shows. That board is also stored as the level
        // itself, for players for whom levels of several boards are switched off.
        LevelModel[] boards = [.. plan.Pictures.Select(subject => Entry.Finish(book.Level(subject)).Level)];
        var level = book.Level(plan.Pictures[^1]);
        level.levelName = boards[^1].levelName = plan.Key;
        level.levelType = LevelType.Multilayered;
        return Entry.Finish(level, boards);

        LevelModel Plain()
        {
            var level = book.Level(plan.Pictures[0]);
            level.lives = plan.Lives;
            return level;
        }
    }
}
