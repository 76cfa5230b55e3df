namespace Zimoweave;

/// <summary>
/// Keeps copies of records from just before the player lost something because time had passed. If it turns out that the
/// clock was ahead, the records get back what they have lost.
/// </summary>
public sealed class Lapsed : SaveData<Lapsed>
{
    public sealed class Loss
    {
        /// <summary>The name of the record, and its content as JSON.</summary>
        public string Record = "", Text = "";
        /// <summary>
        /// When the loss happened, in UTC. Null if nothing was lost: the record belongs to a day or a run that is still
        /// to come.
        /// </summary>
        public DateTime? At;
    }

    private const int MaxCopiesPerRecord = 4;

    public List<Loss> Losses = [];

    private static Lapsed Current => SaveSystem.GetData<Lapsed>();

    /// <summary>
    /// Must be called before a record loses something only because it is too late, in case the clock is ahead.
    /// </summary>
    public static void KeepCopy(SaveData record) => Current.Add(record, Util.DateUtcNow);

    /// <summary>
    /// Stores a record that has begun too early. When its time has come, <see cref="TakePostponed"/> finds it.
    /// </summary>
    public static void Postpone(SaveData record) => Current.Add(record, null);

    private void Add(SaveData record, DateTime? time)
    {
        string name = RecordNames.NameOf(record.GetType());
        Losses.RemoveAll(loss => loss.At < SaveSystem.GetData<SteadyClock>().EarliestReturn);
        var copies = Losses.Where(loss => loss.Record == name && loss.At.HasValue == time.HasValue).ToArray();
        // The first copy stays, because it is given back last and so counts in the end.
        if (copies.Length == MaxCopiesPerRecord) Losses.Remove(copies[1]);
        Losses.Add(new() { Record = name, Text = RecordText.WriteForServer(record), At = time });
        Save();
    }

    /// <summary>Returns a record that had begun too early, and removes it from here. Null if there is none.</summary>
    public static T? TakePostponed<T>(Predicate<T> matches) where T : SaveData
    {
        if (Find(matches) is not var (loss, record)) return null;
        Current.Losses.Remove(loss);
        Current.Save();
        return record;
    }

    public static bool Has<T>(Predicate<T> matches) where T : SaveData => Find(matches) != null;

    private static (Loss, T)? Find<T>(Predicate<T> matches) where T : SaveData
    {
        string name = RecordNames.NameOf(typeof(T));
        foreach (var loss in Current.Losses.Where(loss => loss.At == null && loss.Record == name))
            if (RecordText.Read(loss.Text, typeof(T)) is T record && matches(record)) return (loss, record);
        return null;
    }

    /// <summary>Gives back everything that was lost at a time that hasn't come yet, the last loss first.</summary>
    internal static void GiveBack()
    {
        bool hasRestored = false;
        while (Current.Losses.FindLast(loss => loss.At > Util.DateUtcNow) is { } loss)
        {
            Current.Losses.Remove(loss);
            hasRestored = true;
            if (RecordNames.TypeOf(loss.Record) is { } type)
                Log.Guard(() => SaveSystem.RecordOf(type).UndoClockError(RecordText.Read(loss.Text, type)!),
                    loss.Record);
        }
        if (!hasRestored) return;
        Current.Save();
        EventsManager.Instance.OnClockSetBack();
    }
}
