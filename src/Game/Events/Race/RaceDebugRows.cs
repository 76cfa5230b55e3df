/*
 * Adds race controls to the LiveOps debug page, whose actions work directly on the running
 * controller and the player's data.
 */
namespace Zimoweave;

/// <summary>Lets testers start and end a race, and change their streak.</summary>
public sealed class RaceDebugRows : DebugRows
{
    private static RaceEventController Race => EventsManager.Get<RaceEventController>();

    public override void Fill(DebugPages pages)
    {
        pages.LiveOps.Button(17, "End Tiny Race", () =>
        {
            // One instant goes into both the event's conditions and the player's own end date
            // before EndEvent runs, so the two agree.
            var now = Util.DateUtcNow;
            Require(Race.EventData?.CustomConditions).DateEnd = now;
            Race.PlayerData.EndDate = now;
            Race.EndEvent();
        });
        pages.LiveOps.Button(36, "Start Race Event", TestRuns.Start<RaceEvent>, stays: true);
        pages.LiveOps.Number(44, "Set Race Streak Points", points =>
        {
            var data = Race.PlayerData;
            // Both streaks get the same value, so the longest can also shrink: entering 2 after a
            // longest streak of 7 leaves 2 in both.
            data.currentScore = points;
            data.highScore = points;
            data.Save();
        });
        pages.LiveOps.Button(45, "Open start race event popup", () => Open(PopupType.RaceEventStart));
        pages.LiveOps.Button(46, "Open race renking pop", () => Open(PopupType.RaceEventRankings));
    }
}
