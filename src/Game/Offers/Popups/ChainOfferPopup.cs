namespace Zimoweave;

/// <summary>
/// The popup of the chain offer. The first step can be taken, for free or for money, and the next one moves up.
/// </summary>
public sealed class ChainOfferPopup : PopupBase
{
    private readonly int version = Chain.PlayerData.version;
    private ChainCard card = null!;

    private static ChainOfferController Chain => EventsManager.Get<ChainOfferController>();
    public override string Spec => Chain.GetFirstPayingItemProductId();

    protected override Node Build()
    {
        whenGone = Chain.Check;                             // the offer may have ended while the popup was open
        return card = new ChainCard(Chain.Title,
            Chain.isEventActive ? [.. Chain.GetUpcomingItemIndices().Select(Step)] : [], Text.Shop("chain_offer_over"),
            new TimeLeft(Chain), Chain.GetVariantVersion);
    }

    private ChainStep Step(int number)
    {
        var item = Chain.Items[number];
        return Chain.Sale(number) is { } sale
            ? new(item.rewards, PurchaseController.Instance.GetDisplayPrice(item.name), IsFree: false, () => Buy(sale))
            : new(item.rewards, Text.Misc("free"), IsFree: true, () => Claim(() => Take(number, item)));
    }

    private void Buy(ShopOffer sale) => PurchaseManager.Sell(sale, "popup_chainoffer", "chain_offer", this,
        showInPlace: () => Unload(sale.rewards));

    private void Take(int number, OfferItem item)
    {
        if (!Util.IsInternetEnabled) PurchaseManager.ShowOffline();
        else if (Chain.TakeFree(number, version, item) is { } gifts)
        {
            Unload(gifts);
            return;
        }
        Close();
    }

    private void Unload(List<Reward> gifts)
    {
        card.Convoy.Unload();
        Start(MoveOn(gifts));
    }

    private Steps MoveOn(List<Reward> gifts)
    {
        yield return Start(ShowOver(PopupType.Reward, new RewardParam(gifts)));
        using var block = BlockInput("the train moves on");
        yield return card.Convoy.Start(card.Convoy.Advance());
    }
}
