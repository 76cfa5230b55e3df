namespace Zimoweave;

/// <summary>The versions that the server last allowed: a start without a network goes by them.</summary>
public sealed class ForcedUpdateLocalData : SaveData<ForcedUpdateLocalData>
{
    public int minimumAndroidVersion, forceAndoidUpdate, minimumiOSVersion, forceiOSUpdate, appStoreVersion;
}
