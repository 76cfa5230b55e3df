/*
 * Adds one button that starts a storm event and one that logs a sample config from level 30, with
 * its duration set and category conditions removed.
 */
namespace Zimoweave;

public sealed class StormDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        pages.LiveOps.Button(34, "Start Storm Event", TestRuns.Start<AfterTheStorm>, stays: true);
        pages.Dev.Button(69, "Log storm event", () =>
        {
            var sample = TestRuns.Sample<AfterTheStorm>(fromLevel: 30, mark: "");
            sample.Duration = 48;
            sample.CategoryConditions = null;
            TestRuns.LogConfig(sample, "AfterTheStorm: ");
        }, stays: true);
    }
}
