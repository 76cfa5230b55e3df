namespace Zimoweave;

/// <summary>Puts levels and chapters in agreement, wherever they came from.</summary>
public sealed partial class MyPlayer
{
    /// <summary>
    /// Makes <paramref name="maxLevel"/> the next level to play, and the chapters what they are at that point.
    /// A full mission counts as solved, unless the player is still to see it come alive.
    /// </summary>
    public void SetLevelAndChapter(int maxLevel, bool showUpgradeAnimation)
    {
        (Levels.currentLevel, Levels.currentLevelTries) = (Math.Max(0, maxLevel - 1), 0);
        var record = Chapters;
        record.currentChapter = null;
        record.chapters = record.RebuildChaptersList(null);

        var (number, mission, score) = Locate(Levels.currentLevel - ConfigVariables.OnboardingMissionsUnlock);
        for (int i = ConfigVariables.OnboardingNewChapters ? 0 : 1; i <= number; i++)
            if (!record.chapters.Exists(c => c.number == i)) record.AddChapter(i);
        foreach (var chapter in record.chapters)
        {
            chapter.completed = chapter.number < number;
            foreach (var state in chapter.missions)
            {
                if ((chapter.number, state.number).CompareTo((number, mission)) >= 0) continue;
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
        (current.score, current.unlocked) = (Math.Max(0, score), true);
        current.solved = showUpgradeAnimation ? score > current.maxScore : score >= current.maxScore;
        record.CheckUnlockMissions();
        Log.Info($"Set to Chapter {number}, Mission {mission}, Score {score}");
        Levels.Save();
        record.Save();
        record.SaveOnline();
    }

    /// <summary>The chapter and mission in which so many points lie, and the points left for it.</summary>
    private (int Chapter, int Mission, int Score) Locate(int points)
    {
        var last = (0, 0, 0);
        foreach (var (number, model) in ChapterModelCache)
            foreach (var mission in model.missions)
            {
                if (mission.scoreRequired >= points) return (number, mission.number, points);
                points -= mission.scoreRequired;
                last = (number, mission.number, mission.scoreRequired);
            }
        return last;                    // more than there are: all is done
    }

    /// <summary>The chapter in play is none of those that there are: all begin anew at the current level.</summary>
    public void RestartChapters()
    {
        Log.Warn($"RESTARTING SCENE: chapter {Chapters.currentChapter?.number} has no content that fits");
        SetLevelAndChapter(Levels.currentLevel + 1, showUpgradeAnimation: false);
        Chapters.ResolveChapterProgress();              // the level may be the last of its chapter
    }

    /// <summary>
    /// Once for each change of content: solved missions keep their old sizes, so those may differ for ever.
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
    /// The missions were given other sizes: points that are too many move on, and what a solved one is short of is
    /// collected in the one in play.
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
        Chapters.MovePointsOn();
        Chapters.Save();
    }
}
