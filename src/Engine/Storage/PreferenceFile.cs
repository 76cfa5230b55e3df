using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// The files under the preferences: two that each hold everything, written in turn, so that one is whole whatever
/// happens to the other.
/// </summary>
internal sealed class PreferenceFile(string folder)
{
    private readonly StoreCopy[] copies =
        [new(Path.Combine(folder, "preferences.db")), new(Path.Combine(folder, "preferences-2.db"))];
    private Dictionary<string, object> rows = [];       // what they should hold
    private bool unread;
    private StoreTrouble last;

    /// <summary>What went wrong, and None when all is well again: for the game's thread to take.</summary>
    internal readonly ConcurrentQueue<StoreTrouble> Troubles = [];

    /// <summary>The newest whole copy; if none is, everything that can be read of them.</summary>
    internal Dictionary<string, object> Read()
    {
        foreach (var copy in copies) copy.Read();
        var newestLast = copies.OrderBy(copy => copy.Number).ToArray();
        if (newestLast.LastOrDefault(copy => copy.IsWhole) is { } whole) rows = new(whole.Rows);
        else
            foreach (var (key, value) in newestLast.SelectMany(copy => copy.Rows)) rows[key] = value;
        foreach (var copy in copies)
        {
            copy.Missing.UnionWith(rows.Keys.Union(copy.Rows.Keys)
                .Where(key => !Equals(rows.GetValueOrDefault(key), copy.Rows.GetValueOrDefault(key))));
            copy.Rows.Clear();
            if (copy.Trouble == StoreTrouble.None) continue;
            Tell(copy.Trouble);
            // It holds what nobody has seen: the next start may read it.
            unread |= copy.Trouble != StoreTrouble.Damaged && !Array.Exists(copies, other => other.IsWhole);
        }
        return new(rows);
    }

    /// <summary>
    /// Writes the changes, and with them what couldn't be written before. A value of null removes its row.
    /// </summary>
    internal void Write(IEnumerable<KeyValuePair<string, object?>> changes)
    {
        foreach (var (key, value) in changes)
        {
            if (value == null) rows.Remove(key);
            else rows[key] = value;
            foreach (var copy in copies) copy.Missing.Add(key);
        }
        if (unread || Array.Exists(copies, copy => copy.Missing.Count == 0)) return;
        foreach (var copy in copies.OrderBy(copy => copy.IsWhole ? copy.Number : 0).ToArray())
            if (Update(copy))
            {
                Tell(StoreTrouble.None);
                return;
            }
        Tell(copies[0].Trouble);
    }

    /// <summary>From now on nothing is written.</summary>
    internal void Leave()
    {
        unread = true;
        Troubles.Enqueue(StoreTrouble.InUse);
    }

    /// <summary>At the end both hold the same.</summary>
    internal void Close()
    {
        foreach (var copy in copies)
        {
            if (!unread && copy.Missing.Count > 0) Update(copy);
            copy.Close();
        }
    }

    private bool Update(StoreCopy copy) => copy.Write(rows, copies.Max(c => c.Number) + 1);

    private void Tell(StoreTrouble trouble)
    {
        if (trouble != last) Troubles.Enqueue(last = trouble);
    }
}
