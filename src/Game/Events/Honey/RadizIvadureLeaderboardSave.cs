/*
 * Keeps the harvest's ranking, with rows whose Score and Avatar overrides read and write plain
 * fields.
 */
namespace Zimoweave;

public sealed class RadizIvadurePlayerEntry : LeaderboardRow
{
    public int jarsCollected, avatarType;

    public override int Score { get => jarsCollected; set => jarsCollected = value; }
    public override int Avatar { get => avatarType; set => avatarType = value; }
}

public sealed class RadizIvadureLeaderboardSave() : EventLeaderboard<RadizIvadurePlayerEntry>(EventName.RadizIvadure)
{
    /// <summary>
    /// Replaces only the name; the base report's other values stay.
    /// </summary>
    protected override Report AdaptReport(Report usual) => base.AdaptReport(usual) with { Name = "radiz_ivadure" };
    protected override Tie TieRule => Tie.MeLast;
}
