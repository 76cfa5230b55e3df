using System.Diagnostics;

namespace Zimoweave.Benchmarks;

/// <summary>Measures how long the end of a frame takes on the game's thread when many records have changed.</summary>
internal static class SavingBench
{
    private const int Runs = 300;

    public static void Run()
    {
        // Not a temporary folder: there, writing doesn't wait for the disk.
        string folder = Path.Combine(Files.FindAssets(), "..", "out", "saving");
        var app = new App(Files.FindAssets(), dataFolder: folder);
        var player = Player;
        Fill(player);
        SaveData[] records =
        [
            player.Settings, player.Levels, player.Currencies, player.Stats, player.CosmeticsSave, player.Chapters,
            player.AdsSave, player.PurchaseHistorySave, player.CustomUserHistorySave,
            SaveSystem.GetData<SnapshotSave>(),
        ];
        double[] times =
            [.. Enumerable.Range(0, Runs + 30).Select(i => MeasureOnce(app, player, records, i)).Skip(30).Order()];
        Console.WriteLine($"  {records.Length} records: median {times[Runs / 2]:F2} ms,"
            + $" worst of a hundred {times[Runs * 99 / 100]:F2} ms");
        app.Quit();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Gives the player as much data as after some months.</summary>
    private static void Fill(MyPlayer player)
    {
        foreach (var consumable in Enum.GetValues<Consumable>()) player.Currencies.CheckSet(consumable);
        SaveSystem.GetData<SnapshotSave>().Init();
        player.Stats.Init();
        for (int i = 0; i < 40; i++) player.CustomUserHistorySave.RecordExchange("coins_to_energy");
        var coins = new ProductData { storeTitle = "A bag of coins", priceUSD = 4.99 };
        for (int i = 0; i < 20; i++) player.PurchaseHistorySave.RecordTransaction(coins);
    }

    private static double MeasureOnce(App app, MyPlayer player, SaveData[] records, int run)
    {
        player.Currencies.Stash[Consumable.Coin] = player.Levels.currentLevel = run;
        foreach (var record in records) record.Save();
        long start = Stopwatch.GetTimestamp();
        app.FrameEnd.Raise(0);
        double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Thread.Sleep(5);  // the rest of the frame
        return time;
    }
}
