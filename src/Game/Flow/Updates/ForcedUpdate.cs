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

    public static ForcedUpdate Instance => App.One<ForcedUpdate>();

    public static UpdateDemand Demand =>
        Limits.forceAndoidUpdate switch { 0 => UpdateDemand.None, 2 => UpdateDemand.Hard, _ => UpdateDemand.Soft };

    public bool IsDue =>
        Limits.minimumAndroidVersion >= 1 && Util.ParseVersionString(Util.GetAppVersion) < Limits.minimumAndroidVersion
        && Demand != UpdateDemand.None && StoreHasUpdate();

    /// <summary>The server has answered: its limits hold from now on.</summary>
    public static void SetLimits(int minimumVersion, int forceUpdate)
    {
        (Limits.minimumAndroidVersion, Limits.forceAndoidUpdate) = (minimumVersion, forceUpdate);
        Limits.Save();
    }
}
