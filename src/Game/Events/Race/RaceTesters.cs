/*
 * Adds tester controls to the live-ops page that overwrite the player's race streak and open the
 * race popups at once.
 */
namespace Zimoweave;

public sealed class RaceTesters : TestersRows
{
    public override void Fill(TestersPages pages)
    {
        pages.LiveOps.Number(44, "Set Race Streak Points", points =>
        {
            var data = EventsManager.Get<RaceEventController>().PlayerData;
            // A lane shows its flag only while the current score is below the highest, so equal
            // scores hide it.
            data.highScore = data.currentScore = points;
            data.Save();
        });
        pages.LiveOps.Button(45, "Open start race event popup", () => Open(PopupType.RaceEventStart));
        pages.LiveOps.Button(46, "Open race renking pop", () => Open(PopupType.RaceEventRankings));
    }

    private static void Open(PopupType popup) => PopupManager.Instance.ShowPopupNow(popup);
}
