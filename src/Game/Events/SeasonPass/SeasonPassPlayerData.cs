using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The player's progress in a season.</summary>
[Stored("SeasonPassNewVersion")]
public sealed class SeasonPassPlayerData : PlayerEventData
{
    public int SeasonPassPoints;
    /// <summary>The points that the ladder showed last.</summary>
    public int LastCoinAmountShown;
    /// <summary>The points that each tier costs this player.</summary>
    public List<int> TierPointsSave = [];
    /// <summary>
    /// The number of tiers that have paid their prize for everybody, and the number that have paid the pass's prize.
    /// </summary>
    public int BaseTiersPaid, PremiumTiersPaid;
    /// <summary>The prizes of tiers that were reached but not paid yet.</summary>
    public List<SeasonPassStepReward> StepRewardsToGive = [];
    public bool SeasonPassPurchased;
    /// <summary>The number of story pictures that the player has won.</summary>
    public int StoryProgressPoints;
    /// <summary>
    /// True if the server counts the player as far ahead; the game itself never sets this. Reports then give a
    /// different reason for the prizes.
    /// </summary>
    public bool InPlayerAheadCategory;

    // ---- by the server's clock
    [JsonConverter(typeof(PastTimeConverter))] public DateTime playerEntryDate, LastAdDateTimeShown;

    /// <summary>Looks among this season's prizes that the player already owned when it began.</summary>
    public List<string> KnownLooks = [];
    /// <summary>The number of levels that were won with lent looks.</summary>
    public int cosmeticsTrailLevelsPassed;
    /// <summary>True if the player has seen the offer of the pass.</summary>
    public bool ShownAnimatedPurchasePopupForAnalytics;
    /// <summary>
    /// True if the offer has already counted up the energy. It then shows the final number at once, until the season's
    /// popup is opened again.
    /// </summary>
    public bool rewindPurchaseScreen;

    internal override long RunProgress => SeasonPassPoints;
    internal override bool ReplacesOlderRuns => true;

    /// <summary>
    /// Takes over the pass and the number of paid tiers from another device. What was paid there is already in the
    /// wallet.
    /// </summary>
    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (SeasonPassPlayerData)other;
        SeasonPassPurchased |= theirs.SeasonPassPurchased;
        BaseTiersPaid = Math.Max(BaseTiersPaid, theirs.BaseTiersPaid);
        PremiumTiersPaid = Math.Max(PremiumTiersPaid, theirs.PremiumTiersPaid);
        StoryProgressPoints = Math.Max(StoryProgressPoints, theirs.StoryProgressPoints);
    }
}
