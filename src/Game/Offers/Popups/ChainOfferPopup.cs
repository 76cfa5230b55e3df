/*
 * Turns the upcoming item indices of the controller into steps, each with the action that takes
 * it. A paid step goes through PurchaseManager and a free one through ClaimFreeStep; both lead to
 * Unload, which shows the rewards and then moves the card on. Nothing closes the popup after that,
 * so the next step can be taken in it.
 */
namespace Zimoweave;

/// <summary>
/// The popup of the chain offer. The first step can be taken, for free or for money, and the next one moves up.
/// </summary>
public sealed class ChainOfferPopup : PopupBase
{
    /// <summary>
    /// Fixed when the popup is created, so a free step is claimed for the version that was shown,
    /// even if another one has begun since.
    /// </summary>
    private readonly int version = Controller.PlayerData.version;
    private ChainCard card = null!;

    private static ChainOfferController Controller => EventsManager.Get<ChainOfferController>();
    public override string Spec => Controller.GetFirstPayingItemProductId();

    protected override Node Build()
    {
        whenClosed = Controller.UpdateRun;  // the offer may have ended while the popup was open
        ChainStep[] steps = Controller.isEventActive ? [.. Controller.GetUpcomingItemIndices().Select(MakeStep)] : [];
        card = new ChainCard(Controller.Title, steps, Text.Shop("chain_offer_over"), new TimeLeft(Controller),
            Controller.GetVariantVersion);
        return card;
    }

    private ChainStep MakeStep(int number)
    {
        var item = Controller.Items[number];
        // An item without a sale is a free step.
        if (Controller.GetSale(number) is not { } sale)
            return new(item.rewards, Text.Misc("free"), IsFree: true,
                () => RunWhenSynced(() => TakeFreeStep(number, item)));
        string price = PurchaseController.Instance.GetDisplayPrice(item.name);
        return new(item.rewards, price, IsFree: false, () => Buy(sale));
    }

    private void Buy(ShopOffer sale) => PurchaseManager.Sell(sale, "popup_chainoffer", "chain_offer", this,
        showInPlace: () => Unload(sale.rewards));

    private void TakeFreeStep(int number, OfferItem item)
    {
        // Offline, or if the claim returns null, the popup closes without showing rewards. Only a
        // successful claim returns early and keeps it open.
        if (!Util.IsInternetEnabled) PurchaseManager.ShowOffline();
        else if (Controller.ClaimFreeStep(number, version, item) is { } rewards)
        {
            Unload(rewards);
            return;
        }
        Close();
    }

    private void Unload(List<Reward> rewards)
    {
        card.Convoy.Unload();
        Start(ShowGiftsAndAdvance(rewards));
    }

    private Steps ShowGiftsAndAdvance(List<Reward> rewards)
    {
        // The reward popup must be over before the train moves. Input is blocked from then until
        // the move has ended.
        yield return Start(ShowOver(PopupType.Reward, new RewardParam(rewards)));
        using var block = BlockInput("the train moves on");
        yield return card.Convoy.Start(card.Convoy.Advance());
    }
}
