/*
 * Turns each event into a record with an id, a time, a priority, a schema, data and contexts, and
 * hands it to AnalyticsGateway for the collector. Init fills the device context, listens for
 * session starts, session ends and the quitting of the app, and then reports a login; until it has
 * run, the device context is empty. All reports go through LogEvent, which also keeps the event
 * index and the last event's name in the preferences, so that the next event can state its place
 * in the order, even in a later run.
 */
namespace Zimoweave;

/// <summary>
/// Sends events to the collector, with their schema and their position in the player's session. Also reports when a
/// session begins and ends.
/// </summary>
public sealed class ClientTracker : PersistentSingleton<ClientTracker>
{
    private const string SchemaVendor = "com.zimoweave", AppID = "zimoweave";
    /// <summary>
    /// Renaming a key loses its stored value: a known player would register again, or the event
    /// index would restart at 0.
    /// </summary>
    private const string RegistrationTimeKey = "registrationTime", EventIndexKey = "eventIndex",
        LastEventKey = "lastEvent", InstallationIdKey = "installationId";

    private NamedValues deviceContext = [];
    private long lastEventTime;

    private static Preferences Store => Preferences.Current;
    private static SessionManager Session => SessionManager.Instance;

    /// <summary>A random id for this installation, used instead of anything that identifies the machine.</summary>
    public static string InstallationId
    {
        get
        {
            // The id is created at the first read and stored, so later runs get the same one until
            // ForgetInstallation deletes it.
            if (!Store.Has(InstallationIdKey)) Store.Set(InstallationIdKey, $"{Guid.NewGuid()}");
            return Store.GetString(InstallationIdKey);
        }
    }

    public static void ForgetInstallation() => Store.Delete(InstallationIdKey);

    /// <summary>When the first event of all was sent, in milliseconds since 1970; 0 before that.</summary>
    public static long GetRegistrationTime() => Store.GetInt(RegistrationTimeKey);

    public void Init()
    {
        deviceContext = DeviceInfo.Describe();
        Listen(Session.onSessionStarted, ReportSessionStart);
        Listen(Session.onSessionEnded, secondsAgo => ReportSessionEnd(isTimeout: true, secondsAgo));
        Listen(AppFocusManager.Instance.onAppQuit, () => ReportSessionEnd(isTimeout: false));
        // The time is stored only after LogEvent returns, so an exception there leaves it at 0 and
        // the next Init registers again. The registration goes before the login and so gets the
        // lower event index.
        if (GetRegistrationTime() == 0)
        {
            LogEvent("registration", "1-0-1", [("store", $"{Util.GetStore}"), Platform], 100, deviceContext);
            Store.Set(RegistrationTimeKey, ToMilliseconds(App.Current.UtcNow));
        }
        ReportSessionStart();
    }

    private static NamedValue Platform => ("device_platform", DeviceInfo.Platform);

    private void ReportSessionStart() => LogEvent("login", "1-0-1", [("store", $"{Util.GetStore}"),
        ("previous_session_id", Session.sessionData.PreviousSessionId), Platform], 1000, deviceContext);

    /// <param name="secondsAgo">How many seconds ago the session ended.</param>
    private void ReportSessionEnd(bool isTimeout, double secondsAgo = 0) => LogEvent("logout", "1-0-0",
        [("last_event_time", lastEventTime), ("timeout", isTimeout)], 100, secondsAgo: secondsAgo);

    public void LogEvent(string name, string schemaVersion, NamedValues parameters, int priority,
        NamedValues? deviceContext = null, double secondsAgo = 0)
    {
        var eventContext = MakeEventContext(Session.Duration - secondsAgo);
        NamedValues[] contexts = deviceContext == null ? [eventContext]
            : [eventContext, MakeRecord("device_context", "1-0-0", deviceContext)];
        // A logout has already copied the old value into its last_event_time parameter, so it
        // still names the event before it. With secondsAgo = 30, an event sent at 12:00:30 is
        // stamped 12:00:00.
        lastEventTime = ToMilliseconds(App.Current.UtcNow.AddSeconds(-secondsAgo));
        AnalyticsGateway.Send(AnalyticsService.collector, name, ("id", Guid.NewGuid()), ("tstamp", lastEventTime),
            ("priority", priority), ("schema", SchemaUri(name, schemaVersion)), ("data", FlattenTables(parameters)),
            ("contexts", contexts));
        // This must come after MakeEventContext, which reads the old name as previous_event;
        // otherwise each event would name itself.
        Store.Set(LastEventKey, name);
        Session.NoteActivity();
    }

    private static NamedValues MakeEventContext(double sessionTime)
    {
        // The index is raised before the event is sent, so a failed send leaves a gap and not a
        // duplicate.
        long index = Store.GetInt(EventIndexKey);
        Store.Set(EventIndexKey, index + 1);
        return MakeRecord("event_context", "1-0-1",
        [
            ("event_index", index), ("event_session_index", Session.sessionData.SessionIndex),
            ("previous_event", Store.Has(LastEventKey) ? Store.GetString(LastEventKey) : null), ("sandbox_mode", false),
            ("session_id", Session.GetSessionID), ("session_time", (float)sessionTime),
        ]);
    }

    private static NamedValues MakeRecord(string name, string version, NamedValues data) =>
        [("schema", SchemaUri(name, version)), ("data", data)];

    /// <summary>
    /// The login event, for example, gives iglu:com.zimoweave.zimoweave/login/jsonschema/1-0-1.
    /// </summary>
    private static string SchemaUri(string name, string version) =>
        $"iglu:{SchemaVendor}.{AppID}/{name}/jsonschema/{version}";

    /// <summary>
    /// The time must be marked as UTC, because DateTimeOffset takes an unspecified kind as local
    /// time.
    /// </summary>
    private static long ToMilliseconds(DateTime time) => new DateTimeOffset(time).ToUnixTimeMilliseconds();

    /// <summary>Leaves out parameters without a value, and turns nested tables into lists of keys and values.</summary>
    private static NamedValues FlattenTables(NamedValues parameters) =>
        [.. parameters.Where(parameter => parameter.Value != null).Select(FlattenTable)];

    /// <summary>
    /// A parameter a with the table x = 1, y = 2 becomes a list of two entries: key x, value 1 and
    /// key y, value 2. Only this one level is converted, and null values inside the table stay.
    /// </summary>
    private static NamedValue FlattenTable(NamedValue parameter) =>
        parameter.Value is NamedValues table ? (parameter.Name, table.Select(MakeEntry).ToArray()) : parameter;

    private static NamedValues MakeEntry(NamedValue parameter) =>
        [("key", parameter.Name), ("value", parameter.Value)];
}
