namespace Zimoweave;

/// <summary>
/// Sends the player's event records to the server and reads them from there. A record is identified by its kind, the
/// name under which it is stored.
/// </summary>
public static class EventRecords
{
    private static WebServiceController Web => WebServiceController.Instance;
    internal static PlayerEventData Of(string kind) => (PlayerEventData)SaveSystem.RecordOf(RecordNames.TypeOf(kind)!);

    private static bool IsEventRecord(string kind) =>
        RecordNames.TypeOf(kind)?.IsSubclassOf(typeof(PlayerEventData)) == true;

    /// <summary>Returns the names of the event records in one of the server's two groups.</summary>
    /// <param name="isTimed">True for events that end, false for those without an end, such as the club.</param>
    public static IEnumerable<string> Kinds(bool isTimed) =>
        RecordNames.All.Where(kind => IsEventRecord(kind) && Of(kind).IsTimed == isTimed);

    /// <summary>
    /// Notes that the server now has this record. Returns the progress (<see cref="SaveData.Revision"/>) that the
    /// server's copy had before, as far as this device knows.
    /// </summary>
    internal static string? ExchangeRevision(PlayerEventData record) =>
        (record.IsTimed ? Buckets.Events : Buckets.NonTimedEvents)
        .Marks.ExchangeRevision(RecordNames.NameOf(record.GetType()), record);

    internal static void Send(PlayerEventData record)
    {
        string kind = RecordNames.NameOf(record.GetType());
        Web.Request(record.IsTimed ? Web.SavePlayerEventData(kind) : Web.SavePlayerNonTimedEventData(kind));
    }

    /// <summary>Returns the fields that the server stores for a record: only one, with the record's name.</summary>
    public static IEnumerable<(string, string?)> WriteForServer(string kind) => [(kind, Of(kind).WriteForServer())];

    /// <summary>
    /// Merges the server's records into those of this device, then checks the events that they belong to. A record that
    /// can't be read doesn't keep the others from being read.
    /// </summary>
    public static void MergeServerCopies(Dictionary<string, string> texts)
    {
        foreach (var (kind, text) in texts)
            if (IsEventRecord(kind))
                Log.Guard(() => Of(kind).MergeServerCopy(text), $"Error in deserializing data for {kind}");
        Log.Guard(OnboardingEvents.ContinueFromOtherDevice, "first events");
        foreach (var liveEvent in EventsManager.Instance.All)
            if (texts.ContainsKey(liveEvent.Kind)) Log.Guard(liveEvent.UpdateRun, liveEvent.Name);
    }
}
