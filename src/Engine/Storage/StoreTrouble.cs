using Microsoft.Data.Sqlite;

namespace Engine;

/// <summary>Why the player's folder doesn't keep what it is given.</summary>
public enum StoreTrouble
{
    None,
    /// <summary>The file was damaged. It was put aside; what could be read, or its second copy, goes on.</summary>
    Damaged,
    DiskFull,
    ReadOnly,
    /// <summary>Another window of the game keeps its things there.</summary>
    InUse,
    Other,
}

internal static class StoreTroubles
{
    internal static StoreTrouble Of(Exception e) => e switch
    {
        SqliteException { SqliteErrorCode: 1 or 11 or 26 } => StoreTrouble.Damaged, // no table, corrupt, no database
        InvalidDataException => StoreTrouble.Damaged,
        SqliteException { SqliteErrorCode: 13 } => StoreTrouble.DiskFull,
        SqliteException { SqliteErrorCode: 3 or 8 or 14 } => StoreTrouble.ReadOnly,     // may not write, may not open
        UnauthorizedAccessException => StoreTrouble.ReadOnly,
        _ => StoreTrouble.Other,
    };
}
