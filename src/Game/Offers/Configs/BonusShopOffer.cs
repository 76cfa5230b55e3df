namespace Zimoweave;

/// <summary>Some packs of the shop hold more for a while.</summary>
public sealed class BonusShopOffer : ZimoEventConfig
{
    public List<BonusShopOfferItem> Offers = [];
    protected override bool AvailableDuringOnboardingDefault => true;
}

public sealed class BonusShopOfferItem
{
    /// <summary>The product in the store.</summary>
    public string BonusShopOfferID = "";
    public int BonusPercentage;
}
