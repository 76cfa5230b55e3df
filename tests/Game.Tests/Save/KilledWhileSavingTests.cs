/*
 * Checks that a sudden end of the process leaves the save files whole. The test starts this
 * assembly as a child program, whose Main plays and saves in the given folder, and kills it at a
 * random moment. It then opens the same folder itself and compares the stored level with the last
 * one the child reported.
 */
using System.Diagnostics;

public class KilledWhileSavingTests
{
    /// <summary>The number of kills. Set ZIMOWEAVE_KILLS for a long run.</summary>
    private static readonly int kills = int.Parse(Environment.GetEnvironmentVariable("ZIMOWEAVE_KILLS") ?? "24");

    /// <summary>
    /// The program that is killed. It plays without end, and prints each level that is surely saved. Coins always equal
    /// the level.
    /// </summary>
    private static void Main(string[] args)
    {
        var app = new App(Files.FindAssets(), dataFolder: args[0]);
        var player = new MyPlayer();
        while (true)
        {
            // The frame inside the hold would be a chance to store the level without its coins.
            // The hold keeps both changes together, so a kill finds either both or neither.
            using (SaveSystem.DelaySaving(app, "a level and its pay"))
            {
                player.Levels.currentLevel++;
                player.Levels.Save();
                app.RunFrame(1 / 60f);
                player.Currencies.Stash[Consumable.Coin] = player.Levels.currentLevel;
                player.Currencies.Save();
            }
            app.RunFrame(1 / 60f);
            // Next(4) gives 0 to 3, so about one round in four forces a save and reports it.
            if (app.Random.Next(4) > 0) continue;
            SaveSystem.ForceFlaggedSaves();
            Console.WriteLine(player.Levels.currentLevel);
        }
    }

    [Fact]
    public void A_kill_while_saving_never_damages_or_loses_committed_data() => Parallel.For(0, 8, lane =>
    {
        string folder = Files.NewTempFolder();
        // Eight lanes share the kills, each in its own folder: with 24, lane 2 takes 2, 10 and 18.
        // The folder is kept between kills, so progress builds up.
        for (int i = lane; i < kills; i += 8)
        {
            int savedLevel = PlayAndKill(folder);
            _ = new App(Files.FindAssets(), dataFolder: folder);
            var player = new MyPlayer();
            Assert.Equal(StorageTrouble.None, Preferences.Current.Trouble);
            // The level may exceed the reported one, since a save can finish before its line is
            // printed.
            Assert.InRange(player.Levels.currentLevel, savedLevel, int.MaxValue);
            Assert.Equal(player.Levels.currentLevel, player.Currencies.Get(Consumable.Coin));
        }
        Directory.Delete(folder, true);
    });

    private static int PlayAndKill(string folder)
    {
        string[] command = [typeof(KilledWhileSavingTests).Assembly.Location, folder];
        using var child = Process.Start(new ProcessStartInfo("dotnet", command)
        {
            RedirectStandardOutput = true,
            // without this a killed process leaves its diagnostic pipes behind
            Environment = { ["DOTNET_EnableDiagnostics"] = "0" },
        })!;
        // Waiting for the first line ensures that something is saved before the kill.
        int savedLevel = int.Parse(child.StandardOutput.ReadLine()!);
        Thread.Sleep(Random.Shared.Next(30));
        child.Kill();
        // Lines still in the pipe count as well. The last may be cut, such as 12 from 1234, and
        // Max then keeps the larger level.
        while (child.StandardOutput.ReadLine() is { } line)
            if (int.TryParse(line, out int level)) savedLevel = Math.Max(savedLevel, level);
        child.WaitForExit();
        return savedLevel;
    }
}
