using System.Runtime.Serialization;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// What this device knows about the server's copy of one bucket. It doesn't keep the texts themselves, but a mark of
/// each: a short hash, or the number itself if the text is an amount.
/// </summary>
public sealed class BucketMarks
{
    /// <summary>The prefix of a key with the signature of a device (see <see cref="CreateSignature"/>).</summary>
    private const string SignaturePrefix = "by_";
    /// <summary>The prefix for signatures that a device passes on (see <see cref="AddKnownSignatures"/>).</summary>
    private const string KnownPrefix = "heard_";

    /// <summary>The marks of all texts that the server is known to have, by key.</summary>
    [JsonProperty("Held")] public Dictionary<string, string> ServerMarks = [];
    /// <summary>
    /// The marks of all pushes without a reply, oldest first: each of them may have arrived or not. They also contain
    /// the revisions (<see cref="SaveData.Revision"/>) of the records that were sent.
    /// </summary>
    public List<Dictionary<string, string>> Unanswered = [];
    /// <summary>The items that the server hasn't accepted in their current form, with the number of changes.</summary>
    public Dictionary<string, int> Unsent = [];
    /// <summary>The revision (<see cref="SaveData.Revision"/>) of each record in the server's copy.</summary>
    [JsonProperty("Told")] public Dictionary<string, string> ServerRevisions = [];
    /// <summary>True while the server has a newer copy that isn't loaded yet. It must not be overwritten.</summary>
    public bool IsBehind;
    /// <summary>
    /// True while the server says that it has nothing of the player, so that everything must be sent.
    /// </summary>
    public bool IsServerEmpty;

    /// <summary>True if this device has never exchanged this bucket with the server.</summary>
    public bool HasNeverSynced => ServerMarks.Count == 0 && Unanswered.Count == 0;

    private static void Save() => SaveSystem.GetData<CloudMarks>().Save();

    public void Clear()
    {
        ServerMarks.Clear();
        ServerRevisions.Clear();
        Unanswered.Clear();
        IsServerEmpty = false;
    }

    // ---- sending
    public void MarkUnsent(IEnumerable<string> items)
    {
        foreach (string item in items) Unsent[item] = Unsent.GetValueOrDefault(item) + 1;
        Save();
    }

    /// <summary>
    /// Marks items to be sent again, because the server says that it has nothing of the player. What it was known to
    /// have is remembered: if the server is wrong, or if another device sends its data first, amounts can still be
    /// added up. Of each record, the one with more progress then stays.
    /// </summary>
    public void OnServerDataLost(IEnumerable<string> items)
    {
        ServerRevisions.Clear();
        IsServerEmpty = true;
        MarkUnsent(items);
    }

    /// <summary>
    /// Notes the marks of a push that is about to be sent. Each bucket sends only one push at a time.
    /// </summary>
    /// <param name="findRecord">Returns the record whose text has this key, or null if the text is something
    /// else.</param>
    public void OnPushSent(Dictionary<string, string?> texts, Func<string, SaveData?> findRecord)
    {
        var push = texts.ToDictionary(text => text.Key, text => CreateMark(text.Value));
        foreach (string key in texts.Keys)
            if (findRecord(key) is { } record) push[GetRevisionKey(key)] = record.Revision;
        Unanswered.Add(push);
        Save();
    }

    /// <summary>Removes the last push, because it certainly hasn't arrived.</summary>
    public void OnPushLost()
    {
        if (Unanswered.Count > 0) Unanswered.RemoveAt(Unanswered.Count - 1);
        Save();
    }

    /// <summary>
    /// Notes that the server has accepted a push. Each push contains everything that was unsent, so all earlier ones
    /// are settled, too.
    /// </summary>
    public void OnPushAccepted(Dictionary<string, string?> texts)
    {
        foreach (var (key, text) in texts) ServerMarks[key] = CreateMark(text);
        Unanswered.Clear();
        IsServerEmpty = false;
        Save();
    }

    /// <summary>
    /// True if the server has certainly accepted all these texts, so that sending them again would change nothing.
    /// </summary>
    public bool IsAccepted(Dictionary<string, string?> texts) =>
        !IsServerEmpty && Unanswered.Count == 0
        && texts.All(text => ServerMarks.GetValueOrDefault(text.Key) == CreateMark(text.Value));

    // ---- loading
    /// <summary>True if the copy contains only what this device has sent or seen itself.</summary>
    public bool Knows(Dictionary<string, string> copy) =>
        ServerMarks.Keys.All(key => copy.ContainsKey(key) || IsSignature(key))
        && copy.All(text => Knows(text.Key, text.Value));

    public bool Knows(string key, string text) => Unanswered.Prepend(ServerMarks).Any(marks =>
        marks.TryGetValue(key, out string? mark) && (mark == CreateMark(text) || mark == Hash(text)));

