using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// For which players something is. What is not set doesn't matter; all the rest must hold, and one of the groups in
/// <see cref="AnyOf"/> if there are any.
/// </summary>
public partial class SegmentationConditions
{
    public bool? IsPayer;
    public int? NumberOfPaymentTransactionsMinimum, NumberOfPaymentTransactionsMaximum;
    public List<string>? Platforms;
    public int? DaysSinceInstallMinimum, DaysSinceInstallMaximum;
    public int? TotalLevelsPassedMinimum, TotalLevelsPassedMaximum;
    public int? TotalMoneySpentMinimum, TotalMoneySpentMaximum;
    public List<string>? CampaignID, CampaignName, ExcludedCampaignID, ExcludedCampaignName;
    public List<string>? CountryID, ExcludedCountryID;
    public HighestTransactionInDays? HighestTransactionInDaysMinimum, HighestTransactionInDaysMaximum;
    public int? CurrentEnergyMinimum, CurrentEnergyMaximum, CurrentCoinMinimum, CurrentCoinMaximum;
    public int? EnergyExchangedTodayMinimum, EnergyExchangedTodayMaximum;
    public int? SegmentationLevelMinimum, SegmentationLevelMaximum;
    public bool? IsFirstInstall, IsNewUserCohort;
    public List<ClusterRange>? InClusters;
    /// <summary>From the first on, up to the second.</summary>
    public float? FirstRewardedEcpmMinimum, FirstRewardedEcpmMaximum;
    public List<string>? ExcludedABTests;
    [JsonConverter(typeof(InUtc))] public DateTime? CreatedAfterUtc;
    public bool? AdBreakStarted, RemoveAdsPopupShown, IsOrganic;
    public List<SegmentationConditions>? AnyOf;
}

/// <summary>The most that the player spent at once within some days, in US dollars.</summary>
public sealed class HighestTransactionInDays(int days, double spent)
{
    public int Days = days;
    public double Spent = spent;
}

/// <summary>Both ends belong to it.</summary>
public sealed class ClusterRange(string clusterType, int minimumValue, int maximumValue)
{
    public string ClusterType = clusterType;
    public int MinimumValue = minimumValue, MaximumValue = maximumValue;
}

/// <summary>For whom a welcome pack is: they may have to hold a certain one already.</summary>
public sealed partial class SegmentationConditionsWelcome : SegmentationConditions
{
    public int? WelcomeSegmentationLevel;
}
