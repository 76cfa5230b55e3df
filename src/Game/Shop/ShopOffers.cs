namespace Zimoweave;

/// <summary>The offers in the shop's order. One comes first in its last days, one in its first.</summary>
public enum ShopPlace
{
    SeasonPassInLastDays, HolidayOfferInFirstDays, ReconversionOffer, BuyOneGetOneFree, BiggerBetter, SuperSale,
    ZimoClub, RemoveAds, SeasonPass, WelcomePack, DailyOffer, HolidayOffer, LegacyShop,
}

/// <summary>What an offer sells: its banner in the shop and its popup show the same.</summary>
public sealed record ShopOffer(string productId, List<Reward> rewards)
{
    /// <summary>A few words on its price.</summary>
    public string message { get; init; } = "";
    /// <summary>What its banner says of it, beside its picture.</summary>
    public string description { get; init; } = "";
    /// <summary>What its banner shows where nothing comes at once.</summary>
    public List<Reward> promises { get; init; } = [];
    /// <summary>Comes with the rest for nothing.</summary>
    public List<Reward> free { get; init; } = [];
    public string productDescription { get; init; } = productId;
    /// <summary>The same when it is seen, and bought, in the shop.</summary>
    public string nameInShop { get; init; } = productId;
    /// <summary>The version that analytics hears when it was seen there, if that isn't what its sale says.</summary>
    public int? versionInShop { get; init; }
    /// <summary>It ends with this event, which hears when it is sold.</summary>
    public LiveEvent? runs { get; init; }
    /// <summary>What the event has to know then.</summary>
    public string details { get; init; } = "";
    public string eventName { get; init; } = "";
    public int version { get; init; }
    public int segmentedIndex { get; init; } = -1;
    /// <summary>A tap leads to the offer's own popup instead.</summary>
    public PopupType opens { get; init; }
    /// <summary>What its button says, in place of a price.</summary>
    public string? button { get; init; }
    /// <summary>It has its place, however many others there are: right behind the season pass, or last.</summary>
    public bool isExtra { get; init; }
    /// <summary>While one offer stands above the coins, it is this one.</summary>
    public bool isPromoted { get; init; }

    public List<Reward> All => [.. rewards, .. free];
}

/// <summary>What the shop offers beside coins. Each offer adds its line once; it is empty while it rests.</summary>
public sealed class ShopOffers : Lines<ShopPlace, ShopOffer>
{
    public static ShopOffers Instance => App.One<ShopOffers>();
}
