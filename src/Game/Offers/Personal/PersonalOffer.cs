namespace Zimoweave;

/// <summary>An offer without fixed dates. It begins for each player at their own time.</summary>
public abstract class PersonalOffer(EventName name, string eventId, string icon, string popup, ShopPlace shopPlace)
    : LiveEvent(name, eventId, icon, popup)
{
    public override bool IsOffer => true;

    /// <summary>Ends an offer whose time is up, and begins the next one.</summary>
    protected abstract void Refresh();
    /// <summary>True while the offer can be bought.</summary>
    protected abstract bool IsOffered { get; }
    /// <summary>What the offer sells, even if it has already ended.</summary>
    protected abstract ShopOffer? SaleContent { get; }
    /// <summary>True if the popup may open by itself. This is asked when its turn in the queue has come.</summary>
    protected virtual bool IsDue() => isEventActive;

    public ShopOffer? Sale => SaleContent is { } offer ? offer with { liveEvent = this, details = SaleId } : null;
    protected virtual ShopOffer? SaleInShop => Sale;
    /// <summary>Identifies this offer, so that it isn't confused with the next one.</summary>
    private string SaleId => $"{EndTime.Ticks}";

    public override void UpdateRun()
    {
        if (!Player.EventConfigData.IsFilled) return;
        Refresh();
        bool isForSale = IsOffered && Sale is { } sale && PurchaseController.Instance.HasPrice(sale.productId);
        State = isForSale ? EventState.InProgress : EventState.Unavailable;
        if (!isForSale)
        {
            DisableEvent();
            return;
        }
        EnableEvent();
        Queue.AddToActivePopup(PopupName, IsDue);
    }

    protected override void OnEnabled(Owner subscriptions) =>
        ShopOffers.Instance.Add(shopPlace, () => isEventActive ? SaleInShop : null);

    /// <summary>
    /// Called when the offer was bought. A purchase that arrives after the next offer has begun doesn't change that
    /// one.
    /// </summary>
    public override void OnSold(OwedPurchase purchase)
    {
        if (purchase.details != SaleId) return;
        AdvanceOffer();
        UpdateRun();
    }

    protected virtual void AdvanceOffer() { }
}
