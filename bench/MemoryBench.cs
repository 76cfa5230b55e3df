/*
 * Steps a headless game without waiting for real time while its robot plays, and prints a row of
 * memory figures at the start and then for every 25 levels won. The minutes are game time, counted
 * from frames.
 */
namespace Zimoweave.Benchmarks;

/// <summary>Measures the game's memory while a robot wins level after level, faster than anybody could.</summary>
internal static class MemoryBench
{
    private const int Levels = 300, Step = 25, MaxHours = 60, FramesPerMinute = 3600;

    public static void Run()
    {
        MemoryTuning.UseSingleHeap();
        using var host = new HeadlessHost(new App(Files.FindAssets(), seed: 1));
        LocalServices.LocalServer.Open();
        ZimoweaveGame.Start(host.App);
        var robot = App.Get<RobotPlayer>();
        robot.MoveInterval = .05f;
        robot.Play();
        Console.WriteLine($"  {"levels won",-14}{"minutes",9}{"MB in all",11}{"objects",9}{"pictures",10}");
        int frame = 0;
        // Ends after the row for 300 levels, or after 60 hours of game time, 12,960,000 frames, if
        // the robot gets stuck.
        for (int reportedLevels = 0; reportedLevels <= Levels && frame < MaxHours * 60 * FramesPerMinute; frame++)
        {
            host.Step();
            if (frame % 4 == 0 && host.App.NeedsRedraw) host.Paint();
            MemoryTuning.CollectGarbage(host.App, frameTime: 0);
            if (robot.LevelsWon < reportedLevels) continue;
            Console.WriteLine($"  {reportedLevels,-14}{frame / FramesPerMinute,9}{Environment.WorkingSet >> 20,11}"
                + $"{GC.GetTotalMemory(false) >> 20,9}{host.App.Assets.ImageBytes >> 20,10}");
            reportedLevels += Step;
            // Refills the energy with each row, so that the robot can go on.
            Player.Currencies.Increase(Consumable.Energy, 500, "", "");
        }
    }
}
