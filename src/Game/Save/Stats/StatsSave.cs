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

    /// <summary>Counts what was spent: of all things, only energy.</summary>
    public void AddStat(Consumable consumable, int amount)
    {
        if (consumable == Consumable.Energy) (LifetimeStats ??= new()).energySpent += Math.Abs(amount);
        Save();
    }

    /// <summary>Counts a prize of the weekly board.</summary>
    public void AddLeaderboardStats(int rank)
    {
        LifetimeStats ??= new();
        LifetimeStats.claimedLeaderboardReward++;
        if (rank == 1) LifetimeStats.rankOneLeaderboard++;
        Save();
    }

    internal override long Reached => LifetimeStats?.levelsPassed ?? 0;

    /// <summary>The server's copy.</summary>
    public string ToDatabaseFormat() => ServerCopy.Write((nameof(LifetimeStats), LifetimeStats));

    /// <summary>Takes over a server's copy; one without statistics changes nothing.</summary>
    public void FromDatabaseFormat(string json) =>
        LifetimeStats = new ServerCopy(json).Read(nameof(LifetimeStats), LifetimeStats) ?? LifetimeStats;
}
