namespace Zimoweave;

// The crowd. All other players are made up, and with every level that the player wins, some of them drop out.
public sealed partial class LavaEventPlayerData
{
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
        // Nobody who has dropped out comes back, so before the end there are always at least as many players as will
        // win.
        RemainingPlayers = CurrentStage == TotalLevels ? TargetFinalPlayerCount
            : Math.Max(RemainingPlayers, TargetFinalPlayerCount);
    }

    /// <summary>
    /// In some levels the crowd shrinks towards a given size; in the others a random number of players drops out.
    /// </summary>
    private void ProcessEarlyStages(int group)
    {
        if (StageInCycle(CurrentStage) < Config.GroupStepDivisors[group])
            RemainingPlayers -= CalculateReductionToReachThreshold(
                RemainingPlayers, Config.GetMaxPlayerThreshold(group), group, MinLostEarly);
        else
            RemainingPlayers = Math.Max(Config.GetMinPlayerThreshold(group),
                RemainingPlayers - CalculatePlayersLostForGroup(RemainingPlayers, group, MinLostEarly));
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

    private int CalculateReductionToReachThreshold(int players, int threshold, int group, int least)
    {
        int most = MaxPlayersLost(players, group), lost = players - threshold;
        bool isSparing = StageInCycle(CurrentStage - 1) == 0;
        if (isSparing)
            lost -= LavaEvent.RandomBetween((int)MathF.Floor(Config.RandomReductionFraction * threshold), most);
        return lost < least ? least : Math.Min(lost, most);
    }

    private static int CalculatePlayersLostForGroup(int players, int group, int least)
    {
        int room = Math.Max(0, players - Config.GetMinPlayerThreshold(group)) + 1;
        return LavaEvent.RandomBetween(1, Math.Max(least, Math.Min(MaxPlayersLost(players, group), room)));
    }
}
