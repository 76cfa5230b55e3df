using Newtonsoft.Json;

namespace Zimoweave;

public struct SerializedKeyValuePair<TKey, TValue>(TKey key, TValue value)
{
    public TKey Key = key;
    public TValue Value = value;
    public readonly void Deconstruct(out TKey key, out TValue value) => (key, value) = (Key, Value);
}

/// <summary>
/// One bundle of rewards that is given and shown together: plain amounts, and things that a text describes.
/// </summary>
public sealed class ZimoRewardsHolder
{
    public List<Reward> classicRewards = [];
    public List<SerializedKeyValuePair<Consumable, string>> serializedRewards = [];

    public ZimoRewardsHolder() { }
    public ZimoRewardsHolder(IEnumerable<Reward> rewards) => classicRewards = [.. rewards];

    [JsonIgnore] public int TotalCount => classicRewards.Count + serializedRewards.Count;

    /// <summary>What is alike stands together: a heap of gifts needs few tiles.</summary>
    public static ZimoRewardsHolder Together(IEnumerable<Reward> rewards)
    {
        var all = new ZimoRewardsHolder();
        foreach (var reward in rewards) all.AddClassicReward(reward);
        return all;
    }

    /// <summary>Adds a reward; one of the same kind that is already here grows by it and moves to the end.</summary>
    public void AddClassicReward(Reward reward)
    {
        int same = CanMerge(reward) ? classicRewards.FindIndex(r => r.type == reward.type && CanMerge(r)) : -1;
        if (same >= 0)
        {
            reward = new(reward.type, classicRewards[same].amount + reward.amount);
            classicRewards.RemoveAt(same);
        }
        classicRewards.Add(reward);
    }

    // A cosmetic or a timed booster is what its text says: merged, the player would get nothing.
    private static bool CanMerge(Reward reward) => reward.ShouldConsolidate() && !(reward.descriptionData != "" &&
        reward.type is Consumable.CosmeticTile or Consumable.CosmeticBackground or Consumable.TimeLimitedBooster);

    /// <summary>Adds a thing that a text describes: the text itself, or an object that is written as JSON.</summary>
    public void AddSerializedReward(Consumable kind, object reward) =>
        serializedRewards.Add(new(kind, reward as string ?? JsonConvert.SerializeObject(reward)));

    public void AddHolder(ZimoRewardsHolder other)
    {
        foreach (var reward in other.classicRewards.ToArray()) AddClassicReward(reward);
        serializedRewards.AddRange(other.serializedRewards.ToArray());
    }

    public List<string> GetSerializedRewards(Consumable kind) =>
        [.. serializedRewards.Where(r => r.Key == kind).Select(r => r.Value)];

    /// <summary>The same, read as objects; what can't be read is logged and left out.</summary>
    public List<T> GetSerializedRewards<T>(Consumable kind)
    {
        var read = new List<T>();
        foreach (string text in GetSerializedRewards(kind))
            try { read.Add(JsonConvert.DeserializeObject<T>(text) ?? throw new JsonException("empty")); }
            catch (JsonException) { Log.Warn(typeof(T).FullName + " is not a valid reward type"); }
        return read;
    }

    public Consumable GetRewardType() => classicRewards.Count > 0 ? classicRewards[0].type : serializedRewards[0].Key;

    public bool ContainsRewardType(Consumable kind) =>
        HasSerialized(kind) || classicRewards.Exists(reward => reward.type == kind);
    private bool HasSerialized(Consumable kind) => serializedRewards.Exists(reward => reward.Key == kind);

    /// <summary>For lists that show rewards: what a text describes is one of its kind.</summary>
    public List<Reward> AsList() =>
        [.. classicRewards, .. serializedRewards.Select(reward => new Reward(reward.Key, 1, reward.Value))];

    /// <summary>What to write beside each reward, in the order of the bundle.</summary>
    public List<(Consumable Type, (int Number, List<string>? Texts) Info)> GetUITexts() =>
    [
        .. classicRewards.Select(r => (r.type, (0, (List<string>?)[r.amount.ToString(), r.descriptionData]))),
        .. serializedRewards.Select((r, i) => (r.Key, GetSerializedRewardUIInfo(i))),
    ];

    public (int Number, List<string>? Texts) GetSerializedRewardUIInfo(int index) => serializedRewards[index] switch
    {
        (Consumable.CosmeticTile or Consumable.CosmeticBackground or Consumable.TrialCosmetic, var text) => (0, [text]),
        _ => (0, null),
    };

    public bool ContainsCosmeticTile() => HasSerialized(Consumable.CosmeticTile);
    public bool ContainsCosmeticBackground() => HasSerialized(Consumable.CosmeticBackground);
    public bool ContainsCosmeticStoryTicket() => HasSerialized(Consumable.StoryPictureTicket);
    public bool ContainsCosmeticAvatar() => HasSerialized(Consumable.Avatar);
}
