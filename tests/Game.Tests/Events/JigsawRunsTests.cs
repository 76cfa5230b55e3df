/*
 * Simulates complete jigsaw events to check that the supply of packs leads to the intended pace.
 * Play announces one event per run, adds each day's packs to the wallet, and lets the controller
 * open them, exchange duplicates and place the pieces. It returns the day on which each picture
 * was finished and the number of rewards claimed. The tests compare shares and averages over all
 * runs with wide limits, because the packs are random.
 */
using Newtonsoft.Json.Linq;
using Xunit.Abstractions;

/// <summary>
/// Plays whole runs of the jigsaw, day by day, with as many packs as players get from quests, boards and video ads.
/// These numbers come from a model of the whole economy. ZIMOWEAVE_RUNS=1000 plays more runs.
/// </summary>
public sealed class JigsawRunsTests(ITestOutputHelper output) : EventTestBase
{
    private const int Days = 17, Parts = 8;
    /// <summary>
    /// Read once for the class; a value that is not a whole number makes int.Parse throw before any
    /// test runs.
    /// </summary>
    private static readonly int runCount = int.Parse(Environment.GetEnvironmentVariable("ZIMOWEAVE_RUNS") ?? "60");
    private static readonly DateTime saturday = new(2026, 2, 14, 7, 0, 0, DateTimeKind.Utc);

    private static JigsawEventController Jigsaw => Event<JigsawEventController>();

    /// <param name="packs">The number of packs per day: plain ones, red ones, and those with a heart.</param>
    private (int[] FinishedOnDay, int[] PartsDone) Play(double[] packs)
    {
        Player.SetLevelAndChapter(70, false);
        var calendarEntry = JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(one => (string?)one["kind"] == "Jigsaw");
        int[] finishedOnDay = new int[runCount], partsDone = new int[runCount];
        for (int run = 0; run < runCount; run++)
        {
            // Runs start 28 days apart, so each begins on a Saturday after the 17 days of the one
            // before.
            var start = saturday.AddDays(28 * run);
            Now = start.AddHours(1);
            // The last packs come 16 * 24 + 12 = 396 hours after the start, within the 407 given
            // here.
            Announce(EventName.Jigsaw, Config(run + 1, Days * 24 - 1, calendarEntry["config"]!));
            Jigsaw.GiveFreePack();
            for (int day = 0; day < Days; day++)
            {
                Now = start.AddDays(day).AddHours(12);
                // The random part turns fractions into whole packs with the right average: 2.33
                // gives 3 packs in 33% of cases and otherwise 2.
                foreach (var (kind, count) in JigsawEventController.PackKinds.Zip(packs))
                    Wallet.Increase(kind, (int)(count + App.Random.NextDouble()), "test", "test");
                // The order matters: pieces from packs and from the exchange must be there before
                // placing, or they would count a day late.
                Jigsaw.OpenPacks();
                Jigsaw.ExchangeDuplicatesForNewPiece();
                Jigsaw.PlacePieces(Jigsaw.PlayerData.piecesForPlacement);
                // Zero means not finished, so days count from 1 and only the first one is kept.
                if (finishedOnDay[run] == 0 && Jigsaw.IsBoardCompleted) finishedOnDay[run] = day + 1;
            }
            partsDone[run] = Jigsaw.PlayerData.claimedBoardRewards.Count;
            // Packs left over would otherwise be opened in the next run.
            foreach (var kind in JigsawEventController.PackKinds) Wallet.Set(kind, 0);
        }
        var days = finishedOnDay.Where(day => day > 0).CountBy(day => day).OrderBy(day => day.Key);
        string summary = string.Join(", ", days.Select(day => $"{day.Key}: {day.Value}"));
        output.WriteLine($"{runCount} runs, done on day {summary}; {partsDone.Average():f1} parts");
        return (finishedOnDay, partsDone);
    }

    [Fact]
    public void Fifteen_levels_a_day_and_every_pack_finish_the_picture_in_the_last_days()
    {
        var (finishedOnDay, _) = Play([2.33, .88, .09]);
        Assert.True(finishedOnDay.Count(day => day > 0) > runCount * .9);
        // Unfinished runs are left out of this average; the line above limits them to less than a
        // tenth.
        Assert.InRange(finishedOnDay.Where(day => day > 0).Average(), 12, 16);
    }

    [Fact]
    public void Five_levels_a_day_finish_most_parts_but_rarely_the_whole_picture()
    {
        var (finishedOnDay, parts) = Play([.77, .68, .07]);
        // On average 4.64 to 7 of the 8 parts.
        Assert.InRange(parts.Average(), Parts * .58, Parts - 1);
        Assert.True(finishedOnDay.Count(day => day > 0) < runCount * .1);
    }
}
