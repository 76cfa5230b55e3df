namespace Zimoweave;

/// <summary>
/// The popup of an offer: a table on which things lie to be looked at, the price, the time left and the way out always
/// at the same places. It sells what it shows, however long the store takes and whatever ends meanwhile.
/// </summary>
/// <param name="openedFrom">Where the price was tapped, as analytics calls it.</param>
/// <param name="place">Where the rewards came from.</param>
public abstract class OfferPopup(string openedFrom, string place) : PopupBase
{
    private ShopOffer offer = null!;

    /// <summary>What it sells; of several things, the first.</summary>
    protected abstract ShopOffer? Offered { get; }
    /// <summary>Shows it, with <see cref="Pay"/> and <see cref="Time"/>.</summary>
    protected abstract Card Lay(ShopOffer offer);

    public override string Spec => offer.productId;
    protected string Title => PurchaseController.GetProductName(offer.productId);
    protected static string PriceOf(ShopOffer offer) => PurchaseController.Instance.GetDisplayPrice(offer.productId);
    protected BuyButton Pay => new(PriceOf(offer), () => Buy(offer)) { Name = "buy", Width = 420, Tone = Tone.Green };
    /// <summary>Until this one ends: the next may begin while it is still being looked at.</summary>
    protected TimeLeft Time => new(Util.DateUtcNow + offer.runs!.Left);

    protected override Node Build() => Lay(offer = Offered!);

    protected virtual void Buy(ShopOffer what) => PurchaseManager.Sell(what, openedFrom, place, this);
}
