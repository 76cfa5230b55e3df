namespace Zimoweave;

/// <summary>
/// The configuration of an event in which something climbs with each won level, from milestone to milestone.
/// </summary>
public abstract class ClimbConfig : ZimoEventConfig
{
    /// <summary>
    /// For each milestone, the number of wins since the start that reaches it. The lowest one comes first.
    /// </summary>
    public List<int> rewardsMilestones = [];

    /// <summary>How high the milestones stand in the event's scene.</summary>
    public abstract ClimbColumn Column { get; }

    internal override bool CanBePlayed => rewardsMilestones is [> 0, ..]
        && rewardsMilestones.Zip(rewardsMilestones.Skip(1)).All(pair => pair.First < pair.Second);
}
