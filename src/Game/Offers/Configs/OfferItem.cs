namespace Zimoweave;

/// <summary>One item of an offer. It is bought under its store name, or free if the name is empty.</summary>
public class OfferItem(string name, string description, List<Reward> rewards) : IPriced
{
    public string name = name;
    public List<Reward> rewards = rewards;
    public string description = description;
    /// <summary>The price in US dollars. Null means the catalogue's price.</summary>
    public double? Price;
    IEnumerable<(string?, double?)> IPriced.Prices => [(name, Price)];

    public OfferItem() : this("", "", []) { }
    public OfferItem(string name, List<Reward> rewards) : this(name, name, rewards) { }
}

/// <summary>An item with conditions that decide which players get it.</summary>
public class OfferItemSegmented : OfferItem
{
    public SegmentationConditions? SegmentationConditions;
    /// <summary>How often the player may buy it.</summary>
    public int Buycount;
    /// <summary>The key of the text beside the product.</summary>
    public string? CustomMessage;
}

/// <summary>An item whose time starts when the player gets it.</summary>
public sealed class OfferItemReconversion : OfferItemSegmented
{
    public int durationHours;
}
