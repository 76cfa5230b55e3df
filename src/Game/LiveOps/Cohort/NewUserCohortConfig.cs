namespace Zimoweave;

/// <summary>What is different for the accounts that the server counts among its new players.</summary>
public sealed class NewUserCohortConfig
{
    public int Version;
    /// <summary>Not 0: nobody belongs to them.</summary>
    public int KillSwitch;
    /// <summary>Coins in three of the gold packs; 0 leaves a pack as it is.</summary>
    public int FirstGoldPackageAmount, ThirdGoldPackageAmount, FifthGoldPackageAmount;
    /// <summary>What it costs to go on in a level: the first time, the second…</summary>
    public List<int>? RewindCoinPrices;
    /// <summary>What each further time costs more.</summary>
    public int RewindCoinPriceIncrement;
}
