using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Remembers what the server has of the player, and what must still be sent. Without this, a push that arrived although
/// its reply was lost would look like a change from another device, and would undo what was played since.
/// </summary>
public sealed class CloudMarks : SaveData<CloudMarks>
{
    public Dictionary<string, BucketMarks> Buckets = [];
    /// <summary>
    /// True while the device still holds the records of another account. They are cleared when the copy of the current
    /// account has been loaded.
    /// </summary>
    [JsonProperty("AreAnothers")] public bool BelongToOtherAccount;

    public BucketMarks GetMarks(string bucket)
    {
        if (Buckets.TryGetValue(bucket, out var marks)) return marks;
        marks = new BucketMarks();
        Buckets[bucket] = marks;
        return marks;
    }
}
