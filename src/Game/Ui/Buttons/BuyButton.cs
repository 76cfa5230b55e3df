namespace Zimoweave;

/// <summary>A big button whose text is a price in money.</summary>
public sealed class BuyButton : BigButton
{
    public BuyButton(string price, Action? buy = null) : base(price, buy) => HasPrice = true;
}
