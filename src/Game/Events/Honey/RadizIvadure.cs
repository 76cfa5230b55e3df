namespace Zimoweave;

/// <summary>Lit lines of the board are full of honey. Honey and boosters fill jars, and most jars win.</summary>
public sealed class RadizIvadure : ZimoEventConfig
{
    /// <summary>The board lights one line at a time.</summary>
    public int MaxPairHoldersAtSameTime = 1;
    /// <summary>So many percent of the board are solved before the first line is lit.</summary>
    public float BoardCompletionThreshold;
    /// <summary>How far a line to be lit is solved, from x to y percent; the first that fits a line holds.</summary>
    public List<Vector2Int> CompletionPriorityThresholds = [];
    /// <summary>The tasks, by the record's <see cref="RadizIvadurePlayerData.milestonesReached"/>.</summary>
    public List<RadizIvadureTaskMilestone> QuestsPerMilestone = [];
    public int PointsPerPairHolderTile = 1;
    /// <summary>Each pays its very rank.</summary>
    public List<RankRewards> PlayerRewards = [];
    /// <summary>By levels won in a row.</summary>
    public List<int> MultiplierScores = [];
    public int MaxPlayersInLeaderboard;

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [Row(PlayerRewards)];
    internal override bool CanBePlayed =>
        MultiplierScores.Count > 0 && QuestsPerMilestone is [{ quests.Count: > 0 }, ..];

    internal int MultiplierAt(int tier) => MultiplierScores[Math.Clamp(tier, 0, MultiplierScores.Count - 1)];
}

public sealed class RadizIvadurePlayerEntry : LeaderboardRow
{
    public int jarsCollected, avatarType;

    public override int Score { get => jarsCollected; set => jarsCollected = value; }
    public override int Avatar { get => avatarType; set => avatarType = value; }
}

public sealed class RadizIvadureLeaderboardSave() : EventLeaderboard<RadizIvadurePlayerEntry>(EventName.RadizIvadure)
{
    protected override Report Adapt(Report usual) => base.Adapt(usual) with { Name = "radiz_ivadure" };
    protected override Tie Ties => Tie.MeLast;
}
