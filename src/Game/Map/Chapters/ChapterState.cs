using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>How far the player is in one chapter.</summary>
public sealed class ChapterState : IComparable
{
    public int number;
    public string name = "";
    public bool completed;
    public List<MissionState> missions = [];

    public ChapterState() { }

    public ChapterState(ChapterModel model)
    {
        number = model.number;
        name = model.chapterName;
        missions = [.. model.missions.Select(m => new MissionState(m))];
    }

    /// <summary>
    /// True if there are missions and each has the number of its index. A damaged copy from outside may fail this
    /// check.
    /// </summary>
    [JsonIgnore] public bool IsIntact =>
        missions is { Count: > 0 } && missions.Index().All(entry => entry.Item?.number == entry.Index);

    [JsonIgnore] public int Size => missions.Sum(m => m.maxScore);
    [JsonIgnore] public int Score => missions.Sum(m => m.score);

    /// <summary>The first mission that is open and not solved.</summary>
    public MissionState? GetCurrentMissionState() => missions.Find(m => m is { unlocked: true, solved: false });
    public MissionState? GetLastMissionState() => missions.LastOrDefault();
    public int GetMissionScore(int mission) => missions[mission].score;
    public bool CanAnyMissionBeCompleted() => missions.Exists(m => m.CanBeSolved && !m.solved);

    /// <summary>Marks the chapter and all its missions as done, as if the player had played them.</summary>
    public void Complete()
    {
        completed = true;
        foreach (var mission in missions) mission.Complete();
    }

    public int CompareTo(object? other) => other is ChapterState chapter ? number.CompareTo(chapter.number) : 1;
    public void LogSelf() => Log.Warn($"Chapter{number} => {JsonConvert.SerializeObject(this)}");
}

/// <summary>How far the player is in one mission.</summary>
public sealed class MissionState : IComparable
{
    public int number;
    public string name = "";
    public int score;
    public int maxScore;
    /// <summary>True when the player has completed the mission's place on the map.</summary>
    public bool solved;
    public bool unlocked;

    public MissionState() { }

    public MissionState(MissionModel model)
    {
        number = model.number;
        name = model.name;
        maxScore = model.scoreRequired;
        unlocked = model.missionsRequired.Count == 0;
    }

    /// <summary>True if the mission is open and all its levels are won. This stays true after it was solved.</summary>
    [JsonIgnore] public bool CanBeSolved => unlocked && score >= maxScore;
    [JsonIgnore] public bool IsCompleted => score >= maxScore && solved;

    public void PassedLevel() => score++;
    public void RemoveLevel() => score--;

    public void Complete()
    {
        score = maxScore;
        solved = true;
    }

    public int CompareTo(object? other) => other is MissionState mission ? number.CompareTo(mission.number) : 1;
    public void LogSelf() => Log.Warn($"Mission{number} => {JsonConvert.SerializeObject(this)}");
}
