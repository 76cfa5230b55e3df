using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// One of the six parts in which the server keeps a copy of the player's records. A bucket has its own timestamp and
/// consists of items, such as a record or a setting. Each item is one text, or several, with their keys.
/// </summary>
public sealed class Bucket(string name, string saveCallName, string loadCallName)
{
    /// <summary>The prefix of the key under which a text counts how often an amount was emptied completely.</summary>
    public const string EmptiedPrefix = "emptied_";
    /// <summary>The prefix of the parameter that names the copy on which a push builds.</summary>
    private const string SincePrefix = "since_";

    public string Name => name;
    /// <summary>The name under which the device stores <see cref="Timestamp"/>.</summary>
    public required string TimestampKey { get; init; }
    /// <summary>If set, all items travel to the server as one JSON text of this name.</summary>
    public string? PackedKey { get; init; }
    /// <summary>True if the server also returns the items packed into that text.</summary>
    public bool IsReplyPacked { get; init; }

    /// <summary>Returns the names of all items.</summary>
    public required Func<IEnumerable<string>> Items { get; init; }
    /// <summary>
    /// Returns the current text of an item, usually under the item's own name. Returns nothing if the player doesn't
    /// have it yet.
    /// </summary>
    public required Func<string, IEnumerable<(string Key, string? Text)>> Write { get; init; }
    /// <summary>Writes items from the server's copy into the device's records.</summary>
    public required Action<Dictionary<string, string>> Read { get; init; }

    /// <summary>
    /// Returns a number if the item is an amount, such as coins, and null for everything else. What the player earned
    /// on several devices is added up, except for the part up to this number, which every device refills by itself
    /// (energy). For most amounts it is 0.
    /// </summary>
    public Func<string, int?>? GetAmountBase { get; init; }
    /// <summary>True for lists that only grow: the entries of both devices are merged.</summary>
    public Func<string, bool> IsGrowingList { get; init; } = static _ => false;
    /// <summary>Returns the record behind an item, or null if the item is something else.</summary>
    public Func<string, SaveData?> FindRecord { get; init; } = static _ => null;
    /// <summary>
    /// True if <see cref="Read"/> merges the server's copy with the device's record instead of replacing the record.
    /// </summary>
    public Func<string, bool> MergesRecord { get; init; } = static _ => false;

    /// <summary>
    /// The server's timestamp of the copy that this device sent or loaded last, in ticks. 0 makes the game load the
    /// whole bucket again.
    /// </summary>
    public long Timestamp
    {
        get => Player.GetTimestamp(TimestampKey);
        set => Player.SetTimestamp(value, TimestampKey);
    }

    public BucketMarks Marks => SaveSystem.GetData<CloudMarks>().GetMarks(name);

    /// <summary>
    /// Makes the game replace this bucket with the server's copy, because the device's own data is lost.
    /// </summary>
    public void ForceReload()
    {
        Timestamp = 0;
        Marks.Clear();
    }

    // ---- sending
    /// <summary>Returns the current texts of these items, by key.</summary>
    public Dictionary<string, string?> GetTexts(IEnumerable<string> items)
    {
        var texts = new Dictionary<string, string?>();
        foreach (var (key, text) in items.SelectMany(Write)) texts[key] = text;
        return texts;
    }

    /// <summary>
    /// Returns the texts to send. Amounts are sent together with a signature, see <see
    /// cref="BucketMarks.CreateSignature"/>.
    /// </summary>
    public Dictionary<string, string?> GetTextsToSend(IEnumerable<string> items)
    {
        var texts = GetTexts(items);
        if (GetAmountBase == null) return texts;
        if (Timestamp == 0) Marks.AddKnownSignatures(texts);
        var (key, signature) = BucketMarks.CreateSignature();
        texts[key] = signature;
        return texts;
    }

    public WebCall CreateSaveCall(Dictionary<string, string?> texts) =>
        new(saveCallName, [("id", Player.UniqueID ?? ""), .. Pack(texts)]) { IsPush = true };

    /// <summary>
    /// Returns the parameters of a save call. They include the timestamp of the copy on which the data builds, because
    /// the server refuses to overwrite a newer copy.
    /// </summary>
    public IEnumerable<(string, string?)> Pack(Dictionary<string, string?> texts)
    {
        if (PackedKey != null) yield return (PackedKey, JsonConvert.SerializeObject(texts));
        else
            foreach (var (key, text) in texts) yield return (key, text);
        yield return (SincePrefix + name, $"{Timestamp}");
    }

    /// <summary>Called when the server has accepted a push.</summary>
    /// <param name="items">The items that were sent, each with its number of changes. Those that have changed again
    /// since then stay unsent.</param>
    /// <param name="timestamp">The server's new timestamp of the bucket, if the reply contains one.</param>
    public void OnPushAccepted(Dictionary<string, string?> texts, Dictionary<string, int> items, long? timestamp)
    {
        if (timestamp != null) Timestamp = timestamp.Value;
        foreach (var (item, changeCount) in items)
            if (Marks.Unsent.GetValueOrDefault(item) == changeCount) MarkSynced(item);
        Marks.OnPushAccepted(texts);
    }

