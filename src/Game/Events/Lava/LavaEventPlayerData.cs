using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The player's run over the lava: how far it has come, and who still stands.</summary>
[Stored("LavaEvent")]
public sealed partial class LavaEventPlayerData : PlayerEventData
{
    /// <summary>A run is on; else the player waits for the next one.</summary>
    public bool IsEventActive;
    /// <summary>Levels won in this run, and how many it takes.</summary>
    public int CurrentStage, TotalLevels;
    /// <summary>Those who still stand, the player among them.</summary>
    public int RemainingPlayers;
    /// <summary>What the player has seen already: the scene goes on from there.</summary>
    public int PreviousStage, PreviousRemainingPlayers;
    /// <summary>How many reach the end.</summary>
    public int TargetFinalPlayerCount;
    /// <summary>The player's prize; the treasure that all winners share; the share if it ended now.</summary>
    public List<Reward> InitialRewards = [], TotalRewards = [], CurrentRewards = [];
    public bool HasFailedEvent, IsRewardClaimed;
    /// <summary>UTC; the first date there is, if no run was lost.</summary>
    [JsonConverter(typeof(NotAhead))] public DateTime LastCooldownStartTime;
    /// <summary>The crowd has come to the first pillow.</summary>
    public bool PlayersInitialized;
    public bool ShouldAutoShowInfoPopup, IsEventActivated, onboarding;
    /// <summary>UTC.</summary>
    public DateTime EndTime;

    // ---- for analytics
    public float AverageMaxStreak;
    public string SegmentationAnalytics = "";
    public int ActivationLevel, CoinSpent, RewindsUsed, RewindsAdsWatched;

    internal override long Reached => CurrentStage;

    private static LavaEvent Config => EventsManager.LavaEvent!;

    public bool IsWon => IsEventActive && CurrentStage > 0 && CurrentStage == TotalLevels;

    /// <summary>Everything for a new run.</summary>
    public void InitializeEventValues()
    {
        (CurrentStage, PreviousStage, CoinSpent, RewindsUsed, RewindsAdsWatched) = (0, 0, 0, 0, 0);
        RemainingPlayers = PreviousRemainingPlayers = Config.InitialPlayerCount;
        LastCooldownStartTime = default;
        if (Config.SuitsPlayer) Measure();                                  // else it is like the last one
        UpdateCurrentRewards();
    }

    private void Measure()
    {
        (SegmentationAnalytics, AverageMaxStreak) = (Config.GetSegmentationString, Config.GetAverageMaxStreak);
        TotalLevels = Config.GetTotalLevels;
        InitialRewards = Config.CreateMyRewards();
        TargetFinalPlayerCount = Config.DetermineFinalPlayerCount();
        TotalRewards = Config.DetermineTotalRewards(InitialRewards, TargetFinalPlayerCount);
    }

    private void UpdateCurrentRewards() => CurrentRewards = LavaEvent.Shared(TotalRewards, RemainingPlayers);

    /// <summary>A run begins; or the one that was on is lost, and the next is laid out.</summary>
    public void SetEventStatus(bool eventStatus)
    {
        IsEventActive = eventStatus;
        if (eventStatus) (HasFailedEvent, ActivationLevel) = (false, Player.GetCurrentLevel() + 1);
        else
        {
            SendLavaAnalytics("failed");
            InitializeEventValues();
            (LastCooldownStartTime, HasFailedEvent, PlayersInitialized) = (Util.DateUtcNow, true, false);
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

/// <summary>A run is over: "failed", "ended" by the date, or "finished".</summary>
public sealed class LavaAnalyticsEvent(LavaEventPlayerData run, string eventState) : BaseAnalitycsEvent("lava_lo_event",
    "1-0-4", 0,
    ("activation_level", run.ActivationLevel), ("levels_passed", run.CurrentStage), ("event_state", eventState),
    ("gold_reward", run.InitialRewards.Find(reward => reward.type == Consumable.Coin).amount),
    ("players", run.TargetFinalPlayerCount), ("event_db_version", run.version), ("extra_lives_used", run.RewindsUsed),
    ("extra_lives_ad", run.RewindsAdsWatched), ("gold_spend", run.CoinSpent),
    ("segmentation", run.SegmentationAnalytics), ("levels_requirement", run.TotalLevels),
    ("streak_7d", run.AverageMaxStreak), PlayerElo);
