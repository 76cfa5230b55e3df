namespace Zimoweave;

/// <summary>Keeps the player's statistics.</summary>
public sealed class StatsSave : SaveData<StatsSave>
{
    public PlayerStats? LifetimeStats;

    public void Init()
    {
        LifetimeStats ??= new();
        Save();
    }

    public void ForceSave() => Save();

    public void AddLevelStats(LevelStats level)
    {
        (LifetimeStats ??= new()).AddLevelStats(level);
        Save();
    }

    /// <summary>Counts spent energy. Nothing else that is spent is counted here.</summary>
    public void AddStat(Consumable consumable, int amount)
    {
        if (consumable == Consumable.Energy) (LifetimeStats ??= new()).energySpent += Math.Abs(amount);
        Save();
    }

    /// <summary>Counts a reward from the weekly leaderboard.</summary>
    public void AddLeaderboardStats(int rank)
    {
        LifetimeStats ??= new();
        LifetimeStats.claimedLeaderboardReward++;
        if (rank == 1) LifetimeStats.rankOneLeaderboard++;
        Save();
    }

    internal override long RunProgress => LifetimeStats?.levelsPassed ?? 0;

    /// <summary>Returns the text for the server.</summary>
    public string ToDatabaseFormat() => ServerCopy.Write((nameof(LifetimeStats), LifetimeStats));

    /// <summary>Takes over the server's copy, unless it contains no statistics.</summary>
    public void FromDatabaseFormat(string json) =>
        LifetimeStats = new ServerCopy(json).Read(nameof(LifetimeStats), LifetimeStats) ?? LifetimeStats;
}
