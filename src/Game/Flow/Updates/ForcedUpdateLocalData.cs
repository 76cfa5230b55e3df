namespace Zimoweave;

/// <summary>
/// The last limits from the server, for a start without a network. Only the two for Android are used. The other fields
/// are there because older versions have saved them.
/// </summary>
public sealed class ForcedUpdateLocalData : SaveData<ForcedUpdateLocalData>
{
    public int minimumAndroidVersion, forceAndoidUpdate, minimumiOSVersion, forceiOSUpdate, appStoreVersion;
}
