namespace Zimoweave;

/// <summary>
/// The popup of the stamp event: puts new stamps on the card, one after the other. A full card pays its prize, and the
/// next card follows.
/// </summary>
public sealed class CoffeeCouponsPopup : PopupBase
{
    private const float FullCardPause = .5f;

    private StampShopCard shop = null!;

    private static CoffeeCouponsController Stamps => EventsManager.Get<CoffeeCouponsController>();
    private static CoffeeCouponsPlayerData Data => Stamps.PlayerData;

    private static StampCard Next => new(Data.currentCouponBoosterType, Stamps.Prize, Data.previousCouponProgress);
    private static string DescriptionText => Text.LiveOps("coupon_mania_desc",
        ("ICON", $"<icon={GameConstants.GetIconFor(Data.currentCouponBoosterType)}>"));

    protected override Node Build()
    {
        Listen(popuper.OnEntryTransition, () => PlayAnimation(Fill));
        shop = new StampShopCard(Text.LiveOps("coupon_mania_title"), DescriptionText, Next,
            new BigButton(Text.Misc("continue"), Close) { Name = "continue" }, new TimeLeft(Stamps));
        return shop;
    }

    private Steps Fill()
    {
        while (true)
        {
            using (BlockInput("stamps"))
            {
                yield return shop.Card.Start(shop.Card.PlayStamping(Data.currentCouponProgress));
                if (Stamps.IsFull) yield return Wait.Seconds(FullCardPause);
            }
            if (Stamps.ClaimCoffeeCoupon() is not { } prize) break;
            yield return PrizeBox.Open(this, shop.Card.Prize, BoxesRank.Gold, prize);
            if (!Stamps.isEventActive)
            {
                Close();
                yield break;
            }
            using (BlockInput("the next card")) yield return shop.Start(shop.ReplaceCard(Next, DescriptionText));
        }
        Stamps.MarkStampsSeen();
    }
}
