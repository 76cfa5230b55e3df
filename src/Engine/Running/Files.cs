namespace Engine;

/// <summary>Where the game's own files lie.</summary>
public static class Files
{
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
