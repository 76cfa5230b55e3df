namespace Zimoweave;

/// <summary>The counters of an attempt that belong to each kind of boss.</summary>
internal static class BossStats
{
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
