/*
 * Adds rows for testing the event to the live-ops debug page: they add ice creams, reset progress
 * or only the record of played levels, and open the start popup. The handlers that change progress
 * edit the stored player data directly and then save it.
 */
namespace Zimoweave;

public sealed class ZodedeDariduriDebugRows : DebugRows
{
    private static ZodedeDariduriEventController Event => EventsManager.Get<ZodedeDariduriEventController>();
    private static ZodedeDariduriPlayerData Data => Event.PlayerData;

    public override void Fill(DebugPages pages)
    {
        pages.LiveOps.Number(10, "ZodedeDariduri Add Ice Creams", count =>
        {
            Data.iceCreamsCollected += count;
            Data.Save();
            Send(Event.Leaderboard);
        });
        pages.LiveOps.Button(11, "ZodedeDariduri Reset", () =>
        {
            var data = Data;
            data.iceCreamsCollected = 0;
            data.iceCreamsCollectedBeforePopup = 0;
            data.currentMilestone = 0;
            data.boostersSpent = 0;
            data.lastLevelPlayed = 0;
            // A draw can have index 0, so 0 would count that draw as played.
            data.lastDrawPlayed = -1;
            data.Save();
        });
        pages.LiveOps.Button(12, "Open start ZodedeDariduri popup", () => Open(PopupType.ZodedeDariduriStart));
        pages.LiveOps.Button(13, "ZodedeDariduri Levels Reset", () =>
        {
            Data.lastLevelPlayed = 0;
            Data.lastDrawPlayed = -1;
            Data.Save();
        });
    }
}
