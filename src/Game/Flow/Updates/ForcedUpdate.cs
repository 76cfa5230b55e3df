namespace Zimoweave;

/// <summary>How much the server insists on a new version.</summary>
public enum UpdateDemand { None = 0, Soft = 1, Hard = 2 }

/// <summary>
/// Is this version too old to be played? The server sets the limit, and the store must have a newer one.
/// </summary>
public sealed class ForcedUpdate
{
    private static ForcedUpdateLocalData Limits => SaveSystem.GetData<ForcedUpdateLocalData>();

    /// <summary>What the store says of this app. A desktop has none that could update it.</summary>
    public Func<bool> StoreHasUpdate { get; set; } = static () => false;

    /// <summary>The player was told in this run of the game: once is enough.</summary>
    public bool WasShown { get; set; }
    private int minimumVersion, demand;

    public static ForcedUpdate Instance => App.One<ForcedUpdate>();

    public static UpdateDemand Demand =>
        Instance.demand switch { 0 => UpdateDemand.None, 2 => UpdateDemand.Hard, _ => UpdateDemand.Soft };

    public bool IsDue => !WasShown && minimumVersion >= 1
        && Util.ParseVersionString(Util.GetAppVersion) < minimumVersion && Demand != UpdateDemand.None
        && StoreHasUpdate();

    /// <summary>The server has answered: what it names holds, and is kept for a start without it.</summary>
    public static void SetLimits(int? minimumVersion = null, int? forceUpdate = null)
    {
        if (minimumVersion is { } version) Instance.minimumVersion = Limits.minimumAndroidVersion = version;
        if (forceUpdate is { } demand) Instance.demand = Limits.forceAndoidUpdate = demand;
        Limits.Save();
    }

    /// <summary>It can't be asked: what it has named last holds.</summary>
    public void LoadCachedForcedUpdateSettings() =>
        (minimumVersion, demand) = (Limits.minimumAndroidVersion, Limits.forceAndoidUpdate);
}
