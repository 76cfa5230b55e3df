using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The numbers of the timed levels.</summary>
public sealed class TimedModelList
{
    public List<int> TimedLevels = [];

    public static List<int> Load()
    {
        string json = TextAsset.Load("Levels/TimedLevelModelList")?.Text ?? "{}";
        return JsonConvert.DeserializeObject<TimedModelList>(json)!.TimedLevels;
    }
}

/// <summary>What the file of a timed level says beside its board: the seconds, and what they are played for.</summary>
public sealed class TimedLevelModelPartialData
{
    public int TimedLevelTime;
    public List<Reward>? TimedLevelRewardsData;

    public static TimedLevelModelPartialData Setup(TextAsset json)
    {
        var data = JsonConvert.DeserializeObject<TimedLevelModelPartialData>(json.Text)!;
        if (data.TimedLevelRewardsData is not { Count: > 0 })
            data.TimedLevelRewardsData = SaveSystem.GetData<TimedLevelsSave>().GetDefaultRewards();
        return data;
    }
}

/// <summary>When timed levels come, as the server says.</summary>
public sealed record TimedLevelData(int TimedLevelUnlock, int TimedLevelTreshold, bool TimedLevelKillswitch)
{
    public void TakeOver()
    {
        ConfigVariables.TimedLevelUnlock = TimedLevelUnlock;
        ConfigVariables.TimedLevelTreshold = TimedLevelTreshold;
        ConfigVariables.TimedLevelKillswitch = TimedLevelKillswitch;
    }
}
