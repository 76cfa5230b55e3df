namespace Zimoweave;

public sealed partial class MyPlayer
{
    private SortedDictionary<int, ChapterModel>? chapterModels;

    public ChaptersSave Chapters => SaveSystem.GetData<ChaptersSave>();
    public ChapterComicSave ComicSave => SaveSystem.GetData<ChapterComicSave>();
    public FunnelsSave FunnelsSave => SaveSystem.GetData<FunnelsSave>();

    /// <summary>All chapters of the campaign by number, in ascending order.</summary>
    public IReadOnlyDictionary<int, ChapterModel> ChapterModelCache
    {
        get
        {
            if (chapterModels == null) CreateChapterModelCache();
            return chapterModels!;
        }
    }

    /// <summary>Loads the chapters for this player. A/B tests and old save files may replace some of them.</summary>
    public void CreateChapterModelCache()
    {
        var models = ChapterAssets.Load("Chapters/Configs");
        if (ConfigVariables.OnboardingNewChapters)  // new chapters replace the first one
            models = [.. ChapterAssets.Load("Chapters/NewOnboardingChapterData2025"), .. models.Skip(1)];
        chapterModels = new(models.ToDictionary(m => m.number));
        if (OnboardingNewLevels) ReplaceModels(ChapterAssets.Load("Chapters/OnboardingNewLevelsConfigs"));
        KeepLegacyChapter1();
        if (EloSystemController.Instance.UsesEloChapterModels) ReplaceModels(ChapterAssets.Load("Chapters/EloConfigs"));
    }

    private void ReplaceModels(IEnumerable<ChapterModel> models)
    {
        foreach (var model in models)
            if (chapterModels!.ContainsKey(model.number)) chapterModels[model.number] = model;
    }

    /// <summary>Keeps the old missions of chapter 1 for a player who began the chapter with them.</summary>
    private void KeepLegacyChapter1()
    {
        UsesLegacyChapter1 = false;
        if (ConfigVariables.OnboardingNewChapters
            || Chapters.currentChapter is not { number: 1, completed: false } chapter) return;
        if (ChapterAssets.Read<ChapterModel>("Chapters/LegacyConfigs/Chapter1Legacy") is not { } legacy) return;
        var sizes = chapter.missions.Select(m => m.maxScore);
        if (!sizes.SequenceEqual(legacy.missions.Select(m => m.scoreRequired))) return;
        ReplaceModels([legacy]);
        UsesLegacyChapter1 = true;
    }

    /// <summary>
    /// Records a won level. The first win gives the mission a point, except in the very first levels, before missions
    /// unlock.
    /// </summary>
    public void AddOrUpdateLevelInfo(int level, int mission)
    {
        bool wasPlayed = Levels.isLevelPlayed(level);
        Levels.AddPassedLevel(level);
        Levels.Save();
        if (wasPlayed || level <= ConfigVariables.OnboardingMissionsUnlock) return;
        Chapters.PassedLevel(mission);
        Chapters.Save();
    }
}
