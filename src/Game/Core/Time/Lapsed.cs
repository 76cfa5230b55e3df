namespace Zimoweave;

/// <summary>
/// What time has taken from the player: records as they were just before. If the clock had been ahead, they take it
/// back.
/// </summary>
public sealed class Lapsed : SaveData<Lapsed>
{
    public sealed class Loss
    {
        public string Record = "", Text = "";
        /// <summary>UTC. None: it wasn't lost, but is of a day or a run that is still to come.</summary>
        public DateTime? At;
    }

    private const int KeptOfEach = 4;

    public List<Loss> Losses = [];

    private static Lapsed All => SaveSystem.GetData<Lapsed>();

    /// <summary>To be called before a record loses something only because it is late.</summary>
    public static void Keep(SaveData record) => All.Add(record, Util.DateUtcNow);

    /// <summary>It began too early: when its time has come, <see cref="Recall"/> finds it.</summary>
    public static void PutOff(SaveData record) => All.Add(record, null);

    private void Add(SaveData record, DateTime? at)
    {
        string name = RecordNames.NameOf(record.GetType());
        Losses.RemoveAll(loss => loss.At < SaveSystem.GetData<SteadyClock>().Reach);
        var known = Losses.Where(loss => loss.Record == name && loss.At.HasValue == at.HasValue).ToArray();
        if (known.Length == KeptOfEach) Losses.Remove(known[1]);            // the first is what it was in the end
        Losses.Add(new() { Record = name, Text = RecordText.WriteForServer(record), At = at });
        Save();
    }

    public static T? Recall<T>(Predicate<T> isIt) where T : SaveData
    {
        if (Find(isIt) is not var (loss, record)) return null;
        All.Losses.Remove(loss);
        All.Save();
        return record;
    }

    public static bool Has<T>(Predicate<T> isIt) where T : SaveData => Find(isIt) != null;

    private static (Loss, T)? Find<T>(Predicate<T> isIt) where T : SaveData
    {
        string name = RecordNames.NameOf(typeof(T));
        foreach (var loss in All.Losses.Where(loss => loss.At == null && loss.Record == name))
            if (RecordText.Read(loss.Text, typeof(T)) is T record && isIt(record)) return (loss, record);
        return null;
    }

    /// <summary>What was lost at a moment that is still to come is given back, the last loss first.</summary>
    internal static void GiveBack()
    {
        bool isAny = false;
        while (All.Losses.FindLast(loss => loss.At > Util.DateUtcNow) is { } loss)
        {
            isAny = All.Losses.Remove(loss);
            if (RecordNames.TypeOf(loss.Record) is { } type)
                Log.Guard(() => SaveSystem.RecordOf(type).TakeBack(RecordText.Read(loss.Text, type)!), loss.Record);
        }
        if (!isAny) return;
        All.Save();
        EventsManager.Instance.LookAgain();
    }
}
