using Newtonsoft.Json;

namespace Zimoweave;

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
