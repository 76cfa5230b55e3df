using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The player's way through the campaign: one state for each chapter reached, and the one in play.</summary>
public sealed partial class ChaptersSave : SaveData<ChaptersSave>
{
    public List<ChapterState>? chapters;
    public ChapterState? currentChapter;
    /// <summary>The chapter and the sizes of its missions to which the progress was fitted last.</summary>
    public string? fittedContent;

    [JsonIgnore]
    public List<ChapterState> Chapters
    {
        get => chapters ??= [];
        set { chapters = value; Save(); }
    }

    private static int First => ConfigVariables.OnboardingNewChapters ? 0 : 1;
    private static IReadOnlyDictionary<int, ChapterModel> Models => Player.ChapterModelCache;

    public ChapterState? GetCurrentChapter()
    {
        if (Chapters.Count == 0) AddChapter(First);
        return currentChapter;
    }

    public ChapterState? GetChapter(int number)
    {
        if (Chapters.Count == 0) AddChapter(First);
        return Chapters.Find(c => c.number == number);
    }

    public int GetCurrentChapterNumber() => Chapters.Count == 0 ? 0 : currentChapter?.number ?? 0;

    /// <summary>The first mission that is open and not solved; when all are, the last one.</summary>
    public int GetCurrentMissionNumber() => Chapters.Count == 0 ? 0 : Mission?.number ?? 0;

    public MissionState? GetCurrentMission() => currentChapter?.missions.ElementAtOrDefault(GetCurrentMissionNumber());

    /// <summary>One more level, and the mission is ready to be solved.</summary>
    public bool IsFinalLevelInMission() => Mission is { } mission && mission.score + 1 == mission.maxScore;

    public int GetAmountOfLevelsLeftInChapter() => currentChapter is { } chapter ? chapter.Size - chapter.Score : 0;

    /// <summary>The mission that got the last point; none if it belongs to a chapter that is still to open.</summary>
    public MissionState? LastGrown => currentChapter is { } chapter && LevelsSince(chapter) <= chapter.Size
        ? chapter.missions.FindLast(m => m.score > 0) : null;

    private static int LevelsSince(ChapterState chapter) =>
        Player.Levels.currentLevel - Game.LevelsBefore(chapter.number);

    private MissionState? Mission => currentChapter?.GetCurrentMissionState() ?? currentChapter?.GetLastMissionState();

    /// <summary>The chapter in which the player's current level lies.</summary>
    public int CalculateChapterNumber() => ChapterOf(Player.Levels.currentLevel);

    private bool IsNear(ChapterState chapter) => Math.Abs(CalculateChapterNumber() - chapter.number) < 2;

    public static int ChapterOf(int level)
    {
        int last = ConfigVariables.OnboardingMissionsUnlock;
        foreach (var (number, model) in Models)
            if (level < (last += model.Levels)) return number;
        return Models.Count == 0 ? 0 : Models.Keys.Max();
    }

    /// <summary>
    /// The store writes the current chapter a second time: after reading, it takes its place in the list again.
    /// </summary>
    [OnDeserialized]
    private void OnRead(StreamingContext _) => CheckSolvedMissions();
}
