namespace Zimoweave;

/// <summary>
/// The rules of the block puzzle event. Won levels bring jello, jello pays for games, and the points of all games lead
/// from prize to prize. The event ends with the last prize or when its time is up. In both cases the remaining jello is
/// lost.
/// </summary>
public sealed partial class ZimodokuEventController : LiveEvent<Zimodoku, ZimodokuEventPlayerData>
{
    /// <summary>True if the player has already been told that there is enough jello for a game.</summary>
    private bool hasInvited;

    /// <summary>Raised with the number of new points.</summary>
    public static Signal<int> OnScoreUpdated => Events<ZimodokuEventController>.Get<Signal<int>>();
    /// <summary>Raised when a game begins.</summary>
    public static Signal OnGamePlayed => Events<ZimodokuEventController>.Get<Signal>();

    public ZimodokuEventController() : base(EventName.Zimodoku, "zimodoku", "hamster")
    {
        LevelBonuses.Instance.Add(BonusFeatures.Jello, () => JelloAdded > 0 ? new(JelloIcon, JelloAdded) : null);
        QuestKinds.Instance.Add(DailyQuestType.ZimodokuScore, quest => quest.Listen(OnScoreUpdated, quest.Count));
        QuestKinds.Instance.Add(DailyQuestType.PlayZimodoku, quest => quest.Listen(OnGamePlayed, () => quest.Count(1)));
    }

    public static string JelloIcon => GameConstants.GetIconFor(Consumable.ZimodokuJello);
    public static int Jello => Player.Currencies.Get(Consumable.ZimodokuJello);

    /// <summary>The colours of the toy box, and the violet of its room behind the popups.</summary>
    public override CardColours CardColours { get; } = CardColours.Bay with { Veil = new(0xFF3A2F78) };
    public override int? BadgeNumber => ReachedPrizes - PlayerData.rewardsCollected;
    public override float? Progress => ReachedPrizes == Prizes.Count ? 1
        : 1 - PointsForNextReward / (float)Prizes[ReachedPrizes].RequiredRank;
    public override bool ShowsInLevelResult => JelloAdded > 0;
    /// <summary>
    /// Always true: before the next run begins, the remaining jello must be removed, which happens in <see
    /// cref="EndEvent"/>.
    /// </summary>
    protected override bool CanStillPay(Zimodoku config) => true;
    protected override (string Type, int Amount, int Tier) Sink => ("jello", 0, PlayerData.rewardsCollected);

    public override IEnumerable<Reminder> Reminders =>
    [
        new(15, AfterNextStart, "title_45", "message_45"), new(16, BeforeEnd(24), "title_47", "message_47"),
        new(17, BeforeEnd(12), "title_48", "message_48"), new(18, BeforeEnd(2), "title_49", "message_49"),
        new(19, BeforeEnd(0), "title_50", "message_50"),
    ];

    protected override void Setup(ZimodokuEventPlayerData data) => data.freeAttempt = EventData!.FreeAttempt;
    protected override void OnEnabled(Owner subscriptions)
    {
        lastShowedProgress = PlayerData.score;
        subscriptions.Listen(GameManager.OnEndGame, LevelCompleted);
    }

    /// <summary>
    /// Opens the popup, also for the first time, without marking the event as introduced: the popup itself explains the
    /// event.
    /// </summary>
    public override void Open() => PopupManager.Instance.ShowPopupNow(MainPopup);
    /// <summary>Opens the event's popup, with the latest result, at the next opportunity on the map.</summary>
    private void ShowOnMap() => Queue.Show(PopupName, () => isEventActive);

    /// <summary>
    /// Opens the popup at the end of the event, or when a reached prize hasn't been taken yet, e.g. because the app was
    /// killed. In the middle of the event, the popup opens when a won level has brought enough jello for a game.
    /// </summary>
    protected override void ShowPopups()
    {
        if (State == EventState.Ending) ShowOnMap();
        else if (BadgeNumber > 0) Queue.Show(PopupName, () => isEventActive && BadgeNumber > 0);
    }

    // ---- jello
    /// <summary>The jello for the level that was just won.</summary>
    public int JelloAdded => CanActivateInLevel && Game.levelStats is { passed: true, Mode.PaysCoins: true }
        ? EventData!.RegularLevelJelloReward : 0;

    /// <summary>Called at the end of every game, won or lost. Only a won level gives jello.</summary>
    private void LevelCompleted(LevelStats level)
    {
        if (level.gameMode == GameMode.Zimodoku) PlayerData.Save();  // sends the points to the server
        if (JelloAdded == 0) return;
        Player.Currencies.Increase(Consumable.ZimodokuJello, JelloAdded, "level_zimodoku", "level_completed",
            eventName: EventId, eventVersion: EventData!.Version);
        if (HasJello && !hasInvited) Queue.Show(PopupName, () => HasJello && isEventActive);
        hasInvited = HasJello;
    }

    /// <summary>Gives the player the jello for a video.</summary>
    public void GrantAdJello() => Player.Currencies.Increase(Consumable.ZimodokuJello, EventData!.AdWatchJelloReward,
        "ad_watch", "zimodoku_event_popup", eventName: EventId, eventVersion: EventData.Version);

    /// <summary>True if the player has too little jello for a game, and a video gives some.</summary>
    public bool ShouldOfferJelloAd => IsInProgress && EventData!.AdWatchJelloReward > 0 && !CanAffordRun;

    // ---- a game
    /// <summary>True if the player still has the free game. It is offered before the next level.</summary>
    internal override bool ShouldOpenBeforeLevel => HaveZimodokuFreeAttempt;
    internal override void OpenBeforeLevel() => PopupManager.Instance.ShowPopupLater(PopupType.ZimodokuLevelPlay);

    public bool HaveZimodokuFreeAttempt => CanActivateInLevel && PlayerData.freeAttempt;
    public bool CanAffordRun => HaveZimodokuFreeAttempt || HasJello;
    private bool HasJello => Jello >= EventData?.JelloCostToPlay;

    /// <summary>Notes that the free game was played or declined.</summary>
    public void FreeAttemptUsed()
    {
        PlayerData.freeAttempt = false;
        PlayerData.Save();
    }

    /// <summary>Pays for a game and begins it.</summary>
    public void StartRun(string place)
    {
        if (!CanActivateInLevel || !CanAffordRun) return;
        int price = HaveZimodokuFreeAttempt ? 0 : EventData!.JelloCostToPlay;
        Start(DelaySavingForGame());
        if (price == 0) FreeAttemptUsed();
        Player.Currencies.Decrease(Consumable.ZimodokuJello, price, "level_zimodoku", place, eventName: EventId,
            eventVersion: EventData!.Version);
        hasInvited = HasJello;
        PopupManager.Instance.CancelAllQueues();
        Game.StartZimodokuLevel(EventData);
    }

    /// <summary>Ends the game and goes back to the map, where the player sees what it has brought.</summary>
    public void EndGame(string reason)
    {
        Game.levelStats.failReason = reason;
        Game.EndGame(false);
        ShowOnMap();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
    }

    /// <summary>
    /// Holds back the saving of the payment until the game is on the screen, for five seconds at most. If the app is
    /// closed before that, the player still has the jello.
    /// </summary>
    private Steps DelaySavingForGame()
    {
        using var savingDelay = SaveSystem.DelaySaving(this, "a game of blocks");
        yield return Wait.Until(IsGameSceneOpen, maxSeconds: 5);

        static bool IsGameSceneOpen() => ZimoSceneManager.Instance is { SceneChangeInProgress: false } scenes
            && scenes.IsActiveScene(Scenes.GameSceneZimodoku);
    }
}
