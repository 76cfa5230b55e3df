namespace Zimoweave;

/// <summary>
/// Loads records. The save contains a list of their names, the index. It shows whether one of them was lost.
/// </summary>
public sealed partial class SaveSystem
{
    private const string KeysKey = "SaveKeys";

    /// <summary>The names of all records in the save.</summary>
    private readonly List<string> keys = [];
    /// <summary>The names of the records that are missing in a damaged save, or couldn't be read.</summary>
    private readonly HashSet<string> lostRecords = [];
    private bool writesDisabled;

    /// <summary>
    /// True if the save was found empty although there had been one. Nothing is written until the server has restored
    /// the records.
    /// </summary>
    public static bool WritesDisabled => Instance.writesDisabled;

    /// <summary>True if the saved record of this class couldn't be read, so that the player got a new one.</summary>
    public static bool WasSaveDropped(Type? record)
    {
        if (record == null) return false;
        bool wasRead = Instance.records.Exists(r => r.GetType() == record);
        if (!wasRead && Instance.ReadStored(record) is { } read) Instance.Track(read);
        return Instance.lostRecords.Contains(RecordNames.NameOf(record));
    }

    public static Type[] StoredRecords => [.. Instance.keys.Select(RecordNames.TypeOf).OfType<Type>()];

    /// <summary>Returns the saved text of every record, for the support team.</summary>
    public static Dictionary<string, string> GetAllData() =>
        Instance.keys.ToDictionary(key => key, key => Preferences.Current.GetString(key));

    private void ReadIndex()
    {
        foreach (string key in Preferences.Current.GetString(KeysKey).Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            if (keys.Contains(key)) Log.Error("Removed key: " + key);
            else keys.Add(key);
        }
        bool mayBeDamaged = keys.Count == 0 || keys.Exists(key => RecordNames.TypeOf(key) == null);
        if (mayBeDamaged) FindRecords();
        if (keys.Count > 0)
        {
            WriteIndex();
            SaveStorageGuard.MarkDeviceHasSave(Task.CompletedTask);
        }
        else if (SaveStorageGuard.IsEmptyReadSuspicious)
        {
            writesDisabled = true;
            Log.Error("[SaveGuard] Suspicious empty save index " +
                $"(protectedDataAvailable={SaveStorageGuard.IsProtectedDataAvailable}, " +
                $"deviceHasSave={SaveStorageGuard.DeviceHasSave}). " +
                "Disabling writes this session to protect existing data.");
            if (!WebServiceController.HasServer) ReenableWrites();  // no server could restore the records
        }
    }

    /// <summary>
    /// Completes the list of records from the save itself. If the save was damaged, the list may be lost or may contain
    /// unknown names, and some records may be lost with it.
    /// </summary>
    private void FindRecords()
    {
        bool isLost = keys.Count == 0;
        keys.AddRange([.. RecordNames.All.Where(Preferences.Current.Has).Except(keys)]);
        if (isLost && keys.Count > 0) lostRecords.UnionWith(RecordNames.All.Except(keys));
    }

    private void WriteIndex() => Preferences.Current.Set(KeysKey, string.Join('|', keys));

    /// <summary>Loads the saved record of a class, or of one that derives from it.</summary>
    private SaveData? ReadStored(Type type)
    {
        string? key = keys.Find(k => RecordNames.TypeOf(k) is { } stored && stored.IsAssignableTo(type));
        if (key == null) return null;
        if (!Preferences.Current.Has(key))
        {
            lostRecords.Add(key);  // lost with a part of a damaged save; the server may still have it
            return null;
        }
        string text = Preferences.Current.GetString(key);
        try
        {
            var record = RecordText.Read(text, RecordNames.TypeOf(key)!);
            // Not an error, but printed as one while debugging.
            DebugLogger.LogError(LoggingTopic.Misc, $"LOAD SUCCESSFUL {key} : {ForLog(key, text)}");
            if (record?.UnreadableParts != null) KeepUnreadText(key, text, $"{record.UnreadableParts}");
            return record;
        }
        catch (Exception e)
        {
            Log.Error(e, $"FAILED TO LOAD {key} : {ForLog(key, text)}");
            KeepUnreadText(key, text, e.Message);
            lostRecords.Add(key);
            keys.Remove(key);
            WriteIndex();
            return null;
        }
    }

    /// <summary>
    /// Keeps the player's settings out of the log, because they contain the id, which gives access to the account.
    /// </summary>
    private static string ForLog(string key, string text) => key == nameof(MyPlayerSave) ? "(the player)" : text;

    /// <summary>
    /// Keeps the old text of a record that can't be read completely, because the next save overwrites it. Another
    /// version may read more of it.
    /// </summary>
    private static void KeepUnreadText(string key, string text, string reason)
    {
        Log.Warn($"{key} is not read whole: {reason}");
        Preferences.Current.Set(key + ".unread", text);
    }

    /// <summary>
    /// Allows saving again and saves everything, after the server has restored the records. Returns false if saving
    /// wasn't blocked.
    /// </summary>
    public static bool TryReenableWritesAfterServerRestore() => WritesDisabled && Instance.ReenableWrites();

    private bool ReenableWrites()
    {
        writesDisabled = false;
        foreach (var record in records.ToArray()) Mark(record);
        Flush(waitsForDisk: true);
        Log.Error($"[SaveGuard] Write lock released after server restore; re-seeded {records.Count} save blobs, " +
            $"index now has {keys.Count} keys.");
        return true;
    }
}
