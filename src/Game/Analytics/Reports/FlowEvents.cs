/*
 * Holds technical events about errors and attribution, which all override the sinks of their base
 * class so that they go to the tracker.
 */
namespace Zimoweave;

public sealed class ErrorEvent(string error, string stackDump, string screen, string origin)
    : BaseAnalitycsEvent("error", "1-0-0", 100,
    ("error", error), ("screen", screen), ("origin", origin), ("stack_dump", stackDump))
{
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}

/// <summary>The id by which the attribution service knows this installation.</summary>
public sealed class SetAttributionIdEvent() : BaseAnalitycsEvent("set_vantero_id",
    ("vantero_id", ClientTracker.InstallationId))
{
    /// <summary>
    /// The id is read while the event is constructed, so it is the one that ClientTracker has at
    /// that moment.
    /// </summary>
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}

public sealed class AttributionStartedEvent(bool started) : BaseAnalitycsEvent("af_started", "1-0-0", 100,
    ("started", started))
{
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}
