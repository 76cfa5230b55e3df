using System.Diagnostics;

namespace Engine;

/// <summary>Where the game's own files lie.</summary>
public static class Files
{
    private const string PassingPrefix = "zimoweave-run-";

    private static readonly Lazy<string> passing = new(() =>
    {
        ClearAwayOldRuns();
        return Path.Combine(Path.GetTempPath(), PassingPrefix + Environment.ProcessId);
    });

    /// <summary>A test run is often ended before it can clear up: the next one does it.</summary>
    private static void ClearAwayOldRuns()
    {
        foreach (string folder in Directory.GetDirectories(Path.GetTempPath(), PassingPrefix + "*"))
        {
            bool runs = int.TryParse(folder[(folder.LastIndexOf('-') + 1)..], out int id) && IsRunning(id);
            try { if (!runs) Directory.Delete(folder, recursive: true); }
            catch (IOException) { }                     // another run was quicker
        }
    }

    private static bool IsRunning(int process)
    {
        try { return !Process.GetProcessById(process).HasExited; }
        catch (ArgumentException) { return false; }
    }

    /// <summary>The name of a new folder that passes with the process: for tests and pictures.</summary>
    public static string PassingFolder() => Path.Combine(passing.Value, Guid.NewGuid().ToString("N"));

    /// <summary>It lies in such a folder.</summary>
    public static bool IsPassing(string path) =>
        passing.IsValueCreated && path.StartsWith(passing.Value, StringComparison.Ordinal);

    /// <summary>
    /// Makes the folder if it isn't there, and keeps it to its owner: whoever reads a player's files has the account.
    /// One that all share, such as the computer's folder for what passes, stays as it is.
    /// </summary>
    public static void KeepToOwner(string folder)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);     // there it lies among the owner's
        else
        {
            var at = Directory.CreateDirectory(folder, Owner);
            if ((at.UnixFileMode & ~Owner) != 0 && !at.UnixFileMode.HasFlag(UnixFileMode.StickyBit))
                at.UnixFileMode = Owner;
        }
    }

    private const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    /// <summary>The folder "assets" beside the program or above it.</summary>
    public static string FindAssets()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
        {
            string assets = Path.Combine(at.FullName, "assets");
            if (Directory.Exists(Path.Combine(assets, "fonts"))) return assets;
        }
        throw new DirectoryNotFoundException("The folder 'assets' lies neither beside the program nor above it");
    }
}
