namespace Zimoweave;

/// <summary>An event that gives everybody a gift, if they come in time.</summary>
public sealed class FreeGiftEventController()
    : LiveEvent<FreeGiftEvent, FreeGiftEventPlayerData>(EventName.FreeGift, "freegift", "balloon")
{
    private const string PaymentReason = "reward_freegift";
    /// <summary>The version of the event whose gift the player has unwrapped since the game was started.</summary>
    private int unwrappedVersion = int.MinValue;

    public override CardColours CardColours => CardColours.Rose;
    /// <summary>The gift's button stands among the offers on the map, though it costs nothing.</summary>
    public override bool IsOffer => true;
    protected override (string? Begins, string? IsOn, string? Ends) ReportNames => default;

    /// <summary>The rewards in the gift. A player who can't use paint rollers yet gets shovels instead.</summary>
    public List<Reward> Gifts => [.. (EventData?.giftRewards ?? []).Select(gift =>
        gift.type == Consumable.BoosterPaint && !Player.IsBoosterUnlocked(gift.type)
            ? new Reward(Consumable.BoosterShovel, gift.amount) : gift)];

    protected override void OnEnabled(Owner subscriptions) { }

    /// <summary>
    /// True while the player looks at the gift or unwraps it. Then it is still paid, even if the time is up.
    /// </summary>
    private bool IsBeingOpened
    {
        get
        {
            if (!isEventActive) return false;
            if (IsPopupOpen) return true;
            return unwrappedVersion == PlayerData.version && PopupManager.Instance.IsPopupOpened(PopupType.Reward);
        }
    }
    protected override bool CanStillPay(FreeGiftEvent config) => IsBeingOpened;

    /// <summary>A player who comes too late gets no gift, and isn't told about it.</summary>
    protected override void ShowPopups()
    {
        if (State != EventState.Ending) QueuePopup(PopupName);
        else if (!IsBeingOpened) EndEvent();
    }

    /// <summary>Shows what is in the gift. It is paid at the moment when the player sees it.</summary>
    public void Unwrap()
    {
        if (PlayerData.ended) return;
        unwrappedVersion = PlayerData.version;
        var gifts = WithExtras(Gifts, PaymentReason);
        PopupManager.Instance.ShowPopupLater(PopupType.Reward, new RewardParam(gifts) { title = "birthday_gift" },
            onShowCallback: () => { if (unwrappedVersion == PlayerData.version) Claim(); });
    }

    /// <summary>Pays the gift, which ends the event for the player.</summary>
    public void Claim()
    {
        if (!PlayerData.ended) Pay(Gifts, PaymentReason, "free_gift_popup", EndEvent);
    }
}
