using System.Runtime.Serialization;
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
    /// <summary>By key, the mark of the text that the server has, as far as is known here.</summary>
    public Dictionary<string, string> Held = [];
    /// <summary>
    /// The marks of each push without an answer, the oldest first: it may have arrived, or not. With them, where its
    /// records stood.
    /// </summary>
    public List<Dictionary<string, string>> Unanswered = [];
    /// <summary>Items that the server hasn't accepted as they are now, and how often they have changed.</summary>
    public Dictionary<string, int> Unsent = [];
    /// <summary>Where each record stands in the server's copy.</summary>
    public Dictionary<string, string> Told = [];
    /// <summary>The server has a newer copy that couldn't be read: nothing may be written over it.</summary>
    public bool IsBehind;

    public void Changed(IEnumerable<string> items)
    {
        foreach (string item in items) Unsent[item] = Unsent.GetValueOrDefault(item) + 1;
        Save();
    }

    /// <summary>One push at a time is on its way.</summary>
    /// <param name="record">The record that an item is, if it is one.</param>
    public void Sent(Dictionary<string, string?> texts, Func<string, SaveData?> record)
    {
        var push = texts.ToDictionary(text => text.Key, text => Mark(text.Value));
        foreach (string item in texts.Keys)
            if (record(item) is { } sent) push[PlaceOf(item)] = sent.Stand;
        Unanswered.Add(push);
        Save();
    }

    /// <summary>The last push has certainly not arrived.</summary>
    public void Lost()
    {
        if (Unanswered.Count > 0) Unanswered.RemoveAt(Unanswered.Count - 1);
        Save();
    }

    /// <summary>Each push brings all that was unsent: with the last one those before it are settled, too.</summary>
    public void Accepted(Dictionary<string, string?> texts)
    {
        foreach (var (key, text) in texts) Held[key] = Mark(text);
        Unanswered.Clear();
        Save();
    }

    /// <summary>This is what the server has, whatever became of the pushes.</summary>
    public void Loaded(Dictionary<string, string> copy)
    {
        Held = copy.ToDictionary(text => text.Key, text => Mark(text.Value));
        Unanswered.Clear();
        Save();
    }

    /// <summary>
    /// The server has nothing any more. If another device tells it its own first, amounts still go on from what both
    /// had, and of each record the further one stays.
    /// </summary>
    public void Owe(IEnumerable<string> items)
    {
        Held = Held.Where(held => int.TryParse(held.Value, out _) || IsSignature(held.Key)).ToDictionary();
        Unanswered.Clear();
        Told.Clear();
        Changed(items);
    }

    public void Forget()
    {
        Held.Clear();
        Told.Clear();
        Unanswered.Clear();
    }

    /// <summary>All of these texts are known to be accepted: sending them again would change nothing.</summary>
    public bool Has(Dictionary<string, string?> texts) =>
        Unanswered.Count == 0 && texts.All(text => Held.GetValueOrDefault(text.Key) == Mark(text.Value));

    /// <summary>
    /// The server has the record like this now. Where did it stand there before? What was sent from here without an
    /// answer has arrived, if it still stands there.
    /// </summary>
    internal string? Tell(string item, SaveData record)
    {
        bool isOurs = Unanswered.Exists(push => push.GetValueOrDefault(PlaceOf(item)) == record.Stand);
        string? before = isOurs ? record.Stand : Told.GetValueOrDefault(item);
        Told[item] = record.Stand;
        return before;
    }

    private static string PlaceOf(string item) => "at_" + item;

    /// <summary>This copy is what the device itself has sent or seen.</summary>
    public bool Knows(Dictionary<string, string> copy) =>
        Held.Keys.All(key => copy.ContainsKey(key) || IsSignature(key))
        && copy.All(text => Knows(text.Key, text.Value));

    public bool Knows(string key, string text) => Unanswered.Prepend(Held).Any(known =>
        known.TryGetValue(key, out string? mark) && (mark == Mark(text) || mark == Digest(text)));

    /// <summary>
    /// A signature in the copy tells which push was the last to arrive: the server had what it brought, and never heard
    /// of later ones. Without one each may have arrived, as what an earlier version has sent.
    /// </summary>
    public void FindArrived(Dictionary<string, string> copy)
    {
        if (!copy.Keys.Any(IsSignature) || Unanswered.Exists(push => !push.Keys.Any(IsSignature))) return;
        int last = Unanswered.FindLastIndex(push => push.Any(text => IsSignature(text.Key)
            && copy.TryGetValue(text.Key, out string? signature) && Mark(signature) == text.Value));
        foreach (var (key, mark) in Unanswered.Take(last + 1).SelectMany(push => push)) Held[key] = mark;
        Unanswered.Clear();
    }

    /// <summary>Nothing here is the player's yet.</summary>
    public bool IsNewDevice => Held.Count == 0 && Unanswered.Count == 0;

    /// <summary>
    /// The amount from which another device has gone on: the last one that has, most likely, arrived. None on a device
    /// new to the player.
    /// </summary>
    public int? AmountBefore(string key)
    {
        if (IsNewDevice) return null;
        string? mark = (Unanswered.FindLast(push => push.ContainsKey(key)) ?? Held).GetValueOrDefault(key);
        return mark == null ? 0 : int.TryParse(mark, out int amount) ? amount : null;
    }

    /// <summary>A server that has nothing any more hears of whose pushes this device had heard before.</summary>
    public void TellHeard(Dictionary<string, string?> texts)
    {
        foreach (var (by, mark) in Held.Where(held => IsSignature(held.Key))) texts[Heard + by] = mark;
    }

    /// <summary>
    /// The server had lost everything, and another device was quicker to tell it anew. That one had not heard of this
    /// one's last push: it had less.
    /// </summary>
    public bool AreForgotten(Dictionary<string, string> copy) => !copy.ContainsKey(OwnSignature)
        && Held.TryGetValue(OwnSignature, out string? last) && copy.GetValueOrDefault(Heard + OwnSignature) != last;

    private const string Heard = "heard_";
    private const string Signature = "by_";
    private static string OwnSignature => Signature + Digest(Player.deviceID);
    private static bool IsSignature(string key) => key.StartsWith(Signature, StringComparison.Ordinal);

    /// <summary>
    /// A text of its own that a push leaves in the server's copy, under a key of this device's: it tells later which
    /// push was the last to arrive.
    /// </summary>
    public static (string Key, string Text) Sign() => (OwnSignature, Guid.NewGuid().ToString("N")[..8]);

    /// <summary>Earlier versions kept them all in one text: what the server had, and behind it what was sent.</summary>
    [OnDeserialized]
    private void TellApart(StreamingContext _)
    {
        foreach (var (key, marks) in Held.Where(held => held.Value.Contains(' ')).ToArray())
        {
            string[] each = marks.Split(' ');
            if (each[0] == "") Held.Remove(key);
            else Held[key] = each[0];
            while (Unanswered.Count < each.Length - 1) Unanswered.Add([]);
            for (int i = 1; i < each.Length; i++) Unanswered[i - 1][key] = each[i];
        }
    }

    private static void Save() => SaveSystem.GetData<CloudMarks>().Save();

    /// <summary>An amount is its own mark. In earlier versions it had one like the others.</summary>
    private static string Mark(string? text) =>
        int.TryParse(text, out int amount) && $"{amount}" == text ? text : Digest(text);

    private static string Digest(string? text) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text ?? "")).AsSpan(0, 6));
}
