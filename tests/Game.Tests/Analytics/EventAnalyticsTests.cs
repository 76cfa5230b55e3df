/// <summary>
/// Checks the analytics events of live events and offers. The people who evaluate them rely on these names.
/// </summary>
public sealed class EventAnalyticsTests : EventTestBase
{
    private readonly List<string> reports = [];

    /// <summary>
    /// Adds a line to reports for each event of this name: the values of the parameters in the
    /// given order, with spaces between. An event that lacks one of them makes First throw. A
    /// listener stays in place, so after several calls reports mixes their events in the order in
    /// which they were heard.
    /// </summary>
    private void Listen(string name, params string[] parameters) =>
        Game.Listen(AnalyticsController.Instance.OnSendEvent, (analyticsEvent, _) =>
        {
            if (analyticsEvent.Name != name) return;
            reports.Add(string.Join(' ',
                parameters.Select(one => analyticsEvent.Parameters.First(p => p.Name == one).Value)));
        });

    /// <summary>
    /// step_context must stay last: its value can hold spaces, as in "quit level", while the words
    /// before it are found by their position.
    /// </summary>
    private void ListenToLeaderboards() => Listen(
        "leaderboard_change", "event_name_lo", "event_step", "points", "total_score", "rank", "step_context");

    /// <summary>
    /// Read "RaceEvent finish 0 0 5 ended event" as 0 points, a total score of 0, rank 5 and the
    /// context "ended event".
    /// </summary>
    [Theory]
    [InlineData(EventName.RaceEvent, "RaceEvent start 0 0 0 first enter", "RaceEvent finish 0 0 5 ended event")]
    [InlineData(EventName.Vedarudo, "vedarudo start 0 0 0 first enter", "Vedarudo finish 0 0 5 lap_1")]
    [InlineData(EventName.NonStop, "NonStop start 0 0 1 first enter", "NonStop finish 0 0 19 ended event")]
    public void Leaderboard_events_report_the_first_entry_and_the_final_rank(EventName name, string first, string last)
    {
        ListenToLeaderboards();
        BeginAllEvents();
        var ranked = (IRankedEvent)EventsManager.Instance.Find(name)!;
        SendRequest(ranked.Leaderboard.UpdateLeaderboard());
        Assert.Contains(first, reports);
        AdvanceTime(TimeSpan.FromHours(76));
        // Drops the lines from before the end, so that the index below counts only what Finish
        // leads to.
        reports.Clear();
        Listen("event_ended", "event_name");
        ranked.Finish();
        Host.Run(1);
        // the dice event first reports that it is over
        Assert.Equal(last, reports[name == EventName.Vedarudo ? 1 : 0]);
    }

    [Fact]
    public void The_flower_fest_reports_rank_0_if_the_server_never_answered()
    {
        // Must be set before the events begin, or a first answer could already bring a rank.
        World.Line.FaultFor = _ => Fault.NoConnection;
        ListenToLeaderboards();
        BeginAllEvents();
        AdvanceTime(TimeSpan.FromHours(76));
        Event<RadiviRozoEventController>().Finish();
        Host.Run(1);
        Assert.Contains("flower_fest finish 0 0 0 ended event", reports);
    }

    /// <summary>
    /// A player who leaves a level also loses their row of wins. The race reports that twice: as a level that was left,
    /// and then as a lost one.
    /// </summary>
    [Fact]
    public void The_race_reports_an_abandoned_level_once_as_quit_and_once_as_failed()
    {
        BeginAllEvents();
        Win(3);
        Host.Run(1);
        // Listens only now, so that the score changes of the three wins don't get into reports.
        ListenToLeaderboards();
        Game.levelStats = new() { gameMode = GameMode.Regular };
        Game.LeaveLevel();
        Host.Run(1);
        // The first five words are name, step, points, total score and rank. The rest is the
        // context, joined again because it can have two words.
        Assert.Equal(["quit level", "LevelFailed"], reports.Select(line => string.Join(' ', line.Split(' ')[5..])));
        Assert.All(reports, line => Assert.StartsWith("RaceEvent score_change 0 3 ", line));
    }

