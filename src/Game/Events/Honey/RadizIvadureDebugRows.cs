/*
 * Puts harvest tools on two debug pages. The LiveOps tools act on the event data and scores that
 * the game itself uses, so their effects show in play. The Dev buttons only build sample settings
 * and log them.
 */
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Tools for testers of the honey harvest, which they know as "FTL" or "HH".</summary>
public sealed class RadizIvadureDebugRows : DebugRows
{
    private static RadizIvadureController Harvest => EventsManager.Get<RadizIvadureController>();

    public override void Fill(DebugPages pages)
    {
        var page = pages.LiveOps;
        page.Button(35, "Start FTL Event", TestRuns.Start<RadizIvadure>, stays: true);
        page.Number(55, "FTL Add score", jars =>
        {
            // Adds to the stored total only: OnScoreUpdated isn't raised and the leaderboard isn't
            // synced, as they are after a won level.
            Harvest.PlayerData.score += jars;
            Harvest.PlayerData.Save();
        }, stays: true);
        page.Number(56, "FTL Add bucket score", AddBucketScore, stays: true, ignores: IsNotNumber);
        // Also affects a level in progress, because the board divides its honey by this value to
        // count solved cells: 10 honey count as 10 cells at 1 point, but as 2 at 5 points.
        page.Number(57, "FTL Row/Column Points", points => Require(Harvest.EventData).PointsPerPairHolderTile = points,
            stays: true);
        pages.Dev.Button(37, "Log HH category", () => Log.Error(JsonConvert.SerializeObject(
            new List<ZimoEventCategoryConditions>
            {
                new()
                {
                    CategoryCondition = "WinRateConditions",
                    CategoryRequirement = { [3] = 100, [2] = 80, [1] = 60, [0] = 30 },
                },
            })));
        pages.Dev.Button(66, "Log FTL event", () =>
        {
            var sample = TestRuns.Sample<RadizIvadure>(fromLevel: 1, end: TestRuns.InThreeDays, mark: "");
            var tasks = sample.QuestsPerMilestone[0];
            // Repeats the first task set, so milestonesReached 0, 1 and 2 select the same tasks.
            sample.QuestsPerMilestone = [tasks, tasks, tasks];
            TestRuns.LogConfig(sample);
        }, stays: true);
    }

    private static void AddBucketScore(int score)
    {
        // The score is added first, so the values read below include it.
        var runs = SaveSystem.GetData<EventProgressData>();
        runs.AddScore(EventName.RadizIvadure, score);
        string lastScores = string.Join(", ", runs.lastScoresByEvent[EventName.RadizIvadure]);
        Log.Info($"FTL bucket scores -> [{lastScores}]");
        DebugTool.Instance.ShowDebugPopup("FTL bucket score saved",
            $"Added: {score}\nLast 3: [{lastScores}]\n"
            + $"Bucketing score: {runs.GetBucketingScore(EventName.RadizIvadure)}");
    }
}
