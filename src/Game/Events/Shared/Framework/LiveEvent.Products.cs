namespace Zimoweave;

// Rewards that an event brings to other events, and products that it sells.
public abstract partial class LiveEvent
{
    /// <summary>
    /// Returns rewards that are added to the prizes of another event: the first to the first prize of each list, the
    /// second to the second, and so on. Only the season does this.
    /// </summary>
    public virtual List<Reward> GetExtraPrizes(EventName other, int version) => [];

    /// <summary>
    /// Returns what a prize of another feature holds while this event runs. Don't call this to show or pay a prize:
    /// call <see cref="CurrentPrize"/>, which asks all events.
    /// </summary>
    public virtual List<Reward> AdjustPrize(string rewardId, List<Reward> rewards) => rewards;
    /// <summary>
    /// Returns what the player will really get when another event pays these rewards for this reason.
    /// </summary>
    public virtual List<Reward> AdjustPayment(List<Reward> rewards, string payer, int version, string reason) =>
        rewards;

    /// <summary>
    /// Everything that can be won in this event. Looks among it also appear, still locked, in the popup where players
    /// choose their looks.
    /// </summary>
    public virtual IEnumerable<Reward> PossibleRewards => [];

    // ---- products that only this event can hand over
    /// <summary>
    /// True if only this event can hand over the product, such as a pass. For all other products the player simply gets
    /// the rewards.
    /// </summary>
    public virtual bool HandlesProduct(string product) => false;
    /// <summary>Describes what the product brings besides its rewards.</summary>
    public virtual string DescribeProduct(string product) => "";
    /// <summary>The title of the popup that shows what the product has brought. Null for the usual title.</summary>
    public virtual string? GetThanksTitle(string product) => null;
    /// <summary>
    /// False if the product can't be handed over now: the store then keeps the purchase, and the game tries again
    /// later.
    /// </summary>
    public virtual bool CanDeliver(string product) => true;
    /// <summary>False if a purchase that is paid can't be handed over now. Its record says what was bought.</summary>
    public virtual bool CanDeliver(OwedPurchase bought) => CanDeliver(bought.product);
    /// <summary>
    /// Hands over what was paid for. This can happen without any popup, e.g. after a restart. The delivery is saved
    /// together with the note that the purchase is settled. If a popup is open, it is told afterwards and only shows
    /// the result.
    /// </summary>
    public virtual void Deliver(OwedPurchase bought) { }
    /// <summary>
    /// Called when one of this event's offers was bought, also after a restart: the offer moves on to its next step.
    /// This is saved together with the rewards. If a popup is open, it is told afterwards.
    /// </summary>
    public virtual void OnSold(OwedPurchase bought) { }
}
