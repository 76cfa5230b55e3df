using System.Security.Cryptography;
using System.Text;

namespace Zimoweave;

/// <summary>
/// What the server holds of the player, as far as the device knows, and what it is still to hear. Without this a push
/// that arrived although nobody heard of it would look like news from another device, and undo what was played since.
/// </summary>
public sealed class CloudMarks : SaveData<CloudMarks>
{
    public Dictionary<string, BucketMarks> Buckets = [];
    /// <summary>
    /// The player's records are still those of another account. They make room when this one's copy was read.
    /// </summary>
    public bool AreAnothers;

    public BucketMarks Of(string bucket) =>
        Buckets.TryGetValue(bucket, out var marks) ? marks : Buckets[bucket] = new();
}

public sealed class BucketMarks
{
    /// <summary>
    /// By key, marks of the texts that the server may hold, in the order in which they were sent, with spaces between
    /// them: more than one while a push stays unanswered. The first is empty while the server has never accepted
    /// anything of the key: then it may not have it.
    /// </summary>
    public Dictionary<string, string> Held = [];
    /// <summary>Items that the server hasn't accepted as they are now, and how often they have changed.</summary>
    public Dictionary<string, int> Unsent = [];
    /// <summary>The server has a newer copy that couldn't be read: nothing may be written over it.</summary>
    public bool IsBehind;

    public void Changed(IEnumerable<string> items)
    {
        foreach (string item in items) Unsent[item] = Unsent.GetValueOrDefault(item) + 1;
        Save();
    }

    public void Sent(Dictionary<string, string?> texts)
    {
        foreach (var (key, text) in texts)
            Held[key] = $"{Held.GetValueOrDefault(key)} {Mark(text)}";
        Save();
    }

    /// <summary>It has not arrived: the marks are as they were before it was sent.</summary>
    public void Lost(Dictionary<string, string?> texts)
    {
        foreach (string key in texts.Keys)
        {
            int end = Held.GetValueOrDefault(key, "").LastIndexOf(' ');
            if (end > 0) Held[key] = Held[key][..end];
            if (end == 0) Held.Remove(key);
        }
        Save();
    }

    /// <summary>
    /// What has changed since it was sent stays unsent, and what was sent later may have arrived before the answer.
    /// </summary>
    public void Accepted(Dictionary<string, string?> texts, Dictionary<string, int> items)
    {
        foreach (var (key, text) in texts)
        {
            var (marks, mark) = (MarksOf(key), Mark(text));
            Held[key] = Array.LastIndexOf(marks, mark) is >= 0 and var at ? string.Join(' ', marks[at..]) : mark;
        }
        foreach (var (item, changes) in items)
            if (Unsent.GetValueOrDefault(item) == changes) Unsent.Remove(item);
        Save();
    }

    /// <param name="replaced">Items of which nothing is left that the server doesn't have.</param>
    public void Loaded(Dictionary<string, string> texts, IEnumerable<string> replaced)
    {
        foreach (string item in replaced.ToArray()) Unsent.Remove(item);
        foreach (var (key, text) in texts) Held[key] = Mark(text);
        Save();
    }

    /// <summary>All of these texts are known to be accepted: sending them again would change nothing.</summary>
    public bool Has(Dictionary<string, string?> texts) =>
        texts.All(t => Held.GetValueOrDefault(t.Key) == Mark(t.Value));

    /// <summary>This copy is what the device itself has sent or seen.</summary>
    public bool Knows(Dictionary<string, string> texts) =>
        Held.All(held => held.Value.StartsWith(' ') || texts.ContainsKey(held.Key))
        && texts.All(t => Knows(t.Key, t.Value));

    public bool Knows(string key, string text) =>
        MarksOf(key) is var marks && (marks.Contains(Mark(text)) || marks.Contains(Digest(text)));

    /// <summary>
    /// The amount from which another device has gone on: the last one that was sent, for it has most likely arrived. None
    /// on a device new to the player.
    /// </summary>
    public int? AmountBefore(string key)
    {
        if (Held.Count == 0) return null;
        return MarksOf(key)[^1] is not { Length: > 0 } mark ? 0 : int.TryParse(mark, out int amount) ? amount : null;
    }

    private string[] MarksOf(string key) => Held.GetValueOrDefault(key, "").Split(' ');

    private static void Save() => SaveSystem.GetData<CloudMarks>().Save();

    /// <summary>An amount is its own mark. In earlier versions it had one like the others.</summary>
    private static string Mark(string? text) =>
        int.TryParse(text, out int amount) && $"{amount}" == text ? text : Digest(text);

    private static string Digest(string? text) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text ?? "")).AsSpan(0, 6));
}
