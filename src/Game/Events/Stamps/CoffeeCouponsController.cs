namespace Zimoweave;

/// <summary>
/// The rules of the stamp event: each use of the booster that the card asks for gives a stamp. Six stamps pay a prize,
/// and a new card begins, usually for another booster.
/// </summary>
public sealed class CoffeeCouponsController() : LiveEvent<CoffeeCoupons, CoffeeCouponsPlayerData>(
    EventName.CoffeeCoupons, "coupon_mania", "hot-beverage")
{
    private const string PrizeReason = "reward_coffee_coupon_prize";

    public override CardColours CardColours => StampShopCard.LilacColours;
    public override int? BadgeNumber => IsFull ? 1 : null;
    public override float? Progress => MathF.Min(1, (float)PlayerData.currentCouponProgress / StampCard.MaxStamps);
    public override bool ShowsInLevelResult =>
        isEventActive && PlayerData.currentCouponProgress > PlayerData.previousCouponProgress;
    protected override (string? Begins, string? IsOn, string? Ends) ReportNames => (null, EventId, EventId);
    protected override (string Type, int Amount, int Tier) Sink => ($"{PlayerData.currentCouponBoosterType}", 0, 0);

    protected override bool CanStillPay(CoffeeCoupons config) => IsFull;
    public bool IsFull => PlayerData.currentCouponProgress >= StampCard.MaxStamps;

    /// <summary>The prize for a full card, together with the sweets that the seasonal collection adds to it.</summary>
    public List<Reward> Prize => WithExtras(EventData?.PlayerRewards ?? [], PrizeReason);

    /// <summary>
    /// Draws the booster for the card when a run begins, and anew at each start of the game. The stamps on the card
    /// stay.
    /// </summary>
    protected override void OnEnabled(Owner subscriptions)
    {
        if (!IsInProgress) return;
        PlayerData.currentCouponBoosterType = EventData!.GetNewCouponBoosterType();
        PlayerData.Save(saveOnline: false);
        subscriptions.Listen(GameManager.OnConsumableSpent, OnConsumableUsed);
    }

    private void OnConsumableUsed(Consumable booster, int amount)
    {
        if (booster != PlayerData.currentCouponBoosterType || !IsInProgress) return;
        PlayerData.currentCouponProgress += Math.Abs(amount);
        PlayerData.Save();
    }

    public override EventOnBoard? PutOnBoard(TileManager board) =>
        IsInProgress && !Game.IsZimoClashMode ? new StampsOnBoard(PlayerData, board) : null;

    /// <summary>
    /// Pays a full card and begins the next one. Surplus stamps are carried over if the next card asks for the same
    /// booster.
    /// </summary>
    public List<Reward>? ClaimCoffeeCoupon()
    {
        if (!IsFull || EventData is not { } config) return null;
        var prize = Pay(config.PlayerRewards, PrizeReason, "coffee_coupon_popup", () =>
        {
            var data = PlayerData;
            var nextBooster = config.GetNewCouponBoosterType();
            bool keepsSurplus = nextBooster == data.currentCouponBoosterType;
            data.currentCouponProgress = keepsSurplus ? data.currentCouponProgress - StampCard.MaxStamps : 0;
            data.currentCouponBoosterType = nextBooster;
            data.previousCouponProgress = 0;
            data.paidCoupons++;
            data.Save();
        });
        if (State == EventState.Ending && !IsFull) EndEvent();
        return prize;
    }

    /// <summary>Remembers that the player has seen all stamps of the card.</summary>
    public void MarkStampsSeen()
    {
        if (PlayerData.previousCouponProgress == PlayerData.currentCouponProgress) return;
        PlayerData.previousCouponProgress = PlayerData.currentCouponProgress;
        PlayerData.Save();
    }

    // ---- on the map
    /// <summary>Shows the popup. A full card still pays after the time is up; otherwise the event just ends.</summary>
    protected override void ShowPopups()
    {
        if (IsFull) Show(PopupName, () => IsFull);
        else if (State == EventState.Ending) EndEvent();
        else QueuePopup(PopupName);
    }

    protected override void Abort()
    {
        PlayerData.currentCouponProgress = 0;  // so that a full card isn't paid any more
        PlayerData.previousCouponProgress = 0;
        base.Abort();
    }
}
