namespace Zimoweave;

/// <summary>
/// The player's achievements: long-term goals with three ranks each. A count grows only while one of its ranks is open;
/// claiming a rank opens the next.
/// </summary>
public sealed partial class AchievementsSave : SaveData<AchievementsSave>
{
    /// <summary>Every rank that was claimed.</summary>
    public List<Achievement> FinishedAchievements = [];
    /// <summary>The open rank of each kind.</summary>
    public List<Achievement> ActiveAchievements = [];
    /// <summary>The counts, by the numbers of <see cref="CustomStat"/>.</summary>
    public Dictionary<int, int> Stats = [];

    private static AchievementsSettings Settings => AchievementsSettings.Instance;

    public static bool IsUnlocked => Game.currentLevel >= ConfigVariables.OnboardingAchievementsUnlock;

    /// <summary>Called at the start of the game, and when achievements are unlocked.</summary>
    public void Init()
    {
        if (!IsUnlocked) return;
        Player.FunnelsSave.AddMapFunnel(FunnelOnboardingStep.feature_achievements);
        ActiveAchievements.RemoveAll(achievement => achievement.Model == null);
        FinishedAchievements.RemoveAll(achievement => achievement.Model == null);
        CheckAchievements();
        Save();
    }

    /// <summary>
    /// Opens achievements whose level has been reached, and marks the ranks whose goal has been reached.
    /// </summary>
    public void CheckAchievements()
    {
        if (!IsUnlocked) return;
        foreach (var model in Settings.Achievements)
            if (Game.currentLevel >= model.unlockLevel && GetAchievementByType(model.type) == null)
                Begin(model.type, AchievementRank.Bronze);
        foreach (var achievement in ActiveAchievements)
        {
            if (achievement.Model is { } model) Stats.TryAdd((int)model.stat, 0);
            if (achievement.status == AchievementStatus.Active && achievement.Score >= achievement.MaxScore)
                achievement.status = AchievementStatus.Claimable;
        }
    }

    private void Begin(AchievementType type, AchievementRank rank)
    {
        ActiveAchievements.Add(new() { type = type, rank = rank, status = AchievementStatus.Active });
        new AchievementAvailableEvent(type, rank).Send();
        if (type == AchievementType.HotStreakAchieved) HotStreakController.Instance.UpdateAchievement();
    }

    /// <summary>
    /// Pays a rank whose goal has been reached, and opens the next one. Returns false if there is nothing to claim.
    /// </summary>
    public bool ClaimAchievement(Achievement achievement)
    {
        bool isOpen = achievement.status == AchievementStatus.Claimable && ActiveAchievements.Remove(achievement);
        if (!isOpen) return false;
        achievement.status = AchievementStatus.Finished;
        FinishedAchievements.Add(achievement);
        new AchievementCompletedEvent(achievement.type, achievement.rank).Send();
        Player.Currencies.Increase(achievement.Rewards,
            $"reward_achievement_{achievement.type}_{(int)achievement.rank}", "achievement_popup");
        if (achievement.rank < AchievementRank.Gold) Begin(achievement.type, achievement.rank + 1);
        Save();
        WebServiceController.Instance.Upload(this);
        return true;
    }

    /// <summary>Claims everything that can be claimed, rank after rank. Returns all rewards that were paid.</summary>
    public List<Reward> ClaimAll()
    {
        List<Reward> paidRewards = [];
        CheckAchievements();
        while (ActiveAchievements.Find(a => a.status == AchievementStatus.Claimable) is { } achievement)
        {
            if (ClaimAchievement(achievement)) paidRewards.AddRange(achievement.Rewards);
            CheckAchievements();
        }
        return paidRewards;
    }

    // ---- queries
    public bool HasAnyContent => ActiveAchievements.Count + FinishedAchievements.Count > 0;
    public bool HasClaimableAchievement => ActiveAchievements.Exists(a => a.status == AchievementStatus.Claimable);
    public bool IsAchievementActive(AchievementType type) => ActiveAchievements.Exists(a => a.type == type);

    /// <summary>Returns the open rank of an achievement, or else the highest rank that was claimed.</summary>
    public Achievement? GetAchievementByType(AchievementType type) => ActiveAchievements.Find(a => a.type == type)
        ?? FinishedAchievements.Where(a => a.type == type).MaxBy(a => a.rank);

    /// <summary>Returns the open ranks: first those that can be claimed, then those closest to their goal.</summary>
    public List<Achievement> GetActiveAchievements() =>
        [.. ActiveAchievements.OrderByDescending(a => a.status).ThenByDescending(a => a.Percentage)];

    /// <summary>Returns the achievements whose ranks have all been claimed.</summary>
    public List<Achievement> GetFinishedAchievements() =>
        [.. FinishedAchievements.Where(a => a.rank == AchievementRank.Gold).OrderByDescending(a => a.type)];

    public int CountOf(AchievementRank rank) => FinishedAchievements.Count(a => a.rank == rank);
}
