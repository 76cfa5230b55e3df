namespace Zimoweave;

/// <summary>
/// Hands out the player's records, one of each class, and has the changed ones written when a frame ends: all of a
/// frame together, or none.
/// </summary>
public sealed partial class SaveSystem : PersistentSingleton<SaveSystem>
{
    private readonly List<SaveData> records = [];
    private readonly Dictionary<string, SaveData> flagged = [];
    private int holds;
    private bool urgent;

    protected override void OnInstanceSet()
    {
        _ = Preferences.Current;            // made before, so that it ends after
        ReadIndex();
        App.Current.Judge = Clock.Read;
        Listen(App.Current.FrameEnd, _ =>
        {
            Clock.PutRight();
            Flush(atOnce: false);
        });
    }

    private static SteadyClock Clock => GetData<SteadyClock>();

    /// <summary>The player's record of this class; a new one starts with its defaults.</summary>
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

    /// <summary>
    /// Marks a record to be written at the end of this frame. A new instance takes the old one's place.
    /// </summary>
    public static void SaveLocal(SaveData record) => Instance.Flag(record);
    public static void Save(SaveData record, bool saveOnline) => SaveLocal(record);

    public static void SaveAll(bool saveOnline)
    {
        foreach (var record in Instance.records.ToArray()) SaveLocal(record);
    }

    /// <summary>
    /// Writes what is marked, and waits for the disk: for moments after which the game may be killed.
    /// </summary>
    public static void ForceFlaggedSaves() => Instance.Flush(atOnce: true);

    /// <summary>Has what is marked written without waiting: for what mustn't be left behind by another step.</summary>
    public static void WriteFlagged() => Instance.Flush(atOnce: false);

    /// <summary>
    /// Nothing is written until this ends, at the latest with its owner: a payment and what it buys reach the disk
    /// together. <c>using var hold = SaveSystem.Hold(this, "buying energy");</c>
    /// </summary>
    public static Lease Hold(Owner owner, string why)
    {
        var system = Instance;
        system.holds++;
        Preferences.Current.Deferred = true;
        return owner.Lease(why, system.Release);
    }

    private void Release()
    {
        if (--holds > 0) return;
        Preferences.Current.Deferred = false;
        if (urgent || Ended) Flush(atOnce: true);
    }

    /// <summary>Something that the player owns is not yet on its way to the disk.</summary>
    public static bool HasUnsaved =>
        Instance.holds > 0 || Instance.flagged.Count > 0 || Preferences.Current.HasChanges;

    protected override void OnEnd()
    {
        base.OnEnd();
        Flush(atOnce: true);
    }

    /// <summary>Takes a record out of the store; what is in memory stays.</summary>
    public static void Clear(SaveData record)
    {
        if (!WritesDisabled) Preferences.Current.Delete(RecordNames.NameOf(record.GetType()));
    }

    private void Flag(SaveData record)
    {
        Track(record);
        if (writesDisabled) return;
        flagged[RecordNames.NameOf(record.GetType())] = record;
        if (Ended) Flush(atOnce: true);         // no frame will come
    }

    private void Track(SaveData record)
    {
        int at = records.FindIndex(r => r.GetType() == record.GetType());
        if (at < 0) records.Add(record);
        else records[at] = record;
    }

    private void Flush(bool atOnce)
    {
        urgent |= atOnce && holds > 0;
        if (holds > 0 || !atOnce && flagged.Count == 0 && !Preferences.Current.HasChanges) return;
        urgent = false;
        var marked = flagged.ToArray();
        flagged.Clear();
        foreach (var (key, record) in marked) Log.Guard(() => Store(key, record), key);
        bool isNew = marked.Length > 0 && Preferences.Current.HasChanges;
        if (isNew) Store(nameof(SteadyClock), Clock);                                   // it has seen all that is stored
        bool isFirst = keys.Count > 0 && !SaveStorageGuard.DeviceHasSave;
        if (atOnce) Preferences.Current.Commit();
        else Preferences.Current.CommitSoon();
        if (isFirst) SaveStorageGuard.MarkDeviceHasSave(Preferences.Current.Written);
    }

    private void Store(string key, SaveData record)
    {
        Preferences.Current.Set(key, RecordText.Write(record.ForStore()));
        if (keys.Contains(key)) return;
        keys.Add(key);
        WriteIndex();
    }
}
