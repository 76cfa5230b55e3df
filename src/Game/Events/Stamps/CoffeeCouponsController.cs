namespace Zimoweave;

/// <summary>
/// The rules of the stamps: each use of the card's helper is one, six are a prize and a new card for another helper.
/// </summary>
public sealed class CoffeeCouponsController() : LiveEvent<CoffeeCoupons, CoffeeCouponsPlayerData>(
    EventName.CoffeeCoupons, "coupon_mania", "hot-beverage")
{
    private const string PrizeReason = "reward_coffee_coupon_prize";

    public override Livery Livery => StampsCard.Lilac;
    public override int? Number => IsFull ? 1 : null;
    public override float? Progress => MathF.Min(1, (float)PlayerData.currentCouponProgress / StampCard.Room);
    public override bool IsSeenInLevel =>
        isEventActive && PlayerData.currentCouponProgress > PlayerData.previousCouponProgress;
    protected override (string? Begins, string? IsOn, string? Ends) Reports => (null, Called, Called);
    protected override (string Type, int Amount, int Tier) Sink => ($"{PlayerData.currentCouponBoosterType}", 0, 0);

    protected override bool Owes(CoffeeCoupons run) => IsFull;
    public bool IsFull => PlayerData.currentCouponProgress >= StampCard.Room;

    /// <summary>What a full card is worth, with what the season gives beside it.</summary>
    public List<Reward> Prize =>
        CurrentPrize.Shown(EventData?.PlayerRewards ?? [], Called, PlayerData.version, PrizeReason);

    /// <summary>At each start of the game the card asks for another helper. Its stamps stay.</summary>
    protected override void OnEnabled(Owner run)
    {
        if (!IsInProgress) return;
        PlayerData.currentCouponBoosterType = EventData!.GetNewCouponBoosterType();
        PlayerData.Save(saveOnline: false);
        run.Listen(GameManager.OnConsumableSpent, OnConsumableUsed);
    }

    private void OnConsumableUsed(Consumable what, int amount)
    {
        if (what != PlayerData.currentCouponBoosterType || !IsInProgress) return;
        PlayerData.currentCouponProgress += Math.Abs(amount);
        PlayerData.Save();
    }

    public override EventOnBoard? PutOnBoard(TileManager board) =>
        IsInProgress && !Game.IsZimoClashMode ? new StampsOnBoard(PlayerData) : null;

    /// <summary>
    /// A full card is paid, and the next one begins. It takes over what didn't fit if it asks for the same helper.
    /// </summary>
    public List<Reward>? ClaimCoffeeCoupon()
    {
        if (!IsFull || EventData is not { } config) return null;
        var prize = Pay(config.PlayerRewards, PrizeReason, "coffee_coupon_popup", PlayerData.version, () =>
        {
            var (data, next) = (PlayerData, config.GetNewCouponBoosterType());
            data.currentCouponProgress =
                next == data.currentCouponBoosterType ? data.currentCouponProgress - StampCard.Room : 0;
            (data.currentCouponBoosterType, data.previousCouponProgress) = (next, 0);
            data.paidCoupons++;
            data.Save();
        });
        if (State == EventState.Ending && !IsFull) EndEvent();
        return prize;
    }

    /// <summary>The player has seen all stamps of the card.</summary>
    public void SetShown()
    {
        if (PlayerData.previousCouponProgress == PlayerData.currentCouponProgress) return;
        PlayerData.previousCouponProgress = PlayerData.currentCouponProgress;
        PlayerData.Save();
    }

    // ---- on the map
    /// <summary>A full card can still be taken when the time is up.</summary>
    protected override void ShowPopups()
    {
        if (IsFull) Show(Popup, () => IsFull);
        else if (State == EventState.Ending) EndEvent();
        else Want(Popup);
    }

    protected override void Abort()
    {
        PlayerData.currentCouponProgress = PlayerData.previousCouponProgress = 0;
        base.Abort();
    }
}
