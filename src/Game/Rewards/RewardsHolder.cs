using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>What a rewards holder must know of a reward to merge it with others of its kind.</summary>
public interface IReward<TReward, TKind>
{
    TReward Constructor(TKind kind, int value);
    TKind GetType();
    int GetAmount();
    bool ShouldConsolidate();
}

public struct SerializedKeyValuePair<TKey, TValue>(TKey key, TValue value)
{
    public TKey Key = key;
    public TValue Value = value;
    public readonly void Deconstruct(out TKey key, out TValue value) => (key, value) = (Key, Value);
}

/// <summary>
/// One bundle of rewards that is given and shown together: plain amounts, and things that a text describes.
/// </summary>
public abstract class RewardsHolder<TReward, TKind> where TReward : IReward<TReward, TKind> where TKind : struct, Enum
{
    public List<TReward> classicRewards = [];
    public List<SerializedKeyValuePair<TKind, string>> serializedRewards = [];

    protected RewardsHolder() { }
    protected RewardsHolder(IEnumerable<TReward> rewards) => classicRewards = [.. rewards];

    [JsonIgnore] public int TotalCount => classicRewards.Count + serializedRewards.Count;

    /// <summary>
    /// Adds a reward. If the bundle already has one of the same kind, their amounts are added up, and the sum moves to
    /// the end.
    /// </summary>
    public void AddClassicReward(TReward reward)
    {
        int index = CanMerge(reward) ? classicRewards.FindIndex(r => IsKind(r, reward.GetType()) && CanMerge(r)) : -1;
        if (index >= 0)
        {
            long sum = (long)classicRewards[index].GetAmount() + reward.GetAmount();
            reward = reward.Constructor(reward.GetType(), (int)Math.Min(int.MaxValue, sum));
            classicRewards.RemoveAt(index);
        }
        classicRewards.Add(reward);
    }

    protected virtual bool CanMerge(TReward reward) => reward.ShouldConsolidate();

    /// <summary>
    /// Adds a reward that is described by a text: the text itself, or an object that is written as JSON.
    /// </summary>
    public void AddSerializedReward(TKind kind, object reward) =>
        serializedRewards.Add(new(kind, reward as string ?? JsonConvert.SerializeObject(reward)));

    public void AddHolder(RewardsHolder<TReward, TKind> other)
    {
        foreach (var reward in other.classicRewards.ToArray()) AddClassicReward(reward);
        serializedRewards.AddRange(other.serializedRewards.ToArray());
    }

    public List<string> GetSerializedRewards(TKind kind) =>
        [.. serializedRewards.Where(r => r.Key.Equals(kind)).Select(r => r.Value)];

    /// <summary>
    /// Returns the rewards of this kind that were written as JSON, as objects. Those that can't be read are logged and
    /// left out.
    /// </summary>
    public List<T> GetSerializedRewards<T>(TKind kind)
    {
        var result = new List<T>();
        foreach (string text in GetSerializedRewards(kind))
        {
            try { result.Add(JsonConvert.DeserializeObject<T>(text) ?? throw new JsonException("empty")); }
            catch (JsonException) { Log.Warn(typeof(T).FullName + " is not a valid reward type"); }
        }
        return result;
    }

    public TKind GetRewardType() => classicRewards.Count > 0 ? classicRewards[0].GetType() : serializedRewards[0].Key;

    public bool ContainsRewardType(TKind kind) => HasSerialized(kind) || classicRewards.Any(r => IsKind(r, kind));

    protected bool HasSerialized(TKind kind) => serializedRewards.Any(r => r.Key.Equals(kind));
    private static bool IsKind(TReward reward, TKind kind) => reward.GetType().Equals(kind);
}
