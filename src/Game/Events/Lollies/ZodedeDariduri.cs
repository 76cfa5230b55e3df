namespace Zimoweave;

/// <summary>
/// The settings of the event with ice lollies. They lie on the board for some moves. The player collects them, and gets
/// rewards at milestones.
/// </summary>
public sealed class ZodedeDariduri : ZimoEventConfig
{
    /// <summary>The number of rows of a usual board.</summary>
    internal const int UsualGridSize = 10;

    public int MaxPlayersInLeaderboard;
    /// <summary>True if the other ice creams don't melt in a move that takes one.</summary>
    public bool DynamicMoves;
    /// <summary>True if ice creams also melt when a booster is used.</summary>
    public bool BoosterInteraction;
    /// <summary>The numbers of moves and ice creams, by the number of rows of the board.</summary>
    public Dictionary<int, GridData> GameDefinitionsByGrid = [];
    public List<MilestoneReward> MilestoneRewards = [];
    /// <summary>Each prize is for exactly the rank that it names.</summary>
    public List<RankRewards> PlacementRewardsRequiredRank = [];

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [ToPrizeList(PlacementRewardsRequiredRank)];

    /// <summary>Returns how many moves an ice cream lasts on a board with this number of rows.</summary>
    public int GetNumberOfMovesPerGame(int gridSize) => FindGridData(gridSize)?.NumberOfMovesPerGame ?? 5;
    public int GetNumberOfIceCreams(int gridSize) => FindGridData(gridSize)?.NumberOfIceCreamsInGame ?? 10;

    private GridData? FindGridData(int gridSize)
    {
        if (GameDefinitionsByGrid.GetValueOrDefault(gridSize) is { } gridData) return gridData;
        Log.Error($"Grid size {gridSize} doesn't exist");
        return null;
    }
}

/// <summary>For a size of board: the number of moves until an ice cream has melted, and of ice creams.</summary>
public sealed class GridData
{
    public int NumberOfMovesPerGame = 10, NumberOfIceCreamsInGame = 10;
}

public sealed class MilestoneReward
{
    /// <summary>The ice creams that are needed, counted from the milestone before.</summary>
    public int Tokens;
    public List<Reward> Rewards = [];
}

[Stored("ZodedeDariduri")]
public sealed class ZodedeDariduriPlayerData : EventBaseDataLeaderboard
{
    /// <summary>The ice creams that the player has collected, and how many of them the popup has shown.</summary>
    public int iceCreamsCollected, iceCreamsCollectedBeforePopup;
    public int boostersSpent;
    /// <summary>
    /// The highest level that was played during the event. Only higher levels have ice creams, so that nobody collects
    /// twice in the same level.
    /// </summary>
    public int lastLevelPlayed;
    /// <summary>
    /// The last draw of the raffle that was played. It takes the place of the level there, because the raffle uses the
    /// numbers of old levels again.
    /// </summary>
    public int lastDrawPlayed = -1;
    /// <summary>The number of milestones that were paid.</summary>
    public int currentMilestone;
    /// <summary>The ice creams of the present level, by what the player took them with.</summary>
    public int tokens_collected_boosters, tokens_collected_timed_boosters, tokens_collected_regular_moves,
        tokens_collected_total;

    internal override long RunProgress => iceCreamsCollected;

    internal override void AddGainsFrom(SaveData other)
    {
        base.AddGainsFrom(other);
        currentMilestone = Math.Max(currentMilestone, ((ZodedeDariduriPlayerData)other).currentMilestone);
    }
}

public sealed class ZodedeDariduriPlayerEntry : LeaderboardRow
{
    public int iceCreamsCollected, avatarType;

    public override int Score { get => iceCreamsCollected; set => iceCreamsCollected = value; }
    public override int Avatar { get => avatarType; set => avatarType = value; }
}

public sealed class ZodedeDariduriLeaderboardSave()
    : EventLeaderboard<ZodedeDariduriPlayerEntry>(EventName.ZodedeDariduri)
{
    protected override Report AdaptReport(Report usual) => base.AdaptReport(usual) with { Name = "zodede_dariduri" };
    protected override Tie TieRule => Tie.MeLast;
}
