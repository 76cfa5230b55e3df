namespace Zimoweave;

/// <summary>What the player has paid.</summary>
public sealed partial class MyPlayer
{
    private static WebServiceController Server => WebServiceController.Instance;

    public DateTime GetLastPurchasedMade() => PurchaseHistorySave.GetLatestPurchaseDate();
    public bool IsPayer() => PurchaseHistorySave.IsPayer();
    /// <summary>
    /// True if the player has ever paid with money. Includes payments that the purchase history leaves out, such as a
    /// life in a lost level.
    /// </summary>
    public bool HasEverPaid => Settings.payer || IsPayer();
    public int NumberOfTransactions() => PurchaseHistorySave.NumberOfTransactions();
    public double TotalMoneySpent() => PurchaseHistorySave.TotalMoneySpent();
    public double GetHighestTransactionInLastDays(int days) =>
        PurchaseHistorySave.GetHighestTransactionInLastDays(days);

    /// <summary>How much the player spends, as a level. It is at least 1 for everybody who has ever paid.</summary>
    public int SegmentationLevel
    {
        get
        {
            if (Settings.payer && Settings.segmentationLevel == 0) SetSegmentationLevel(1);
            return Settings.segmentationLevel;
        }
    }

    /// <summary>Raises <see cref="SegmentationLevel"/>, but never lowers it.</summary>
    public void SetSegmentationLevel(int level)
    {
        if (Settings.segmentationLevel < level) ForceSetSegmentationLevel(level);
    }

    public void ForceSetSegmentationLevel(int level)
    {
        Set(ref Settings.segmentationLevel, level);
        Server.Request(Server.SavePlayerSettings(nameof(Settings.segmentationLevel)));
    }
}
