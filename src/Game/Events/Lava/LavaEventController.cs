namespace Zimoweave;

/// <summary>
/// The rules of the run over the lava: each won level is a jump, a lost one ends the run, and after a pause the next
/// may begin.
/// </summary>
public sealed partial class LavaEventController : LiveEvent<LavaEvent, LavaEventPlayerData>
{
    public override Livery Livery => Livery.Lava;
    public LavaEventController() : base(EventName.LavaEvent, "lava_event", "volcano") =>
        Stakes.Instance.Add(StakeKind.Lava, () =>
            IsInProgress && IsKnown && Game.Mode.CostsEnergy && PlayerData is { CurrentStage: > 0 } run
                ? new(Icon, $"{run.CurrentStage}/{run.TotalLevels}") : null);

    /// <summary>Whoever has won and then stayed away has the prize still to come.</summary>
    protected override bool Owes(LavaEvent run) => PlayerData.IsWon;

    public override string Icon => LavaEventTheme.Sprite(base.Icon);

    protected override (string Type, int Amount, int Tier) Sink => ("coin", PlayerData.CoinSpent, 0);

    // ---- when
    protected override bool CanBegin => base.CanBegin && EventData!.SuitsPlayer;
    private DateTime NextRun => PlayerData.LastCooldownStartTime.Later((EventData?.CooldownDuration ?? 0) / 60.0);
    public bool IsCooldownComplete => Util.DateUtcNow > NextRun;
    public TimeSpan GetCooldownTimeLeft => NextRun - Util.DateUtcNow;
    /// <summary>After a lost run there is time for another one.</summary>
    public bool ComesAgain => IsInProgress && (IsCooldownComplete || NextRun.AddHours(1) < RunEnds);
    /// <summary>The end, or, while the player waits, the next run.</summary>
    public override DateTime Ends => IsCooldownComplete || NextRun > RunEnds ? RunEnds : NextRun;

    public override string? Awaits => PlayerData.IsEventActive || IsCooldownComplete ? null : Text.Misc("soon");

    /// <summary>None begins in the middle of a level.</summary>
    private bool CanEventBeStarted => IsInProgress && !PlayerData.IsEventActive && !JustFailedEvent
        && IsCooldownComplete && (Game.gameEndInProgress || ZimoSceneManager.Instance.IsOutOfGameScenes());

    protected override void Setup(LavaEventPlayerData data)
    {
        data.ShouldAutoShowInfoPopup = PlayerData.version <= 1 || PlayerData.ShouldAutoShowInfoPopup;
        data.InitializeEventValues();
        (data.onboarding, data.EndTime) = (EventData!.OnboardingEvent, RunEnds);
        JustFailedEvent = false;
    }

    /// <summary>The board stands at the lake.</summary>
    public bool LoadLavaGameSkin => isEventActive && IsKnown && Game.Mode.CostsEnergy;

    // ---- a run
    /// <summary>The player doesn't know yet that the run was lost.</summary>
    public bool JustFailedEvent { get; set; }

    protected override void OnEnabled(Owner run)
    {
        run.Listen(GameManager.OnLevelOver, UpdateStep);
        run.Listen(GameManager.OnGameRewind, how =>
        {
            if (Counts(Game.Mode)) PlayerData.IncreaseRewindsUsed(how);
        });
        run.Listen(GameManager.OnCoinSpent, amount =>
        {
            if (PlayerData.IsEventActive) PlayerData.IncreaseGoldSpent(amount);
        });
    }

    /// <summary>A run is on, and the player has been told: no level counts before.</summary>
    private bool IsKnown => PlayerData.IsEventActive && !IsUnseen;
    private bool Counts(LevelMode mode) => IsKnown && !PlayerData.IsWon && mode.CostsEnergy;

    /// <summary>A level was won, lost or left.</summary>
    private void UpdateStep(LevelStats stats)
    {
        if (!Counts(stats.Mode)) return;
        JustFailedEvent = !stats.passed;
        if (stats.passed) PlayerData.AdvanceStage();
        else PlayerData.SetEventStatus(false);
    }

    // ---- the end
    /// <summary>These, and what a winner gets of the seasonal collection.</summary>
    public List<Reward> WithTokens(List<Reward> rewards) =>
        CurrentPrize.Shown(rewards, Called, PlayerData.version, Called);

    /// <summary>Pays the prize of a run that was won, once. None: there is nothing to pay.</summary>
    public List<Reward>? ClaimRewards()
    {
        if (!isEventActive || !PlayerData.IsWon) return null;
        return Pay(PlayerData.InitialRewards, Called, "lava_event_popup", PlayerData.version, () =>
        {
            PlayerData.IsRewardClaimed = true;
            Player.Achievements.AddStat(CustomStat.LavaEventsCompleted, 1);
            Finish("finished");
        }, payer: $"{Name}");
    }

    /// <summary>The player is done with this version: "finished", or "ended" by the date.</summary>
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
    /// <summary>None while no run over the lava is announced.</summary>
    public static LavaEvent? LavaEvent => Get<LavaEventController>().EventData;
}
