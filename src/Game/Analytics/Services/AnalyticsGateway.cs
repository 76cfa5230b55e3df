namespace Zimoweave;

/// <summary>
/// The only way by which analytics data leaves the game. Nothing is sent before the player has accepted the terms, or
/// while they wait for their data to be deleted.
/// </summary>
public sealed class AnalyticsGateway : Owner
{
    /// <summary>
    /// The one event that is still sent when the player wants their data deleted, because the services must know about
    /// that.
    /// </summary>
    public const string DeletionEvent = "data_deletion_request";
    private static readonly TimeSpan quitTimeout = TimeSpan.FromSeconds(.5);
    private static readonly string homeFolder = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    private readonly AnalyticsQueue[] queues =
        [.. Enum.GetValues<AnalyticsService>().Select(service => new AnalyticsQueue(service))];

    /// <summary>Completes when the service has received everything that was sent to it.</summary>
    public static Task WhenDelivered(AnalyticsService service) => App.Get<AnalyticsGateway>().queues[(int)service].Work;

    /// <summary>Sends an event to a service. Returns at once, so the values must not change afterwards.</summary>
    public static void Send(AnalyticsService service, string name, params NamedValues values)
    {
        var player = Player;
        if (ExternalServices.Instance.Analytics is not { } services || !player.TCAccepted) return;
        if (player.DeleteFlag == 1 && name != DeletionEvent) return;
        var time = App.Current.UtcNow;
        string? id = player.UniqueID;
        string user = player.AnonymousID;
        App.Get<AnalyticsGateway>().queues[(int)service].Enqueue(() =>
        {
            string line = JsonLine.Write([("time", time), ("to", service), ("user", user), ("event", name), .. values]);
            services.Send(service, name, RemovePrivateData(line, id, user));
        });
    }

    /// <summary>
    /// Removes private data from a line: the player's id, which gives access to their account, and the path of the home
    /// folder, which may contain their name.
    /// </summary>
    private static string RemovePrivateData(string line, string? id, string user)
    {
        if (id is { Length: > 0 }) line = line.Replace(id, user);
        return homeFolder.Length > 1 ? line.Replace(homeFolder, "~") : line;
    }

    /// <summary>
    /// Deletes the player's data: everything that was sent, everything that still waits, and the log of links.
    /// </summary>
    public static void Forget()
    {
        AttributionManager.ForgetLinks();
        ClientTracker.ForgetInstallation();
        if (ExternalServices.Instance.Analytics is not { } services) return;
        foreach (var service in Enum.GetValues<AnalyticsService>())
        {
            var queue = App.Get<AnalyticsGateway>().queues[(int)service];
            queue.Drop();
            queue.Enqueue(() => services.Forget(service));
        }
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        Task.WaitAll([.. queues.Select(queue => queue.Work)], quitTimeout);
    }
}
