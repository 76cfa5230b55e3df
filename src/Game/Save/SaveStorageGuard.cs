namespace Zimoweave;

/// <summary>
/// Remembers, beside the store, that there was something in it: an empty store is then no new player.
/// </summary>
public static class SaveStorageGuard
{
    private const string SentinelFileName = "zimo_save_sentinel.dat";

    /// <summary>The file is looked for once: a busy disk may let one wait.</summary>
    private sealed class Sentinel { public volatile bool Exists = File.Exists(SentinelPath); }

    public static string SentinelPath => Path.Combine(App.Current.DataFolder, SentinelFileName);
    public static bool IsProtectedDataAvailable => true;
    public static bool DeviceHasSave => App.One<Sentinel>().Exists;
    public static bool IsEmptyReadSuspicious => DeviceHasSave;

    /// <param name="stored">Not before there is something in the store.</param>
    public static void MarkDeviceHasSave(Task stored)
    {
        var (sentinel, path) = (App.One<Sentinel>(), SentinelPath);
        if (sentinel.Exists) return;
        sentinel.Exists = true;
        SideFiles.Write(() => sentinel.Exists = Write(path), after: stored);
    }

    /// <returns>False: the next saving tries again.</returns>
    private static bool Write(string path)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, "1");
            return true;
        }
        catch (Exception e)
        {
            Log.Error("[SaveGuard] Failed to write save sentinel: " + e);
            return false;
        }
    }
}
