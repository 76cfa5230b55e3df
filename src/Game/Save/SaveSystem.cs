namespace Zimoweave;

/// <summary>Hands out the player's records, one of each class, and writes the changed ones when a frame ends.</summary>
public sealed class SaveSystem : Owner
{
    private static SaveSystem It => App.One<SaveSystem>();

    private readonly List<SaveData> records = [];

    /// <summary>The player's record of this class; a new one starts with its defaults.</summary>
    public static T GetData<T>() where T : SaveData, new()
    {
        if (It.records.OfType<T>().FirstOrDefault() is { } held) return held;
        var made = new T();
        It.records.Add(made);
        return made;
    }

    /// <summary>Marks a record to be written at the end of this frame; another instance than the held one replaces it.</summary>
    [NotBuiltYet("the store on disk")]
    public static void Save(SaveData record, bool saveOnline)
    {
        int at = It.records.FindIndex(r => r.GetType() == record.GetType());
        if (at < 0) It.records.Add(record); else It.records[at] = record;
    }

    [NotBuiltYet("the store on disk")]
    public static void Clear(SaveData record) { }

    /// <summary>Writes what is marked now: for moments after which the app may be killed.</summary>
    [NotBuiltYet("the store on disk")]
    public static void ForceFlaggedSaves() { }

    /// <summary>Nothing is written until this ends: a payment and what it buys reach the disk together.</summary>
    [NotBuiltYet("the store on disk")]
    public static SaveHold Hold(Owner owner, string why) => new(owner, why);
}
