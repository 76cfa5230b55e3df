namespace Zimoweave;

/// <summary>What a chest has given, and whether the player has seen it open.</summary>
public sealed class ChestClaim(int chestDay, List<Reward> rewards, bool isClaimed)
{
    public int ChestDay { get; set; } = chestDay;
    /// <summary>None until the chest is full.</summary>
    public List<Reward> Rewards { get; set; } = rewards;
    public bool IsClaimed { get; set; } = isClaimed;

    public bool WaitsToOpen => Rewards.Count > 0 && !IsClaimed;
}

[Stored("TreasureChest")]
public sealed class TreasureChestPlayerData : EventBaseDataWithActivation
{
    /// <summary>From 0 on; it stays at the last chest.</summary>
    public int currentChestDay;
    public bool isSoloPlayer, optionPicked;
    /// <summary>The team's board; none until the first win in a team.</summary>
    public string leaderboardId = "";
    /// <summary>The player's own wins, day by day.</summary>
    public List<int> chestScores = [];
    public List<ChestClaim> chestsClaimed = [];
    /// <summary>The first win has opened the way to the team.</summary>
    public bool qualifyingPassed;
    public bool hasUnshownProgress, onboarding;

    internal override long Reached => chestScores.Sum();

    internal override void Unite(SaveData other)
    {
        var theirs = ((TreasureChestPlayerData)other).chestsClaimed;
        for (int day = 0; day < Math.Min(chestsClaimed.Count, theirs.Count); day++)
            if (chestsClaimed[day].Rewards.Count == 0) chestsClaimed[day] = theirs[day];
    }

    /// <summary>Chests whose days had only seemed to be over are filled after all.</summary>
    internal override void TakeBack(SaveData before)
    {
        var chests = (TreasureChestPlayerData)before;
        if (ended || chests.version != version) base.TakeBack(before);
        else
        {
            currentChestDay = chests.currentChestDay;
            Save();
        }
    }

    public void SetChestsValues(int chests)
    {
        chestScores = [.. Enumerable.Repeat(0, chests)];
        chestsClaimed = [.. Enumerable.Range(0, chests).Select(day => new ChestClaim(day, [], false))];
    }
}
