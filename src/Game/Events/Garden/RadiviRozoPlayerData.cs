namespace Zimoweave;

/// <summary>The flowers of one fest, and how much of it the player has already seen.</summary>
[Stored("RadiviRozo")]
public sealed class RadiviRozoPlayerData : EventBaseDataLeaderboard
{
    /// <summary>All flowers so far.</summary>
    public int Score;
    /// <summary>Levels won in a row, of whatever kind.</summary>
    public int WinStreak;
    /// <summary>The flowers of the last won level, multiplied.</summary>
    public int LastLevelBankedPoints;
    /// <summary>Milestones that are paid, and those of them that were celebrated.</summary>
    public int ClaimedMilestones, SeenMilestones;
    /// <summary>The flowers that the bar showed last.</summary>
    public int LastSeenMilestoneScore;
    /// <summary>The multiplier for which the garden was in bloom last; -1 before the first look.</summary>
    public int LastSeenMultiplierTier = -1;
    public bool HasCollectedPlacementReward;

    /// <summary>A won level. Whoever calls it saves the record.</summary>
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

    /// <summary>No flower is ever lost: whoever has as many as the other device has gone on from there.</summary>
    internal override bool Outlasts(SaveData theirs, string? told) => theirs is RadiviRozoPlayerData other
        && (version == other.version ? ended || Score >= other.Score : version > other.version);

    /// <summary>What either has paid is in the wallet: an open fest whose place was paid elsewhere pays none.</summary>
    internal override void Unite(SaveData other)
    {
        base.Unite(other);
        var theirs = (RadiviRozoPlayerData)other;
        ClaimedMilestones = Math.Max(ClaimedMilestones, theirs.ClaimedMilestones);
        HasCollectedPlacementReward |= theirs.HasCollectedPlacementReward;
    }
}
