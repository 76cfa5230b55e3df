/*
 * Adds debug rows that edit the saved week directly, bypassing the controller's AddPoints and its
 * check that levels count now.
 */
namespace Zimoweave;

/// <summary>Test buttons that set the points of the weekly leaderboard and end its week.</summary>
public sealed class WeeklyDebugRows : DebugRows
{
    private static WeeklyLeaderboardManager Week => Player.WeeklyLeaderboard;

    public override void Fill(DebugPages pages)
    {
        pages.Leaderboard.Number(2, "Leaderboard points", points =>
        {
            Week.WeeklyPlayerStats.Score += points;
            Week.Save();
        }, ignores: IsEmpty);
        pages.Leaderboard.Button(4, "End leaderboard", () =>
        {
            // Moves the end back from next Monday by a week, so IsWeekOver holds and UpdateRun
            // queues the result, or starts a new week if the score is 0.
            Week.ResetDateTime = Util.GetUtcDateByDayOfWeek(DayOfWeek.Monday).AddDays(-7);
            Week.Save();
            Player.Stats.ForceSave();
            Player.Stats.Init();
            EventsManager.Get<WeeklyLeaderboardController>().UpdateRun();
        });
        pages.LiveOps.Number(29, "Set WLeaderboard Points", points =>
        {
            // Replaces the score, while "Leaderboard points" adds to it.
            Week.WeeklyPlayerStats.Score = points;
            Week.Save();
            Send(Week);
        });
    }
}
