namespace Zimoweave;

/// <summary>
/// Remembers, in a file beside the save, that there was something in the save. If the save is empty later, it was lost,
/// and this isn't a new player.
/// </summary>
public static class SaveStorageGuard
{
    private const string SentinelFileName = "zimo_save_sentinel.dat";

    /// <summary>
    /// Whether the file exists. This is checked only once, because a busy disk may take long to answer.
    /// </summary>
    private sealed class Sentinel { public volatile bool Exists = File.Exists(SentinelPath); }

    public static string SentinelPath => Path.Combine(App.Current.DataFolder, SentinelFileName);
    /// <summary>Always true, because a desktop never locks the player's files. Only the log mentions it.</summary>
    public static bool IsProtectedDataAvailable => true;
    /// <summary>True if something has ever been saved on this device.</summary>
    public static bool DeviceHasSave => App.Get<Sentinel>().Exists;
    /// <summary>True if an empty save means that its content was lost.</summary>
    public static bool IsEmptyReadSuspicious => DeviceHasSave;

    /// <param name="whenSaved">The task that writes the save. The file is written after it.</param>
    public static void MarkDeviceHasSave(Task whenSaved)
    {
        var sentinel = App.Get<Sentinel>();
        if (sentinel.Exists) return;
        sentinel.Exists = true;
        string path = SentinelPath;
        BackgroundFiles.Write(() => sentinel.Exists = Write(path), after: whenSaved);
    }

    /// <returns>False if the file couldn't be written. The next save tries again.</returns>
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
