/*
 * Fits the shared leaderboard to this event: rows map the general score and avatar to their own
 * stored fields, and the board sets the report's name and the rule for ties.
 */
namespace Zimoweave;

public sealed class ZodedeDariduriPlayerEntry : LeaderboardRow
{
    public int iceCreamsCollected, avatarType;

    public override int Score { get => iceCreamsCollected; set => iceCreamsCollected = value; }
    public override int Avatar { get => avatarType; set => avatarType = value; }
}

public sealed class ZodedeDariduriLeaderboardSave()
    : EventLeaderboard<ZodedeDariduriPlayerEntry>(EventName.ZodedeDariduri)
{
    protected override Report AdaptReport(Report usual) => base.AdaptReport(usual) with { Name = "zodede_dariduri" };
    protected override Tie TieRule => Tie.MeLast;
}
