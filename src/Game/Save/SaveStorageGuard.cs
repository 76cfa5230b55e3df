namespace Zimoweave;

/// <summary>
/// Remembers, beside the store, that there was something in it: an empty store is then no new player.
/// </summary>
public static class SaveStorageGuard
{
    private const string SentinelFileName = "zimo_save_sentinel.dat";

    public static string SentinelPath => Path.Combine(App.Current.DataFolder, SentinelFileName);
    public static bool IsProtectedDataAvailable => true;
    public static bool DeviceHasSave => File.Exists(SentinelPath);
    public static bool IsEmptyReadSuspicious => DeviceHasSave;

    public static void MarkDeviceHasSave()
    {
        if (DeviceHasSave) return;
        try
        {
            Directory.CreateDirectory(App.Current.DataFolder);
            File.WriteAllText(SentinelPath, "1");
        }
        catch (Exception e)
        {
            Log.Warn("[SaveGuard] Failed to write save sentinel: " + e);
        }
    }
}
