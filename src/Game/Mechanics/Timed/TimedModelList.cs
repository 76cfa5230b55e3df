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
