namespace Zimoweave;

/// <summary>Who wants to know how the game is played.</summary>
public enum AnalyticsService
{
    /// <summary>The game's own, which gets every event with where it stands in the player's sitting.</summary>
    collector,
    tracker,
    backend,
    /// <summary>It knows which advertisement has brought a player.</summary>
    attribution,
    audience,
    /// <summary>It brings adverts, and wants to know of a few moments.</summary>
    mediation,
}

/// <summary>
/// Stands for all of them. Each is called on a thread of its own, one call after the other: it may take its time, and
/// fail. None hears who the player is.
/// </summary>
public interface IAnalyticsServices
{
    /// <param name="line">JSON.</param>
    void Take(AnalyticsService service, string name, string line);

    /// <summary>The player has their data deleted: nothing is to be left of it.</summary>
    void Forget(AnalyticsService service);

    /// <summary>What has been told lately, for testers.</summary>
    string Told { get; }
}
