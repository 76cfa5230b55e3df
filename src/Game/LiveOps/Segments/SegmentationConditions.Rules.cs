namespace Zimoweave;

/// <summary>Checks whether the player meets the conditions at this moment.</summary>
public partial class SegmentationConditions
{
    private static AttributionManager Attribution => AttributionManager.Instance;

    /// <summary>True if the player meets all conditions. A condition about something unknown is not met.</summary>
    public virtual bool PassedConditions() =>
        Matches(IsPayer, Player.IsPayer)
        && IsWithin(HighestTransactionInDaysMinimum?.Spent, Spent(HighestTransactionInDaysMinimum), null)
        && IsWithin(null, Spent(HighestTransactionInDaysMaximum), HighestTransactionInDaysMaximum?.Spent)
        && IsWithin(SegmentationLevelMinimum, () => Player.SegmentationLevel, SegmentationLevelMaximum)
        && IsBetween(CurrentEnergyMinimum, () => Player.Currencies.EnergyLevel, CurrentEnergyMaximum)
        && IsBetween(CurrentCoinMinimum, () => Player.Currencies.Get(Consumable.Coin), CurrentCoinMaximum)
        && IsWithin(EnergyExchangedTodayMinimum, ExchangesToday, EnergyExchangedTodayMaximum)
        && IsWithin(NumberOfPaymentTransactionsMinimum, () => Player.NumberOfTransactions(),
            NumberOfPaymentTransactionsMaximum)
        && IsWithin(TotalMoneySpentMinimum, Player.TotalMoneySpent, TotalMoneySpentMaximum)
        && IsOnPlatform()
        && IsOfAge()
        && IsWithin(TotalLevelsPassedMinimum, () => Player.GetCurrentLevel(), TotalLevelsPassedMaximum)
        && IsFromCampaign() && IsInCountry()
        && Matches(IsFirstInstall, () => Player.Settings.firstInstallTriggered)
        && Matches(IsNewUserCohort, () => NewUserCohortController.Instance.IsNewUserCohort)
        && IsInAnyCluster()
        && IsFirstAdRevenueInRange()
        && ExcludedABTests?.Exists(IsInRunningABTest) != true
        && (CreatedAfterUtc == null || Player.Settings.createdAtUtc > CreatedAfterUtc.Value.Ticks)
        && Matches(AdBreakStarted, () => SaveSystem.GetData<AdInterstitial>().adBreakStarted)
        && Matches(RemoveAdsPopupShown, () => SaveSystem.GetData<AdInterstitial>().removeAdsPopupShown)
        && (IsOrganic == null || Attribution.IsOrganicInstall == IsOrganic)
        && PassedAnyGroup();

    // ---- Facts about the player are only looked up if a condition needs them: some are slow or have side effects.

    private static bool Matches(bool? wanted, Func<bool> getValue) => wanted == null || getValue() == wanted;

    /// <summary>True if the value lies in the range. Both ends are included.</summary>
    private static bool IsWithin(double? minimum, Func<double> getValue, double? maximum)
    {
        if (minimum == null && maximum == null) return true;
        double value = getValue();
        return (minimum == null || value >= minimum) && (maximum == null || value <= maximum);
    }

    /// <summary>True if the value lies in the range. Both ends are excluded.</summary>
    private static bool IsBetween(int? minimum, Func<int> getValue, int? maximum)
    {
        if (minimum == null && maximum == null) return true;
        int value = getValue();
        return (minimum == null || value > minimum) && (maximum == null || value < maximum);
    }

    private static Func<double> Spent(HighestTransactionInDays? window) =>
        () => Player.GetHighestTransactionInLastDays(window!.Days);

    private static double ExchangesToday() =>
        Player.CustomUserHistorySave.GetCurrencyExchangeTodayLogCount("coins_to_energy");

    private bool IsOnPlatform() => Platforms is not { Count: > 0 } || Platforms.Exists(IsCurrentPlatform);

    private bool IsInAnyCluster() => InClusters == null || InClusters.Exists(range => range != null
        && Player.ClustersSave.IsClusterInRange(range.ClusterType, range.MinimumValue, range.MaximumValue));

