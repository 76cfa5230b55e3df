namespace Zimoweave;

/// <summary>
/// The configuration of the submarine event: the submarine rises with each won level, and at some heights the player
/// may spin a wheel.
/// </summary>
public sealed class DavurezizEzir : ClimbConfig
{
    /// <summary>The number of packages that take part in the draw for a spin.</summary>
    internal const int PackagesInDraw = 3;

    /// <summary>
    /// The packages of rewards that the wheel can give, at least one for each milestone. The last one is the best.
    /// </summary>
    public List<List<Reward>> allRewards = [];

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [allRewards];
    public override ClimbColumn Column => new(rewardsMilestones, SubmarinePoleObject.FullHeight);
    internal override bool CanBePlayed =>
        base.CanBePlayed && allRewards.Count >= Math.Max(PackagesInDraw, rewardsMilestones.Count);
}
