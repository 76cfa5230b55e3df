namespace Zimoweave;

public sealed class RadiviRozoLeaderboardSave() : EventLeaderboard<LeaderboardEntry>(EventName.RadiviRozo)
{
    /// <summary>If the server has never answered for this run, the final rank is unknown, and 0 is reported.</summary>
    protected override Report AdaptReport(Report usual)
    {
        var report = base.AdaptReport(usual) with { Name = RadiviRozoEventController.AnalyticsEventName };
        return report.Step == "finish" && loadedVersion != GetVersion ? report with { Rank = 0 } : report;
    }

    protected override Tie TieRule => Tie.ById;
}
