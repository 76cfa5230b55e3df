namespace Zimoweave;

/// <summary>The rules of the flower fest. Levels of all kinds count, with or without a network.</summary>
public sealed class RadiviRozoEventController
    : LeaderboardEvent<RadiviRozo, RadiviRozoPlayerData, RadiviRozoLeaderboardSave>
{
    public const string AnalyticsEventName = "flower_fest";
    /// <summary>The index of levels with several layers in the list of points.</summary>
    private const int LayeredCategory = 3;

    public RadiviRozoEventController() : base(EventName.RadiviRozo, AnalyticsEventName, "tulip")
    {
        LevelBonuses.Instance.Add(BonusFeatures.RadiviRozoFlower, () =>
        {
            bool hasWonFlowers = IsInProgress && Game.levelStats.passed && PlayerData.LastLevelBankedPoints > 0;
            return hasWonFlowers ? new(Icon, PlayerData.LastLevelBankedPoints / Multiplier, Multiplier) : null;
        });
        LevelProspects.Instance.Add(BonusFeatures.RadiviRozoFlower, () => CanActivateInLevel && Game.LevelModel != null
            ? new(Icon, GetPointsIfWon(LevelStats.CreatePreview(Game.LevelModel))) : null);
        Stakes.Instance.Add(StakeKind.Flowers,
            () => CanActivateInLevel ? Stake.Of(Icon, GetPointsIfWon(Game.levelStats)) : null);
        Stakes.Instance.Add(StakeKind.FlowerStreak, () => CanActivateInLevel && Tier > 0
            ? new(Icon, "") { MakeStreak = () => MakeTiers(Tier) } : null);
    }

    public override CardColours CardColours => CardColours.Meadow;
    internal override PopupInfo OpenReason => new("flower_fest_leaderboard");
    public override int Score => PlayerData.Score;
    protected override bool AlwaysShowsIntro => true;
    public override bool ShowsInLevelResult => IsInProgress && PlayerData.LastLevelBankedPoints > 0;
    public override int MaxPlayers => EventData?.MaxPlayers ?? 0;
    protected override int? CategoryFor(Dictionary<int, int> required, int strength) => null;
    protected override List<RankRewards>? Prizes => EventData?.PlacementRewards;
    protected override (string Type, int Amount, int Tier) Sink =>
        ("streak", PlayerData.WinStreak, PlayerData.ClaimedMilestones);

    protected override string ReasonOf(int rank) => "reward_flower_fest_"
        + rank switch { 1 => "gold", 2 => "silver", 3 => "bronze", _ => $"rank_{rank}" };

    /// <summary>
    /// The multiplier for the levels that the player has won in a row. It was also applied to the last of them.
    /// </summary>
    public int Multiplier => EventData?.GetStreakMultiplier(PlayerData.WinStreak) ?? 1;

    /// <summary>The index of the multiplier for the levels that the player has won in a row.</summary>
    public int Tier => EventData?.TierOf(PlayerData.WinStreak) ?? 0;
    /// <summary>
    /// All multipliers. If the server has withdrawn the fest while a popup is still open, there is only the 1.
    /// </summary>
    public List<int> Multipliers => EventData?.GetStreakMultipliers ?? [1];
    public MultiplierTiers MakeTiers(int litTier, string format = "x{0}") => new(Multipliers, litTier, format);

    /// <summary>Returns the flowers for a level, before they are multiplied.</summary>
    public int GetPointsForLevel(LevelStats level)
    {
        int category = level.layerAmount > 1 ? LayeredCategory : RushHour.KindOf(level);
        return EventData?.GetPointsForCategory(category) ?? 0;
    }

    /// <summary>Returns the flowers for a level if it is the next one that is won, multiplied.</summary>
    private int GetPointsIfWon(LevelStats level) =>
        GetPointsForLevel(level) * (EventData?.GetStreakMultiplier(PlayerData.WinStreak + 1) ?? 1);

    // ---- the run
    /// <summary>Does nothing, because a hard stop only hides the fest: the player keeps the progress.</summary>
    protected override void Abort() { }
    /// <summary>A fest that was stopped at once pays nothing more, so the next one may begin.</summary>
    protected override bool CanStillPay(RadiviRozo config) =>
        config.IsEventKilled != KillType.Hard && base.CanStillPay(config);

    /// <summary>
    /// First records the score of an older fest that was never finished, because it tells how strong the player is.
    /// </summary>
    protected override void Setup(RadiviRozoPlayerData data)
    {
        SaveSystem.GetData<EventProgressData>().RecordRunScoreOnce(Name, PlayerData, Score);
        base.Setup(data);
    }

    protected override void OnEnabled(Owner subscriptions)
    {
        subscriptions.Listen(GameManager.OnLevelOver, OnLevelOver);
        subscriptions.Listen(GameManager.ResetEventData, () => PlayerData.ResetWinStreak());
    }

    private void OnLevelOver(LevelStats level)
    {
        if (!CanActivateInLevel) return;
        if (!level.passed)
        {
            PlayerData.ResetWinStreak();
            return;
        }
        using (SaveSystem.DelaySaving(this, "flowers"))
        {
            PlayerData.UpdateScore(GetPointsForLevel(level), EventData!);
            PayMilestones();
            PlayerData.Save();
        }
        new RadiviRozoLiveOpsAnalytics(PlayerData, level, Multiplier).Send();
        SyncScoreWithLeaderboard(PlayerData.LastLevelBankedPoints);
    }

    // ---- milestones: paid with the level, celebrated when the player next opens the garden
    public IReadOnlyList<RadiviRozoMilestone> Milestones => EventData?.Milestones ?? [];
    public int MilestoneCount => Milestones.Count;
    public bool HasUnseenMilestones =>
        PlayerData.SeenMilestones < Math.Min(PlayerData.ClaimedMilestones, MilestoneCount);
    public override bool HasUnpaidPrize => PlayerData.ClaimedMilestones < MilestoneCount
        && PlayerData.Score >= Milestones[PlayerData.ClaimedMilestones].ScoreRequired;
    /// <summary>
    /// True if a milestone was reached that the player hasn't seen celebrated yet. Then the garden opens by itself.
    /// </summary>
    public bool ShouldShowPopupAfterLevel => IsInProgress && (HasUnpaidPrize || HasUnseenMilestones);

    protected override void PayMilestone()
    {
        var data = PlayerData;
        var milestone = Milestones[data.ClaimedMilestones];
        UnshownRewards.AddRange(milestone.Rewards);
        Pay(milestone.Rewards, $"reward_flower_fest_milestone_{data.ClaimedMilestones + 1}", "flower_fest_popup",
            () =>
            {
                data.ClaimedMilestones++;
                data.Save();
            });
    }

    public void MarkNextMilestoneSeen()
    {
        if (!HasUnseenMilestones) return;
        PlayerData.SeenMilestones++;
        PlayerData.Save();
    }

    protected override void ShowPopups()
    {
        if (PlayerData.justActivated || State == EventState.Ending) base.ShowPopups();
        else if (HasUnpaidPrize) ShowAfterLevel();
    }

    internal override void ShowAfterLevel()
    {
        if (ShouldShowPopupAfterLevel) Show(PopupName, () => ShouldShowPopupAfterLevel);
    }

    // ---- the end
    public override bool CanWin => base.CanWin && !PlayerData.HasCollectedPlacementReward;

    public override void EndEvent()
    {
        PlayerData.HasCollectedPlacementReward = Score > 0 && PrizeAt(Leaderboard.GetPlayerRank()) is { Count: > 0 };
        base.EndEvent();
    }
}
