namespace Zimoweave;

public sealed class FreeGiftEvent : ZimoEventConfig
{
    public List<Reward>? giftRewards;
    protected override bool AvailableDuringOnboardingDefault => true;
}

[Stored("FreeGift")]
public sealed class FreeGiftEventPlayerData : PlayerEventData;

/// <summary>A gift for everybody who comes in time.</summary>
public sealed class FreeGiftEventController()
    : LiveEvent<FreeGiftEvent, FreeGiftEventPlayerData>(EventName.FreeGift, "freegift", "balloon")
{
    public override Livery Livery => Livery.Rose;
    /// <summary>It hangs among the offers, and costs nothing.</summary>
    public override bool IsOffer => true;
    protected override (string? Begins, string? IsOn, string? Ends) Reports => default;

    /// <summary>Who has no use for a paint roller yet gets a shovel.</summary>
    public List<Reward> Gifts => [.. (EventData?.giftRewards ?? []).Select(gift =>
        gift.type == Consumable.BoosterPaint && !Player.IsBoosterUnlocked(gift.type)
            ? new Reward(Consumable.BoosterShovel, gift.amount) : gift)];

    private const string Reason = "reward_freegift";

    protected override void OnEnabled(Owner run) { }

    /// <summary>It lies before the player, or is being unwrapped: it is theirs whatever time it is.</summary>
    private bool IsInHand => isEventActive && PopupManager.Instance is var popups
        && (popups.IsPopupOpened(Screen) || unwrapped == PlayerData.version && popups.IsPopupOpened(PopupType.Reward));
    private int unwrapped = int.MinValue;
    protected override bool Owes(FreeGiftEvent run) => IsInHand;

    /// <summary>Who comes too late gets nothing, and hears nothing of it.</summary>
    protected override void ShowPopups()
    {
        if (State != EventState.Ending) Want(Popup);
        else if (!IsInHand) EndEvent();
    }

    /// <summary>Shows what is in it; with that it is paid.</summary>
    public void Unwrap()
    {
        if (PlayerData.ended) return;
        unwrapped = PlayerData.version;
        var gifts = CurrentPrize.Shown(Gifts, Called, PlayerData.version, Reason);
        PopupManager.Instance.ShowPopupLater(PopupType.Reward, new RewardParam(gifts) { title = "birthday_gift" },
            onShowCallback: () => { if (unwrapped == PlayerData.version) Claim(); });
    }

    public void Claim()
    {
        if (!PlayerData.ended) Pay(Gifts, Reason, "free_gift_popup", PlayerData.version, EndEvent);
    }
}
