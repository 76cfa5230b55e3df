namespace Zimoweave;

/// <summary>
/// The rules of the run over the lava. Each won level is a jump to the next pillow; a lost level ends the run, and
/// after a pause the next run may begin.
/// </summary>
public sealed partial class LavaEventController : LiveEvent<LavaEvent, LavaEventPlayerData>
{
    public LavaEventController() : base(EventName.LavaEvent, "lava_event", "volcano") =>
        Stakes.Instance.Add(StakeKind.Lava, GetStake);

    /// <summary>Returns the won levels of the run, which the player loses with the current level.</summary>
    private Stake? GetStake()
    {
        if (!IsInProgress || !HasSeenStart || !Game.Mode.CostsEnergy || PlayerData.CurrentStage <= 0) return null;
        return new(Icon, $"{PlayerData.CurrentStage}/{PlayerData.TotalLevels}");
    }

    public override CardColours CardColours => CardColours.Lava;
    public override string Icon => LavaEventTheme.Sprite(base.Icon);

    /// <summary>True if the player has won and still has to get the prize.</summary>
    protected override bool CanStillPay(LavaEvent config) => PlayerData.IsWon;
    protected override (string Type, int Amount, int Tier) Sink => ("coin", PlayerData.CoinSpent, 0);

    // ---- times
    protected override bool CanBegin => base.CanBegin && EventData!.SuitsPlayer;
    private DateTime NextRunStart => PlayerData.LastCooldownStartTime.Later((EventData?.CooldownDuration ?? 0) / 60.0);
    public bool IsCooldownComplete => Util.DateUtcNow > NextRunStart;
    /// <summary>The time until the next run can begin. Negative if the pause is over.</summary>
    public TimeSpan GetCooldownTimeLeft => NextRunStart - Util.DateUtcNow;
    /// <summary>True if there is time for another run after a lost one.</summary>
    public bool HasTimeForNextRun => IsInProgress && (IsCooldownComplete || NextRunStart.AddHours(1) < RunEndTime);
    /// <summary>The end of the event or, in the pause after a lost run, the start of the next run.</summary>
    public override DateTime EndTime => IsCooldownComplete || NextRunStart > RunEndTime ? RunEndTime : NextRunStart;

    public override string? WaitingText => PlayerData.IsEventActive || IsCooldownComplete ? null : Text.Misc("soon");

    /// <summary>True if a run can begin now. That never happens in the middle of a level.</summary>
    private bool CanEventBeStarted => IsInProgress && !PlayerData.IsEventActive && !JustFailedEvent
        && IsCooldownComplete && (Game.gameEndInProgress || ZimoSceneManager.Instance.IsOutOfGameScenes());

    protected override void Setup(LavaEventPlayerData data)
    {
        data.ShouldAutoShowInfoPopup = PlayerData.version <= 1 || PlayerData.ShouldAutoShowInfoPopup;
        data.InitializeEventValues();
        data.onboarding = EventData!.OnboardingEvent;
        data.EndTime = RunEndTime;
        JustFailedEvent = false;
    }

    /// <summary>True if the level's board is shown at the lava lake.</summary>
    public bool LoadLavaGameSkin => isEventActive && HasSeenStart && Game.Mode.CostsEnergy;

    // ---- a run
    /// <summary>True while the player hasn't been told yet that the run was lost.</summary>
    public bool JustFailedEvent { get; set; }

    protected override void OnEnabled(Owner subscriptions)
    {
        subscriptions.Listen(GameManager.OnLevelOver, UpdateStep);
        subscriptions.Listen(GameManager.OnGameRewind, currency =>
        {
            if (CountsInMode(Game.Mode)) PlayerData.IncreaseRewindsUsed(currency);
        });
        subscriptions.Listen(GameManager.OnCoinSpent, amount =>
        {
            if (PlayerData.IsEventActive) PlayerData.IncreaseGoldSpent(amount);
        });
    }

    /// <summary>True if a run is on and the player has seen it begin. Levels before that don't count.</summary>
    private bool HasSeenStart => PlayerData.IsEventActive && !IsStartUnseen;
    private bool CountsInMode(LevelMode mode) => HasSeenStart && !PlayerData.IsWon && mode.CostsEnergy;

    /// <summary>Moves the run on after a won level, or ends it after a level that was lost or left.</summary>
    private void UpdateStep(LevelStats stats)
    {
        if (!CountsInMode(stats.Mode)) return;
        JustFailedEvent = !stats.passed;
        if (stats.passed) PlayerData.AdvanceStage();
        else PlayerData.SetEventStatus(false);
    }

    // ---- the end
    /// <summary>Returns these rewards, and what a winner gets for the seasonal collection.</summary>
    public List<Reward> WithTokens(List<Reward> rewards) =>
        WithExtras(rewards, EventId);

    /// <summary>Pays the prize of a won run, once. Returns null if there is nothing to pay.</summary>
    public List<Reward>? ClaimRewards()
    {
        if (!isEventActive || !PlayerData.IsWon) return null;
        return Pay(PlayerData.InitialRewards, EventId, "lava_event_popup", () =>
        {
            PlayerData.IsRewardClaimed = true;
            Player.Achievements.AddStat(CustomStat.LavaEventsCompleted, 1);
            Finish("finished");
        }, payer: $"{Name}");
    }

    /// <summary>Ends this version of the event for the player.</summary>
    /// <param name="eventState">For analytics: "finished" after a won run, "ended" if the time is up.</param>
    public void Finish(string eventState)
    {
        if (PlayerData.IsEventActive)
        {
            PlayerData.IsEventActive = false;
            PlayerData.SendLavaAnalytics(eventState);
        }
        PlayerData.onboarding = false;
        EndEvent();
    }
}

public sealed partial class EventsManager
{
    /// <summary>The settings of the run over the lava, or null while none is announced.</summary>
    public static LavaEvent? LavaEvent => Get<LavaEventController>().EventData;
}
