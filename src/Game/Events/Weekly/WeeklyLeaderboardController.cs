namespace Zimoweave;

/// <summary>
/// The rules of the weekly leaderboard: from Monday to Monday each won level gives points, and the best players of a
/// board win prizes.
/// </summary>
public sealed class WeeklyLeaderboardController : LiveEvent, IRankedEvent
{
    /// <summary>The priority of the result while the raffle is on: the raffle comes first.</summary>
    private const int PriorityBehindRaffle = 30;
    /// <summary>
    /// The end of the week whose result was already shown since the game was started. The version can't be used for
    /// this, because two weeks may have the same one.
    /// </summary>
    private DateTime shownWeekEnd;
    /// <summary>
    /// True if the prize couldn't be paid yet. The result is then shown again, once there is a network and the payments
    /// on other devices are known.
    /// </summary>
    private bool isPrizePending;

    private static WeeklyLeaderboardManager Week => Player.WeeklyLeaderboard;
    private static LeaderboardPlayerStats Stats => Week.WeeklyPlayerStats;

    public WeeklyLeaderboardController() : base(EventName.WeeklyLeaderboard, "weekly_leaderboard", "trophy") =>
        Stakes.Instance.Add(StakeKind.Leaderboard, () => CountsLevels
            ? Stake.Of(Icon, HotStreakController.Instance.GetPointsBonusIfWon(Game.levelStats)) : null);

    protected override Bucket ServerBucket => Buckets.Stats;
    public static bool IsPlayerInLeaderboard => Week.IsPlayerInLeaderboard;
    public LeaderboardBase Leaderboard => Week;
    public bool CanWin => Stats.Score > 0;
    /// <summary>The end of the current week. Players whose first week hasn't begun yet see next Monday.</summary>
    public override DateTime EndTime => Week.LeaderboardState == LeaderboardState.Inactive
        ? Util.GetUtcDateByDayOfWeek(DayOfWeek.Monday) : Week.ResetDateTime;
    /// <summary>False, because the leaderboard has its button in the bar below the map.</summary>
    public override bool IsOnMap => false;
    /// <summary>True if a level that is won now gives points.</summary>
    public bool CountsLevels =>
        isEventActive && !Week.IsWeekOver && LeaderboardOfflinePolicy.LeaderboardActionsAllowed;
    public override bool ShowsInLevelResult => CountsLevels;
    public override string BadgeText => IsPlayerInLeaderboard ? $"#{Week.GetPlayerRank()}" : "";
    /// <summary>
    /// The popup that the queue shows. Players without points get the one that explains the leaderboard.
    /// </summary>
    protected override QueuedPopup QueueEntry => base.QueueEntry! with
    {
        popup = IsPlayerInLeaderboard ? PopupType.ShowLeaderboards : PopupType.ShowLeaderboardsStart,
    };
    public override void Open() => PopupManager.Instance.ShowPopupLater(MainPopup);

    public int PreviousRank
    {
        get => Stats.PreviousRank;
        set
        {
            if (Stats.PreviousRank == value) return;
            Stats.PreviousRank = value;
            Week.Save();
        }
    }

    public List<Reward>? PrizeAt(int rank) =>
        ConfigVariables.WeeklyLeaderboardRewards.Find(prize => prize.RequiredRank == rank) is { } prize
            ? CurrentPrize.Of($"weekly_{rank}", prize.Rewards) : null;

    public override void UpdateRun()
    {
        if (!GameConstants.IsWeeklyLeaderboardUnlocked) return;
        Player.FunnelsSave.AddMapFunnel(FunnelOnboardingStep.feature_weekly_leaderboard);
        Week.MigrateOldData();
        Week.CorrectWeekEnd();
        if (Week.LeaderboardState == LeaderboardState.Inactive || Week.ShouldStartNewWeek) Week.StartNewWeek();
        State = Week.IsWeekOver ? EventState.Ending : EventState.InProgress;
        EnableEvent();
        if (State == EventState.Ending) ShowResult();
    }

