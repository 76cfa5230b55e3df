namespace Zimoweave;

// What can be won in it, and in others through it, and what it sells.
public abstract partial class LiveEvent
{
    /// <summary>
    /// The season, and nobody else, adds to the prizes of other events: to the first of each row, and so on.
    /// </summary>
    public virtual List<Reward> AddedTo(EventName other, int version) => [];

    /// <summary>What a prize of others holds while this event runs: ask <see cref="CurrentPrize"/>.</summary>
    public virtual List<Reward> InPrize(string rewardId, List<Reward> rewards) => rewards;
    /// <summary>What will come of it when another event pays this for this reason.</summary>
    public virtual List<Reward> WhenPaid(List<Reward> rewards, string payer, int version, string reason) => rewards;

    /// <summary>All of it that can be won: places and cells among them are shown to who chooses their looks.</summary>
    public virtual IEnumerable<Reward> ToBeWon => [];

    // ---- what it sells, if the wallet alone can't take it
    /// <summary>Only this event can give the product. Everything else is given by its rewards.</summary>
    public virtual bool Delivers(string product) => false;
    /// <summary>What it brings beside its rewards, in words.</summary>
    public virtual string Tell(string product) => "";
    /// <summary>The title over what the product has brought; none: the usual one.</summary>
    public virtual string? Thanks(string product) => null;
    /// <summary>Not now: the store keeps it, and it is tried again.</summary>
    public virtual bool CanDeliver(string product) => true;
    /// <summary>The same for a debt, which says itself what it holds.</summary>
    public virtual bool CanDeliver(OwedPurchase bought) => CanDeliver(bought.product);
    /// <summary>
    /// Gives what was paid for, with or without a screen that waits, maybe after a restart. It reaches the disk
    /// together with the end of the debt. The screen hears afterwards, and only shows it.
    /// </summary>
    public virtual void Deliver(OwedPurchase bought) { }
    /// <summary>
    /// One of its offers was bought: it moves on, also after a restart. That and the rewards reach the disk together;
    /// the screen hears afterwards.
    /// </summary>
    public virtual void Sold(OwedPurchase bought) { }
}
