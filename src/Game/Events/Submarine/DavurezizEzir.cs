namespace Zimoweave;

/// <summary>A submarine rises with each win, and at some heights a wheel may be turned.</summary>
public sealed class DavurezizEzir : ZimoEventConfig
{
    /// <summary>The wheel is drawn among so many packages.</summary>
    internal const int OnWheel = 3;

    /// <summary>Wins in one climb.</summary>
    public List<int> rewardsMilestones = [];
    /// <summary>What the wheel holds: as many packages as there are milestones, the last one is the best.</summary>
    public List<List<Reward>> allRewards = [];

    public bool CanBePlayed => rewardsMilestones is [> 0, ..]
        && rewardsMilestones.Zip(rewardsMilestones.Skip(1)).All(pair => pair.First < pair.Second)
        && allRewards.Count >= Math.Max(OnWheel, rewardsMilestones.Count);

    /// <summary>The tower that leads to the next milestone; beyond the last one the first again.</summary>
    public int GetMilestoneForScore(int score) => Math.Max(0, rewardsMilestones.FindIndex(wins => wins >= score));
}
