namespace Zimoweave;

/// <summary>Ice creams lie on the board for some moves. Who collects many comes from milestone to milestone.</summary>
public sealed class ZodedeDariduri : ZimoEventConfig
{
    public int MaxPlayersInLeaderboard;
    /// <summary>A move that takes one lets the others be.</summary>
    public bool DynamicMoves;
    /// <summary>Boosters count as moves.</summary>
    public bool BoosterInteraction;
    /// <summary>By rows of the board.</summary>
    public Dictionary<int, GridData> GameDefinitionsByGrid = [];
    public List<MilestoneReward> MilestoneRewards = [];
    /// <summary>Each pays its very rank.</summary>
    public List<RankRewards> PlacementRewardsRequiredRank = [];

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [Row(PlacementRewardsRequiredRank)];

    public int GetNumberOfMovesPerGame(int gridSize) => Of(gridSize)?.NumberOfMovesPerGame ?? 5;
    public int GetNumberOfIceCreams(int gridSize) => Of(gridSize)?.NumberOfIceCreamsInGame ?? 10;

    private GridData? Of(int gridSize)
    {
        if (GameDefinitionsByGrid.GetValueOrDefault(gridSize) is { } own) return own;
        Log.Error($"Grid size {gridSize} doesn't exist");
        return null;
    }
}

public sealed class GridData
{
    public int NumberOfMovesPerGame = 10, NumberOfIceCreamsInGame = 10;
}

public sealed class MilestoneReward
{
    /// <summary>Ice creams since the milestone before.</summary>
    public int Tokens;
    public List<Reward> Rewards = [];
}

[Stored("ZodedeDariduri")]
public sealed class ZodedeDariduriPlayerData : EventBaseDataLeaderboard
{
    public int iceCreamsCollected, iceCreamsCollectedBeforePopup, boostersSpent;
    /// <summary>Ice creams lie only on levels above it: nobody collects twice on one.</summary>
    public int lastLevelPlayed;
    /// <summary>In the raffle, where old numbers return: the draw that was played last.</summary>
    public int lastDrawPlayed = -1;
    /// <summary>So many milestones are paid.</summary>
    public int currentMilestone;
    /// <summary>Of the level that is being played, by what took them.</summary>
    public int tokens_collected_boosters, tokens_collected_timed_boosters, tokens_collected_regular_moves,
        tokens_collected_total;

    internal override long Reached => iceCreamsCollected;

    internal override void Unite(SaveData other)
    {
        base.Unite(other);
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
    protected override Report Adapt(Report usual) => base.Adapt(usual) with { Name = "zodede_dariduri" };
    protected override Tie Ties => Tie.MeLast;
}
