using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The list of the timed levels, by their numbers.</summary>
public sealed class TimedModelList
{
    public List<int> TimedLevels = [];

    public static List<int> Load()
    {
        string json = TextAsset.Load("Levels/TimedLevelModelList")?.Text ?? "{}";
        return JsonConvert.DeserializeObject<TimedModelList>(json)!.TimedLevels;
    }
}

/// <summary>
/// The part of a timed level's file that isn't about the board: the time in seconds, and the rewards.
/// </summary>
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

/// <summary>
/// The server's settings for timed levels: the level that unlocks them, how many levels lie between two of them, and
/// whether they are turned off.
/// </summary>
public sealed record TimedLevelData(int TimedLevelUnlock, int TimedLevelTreshold, bool TimedLevelKillswitch)
{
    public void Apply()
    {
        ConfigVariables.TimedLevelUnlock = TimedLevelUnlock;
        ConfigVariables.TimedLevelTreshold = TimedLevelTreshold;
        ConfigVariables.TimedLevelKillswitch = TimedLevelKillswitch;
    }
}
