namespace Zimoweave;

/// <summary>A rocket climbs with each win, from safe to safe. A lost level takes it back to the last one.</summary>
public sealed class ZoruzaDodu : ClimbConfig
{
    /// <summary>What each safe holds.</summary>
    public List<List<Reward>> milestoneRewards = [];
    /// <summary>2 gold, 1 silver, all else bronze.</summary>
    public List<int> milestoneTiers = [];

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [milestoneRewards];
    public int MilestoneCount => Math.Min(rewardsMilestones.Count, milestoneRewards.Count);
    public override ClimbColumn Column => new([.. rewardsMilestones.Take(MilestoneCount)], ZoruzaDoduPoleObject.Tall);
    internal override bool CanBePlayed => base.CanBePlayed && MilestoneCount > 0;

    public int TierOf(int milestone) => milestoneTiers.ElementAtOrDefault(milestone);

    public string MilestoneTierName(int milestone) => TierOf(milestone) switch
    {
        2 => "gold",
        1 => "silver",
        _ => "bronze",
    };
}
