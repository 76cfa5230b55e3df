namespace Zimoweave;

/// <summary>The offer of the day.</summary>
public class DailyOffer : IPriced
{
    public List<Reward> Rewards = [];
    public string ProductId = "", ProductName = "";
    /// <summary>How many percent more than usual the offer contains. Below 1, this is not shown.</summary>
    public int MessagePercentageMore;
    /// <summary>The price in US dollars. If it is null, the catalogue's price applies.</summary>
    public double? Price;
    IEnumerable<(string?, double?)> IPriced.Prices => [(ProductId, Price)];

    public string GetProductName() => string.IsNullOrEmpty(ProductName) ? ProductId : ProductName;
}

// Each of the following kinds comes in a list: the player gets the first one whose conditions they meet.

public sealed class SegmentedDailyOffer : DailyOffer
{
    public SegmentationConditions? SegmentationConditions;
}

public sealed class SegmentedWelcomePack : OfferItem
{
    public SegmentationConditionsWelcome? SegmentationConditions;
    /// <summary>How long the offer lasts after the player gets it.</summary>
    public int durationHours;
}

/// <summary>Sells coins to a player who wants to continue a lost level.</summary>
public sealed class SegmentedContextualRewindOffer
{
    /// <summary>Nothing reads it.</summary>
    public string ProductIDSuffix = "";
    /// <summary>The amounts for the first, second and third time in a level, and for all later times.</summary>
    public List<int> CoinAmounts = [];
    public SegmentationConditions? SegmentationConditions;
}

public sealed class SegmentedFailOffer : IPriced
{
    public string ProductID = "";
    public List<Reward> Rewards = [];
    public SegmentationConditions? SegmentationConditions;
    /// <summary>The price in US dollars. If it is null, the catalogue's price applies.</summary>
    public double? Price;
    IEnumerable<(string?, double?)> IPriced.Prices => [(ProductID, Price)];
}

/// <summary>The offers shown after a lost level, and the conditions for showing them.</summary>
public sealed class FailOfferContext : IPriced
{
    /// <summary>If not 0, no offer is shown.</summary>
    public int Killswitch;
    /// <summary>How long an offer lasts. Below 1, it never expires.</summary>
    public int DaysUntilOfferExpires;
    /// <summary>The lowest version of the game that shows them.</summary>
    public int MinVersion;
    public List<SegmentedFailOffer> SegmentedFailOfferList = [];
    /// <summary>Sent by the server, but not used.</summary>
    public List<string> ActiveOffers = [];
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.CollectPrices(SegmentedFailOfferList);
}
