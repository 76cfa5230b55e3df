/*
 * Adds two storm event buttons to the testers' pages: one starts a run, the other reports a sample
 * configuration.
 */
namespace Zimoweave;

public sealed class StormTesters : TestersRows
{
    public override void Fill(TestersPages pages)
    {
        pages.LiveOps.Button(34, "Start Storm Event", TestRuns.Start<AfterTheStorm>, stays: true);
        pages.Dev.Button(69, "Log storm event", () =>
        {
            var sample = TestRuns.Sample<AfterTheStorm>(fromLevel: 30, mark: "");
            (sample.Duration, sample.CategoryConditions) = (48, null);
            // Comes after the overrides, so the sample passed on has duration 48 and null
            // conditions.
            TestRuns.Tell(sample, "AfterTheStorm: ");
        }, stays: true);
    }
}