    [Fact]
    public void The_end_of_a_weekly_leaderboard_is_reported_only_if_the_player_won_a_prize()
    {
        Listen("leaderboard_finished", "points", "rank", "type");
        Listen("currency_change", "reason", "custom_event_name", "custom_event_version");
        BeginAllEvents();
        var (weekly, week) = (Event<WeeklyLeaderboardController>(), Player.WeeklyLeaderboard);
        foreach (int rival in new[] { 5, 5000 })
        {
            week.WeeklyPlayerStats.Score = 3000;
            // With four rivals at 5 points, the player's 3000 take rank 1 and a prize. With the
            // rivals at 5000, four are ahead and no prize is won.
            for (int i = 0; i < 4; i++)
                week.AddOrUpdateEntry(new() { ID = $"debug_{i}", name = "rival", score = rival });
            SendRequest(week.UpdateLeaderboard());
            reports.Clear();
            AdvanceTime(TimeSpan.FromDays(7));
            weekly.Finish();
            Host.Run(1);
            // In the second round null means that reports is empty, so there isn't even a currency
            // change.
            Assert.Equal(rival < 3000 ? "3000 1 Weekly" : null, reports.FirstOrDefault());
            // The two spaces enclose an empty custom_event_name, and 0 is the version.
            Assert.All(reports.Skip(1), line => Assert.Equal("get_reward_weekly_leaderboard  0", line));
        }
    }

    private sealed class FailingEvent()
        : LiveEvent<FreeGiftEvent, FreeGiftEventPlayerData>(EventName.FreeGift, "freegift", "")
    {
        protected override void Setup(FreeGiftEventPlayerData data) => throw new InvalidOperationException();
        protected override void OnEnabled(Owner subscriptions) { }
    }

    [Fact]
    public void An_error_in_a_live_event_is_reported_with_the_event_and_the_method()
    {
        Listen("error", "error", "origin");
        EventsManager.Instance.Add(new FailingEvent());
        // The exception from Setup doesn't reach the test. It arrives as an error event whose text
        // names the live event, FreeGift, and the failed method, ActivateEvent.
        Announce(EventName.FreeGift, Config(1, 5, new { }));
        Assert.Equal(["FreeGift ActivateEvent error Unknown"], reports);
    }

    /// <summary>Reports of the shop use names and versions of their own for the offers.</summary>
    [Fact]
    public void Shop_reports_name_offers_by_their_product_ids()
    {
        BeginAllEvents();
        int configVersion = Player.EventConfigData.Version = 7;
        MapChecks.CheckForEvents();
        var offers = ShopOffers.Instance.GetLines().ToArray();
        Assert.All(offers.Where(offer => !offer.productId.Contains("dailyoffer")),
            offer => Assert.Equal(offer.productId, offer.nameInShop));
        // The welcome pack has an empty event name and version 0 of its own, while its version for
        // the shop is that of the event config, 7.
        var pack = offers.Single(offer => offer.productId.Contains("welcome"));
        Assert.Equal(("", 0, (int?)configVersion), (pack.eventName, pack.version, pack.versionInShop));
        Assert.Equal("welcome_pack", Event<WelcomePackController>().Sale!.eventName);
    }

    /// <summary>Sales are reported at each start of the game, other offers and events only when they begin.</summary>
    [Fact]
    public void Events_are_reported_once_when_they_begin_and_sales_at_each_game_start()
    {
        // Must stay in alphabetical order, because the last check compares it with the sorted
        // reports.
        string[] onEachStart = ["bogof", "coupon_mania", "holiday_offer", "legacy_shop", "supersale"];
        Listen("event_started", "event_name");
        BeginAllEvents();
        MapChecks.CheckForEvents();
        Assert.Equal(reports.Distinct(), reports);
        Assert.Empty(onEachStart.Concat(["holidayoffer", "chain_offer", "florrin", "race_event"]).Except(reports));
        Assert.DoesNotContain("freegift", reports);
        QuitAndRestart();
        World = LocalServer.Open();
        reports.Clear();
        // The listener from before the restart no longer adds lines; otherwise each name would
        // come twice and the last check would fail.
        Listen("event_started", "event_name");
        Player.EventConfigData.Init();
        MapChecks.CheckForEvents();
        Assert.Equal(onEachStart, reports.Order());
    }
}
