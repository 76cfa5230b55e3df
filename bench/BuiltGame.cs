using System.Diagnostics;

namespace Zimoweave.Benchmarks;

/// <summary>Starts the game as players get it: built by ./play, in a window of its own.</summary>
internal static class BuiltGame
{
    private static string Path => System.IO.Path.Combine(Files.FindAssets(), "..", "out", "zimoweave");

    /// <summary>Returns false if the built game or a screen is missing, and prints what is needed.</summary>
    public static bool IsThere()
    {
        bool isThere = File.Exists(Path) && Environment.GetEnvironmentVariable("DISPLAY") is not (null or "");
        if (!isThere) Console.WriteLine("  needs a screen (DISPLAY) and a game built by ./play");
        return isThere;
    }

    /// <summary>Creates a save folder for a player with the given progress, and returns its path.</summary>
    public static string MakePlayer(Action<MyPlayer> prepare)
    {
        string folder = Files.NewTempFolder();
        var app = new App(Files.FindAssets(), dataFolder: folder);
        prepare(Player);
        app.Quit();
        return folder;
    }

    public static Process Start(string arguments) => Process.Start(
        new ProcessStartInfo(Path, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
}
