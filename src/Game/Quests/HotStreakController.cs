namespace Zimoweave;

/// <summary>Levels won in a row pay more and more.</summary>
public sealed class HotStreakController : PersistentSingleton<HotStreakController>
{
    /// <summary>The streak is unlocked and runs.</summary>
    [NotBuiltYet("the hot streak")] public bool active => false;
    /// <summary>The player has been told what a streak is.</summary>
    [NotBuiltYet("the hot streak")] public bool StreakEncountered => true;
    [NotBuiltYet("the hot streak")] public int GetCurrentCoinBonusWithoutAdMultiplier() => 0;
}
