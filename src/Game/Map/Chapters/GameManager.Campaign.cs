namespace Zimoweave;

/// <summary>Where the player stands in the campaign.</summary>
public sealed partial class GameManager
{
    /// <summary>The raffle runs: its levels take the place of the campaign's.</summary>
    public bool IsLotteryActive => ChampionsLotteryController.Instance.IsInProgress;

    /// <summary>The number of the last level that there is.</summary>
    public int maxLevel => LevelsBefore(int.MaxValue);

    /// <summary>So many levels are won when a chapter opens.</summary>
    public int LevelsBefore(int chapter) => ConfigVariables.OnboardingMissionsUnlock
        + playerInfo.ChapterModelCache.Values.Where(c => c.number < chapter).Sum(c => c.Levels);

    public bool FinalChapterReached => playerInfo.Chapters.Chapters.Count == playerInfo.ChapterModelCache.Count;

    /// <summary>All levels are played, and no mission waits to be solved.</summary>
    public bool LastLevelReached => currentLevel >= maxLevel && !SolveMissionMode
        || FinalChapterReached && playerInfo.Chapters.GetCurrentChapter() is { completed: true };

    /// <summary>The current mission is full, and waits for the player to solve it on the map.</summary>
    public bool SolveMissionMode =>
        playerInfo.Chapters.GetCurrentMission() is { CanBeSolved: true, IsCompleted: false };
}
