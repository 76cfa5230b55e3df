namespace Zimoweave;

/// <summary>The sweets of one season, and how much of them the player has seen.</summary>
[Stored("SeasonalCollectionEvent")]
public sealed class SeasonalCollectionEventPlayerData : PlayerEventData
{
    public int TotalTokens;
    /// <summary>By the name of the source.</summary>
    public Dictionary<string, int> EarnedPerSource = [];
    /// <summary>What has paid already: source, its version and reason.</summary>
    public List<string> GrantedKeys = [];
    /// <summary>What came before the season was known.</summary>
    public List<string> PendingPayouts = [];
    /// <summary>The player has the avatar, and has seen it come.</summary>
    public bool AvatarUnlocked, AvatarRewardShown;
    /// <summary>Which one; earlier versions didn't note it.</summary>
    public AvatarType UnlockedAvatar;

    /// <summary>Paid for: each source gives twice as much of what it still had then.</summary>
    public bool DoubleRewards;
    public Dictionary<string, int> EarnedAtDouble = [];

    // ---- as the screen showed it last
    public int TokensShown;
    public Dictionary<string, int> EarnedShown = [];
    public List<string> OrderShown = [];
    public bool EndShown;

    internal override long Reached => TotalTokens;
    internal override bool OutlastsOlder => true;

    /// <summary>A prize that brought sweets there comes no second time: of each source the more.</summary>
    internal override void Unite(SaveData other)
    {
        var theirs = (SeasonalCollectionEventPlayerData)other;
        foreach (var (source, tokens) in theirs.EarnedPerSource)
        {
            int more = Math.Max(0, tokens - EarnedPerSource.GetValueOrDefault(source));
            EarnedPerSource[source] = EarnedPerSource.GetValueOrDefault(source) + more;
            TotalTokens += more;
        }
        GrantedKeys = [.. GrantedKeys.Union(theirs.GrantedKeys)];
        AvatarUnlocked |= theirs.AvatarUnlocked;
        if (UnlockedAvatar == 0) UnlockedAvatar = theirs.UnlockedAvatar;
        if (!DoubleRewards && theirs.DoubleRewards) (DoubleRewards, EarnedAtDouble) = (true, theirs.EarnedAtDouble);
    }

    public int GetEarned(CollectionSourceId source) => EarnedPerSource.GetValueOrDefault($"{source}");
    public int GetRewardMultiplier => DoubleRewards ? 2 : 1;

    /// <summary>0: there is no limit.</summary>
    public int SeasonMaxFor(CollectionSource source) => source.SeasonMax < 1 || !DoubleRewards ? source.SeasonMax
        : 2 * source.SeasonMax - Math.Min(source.SeasonMax, EarnedAtDouble.GetValueOrDefault($"{source.EventName}"));

    public bool HasAll(CollectionSource source) =>
        SeasonMaxFor(source) is > 0 and var most && GetEarned(source.EventName) >= most;

    internal void RecordGrant(string key, CollectionSourceId source, int tokens)
    {
        GrantedKeys.Add(key);
        EarnedPerSource[$"{source}"] = GetEarned(source) + tokens;
        TotalTokens += tokens;
        Save();
    }
}
