namespace Zimoweave;

/// <summary>
/// The popup of the stamp event: puts new stamps on the card, one after the other. A full card pays its prize, and the
/// next card follows.
/// </summary>
public sealed class CoffeeCouponsPopup : PopupBase
{
    private const float FullCardPause = .5f;

    private StampShopCard shopCard = null!;

    private static CoffeeCouponsController Stamps => EventsManager.Get<CoffeeCouponsController>();
    private static CoffeeCouponsPlayerData Data => Stamps.PlayerData;

    private static string DescriptionText => Text.LiveOps("coupon_mania_desc",
        ("ICON", $"<icon={GameConstants.GetIconFor(Data.currentCouponBoosterType)}>"));

    /// <summary>Creates the card that the player fills now, with the stamps that they have already seen.</summary>
    private static StampCard MakeCard() =>
        new(Data.currentCouponBoosterType, Stamps.Prize, Data.previousCouponProgress);

    protected override Node Build()
    {
        shopCard = new StampShopCard(Text.LiveOps("coupon_mania_title"), DescriptionText, MakeCard(),
            new BigButton(Text.Misc("continue"), Close) { Name = "continue" }, new TimeLeft(Stamps))
        {
            ShowsCaption = Stamps.IsInProgress,
        };
        Listen(Stamps.stateChanged, () => shopCard.ShowsCaption = Stamps.IsInProgress);
        return shopCard;
    }

    protected override void OnArrived() => PlayAnimation(FillCard);

    private Steps FillCard()
    {
        while (true)
        {
            using (BlockInput("stamps"))
            {
                yield return shopCard.Card.Start(shopCard.Card.PlayStamping(Data.currentCouponProgress));
                if (Stamps.IsFull) yield return Wait.Seconds(FullCardPause);
            }
            if (Stamps.ClaimCoffeeCoupon() is not { } prize) break;
            yield return PrizeBox.Open(this, shopCard.Card.Prize, BoxesRank.Gold, prize);
            if (!Stamps.isEventActive)
            {
                Close();
                yield break;
            }
            using (BlockInput("the next card"))
                yield return shopCard.Start(shopCard.ReplaceCard(MakeCard(), DescriptionText));
        }
        Stamps.MarkStampsSeen();
    }
}
