using Microsoft.Data.Sqlite;

namespace Engine;

/// <summary>The problems that can occur with the files of the preferences.</summary>
public enum StorageTrouble
{
    None,
    /// <summary>
    /// The file was damaged. It has been renamed, and the game goes on with the second copy, or with what could still
    /// be read.
    /// </summary>
    Damaged,
    DiskFull,
    ReadOnly,
    /// <summary>Another running game uses the same folder.</summary>
    InUse,
    Other,
}

internal static class StorageTroubles
{
    internal static StorageTrouble Of(Exception e) => e switch
    {
        SqliteException { SqliteErrorCode: 1 or 11 or 26 } => StorageTrouble.Damaged, // no table, corrupt, no database
        InvalidDataException => StorageTrouble.Damaged,
        SqliteException { SqliteErrorCode: 13 } => StorageTrouble.DiskFull,
        SqliteException { SqliteErrorCode: 3 or 8 or 14 } => StorageTrouble.ReadOnly,  // may not write, may not open
        UnauthorizedAccessException => StorageTrouble.ReadOnly,
        _ => StorageTrouble.Other,
    };
}
