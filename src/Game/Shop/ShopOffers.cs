namespace Zimoweave;

/// <summary>The offers in the order in which the shop shows them. Two come first in their last days.</summary>
public enum ShopPlace
{
    SeasonPassInLastDays, HolidayOfferInLastDays, ReconversionOffer, BuyOneGetOneFree, BiggerBetter, SuperSale,
    ZimoClub, RemoveAds, SeasonPass, WelcomePack, DailyOffer, HolidayOffer,
}

/// <summary>A banner in the shop.</summary>
public sealed record ShopOffer(string productId, List<Reward> rewards)
{
    /// <summary>A few words on its corner.</summary>
    public string message { get; init; } = "";
    public string productDescription { get; init; } = productId;
    /// <summary>It ends with this event, and shows how long that still is.</summary>
    public LiveEvent? runs { get; init; }
    public string eventName { get; init; } = "";
    public int version { get; init; }
    public int segmentedIndex { get; init; } = -1;
    /// <summary>It was bought here, and the player has the rewards.</summary>
    public Action? sold { get; init; }
    /// <summary>A tap leads to the offer's own popup instead.</summary>
    public PopupType opens { get; init; }
}

/// <summary>What the shop offers beside coins. Each offer adds its line once; while it rests, the line is empty.</summary>
public sealed class ShopOffers : Lines<ShopPlace, ShopOffer>
{
    public static ShopOffers Instance => App.One<ShopOffers>();
}
