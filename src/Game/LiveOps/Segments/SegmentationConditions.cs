using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Describes for which players something is meant. Conditions that are not set are ignored. The player must meet all
/// others, and one of the groups in <see cref="AnyOf"/> if there are any. Ranges include both ends unless their comment
/// says something else. Money is in US dollars.
/// </summary>
public partial class SegmentationConditions
{
    public bool? IsPayer;
    public int? NumberOfPaymentTransactionsMinimum, NumberOfPaymentTransactionsMaximum;
    public List<string>? Platforms;
    /// <summary>The minimum is excluded, the maximum is included.</summary>
    public int? DaysSinceInstallMinimum, DaysSinceInstallMaximum;
    public int? TotalLevelsPassedMinimum, TotalLevelsPassedMaximum;
    public int? TotalMoneySpentMinimum, TotalMoneySpentMaximum;
    public List<string>? CampaignID, CampaignName, ExcludedCampaignID, ExcludedCampaignName;
    public List<string>? CountryID, ExcludedCountryID;
    public HighestTransactionInDays? HighestTransactionInDaysMinimum, HighestTransactionInDaysMaximum;
    /// <summary>Both ends are excluded.</summary>
    public int? CurrentEnergyMinimum, CurrentEnergyMaximum, CurrentCoinMinimum, CurrentCoinMaximum;
    /// <summary>How often the player has exchanged coins for energy today.</summary>
    public int? EnergyExchangedTodayMinimum, EnergyExchangedTodayMaximum;
    /// <summary>How much the player spends, see <see cref="MyPlayer.SegmentationLevel"/>.</summary>
    public int? SegmentationLevelMinimum, SegmentationLevelMaximum;
    /// <summary>IsFirstInstall is met from the first start of the game until its title screen has gone.</summary>
    public bool? IsFirstInstall, IsNewUserCohort;
    public List<ClusterRange>? InClusters;
    /// <summary>
    /// The range for the revenue (eCPM) of the first rewarded ad that the player saw. The minimum is included, the
    /// maximum is not.
    /// </summary>
    public float? FirstRewardedEcpmMinimum, FirstRewardedEcpmMaximum;
    public List<string>? ExcludedABTests;
    [JsonConverter(typeof(UtcConverter))] public DateTime? CreatedAfterUtc;
    public bool? AdBreakStarted, RemoveAdsPopupShown, IsOrganic;
    public List<SegmentationConditions>? AnyOf;
}

/// <summary>A limit for the player's largest purchase within the last days, in US dollars.</summary>
public sealed class HighestTransactionInDays(int days, double spent)
{
    public int Days = days;
    public double Spent = spent;
}

/// <summary>A range of groups of one kind (see <see cref="ClusterSave"/>). Both ends are included.</summary>
public sealed class ClusterRange(string clusterType, int minimumValue, int maximumValue)
{
    public string ClusterType = clusterType;
    public int MinimumValue = minimumValue, MaximumValue = maximumValue;
}

/// <summary>
/// The conditions for a welcome pack. They may also require which pack the player got last, by its position in its
/// list.
/// </summary>
public sealed partial class SegmentationConditionsWelcome : SegmentationConditions
{
    public int? WelcomeSegmentationLevel;
}
