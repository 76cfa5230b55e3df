/*
 * Gives testers control over the chest event's daily score and time, plus a logged sample for
 * developers.
 */
namespace Zimoweave;

public sealed class TreasureChestTesters : TestersRows
{
    private static TreasureChestController Event => EventsManager.Get<TreasureChestController>();

    public override void Fill(TestersPages pages)
    {
        pages.LiveOps.Number(31, "Add Treasure Chest Points", wins =>
        {
            _ = Need(Event.EventData);
            Event.PlayerData.chestScores[Event.Day] = wins;
            Event.PlayerData.Save();
            // Comes after the score is set, because the player's team row takes its daily wins
            // from chestScores.
            Send(Event.Team);
        });
        pages.LiveOps.Button(32, "Advance TReasure Chest Day", () =>
        {
            _ = Need(Event.EventData);
            Event.AdvanceTime(1);
        });
        pages.Dev.Button(64, "Log TreasureChest event", () =>
        {
            var sample = TestRuns.Sample<TreasureChest>(fromLevel: 30);
            // Whatever team chests the sample had are replaced before it is logged.
            sample.teamChests = sample.soloChests;
            TestRuns.Tell(sample, "TreasureChest: ");
        }, stays: true);
    }
}
