namespace Zimoweave;

/// <summary>A rocket climbs with each win, from safe to safe. A lost level takes it back to the last one.</summary>
public sealed class ZoruzaDodu : ZimoEventConfig
{
    /// <summary>Wins at which a safe stands, from below.</summary>
    public List<int> rewardsMilestones = [];
    /// <summary>What each safe holds.</summary>
    public List<List<Reward>> milestoneRewards = [];
    /// <summary>2 gold, 1 silver, all else bronze.</summary>
    public List<int> milestoneTiers = [];

    public int MilestoneCount => Math.Min(rewardsMilestones.Count, milestoneRewards.Count);

    public bool CanBePlayed => MilestoneCount > 0 && rewardsMilestones[0] > 0
        && rewardsMilestones.Zip(rewardsMilestones.Skip(1)).All(pair => pair.First < pair.Second);

    public int TierOf(int milestone) => milestoneTiers.ElementAtOrDefault(milestone);

    public string MilestoneTierName(int milestone) => TierOf(milestone) switch
    {
        2 => "gold",
        1 => "silver",
        _ => "bronze",
    };
}
