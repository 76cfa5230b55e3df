using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;

namespace Engine;

/// <summary>The file under the preferences. Each write is one transaction, and on disk when it returns.</summary>
internal sealed class PreferenceFile(string folder)
{
    private readonly string path = Path.Combine(folder, "preferences.db");
    private readonly Dictionary<string, object> rows = [];      // what the file should hold
    private readonly HashSet<string> missing = [];              // the names that it doesn't hold so yet
    private SqliteConnection? connection;
    private bool damaged, unread;
    private StoreTrouble last;

    /// <summary>What went wrong, for the game's thread to take.</summary>
    internal readonly ConcurrentQueue<StoreTrouble> Troubles = [];

    /// <summary>Everything that can be read, also of a damaged file.</summary>
    internal Dictionary<string, object> Read()
    {
        if (!File.Exists(path)) return [];
        try
        {
            Open(SqliteOpenMode.ReadWrite);         // what a killed process left half done is taken back now
            ReadRows("ASC");
        }
        catch (Exception e)
        {
            Fail(e);
            unread = !damaged;
            if (damaged) try { ReadRows("DESC"); } catch (SqliteException) { }      // what lies behind the damage
        }
        Close();
        return new(rows);
    }

    /// <summary>
    /// Writes the changes, and with them what couldn't be written before. A value of null removes its row.
    /// </summary>
    internal void Write(IEnumerable<KeyValuePair<string, object?>> changes)
    {
        foreach (var (key, value) in changes)
        {
            if (value == null) rows.Remove(key); else rows[key] = value;
            missing.Add(key);
        }
        if (unread) return;                         // it holds what nobody has seen: the next start may read it
        for (int tries = 0; tries < 2 && missing.Count > 0; tries++)
            try
            {
                if (damaged) PutAside();
                if (connection == null) Create();
                WriteMissing();
                last = StoreTrouble.None;
            }
            catch (Exception e)
            {
                Fail(e);
                Close();
                if (!damaged) return;               // a damaged file is replaced at once
            }
    }

    /// <summary>From now on nothing is written.</summary>
    internal void Leave()
    {
        unread = true;
        Troubles.Enqueue(StoreTrouble.InUse);
    }

    internal void Close()
    {
        connection?.Dispose();
        connection = null;
    }

    private void Open(SqliteOpenMode mode)
    {
        var file = new SqliteConnectionStringBuilder { DataSource = path, Mode = mode, Pooling = false };
        connection = new(file.ToString());
        connection.Open();
    }

    private void Create()
    {
        Directory.CreateDirectory(folder);
        Open(SqliteOpenMode.ReadWriteCreate);
        Run("PRAGMA journal_mode = TRUNCATE; PRAGMA synchronous = FULL;");
        Run("CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
    }

    private void ReadRows(string order)
    {
        using var command = connection!.CreateCommand();
        command.CommandText = $"SELECT key, value FROM preferences ORDER BY key {order}";
        using var reader = command.ExecuteReader();
        while (reader.Read()) rows[reader.GetString(0)] = reader.GetValue(1);
    }

    private void WriteMissing()
    {
        using var transaction = connection!.BeginTransaction();
        foreach (string key in missing)
            if (rows.TryGetValue(key, out var value)) Run("REPLACE INTO preferences VALUES ($key, $value)", key, value);
            else Run("DELETE FROM preferences WHERE key = $key", key);
        transaction.Commit();
        missing.Clear();
    }

    private void Run(string sql, string? key = null, object? value = null)
    {
        using var command = connection!.CreateCommand();
        command.CommandText = sql;
        if (key != null) command.Parameters.AddWithValue("$key", key);
        if (value != null) command.Parameters.AddWithValue("$value", value);
        command.ExecuteNonQuery();
    }

    /// <summary>Nothing is ever written over a damaged file: somebody may still get more out of it.</summary>
    private void PutAside()
    {
        Close();
        File.Move(path, Path.Combine(folder, $"preferences-damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}.db"));
        missing.UnionWith(rows.Keys);
        damaged = false;
    }

    private void Fail(Exception e)
    {
        var trouble = StoreTroubles.Of(e);
        damaged |= trouble == StoreTrouble.Damaged;
        if (trouble == last) return;
        Troubles.Enqueue(last = trouble);
        Log.Error(e, path);
    }
}