    /// <summary>Notes what the server has now. Whether earlier pushes arrived no longer matters.</summary>
    public void OnCopyLoaded(Dictionary<string, string> copy)
    {
        ServerMarks = copy.ToDictionary(text => text.Key, text => CreateMark(text.Value));
        Unanswered.Clear();
        IsServerEmpty = false;
        Save();
    }

    /// <summary>
    /// Notes the revision of a record in the server's new copy, and returns the one that the server had before. If this
    /// device sent the record in that revision and got no reply, the push has arrived, and the new revision itself is
    /// returned.
    /// </summary>
    internal string? ExchangeRevision(string item, SaveData record)
    {
        bool hasArrived = Unanswered.Exists(push => push.GetValueOrDefault(GetRevisionKey(item)) == record.Revision);
        string? revisionBefore = hasArrived ? record.Revision : ServerRevisions.GetValueOrDefault(item);
        ServerRevisions[item] = record.Revision;
        return revisionBefore;
    }

    private static string GetRevisionKey(string item) => "at_" + item;

    // ---- amounts
    /// <summary>
    /// Returns the last amount that this device and the server most likely had in common. Null if the device is new to
    /// the player, or if an earlier version kept only a hash of the amount.
    /// </summary>
    public int? GetSharedAmount(string key)
    {
        if (HasNeverSynced) return null;
        var lastMarks = Unanswered.FindLast(push => push.ContainsKey(key)) ?? ServerMarks;
        if (lastMarks.GetValueOrDefault(key) is not { } mark) return 0;  // the server didn't have this amount yet
        return int.TryParse(mark, out int amount) ? amount : null;
    }

    /// <summary>
    /// Creates the signature of a push with amounts: a random text under a key of this device. It stays in the server's
    /// copy and shows later which push was the last to arrive.
    /// </summary>
    public static (string Key, string Text) CreateSignature() => (OwnSignatureKey, Guid.NewGuid().ToString("N")[..8]);

    private static string OwnSignatureKey => SignaturePrefix + Hash(Player.deviceID);
    private static bool IsSignature(string key) => key.StartsWith(SignaturePrefix, StringComparison.Ordinal);

    /// <summary>
    /// Finds out which pushes without a reply have arrived. The signature in the copy belongs to the last one that did;
    /// later ones never reached the server. Pushes of earlier versions have no signature: any of them may have arrived,
    /// so nothing changes.
    /// </summary>
    public void ResolveUnanswered(Dictionary<string, string> copy)
    {
        if (!copy.Keys.Any(IsSignature) || Unanswered.Exists(push => !push.Keys.Any(IsSignature))) return;
        int lastArrived = Unanswered.FindLastIndex(push => push.Any(IsSignatureInCopy));
        foreach (var push in Unanswered.Take(lastArrived + 1))
            foreach (var (key, mark) in push) ServerMarks[key] = mark;
        Unanswered.Clear();

        bool IsSignatureInCopy(KeyValuePair<string, string> mark) => IsSignature(mark.Key)
            && copy.TryGetValue(mark.Key, out string? signature) && CreateMark(signature) == mark.Value;
    }

    /// <summary>
    /// Adds the signatures of all devices whose pushes this device knows. Sent to a server that has lost its data, see
    /// <see cref="IsLastPushMissing"/>.
    /// </summary>
    public void AddKnownSignatures(Dictionary<string, string?> texts)
    {
        foreach (var (key, mark) in ServerMarks)
            if (IsSignature(key)) texts[KnownPrefix + key] = mark;
    }

    /// <summary>
    /// True if the server had lost its data and another device restored it without knowing this device's last push. The
    /// amounts in the copy may then be too low.
    /// </summary>
    public bool IsLastPushMissing(Dictionary<string, string> copy) => !copy.ContainsKey(OwnSignatureKey)
        && ServerMarks.TryGetValue(OwnSignatureKey, out string? lastMark)
        && copy.GetValueOrDefault(KnownPrefix + OwnSignatureKey) != lastMark;

    // ---- marks
    /// <summary>
    /// Returns an amount unchanged, and a short hash of any other text. Earlier versions hashed amounts, too.
    /// </summary>
    private static string CreateMark(string? text) =>
        int.TryParse(text, out int amount) && $"{amount}" == text ? text : Hash(text);

    private static string Hash(string? text) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text ?? "")).AsSpan(0, 6));

    /// <summary>
    /// Converts the format of earlier versions. They kept all marks of a key in one text: first the one that the server
    /// had, then those of the pushes without a reply.
    /// </summary>
    [OnDeserialized]
    private void ConvertOldFormat(StreamingContext _)
    {
        foreach (var (key, marks) in ServerMarks.Where(entry => entry.Value.Contains(' ')).ToArray())
        {
            string[] parts = marks.Split(' ');
            if (parts[0] == "") ServerMarks.Remove(key);
            else ServerMarks[key] = parts[0];
            while (Unanswered.Count < parts.Length - 1) Unanswered.Add([]);
            for (int i = 1; i < parts.Length; i++) Unanswered[i - 1][key] = parts[i];
        }
    }
}
