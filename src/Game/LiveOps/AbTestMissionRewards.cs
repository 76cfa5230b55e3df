namespace Zimoweave;

/// <summary>What one mission pays.</summary>
public sealed class MissionReward
{
    public List<Reward> missionReward = [];
}

/// <summary>Rewards for the missions of a chapter, in order: a test may replace the chapter's own.</summary>
public sealed class AbTestMissionRewards
{
    public List<MissionReward> missionRewards = [];
}
