namespace Zimoweave;

/// <summary>
/// Holds the player's records, one of each class. Saving a record only marks it. At the end of the frame, the texts of
/// all marked records go to <see cref="Preferences"/>, which writes them to the disk together: all of them or none.
/// </summary>
public sealed partial class SaveSystem : PersistentSingleton<SaveSystem>
{
    private readonly List<SaveData> records = [];
    /// <summary>The records to be written at the end of this frame, by name.</summary>
    private readonly Dictionary<string, SaveData> markedRecords = [];
    /// <summary>The number of leases that delay saving (see DelaySaving).</summary>
    private int delayCount;
    /// <summary>True if somebody wanted to wait for the disk while saving was delayed.</summary>
    private bool isFlushPending;

    private static SteadyClock Clock => GetData<SteadyClock>();

    protected override void OnInstanceSet()
    {
        _ = Preferences.Current;  // created first, so that it ends last
        ReadIndex();
        App.Current.CorrectTime = Clock.CorrectTime;
        Listen(App.Current.FrameEnd, _ =>
        {
            Clock.RestoreLosses();
            Flush(waitsForDisk: false);
        });
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        Flush(waitsForDisk: true);
    }

    // ---- reading records
    /// <summary>Returns the player's record of this class, or a new one with default values.</summary>
    public static T GetData<T>() where T : SaveData, new() => (T)RecordOf(typeof(T));

    public static SaveData RecordOf(Type type)
    {
        var system = Instance;
        foreach (var record in system.records)
            if (type.IsInstanceOfType(record)) return record;
        var found = system.ReadStored(type) ?? (SaveData)Activator.CreateInstance(type)!;
        system.Track(found);
        return found;
    }

    /// <summary>Makes this the player's record of its class.</summary>
    private void Track(SaveData record)
    {
        int index = records.FindIndex(r => r.GetType() == record.GetType());
        if (index < 0) records.Add(record);
        else records[index] = record;
    }

    // ---- saving records
    /// <summary>
    /// Marks a record to be saved at the end of this frame. If it is a new instance, it replaces the old record.
    /// </summary>
    public static void SaveLocal(SaveData record) => Instance.Mark(record);

    /// <summary>
    /// Does the same as <see cref="SaveLocal"/>, whatever saveOnline says. Changes are sent by <see
    /// cref="WebServiceController.Upload"/>.
    /// </summary>
    public static void Save(SaveData record, bool saveOnline) => SaveLocal(record);

    /// <summary>Marks all records to be saved. Sends nothing, whatever saveOnline says.</summary>
    public static void SaveAll(bool saveOnline)
    {
        foreach (var record in Instance.records.ToArray()) SaveLocal(record);
    }

    private void Mark(SaveData record)
    {
        Track(record);
        if (writesDisabled) return;
        markedRecords[RecordNames.NameOf(record.GetType())] = record;
        if (Ended) Flush(waitsForDisk: true);  // there won't be another frame
    }

    /// <summary>Writes all marked records together, unless saving is delayed.</summary>
    private void Flush(bool waitsForDisk)
    {
        if (delayCount > 0)
        {
            isFlushPending |= waitsForDisk;
            return;
        }
        if (!waitsForDisk && markedRecords.Count == 0 && !Preferences.Current.HasChanges) return;
        isFlushPending = false;
        StoreMarkedRecords();
        bool isFirstSave = keys.Count > 0 && !SaveStorageGuard.DeviceHasSave;
        if (waitsForDisk) Preferences.Current.Commit();
        else Preferences.Current.CommitSoon();
        if (isFirstSave) SaveStorageGuard.MarkDeviceHasSave(Preferences.Current.WhenWritten);
    }

    private void StoreMarkedRecords()
    {
        var changedRecords = markedRecords.ToArray();
        markedRecords.Clear();
        foreach (var (key, record) in changedRecords) Log.Guard(() => Store(key, record), key);
        bool hasNewText = changedRecords.Length > 0 && Preferences.Current.HasChanges;
        if (hasNewText) Store(nameof(SteadyClock), Clock);  // must never be older than the other records
    }

    private void Store(string key, SaveData record)
    {
        Preferences.Current.Set(key, RecordText.Write(record.PrepareForSaving()));
        if (keys.Contains(key)) return;
        keys.Add(key);
        WriteIndex();
    }

    /// <summary>Deletes a record from the disk. The one in memory stays.</summary>
    public static void Clear(SaveData record)
    {
        if (!WritesDisabled) Preferences.Current.Delete(RecordNames.NameOf(record.GetType()));
    }

    // ---- saving earlier or later
    /// <summary>
    /// Saves all marked records and waits for the disk. For moments after which the game may be killed.
    /// </summary>
    public static void ForceFlaggedSaves() => Instance.Flush(waitsForDisk: true);

    /// <summary>
    /// Saves all marked records now instead of at the end of the frame, but doesn't wait for the disk.
    /// </summary>
    public static void WriteFlagged() => Instance.Flush(waitsForDisk: false);

    /// <summary>
    /// Delays all saving until the returned lease ends, at the latest with its owner, so that a payment and what it
    /// buys are saved together. <c>using var hold = SaveSystem.DelaySaving(this, "buying energy");</c>
    /// </summary>
    public static Lease DelaySaving(Owner owner, string reason)
    {
        var system = Instance;
        system.delayCount++;
        Preferences.Current.DefersCommits = true;
        return owner.Lease(reason, system.ResumeSaving);
    }

    private void ResumeSaving()
    {
        delayCount--;
        if (delayCount > 0) return;
        Preferences.Current.DefersCommits = false;
        if (isFlushPending || Ended) Flush(waitsForDisk: true);
    }

    /// <summary>True if something that the player owns isn't on its way to the disk yet.</summary>
    public static bool HasUnsaved =>
        Instance.delayCount > 0 || Instance.markedRecords.Count > 0 || Preferences.Current.HasChanges;
}
