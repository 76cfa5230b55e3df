namespace LevelMaker;

/// <summary>
/// Lays bees anew where a player could lose a heart without a mistake, and what hides clues where a spider's web could
/// leave nothing to go by. A level stays as hard as it is, and all others stay as they are.
/// </summary>
static class Repairs
{
    public static void Make(IEnumerable<int> numbers)
    {
        foreach (int number in numbers)
        {
            var level = Read(number);
            if (level.levelType == LevelType.Multilayered || Trial.IsPassed(level)) continue;
            // Not every picture can hold a bee.
            LevelFeatures[] kinds = level.bees != null
                ? [LevelFeatures.Bee, LevelFeatures.Soap, LevelFeatures.Frost, LevelFeatures.Hedge]
                : [level.hedgePattern != null ? LevelFeatures.Hedge : LevelFeatures.Frost, LevelFeatures.Soap];
            int rating = LevelRating.Rate(level);
            var kind = kinds.FirstOrDefault(kind =>
            {
                var better = Obstacles.Lay(() => Without(kinds[0], number), [Obstacles.Of(kind)], dose: 3, number,
                    rating, level.difficulty);
                bool isLaid = better.GetLevelFeatures().Contains(kind);
                if (isLaid) Versions.Write(number, better);
                return isLaid;
            });
            Console.WriteLine($"{number} {level.levelName}: {(kind == default ? "NO FAIR PLACE" : kind)}");
        }
    }

    private static LevelModel Read(int number)
    {
        var level = PoolLevel.Read(number);
        if (level.lives == 3) level.lives = 0;          // its file says nothing about them
        return level;
    }

    /// <summary>Soap is the bee's bed.</summary>
    private static LevelModel Without(LevelFeatures what, int number)
    {
        var level = Read(number);
        if (what == LevelFeatures.Bee) (level.bees, level.soapPattern) = (null, null);
        else if (what == LevelFeatures.Hedge) level.hedgePattern = null;
        else level.frostPattern = null;
        return level;
    }
}
