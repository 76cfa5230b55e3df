namespace Zimoweave.Benchmarks;

/// <summary>
/// Measures the game as a player sees it. A robot plays in the real window, and each frame that took too long is listed
/// with what was on the screen. Each player starts the game twice: the second time, the map isn't new.
/// </summary>
internal static class PlayBench
{
    private const int Seconds = 30, LastLevelOfIsland = 32;

    private static readonly (string Name, string Window, Action<MyPlayer> Prepare)[] scenes =
    [
        ("a new player", "1440x900", _ => { }),
        ("missions come alive", "1440x900", player => SetLevel(player, LastLevelOfIsland)),
        ("missions come alive", "1080x2340", player => SetLevel(player, LastLevelOfIsland)),
    ];

    public static void Run()
    {
        if (!BuiltGame.IsThere()) return;
        foreach (var (name, window, prepare) in scenes)
        {
            string folder = BuiltGame.MakePlayer(prepare);
            foreach (string visit in new[] { "first", "second" })
            {
                using var game = BuiltGame.Start($"--data {folder} --play-for {Seconds} --frames --window {window}");
                var errors = game.StandardError.ReadToEndAsync();
                Console.WriteLine($"  {name}, {window}, {visit} visit: {game.StandardOutput.ReadToEnd().TrimEnd()}");
                game.WaitForExit();
                if (game.ExitCode != 0) Console.WriteLine($"    it ended with {game.ExitCode}: {errors.Result}");
            }
        }
    }

    private static void SetLevel(MyPlayer player, int level)
    {
        player.AcceptTC();
        player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        player.SetLevelAndChapter(level, showUpgradeAnimation: true);
    }
}
