namespace Zimoweave;

/// <summary>Repairs the player's progress when level and chapters don't match.</summary>
public sealed partial class MyPlayer
{
    /// <summary>
    /// Makes <paramref name="maxLevel"/> the next level to play, and sets the chapters to match it. A full mission
    /// counts as solved; with <paramref name="showUpgradeAnimation"/>, the player still has to solve it on the map.
    /// </summary>
    public void SetLevelAndChapter(int maxLevel, bool showUpgradeAnimation)
    {
        Levels.currentLevel = Math.Max(0, maxLevel - 1);
        Levels.currentLevelTries = 0;
        var record = Chapters;
        record.currentChapter = null;
        record.chapters = record.RebuildChaptersList(null);

        var (number, mission, score) = LocateProgress(Levels.currentLevel - ConfigVariables.OnboardingMissionsUnlock);
        for (int i = ConfigVariables.OnboardingNewChapters ? 0 : 1; i <= number; i++)
            if (!record.chapters.Exists(c => c.number == i)) record.AddChapter(i);
        foreach (var chapter in record.chapters)
        {
            chapter.completed = chapter.number < number;
            foreach (var state in chapter.missions)
            {
                bool isBefore = chapter.number < number || chapter.number == number && state.number < mission;
                if (!isBefore) continue;
                state.Complete();
                state.unlocked = true;
            }
        }
        record.currentChapter = record.chapters.Find(c => c.number == number);
        if (record.currentChapter?.missions.ElementAtOrDefault(mission) is not { } current)
        {
            Log.Error($"Failed to set currentChapter to chapter {number}");
            return;
        }
        current.score = Math.Max(0, score);
        current.unlocked = true;
        current.solved = showUpgradeAnimation ? score > current.maxScore : score >= current.maxScore;
        record.CheckUnlockMissions();
        Log.Info($"Set to Chapter {number}, Mission {mission}, Score {score}");
        Levels.Save();
        record.Save();
        record.SaveOnline();
    }

    /// <summary>
    /// Finds the chapter and mission that this many points reach, and the points that are left for that mission.
    /// </summary>
    private (int Chapter, int Mission, int Score) LocateProgress(int points)
    {
        var last = (0, 0, 0);
        foreach (var (number, model) in ChapterModelCache)
            foreach (var mission in model.missions)
            {
                if (mission.scoreRequired >= points) return (number, mission.number, points);
                points -= mission.scoreRequired;
                last = (number, mission.number, mission.scoreRequired);
            }
        return last;                    // more points than the campaign has: all is done
    }

    /// <summary>
    /// Resets the chapters to match the current level, because the saved chapter doesn't exist in the content any more.
    /// </summary>
    public void RestartChapters()
    {
        Log.Warn($"RESTARTING SCENE: chapter {Chapters.currentChapter?.number} has no content that fits");
        SetLevelAndChapter(Levels.currentLevel + 1, showUpgradeAnimation: false);
        Chapters.ResolveChapterProgress();              // opens the next chapter if this one is complete
    }

    /// <summary>
    /// Adjusts the missions once after each change of the content. It must not happen again and again: solved missions
    /// keep their old sizes, so they may never match the content.
    /// </summary>
    public void FitMissionsToContent()
    {
        if (Chapters.currentChapter is not { } chapter
            || !ChapterModelCache.TryGetValue(chapter.number, out var model)) return;
        string content = $"{chapter.number}: {string.Join(' ', model.missions.Select(m => m.scoreRequired))}";
        if (Chapters.fittedContent == content) return;
        RecalculateMissionsProgress();
        Chapters.fittedContent = content;
        Chapters.Save();
    }

    /// <summary>
    /// Gives the missions the sizes of new content. Surplus points move on to the next missions. A solved mission keeps
    /// its smaller size, and the current mission becomes larger by the difference.
    /// </summary>
    public void RecalculateMissionsProgress()
    {
        if (Chapters.currentChapter is not { } chapter
            || !ChapterModelCache.TryGetValue(chapter.number, out var model)) return;
        int missing = 0;
        foreach (var (state, authored) in chapter.missions.Zip(model.missions))
            if (state.solved && state.maxScore < authored.scoreRequired)
                missing += authored.scoreRequired - state.maxScore;
            else state.maxScore = authored.scoreRequired;
        if (missing > 0) Chapters.GetCurrentMission()!.maxScore += missing;
        Chapters.CarryPointsOver();
        Chapters.Save();
    }
}
