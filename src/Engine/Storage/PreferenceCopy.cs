using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Engine;

/// <summary>
/// One of the files that each hold all preferences. Each write is one transaction, which is on the disk when the call
/// returns. It also renews a row with the number of the write, which tells which file is newer, and a checksum, which
/// tells whether the file is intact.
/// </summary>
internal sealed class PreferenceCopy(string path)
{
    private const string ChecksumKey = "";
    private SqliteConnection? connection;
    /// <summary>
    /// True if the file may contain something that couldn't be read. The next write then starts a new file.
    /// </summary>
    private bool mayBeDamaged;

    /// <summary>The content that was read from the file.</summary>
    internal readonly Dictionary<string, object> Rows = [];
    /// <summary>The names of all values that are out of date in this file.</summary>
    internal readonly HashSet<string> OutdatedKeys = [];
    /// <summary>The number of the last write: the larger, the newer. 0 if the file is empty.</summary>
    internal long WriteNumber { get; private set; }
    internal StorageTrouble Trouble { get; private set; }
    internal bool IsIntact => Trouble == StorageTrouble.None && WriteNumber > 0;

    /// <summary>Reads everything that can be read, even from a damaged file.</summary>
    internal void Read()
    {
        if (!File.Exists(path)) return;
        try
        {
            Open(SqliteOpenMode.ReadWrite);  // SQLite now undoes what a killed process left unfinished
            if (IsEmpty()) return;
            ReadRows("ASC");
            VerifyChecksum();
        }
        catch (Exception e)
        {
            NoteTrouble(e);
            mayBeDamaged = true;
            // Reads again, now from the last row back to the damage.
            if (Trouble == StorageTrouble.Damaged) Log.Guard(() => ReadRows("DESC"), path);
        }
        finally
        {
            Rows.Remove(ChecksumKey);
            Close();
        }
    }

    /// <summary>
    /// Brings the file up to date. A damaged one is renamed, and a new one is started. Returns false if writing fails.
    /// </summary>
    internal bool Write(Dictionary<string, object> rows, long number)
    {
        bool isWritten = TryWrite(rows, number);
        if (!isWritten && mayBeDamaged) isWritten = TryWrite(rows, number);  // now with a new file
        return isWritten;
    }

    private bool TryWrite(Dictionary<string, object> rows, long number)
    {
        try
        {
            if (mayBeDamaged) RenameDamagedFile(rows);
            if (connection == null) Create();
            WriteOutdatedKeys(rows, number);
            WriteNumber = number;
            Trouble = StorageTrouble.None;
            return true;
        }
        catch (Exception e)
        {
            NoteTrouble(e);
            Close();
            mayBeDamaged |= Trouble == StorageTrouble.Damaged;
            return false;
        }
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
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Open(SqliteOpenMode.ReadWriteCreate);
        // Temporary files needn't survive a power cut. Tests play thousands of games with them, and are faster so.
        Run($"PRAGMA journal_mode = TRUNCATE; PRAGMA synchronous = {(Files.IsTemporary(path) ? "OFF" : "FULL")};");
        Run("CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
    }

    /// <summary>True if the file has no table yet, because the first start was killed or the disk was full.</summary>
    private bool IsEmpty()
    {
        using var command = connection!.CreateCommand();
        command.CommandText = "SELECT count(*) FROM sqlite_master";
        return command.ExecuteScalar() is 0L;
    }

    private void ReadRows(string order)
    {
        using var command = connection!.CreateCommand();
        command.CommandText = $"SELECT key, value FROM preferences ORDER BY key {order}";
        using var reader = command.ExecuteReader();
        while (reader.Read()) Rows[reader.GetString(0)] = reader.GetValue(1);
    }

    /// <summary>
    /// Reads the number of the last write, and fails if the rows aren't those that were written then.
    /// </summary>
    private void VerifyChecksum()
    {
        WriteNumber = Math.Min(Rows.Count, 1);  // earlier versions wrote no checksum: their files count as the oldest
        if (!Rows.Remove(ChecksumKey, out var checksumRow)) return;
        string[] parts = $"{checksumRow}".Split(' ');
        if (long.TryParse(parts[0], CultureInfo.InvariantCulture, out long number)) WriteNumber = number;
        if (parts[^1] != Checksum(Rows)) throw new InvalidDataException("It is not as it was written");
    }

    private void WriteOutdatedKeys(Dictionary<string, object> rows, long number)
    {
        const string replace = "REPLACE INTO preferences VALUES ($key, $value)";
        using var transaction = connection!.BeginTransaction();
        foreach (string key in OutdatedKeys)
            if (rows.TryGetValue(key, out var value)) Run(replace, key, value);
            else Run("DELETE FROM preferences WHERE key = $key", key);
        Run(replace, ChecksumKey, $"{number} {Checksum(rows)}");
        transaction.Commit();
        OutdatedKeys.Clear();
    }

    private static string Checksum(Dictionary<string, object> rows)
    {
        const ulong hashStart = 14695981039346656037, hashFactor = 1099511628211;  // FNV-1a
        ulong sum = 0;  // added up, so that the order of the rows doesn't matter
        foreach (var (key, value) in rows)
        {
            ulong rowHash = hashStart;
            foreach (char c in key + '=' + Convert.ToString(value, CultureInfo.InvariantCulture))
                rowHash = (rowHash ^ c) * hashFactor;
            sum += rowHash;
        }
        return sum.ToString("x");
    }

    private void Run(string sql, string? key = null, object? value = null)
    {
        using var command = connection!.CreateCommand();
        command.CommandText = sql;
        if (key != null) command.Parameters.AddWithValue("$key", key);
        if (value != null) command.Parameters.AddWithValue("$value", value);
        command.ExecuteNonQuery();
    }

    /// <summary>
    /// Renames a damaged file. It is never overwritten, because somebody may still get more data out of it.
    /// </summary>
    private void RenameDamagedFile(Dictionary<string, object> rows)
    {
        Close();
        string name = $"{Path.GetFileNameWithoutExtension(path)}-damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}.db";
        File.Move(path, Path.Combine(Path.GetDirectoryName(path)!, name));
        OutdatedKeys.UnionWith(rows.Keys);
        mayBeDamaged = false;
    }

    private void NoteTrouble(Exception e)
    {
        var trouble = StorageTroubles.Of(e);
        if (trouble != Trouble) Log.Error(e, path);
        Trouble = trouble;
    }
}
