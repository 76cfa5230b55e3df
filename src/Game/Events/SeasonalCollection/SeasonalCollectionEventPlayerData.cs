namespace Zimoweave;

/// <summary>The player's sweets in one season, and how many of them the player has seen.</summary>
[Stored("SeasonalCollectionEvent")]
public sealed class SeasonalCollectionEventPlayerData : PlayerEventData
{
    public int TotalTokens;
    /// <summary>The number of sweets from each source, by its name.</summary>
    public Dictionary<string, int> EarnedPerSource = [];
    /// <summary>The payments that have already given sweets, each with source, version and reason.</summary>
    public List<string> GrantedKeys = [];
    /// <summary>Payments from before the season was known. They are handled when it begins.</summary>
    public List<string> PendingPayouts = [];
    /// <summary>Whether the player has won the avatar, and whether they have seen it.</summary>
    public bool AvatarUnlocked, AvatarRewardShown;
    /// <summary>
    /// The avatar that was won. It can be 0 after a win, because earlier versions of the game didn't save it.
    /// </summary>
    public AvatarType UnlockedAvatar;

    /// <summary>
    /// True if the player has bought twice the sweets. Each source then gives twice as much of what it had left at that
    /// time.
    /// </summary>
    public bool DoubleRewards;
    /// <summary>The number of sweets that each source had given when the player bought twice the sweets.</summary>
    public Dictionary<string, int> EarnedAtDouble = [];

    // ---- as the screen showed it last
    public int TokensShown;
    public Dictionary<string, int> EarnedShown = [];
    public List<string> OrderShown = [];
    public bool EndShown;

    internal override long RunProgress => TotalTokens;
    internal override bool ReplacesOlderRuns => true;

    /// <summary>
    /// Takes over what another device has recorded, so that no prize gives sweets twice. For each source, the higher
    /// number of sweets counts.
    /// </summary>
    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (SeasonalCollectionEventPlayerData)other;
        foreach (var (source, tokens) in theirs.EarnedPerSource)
        {
            int newTokens = Math.Max(0, tokens - EarnedPerSource.GetValueOrDefault(source));
            EarnedPerSource[source] = EarnedPerSource.GetValueOrDefault(source) + newTokens;
            TotalTokens += newTokens;
        }
        GrantedKeys = [.. GrantedKeys.Union(theirs.GrantedKeys)];
        AvatarUnlocked |= theirs.AvatarUnlocked;
        if (UnlockedAvatar == 0) UnlockedAvatar = theirs.UnlockedAvatar;
        if (!DoubleRewards && theirs.DoubleRewards)
        {
            DoubleRewards = true;
            EarnedAtDouble = theirs.EarnedAtDouble;
        }
    }

    public int GetEarned(CollectionSourceId source) => EarnedPerSource.GetValueOrDefault($"{source}");
    public int GetRewardMultiplier => DoubleRewards ? 2 : 1;

    /// <summary>Returns the most sweets that a source can give in this season; 0 if there is no limit.</summary>
    public int SeasonMaxFor(CollectionSource source)
    {
        if (source.SeasonMax < 1 || !DoubleRewards) return source.SeasonMax;
        int earnedBefore = Math.Min(source.SeasonMax, EarnedAtDouble.GetValueOrDefault($"{source.EventName}"));
        return 2 * source.SeasonMax - earnedBefore;
    }

    /// <summary>True if a source has given all its sweets for this season.</summary>
    public bool HasAll(CollectionSource source)
    {
        int maxTokens = SeasonMaxFor(source);
        return maxTokens > 0 && GetEarned(source.EventName) >= maxTokens;
    }

    internal void RecordGrant(string key, CollectionSourceId source, int tokens)
    {
        GrantedKeys.Add(key);
        EarnedPerSource[$"{source}"] = GetEarned(source) + tokens;
        TotalTokens += tokens;
        Save();
    }
}
