namespace Zimoweave;

/// <summary>
/// The catalogue: everything that is sold for money, by its id in the store. Offers update what their products contain.
/// </summary>
public sealed partial class PurchaseController
{
    /// <summary>The content of the file Products.json.</summary>
    private sealed class ProductFile
    {
        public readonly Dictionary<string, ProductData> allProducts = [];
        /// <summary>For each segment of paying players, the products that lead to it.</summary>
        public readonly List<List<string>> segmentationMap = [];
    }

    private readonly Task<ProductFile> fileTask = OfferFiles.Read<ProductFile>("Products");

    public static PurchaseController Instance => App.Get<PurchaseController>();

    internal bool IsRead => fileTask.IsCompleted;
    private ProductFile Catalogue => fileTask.GetAwaiter().GetResult();
    public IReadOnlyDictionary<string, ProductData> AllProducts => Catalogue.allProducts;
    public ProductData? GetProductData(string id) => AllProducts.GetValueOrDefault(id);
    /// <summary>True if the catalogue contains the product, even if the store doesn't sell it.</summary>
    public bool HasProductData(string id) => AllProducts.ContainsKey(id);

    /// <summary>
    /// True if the game can name a price. The server may announce an offer whose product is newer than this version.
    /// </summary>
    public bool HasPrice(string id) => HasProductData(id) || HasProduct(id);

    /// <summary>Returns the store's price if the store sells the product, or else the catalogue's.</summary>
    public string GetDisplayPrice(string id) =>
        controller?.Find(id) is { availableToPurchase: true } storeProduct ? storeProduct.localizedPriceString
            : ProductData.FormatPrice(GetProductData(id)?.priceUSD ?? 0);

    /// <summary>
    /// Sets what a product contains, and the text beside it. Products that only the store knows are added to the
    /// catalogue.
    /// </summary>
    public void UpdateProductData(string id, List<Reward> rewards, string message = "")
    {
        if (GetProductData(id) is not { } product)
        {
            if (controller?.Find(id) is not { } storeProduct) return;
            product = new ProductData();
            Catalogue.allProducts[id] = product;
            product.SetPriceFromStore(storeProduct);
        }
        product.rewards = rewards;
        product.msg = message;
    }

    public void UpdateProductPrice(string id, double usd)
    {
        if (GetProductData(id) is not { } product) return;
        product.priceUSD = usd;
        if (controller?.Find(id) is { } storeProduct) product.SetPriceFromStore(storeProduct);
    }

    /// <summary>
    /// Returns the product that sells a life in a lost level. The index counts such purchases within the level, up to
    /// the fourth.
    /// </summary>
    public static string GetQuickRefillLifeProductId(int index) =>
        (EventsManager.UseElevatedSegmentation ? "quick_refill_life_new_" : "quick_refill_life_") + index;

    /// <summary>Changes the amounts in three of the gold packs, if the server has set others for new players.</summary>
    public void ApplyNewUserCohortGoldPackages()
    {
        if (NewUserCohortController.Instance.NewUserCohortConfig is not { } config) return;
        SetCoins("ngold_1", config.FirstGoldPackageAmount);
        SetCoins("ngold_3", config.ThirdGoldPackageAmount);
        SetCoins("ngold_5", config.FifthGoldPackageAmount);

        void SetCoins(string id, int coins)
        {
            if (coins > 0 && GetProductData(id) is { } pack) pack.rewards = [new Reward(Consumable.Coin, coins)];
        }
    }

    /// <summary>
    /// Returns the segment to which a purchase of this product moves the player, from 1 to 4; -1 if it moves nobody.
    /// </summary>
    public int GetProductSegmentationId(string id)
    {
        int index = Catalogue.segmentationMap.FindIndex(products => products.Contains(id));
        return index < 0 ? -1 : index + 1;
    }

    /// <summary>
    /// True if the product is sold on this platform. Some products that remove ads have another id on each platform.
    /// </summary>
    public static bool IsSoldOnThisPlatform(string id) =>
        !id.StartsWith("nap_t") || id.EndsWith("_ios") == Util.IsIOS;

    public static bool ShouldSkipPurchaseHistory(string id) =>
        id.StartsWith("quick_refill_life") || id == "season_pass";
}
