namespace Zimoweave;

/// <summary>The prize for a rank (or a score: each event reads the number its own way).</summary>
public sealed class RankRewards(int requiredRank, List<Reward> rewards)
{
    public int RequiredRank = requiredRank;
    public List<Reward> Rewards = rewards;

    public RankRewards() : this(0, []) { }
}
