namespace Zimoweave;

/// <summary>
/// The rules of the event on the endless board: players are ranked by their best run. A new version of the event waits
/// until the prize of the old one is taken.
/// </summary>
public sealed partial class EndlessEventController()
    : LeaderboardEvent<NonStop, EndlessEventPlayerData, EndlessLeaderboardSave>(
        EventName.NonStop, "nonstop_zimo", "ring-buoy")
{
    public override CardColours CardColours => CardColours.Sea;
    public override int Score => PlayerData.score;
    public override int MaxPlayers => EventData?.MaxPlayers ?? 0;
    protected override List<RankRewards>? Prizes => EventData?.Prizes;
    protected override RankRewards? PrizeOf(int rank) => PrizeUpTo(rank);
    protected override bool NeedsPoints => false;
    /// <summary>True even without points, because the ranking has prizes for players without a run, too.</summary>
    protected override bool CanStillPay(NonStop config) => true;
    protected override bool QueuesIntro => true;

    public override IEnumerable<Reminder> Reminders =>
    [
        new(13, BeforeEnd(24), firstText: 22, lastText: 23), new(14, BeforeEnd(2), firstText: 24, lastText: 25),
    ];

    // ---- names in analytics and error reports
    protected override string AnalyticsName => "non_stop";
    protected override string NameInErrors => "Endless";
    protected override string ReasonOf(int rank) => "reward_nonstop_leaderboard";
    protected override string PrizePlace => "zimostop_event_rewards_popup";
    protected override (string Type, int Amount, int Tier) Sink => ("tickets", 0, Leaderboard.GetPlayerRank() - 1);

    // ---- the event
    protected override void Setup(EndlessEventPlayerData data)
    {
        base.Setup(data);
        data.fakeName = GameConstants.GetRandomBotName();
        data.startingTickets = EventData!.StartingNumberOfTickets;
        data.lastClaimedTicket = Util.DateNow;
    }

    protected override void OnEnabled(Owner subscriptions)
    {
        subscriptions.Listen(NonstopLevelSceneHandler.OnScored, KeepBestScore);
        subscriptions.Listen(GameManager.OnBeforeEndGameFeatures, ReportRecord);
        // A player without a ranking joins one.
        if (PlayerData.leaderboardId == "") WebServiceController.Instance.Request(Leaderboard.UpdateLeaderboard());
    }

    private void KeepBestScore(int score)
    {
        if (CountsForRanking(Game.levelStats)) PlayerData.CheckUpdateScore(score);
    }

    private void ReportRecord(LevelStats level)
    {
        if (level.gameMode == GameMode.NonStopZimo && CountsForRanking(level) && Score > Game.previousEndlessHighscore)
            SyncScoreWithLeaderboard(Score, "highscore");
    }

    /// <summary>Removes the tickets that are left, because they are worth nothing after the event.</summary>
    public override void EndEvent()
    {
        if (PlayerData.ended) return;
        using var savingDelay = SaveSystem.DelaySaving(this, "the tickets go");
        PlayerData.ticketsAtEnd = Tickets;
        Player.Currencies.Reset(Consumable.Ticket, "nonstop_reset");
        base.EndEvent();
    }

    // ---- a run
    /// <summary>
    /// True if a run counts now: the event goes on, the server answers, and the player has a place in a ranking.
    /// </summary>
    public bool CanPlay => CanActivateInLevel && IsOnline && PlayerData.leaderboardId != "";
    /// <summary>True if there is a network and the server answers.</summary>
    public static bool IsOnline => Util.IsInternetEnabled && !WebServiceController.Instance.lockWebRequest;

    /// <summary>Takes the tickets for a run and begins it.</summary>
    public void StartRun()
    {
        Player.Currencies.Decrease(Consumable.Ticket, EventData!.TicketToPlayLevel, "level_nonstop_try",
            AnalyticsPlace, eventName: EventId, eventVersion: EventData.Version);
        Game.StartEndlessLevel(EventData);
    }

    /// <summary>Opens the ranking when the player is back on the map, to show what the run has changed there.</summary>
    public void ShowOnMap() => Show(PopupName);
}
