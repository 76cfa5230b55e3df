namespace Zimoweave;

/// <summary>
/// The rules of the submarine event: each won level lifts the submarine, the first lost level empties a battery, and
/// the second one sinks the submarine.
/// </summary>
public sealed partial class DavurezizEzirEventController
    : ClimbEvent<DavurezizEzir, DavurezizEzirPlayerData, InteractionDavurezizEzirProgressPopup>
{
    private const int BatteryCount = 2;

    public DavurezizEzirEventController()
        : base(EventName.DavurezizEzir, "submarine_rise", "submarine", PopupType.DavurezizEzirProgress) =>
        Stakes.Instance.Add(StakeKind.Submarine, GetStake);

    public override CardColours CardColours => CardColours.Sea;

    /// <summary>Returns what the player loses with the current level: the progress, or only a battery.</summary>
    private Stake? GetStake()
    {
        if (!IsInProgress || Wins == 0 || !Game.Mode.PaysCoins) return null;
        return WillLoseProgressIfLose ? new(Icon, $"{Wins}/{EventData!.rewardsMilestones[^1]}") : new("battery", "1");
    }

    protected override (string Type, int Amount, int Tier) Sink =>
        ("gold", PlayerData.total_gold_spend, PlayerData.maxMilestoneReached);

    public override IEnumerable<Reminder> Reminders => [new(39, AfterNextStart, "title_63", "message_83")];

    // ---- the state of the climb
    public override int Wins => PlayerData.progress;
    /// <summary>The number of the first tower whose wheel wasn't spun yet.</summary>
    public override int NextMilestone =>
        Enumerable.Range(0, UsedSpins + 1).Except(PlayerData.collectedTowerIndexes).First();
    private int UsedSpins => PlayerData.collectedRewards.Count;
    public override bool HasUnpaidPrize => HaveRewaradToCollect;
    public bool HaveRewaradToCollect => SpinsAvailable > 0;
    /// <summary>The number of towers that were reached but whose wheel wasn't spun yet.</summary>
    public int SpinsAvailable => EventData is { } config ? CountAvailableSpins(config) : 0;
    private int CountAvailableSpins(DavurezizEzir config) =>
        config.rewardsMilestones.Skip(UsedSpins).Count(wins => PlayerData.progress >= wins);
    protected override bool CanStillPay(DavurezizEzir config) => CountAvailableSpins(config) > 0;
    public override int? BadgeNumber => SpinsAvailable;
    public override bool BadgeBlinks => true;

    /// <summary>True if the submarine has sunk and the player hasn't seen that yet.</summary>
    public bool ProgressLost => PlayerData is { progress: 0, progressBeforeSink: > 0 };
    public bool WillLoseProgressIfLose => PlayerData is { failedLevelOnce: true, progress: > 0 };
    public int BatteriesLeft => PlayerData.failedLevelOnce ? BatteryCount - 1 : BatteryCount;
    /// <summary>Tells the player how many batteries are left, and what that means.</summary>
    public string BatteriesText =>
        Text.LiveOps(PlayerData.failedLevelOnce ? "submarine_charge_2" : "submarine_charge_1");
    public bool IsBatteryNewlyEmpty => PlayerData is { failedLevelOnce: true, oneLifeLeftTooltipShowed: false };
    /// <summary>
    /// True as soon as the event was explained: from then on each visit to the map shows the submarine. So does each new
    /// day there, unless the player is looking at it already.
    /// </summary>
    protected override bool HasUnseenChange => !ShowInfoPopupOnFirstOpen && !IsPopupOpen;

    // ---- what moves the submarine
    protected override void Setup(DavurezizEzirPlayerData data)
    {
        data.onboarding = EventData!.OnboardingEvent;
        data.EndTime = RunEndTime;
        data.BeginAttempt();
        towerRewardCollecting = -1;
    }

    protected override void LevelDone(LevelStats stats)
    {
        if (stats.passed) PlayerData.IncreaseProgress();
        else if (PlayerData.failedLevelOnce) FailAttempt(stats.gameMode);
        else if (PlayerData.progress > 0) PlayerData.SetFailedLevelOnce(true);
    }

    private void FailAttempt(GameMode mode)
    {
        PlayerData.progressBeforeSink = PlayerData.progress;
        ReportAttempt("failed", 0, mode);
        PlayerData.BeginAttempt();
        PlayerData.ResetProgress();
    }

    private void ReportAttempt(string eventState, int lives, GameMode? mode = null)
    {
        int milestone = UsedSpins > 0 ? EventData!.rewardsMilestones.ElementAtOrDefault(UsedSpins - 1) : 0;
        new SubmarineAttemptEvent(PlayerData, eventState, lives, milestone, mode).Send();
    }

    // ---- the end
    public override void EndEvent()
    {
        if (PlayerData.ended) return;
        ReportAttempt(IsDone ? "finished" : "ended", BatteriesLeft);
        PlayerData.onboarding = false;
        base.EndEvent();
    }

    protected override void Abort()
    {
        PlayerData.onboarding = false;
        base.Abort();
    }
}

public sealed class InteractionDavurezizEzirProgressPopup() : InteractionClimb(EventName.DavurezizEzir);

public sealed partial class EventsManager
{
    /// <summary>The configuration of the current submarine event; null if there is none.</summary>
    public static DavurezizEzir? DavurezizEzir => Get<DavurezizEzirEventController>().EventData;
}
