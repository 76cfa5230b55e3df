using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The player's progress in the campaign: the state of each chapter reached, and the current chapter.
/// </summary>
public sealed partial class ChaptersSave : SaveData<ChaptersSave>
{
    public List<ChapterState>? chapters;
    public ChapterState? currentChapter;
    /// <summary>The chapter number and mission sizes of the content to which the progress was last adjusted.</summary>
    public string? fittedContent;

    [JsonIgnore]
    public List<ChapterState> Chapters
    {
        get => chapters ??= [];
        set { chapters = value; Save(); }
    }

    internal static int FirstChapter => ConfigVariables.OnboardingNewChapters ? 0 : 1;
    private static IReadOnlyDictionary<int, ChapterModel> Models => Player.ChapterModelCache;

    /// <summary>Returns the current chapter. If the player has none yet, opens the first one.</summary>
    public ChapterState? GetCurrentChapter()
    {
        if (Chapters.Count == 0) AddChapter(FirstChapter);
        return currentChapter;
    }

    public ChapterState? GetChapter(int number)
    {
        if (Chapters.Count == 0) AddChapter(FirstChapter);
        return Chapters.Find(c => c.number == number);
    }

    /// <summary>Returns the number of the current chapter. 0 if there is none, but also for the introduction.</summary>
    public int GetCurrentChapterNumber() => Chapters.Count == 0 ? 0 : currentChapter?.number ?? 0;

    /// <summary>
    /// Returns the number of the first mission that is open and not solved; if there is none, that of the last mission.
    /// </summary>
    public int GetCurrentMissionNumber() => Chapters.Count == 0 ? 0 : CurrentOrLastMission?.number ?? 0;

    public MissionState? GetCurrentMission() => currentChapter?.missions.ElementAtOrDefault(GetCurrentMissionNumber());

    /// <summary>True if one more level fills the current mission, so that it can be solved.</summary>
    public bool IsFinalLevelInMission() => CurrentOrLastMission is { } mission && mission.score + 1 == mission.maxScore;

    public int GetAmountOfLevelsLeftInChapter() => currentChapter is { } chapter ? chapter.Size - chapter.Score : 0;

    /// <summary>
    /// The mission that got the last point; null if that point belongs to a chapter that isn't open yet.
    /// </summary>
    public MissionState? LastScoredMission => currentChapter is { } chapter && CountLevelsSince(chapter) <= chapter.Size
        ? chapter.missions.FindLast(m => m.score > 0) : null;

    private static int CountLevelsSince(ChapterState chapter) =>
        Player.Levels.currentLevel - Game.LevelsBefore(chapter.number);

    private MissionState? CurrentOrLastMission =>
        currentChapter?.GetCurrentMissionState() ?? currentChapter?.GetLastMissionState();

    /// <summary>Returns the number of the chapter in which the player's current level lies.</summary>
    public int CalculateChapterNumber() => ChapterOf(Player.Levels.currentLevel);

    private bool IsNearLevel(ChapterState chapter) => Math.Abs(CalculateChapterNumber() - chapter.number) < 2;

    /// <summary>Returns the number of the chapter in which a level lies.</summary>
    public static int ChapterOf(int level)
    {
        int end = ConfigVariables.OnboardingMissionsUnlock;
        foreach (var (number, model) in Models)
        {
            end += model.LevelCount;
            if (level < end) return number;
        }
        return Models.Count == 0 ? 0 : Models.Keys.Max();
    }

    /// <summary>
    /// Makes the current chapter and its entry in the list one object again: the save file contains it twice.
    /// </summary>
    [OnDeserialized]
    private void OnRead(StreamingContext _) => CheckSolvedMissions();
}
