namespace Zimoweave;

// The crowd. All other players are made up, and with every level that the player wins, some of them drop out.
public sealed partial class LavaEventPlayerData
{
    /// <summary>
    /// The smallest number of players who drop out when the crowd shrinks towards a given size: up to the last group of
    /// levels, and after it.
    /// </summary>
    private const int MinLostEarly = 2, MinLostLate = 1;

    /// <summary>Counts a won level.</summary>
    public void AdvanceStage()
    {
        if (CurrentStage == TotalLevels) return;
        PreviousRemainingPlayers = RemainingPlayers;
        PreviousStage = CurrentStage;
        CurrentStage++;
        ReducePlayerCount();
        UpdateCurrentRewards();
        Save();
    }

    private void ReducePlayerCount()
    {
        if (!IsEventActive) return;
        int group = Config.GetGroupIndex(CurrentStage);
        if (group < Config.GroupStepDivisors.Length) ProcessEarlyStages(group);
        else ProcessFinalStage(group);
        // Nobody who has dropped out comes back, so there are always at least as many players as will win.
        RemainingPlayers = Math.Max(RemainingPlayers, TargetFinalPlayerCount);
        if (CurrentStage == TotalLevels) RemainingPlayers = TargetFinalPlayerCount;
    }

    /// <summary>
    /// In some levels the crowd shrinks towards a given size; in the others a random number of players drops out.
    /// </summary>
    private void ProcessEarlyStages(int group)
    {
        if (StageInCycle(CurrentStage) < Config.GroupStepDivisors[group])
        {
            int threshold = Config.GetMaxPlayerThreshold(group);
            RemainingPlayers -= CalculateReductionToReachThreshold(RemainingPlayers, threshold, group, MinLostEarly);
        }
        else
        {
            RemainingPlayers -= CalculatePlayersLostForGroup(RemainingPlayers, group, MinLostEarly);
            RemainingPlayers = Math.Max(Config.GetMinPlayerThreshold(group), RemainingPlayers);
        }
    }

    private void ProcessFinalStage(int group)
    {
        if (RemainingPlayers > TargetFinalPlayerCount)
            RemainingPlayers -= CalculateReductionToReachThreshold(
                RemainingPlayers, TargetFinalPlayerCount, group, MinLostLate);
    }

    private static int StageInCycle(int stage) =>
        Config.CheckStepInterval == 0 ? stage : stage % Config.CheckStepInterval;

    private static int MaxPlayersLost(int players, int group) =>
        (int)MathF.Floor(Config.GetMaxEliminationPercentage(group) * players);

    /// <summary>Returns how many players drop out while the crowd shrinks towards the given size.</summary>
    private int CalculateReductionToReachThreshold(int players, int threshold, int group, int minLost)
    {
        int maxLost = MaxPlayersLost(players, group), lost = players - threshold;
        bool losesFewer = StageInCycle(CurrentStage - 1) == 0;
        if (losesFewer)
            lost -= LavaEvent.RandomBetween((int)MathF.Floor(Config.RandomReductionFraction * threshold), maxLost);
        return lost < minLost ? minLost : Math.Min(lost, maxLost);
    }

    /// <summary>Returns a random number of players who drop out.</summary>
    private static int CalculatePlayersLostForGroup(int players, int group, int minLost)
    {
        int aboveThreshold = Math.Max(0, players - Config.GetMinPlayerThreshold(group));
        int maxLost = Math.Min(MaxPlayersLost(players, group), aboveThreshold + 1);
        return LavaEvent.RandomBetween(1, Math.Max(minLost, maxLost));
    }
}
