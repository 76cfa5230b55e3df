using Newtonsoft.Json.Linq;
using Xunit.Abstractions;

/// <summary>
/// Plays whole runs of the jigsaw, day by day, with as many packs as players get from quests, boards and video ads.
/// These numbers come from a model of the whole economy. ZIMOWEAVE_RUNS=1000 plays more runs.
/// </summary>
public sealed class JigsawRunsTests(ITestOutputHelper output) : EventTest
{
    private const int Days = 17, Parts = 8;
    private static readonly int Runs = int.Parse(Environment.GetEnvironmentVariable("ZIMOWEAVE_RUNS") ?? "60");
    private static readonly DateTime saturday = new(2026, 2, 14, 7, 0, 0, DateTimeKind.Utc);

    private static JigsawEventController Jigsaw => Event<JigsawEventController>();

    /// <param name="packs">The number of packs per day: plain ones, red ones, and those with a heart.</param>
    private (int[] DoneOn, int[] PartsDone) Play(double[] packs)
    {
        Player.SetLevelAndChapter(70, false);
        var line = JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(one => (string?)one["kind"] == "Jigsaw");
        int[] doneOn = new int[Runs], parts = new int[Runs];
        for (int run = 0; run < Runs; run++)
        {
            var begin = saturday.AddDays(28 * run);
            Now = begin.AddHours(1);
            Announce(EventName.Jigsaw, Config(run + 1, Days * 24 - 1, line["config"]!));
            Jigsaw.GiveFreePack();
            for (int day = 0; day < Days; day++)
            {
                Now = begin.AddDays(day).AddHours(12);
                foreach (var (kind, count) in JigsawEventController.PackKinds.Zip(packs))
                    Wallet.Increase(kind, (int)(count + App.Random.NextDouble()), "test", "test");
                Jigsaw.OpenPacks();
                Jigsaw.ExchangeDuplicatesForNewPiece();
                Jigsaw.PlacePieces(Jigsaw.PlayerData.piecesForPlacement);
                if (doneOn[run] == 0 && Jigsaw.IsBoardCompleted) doneOn[run] = day + 1;
            }
            parts[run] = Jigsaw.PlayerData.claimedBoardRewards.Count;
            foreach (var kind in JigsawEventController.PackKinds) Wallet.Set(kind, 0);
        }
        var days = doneOn.Where(day => day > 0).CountBy(day => day).OrderBy(day => day.Key);
        string told = string.Join(", ", days.Select(day => $"{day.Key}: {day.Value}"));
        output.WriteLine($"{Runs} runs, done on day {told}; {parts.Average():f1} parts");
        return (doneOn, parts);
    }

    [Fact]
    public void Fifteen_levels_a_day_and_every_pack_finish_the_picture_in_the_last_days()
    {
        var (doneOn, _) = Play([2.33, .88, .09]);
        Assert.True(doneOn.Count(day => day > 0) > Runs * .9);
        Assert.InRange(doneOn.Where(day => day > 0).Average(), 12, 16);
    }

    [Fact]
    public void Five_levels_a_day_finish_most_parts_but_rarely_the_whole_picture()
    {
        var (doneOn, parts) = Play([.77, .68, .07]);
        Assert.InRange(parts.Average(), Parts * .58, Parts - 1);
        Assert.True(doneOn.Count(day => day > 0) < Runs * .1);
    }
}
