using System.Diagnostics;

namespace Engine;

/// <summary>Finds the game's assets, and makes folders for saved and temporary files.</summary>
public static class Files
{
    private const string TempPrefix = "zimoweave-run-";
    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    private static readonly Lazy<string> tempFolder = new(() =>
    {
        DeleteOldFolders(Path.GetTempPath());
        return Path.Combine(Path.GetTempPath(), TempPrefix + Environment.ProcessId);
    });

    /// <summary>
    /// Deletes the temporary folders of earlier runs: a test run is often ended before it can do so itself.
    /// </summary>
    internal static void DeleteOldFolders(string parentFolder)
    {
        foreach (string folder in Directory.GetDirectories(parentFolder, TempPrefix + "*"))
        {
            string id = folder[(folder.LastIndexOf('-') + 1)..];
            if (int.TryParse(id, out int processId) && IsRunning(processId)) continue;
            try { Directory.Delete(folder, recursive: true); }
            catch (IOException) { }  // another run has just deleted it
            catch (UnauthorizedAccessException) { }  // it belongs to another user
        }
    }

    private static bool IsRunning(int processId)
    {
        try { return !Process.GetProcessById(processId).HasExited; }
        catch (ArgumentException) { return false; }
    }

    /// <summary>
    /// Returns a path for a temporary folder, for tests and screenshots. Whoever writes to it first creates it; a later
    /// run deletes it.
    /// </summary>
    public static string NewTempFolder() => Path.Combine(tempFolder.Value, Guid.NewGuid().ToString("N"));

    /// <summary>True if the path lies in a temporary folder of this process.</summary>
    public static bool IsTemporary(string path) =>
        tempFolder.IsValueCreated && path.StartsWith(tempFolder.Value, StringComparison.Ordinal);

    /// <summary>
    /// Creates the folder if it is missing, and lets only the current user open it: whoever can read a player's files
    /// can take over the account. Shared folders, such as /tmp, keep their permissions.
    /// </summary>
    public static void CreatePrivateFolder(string folder)
    {
        if (OperatingSystem.IsWindows())
        {
            Directory.CreateDirectory(folder);  // the user's folder is private there
            return;
        }
        var directory = Directory.CreateDirectory(folder, OwnerOnly);
        bool canOthersOpen = (directory.UnixFileMode & ~OwnerOnly) != 0;
        bool isShared = directory.UnixFileMode.HasFlag(UnixFileMode.StickyBit);
        if (canOthersOpen && !isShared) directory.UnixFileMode = OwnerOnly;
    }

    /// <summary>Finds the folder "assets", beside the program or in a folder above it.</summary>
    public static string FindAssets()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string assets = Path.Combine(folder.FullName, "assets");
            if (Directory.Exists(Path.Combine(assets, "fonts"))) return assets;
        }
        throw new DirectoryNotFoundException("The folder 'assets' lies neither beside the program nor above it");
    }
}
