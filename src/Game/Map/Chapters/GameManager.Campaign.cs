namespace Zimoweave;

/// <summary>Where the player stands in the campaign.</summary>
public sealed partial class GameManager
{
    /// <summary>True while the raffle (the champions lottery) runs: its levels replace those of the campaign.</summary>
    public bool IsLotteryActive => ChampionsLotteryController.Instance.IsInProgress;

    /// <summary>The number of levels in the whole campaign.</summary>
    public int maxLevel => LevelsBefore(int.MaxValue);

    /// <summary>Returns how many levels have been won when a chapter opens.</summary>
    public int LevelsBefore(int chapter) => ConfigVariables.OnboardingMissionsUnlock
        + Player.ChapterModelCache.Values.Where(c => c.number < chapter).Sum(c => c.LevelCount);

    public bool FinalChapterReached => Player.Chapters.Chapters.Count == Player.ChapterModelCache.Count;

    /// <summary>True if all levels are won, and no mission is left to solve.</summary>
    public bool LastLevelReached => currentLevel >= maxLevel && !SolveMissionMode
        || FinalChapterReached && Player.Chapters.GetCurrentChapter() is { completed: true };

    /// <summary>
    /// True if the current mission has all its points, and the player still has to solve it on the map.
    /// </summary>
    public bool SolveMissionMode =>
        Player.Chapters.GetCurrentMission() is { CanBeSolved: true, IsCompleted: false };
}
