namespace Zimoweave;

/// <summary>The last limits from the server, for a start without a network.</summary>
public sealed class ForcedUpdateLocalData : SaveData<ForcedUpdateLocalData>
{
    public int minimumAndroidVersion, forceAndoidUpdate, minimumiOSVersion, forceiOSUpdate, appStoreVersion;
}
