namespace Zimoweave;

/// <summary>One thing of an offer: bought under its store name, or claimed free when the name is empty.</summary>
public class OfferItem(string name, string description, List<Reward> rewards) : IPriced
{
    public string name = name;
    public List<Reward> rewards = rewards;
    public string description = description;
    /// <summary>US dollars; without one, the catalogue's price stands.</summary>
    public double? Price;
    IEnumerable<(string?, double?)> IPriced.Prices => [(name, Price)];

    public OfferItem() : this("", "", []) { }
    public OfferItem(string name, List<Reward> rewards) : this(name, name, rewards) { }
}

/// <summary>Only for some players.</summary>
public class OfferItemSegmented : OfferItem
{
    public SegmentationConditions? SegmentationConditions;
    /// <summary>How often the player may buy it.</summary>
    public int Buycount;
    /// <summary>The key of a text beside the product.</summary>
    public string? CustomMessage;
}

/// <summary>Begins when the player gets it.</summary>
public sealed class OfferItemReconversion : OfferItemSegmented
{
    public int durationHours;
}
