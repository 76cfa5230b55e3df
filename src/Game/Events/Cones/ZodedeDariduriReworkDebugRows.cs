/*
 * Adds a number row to the leaderboard debug page that saves the entered score, then sends the
 * leaderboard.
 */
namespace Zimoweave;

public sealed class ZodedeDariduriReworkDebugRows : DebugRows
{
    public override void Fill(DebugPages pages) => pages.Leaderboard.Number(3, "MM2 Set Score", score =>
    {
        var cones = EventsManager.Get<ZodedeDariduriReworkController>();
        cones.PlayerData.Score = score;
        cones.PlayerData.Save();
        Send(cones.Leaderboard);
    }, ignores: IsEmpty);
}