    /// <summary>
    /// True if the map has to show the result of the week: once, and again as soon as a prize that had to wait can be
    /// paid.
    /// </summary>
    private bool IsResultDue => Week.IsWeekOver
        && (shownWeekEnd != Week.ResetDateTime || isPrizePending && Util.IsInternetEnabled && KnowsPaidPrizes);

    /// <summary>
    /// Shows the result of the week if it is due. If the server was silent when the result was shown, asks for the
    /// final order again. After the answer, the next visit of the map shows the result once more.
    /// </summary>
    private void ShowResult()
    {
        if (IsResultDue)
            Queue.Show(PopupName, ConsumeResult,
                ChampionsLotteryController.Instance.isEventActive ? PriorityBehindRaffle : null);
        else if (!isPrizePending) Week.RequestFinalOrder(isFinal => isPrizePending |= isFinal);
    }

    /// <summary>
    /// Called when it is the result's turn. Returns true if the result is still due, and notes it as shown. Before
    /// that, the player may choose something else, which clears the queue.
    /// </summary>
    private bool ConsumeResult()
    {
        if (!IsResultDue) return false;
        shownWeekEnd = Week.ResetDateTime;
        isPrizePending = !Util.IsInternetEnabled;
        return true;
    }

    protected override void OnEnabled(Owner subscriptions) =>
        subscriptions.Listen(GameManager.OnBeforeEndGameCore, UpdateScore);

    private void UpdateScore(LevelStats level)
    {
        if (level.passed) AddPoints(HotStreakController.Instance.GetCurrentPointsBonus());
    }

    /// <summary>
    /// Adds the points for the last level's win streak once more, because the player has watched an ad for it.
    /// </summary>
    public void DoubleStreakPoints() =>
        AddPoints(HotStreakController.Instance.GetCurrentPointsBonusWithoutAdMultiplier());

    private void AddPoints(int points)
    {
        if (!Week.IsLeaderboardActive || !CountsLevels) return;
        Stats.Score += points;
        Week.Save();
        bool isFirst = Stats.LeaderboardId == "";  // the board then reports by itself that the player has joined
        WebServiceController.Instance.Request(Week.UpdateLeaderboard(), () =>
        {
            if (!isFirst) Week.SendReport("score_change", points, "score_change");
        });
    }

    /// <summary>
    /// Pays the prize for the player's rank and begins the new week in one step, as soon as the final ranking and the
    /// payments on other devices are known.
    /// </summary>
    public void Finish(Action<List<Reward>?>? onFinished = null)
    {
        if (!Week.IsWeekOver)
        {
            onFinished?.Invoke([]);
            return;
        }
        shownWeekEnd = Week.ResetDateTime;  // the player may have opened the leaderboard without waiting for the queue
        Week.RequestFinalOrder(isFinal => WhenServerHasAnswered(() =>
        {
            List<Reward>? rewards = null;
            if (!Week.IsWeekOver) rewards = [];
            else if (isFinal && KnowsPaidPrizes) rewards = PayPrize();
            isPrizePending = rewards == null && (isFinal || !Util.IsInternetEnabled);
            onFinished?.Invoke(rewards);
        }));
    }

    private List<Reward> PayPrize()
    {
        int rank = Week.GetPlayerRank();
        var rewards = PrizeAt(rank) ?? [];
        if (rewards.Count > 0)
        {
            new LeaderboardFinishedEvent(Stats.Score, rank, "Weekly").Send();
            Player.AddLeaderboardStats(rank);
        }
        Pay(rewards, "reward_weekly_leaderboard", "leaderboard_popup", Week.StartNewWeek, payer: "", version: 0);
        if (rewards.Count > 0) Game.AnalyticsCloseCurrentGroup();
        UpdateRun();
        return rewards;
    }
}
