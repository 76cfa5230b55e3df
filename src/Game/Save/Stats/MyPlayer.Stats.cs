/*
 * Passes each event on to two counters: the lifetime totals in Stats and the progress in
 * Achievements.
 */
namespace Zimoweave;

/// <summary>Counts what the player does.</summary>
public sealed partial class MyPlayer
{
    /// <summary>Counts a finished attempt.</summary>
    public void AddLevelStats(LevelStats level)
    {
        Stats.AddLevelStats(level);
        Achievements.AddLevelStats(level);
    }

    public void AddLeaderboardStats(int rank)
    {
        // Without active achievements, the lifetime totals skip the reward too.
        if (!AchievementsSave.IsUnlocked || Achievements.ActiveAchievements.Count == 0) return;
        Stats.AddLeaderboardStats(rank);
        // Rank 1 raises both achievement counters, other ranks only the second.
        if (rank == 1) Achievements.AddStat(CustomStat.RankOneLeaderboard, 1);
        Achievements.AddStat(CustomStat.ClaimedLeaderboardReward, 1);
    }

    /// <summary>Counts what the player has spent.</summary>
    public void AddStat(Consumable consumable, int amount)
    {
        Stats.AddStat(consumable, amount);
        // Spending may arrive as a negative amount: -5 counts as 5.
        if (consumable == Consumable.Energy) Achievements.AddStat(CustomStat.EnergySpent, Math.Abs(amount));
    }
}
