namespace Zimoweave;

/// <summary>
/// Goals for months, each in three ranks. What they count grows only while one of their ranks is open; whoever claims a
/// rank opens the next.
/// </summary>
public sealed partial class AchievementsSave : SaveData<AchievementsSave>
{
    /// <summary>Every rank that was claimed.</summary>
    public List<Achievement> FinishedAchievements = [];
    /// <summary>The open rank of each kind.</summary>
    public List<Achievement> ActiveAchievements = [];
    /// <summary>By the numbers of <see cref="CustomStat"/>.</summary>
    public Dictionary<int, int> Stats = [];

    private static AchievementsSettings Settings => AchievementsSettings.Instance;

    public static bool IsUnlocked => Game.currentLevel >= ConfigVariables.OnboardingAchievementsUnlock;

    /// <summary>At the start, and when achievements open.</summary>
    public void Init()
    {
        if (!IsUnlocked) return;
        Player.FunnelsSave.AddMapFunnel(FunnelOnboardingStep.feature_achievements);
        ActiveAchievements.RemoveAll(achievement => achievement.Model == null);
        FinishedAchievements.RemoveAll(achievement => achievement.Model == null);
        CheckAchievements();
        Save();
    }

    /// <summary>Begins the kinds that are due, and sees which ranks are reached.</summary>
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

    /// <summary>Pays a rank that is reached, once, and opens the next.</summary>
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
        WebServiceController.Instance.Changed(this);
        return true;
    }

    /// <summary>Rank after rank. Returns what they have paid.</summary>
    public List<Reward> ClaimAll()
    {
        List<Reward> won = [];
        CheckAchievements();
        while (ActiveAchievements.Find(a => a.status == AchievementStatus.Claimable) is { } next)
        {
            if (ClaimAchievement(next)) won.AddRange(next.Rewards);
            CheckAchievements();
        }
        return won;
    }

    // ---- questions
    public bool HasAnyContent => ActiveAchievements.Count + FinishedAchievements.Count > 0;
    public bool HasClaimableAchievement => ActiveAchievements.Exists(a => a.status == AchievementStatus.Claimable);
    public bool IsAchievementActive(AchievementType type) => ActiveAchievements.Exists(a => a.type == type);

    /// <summary>Its open rank, else the highest that was claimed.</summary>
    public Achievement? GetAchievementByType(AchievementType type) => ActiveAchievements.Find(a => a.type == type)
        ?? FinishedAchievements.Where(a => a.type == type).MaxBy(a => a.rank);

    /// <summary>What can be claimed comes first, then what is nearest.</summary>
    public List<Achievement> GetActiveAchievements() =>
        [.. ActiveAchievements.OrderByDescending(a => a.status).ThenByDescending(a => a.Percentage)];

    /// <summary>Those of which nothing is left to do.</summary>
    public List<Achievement> GetFinishedAchievements() =>
        [.. FinishedAchievements.Where(a => a.rank == AchievementRank.Gold).OrderByDescending(a => a.type)];

    public int CountOf(AchievementRank rank) => FinishedAchievements.Count(a => a.rank == rank);
}
