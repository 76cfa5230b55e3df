namespace Zimoweave;

/// <summary>Updates the statistics of an attempt, which has its own counters for each kind of boss.</summary>
internal static class BossStats
{
    /// <summary>Records the boss of a level, or of one of its layers, with all its lives.</summary>
    public static void RecordBoss(LevelStats stats, LevelModel level)
    {
        int lives = level.GetBossMaxLives();
        switch (level.bosses?.FirstOrDefault()?.bossType)
        {
            case BossType.HedgeBoss:
                stats.hedgeBoss++;
                stats.hedgeBossHealthRemaining = lives;
                break;
            case BossType.SpiderBoss:
                stats.spiderBoss++;
                stats.spiderBossHealthRemaining = lives;
                break;
            case BossType.IceBoss:
                stats.iceBoss++;
                stats.iceBossHealthRemaining = lives;
                break;
        }
    }

    public static void AbilityUsed(LevelStats stats, BossType boss)
    {
        switch (boss)
        {
            case BossType.HedgeBoss: stats.hedgeBossAbilitiesUsed++; break;
            case BossType.SpiderBoss: stats.spiderBossAbilitiesUsed++; break;
            case BossType.IceBoss: stats.iceBossAbilitiesUsed++; break;
        }
    }

    public static void LifeLost(LevelStats stats, BossType boss)
    {
        switch (boss)
        {
            case BossType.HedgeBoss: stats.hedgeBossHealthRemaining--; break;
            case BossType.SpiderBoss: stats.spiderBossHealthRemaining--; break;
            case BossType.IceBoss: stats.iceBossHealthRemaining--; break;
        }
    }
}
