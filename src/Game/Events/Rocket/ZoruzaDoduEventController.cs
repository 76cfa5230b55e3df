using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The rules of the flight: each won level lifts the rocket, at some heights a safe opens and pays at once, and a lost
/// level takes it back to the last safe.
/// </summary>
public sealed partial class ZoruzaDoduEventController : LiveEvent<ZoruzaDodu, ZoruzaDoduPlayerData>
{
    public ZoruzaDoduEventController() : base(EventName.ZoruzaDodu, "rocket_rise", "space-rocket") =>
        Stakes.Instance.Add(StakeKind.Rocket, () => IsInProgress && PlayerData.HasProgressToLose && Game.Mode.PaysCoins
            ? new(Icon, $"{PlayerData.Progress - PlayerData.LastMilestoneStep}") : null);

    protected override ZoruzaDodu? ReadConfig(string text) =>
        JsonConvert.DeserializeObject<ZoruzaDodu>(text) is { CanBePlayed: true } config ? config : null;

    protected override (string Type, int Amount, int Tier) Sink =>
        ("gold", PlayerData.TotalGoldSpend, PlayerData.ClaimedMilestones);

    public bool AllMilestonesClaimed =>
        EventData is { } config && PlayerData.ClaimedMilestones >= config.MilestoneCount;

    protected override bool IsEventAboutToBeEnded => base.IsEventAboutToBeEnded || AllMilestonesClaimed;

    protected override void Setup(ZoruzaDoduPlayerData data)
    {
        data.ActivationLevel = Game.playerInfo.GetCurrentLevel();
        data.AttemptTstampStart = Util.DateNow;
        ShowInfoPopupOnFirstOpen = true;
    }

    protected override void OnEnabled(Owner run)
    {
        run.Listen(GameManager.OnLevelOver, LevelDone);
        run.Listen(GameManager.OnCoinSpent, amount => PlayerData.SpendCoins(amount));
        run.Listen(GameManager.OnGameRewind, _ => PlayerData.UseExtraLife());
    }

    private void LevelDone(LevelStats stats)
    {
        if (!stats.Mode.PaysCoins || AllMilestonesClaimed) return;
        if (stats.passed)
        {
            PlayerData.IncreaseProgress();
            ClaimReachedMilestones();
            return;
        }
        PlayerData.PendingFailReveal = true;
        bool falls = PlayerData.HasProgressToLose;
        PlayerData.ResetToLastMilestone();
        if (falls) PlayerData.RestartAttempt();
    }

    /// <summary>The safes pay at once: their doors are opened later, before the player's eyes.</summary>
    private void ClaimReachedMilestones()
    {
        var config = EventData!;
        while (!AllMilestonesClaimed && PlayerData.Progress >= config.rewardsMilestones[PlayerData.ClaimedMilestones])
        {
            int next = PlayerData.ClaimedMilestones;
            var rewards = config.milestoneRewards[next];
            Pay(rewards, $"reward_{Called}_{config.MilestoneTierName(next)}_{next}", "rocket_rise_event_popup",
                PlayerData.version, () => PlayerData.ClaimMilestone(config.rewardsMilestones[next], rewards));
            PlayerData.RestartAttempt();
        }
    }

    public override void EndEvent()
    {
        if (PlayerData.ended) return;
        if (!AllMilestonesClaimed) PlayerData.RestartAttempt();
        base.EndEvent();
    }
}

public sealed partial class EventsManager
{
    /// <summary>None while no flight is announced.</summary>
    public static ZoruzaDodu? ZoruzaDodu => Get<ZoruzaDoduEventController>().EventData;
}
