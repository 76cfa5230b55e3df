namespace Zimoweave;

/// <summary>
/// The rules of the event with ice lollies. What the player collects in levels adds up: for milestones that give
/// rewards, and for a place in the ranking.
/// </summary>
public sealed class ZodedeDariduriEventController : LeaderboardEvent<ZodedeDariduri, ZodedeDariduriPlayerData,
    ZodedeDariduriLeaderboardSave>
{
    public ZodedeDariduriEventController() : base(EventName.ZodedeDariduri, "zodede_dariduri", "ice-lolly")
    {
        LevelBonuses.Instance.Add(BonusFeatures.IceCream,
            () => ShowsInLevelResult ? new(Icon, CollectedInLevel) : null);
        Stakes.Instance.Add(StakeKind.IceCream,
            () => CountsForRanking(Game.levelStats) ? Stake.Of(Icon, CollectedInLevel) : null);
    }

    /// <summary>
    /// True after a run has begun, until the player opens the freezer for the first time. Then the rules are shown.
    /// </summary>
    public bool infoPopupShowFirstTime { get; set; }

    public override CardColours CardColours => CardColours.Ice;
    private static int CollectedInLevel => Game.levelStats.iceCreamsCollectedInLevel;
    public override bool ShowsInLevelResult => CountsForRanking(Game.levelStats) && CollectedInLevel > 0;

    public override int Score => PlayerData.iceCreamsCollected;
    public override int MaxPlayers => EventData?.MaxPlayersInLeaderboard ?? 0;
    protected override int? CategoryFor(Dictionary<int, int> required, int strength) => null;
    protected override List<RankRewards>? Prizes => EventData?.PlacementRewardsRequiredRank;
    protected override (string Type, int Amount, int Tier) Sink =>
        ("boosters", PlayerData.boostersSpent, GetCurrentMilestoneValueAndScore().Milestone);

    // ---- in a level
    /// <summary>
    /// True if this level has ice creams. A level that was won, lost or left before has none when it is played again.
    /// </summary>
    public bool ShouldActivateZodedeDariduriInGame(int levelNumber) => IsRaffle(Game.GetGameMode())
        ? PlayerData.lastDrawPlayed != RaffleNumber : PlayerData.lastLevelPlayed < levelNumber;

    private static bool IsRaffle(GameMode mode) => mode == GameMode.ChampionsLottery;
    private static int RaffleNumber => Player.ChampionsLotteryPlayerData.CurrentDifficultyIndex;

    /// <summary>Returns a picture that explains how many moves an ice cream still lasts.</summary>
    public Node MakeExplanation()
    {
        int moves = EventData!.GetNumberOfMovesPerGame(ZodedeDariduri.UsualGridSize);
        int[] examples = [moves, (moves + 1) / 2, 1];
        var iceCream = new IceCream(170, 0, onStick: true)
        {
            Anchor = Place.Right, Offset = new(66, 10), Rotation = .3f,
        };
        return IceCreamsDemo.InWindow(new WinterLandscape(IceCreamsDemo.CoveredHeight),
            examples.Select(movesLeft => $"<icon=hourglass-not-done> {movesLeft}"), onStick: true,
            new Icon("penguin", 290) { Children = [iceCream] });
    }

    public override bool IsTutorialDue =>
        CanCollectInLevel && CanCollectInLevelNumber(Game.currentLevel + 1) && Game.Mode.PaysCoins;

    public override EventOnBoard? PutOnBoard(TileManager board) =>
        StillCounts(Game.levelStats) && CanCollectInLevelNumber(Game.levelStats.levelNumber)
        && IceCreamsOnBoard.CanAppearInLevel(TutorialType.ZodedeDariduri)
            ? new ZodedeDariduriTileController(board, this) : null;

    private bool CanCollectInLevelNumber(int level) =>
        !PlayerData.justActivated && ShouldActivateZodedeDariduriInGame(level);

    protected override void OnEnabled(Owner subscriptions)
    {
        subscriptions.Listen(GameManager.OnLevelOver, ActivatedAtLevel);
        subscriptions.Listen(GameManager.OnBeforeEndGameFeatures, UpdateScore);
    }

    /// <summary>Notes that the level was played, so that it has no ice creams when it is played again.</summary>
    private void ActivatedAtLevel(LevelStats stats)
    {
        if (!stats.Mode.PaysCoins || !StillCounts(stats)) return;
        if (IsRaffle(stats.gameMode)) PlayerData.lastDrawPlayed = RaffleNumber;
        else PlayerData.lastLevelPlayed = Math.Max(PlayerData.lastLevelPlayed, stats.levelNumber);
        PlayerData.Save();
    }

    /// <summary>Adds the ice creams of a won level to the player's score.</summary>
    private void UpdateScore(LevelStats stats)
    {
        if (!stats.Mode.PaysCoins || !StillCounts(stats)) return;
        var data = PlayerData;
        bool bringsPoints = stats.passed && CountsForRanking(stats);
        int gained = bringsPoints ? stats.iceCreamsCollectedInLevel : 0;
        data.iceCreamsCollected += gained;
        if (Game.tileManager?.EventObjects.Exists(item => item is ZodedeDariduriTileController) == true)
            new ZodedeDariduriLiveOpsAnalytics(data, EventData!, stats, GetCurrentMilestoneValueAndScore()).Send();
        data.tokens_collected_boosters = 0;
        data.tokens_collected_timed_boosters = 0;
        data.tokens_collected_regular_moves = 0;
        data.tokens_collected_total = 0;
        data.Save();
        if (bringsPoints) SyncScoreWithLeaderboard(gained);
    }

    // ---- milestones
    private List<MilestoneReward> Milestones => EventData?.MilestoneRewards ?? [];

    /// <summary>
    /// Returns the next milestone and the progress to it. After the last milestone, that one is returned as complete.
    /// </summary>
    public (int Milestone, int Score) GetCurrentMilestoneValueAndScore()
    {
        if (Milestones.Count == 0) return (0, 0);
        int reached = ReachedMilestones;
        if (reached == Milestones.Count) return (reached - 1, Milestones[^1].Tokens);
        return (reached, Score - Milestones.Take(reached).Sum(milestone => milestone.Tokens));
    }

    /// <summary>The number of milestones that were reached, paid or not.</summary>
    internal int ReachedMilestones => CountReachedMilestones(EventData);

    private int CountReachedMilestones(ZodedeDariduri? config)
    {
        int reached = 0, remaining = Score;
        foreach (var milestone in config?.MilestoneRewards ?? [])
        {
            remaining -= milestone.Tokens;
            if (remaining < 0) break;
            reached++;
        }
        return reached;
    }

    /// <summary>True if a milestone still has to be paid or, after the end, the player's rank.</summary>
    protected override bool CanStillPay(ZodedeDariduri config) =>
        base.CanStillPay(config) || CountReachedMilestones(config) > PlayerData.currentMilestone;

    public bool HasPlayerReachedNextMilestone => ReachedMilestones > PlayerData.currentMilestone;

    private static string MilestoneReason(int milestone) => $"reward_zodede_dariduri_milestone_{milestone}";

    /// <summary>Returns what a milestone gives, together with what a season adds to it.</summary>
    internal List<Reward> GetMilestonePrize(int milestone) =>
        WithExtras(Milestones[milestone].Rewards, MilestoneReason(milestone));

    /// <summary>Pays all milestones that were reached, and returns what they gave so that it can be shown.</summary>
    public List<Reward> ClaimMilestones()
    {
        List<Reward> rewards = [];
        while (HasPlayerReachedNextMilestone)
        {
            int milestone = PlayerData.currentMilestone;
            rewards.AddRange(Pay(Milestones[milestone].Rewards, MilestoneReason(milestone), "zodede_dariduri_popup",
                CountPaidMilestone));
        }
        return rewards;
    }

    private void CountPaidMilestone()
    {
        PlayerData.currentMilestone++;
        PlayerData.Save();
    }

    /// <summary>Pays the milestones that the player hasn't taken yet, and then ends the event.</summary>
    public override void EndEvent()
    {
        if (PlayerData.ended) return;
        if (ClaimMilestones() is { Count: > 0 } rewards)
            PopupManager.Instance.ShowPopupLater(PopupType.Reward, new RewardParam(rewards));
        base.EndEvent();
    }

    /// <summary>Opens the freezer, or queues it if something else waits on the map.</summary>
    internal void OpenOrQueue()
    {
        if (Game.HasMapInteraction()) Show(PopupName);
        else Open();
    }

    protected override void ShowPopups()
    {
        if (IsInProgress && PlayerData.justActivated)
        {
            Log.Info("ZodedeDariduri Start popup");
            infoPopupShowFirstTime = true;
        }
        else if (IsInProgress && HasPlayerReachedNextMilestone)
        {
            Show(PopupName, () => HasPlayerReachedNextMilestone);
            return;
        }
        base.ShowPopups();
    }
}
