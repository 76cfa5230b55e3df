namespace Zimoweave;

public sealed partial class ChaptersSave
{
    /// <summary>Gives the mission one point, because the player has won a level for the first time.</summary>
    public void PassedLevel(int mission)
    {
        if (currentChapter?.missions.ElementAtOrDefault(mission) is not { } state) return;
        state.PassedLevel();
        CarryPointsOver();
        CheckUnlockMissions();
        Save();
        SaveOnline();
    }

    /// <summary>
    /// Moves the surplus points of a full mission on to the next missions. The player may win more levels before
    /// solving a full mission on the map; those levels count for the following missions, and even for the next chapter.
    /// So a chapter has one point for each level won since it began.
    /// </summary>
    public void CarryPointsOver()
    {
        if (currentChapter is not { } chapter) return;
        int points = chapter.Score;
        // the player's level tells the points only if it belongs to this chapter, or to one beside it
        if (IsNearLevel(chapter)) points = Math.Max(points, CountLevelsSince(chapter));
        foreach (var mission in chapter.missions)
        {
            mission.score = Math.Min(mission.score, mission.maxScore);
            points -= mission.score;
        }
        foreach (var mission in chapter.missions)
        {
            int added = Math.Clamp(points, 0, mission.maxScore - mission.score);
            mission.score += added;
            points -= added;
        }
    }

    /// <summary>Opens missions, closes a finished chapter and moves on to the next.</summary>
    public void ResolveChapterProgress()
    {
        if (currentChapter == null) UpdateAndInitCurrentChapter();
        CarryPointsOver();
        CheckUnlockMissions();
        CheckSolvedMissions();
        CheckCompleteChapters();
    }

    /// <summary>
    /// Opens the missions whose condition is met. Restarts the chapters if the content has no such chapter any more.
    /// </summary>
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

    /// <summary>
    /// Puts the current chapter into the list, in place of the entry with the same number, so that the list knows the
    /// missions that were solved in it.
    /// </summary>
    public void CheckSolvedMissions()
    {
        if (currentChapter == null) return;
        int index = Chapters.FindIndex(c => c.number == currentChapter.number);
        if (index >= 0) Chapters[index] = currentChapter;
    }

    /// <summary>Moves on to the next chapter if all missions of the current one are solved.</summary>
    public void CheckCompleteChapters()
    {
        if (currentChapter is not { } chapter) return;
        chapter.completed = chapter.missions.TrueForAll(m => m.solved);
        if (!chapter.completed) return;
        AttributionManager.LogChapterPassed(chapter.number);
        CompleteCurrentChapter();
        UpdateCurrentChapter();
        CarryPointsOver();
    }

    public void CompleteCurrentChapter()
    {
        if (currentChapter is not { } current) return;
        if (Chapters.ElementAtOrDefault(current.number - FirstChapter) is not { } chapter) return;
        chapter.completed = true;
        foreach (var mission in chapter.missions) mission.solved = true;
        Save();
    }

    /// <summary>Makes the first unfinished chapter the current one. If there is none, opens the next chapter.</summary>
    public void UpdateCurrentChapter()
    {
        if (Chapters.Find(c => !c.completed) is { } unfinished) currentChapter = unfinished;
        else if (Chapters.Count > 0) AddChapter(Chapters[^1].number + 1);
    }

    public void UpdateAndInitCurrentChapter()
    {
        if (currentChapter != null && Chapters.Count > 0) UpdateCurrentChapter();
        else AddChapter(FirstChapter);
    }

    /// <summary>
    /// Opens a chapter. If the content ends here, or while the champions lottery runs, the last chapter stays the
    /// current one.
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
            currentChapter = new ChapterState(model);
            Chapters.Add(currentChapter);
            Save();
            SaveOnline();
        }
        if (number == 2) Player.FunnelsSave.AddMapFunnel(FunnelOnboardingStep.chapter2_unlocked);
    }

    /// <summary>
    /// Follows the remote switch for the new first levels. When it is turned on, the chapters start again from the
    /// beginning; when it is turned off, they stay as they are.
    /// </summary>
    public void CheckChapterOnboardingNewLevels()
    {
        if (ConfigVariables.ForceOriginalOnboardingLevels) return;
        var levels = Player.Levels;
        if (!levels.onboardingNewLevels && ConfigVariables.OnboardingNewLevels)
        {
            levels.onboardingNewLevels = true;
            levels.Save();
            Chapters = [];
            currentChapter = null;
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
