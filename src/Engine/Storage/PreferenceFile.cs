using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Stores the preferences in two files. Each holds everything, and they are written in turn, so that one is always
/// intact, whatever happens to the other.
/// </summary>
internal sealed class PreferenceFile(string folder)
{
    private readonly PreferenceCopy[] copies =
        [new(Path.Combine(folder, "preferences.db")), new(Path.Combine(folder, "preferences-2.db"))];
    /// <summary>The preferences as both files should hold them, by key.</summary>
    private Dictionary<string, object> rows = [];
    private bool isReadOnly;
    private StorageTrouble lastTrouble;

    /// <summary>
    /// Problems with the files, for the game's thread to report. None means that the last problem is over.
    /// </summary>
    internal readonly ConcurrentQueue<StorageTrouble> Troubles = [];

    /// <summary>
    /// Returns the content of the newest intact file. If there is none, everything that can still be read from both.
    /// </summary>
    internal Dictionary<string, object> Read()
    {
        foreach (var copy in copies) copy.Read();
        ChooseRows();
        foreach (var copy in copies)
        {
            foreach (string key in rows.Keys.Union(copy.Rows.Keys))
            {
                bool isSame = Equals(rows.GetValueOrDefault(key), copy.Rows.GetValueOrDefault(key));
                if (!isSame) copy.OutdatedKeys.Add(key);
            }
            copy.Rows.Clear();
            if (copy.Trouble == StorageTrouble.None) continue;
            Report(copy.Trouble);
            // The file couldn't be opened, and no other copy is intact. Nothing may be written over it, because the
            // next start may be able to read it.
            isReadOnly |= copy.Trouble != StorageTrouble.Damaged && !Array.Exists(copies, other => other.IsIntact);
        }
        return new(rows);
    }

    private void ChooseRows()
    {
        var newestLast = copies.OrderBy(copy => copy.WriteNumber).ToArray();
        var newestIntact = newestLast.LastOrDefault(copy => copy.IsIntact);
        if (newestIntact != null)
        {
            rows = new(newestIntact.Rows);
            return;
        }
        foreach (var copy in newestLast)
            foreach (var (key, value) in copy.Rows) rows[key] = value;
    }

    /// <summary>
    /// Writes the changes, together with earlier ones that couldn't be written. A value of null removes the entry.
    /// </summary>
    internal void Write(IEnumerable<KeyValuePair<string, object?>> changes)
    {
        foreach (var (key, value) in changes)
        {
            if (value == null) rows.Remove(key);
            else rows[key] = value;
            foreach (var copy in copies) copy.OutdatedKeys.Add(key);
        }
        bool isWritten = Array.Exists(copies, copy => copy.OutdatedKeys.Count == 0);
        if (isReadOnly || isWritten) return;
        var oldestFirst = copies.OrderBy(copy => copy.IsIntact ? copy.WriteNumber : 0).ToArray();
        foreach (var copy in oldestFirst)
        {
            if (!Update(copy)) continue;
            Report(StorageTrouble.None);
            return;
        }
        Report(copies[0].Trouble);
    }

    /// <summary>Stops all writing, because another running game uses these files.</summary>
    internal void StopWriting()
    {
        isReadOnly = true;
        Troubles.Enqueue(StorageTrouble.InUse);
    }

    /// <summary>Brings both files to the same state and closes them.</summary>
    internal void Close()
    {
        foreach (var copy in copies)
        {
            if (!isReadOnly && copy.OutdatedKeys.Count > 0) Update(copy);
            copy.Close();
        }
    }

    /// <summary>Returns false if the file can't be written.</summary>
    private bool Update(PreferenceCopy copy) => copy.Write(rows, copies.Max(other => other.WriteNumber) + 1);

    private void Report(StorageTrouble trouble)
    {
        if (trouble == lastTrouble) return;
        lastTrouble = trouble;
        Troubles.Enqueue(trouble);
    }
}
