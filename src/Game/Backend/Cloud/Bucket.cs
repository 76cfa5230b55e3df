using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// One of the six parts in which the server keeps a copy of the player. It consists of items, a text each, and has a
/// time of its own.
/// </summary>
public sealed class Bucket(string name, string save, string load)
{
    /// <summary>The name under which the device keeps the time of the last copy that the server took from it.</summary>
    public required string Stored { get; init; }
    /// <summary>Its items travel to the server packed into one text of this name.</summary>
    public string? Packed { get; init; }
    /// <summary>They come back in the same way.</summary>
    public bool ComesPacked { get; init; }

    /// <summary>What there is to send.</summary>
    public required Func<IEnumerable<string>> Items { get; init; }
    /// <summary>An item as it is now: mostly one text of the same name, none while it isn't there yet.</summary>
    public required Func<string, IEnumerable<(string Key, string? Text)>> Write { get; init; }
    /// <summary>Takes over the server's copy.</summary>
    public required Action<Dictionary<string, string>> Read { get; init; }

    /// <summary>
    /// An amount: what was earned here and on another device since counts together. Up to this number it comes by
    /// itself, on each device. None: it is no amount.
    /// </summary>
    public Func<string, int?>? AddsUpFrom { get; init; }
    /// <summary>Before the name of an amount: how often all of it was taken.</summary>
    public const string Emptied = "emptied_";
    /// <summary>A list that only grows: what either device has put into it counts.</summary>
    public Func<string, bool> Grows { get; init; } = static _ => false;
    /// <summary>The record that an item is; none, if it is something else.</summary>
    public Func<string, SaveData?> Record { get; init; } = static _ => null;
    /// <summary>Reading it unites what both devices have.</summary>
    public Func<string, bool> Unites { get; init; } = static _ => false;

    public string Name => name;

    /// <summary>When the server last took something from this device; 0 has all of it loaded again.</summary>
    public long Stamp
    {
        get => Player.Stamp(Stored);
        set => Player.SetStamp(value, Stored);
    }

    public BucketMarks Marks => SaveSystem.GetData<CloudMarks>().Of(name);

    /// <summary>The device's own copy is worth nothing: whatever the server has is taken.</summary>
    public void Forget()
    {
        Stamp = 0;
        Marks.Forget();
    }

    /// <summary>
    /// What another device has written takes the place of what is here, amounts add up, lists and some records unite;
    /// what only this one has changed stays. Whatever is then not as the server has it is sent.
    /// </summary>
    public void TakeOver(Dictionary<string, string> copy)
    {
        if (copy.Count == 0) return;                                // the server has nothing, but this is no new device
        var news = copy.Where(item => !Marks.Knows(item.Key, item.Value)).ToDictionary();
        foreach (string item in Marks.IsNewDevice ? [] : news.Keys.ToArray())
            if (Grows(item)) news[item] = Unite(news[item], Texts([item]).GetValueOrDefault(item));
            else if (AddsUpFrom?.Invoke(item) is { } from) news[item] = AddUp(item, from, copy);
        if (news.Count > 0) Read(news);
        Marks.Loaded(copy);
        foreach (string item in Marks.Unsent.Keys.Where(IsThere).ToArray()) Settle(item);
        Marks.Changed(news.Keys.Where(item => (Unites(item) || Grows(item)) && HasMore(item)));

        bool IsThere(string item) => Texts([item]).All(text => copy.GetValueOrDefault(text.Key) == text.Value);
        // Here is now all that the copy has. A longer text has more; the same things in another order are as long, and
        // two devices would tell each other of them for ever.
        bool HasMore(string item) => Texts([item]).Any(text => text.Value?.Length > copy[text.Key]?.Length);
    }

    /// <summary>Theirs, and what has come to it here since. What both have emptied since went only once.</summary>
    private string AddUp(string item, int from, Dictionary<string, string> copy)
    {
        var here = Texts([item]);
        if (Marks.AmountBefore(item) is not { } before || !int.TryParse(here[item], out int mine)
            || !int.TryParse(copy[item], out int theirs)) return copy[item];
        string times = Emptied + item, known = $"{Marks.AmountBefore(times)}";
        if (here.GetValueOrDefault(times, known) != known && copy.GetValueOrDefault(times, known) != known) before = 0;
        long least = Marks.AreForgotten(copy) ? mine : 0;
        return $"{Math.Clamp((long)theirs + Math.Max(from, mine) - Math.Max(from, before), least, int.MaxValue)}";
    }

    private static string Unite(string theirs, string? mine)
    {
        try
        {
            var all = JArray.Parse($"{theirs}");                                      // it may be null
            all.Merge(JArray.Parse(mine ?? "[]"), new() { MergeArrayHandling = MergeArrayHandling.Union });
            return all.ToString(Formatting.None);
        }
        catch (JsonException)
        {
            return theirs;                                                          // whoever reads it will say so
        }
    }

    /// <summary>The server has taken a push.</summary>
    /// <param name="items">What of it has changed since stays unsent.</param>
    /// <param name="stamp">Its time there, if it has told one.</param>
    public void Accepted(Dictionary<string, string?> texts, Dictionary<string, int> items, long? stamp)
    {
        if (stamp is { } time) Stamp = time;
        foreach (var (item, changes) in items)
            if (Marks.Unsent.GetValueOrDefault(item) == changes) Settle(item);
        Marks.Accepted(texts);
    }

    /// <summary>The server has it as it is here.</summary>
    private void Settle(string item)
    {
        Marks.Unsent.Remove(item);
        if (Record(item) is { } record) Marks.Tell(item, record);
    }

    public Dictionary<string, string?> Texts(IEnumerable<string> items)
    {
        var texts = new Dictionary<string, string?>();
        foreach (var (key, text) in items.SelectMany(Write)) texts[key] = text;
        return texts;
    }

    /// <summary>What is on its way to the server. With amounts goes a signature.</summary>
    public Dictionary<string, string?> TextsToSend(IEnumerable<string> items)
    {
        var texts = Texts(items);
        if (AddsUpFrom == null) return texts;
        if (Stamp == 0) Marks.TellHeard(texts);
        var (key, signature) = BucketMarks.Sign();
        texts[key] = signature;
        return texts;
    }

    /// <summary>The words of a call. One tells on which copy it builds: the server writes over no other.</summary>
    public IEnumerable<(string, string?)> Pack(Dictionary<string, string?> texts)
    {
        foreach (var (key, text) in Packed == null ? texts : new() { [Packed] = JsonConvert.SerializeObject(texts) })
            yield return (key, text);
        yield return (Since + name, $"{Stamp}");
    }

    private const string Since = "since_";

    public WebCall SaveCall(string id, Dictionary<string, string?> texts) =>
        new(save, [("id", id), .. Pack(texts)]) { IsPush = true };

    public WebCall LoadCall(string id) => new(load, ("id", id));

    public Dictionary<string, string> Unpack(Dictionary<string, string> reply)
    {
        if (ComesPacked) return JsonConvert.DeserializeObject<Dictionary<string, string>>(reply[Packed!])!;
        return reply.Where(item => item.Key is not ("status" or "lastUpdate")
            && !item.Key.StartsWith(Since, StringComparison.Ordinal)).ToDictionary();
    }
}
