namespace Zimoweave.Benchmarks;

/// <summary>
/// The game as a player sees it: a robot plays in the real window, and the frames that took too long are named with
/// what was on the screen. Each player comes twice: the second visit begins on a map that is known.
/// </summary>
internal static class PlayBench
{
    private const int Seconds = 30, LastOfIsland = 32;

    private static readonly (string Name, string Window, Action<MyPlayer> Prepare)[] scenes =
    [
        ("a new player", "1440x900", _ => { }),
        ("missions come alive", "1440x900", player => SetLevel(player, LastOfIsland)),
        ("missions come alive", "1080x2340", player => SetLevel(player, LastOfIsland)),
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
