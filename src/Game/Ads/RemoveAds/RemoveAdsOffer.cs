namespace Zimoweave;

/// <summary>A product whose purchase also removes the ads between levels.</summary>
public sealed class RemoveAdsOffer
{
    public string ProductId { get; set; } = "";
    public string ProductIdIos { get; set; } = "";
    public List<Reward> Rewards { get; set; } = [];
    public string StoreProductId => Util.IsIOS ? ProductIdIos : ProductId;
}
