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
        var save = Chapters;
        save.currentChapter = null;
        save.chapters = save.RebuildChaptersList(null);

        int points = Levels.currentLevel - ConfigVariables.OnboardingMissionsUnlock;
        var (chapterNumber, missionNumber, score) = LocateProgress(points);
        for (int number = ChaptersSave.FirstChapter; number <= chapterNumber; number++)
            if (!save.chapters.Exists(c => c.number == number)) save.AddChapter(number);
        CompleteMissionsBefore(save.chapters, chapterNumber, missionNumber);

        save.currentChapter = save.chapters.Find(c => c.number == chapterNumber);
        if (save.currentChapter?.missions.ElementAtOrDefault(missionNumber) is not { } mission)
        {
            Log.Error($"Failed to set currentChapter to chapter {chapterNumber}");
            return;
        }
        mission.score = Math.Max(0, score);
        mission.unlocked = true;
        mission.solved = showUpgradeAnimation ? score > mission.maxScore : score >= mission.maxScore;
        save.CheckUnlockMissions();
        Log.Info($"Set to Chapter {chapterNumber}, Mission {missionNumber}, Score {score}");
        Levels.Save();
        save.Save();
        save.SaveOnline();
    }

    private static void CompleteMissionsBefore(List<ChapterState> chapters, int chapterNumber, int missionNumber)
    {
        foreach (var chapter in chapters)
        {
            chapter.completed = chapter.number < chapterNumber;
            foreach (var mission in chapter.missions)
            {
                bool isBefore = chapter.completed || chapter.number == chapterNumber && mission.number < missionNumber;
                if (!isBefore) continue;
                mission.Complete();
                mission.unlocked = true;
            }
        }
    }

    /// <summary>
    /// Finds the chapter and mission that this many points reach, and the points that are left for that mission.
    /// </summary>
    private (int Chapter, int Mission, int Score) LocateProgress(int points)
    {
        var end = (0, 0, 0);
        foreach (var (number, model) in ChapterModelCache)
            foreach (var mission in model.missions)
            {
                if (mission.scoreRequired >= points) return (number, mission.number, points);
                points -= mission.scoreRequired;
                end = (number, mission.number, mission.scoreRequired);
            }
        return end;  // more points than the campaign has: all is done
    }

    /// <summary>
    /// Resets the chapters to match the current level, because the saved chapter doesn't exist in the content any more.
    /// </summary>
    public void RestartChapters()
    {
        Log.Warn($"RESTARTING SCENE: chapter {Chapters.currentChapter?.number} has no content that fits");
        SetLevelAndChapter(Levels.currentLevel + 1, showUpgradeAnimation: false);
        Chapters.ResolveChapterProgress();  // opens the next chapter if this one is complete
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
        {
            bool keepsSize = state.solved && state.maxScore < authored.scoreRequired;
            if (keepsSize) missing += authored.scoreRequired - state.maxScore;
            else state.maxScore = authored.scoreRequired;
        }
        if (missing > 0) Chapters.GetCurrentMission()!.maxScore += missing;
        Chapters.CarryPointsOver();
        Chapters.Save();
    }
}
