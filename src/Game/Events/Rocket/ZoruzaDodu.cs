namespace Zimoweave;

/// <summary>
/// The configuration of the rocket event: the rocket climbs from safe to safe with each won level, and falls back to
/// the last safe when a level is lost.
/// </summary>
public sealed class ZoruzaDodu : ClimbConfig
{
    /// <summary>The rewards in each safe.</summary>
    public List<List<Reward>> milestoneRewards = [];
    /// <summary>The metal of each safe: 2 for gold, 1 for silver, anything else for bronze.</summary>
    public List<int> milestoneTiers = [];

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [milestoneRewards];
    public int MilestoneCount => Math.Min(rewardsMilestones.Count, milestoneRewards.Count);
    public override ClimbColumn Column =>
        new([.. rewardsMilestones.Take(MilestoneCount)], ZoruzaDoduPoleObject.FullHeight);
    internal override bool CanBePlayed => base.CanBePlayed && MilestoneCount > 0;

    public int TierOf(int milestone) => milestoneTiers.ElementAtOrDefault(milestone);

    public string MilestoneTierName(int milestone) => TierOf(milestone) switch
    {
        2 => "gold",
        1 => "silver",
        _ => "bronze",
    };
}
