/*
 * Fills the debug pages with buttons that end or start the submarine event and change the player's
 * number of wins directly.
 */
namespace Zimoweave;

public sealed class SubmarineDebugRows : DebugRows
{
    private static DavurezizEzirEventController Event => EventsManager.Get<DavurezizEzirEventController>();
    private static DavurezizEzirPlayerData Data => Event.PlayerData;

    public override void Fill(DebugPages pages)
    {
        pages.LiveOps.Button(16, "End Submarine Event", () =>
        {
            Require(Event.EventData?.CustomConditions).DateEnd = Util.DateUtcNow;
            Event.EndEvent();
        });
        pages.LiveOps.Button(59, "Enable Davureziz Ezir", TestRuns.Start<DavurezizEzir>);
        pages.Dev.Button(32, "Submarine increase progress", () => Data.IncreaseProgress());
        pages.Dev.Button(33, "Submarine reset progress", () =>
        {
            // The old progress is copied before the reset, because the progress popup lets the
            // submarine sink from that height.
            Data.progressBeforeSink = Data.progress;
            Data.ResetProgress();
        });
        pages.Dev.Number(34, "Submarine set progress", wins =>
        {
            ArgumentOutOfRangeException.ThrowIfNegative(wins);
            // The reset comes before the new number is set, so that it can't overwrite it.
            Data.ResetProgress();
            Data.progress = wins;
            Data.Save();
        });
    }
}
