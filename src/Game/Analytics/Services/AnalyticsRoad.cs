namespace Zimoweave;

/// <summary>
/// The only way out of the game for what is told of its players. Before they have accepted the terms, and while they
/// wait for their data to be deleted, nothing goes.
/// </summary>
public sealed class AnalyticsRoad : Owner
{
    /// <summary>Who is told that a player wants their data deleted has to know it all the same.</summary>
    public const string Farewell = "data_deletion_request";
    private static readonly TimeSpan mostToQuit = TimeSpan.FromSeconds(.5);
    private static readonly string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    private readonly AnalyticsCourier[] couriers =
        [.. Enum.GetValues<AnalyticsService>().Select(service => new AnalyticsCourier(service))];

    /// <summary>Ends when it has heard all that it was told.</summary>
    public static Task Brought(AnalyticsService service) => App.One<AnalyticsRoad>().couriers[(int)service].Work;

    /// <summary>Returns at once. The values mustn't change any more.</summary>
    public static void Tell(AnalyticsService service, string name, params (string Name, object? Value)[] values)
    {
        var player = Player;
        if (Outside.Instance.Analytics is not { } services || !player.TCAccepted) return;
        if (player.DeleteFlag == 1 && name != Farewell) return;
        var (time, id, user) = (App.Current.UtcNow, player.UniqueID, player.AnonymousID);
        App.One<AnalyticsRoad>().couriers[(int)service].Bring(() => services.Take(service, name, Private(
            JsonLine.Write([("time", time), ("to", service), ("user", user), ("event", name), .. values]), id, user)));
    }

    /// <summary>Whoever knows a player's id has their account, and their folders may be called after them.</summary>
    private static string Private(string line, string? id, string user)
    {
        if (id is { Length: > 0 }) line = line.Replace(id, user);
        return home.Length > 1 ? line.Replace(home, "~") : line;
    }

    /// <summary>The player has their data deleted: what was told, what waits, and the trace of links.</summary>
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
