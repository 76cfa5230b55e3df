namespace Zimoweave;

/// <summary>What the player did, counted.</summary>
public sealed partial class MyPlayer
{
    /// <summary>Counts a finished attempt.</summary>
    public void AddLevelStats(LevelStats level) => Stats.AddLevelStats(level);

    public void AddLeaderboardStats(int rank) => Stats.AddLeaderboardStats(rank);

    /// <summary>Counts what was spent.</summary>
    public void AddStat(Consumable consumable, int amount) => Stats.AddStat(consumable, amount);
}
