/*
 * Adds event rows that overwrite a day's wins or advance the event's time, and a developer row
 * that logs a sampled configuration.
 */
namespace Zimoweave;

public sealed class TreasureChestDebugRows : DebugRows
{
    private static TreasureChestController Event => EventsManager.Get<TreasureChestController>();

    public override void Fill(DebugPages pages)
    {
        pages.LiveOps.Number(31, "Add Treasure Chest Points", wins =>
        {
            _ = Require(Event.EventData);
            // Replaces the day's wins rather than adding to them: entering 3 on a day with 5
            // leaves 3.
            Event.PlayerData.chestScores[Event.Day] = wins;
            Event.PlayerData.Save();
            Send(Event.Team);
        });
        pages.LiveOps.Button(32, "Advance TReasure Chest Day", () =>
        {
            _ = Require(Event.EventData);
            Event.AdvanceTime(1);
        });
        pages.Dev.Button(64, "Log TreasureChest event", () =>
        {
            var sample = TestRuns.Sample<TreasureChest>(fromLevel: 30);
            // The sample is logged with its solo chests as team chests, too.
            sample.teamChests = sample.soloChests;
            TestRuns.LogConfig(sample, "TreasureChest: ");
        }, stays: true);
    }
}
