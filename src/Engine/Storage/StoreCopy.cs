using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Engine;

/// <summary>
/// One of the files that each hold the whole store. Every writing is one transaction, on disk when it returns, and
/// seals the file: the seal tells which writing it was, and whether anything has changed since.
/// </summary>
internal sealed class StoreCopy(string path)
{
    private const string SealKey = "";
    private SqliteConnection? connection;
    private bool isStrange;                         // something may be in it that nobody has read

    /// <summary>What was read of it.</summary>
    internal readonly Dictionary<string, object> Rows = [];
    /// <summary>The names that it doesn't hold as they should be.</summary>
    internal readonly HashSet<string> Missing = [];
    /// <summary>The larger, the newer; 0 when nothing is in it.</summary>
    internal long Number { get; private set; }
    internal StoreTrouble Trouble { get; private set; }
    internal bool IsWhole => Trouble == StoreTrouble.None && Number > 0;

    /// <summary>Everything that can be read, also of a damaged file.</summary>
    internal void Read()
    {
        if (!File.Exists(path)) return;
        try
        {
            Open(SqliteOpenMode.ReadWrite);         // what a killed process left half done is taken back now
            if (IsEmpty()) return;
            ReadRows("ASC");
            CheckSeal();
        }
        catch (Exception e)
        {
            Fail(e);
            isStrange = true;
            if (Trouble == StoreTrouble.Damaged) Log.Guard(() => ReadRows("DESC"), path);   // what lies behind it
        }
        finally
        {
            Rows.Remove(SealKey);
            Close();
        }
    }

    /// <summary>Brings the file up to what it should hold. A damaged one is put aside, and a new one begun.</summary>
    internal bool Write(Dictionary<string, object> rows, long number)
    {
        for (int tries = 0; tries < 2; tries++)
            try
            {
                if (isStrange) PutAside(rows);
                if (connection == null) Create();
                WriteMissing(rows, number);
                (Number, Trouble) = (number, StoreTrouble.None);
                return true;
            }
            catch (Exception e)
            {
                Fail(e);
                Close();
                isStrange |= Trouble == StoreTrouble.Damaged;
                if (!isStrange) return false;
            }
        return false;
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
        // No power cut matters to what passes with the process: tests play thousands of such games.
        Run($"PRAGMA journal_mode = TRUNCATE; PRAGMA synchronous = {(Files.IsPassing(path) ? "OFF" : "FULL")};");
        Run("CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
    }

    /// <summary>The first start was ended, or the disk full, before there was a table.</summary>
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

    private void CheckSeal()
    {
        Number = Math.Min(Rows.Count, 1);           // stores were not always sealed
        if (!Rows.Remove(SealKey, out var seal)) return;
        string[] parts = $"{seal}".Split(' ');
        if (long.TryParse(parts[0], CultureInfo.InvariantCulture, out long number)) Number = number;
        if (parts[^1] != Sum(Rows)) throw new InvalidDataException("It is not as it was written");
    }

    private void WriteMissing(Dictionary<string, object> rows, long number)
    {
        const string replace = "REPLACE INTO preferences VALUES ($key, $value)";
        using var transaction = connection!.BeginTransaction();
        foreach (string key in Missing)
            if (rows.TryGetValue(key, out var value)) Run(replace, key, value);
            else Run("DELETE FROM preferences WHERE key = $key", key);
        Run(replace, SealKey, $"{number} {Sum(rows)}");
        transaction.Commit();
        Missing.Clear();
    }

    private static string Sum(Dictionary<string, object> rows)
    {
        ulong all = 0;
        foreach (var (key, value) in rows)
        {
            ulong row = 14695981039346656037;
            foreach (char c in key + '=' + Convert.ToString(value, CultureInfo.InvariantCulture))
                row = (row ^ c) * 1099511628211;
            all += row;
        }
        return all.ToString("x");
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
    private void PutAside(Dictionary<string, object> rows)
    {
        Close();
        string name = $"{Path.GetFileNameWithoutExtension(path)}-damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}.db";
        File.Move(path, Path.Combine(Path.GetDirectoryName(path)!, name));
        Missing.UnionWith(rows.Keys);
        isStrange = false;
    }

    private void Fail(Exception e)
    {
        var trouble = StoreTroubles.Of(e);
        if (trouble != Trouble) Log.Error(e, path);
        Trouble = trouble;
    }
}
