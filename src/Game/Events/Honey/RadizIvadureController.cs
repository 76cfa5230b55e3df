using TaskType = Zimoweave.RadizIvadureTaskType;

namespace Zimoweave;

/// <summary>
/// The rules of the honey harvest. What a won level has brought is turned into jars, and wins in a row multiply them.
/// </summary>
public sealed class RadizIvadureController
    : LeaderboardEvent<RadizIvadure, RadizIvadurePlayerData, RadizIvadureLeaderboardSave>
{
    /// <summary>Raised when the player has got jars, with their number.</summary>
    public static Signal<int> OnScoreUpdated => Events<RadizIvadureController>.Get<Signal<int>>();

    public RadizIvadureController() : base(EventName.RadizIvadure, "radiz_ivadure", "honey-pot")
    {
        LevelBonuses.Instance.Add(BonusFeatures.HoneyJar,
            () => CountsForRanking(Game.levelStats) && Jars > 0 ? new(Icon, Jars, Multiplier) : null);
        Stakes.Instance.Add(StakeKind.HoneyJars,
            () => CountsForRanking(Game.levelStats) ? Stake.Of(Icon, Jars * MultiplierAfterWin) : null);
        Stakes.Instance.Add(StakeKind.HoneyStreak, () => IsStreakAtStake && PlayerData.multiplierTier > 0
            ? new(Icon, "") { MakeStreak = MakeTiers } : null);
        QuestKinds.Instance.Add(DailyQuestType.CollectHoneyJar, quest => quest.Listen(OnScoreUpdated, quest.Count));
    }

    public override string Icon => HarvestTheme.Current.Jar;
    public override CardColours CardColours => HarvestTheme.Current.Colours;
    public override int Score => PlayerData.score;
    public override int MaxPlayers => EventData?.MaxPlayersInLeaderboard ?? 0;
    protected override int? CategoryFor(Dictionary<int, int> required, int strength) =>
        MatchmakingBuckets.GetBucketForMetric(required, strength);
    protected override List<RankRewards>? Prizes => EventData?.PlayerRewards;
    protected override string RewardId(RankRewards prize) => $"radizivadure_{prize.RequiredRank}";
    protected override string ReasonOf(int rank) => "reward_radiz_ivadure";
    protected override bool QueuesIntro => true;
    protected override (string Type, int Amount, int Tier) Sink =>
        ("boosters", PlayerData.boostersSpent, PlayerData.milestonesReached);

    public override IEnumerable<Reminder> Reminders =>
    [
        new(24, BeforeEnd(12), EventId, "message_79"),
        new(25, BeforeEnd(24), (EventId, "message_77"), (EventId, "message_78")),
        new(26, BeforeEnd(2), EventId, "message_80"), new(27, BeforeEnd(0), EventId, "message_81"),
    ];

    private static int Jars => Game.levelStats.jarsCollectedInLevel;
    private int Multiplier => EventData!.MultiplierAt(PlayerData.multiplierTier);
    /// <summary>The multiplier for the jars of the next level that is won, because that win counts, too.</summary>
    private int MultiplierAfterWin => EventData!.MultiplierAt(PlayerData.multiplierTier + 1);

    /// <summary>Opens the introduction as long as the player has no jar, because it tells how to get one.</summary>
    public override void Open()
    {
        if (Score < 1) PopupManager.Instance.ShowPopupNow(PopupType.RadizIvadureStart);
        else base.Open();
    }

    private string DuePopupName => Score < 1 ? IntroPopupName : PopupName;

    /// <summary>
    /// True if the introduction is still to be shown. The level that is being played may bring the first jar after the
    /// introduction was queued.
    /// </summary>
    private bool IsIntroDue => IsPopupDue && Score < 1;

    protected override void ShowPopups()
    {
        if (State == EventState.Ending && Score < 1) Show(IntroPopupName, () => IsIntroDue);
        else if (IsInProgress && !PlayerData.justActivated && Score < 1)
            Queue.AddToActivePopup(IntroPopupName, () => IsIntroDue);
        else base.ShowPopups();
    }

    internal override void ShowAfterLevel()
    {
        if (isEventActive) Show(DuePopupName);
    }

    /// <summary>Returns the row of multipliers, with the player's present one lit.</summary>
    public MultiplierTiers MakeTiers() => new(EventData!.MultiplierScores, PlayerData.multiplierTier);

    /// <summary>The tasks that fill jars at present.</summary>
    public RadizIvadureTaskMilestone Tasks => EventData?.QuestsPerMilestone is { Count: > 0 } milestones
        ? milestones[Math.Clamp(PlayerData.milestonesReached, 0, milestones.Count - 1)] : new();

    /// <summary>
    /// First records the score of an older harvest that was never finished, because it tells how strong the player is.
    /// </summary>
    protected override void Setup(RadizIvadurePlayerData data)
    {
        SaveSystem.GetData<EventProgressData>().RecordRunScoreOnce(Name, PlayerData, Score);
        base.Setup(data);
    }

    // ---- in a level
    public override bool ShowsInLevelResult => CountsForRanking(Game.levelStats) && Game.Mode.PaysCoins;
    public override bool IsTutorialDue => CanCollectInLevel && Game.Mode.PaysCoins;

    public override EventOnBoard? PutOnBoard(TileManager board)
    {
        if (!StillCounts(Game.levelStats)) return null;
        bool hasHoney = Game.IsTutorial ? Game.currentTutorial == TutorialType.RadizIvadure : Game.Mode.PaysCoins;
        return hasHoney ? new RadizIvadureTileController(board, this) : null;
    }

    protected override void OnEnabled(Owner subscriptions)
    {
        subscriptions.Listen(GameManager.OnLevelOver, stats =>
        {
            // This happens before the level's jars are counted. Without a network nothing counts in the ranking, so the
            // multiplier stays as it is.
            if (stats.Mode.PaysCoins && CountsForRanking(stats)) UpdateMultiplierTier(stats.passed);
        });
        subscriptions.Listen(GameManager.ResetEventData, () =>
        {
            if (IsInProgress) UpdateMultiplierTier(passed: false);
        });
    }

    /// <summary>
    /// True if the player would lose the multiplier by giving up now. Giving up a stored board at the start of the game
    /// loses it even without a network.
    /// </summary>
    private bool IsStreakAtStake
    {
        get
        {
            if (!ZimoSceneManager.Instance.IsActiveScene(Scenes.GameScene)) return IsInProgress;
            return CountsForRanking(Game.levelStats) && Game.Mode.PaysCoins;
        }
    }

    private void UpdateMultiplierTier(bool passed)
    {
        PlayerData.UpdateMultiplierTier(passed, EventData!.MultiplierScores.Count);
        PlayerData.Save();
    }

    /// <summary>Turns the honey and the boosters of a won level into jars.</summary>
    internal void ConvertToJars(LevelStats stats, int honey)
    {
        var data = PlayerData;
        Increase(TaskType.Fill, honey, "fill_quest");
        Increase(TaskType.BoosterShovel, stats.shovelBoostersUsed, "booster_shovel");
        Increase(TaskType.BoosterRockets, stats.rocketBoostersUsed, "booster_rockets");
        Increase(TaskType.BoosterPaint, stats.paintBoosterUsed, "booster_paint");
        UpdateMilestones(data);

        void Increase(TaskType type, int amount, string task)
        {
            data.IncreaseQuestScore(type, amount);
            int score = data.QuestScore(type);
            if (score < 1) return;
            int collected = type == TaskType.Fill ? Tasks.Find(TaskType.Fill)?.JarsFor(score) ?? 0 : score;
            new RadizIvadureEvent(collected, task, Multiplier, data.version, stats).Send();
        }
    }

    /// <summary>Adds the jars of the level to the player's score, and clears the progress of the tasks.</summary>
    private void UpdateMilestones(RadizIvadurePlayerData data)
    {
        int jars = Tasks.quests.Sum(task => task.Quest!.JarsFor(data.QuestScore(task.QuestType)));
        int gained = jars * Multiplier;
        data.score += gained;
        data.ResetScores();
        data.Save();
        OnScoreUpdated.Raise(gained);
        SyncScoreWithLeaderboard(gained);
    }
}
