namespace Zimoweave;

/// <summary>
/// The settings of the honey harvest. Lit lines of the board give honey; honey and boosters fill jars, and the player
/// with the most jars wins.
/// </summary>
public sealed class RadizIvadure : ZimoEventConfig
{
    /// <summary>Not used: the board always lights one line at a time.</summary>
    public int MaxPairHoldersAtSameTime = 1;
    /// <summary>How many percent of the board must be solved before the first line is lit.</summary>
    public float BoardCompletionThreshold;
    /// <summary>
    /// Ranges of how far a line is solved, from x to y percent. The first range that fits any line decides which line
    /// is lit.
    /// </summary>
    public List<Vector2Int> CompletionPriorityThresholds = [];
    /// <summary>The tasks for each value of <see cref="RadizIvadurePlayerData.milestonesReached"/>.</summary>
    public List<RadizIvadureTaskMilestone> QuestsPerMilestone = [];
    /// <summary>The honey for each correctly solved cell of a lit line.</summary>
    public int PointsPerPairHolderTile = 1;
    /// <summary>Each prize is for exactly the rank that it names.</summary>
    public List<RankRewards> PlayerRewards = [];
    /// <summary>The multipliers by the number of levels won in a row, from 0.</summary>
    public List<int> MultiplierScores = [];
    public int MaxPlayersInLeaderboard;

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [ToPrizeList(PlayerRewards)];
    internal override bool CanBePlayed =>
        MultiplierScores.Count > 0 && QuestsPerMilestone is [{ quests.Count: > 0 }, ..];

    internal int MultiplierAt(int tier) => MultiplierScores[Math.Clamp(tier, 0, MultiplierScores.Count - 1)];
}
