namespace Zimoweave;

/// <summary>Settings for the new user cohort: the accounts that the server treats as new players.</summary>
public sealed class NewUserCohortConfig
{
    public int Version;
    /// <summary>If not 0, nobody belongs to the cohort.</summary>
    public int KillSwitch;
    /// <summary>The coins in three of the gold packs. 0 leaves a pack unchanged.</summary>
    public int FirstGoldPackageAmount, ThirdGoldPackageAmount, FifthGoldPackageAmount;
    /// <summary>The prices in coins for continuing a lost level: the first time, the second, and so on.</summary>
    public List<int>? RewindCoinPrices;
    /// <summary>How much the price rises each time after the end of that list.</summary>
    public int RewindCoinPriceIncrement;
}
