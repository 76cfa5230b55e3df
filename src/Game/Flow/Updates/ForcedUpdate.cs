namespace Zimoweave;

/// <summary>How strongly the server asks for an update.</summary>
public enum UpdateDemand { None = 0, Soft = 1, Hard = 2 }

/// <summary>
/// Decides whether this version is too old to be played. The server sets the minimum version, and the store must have a
/// newer one.
/// </summary>
public sealed class ForcedUpdate
{
    private int minimumVersion, demand;

    public static ForcedUpdate Instance => App.Get<ForcedUpdate>();
    private static ForcedUpdateLocalData SavedLimits => SaveSystem.GetData<ForcedUpdateLocalData>();

    /// <summary>Returns true if the store has an update. On a desktop no store can update the game.</summary>
    public Func<bool> StoreHasUpdate { get; set; } = static () => false;

    /// <summary>True if the popup was shown since the start of the game. It is shown only once.</summary>
    public bool WasShown { get; set; }

    public static UpdateDemand Demand =>
        Instance.demand switch { 0 => UpdateDemand.None, 2 => UpdateDemand.Hard, _ => UpdateDemand.Soft };

    public bool IsDue => !WasShown && Demand != UpdateDemand.None && IsTooOld && StoreHasUpdate();

    private bool IsTooOld => minimumVersion >= 1 && Util.ParseVersionString(Util.GetAppVersion) < minimumVersion;

    /// <summary>
    /// Takes over the limits that the server has sent, and saves them for a start without the server.
    /// </summary>
    public static void SetLimits(int? minimumVersion = null, int? forceUpdate = null)
    {
        if (minimumVersion is { } version)
        {
            SavedLimits.minimumAndroidVersion = version;
            Instance.minimumVersion = version;
        }
        if (forceUpdate is { } demand)
        {
            SavedLimits.forceAndoidUpdate = demand;
            Instance.demand = demand;
        }
        SavedLimits.Save();
    }

    /// <summary>Uses the saved limits, because the server doesn't answer.</summary>
    public void LoadCachedForcedUpdateSettings()
    {
        minimumVersion = SavedLimits.minimumAndroidVersion;
        demand = SavedLimits.forceAndoidUpdate;
    }
}
