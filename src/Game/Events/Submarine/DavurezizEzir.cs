namespace Zimoweave;

/// <summary>A submarine rises with each win, and at some heights a wheel may be turned.</summary>
public sealed class DavurezizEzir : ClimbConfig
{
    /// <summary>The wheel is drawn among so many packages.</summary>
    internal const int OnWheel = 3;

    /// <summary>What the wheel holds: as many packages as there are milestones, the last one is the best.</summary>
    public List<List<Reward>> allRewards = [];

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [allRewards];
    public override ClimbColumn Column => new(rewardsMilestones, SubmarinePoleObject.Tall);
    internal override bool CanBePlayed =>
        base.CanBePlayed && allRewards.Count >= Math.Max(OnWheel, rewardsMilestones.Count);
}
