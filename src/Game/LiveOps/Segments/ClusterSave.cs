namespace Zimoweave;

/// <summary>Groups in which the server has put the player: a number for each kind of group.</summary>
public sealed class ClusterSave : SaveData<ClusterSave>
{
    /// <summary>UTC.</summary>
    public DateTime LastUpdateDay;
    public Dictionary<string, int> Clusters = [];

    /// <summary>Once a day is enough.</summary>
    public bool ShouldUpdateFromAnalytics() =>
        ConfigVariables.ClusteringKillswitch != 1 && LastUpdateDay != Util.DateUtcNow.Date;

    /// <summary>Takes the server's answer in the place of the old one.</summary>
    public void UpdateFromAnalytics(IReadOnlyDictionary<string, string> reply)
    {
        var old = Clusters;
        Clusters = reply.Where(entry => entry.Key is not ("id" or "status"))
            .Select(entry => (entry.Key, Value: Util.SafeParseStringToInt(entry.Value)))
            .Where(entry => entry.Value >= 0).ToDictionary(entry => entry.Key, entry => entry.Value);
        LastUpdateDay = Util.DateUtcNow.Date;
        Save();
        new ClusterInfoEvent(old.Count == 0 ? "first" : old.SequenceEqual(Clusters) ? "no_change" : "change").Send();
    }

    /// <summary>-1 for a group that the player is not in.</summary>
    public int GetClusterValue(string name) => Clusters.GetValueOrDefault(name, -1);

    public bool IsClusterInRange(string name, int minimum, int maximum) =>
        ConfigVariables.ClusteringKillswitch != 2 && Util.IsInRange(GetClusterValue(name), minimum, maximum);

    public (string Name, object? Value)[] GetClusterDictAnalytics() =>
        [.. Clusters.Select(cluster => (cluster.Key, (object?)$"{cluster.Value}"))];
}

/// <summary>When the groups were heard: for the "first" time, or whether there was a "change".</summary>
public sealed class ClusterInfoEvent(string trigger) : BaseAnalitycsEvent("cluster_info", ("trigger", trigger),
    ("cluster", Player.ClustersSave.GetClusterDictAnalytics()));
