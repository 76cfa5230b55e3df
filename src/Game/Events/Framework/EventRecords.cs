namespace Zimoweave;

/// <summary>The way of the players' event records to the server and back, by the names of their kinds.</summary>
public static class EventRecords
{
    private static WebServiceController Web => WebServiceController.Instance;
    internal static PlayerEventData Of(string kind) => (PlayerEventData)SaveSystem.RecordOf(RecordNames.TypeOf(kind)!);

    private static bool Exists(string kind) => RecordNames.TypeOf(kind)?.IsSubclassOf(typeof(PlayerEventData)) == true;

    /// <summary>All that there are; what has no end, such as the club, is kept apart.</summary>
    public static IEnumerable<string> Kinds(bool timed) =>
        RecordNames.All.Where(kind => Exists(kind) && Of(kind).IsTimed == timed);

    /// <summary>The server has the record like this now. Where did it stand there before?</summary>
    internal static string? Tell(PlayerEventData record) => (record.IsTimed ? Buckets.Events : Buckets.NonTimedEvents)
        .Marks.Tell(RecordNames.NameOf(record.GetType()), record);

    internal static void Send(PlayerEventData record)
    {
        string kind = RecordNames.NameOf(record.GetType());
        Web.Request(record.IsTimed ? Web.SavePlayerEventData(kind) : Web.SavePlayerNonTimedEventData(kind));
    }

    public static IEnumerable<(string, string?)> Write(string kind) => [(kind, Of(kind).ForServer())];

    /// <summary>
    /// Puts the records that the server kept in the place of ours, each by itself; the events see where they stand now.
    /// </summary>
    public static void Read(Dictionary<string, string> texts)
    {
        foreach (var (kind, text) in texts)
            if (Exists(kind)) Log.Guard(() => Of(kind).TakeOver(text), $"Error in deserializing data for {kind}");
        Log.Guard(OnboardingEvents.JoinFromElsewhere, "first events");
        foreach (var one in EventsManager.Instance.All)
            if (texts.ContainsKey(one.Kind)) Log.Guard(one.Check, one.Name);
    }
}
