namespace Zimoweave;

/// <summary>The player's flowers in one fest, and how much of the progress the player has already seen.</summary>
[Stored("RadiviRozo")]
public sealed class RadiviRozoPlayerData : EventBaseDataLeaderboard
{
    /// <summary>All flowers of this fest.</summary>
    public int Score;
    /// <summary>Levels won in a row, of whatever kind.</summary>
    public int WinStreak;
    /// <summary>The flowers that the last won level gave, with the multiplier.</summary>
    public int LastLevelBankedPoints;
    /// <summary>The number of milestones that were paid, and the number that were also celebrated.</summary>
    public int ClaimedMilestones, SeenMilestones;
    /// <summary>The number of flowers that the milestone bar showed last.</summary>
    public int LastSeenMilestoneScore;
    /// <summary>The index of the multiplier that the garden showed last; -1 before the first look.</summary>
    public int LastSeenMultiplierTier = -1;
    public bool HasCollectedPlacementReward;

    /// <summary>Adds the flowers of a won level. The caller has to save the record.</summary>
    public void UpdateScore(int levelPoints, RadiviRozo config)
    {
        WinStreak++;
        LastLevelBankedPoints = levelPoints * config.GetStreakMultiplier(WinStreak);
        Score += LastLevelBankedPoints;
    }

    public void ResetWinStreak()
    {
        if (WinStreak == 0) return;
        WinStreak = 0;
        Save();
    }

    /// <summary>
    /// The record of a later fest stays. In the same fest, a record that is over stays, or else the one with more
    /// flowers: flowers are never lost, so it is the later one.
    /// </summary>
    internal override bool Replaces(SaveData other, string? lastServerRevision)
    {
        if (other is not RadiviRozoPlayerData theirs) return false;
        if (version != theirs.version) return version > theirs.version;
        return ended || Score >= theirs.Score;
    }

    /// <summary>
    /// Takes over what the other device has paid, because that is in the shared wallet already and must not be paid
    /// twice.
    /// </summary>
    internal override void AddGainsFrom(SaveData other)
    {
        base.AddGainsFrom(other);
        var theirs = (RadiviRozoPlayerData)other;
        ClaimedMilestones = Math.Max(ClaimedMilestones, theirs.ClaimedMilestones);
        HasCollectedPlacementReward |= theirs.HasCollectedPlacementReward;
    }
}