    private bool PassedAnyGroup() =>
        AnyOf is not { Count: > 0 } || AnyOf.Exists(group => group?.PassedConditions() == true);

    private bool IsOfAge()
    {
        if (DaysSinceInstallMinimum == null && DaysSinceInstallMaximum == null) return true;
        double days = Player.DaysSinceInstall;
        return (DaysSinceInstallMinimum == null || days > DaysSinceInstallMinimum)
            && (DaysSinceInstallMaximum == null || days <= DaysSinceInstallMaximum);
    }

    private bool IsFromCampaign() =>
        (CampaignID == null && CampaignName == null || MatchesAnyCampaign(CampaignID, CampaignName))
        && !MatchesAnyCampaign(ExcludedCampaignID, ExcludedCampaignName);

    private static bool MatchesAnyCampaign(List<string>? ids, List<string>? names) =>
        MatchesCampaign(ids, Attribution.AFCampaignId) || MatchesCampaign(names, Attribution.AFCampaignName);

    private bool IsInCountry()
    {
        string? country = Player.Settings.CountryCode;
        bool isKnown = !string.IsNullOrEmpty(country);
        if (CountryID is { Count: > 0 } && (!isKnown || !IsIn(CountryID))) return false;
        if (ExcludedCountryID is not { Count: > 0 }) return true;
        return isKnown && !EqualsIgnoringCase(country, "none") && !IsIn(ExcludedCountryID);

        bool IsIn(List<string> countries) => countries.Exists(code => EqualsIgnoringCase(code, country));
    }

    private bool IsFirstAdRevenueInRange()
    {
        if (FirstRewardedEcpmMinimum == null && FirstRewardedEcpmMaximum == null) return true;
        if (Player.FirstRewardedEcpm is not { } first) return false;
        return (FirstRewardedEcpmMinimum == null || first.ECPM >= FirstRewardedEcpmMinimum)
            && (FirstRewardedEcpmMaximum == null || first.ECPM < FirstRewardedEcpmMaximum);
    }

    // ---- also used elsewhere

    public static bool MatchesCampaign(List<string>? campaigns, string? value)
    {
        if (campaigns == null || string.IsNullOrEmpty(value)) return false;
        return campaigns.Exists(name => !string.IsNullOrEmpty(name) && EqualsIgnoringCase(name.Trim(), value.Trim()));
    }

    /// <summary>
    /// True if a condition depends on where the player came from (attribution). For a new player this takes a while to
    /// find out.
    /// </summary>
    public bool DependsOnAttribution =>
        CampaignID != null || CampaignName != null || ExcludedCampaignID != null || ExcludedCampaignName != null
        || IsOrganic != null || AnyOf?.Exists(group => group?.DependsOnAttribution == true) == true;

    /// <summary>
    /// True if the player is in the test and the test is not finished. A paused test counts as running.
    /// </summary>
    public static bool IsInRunningABTest(string? name) => !string.IsNullOrEmpty(name)
        && Player.Settings.activeABTestDatas?.Exists(test =>
            test?.name == name.Trim() && !test.IsInState(ABTestData.State.Finished)) == true;

    /// <summary>
    /// True if the game runs on this platform. No name stands for a desktop, so there it is always false.
    /// </summary>
    public static bool IsCurrentPlatform(string? platform)
    {
        if (Util.IsAndroid) return EqualsIgnoringCase(platform?.Trim(), "Android");
        return EqualsIgnoringCase(platform?.Trim(), Util.IsIOS ? "iOS" : "-");
    }

    private static bool EqualsIgnoringCase(string? text, string? other) =>
        string.Equals(text, other, StringComparison.OrdinalIgnoreCase);
}

public sealed partial class SegmentationConditionsWelcome
{
    public override bool PassedConditions() =>
        (WelcomeSegmentationLevel == null || Player.WelcomePackSave.SegmentationLevel
            == WelcomeSegmentationLevel) && base.PassedConditions();

    /// <summary>
    /// Checks all conditions except the first install, for players who get another welcome pack later.
    /// </summary>
    public bool PassedConditionsIgnoringFirstInstall()
    {
        var others = (SegmentationConditionsWelcome)MemberwiseClone();
        others.IsFirstInstall = null;
        return others.PassedConditions();
    }
}
