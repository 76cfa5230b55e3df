using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Zimoweave;

/// <summary>
/// Takes out of a record's text what this version can't read, such as the name of a later version's currency, so that
/// it costs nobody the rest.
/// </summary>
internal sealed class RecordRepair(Type type, IContractResolver contracts, Action<JObject> read)
{
    /// <summary>What was taken out, where it stood.</summary>
    public readonly JObject Unread = [];

    /// <summary>Entries of lists and tables count one by one, anything else is read whole or not at all.</summary>
    public void TakeOut(JObject record)
    {
        foreach (var member in record.Properties().ToArray())
        {
            if (Reads(member.Name, member.Value)) continue;
            if (member.Value is JContainer entries && HoldsEntries(member.Name)) TakeOutEntries(member.Name, entries);
            if (Reads(member.Name, member.Value)) continue;
            Unread[member.Name] = member.Value;
            member.Remove();
        }
    }

    /// <summary>
    /// Puts back what a later version may read, unless something else stands there now. In a list it comes last.
    /// </summary>
    public static void PutBack(JObject unread, JObject record)
    {
        foreach (var (name, value) in unread)
            if (!record.TryGetValue(name, out var now)) record[name] = value;
            else if (value is JObject old && now is JObject table) PutBack(old, table);
            else if (value is JArray entries && now is JArray list) foreach (var entry in entries) list.Add(entry);
    }

    private void TakeOutEntries(string name, JContainer entries)
    {
        JContainer unread = entries is JArray ? new JArray() : new JObject();
        foreach (var entry in entries.ToArray())
        {
            if (Reads(name, entries is JArray ? new JArray(entry) : new JObject(entry))) continue;
            entry.Remove();
            unread.Add(entry);
        }
        if (unread.HasValues) Unread[name] = unread;
    }

    private bool HoldsEntries(string name) =>
        (contracts.ResolveContract(type) as JsonObjectContract)?.Properties.GetClosestMatchProperty(name) is { } member
        && contracts.ResolveContract(member.PropertyType!) is JsonDictionaryContract or JsonArrayContract;

    private bool Reads(string name, JToken value)
    {
        try
        {
            read(new JObject(new JProperty(name, value)));
            return true;
        }
        catch (Exception)
        {
            return false;
        }
    }
}
