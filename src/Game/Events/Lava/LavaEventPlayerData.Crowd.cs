namespace Zimoweave;

// The crowd. All other players are made up, and with every level that the player wins, some of them drop out. LavaEvent
// divides the levels into groups, and has the sizes of the crowd for each group. After the last group, the crowd
// shrinks towards the number of winners.
public sealed partial class LavaEventPlayerData
{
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
    /// In some levels of a cycle, the crowd shrinks towards the group's largest size. In the others, a random number of
    /// players drops out, until the smallest size is reached.
    /// </summary>
    private void ProcessEarlyStages(int group)
    {
        int largestSize = Config.GetMaxPlayerThreshold(group), smallestSize = Config.GetMinPlayerThreshold(group);
        if (StageInCycle(CurrentStage) < Config.GroupStepDivisors[group])
            RemainingPlayers -= CalculateReductionToReachThreshold(RemainingPlayers, largestSize, group, minLost: 2);
        else
            RemainingPlayers = Math.Max(smallestSize,
                RemainingPlayers - CalculatePlayersLostForGroup(RemainingPlayers, group, minLimit: 2));
    }

    private void ProcessFinalStage(int group)
    {
        if (RemainingPlayers <= TargetFinalPlayerCount) return;
        RemainingPlayers -=
            CalculateReductionToReachThreshold(RemainingPlayers, TargetFinalPlayerCount, group, minLost: 1);
    }

    private static int StageInCycle(int stage) =>
        Config.CheckStepInterval == 0 ? stage : stage % Config.CheckStepInterval;

    private static int MaxPlayersLost(int players, int group) =>
        (int)MathF.Floor(Config.GetMaxEliminationPercentage(group) * players);

    /// <summary>
    /// Returns how many players drop out while the crowd shrinks towards a size. In the first level of a cycle, some of
    /// them are spared.
    /// </summary>
    private int CalculateReductionToReachThreshold(int players, int size, int group, int minLost)
    {
        int lost = players - size, maxLost = MaxPlayersLost(players, group);
        if (StageInCycle(CurrentStage - 1) == 0)
        {
            int minSpared = (int)MathF.Floor(Config.RandomReductionFraction * size);
            lost -= LavaEvent.RandomBetween(minSpared, maxLost);
        }
        return lost < minLost ? minLost : Math.Min(lost, maxLost);
    }

    /// <summary>Returns a random number of players who drop out: at least one, and less than a limit.</summary>
    private static int CalculatePlayersLostForGroup(int players, int group, int minLimit)
    {
        int aboveSmallestSize = Math.Max(0, players - Config.GetMinPlayerThreshold(group));
        int limit = Math.Min(MaxPlayersLost(players, group), aboveSmallestSize + 1);
        return LavaEvent.RandomBetween(1, Math.Max(minLimit, limit));
    }
}
