namespace Zimoweave;

/// <summary>
/// The rules of the treasure chests: one for each day, filled by the wins of the player or of a whole team.
/// </summary>
public sealed class TreasureChestController() : LiveEvent<TreasureChest, TreasureChestPlayerData>(
    EventName.TreasureChest, "treasure_chest", "treasure-chest")
{
    /// <summary>The version of the run whose popup the player has left after the end, but before all was shown.</summary>
    private int pendingVersion = int.MinValue;

    public override CardColours CardColours => CardColours.Bay;
    public override DateTime EndTime => PlayerData.startTime.Later(EventData?.Duration ?? 0);
    public override int? BadgeNumber => PlayerData.optionPicked ? ChestsToOpen : null;
    public override float? Progress
    {
        get
        {
            if (EventData == null) return null;
            if (!PlayerData.optionPicked) return 0;
            return (float)GetCurrentChestScore / GetCurrentChestParams.RequiredRank;
        }
    }
    public override bool ShowsInLevelResult =>
        isEventActive && PlayerData is { optionPicked: true, hasUnshownProgress: true };
    /// <summary>
    /// When the event ends for everybody. <see cref="EndTime"/> is when the player's own chests are over.
    /// </summary>
    internal DateTime ClosingTime => base.EndTime;
    /// <summary>
    /// Always true, because each player gets the full time for the chests, even if the next run could begin meanwhile.
    /// </summary>
    protected override bool CanStillPay(TreasureChest config) => true;
    protected override string NameInErrors => "Treasure Chest";
    protected override (string Type, int Amount, int Tier) Sink => ("energy", 0, 0);

    public TreasureChestTeamSave Team => SaveSystem.GetData<TreasureChestTeamSave>();
    public List<RankRewards> Chests => EventData?.GetChests(PlayerData.isSoloPlayer) ?? [];
    private int ChestCount => Math.Min(Chests.Count, PlayerData.chestsClaimed.Count);
    /// <summary>The index of today's chest.</summary>
    public int Day => Math.Clamp(PlayerData.currentChestDay, 0, Math.Max(0, ChestCount - 1));
    /// <summary>When the next chest's day begins.</summary>
    public DateTime NextDay => PlayerData.startTime.AddDays(Day + 1);
    /// <summary>True if the next chest has to wake up.</summary>
    public bool IsNextDay => Day < ChestCount - 1 && Now >= NextDay;

    private int ChestsToOpen => Enumerable.Range(0, ChestCount)
        .Count(day => !PlayerData.chestsClaimed[day].IsClaimed && GetChestScore(day) >= Chests[day].RequiredRank);

    protected override void Setup(TreasureChestPlayerData data)
    {
        data.startTime = Util.DateUtcNow;
        data.onboarding = EventData!.OnboardingEvent;
        data.hasUnshownProgress = true;
        data.SetChestsValues(EventData.teamChests.Count);
        var team = new TreasureChestTeamSave();
        team.SavePlayerColors();
        team.Save();
    }

    /// <summary>
    /// After a day the reminder depends on how the player has begun. The later ones tell how much time is left.
    /// </summary>
    public override IEnumerable<Reminder> Reminders
    {
        get
        {
            bool hasPlayed = PlayerData.chestScores.Any(score => score > 0), isSolo = PlayerData.isSoloPlayer;
            return
            [
                AfterOneDay(33, !PlayerData.optionPicked, 66), AfterOneDay(34, PlayerData.optionPicked && !isSolo, 68),
                AfterOneDay(35, hasPlayed && !isSolo, 70), AfterOneDay(36, hasPlayed && isSolo, 72),
                new(37, BeforeRoundEnd(12), EventId, "message_74"), new(38, BeforeRoundEnd(6), EventId, "message_75"),
            ];

            Reminder AfterOneDay(int id, bool isDue, int text) => new(id,
                isDue && isEventActive ? PlayerData.startTime.AddDays(1) : null,
                (EventId, $"message_{text}"), (EventId, $"message_{text + 1}"));
        }
    }

    protected override void OnEnabled(Owner subscriptions) =>
        subscriptions.Listen(GameManager.OnBeforeEndGameFeatures, OnBeforeEndGame);

    // ---- on the map
    public override void Open()
    {
        MarkIntroSeen();
        PopupManager.Instance.ShowPopupNow(
            PlayerData.optionPicked ? PopupType.TreasureChest : PopupType.TreasureChestStart, popupInfo: OpenReason);
    }

    internal override PopupInfo OpenReason
    {
        get
        {
            if (!PlayerData.optionPicked) return new("treasure_chest_start");
            if (PlayerData.isSoloPlayer) return new("solo_treasure_chest");
            return new(PlayerData.qualifyingPassed ? "team_treasure_chest" : "qualifying_treasure_chest");
        }
    }

    protected override QueuedPopup QueueEntry => base.QueueEntry! with
    {
        reason = "_event_update_treasure_chest_" + (PlayerData.isSoloPlayer ? "solo" : "team"),
    };

    protected override void ShowPopups()
    {
        HandleAdvanceDay();
        if (State == EventState.Ending && !PlayerData.optionPicked) EndEvent();
        else if (PlayerData.justActivated) base.ShowPopups();
        else if (!PlayerData.optionPicked)
            Queue.AddToActivePopup(IntroPopupName, () => isEventActive && !PlayerData.optionPicked);
        else if (State == EventState.Ending || ChestsToOpen > 0) Show(PopupName);
        else if (PlayerData.hasUnshownProgress) Show(PopupName, () => isEventActive && PlayerData.hasUnshownProgress);
    }

    /// <summary>Notes whether the player fills the chests alone or in a team. This holds for the whole run.</summary>
    public void ChooseMode(bool isSolo)
    {
        PlayerData.isSoloPlayer = isSolo;
        PlayerData.optionPicked = true;
        PlayerData.SetChestsValues(Chests.Count);
        PlayerData.Save();
    }

    // ---- the days
    /// <summary>Goes on to today's chest, if a new day has begun.</summary>
    public void HandleAdvanceDay() => HandleAdvanceDay(Now);

    private void HandleAdvanceDay(DateTime time)
    {
        int days = (int)(time - PlayerData.startTime).TotalDays - PlayerData.currentChestDay;
        if (days <= 0 || PlayerData.currentChestDay >= ChestCount - 1) return;
        Lapsed.KeepCopy(PlayerData);  // in case the clock is ahead
        AdvanceTime(days);
    }

    /// <summary>Goes on by some days, but not beyond the last chest.</summary>
    public void AdvanceTime(int days)
    {
        PlayerData.currentChestDay = Math.Min(PlayerData.currentChestDay + days, ChestCount - 1);
        PlayerData.hasUnshownProgress = true;
        PlayerData.Save();
        Team.previousScoresState = [];
        Team.Save();
    }

    /// <summary>The wins in the chest of a day: those of the player alone, or of the whole team.</summary>
    public int GetChestScore(int day) => PlayerData.isSoloPlayer
        ? PlayerData.chestScores.ElementAtOrDefault(day) : Team.Entries().Sum(member => member.GetChestScore(day));

    /// <summary>
    /// Today's wins as the player sees them. Those of the team count only after the player's first win has opened the
    /// way to it.
    /// </summary>
    public int GetCurrentChestScore =>
        PlayerData.qualifyingPassed ? GetChestScore(Day) : PlayerData.chestScores.ElementAtOrDefault(Day);
    /// <summary>Today's chest: its rewards, and the number of wins that fills it.</summary>
    public RankRewards GetCurrentChestParams => Chests[Day];
    public bool IsCurrentChestFull => GetChestScore(Day) >= GetCurrentChestParams.RequiredRank;

    private void OnBeforeEndGame(LevelStats stats)
    {
        if (!stats.passed || !PlayerData.optionPicked || !StillCounts(stats)) return;
        if (!PlayerData.isSoloPlayer && !Util.IsInternetEnabled) return;  // the team wouldn't hear of the win
        // A win belongs to the day on which its level was begun, unless the clock was wrong then.
        HandleAdvanceDay(stats.StartTime < Now ? stats.StartTime : Now);
        // If the chest of that day is already full, the win goes into today's chest.
        if (IsCurrentChestFull) HandleAdvanceDay();
        if (!IsCurrentChestFull) IncreaseScore(stats.levelNumber);
    }

    private void IncreaseScore(int level)
    {
        PlayerData.chestScores[Day]++;
        PlayerData.hasUnshownProgress = true;
        PlayerData.Save();
        if (PlayerData.isSoloPlayer) SendReport();
        else WebServiceController.Instance.Request(Team.UpdateLeaderboard(), SendReport);

        void SendReport() => new TreasureChestEvent(PlayerData, level).Send();
    }

    // ---- the chests
    /// <summary>Pays the rewards of all full chests. The chests open on the screen afterwards, one by one.</summary>
    public void HandleRewards()
    {
        using var savingDelay = SaveSystem.DelaySaving(this, "chests");
        for (int day = 0; day < ChestCount; day++)
        {
            var claim = PlayerData.chestsClaimed[day];
            var chest = Chests[day];
            if (claim.Rewards.Count > 0 || GetChestScore(day) < chest.RequiredRank) continue;
            bool isLast = day == ChestCount - 1;
            string reason = $"reward_chest_eventday{Day}1";  // analytics knows the reason with this 1 after the day
            var paidRewards = Pay(chest.Rewards, reason, "treasure_chest_popup", () => CountChest(isLast));
            // An empty list would mean "not paid yet".
            claim.Rewards = paidRewards.Count > 0 ? paidRewards : [.. chest.Rewards];
            PlayerData.Save();
        }
    }

    /// <summary>Counts a full chest for the achievements.</summary>
    private void CountChest(bool isLast)
    {
        if (!PlayerData.isSoloPlayer) Player.Achievements.AddStat(CustomStat.TeamChestCollected, 1);
        if (isLast) Player.Achievements.AddStat(CustomStat.AnyChestCompleted, 1);
    }

    /// <summary>The next chest that is paid, but that the player hasn't seen open yet.</summary>
    public ChestClaim? NextFullChest => PlayerData.chestsClaimed.Find(claim => claim.WaitsToOpen);

    /// <summary>Notes that the player has seen the next full chest open. The last chest ends the event.</summary>
    public ChestClaim? OpenNext()
    {
        if (NextFullChest is not { } claim) return null;
        claim.IsClaimed = true;
        PlayerData.Save();
        if (HasClaimedLastRewards) EndEvent();
        return claim;
    }

    // ---- the end
    /// <summary>
    /// True unless the event is over and the server hasn't told the team's last wins yet. They may have filled a chest.
    /// </summary>
    public bool KnowsLastWins =>
        PlayerData.isSoloPlayer || !PlayerData.qualifyingPassed || PlayerData.leaderboardId == "" || Now < EndTime
        || Team.loadedVersion == PlayerData.version && Team.loadedAt > EndTime;

    /// <summary>
    /// True while the end can't be shown, because the server doesn't answer, and the player has been told so.
    /// </summary>
    private bool IsEndPending => State == EventState.Ending && pendingVersion == PlayerData.version
        && !(Util.IsInternetEnabled && KnowsLastWins);
    protected override bool IsPopupDue => base.IsPopupDue && !IsEndPending;

    public override void UpdateRun()
    {
        base.UpdateRun();
        if (IsEndPending && !KnowsLastWins) WebServiceController.Instance.Request(Team.UpdateLeaderboard());
    }

    /// <summary>
    /// Called when the player leaves the popup after the end. Ends the event if nothing is left to show. Otherwise the
    /// popup comes again, but not before the server has told the team's last wins.
    /// </summary>
    /// <param name="isEndShown">True if the popup has shown the end, and not only that there is no network.</param>
    public void LeaveEnd(bool isEndShown)
    {
        bool isChestLeft = ChestsToOpen > 0 || NextFullChest != null;
        if (isEndShown && !isChestLeft && KnowsLastWins) EndEvent();
        else pendingVersion = PlayerData.version;
    }

    public bool HasClaimedLastRewards => PlayerData.chestsClaimed is [.., { IsClaimed: true }];
}

public sealed class TreasureChestEvent(TreasureChestPlayerData run, int level) : BaseAnalitycsEvent("treasure_chest",
    "1-0-0", 0,
    ("team_id", run.isSoloPlayer ? "Solo" : run.leaderboardId), ("points", 1), ("level", level),
    ("stage", run.currentChestDay + 1), ("lo_event_version", run.version))
{
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}
