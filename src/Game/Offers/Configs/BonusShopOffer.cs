namespace Zimoweave;

/// <summary>An offer that puts more into some packs of the shop for a while.</summary>
public sealed class BonusShopOffer : ZimoEventConfig
{
    public List<BonusShopOfferItem> Offers = [];
    protected override bool AvailableDuringOnboardingDefault => true;
}

public sealed class BonusShopOfferItem
{
    /// <summary>The id of the product in the store.</summary>
    public string BonusShopOfferID = "";
    public int BonusPercentage;
}
