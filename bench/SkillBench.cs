using System.Diagnostics;
using Newtonsoft.Json.Linq;

namespace Zimoweave.Benchmarks;

/// <summary>
/// Checks whether players of every strength win as often as the configuration intends. Each win raises the rating by
/// one factor, and each loss lowers it by another: so it settles where the two balance.
/// </summary>
internal static class SkillBench
{
    private const int Levels = 300, Seeds = 10;

    public static void Run()
    {
        foreach (int strength in (int[])[500, 700, 900, 1100, 1300])
        {
            double winRate = 0, intendedWinRate = 0;
            List<double> choiceTimes = [];
            for (int seed = 1; seed <= Seeds; seed++)
            {
                var app = new App(Files.FindAssets(), seed);
                var documents = JObject.Parse(TextAsset.Load("world/documents")!.Text);
                var config = documents["EloSystem"]!.ToObject<EloSystem>()!;
                Player.EventConfigData.EloSystem = config;
                intendedWinRate =
                    config.FailEloChangeFactor / (double)(config.PassEloChangeFactor + config.FailEloChangeFactor);
                var player = new SimulatedPlayer(strength);
                player.Begin();
                for (int i = 0; i < Levels; i++)
                {
                    long start = Stopwatch.GetTimestamp();
                    player.Play(1);
                    choiceTimes.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                }
                winRate += player.WinRate / Seeds;
                app.Quit();
            }
            choiceTimes.Sort();
            Console.WriteLine($"  strength {strength,4}: wins {winRate:P1}, aimed at {intendedWinRate:P1};"
                + $" a result and the next choice: median {choiceTimes[choiceTimes.Count / 2]:F2} ms,"
                + $" 99 % under {choiceTimes[choiceTimes.Count * 99 / 100]:F2} ms");
        }
    }
}
