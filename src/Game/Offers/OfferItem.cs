namespace Zimoweave;

/// <summary>One thing of an offer: bought under its store name, or claimed free when the name is empty.</summary>
public class OfferItem(string name, string description, List<Reward> rewards)
{
    public string name = name;
    public List<Reward> rewards = rewards;
    public string description = description;
    /// <summary>US dollars; without one, the catalogue's price stands.</summary>
    public double? Price;

    public OfferItem() : this("", "", []) { }
    public OfferItem(string name, List<Reward> rewards) : this(name, name, rewards) { }
}
