namespace Zimoweave;

/// <summary>
/// The order of the offers in the shop. The season pass comes first in its last days, and the holiday offer in its
/// first.
/// </summary>
public enum ShopPlace
{
    SeasonPassInLastDays, HolidayOfferInFirstDays, ReconversionOffer, BuyOneGetOneFree, BiggerBetter, SuperSale,
    ZimoClub, RemoveAds, SeasonPass, WelcomePack, DailyOffer, HolidayOffer, LegacyShop,
}

/// <summary>What an offer sells. Its banner in the shop and its popup show the same.</summary>
public sealed record ShopOffer(string productId, List<Reward> rewards)
{
    /// <summary>A short text above the price, for example how much more the offer contains.</summary>
    public string message { get; init; } = "";
    /// <summary>The text on the banner, in addition to the picture.</summary>
    public string description { get; init; } = "";
    /// <summary>The rewards that the banner shows if the purchase itself gives nothing at once.</summary>
    public List<Reward> promisedRewards { get; init; } = [];
    /// <summary>Rewards that are added for free.</summary>
    public List<Reward> freeRewards { get; init; } = [];
    /// <summary>The description for analytics. Players never see it.</summary>
    public string productDescription { get; init; } = productId;
    /// <summary>The description for analytics when the offer is seen or bought in the shop.</summary>
    public string nameInShop { get; init; } = productId;
    /// <summary>
    /// The version for analytics when the offer is seen in the shop, if it differs from the version of the sale.
    /// </summary>
    public int? versionInShop { get; init; }
    /// <summary>
    /// The event that the offer belongs to. The offer ends with the event, and the event is told when the offer is
    /// sold.
    /// </summary>
    public LiveEvent? liveEvent { get; init; }
    /// <summary>What the event needs to know when the offer is sold.</summary>
    public string details { get; init; } = "";
    /// <summary>The name of the event in the reports about the rewards.</summary>
    public string eventName { get; init; } = "";
    public int version { get; init; }
    /// <summary>The offer's segment for analytics. Below 0, the player's own segment is used.</summary>
    public int segmentedIndex { get; init; } = -1;
    /// <summary>The popup that a tap on the banner opens, if the banner doesn't sell the offer directly.</summary>
    public PopupType popup { get; init; }
    /// <summary>The text on the banner's button, instead of a price.</summary>
    public string? button { get; init; }
    /// <summary>
    /// True if the offer is always shown, however many others there are: right after the season pass, or last.
    /// </summary>
    public bool isAlwaysShown { get; init; }
    /// <summary>True if this offer is preferred when only one stands above the coins.</summary>
    public bool isPromoted { get; init; }

    public List<Reward> AllRewards => [.. rewards, .. freeRewards];
}

/// <summary>
/// Everything that the shop offers besides coins. Each offer registers once, and returns null while it isn't running.
/// </summary>
public sealed class ShopOffers : PopupLines<ShopPlace, ShopOffer>
{
    public static ShopOffers Instance => App.Get<ShopOffers>();
}
