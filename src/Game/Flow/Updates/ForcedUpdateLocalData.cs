namespace Zimoweave;

/// <summary>
/// The last limits from the server, for a start without a network. This version uses those for Android; the others
/// only keep their places in the save file.
/// </summary>
public sealed class ForcedUpdateLocalData : SaveData<ForcedUpdateLocalData>
{
    public int minimumAndroidVersion, forceAndoidUpdate, minimumiOSVersion, forceiOSUpdate, appStoreVersion;
}