    /// <summary>Notes that the server has this item as it is here.</summary>
    private void MarkSynced(string item)
    {
        Marks.Unsent.Remove(item);
        if (FindRecord(item) is { } record) Marks.ExchangeRevision(item, record);
    }

    // ---- loading
    public WebCall CreateLoadCall() => new(loadCallName, ("id", Player.UniqueID ?? ""));

    /// <summary>Returns the texts of the server's copy from the reply to a load call.</summary>
    public Dictionary<string, string> Unpack(Dictionary<string, string> reply)
    {
        if (IsReplyPacked) return JsonConvert.DeserializeObject<Dictionary<string, string>>(reply[PackedKey!])!;
        return reply.Where(text => text.Key is not ("status" or "lastUpdate")
            && !text.Key.StartsWith(SincePrefix, StringComparison.Ordinal)).ToDictionary();
    }

    /// <summary>
    /// Merges the server's copy into this device's records. Items that another device has written replace those here,
    /// amounts are added up, lists and some records are merged, and items that only this device has changed stay. Lists
    /// and merged records that now contain more than the server's copy are marked to be sent. All other changes of this
    /// device are marked already.
    /// </summary>
    public void Merge(Dictionary<string, string> copy)
    {
        // The server has nothing, and an empty copy would make this look like a new device.
        if (copy.Count == 0) return;
        var changes = copy.Where(text => !Marks.Knows(text.Key, text.Value)).ToDictionary();
        bool isNewDevice = Marks.HasNeverSynced;
        if (!isNewDevice)  // a new device takes the copy over as it is
        {
            foreach (string key in changes.Keys.ToArray()) changes[key] = MergeText(key, copy);
        }
        if (changes.Count > 0) Read(changes);
        Marks.OnCopyLoaded(copy);
        foreach (string item in Marks.Unsent.Keys.Where(IsSameOnServer).ToArray()) MarkSynced(item);
        Marks.MarkUnsent(changes.Keys.Where(HasMoreThanServer));

        bool IsSameOnServer(string item) =>
            GetTexts([item]).All(text => copy.GetValueOrDefault(text.Key) == text.Value);

        // This device now has everything that the copy has, so a longer text means that it has more. Don't compare the
        // texts themselves: two devices with the same entries in another order would send them to each other for ever.
        bool HasMoreThanServer(string key) => (MergesRecord(key) || IsGrowingList(key))
            && GetTexts([key]).Any(text => text.Value?.Length > copy[text.Key]?.Length);
    }

    /// <summary>
    /// Returns the text that this device should have under a key after another device has changed it. The key of a list
    /// or an amount is also the name of its item.
    /// </summary>
    private string MergeText(string key, Dictionary<string, string> copy)
    {
        if (IsGrowingList(key)) return MergeLists(copy[key], GetTexts([key]).GetValueOrDefault(key));
        if (GetAmountBase?.Invoke(key) is { } amountBase) return MergeAmounts(key, amountBase, copy);
        return copy[key];
    }

    private static string MergeLists(string serverList, string? ownList)
    {
        try
        {
            var merged = JArray.Parse($"{serverList}");  // a null text must throw a JsonException
            merged.Merge(JArray.Parse(ownList ?? "[]"), new() { MergeArrayHandling = MergeArrayHandling.Union });
            return merged.ToString(Formatting.None);
        }
        catch (JsonException)
        {
            return serverList;  // Read will log the error
        }
    }

    /// <summary>
    /// Returns the other device's amount plus what was earned here since both were equal. If both devices have emptied
    /// the amount since then, both count from 0.
    /// </summary>
    private string MergeAmounts(string item, int amountBase, Dictionary<string, string> copy)
    {
        var ownTexts = GetTexts([item]);
        if (Marks.GetSharedAmount(item) is not { } sharedAmount || !int.TryParse(ownTexts[item], out int ownAmount)
            || !int.TryParse(copy[item], out int otherAmount)) return copy[item];
        string emptiedKey = EmptiedPrefix + item;
        string sharedTimesEmptied = $"{Marks.GetSharedAmount(emptiedKey)}";
        bool isEmptiedHere = ownTexts.GetValueOrDefault(emptiedKey, sharedTimesEmptied) != sharedTimesEmptied;
        bool isEmptiedThere = copy.GetValueOrDefault(emptiedKey, sharedTimesEmptied) != sharedTimesEmptied;
        if (isEmptiedHere && isEmptiedThere) sharedAmount = 0;
        long earnedHere = (long)Math.Max(amountBase, ownAmount) - Math.Max(amountBase, sharedAmount);
        long minAmount = Marks.IsLastPushMissing(copy) ? ownAmount : 0;
        return $"{Math.Clamp(otherAmount + earnedHere, minAmount, int.MaxValue)}";
    }
}
