using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Zimoweave;

/// <summary>
/// Removes from a record's text what this version can't read, such as a later version's currency, so that the rest can
/// still be loaded.
/// </summary>
internal sealed class RecordRepair(Type type, IContractResolver contracts, Action<JObject> read)
{
    /// <summary>What was removed, at its original place.</summary>
    public readonly JObject UnreadableParts = [];

    /// <summary>
    /// Removes all members that can't be read. Lists and tables lose only the entries that can't be read.
    /// </summary>
    public void RemoveUnreadable(JObject record)
    {
        foreach (var member in record.Properties().ToArray())
        {
            if (CanRead(member.Name, member.Value)) continue;
            if (member.Value is JContainer entries && HoldsEntries(member.Name))
                RemoveUnreadableEntries(member.Name, entries);
            if (CanRead(member.Name, member.Value)) continue;
            UnreadableParts[member.Name] = member.Value;
            member.Remove();
        }
    }

    /// <summary>
    /// Adds what was removed to the record's text again, because a later version may be able to read it. Values that
    /// exist now are kept, and entries of lists are added at the end.
    /// </summary>
    public static void RestoreUnreadable(JObject unread, JObject record)
    {
        foreach (var (name, value) in unread)
        {
            if (!record.TryGetValue(name, out var current)) record[name] = value;
            else if (value is JObject unreadTable && current is JObject table) RestoreUnreadable(unreadTable, table);
            else if (value is JArray unreadEntries && current is JArray list)
            {
                foreach (var entry in unreadEntries) list.Add(entry);
            }
        }
    }

    private void RemoveUnreadableEntries(string name, JContainer entries)
    {
        JContainer unread = entries is JArray ? new JArray() : new JObject();
        foreach (var entry in entries.ToArray())
        {
            if (CanRead(name, entries is JArray ? new JArray(entry) : new JObject(entry))) continue;
            entry.Remove();
            unread.Add(entry);
        }
        if (unread.HasValues) UnreadableParts[name] = unread;
    }

    /// <summary>True if the member of this name is a list or a table.</summary>
    private bool HoldsEntries(string name)
    {
        var members = (contracts.ResolveContract(type) as JsonObjectContract)?.Properties;
        if (members?.GetClosestMatchProperty(name) is not { } member) return false;
        return contracts.ResolveContract(member.PropertyType!) is JsonDictionaryContract or JsonArrayContract;
    }

    private bool CanRead(string name, JToken value)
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
