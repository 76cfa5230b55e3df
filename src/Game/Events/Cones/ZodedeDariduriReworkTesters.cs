/*
 * Adds a tester entry that overwrites the player's score, saves it, and only then sends the
 * leaderboard built on it.
 */
namespace Zimoweave;

public sealed class ZodedeDariduriReworkTesters : TestersRows
{
    public override void Fill(TestersPages pages) => pages.Leaderboard.Number(3, "MM2 Set Score", score =>
    {
        var cones = EventsManager.Get<ZodedeDariduriReworkController>();
        cones.PlayerData.Score = score;
        cones.PlayerData.Save();
        Send(cones.Leaderboard);
    }, ignores: Nothing);
}
