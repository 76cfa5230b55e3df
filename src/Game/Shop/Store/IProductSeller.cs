namespace Zimoweave;

/// <summary>
/// A live event that sells products which only the event itself can hand over, such as a pass. For all other products
/// the player simply gets the rewards.
/// </summary>
public interface IProductSeller
{
    /// <summary>True if the event has to hand over this product.</summary>
    bool HandlesProduct(string product);
    /// <summary>Describes what the product brings besides its rewards.</summary>
    string DescribeProduct(string product) => "";
    /// <summary>The title of the popup that shows what the product has brought. Null for the usual title.</summary>
    string? GetThanksTitle(string product) => null;
    /// <summary>
    /// False if the product can't be handed over now: the store then keeps the purchase, and the game tries again
    /// later.
    /// </summary>
    bool CanDeliver(string product) => true;
    /// <summary>False if a purchase that is paid can't be handed over now. Its record says what was bought.</summary>
    bool CanDeliver(OwedPurchase bought) => CanDeliver(bought.product);
    /// <summary>
    /// Hands over what was paid for. This can happen without any popup, e.g. after a restart. The delivery is saved
    /// together with the note that the purchase is settled. If a popup is open, it is told afterwards and only shows
    /// the result.
    /// </summary>
    void Deliver(OwedPurchase bought);
}
