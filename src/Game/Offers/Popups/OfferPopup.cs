namespace Zimoweave;

/// <summary>
/// The popup of an offer: a table with the rewards, and the price, the time left and the close button always in the
/// same places. The player gets what was shown, even if the offer ends before the store answers.
/// </summary>
/// <param name="openedFrom">The name of this popup in analytics, as the place where the price was tapped.</param>
/// <param name="place">The name of this popup in analytics, as the place where the rewards came from.</param>
public abstract class OfferPopup(string openedFrom, string place) : PopupBase
{
    private ShopOffer offer = null!;

    /// <summary>What the popup sells; the first item if there are several.</summary>
    protected abstract ShopOffer? ShownOffer { get; }
    /// <summary>
    /// Creates the card that shows the offer, with <see cref="MakePayButton"/> and <see cref="MakeTimeLeft"/>.
    /// </summary>
    protected abstract Card MakeCard(ShopOffer offer);

    public override string Spec => offer.productId;
    protected string Title => PurchaseController.GetProductName(offer.productId);
    protected static string PriceOf(ShopOffer offer) => PurchaseController.Instance.GetDisplayPrice(offer.productId);
    protected BuyButton MakePayButton() =>
        new(PriceOf(offer), () => Buy(offer)) { Name = "buy", Width = 420, Tone = Tone.Green };
    /// <summary>
    /// Creates the text with the time until this offer ends. The end is fixed when the popup opens, because the next
    /// offer may begin while the popup is open.
    /// </summary>
    protected TimeLeft MakeTimeLeft() => new(Util.DateUtcNow + offer.liveEvent!.RemainingTime);

    protected override Node Build()
    {
        offer = ShownOffer!;
        return MakeCard(offer);
    }

    protected virtual void Buy(ShopOffer sale) => PurchaseManager.Sell(sale, openedFrom, place, this);
}
