using System.Runtime;
using Zimoweave;

/// <summary>
/// Some methods get their machine code only when they are first called, and a popup that needs a hundred of them opens
/// with a halt. The runtime notes which they were, and at the next start makes them ready on another thread.
/// </summary>
internal static class Rehearsal
{
    private const string Latest = "latest", Longest = "longest";

    public static void Begin(string dataFolder)
    {
        string notes = Path.Combine(dataFolder, "methods");
        string folder = Path.Combine(notes, $"{typeof(ZimoweaveGame).Module.ModuleVersionId:N}");
        try
        {
            if (!Directory.Exists(folder) && Directory.Exists(notes)) Directory.Delete(notes, true);  // of old builds
            Directory.CreateDirectory(folder);
            KeepLongest(Path.Combine(folder, Latest), Path.Combine(folder, Longest));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return; } // a start like the first
        ProfileOptimization.SetProfileRoot(folder);
        ProfileOptimization.StartProfile(Latest);
    }

    /// <summary>A short visit needs few methods, and its notes take the place of those before.</summary>
    private static void KeepLongest(string latest, string longest)
    {
        long Length(string path) => File.Exists(path) ? new FileInfo(path).Length : 0;
        if (Length(latest) > Length(longest)) File.Copy(latest, longest, overwrite: true);
        else if (File.Exists(longest)) File.Copy(longest, latest, overwrite: true);
    }
}
