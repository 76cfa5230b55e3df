namespace Zimoweave;

/// <summary>The services that receive analytics events.</summary>
public enum AnalyticsService
{
    /// <summary>The game's own service. It gets events with their position in the player's session.</summary>
    collector,
    tracker,
    backend,
    /// <summary>Knows which ad campaign has brought a player.</summary>
    attribution,
    audience,
    /// <summary>Delivers the ads, and gets the few events by which it chooses them.</summary>
    mediation,
}

/// <summary>
/// The connection to all analytics services. Each service is called on its own thread, one call after the other, so a
/// call may be slow or fail. No service learns who the player is.
/// </summary>
public interface IAnalyticsServices
{
    /// <param name="line">The event as a line of JSON.</param>
    void Send(AnalyticsService service, string name, string line);

    /// <summary>Deletes everything about the player, because they want their data deleted.</summary>
    void Forget(AnalyticsService service);

    /// <summary>The latest events that were sent, for testers.</summary>
    string RecentEvents { get; }
}
