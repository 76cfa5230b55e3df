using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The player's run over the lava: how far it has come, and how many players are left.</summary>
[Stored("LavaEvent")]
public sealed partial class LavaEventPlayerData : PlayerEventData
{
    /// <summary>True while a run is on, false while the player waits for the next one.</summary>
    public bool IsEventActive;
    /// <summary>The number of levels that were won in this run, and the number that it takes.</summary>
    public int CurrentStage, TotalLevels;
    /// <summary>The number of players who are left, including this one.</summary>
    public int RemainingPlayers;
    /// <summary>The stage and the crowd that the player saw last. The next jump starts from there.</summary>
    public int PreviousStage, PreviousRemainingPlayers;
    /// <summary>The number of players who will be left at the end.</summary>
    public int TargetFinalPlayerCount;
    /// <summary>
    /// The player's own prize, the treasure that all winners share, and each player's share if the run ended now.
    /// </summary>
    public List<Reward> InitialRewards = [], TotalRewards = [], CurrentRewards = [];
    public bool HasFailedEvent, IsRewardClaimed;
    /// <summary>When the last run was lost, in UTC; the default date if none was.</summary>
    [JsonConverter(typeof(PastTimeConverter))] public DateTime LastCooldownStartTime;
    /// <summary>True when the player has seen the crowd jump to the first pillow.</summary>
    public bool PlayersInitialized;
    /// <summary>True until the player has seen the explanation of the rules.</summary>
    public bool ShouldAutoShowInfoPopup;
    /// <summary>True when the player has seen the lake once.</summary>
    public bool IsEventActivated;
    /// <summary>True during the special run for new players.</summary>
    public bool onboarding;
    /// <summary>When the event ends, in UTC.</summary>
    public DateTime EndTime;

    // ---- for analytics
    public float AverageMaxStreak;
    public string SegmentationAnalytics = "";
    /// <summary>
    /// RewindsUsed counts only the lost levels that were continued for coins. Those for a video are counted apart.
    /// </summary>
    public int ActivationLevel, CoinSpent, RewindsUsed, RewindsAdsWatched;

    internal override long RunProgress => CurrentStage;

    private static LavaEvent Config => EventsManager.LavaEvent!;

    public bool IsWon => IsEventActive && CurrentStage > 0 && CurrentStage == TotalLevels;

    /// <summary>Prepares the record for a new run.</summary>
    public void InitializeEventValues()
    {
        CurrentStage = 0;
        PreviousStage = 0;
        CoinSpent = 0;
        RewindsUsed = 0;
        RewindsAdsWatched = 0;
        RemainingPlayers = PreviousRemainingPlayers = Config.InitialPlayerCount;
        LastCooldownStartTime = default;
        // A run that doesn't suit the player keeps the length and the prizes of the last one.
        if (Config.SuitsPlayer) SetLengthAndPrizes();
        UpdateCurrentRewards();
    }

    private void SetLengthAndPrizes()
    {
        SegmentationAnalytics = Config.GetSegmentationString;
        AverageMaxStreak = Config.GetAverageMaxStreak;
        TotalLevels = Config.GetTotalLevels;
        InitialRewards = Config.CreateMyRewards();
        TargetFinalPlayerCount = Config.DetermineFinalPlayerCount();
        TotalRewards = Config.DetermineTotalRewards(InitialRewards, TargetFinalPlayerCount);
    }

    private void UpdateCurrentRewards() => CurrentRewards = LavaEvent.DivideTreasure(TotalRewards, RemainingPlayers);

    /// <summary>
    /// Begins a run, or ends the present run as lost and prepares the next one.
    /// </summary>
    /// <param name="eventStatus">True to begin a run, false to end it.</param>
    public void SetEventStatus(bool eventStatus)
    {
        IsEventActive = eventStatus;
        if (eventStatus)
        {
            HasFailedEvent = false;
            ActivationLevel = Player.GetCurrentLevel() + 1;
        }
        else
        {
            SendLavaAnalytics("failed");
            InitializeEventValues();
            LastCooldownStartTime = Util.DateUtcNow;
            HasFailedEvent = true;
            PlayersInitialized = false;
        }
        Save();
    }

    public void IncreaseRewindsUsed(string currencyUsed)
    {
        if (currencyUsed == "coins") RewindsUsed++;
        else if (currencyUsed == "ad") RewindsAdsWatched++;
        else return;
        Save();
    }

    public void IncreaseGoldSpent(int amount)
    {
        CoinSpent += Math.Abs(amount);
        Save();
    }

    public void SendLavaAnalytics(string eventState) => new LavaAnalyticsEvent(this, eventState).Send();
}

/// <summary>
/// Tells analytics that a run is over: "failed", "finished" after a win, or "ended" if the time is up.
/// </summary>
public sealed class LavaAnalyticsEvent(LavaEventPlayerData run, string eventState)
    : BaseAnalitycsEvent("lava_lo_event", "1-0-4", 0,
    ("activation_level", run.ActivationLevel), ("levels_passed", run.CurrentStage), ("event_state", eventState),
    ("gold_reward", run.InitialRewards.Find(reward => reward.type == Consumable.Coin).amount),
    ("players", run.TargetFinalPlayerCount), ("event_db_version", run.version), ("extra_lives_used", run.RewindsUsed),
    ("extra_lives_ad", run.RewindsAdsWatched), ("gold_spend", run.CoinSpent),
    ("segmentation", run.SegmentationAnalytics), ("levels_requirement", run.TotalLevels),
    ("streak_7d", run.AverageMaxStreak), PlayerElo);
