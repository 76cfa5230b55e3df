namespace Zimoweave;

/// <summary>A submarine rises with each win, and at some heights a wheel may be turned.</summary>
public sealed class DavurezizEzir : ZimoEventConfig
{
    /// <summary>Wins in one climb.</summary>
    public List<int> rewardsMilestones = [];
    /// <summary>What the wheel holds: as many packages as there are milestones, the last one is the best.</summary>
    public List<List<Reward>> allRewards = [];
}
