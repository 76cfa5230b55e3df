namespace Zimoweave;

/// <summary>
/// The groups (clusters) into which the server has put the player: one number for each kind of group.
/// </summary>
public sealed class ClusterSave : SaveData<ClusterSave>
{
    /// <summary>The day of the last update, in UTC.</summary>
    public DateTime LastUpdateDay;
    public Dictionary<string, int> Clusters = [];

    /// <summary>
    /// True if the groups have not been updated today. If the kill switch is 1, they are never updated.
    /// </summary>
    public bool ShouldUpdateFromAnalytics() =>
        ConfigVariables.ClusteringKillswitch != 1 && LastUpdateDay != Util.DateUtcNow.Date;

    /// <summary>Replaces the groups with those in the server's reply.</summary>
    public void UpdateFromAnalytics(IReadOnlyDictionary<string, string> reply)
    {
        var old = Clusters;
        Clusters = [];
        foreach (var (name, text) in reply)
        {
            if (name is "id" or "status") continue;
            int value = Util.SafeParseStringToInt(text);
            if (value >= 0) Clusters[name] = value;
        }
        LastUpdateDay = Util.DateUtcNow.Date;
        Save();
        string trigger = old.SequenceEqual(Clusters) ? "no_change" : "change";
        if (old.Count == 0) trigger = "first";
        new ClusterInfoEvent(trigger).Send();
    }

    /// <summary>Returns the player's group of this kind, or −1 if they are in none.</summary>
    public int GetClusterValue(string name) => Clusters.GetValueOrDefault(name, -1);

    /// <summary>
    /// True if the number of the player's group lies in the range. If the kill switch is 2, always false.
    /// </summary>
    public bool IsClusterInRange(string name, int minimum, int maximum) =>
        ConfigVariables.ClusteringKillswitch != 2 && Util.IsInRange(GetClusterValue(name), minimum, maximum);

    public NamedValues GetClusterDictAnalytics() =>
        [.. Clusters.Select(cluster => (cluster.Key, (object?)$"{cluster.Value}"))];
}

/// <summary>Reports an update of the groups: the "first" one, a "change" or "no_change".</summary>
public sealed class ClusterInfoEvent(string trigger) : BaseAnalitycsEvent("cluster_info", ("trigger", trigger),
    ("cluster", Player.ClustersSave.GetClusterDictAnalytics()));
