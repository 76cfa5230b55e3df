namespace Zimoweave;

/// <summary>Groups in which the server has put the player: a number for each kind of group.</summary>
public sealed partial class ClusterSave : SaveData<ClusterSave>
{
    /// <summary>UTC.</summary>
    public DateTime LastUpdateDay;
    public Dictionary<string, int> Clusters = [];

    /// <summary>-1 for a group that the player is not in.</summary>
    public int GetClusterValue(string name) => Clusters.GetValueOrDefault(name, -1);

    public bool IsClusterInRange(string name, int minimum, int maximum) =>
        ConfigVariables.ClusteringKillswitch != 2 && Util.IsInRange(GetClusterValue(name), minimum, maximum);
}
