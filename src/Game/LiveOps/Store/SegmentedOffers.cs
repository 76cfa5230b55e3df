namespace Zimoweave;

/// <summary>What one may buy today.</summary>
public class DailyOffer : IPriced
{
    public List<Reward> Rewards = [];
    public string ProductId = "", ProductName = "";
    /// <summary>How much more it is than usual; below 1 nothing is said of it.</summary>
    public int MessagePercentageMore;
    /// <summary>US dollars; without one, the catalogue's price stands.</summary>
    public double? Price;
    IEnumerable<(string?, double?)> IPriced.Prices => [(ProductId, Price)];

    public string GetProductName() => string.IsNullOrEmpty(ProductName) ? ProductId : ProductName;
}

// Of each of these kinds there is a list: the first whose conditions hold is the player's.

public sealed class SegmentedDailyOffer : DailyOffer
{
    public SegmentationConditions? SegmentationConditions;
}

public sealed class SegmentedWelcomePack : OfferItem
{
    public SegmentationConditionsWelcome? SegmentationConditions;
    /// <summary>From the moment at which the player gets it.</summary>
    public int durationHours;
}

/// <summary>Coins for a player who wants to go on in a lost level.</summary>
public sealed class SegmentedContextualRewindOffer
{
    public string ProductIDSuffix = "";
    /// <summary>For the first time in a level, the second, the third, and all others.</summary>
    public List<int> CoinAmounts = [];
    public SegmentationConditions? SegmentationConditions;
}

public sealed class SegmentedFailOffer : IPriced
{
    public string ProductID = "";
    public List<Reward> Rewards = [];
    public SegmentationConditions? SegmentationConditions;
    /// <summary>US dollars; without one, the catalogue's price stands.</summary>
    public double? Price;
    IEnumerable<(string?, double?)> IPriced.Prices => [(ProductID, Price)];
}

/// <summary>The offers beside a lost level, and when there are any.</summary>
public sealed class FailOfferContext : IPriced
{
    /// <summary>Not 0: none.</summary>
    public int Killswitch;
    /// <summary>Below 1: for good.</summary>
    public int DaysUntilOfferExpires;
    /// <summary>The lowest version of the game that shows them.</summary>
    public int MinVersion;
    public List<SegmentedFailOffer> SegmentedFailOfferList = [];
    public List<string> ActiveOffers = [];
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.Of(SegmentedFailOfferList);
}
