namespace Zimoweave;

/// <summary>What a chest has given, and whether the player has seen it open.</summary>
public sealed class ChestClaim(int chestDay, List<Reward> rewards, bool isClaimed)
{
    public int ChestDay { get; set; } = chestDay;
    /// <summary>Empty until the chest is full and paid.</summary>
    public List<Reward> Rewards { get; set; } = rewards;
    /// <summary>True if the player has seen the chest open. Its rewards were paid before that.</summary>
    public bool IsClaimed { get; set; } = isClaimed;

    public bool WaitsToOpen => Rewards.Count > 0 && !IsClaimed;
}

[Stored("TreasureChest")]
public sealed class TreasureChestPlayerData : EventBaseDataWithActivation
{
    /// <summary>The index of today's chest. After the last chest it doesn't grow any more.</summary>
    public int currentChestDay;
    /// <summary>True if the player fills the chests alone, false if in a team.</summary>
    public bool isSoloPlayer;
    /// <summary>True if it is decided whether the player has a team. Before that, nothing counts.</summary>
    public bool optionPicked;
    /// <summary>The id of the team's leaderboard. Empty until the player has joined a team.</summary>
    public string leaderboardId = "";
    /// <summary>The player's own wins on each day.</summary>
    public List<int> chestScores = [];
    /// <summary>One entry for each chest, whether it was opened or not.</summary>
    public List<ChestClaim> chestsClaimed = [];
    /// <summary>True if the player's first win has opened the way to the team.</summary>
    public bool qualifyingPassed;
    /// <summary>True if the popup has something new to show, so that it opens by itself on the map.</summary>
    public bool hasUnshownProgress;
    /// <summary>True during the special event for new players.</summary>
    public bool onboarding;

    internal override long RunProgress => chestScores.Sum();

    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = ((TreasureChestPlayerData)other).chestsClaimed;
        for (int day = 0; day < Math.Min(chestsClaimed.Count, theirs.Count); day++)
            if (chestsClaimed[day].Rewards.Count == 0) chestsClaimed[day] = theirs[day];
    }

    /// <summary>
    /// Goes back to an earlier day if the clock had been ahead: chests whose days only seemed to be over can be filled
    /// after all.
    /// </summary>
    internal override void UndoClockError(SaveData before)
    {
        var earlierRecord = (TreasureChestPlayerData)before;
        if (ended || earlierRecord.version != version) base.UndoClockError(before);
        else
        {
            currentChestDay = earlierRecord.currentChestDay;
            Save();
        }
    }

    /// <summary>Prepares the record for this many empty chests.</summary>
    public void SetChestsValues(int chestCount)
    {
        chestScores = [.. Enumerable.Repeat(0, chestCount)];
        chestsClaimed = [.. Enumerable.Range(0, chestCount).Select(day => new ChestClaim(day, [], false))];
    }
}
