namespace Zimoweave;

/// <summary>An offer without dates of its own: it begins for each player when it is time for them.</summary>
public abstract class PersonalOffer(EventName name, string called, string icon, string popup, ShopPlace place)
    : LiveEvent(name, called, icon, popup)
{
    public override bool IsOffer => true;

    /// <summary>Ends what has run out, and begins the next.</summary>
    protected abstract void Refresh();
    /// <summary>The player is offered it now.</summary>
    protected abstract bool IsOffered { get; }
    /// <summary>What it holds, also when it isn't offered any more.</summary>
    protected abstract ShopOffer? Held { get; }
    /// <summary>It may come by itself: asked when its turn has come.</summary>
    protected virtual bool IsDue() => isEventActive;

    public ShopOffer? Sale => Held is { } offer ? offer with { runs = this, details = Mark } : null;
    protected virtual ShopOffer? SaleInShop => Sale;
    /// <summary>Tells one from the next.</summary>
    private string Mark => $"{Ends.Ticks}";

    public override void Check()
    {
        if (!Player.EventConfigData.IsFilled) return;
        Refresh();
        State = IsOffered ? EventState.InProgress : EventState.Unavailable;
        if (!IsOffered)
        {
            DisableEvent();
            return;
        }
        EnableEvent();
        Queue.AddToActivePopup(Popup, IsDue);
    }

    protected override void OnEnabled(Owner run) =>
        ShopOffers.Instance.Add(place, () => isEventActive ? SaleInShop : null);

    /// <summary>What was bought when the next one had begun already changes nothing there.</summary>
    public override void Sold(OwedPurchase bought)
    {
        if (bought.details != Mark) return;
        MoveOn();
        Check();
    }

    protected virtual void MoveOn() { }
}
