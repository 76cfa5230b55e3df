namespace Zimoweave;

/// <summary>
/// The only way by which analytics data leaves the game. Nothing is sent before the player has accepted the terms, or
/// while they wait for their data to be deleted.
/// </summary>
public sealed class AnalyticsRoad : Owner
{
    /// <summary>
    /// The one event that is still sent when the player wants their data deleted, because the services must know about
    /// that.
    /// </summary>
    public const string Farewell = "data_deletion_request";
    private static readonly TimeSpan mostToQuit = TimeSpan.FromSeconds(.5);
    private static readonly string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    private readonly AnalyticsCourier[] couriers =
        [.. Enum.GetValues<AnalyticsService>().Select(service => new AnalyticsCourier(service))];

    /// <summary>Completes when the service has received everything that was sent to it.</summary>
    public static Task Brought(AnalyticsService service) => App.One<AnalyticsRoad>().couriers[(int)service].Work;

    /// <summary>Sends an event to a service. Returns at once, so the values must not change afterwards.</summary>
    public static void Tell(AnalyticsService service, string name, params (string Name, object? Value)[] values)
    {
        var player = Player;
        if (Outside.Instance.Analytics is not { } services || !player.TCAccepted) return;
        if (player.DeleteFlag == 1 && name != Farewell) return;
        var (time, id, user) = (App.Current.UtcNow, player.UniqueID, player.AnonymousID);
        App.One<AnalyticsRoad>().couriers[(int)service].Bring(() => services.Take(service, name, Private(
            JsonLine.Write([("time", time), ("to", service), ("user", user), ("event", name), .. values]), id, user)));
    }

    /// <summary>
    /// Removes private data from a line: the player's id, which gives access to their account, and the path of the home
    /// folder, which may contain their name.
    /// </summary>
    private static string Private(string line, string? id, string user)
    {
        if (id is { Length: > 0 }) line = line.Replace(id, user);
        return home.Length > 1 ? line.Replace(home, "~") : line;
    }

    /// <summary>
    /// Deletes the player's data: everything that was sent, everything that still waits, and the log of links.
    /// </summary>
    public static void Forget()
    {
        AttributionManager.ForgetLinks();
        ClientTracker.ForgetInstallation();
        if (Outside.Instance.Analytics is not { } services) return;
        foreach (var service in Enum.GetValues<AnalyticsService>())
        {
            var courier = App.One<AnalyticsRoad>().couriers[(int)service];
            courier.Drop();
            courier.Bring(() => services.Forget(service));
        }
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        Task.WaitAll([.. couriers.Select(courier => courier.Work)], mostToQuit);
    }
}
