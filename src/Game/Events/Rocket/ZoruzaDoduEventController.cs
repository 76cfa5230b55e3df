namespace Zimoweave;

/// <summary>
/// The rules of the rocket event: each won level lifts the rocket, at some heights a safe opens and pays at once, and a
/// lost level takes the rocket back to the last safe.
/// </summary>
public sealed class ZoruzaDoduEventController
    : ClimbEvent<ZoruzaDodu, ZoruzaDoduPlayerData, InteractionZoruzaDoduProgressPopup>
{
    public ZoruzaDoduEventController()
        : base(EventName.ZoruzaDodu, "rocket_rise", "space-rocket", PopupType.ZoruzaDoduProgress)
    {
        Stakes.Instance.Add(StakeKind.Rocket, () =>
        {
            bool canFall = IsInProgress && PlayerData.HasProgressToLose && Game.Mode.PaysCoins;
            return canFall ? new(Icon, $"{PlayerData.Progress} → {PlayerData.LastMilestoneStep}") : null;
        });
    }

    public override CardColours CardColours => CardColours.Night;
    protected override (string Type, int Amount, int Tier) Sink =>
        ("gold", PlayerData.TotalGoldSpend, PlayerData.ClaimedMilestones);

    public override int Wins => PlayerData.Progress;
    public override int NextMilestone => PlayerData.ClaimedMilestones;
    /// <summary>
    /// True if a safe was reached that hasn't paid on this device. It pays when the player looks at the event, because
    /// another device may have paid it already.
    /// </summary>
    public override bool HasUnpaidPrize => EventData is { } config && CanStillPay(config);
    protected override bool CanStillPay(ZoruzaDodu config) =>
        NextMilestone < config.MilestoneCount && PlayerData.Progress >= config.rewardsMilestones[NextMilestone];
    /// <summary>True if the player hasn't seen yet that a safe has opened or that a level was lost.</summary>
    protected override bool HasUnseenChange => PlayerData.PendingMilestoneReveal || PlayerData.PendingFailReveal;

    protected override void Setup(ZoruzaDoduPlayerData data)
    {
        data.ActivationLevel = Player.GetCurrentLevel();
        data.AttemptTstampStart = Util.DateNow;
    }

    protected override void LevelDone(LevelStats stats)
    {
        if (stats.passed)
        {
            PlayerData.IncreaseProgress();
            PayMilestones();
            return;
        }
        ClaimReachedMilestones();  // first pays the safes that were already reached
        PlayerData.PendingFailReveal = true;
        bool falls = PlayerData.HasProgressToLose;
        PlayerData.ResetToLastMilestone();
        if (falls) PlayerData.RestartAttempt();
    }

    /// <summary>Pays the next safe at once. Its door opens later, when the player looks at the event.</summary>
    protected override void PayMilestone()
    {
        var config = EventData!;
        int safe = NextMilestone;
        var rewards = config.milestoneRewards[safe];
        string reason = $"reward_{EventId}_{config.MilestoneTierName(safe)}_{safe}";
        UnshownRewards.AddRange(rewards);
        var paid = Pay(rewards, reason, "rocket_rise_event_popup",
            () => PlayerData.ClaimMilestone(config.rewardsMilestones[safe], rewards));
        PlayerData.Found.AddRange(paid);
        PlayerData.RestartAttempt();
    }

    public override void EndEvent()
    {
        if (PlayerData.ended) return;
        if (!IsDone) PlayerData.RestartAttempt();
        base.EndEvent();
    }
}

public sealed class InteractionZoruzaDoduProgressPopup() : InteractionClimb(EventName.ZoruzaDodu);

public sealed partial class EventsManager
{
    /// <summary>The configuration of the current rocket event; null if there is none.</summary>
    public static ZoruzaDodu? ZoruzaDodu => Get<ZoruzaDoduEventController>().EventData;
}
