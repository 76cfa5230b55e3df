namespace Zimoweave;

public sealed partial class ChaptersSave
{
    /// <summary>A level was passed for the first time: a point for the mission.</summary>
    public void PassedLevel(int mission)
    {
        if (currentChapter?.missions.ElementAtOrDefault(mission) is not { } state) return;
        state.PassedLevel();
        MovePointsOn();
        CheckUnlockMissions();
        Save();
        SaveOnline();
    }

    /// <summary>
    /// Levels may be won while a full mission waits to be solved: their points belong to the next ones, also to those
    /// of a chapter that opens only later. So a chapter has a point for each level since it began.
    /// </summary>
    public void MovePointsOn()
    {
        if (currentChapter is not { } chapter) return;
        int points = chapter.Score;
        if (IsNear(chapter)) points = Math.Max(points, LevelsSince(chapter));
        foreach (var mission in chapter.missions) points -= mission.score = Math.Min(mission.score, mission.maxScore);
        foreach (var mission in chapter.missions)
        {
            int room = Math.Clamp(points, 0, mission.maxScore - mission.score);
            (mission.score, points) = (mission.score + room, points - room);
        }
    }

    /// <summary>Opens missions, closes a finished chapter and moves on to the next.</summary>
    public void ResolveChapterProgress()
    {
        if (currentChapter == null) UpdateAndInitCurrentChapter();
        MovePointsOn();
        CheckUnlockMissions();
        CheckSolvedMissions();
        CheckCompleteChapters();
    }

    public void CheckUnlockMissions()
    {
        if (currentChapter is not { } chapter) return;
        if (!Models.TryGetValue(chapter.number, out var model))
        {
            Player.RestartChapters();
            return;
        }
        foreach (var mission in chapter.missions.Where(m => !m.unlocked))
            if (model.missions.ElementAtOrDefault(mission.number) is { } authored)
                mission.unlocked = authored.missionsRequired.Exists(IsSolved);

        bool IsSolved(int required) => chapter.missions.ElementAtOrDefault(required) is { solved: true };
    }

    /// <summary>The current chapter itself stands in the list, with all that was solved in it.</summary>
    public void CheckSolvedMissions()
    {
        int at = currentChapter == null ? -1 : Chapters.FindIndex(c => c.number == currentChapter.number);
        if (at >= 0) Chapters[at] = currentChapter!;
    }

    public void CheckCompleteChapters()
    {
        if (currentChapter is not { } chapter) return;
        chapter.completed = chapter.missions.TrueForAll(m => m.solved);
        if (!chapter.completed) return;
        AttributionManager.LogChapterPassed(chapter.number);
        CompleteCurrentChapter();
        UpdateCurrentChapter();
        MovePointsOn();
    }

    public void CompleteCurrentChapter()
    {
        if (currentChapter is not { } current) return;
        if (Chapters.ElementAtOrDefault(current.number - First) is not { } chapter) return;
        chapter.completed = true;
        foreach (var mission in chapter.missions) mission.solved = true;
        Save();
    }

    public void UpdateCurrentChapter()
    {
        if (Chapters.Find(c => !c.completed) is { } open) currentChapter = open;
        else if (Chapters.Count > 0) AddChapter(Chapters[^1].number + 1);
    }

    public void UpdateAndInitCurrentChapter()
    {
        if (currentChapter != null && Chapters.Count > 0) UpdateCurrentChapter();
        else AddChapter(First);
    }

    /// <summary>
    /// Opens a chapter, unless the content ends here or the champions lottery runs: then the last one stays.
    /// </summary>
    public void AddChapter(int number)
    {
        if (!Player.ChampionsLotteryPlayerData.Ended)
        {
            currentChapter = Chapters.LastOrDefault() ?? currentChapter;
            return;
        }
        if (Game.FinalChapterReached) currentChapter = Chapters.LastOrDefault();
        else if (Models.Values.FirstOrDefault(m => m.number >= number) is { } model)
        {
            Chapters.Add(currentChapter = new ChapterState(model));
            Save();
            SaveOnline();
        }
        if (number == 2) Player.FunnelsSave.AddMapFunnel(FunnelOnboardingStep.chapter2_unlocked);
    }

    /// <summary>The remote switch of the new first levels was turned: the chapters start anew with them.</summary>
    public void CheckChapterOnboardingNewLevels()
    {
        if (ConfigVariables.ForceOriginalOnboardingLevels) return;
        var levels = Player.Levels;
        if (!levels.onboardingNewLevels && ConfigVariables.OnboardingNewLevels)
        {
            levels.onboardingNewLevels = true;
            levels.Save();
            (Chapters, currentChapter) = ([], null);
            UpdateAndInitCurrentChapter();
            Save();
        }
        else if (levels.onboardingNewLevels && !ConfigVariables.OnboardingNewLevels
            && !ConfigVariables.OnboardingNewLevelsPersistent)
        {
            levels.onboardingNewLevels = false;
            levels.Save();
            Save();
        }
    }
}
