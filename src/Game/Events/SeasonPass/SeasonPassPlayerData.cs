using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>How far the player has come in a season.</summary>
[Stored("SeasonPassNewVersion")]
public sealed class SeasonPassPlayerData : PlayerEventData
{
    public int SeasonPassPoints;
    /// <summary>The points that the ladder showed last.</summary>
    public int LastCoinAmountShown;
    /// <summary>What each tier costs this player.</summary>
    public List<int> TierPointsSave = [];
    /// <summary>So many tiers have paid what everybody gets, and so many what the pass adds.</summary>
    public int BaseTiersPaid, PremiumTiersPaid;
    /// <summary>What the tiers held that were reached since.</summary>
    public List<SeasonPassStepReward> StepRewardsToGive = [];
    public bool SeasonPassPurchased;
    /// <summary>Pictures of the story that can be seen.</summary>
    public int StoryProgressPoints;
    /// <summary>Only the server sets it: such a player's prizes are booked apart.</summary>
    public bool InPlayerAheadCategory;

    // ---- by the server's clock
    [JsonConverter(typeof(NotAhead))] public DateTime playerEntryDate, LastAdDateTimeShown;

    /// <summary>Looks of this season that the player had before it, from an earlier year.</summary>
    public List<string> KnownLooks = [];
    /// <summary>Levels that were won in what is only lent.</summary>
    public int cosmeticsTrailLevelsPassed;
    /// <summary>The offer of the pass has been seen.</summary>
    public bool ShownAnimatedPurchasePopupForAnalytics;
    /// <summary>It has counted the energy: until the ladder is opened anew, it shows the sum.</summary>
    public bool rewindPurchaseScreen;

    internal override long Reached => SeasonPassPoints;
    internal override bool OutlastsOlder => true;

    /// <summary>The other one may not have heard of the pass. What either has paid is in the wallet.</summary>
    internal override void Unite(SaveData other)
    {
        var theirs = (SeasonPassPlayerData)other;
        SeasonPassPurchased |= theirs.SeasonPassPurchased;
        BaseTiersPaid = Math.Max(BaseTiersPaid, theirs.BaseTiersPaid);
        PremiumTiersPaid = Math.Max(PremiumTiersPaid, theirs.PremiumTiersPaid);
        StoryProgressPoints = Math.Max(StoryProgressPoints, theirs.StoryProgressPoints);
    }
}
