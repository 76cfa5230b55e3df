namespace Zimoweave;

/// <summary>
/// The settings of the event with ice lollies, which the code calls ice creams. They lie on the board for some moves.
/// The player collects them, and gets rewards at milestones.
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

    /// <summary>
    /// Returns how many moves an ice cream lasts until it has melted. If the settings lack this size of board, five
    /// moves keep the level playable.
    /// </summary>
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
