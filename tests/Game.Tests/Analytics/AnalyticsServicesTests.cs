/*
 * Plays the game against a recorder in place of the outside analytics services and checks which
 * events each one receives, from when on and until when. A test first connects the recorder,
 * either with StartAnalytics, which also accepts the terms, or by setting
 * ExternalServices.Instance.Analytics before it starts the game. It then acts on the game and
 * reads the result with ReceivedBy. Events arrive on other threads, so looking into the recorder
 * without the wait in ReceivedBy could miss some.
 */
using static Zimoweave.AnalyticsService;

public sealed class AnalyticsServicesTests : AnalyticsTestBase
{
    private static readonly AnalyticsService[] allServices = Enum.GetValues<AnalyticsService>();

    /// <summary>Follows a player from the first start to a won level.</summary>
    [Fact]
    public void Each_analytics_service_gets_its_own_events_and_never_the_players_identity()
    {
        ExternalServices.Instance.Analytics = Recorder;
        StartOnMap(level: 10);
        WinLevel();
        Assert.Equal(["registration", "login", "user_state"], ReceivedBy(collector).Select(Name).Take(3));
        string[] start = ["set_vantero_id", "af_started", "splash_load"];
        // Intersect keeps the order of its first sequence and drops repeats. So other events may
        // lie between these three, but all three must occur in this order.
        Assert.Equal(start, ReceivedBy(tracker).Select(Name).Intersect(start));
        Assert.Equal(["passed_level_10"], ReceivedBy(audience).Select(Name));
        Assert.Equal(["level_start", "level_complete"], ReceivedBy(mediation).Select(Name));
        Assert.Equal(["start", "level_10"], ReceivedBy(attribution).Select(Name));
        var played = ReceivedBy(collector, "level_played").Single();
        Assert.Equal("iglu:com.zimoweave.zimoweave/level_played/jsonschema/1-0-22", (string?)played["schema"]);
        Assert.Equal((10, true), ((int)played["data"]!["level"]!, (bool)played["data"]!["passed"]!));
        Assert.Equal("True", (string?)ReceivedBy(backend, "level_played").Single()["parameters"]!["passed"]);

        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        // The message holds both the player's ID and the path of the home folder. In the dump they
        // must have become the anonymous ID and "~".
        AnalyticsController.ReportError("test", new InvalidOperationException($"{Player.UniqueID} in {home}/x"),
            "Unknown");
        string dump = (string)ReceivedBy(tracker, "error").Single()["parameters"]!["stack_dump"]!;
        Assert.Contains(Player.AnonymousID + " in ~/x", dump);
        // Reading from each service also waits for it, so the search through RecentEvents below
        // covers all that was sent.
        foreach (var service in allServices)
            Assert.All(ReceivedBy(service), line => Assert.Equal(Player.AnonymousID, (string?)line["user"]));
        Assert.DoesNotContain(Player.UniqueID!, Recorder.RecentEvents);
    }

    [Fact]
    public void A_slow_or_failing_analytics_service_delays_neither_the_game_nor_the_others()
    {
        using var wakes = new ManualResetEventSlim();
        // The recorder calls this before it stores the event and outside its lock. So the blocked
        // backend holds up no other service, and an event that attribution fails on isn't stored.
        Recorder.OnEvent = service =>
        {
            if (service == backend) wakes.Wait();
            if (service == attribution) throw new InvalidOperationException();
        };
        StartAnalytics();
        for (int i = 0; i < 700; i++)
        {
            new ABTestGroupEvent($"{i}", "test").Send();
            // Waiting after each hundred events keeps the tracker's backlog far below 500, the
            // number that a blocked service keeps.
            if (i % 100 == 0) Assert.Equal(i + 1, ReceivedBy(tracker, "ab_test_group").Length);
        }
        Assert.Equal(700, ReceivedBy(tracker, "ab_test_group").Length);
        Assert.Equal(700, ReceivedBy(collector, "ab_test_group").Length);
        // Must come before the backend is read, because ReceivedBy would wait five minutes for the
        // blocked service and then fail.
        wakes.Set();
        var late = ReceivedBy(backend, "ab_test_group");
        Assert.Equal("699", (string?)late[^1]["parameters"]!["group_name"]);
        Assert.InRange(late.Length, 500, 501);  // the latest 500, and perhaps the one that was being sent
    }

    /// <summary>Once the player has agreed, events from before that moment are sent as well.</summary>
    [Fact]
    public void No_analytics_events_are_sent_before_the_terms_are_accepted()
    {
        ExternalServices.Instance.Analytics = Recorder;
        ZimoweaveGame.Start(App);
        AttributionManager.Instance.OpenLink("zimoweave://open?path=spring&Coin=100");
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.AcceptTC)));
        Host.Run(3);
        Assert.Empty(allServices.SelectMany(service => ReceivedBy(service)));
        string[] traces = ["vanTero_deepLinkTrace", "SplashLoadInProgress", "installationId", "sessionId"];
        // Not only sending waits for consent: no trace of the link and no ID may be in the
        // preferences yet either.
        Assert.DoesNotContain(traces, Preferences.Current.Has);
        Host.Tap(App.Root.Find<AcceptTCPopup>()!.Find<BigButton>()!);
        Assert.True(Host.RunUntil(() => Game.IsTutorial && ReceivedBy(tracker, "accept_tc").Length == 1));
        Assert.Empty(ReceivedBy(collector, "accept_tc"));
        Assert.Equal(["terms_accepted"], ReceivedBy(audience).Select(Name));
        Assert.Equal(100, Coins);
    }

    [Fact]
    public void A_data_deletion_request_clears_all_analytics_and_stops_further_events()
    {
        StartAnalytics();
        AttributionManager.Instance.OpenLink("zimoweave://open?path=spring");
        string installation = ClientTracker.InstallationId;
        SendRequest(Web.RequestDataDeletion(1));
        new ABTestGroupEvent("1", "test").Send();
        foreach (var service in allServices)
            Assert.All(ReceivedBy(service), line => Assert.Equal("data_deletion_request", Name(line)));
        // Assert.All also passes on an empty list, so this makes sure that the request itself was
        // reported.
        Assert.Single(ReceivedBy(collector));
        Assert.Equal(allServices, Recorder.DeletedFrom.Order());
        Assert.DoesNotContain("spring", AttributionManager.DeepLinkTrace);
        Assert.NotEqual(installation, ClientTracker.InstallationId);
    }

    /// <summary>
    /// All events of one action share a group number. The collector and the tracker have numbers of their own.
    /// </summary>
    [Fact]
    public void Analytics_events_of_the_same_action_share_a_group_id()
    {
        StartAnalytics();
        // One call with two currencies gives two events, which must share a group. The call of
        // Decrease is an action of its own and gives the third.
        Wallet.Increase([new(Consumable.Coin, 9), new(Consumable.Energy, 1)], "gift", "test");
        Wallet.Decrease(Consumable.Coin, 5, "toll", "test");
        string?[] Groups(AnalyticsService service, string at) =>
            [.. ReceivedBy(service, "currency_change").Select(line => (string?)line[at]!["group_id"])];
        var (ours, theirs) = (Groups(collector, "data"), Groups(tracker, "parameters"));
        Assert.Equal(theirs[0], theirs[1]);
        Assert.NotEqual(theirs[1], theirs[2]);
        Assert.Empty(ours.Intersect(theirs));
    }

    /// <summary>
    /// The first case stays one second under the limit and keeps its one login. The second is
    /// really away for MaxAwaySeconds + 60, since only the first has the extra minute taken off.
    /// </summary>
    [Theory, InlineData(SessionManager.MaxAwaySeconds - 1, 1), InlineData(SessionManager.MaxAwaySeconds, 2)]
    public void A_session_ends_when_the_player_was_away_for_long(double away, int sittings)
    {
        StartAnalytics();
        string first = SessionManager.Instance.GetSessionID;
        App.SetFocus(false);
        App.DeviceSleepTime += away + 60;  // the session ended a minute before the player came back
        if (sittings == 1) App.DeviceSleepTime -= 60;
        App.SetFocus(true);
        var logins = ReceivedBy(collector, "login");
        Assert.Equal(sittings, logins.Length);
        if (sittings == 1) return;
        Assert.Equal(first, (string?)logins[1]["data"]!["previous_session_id"]);
        var logout = ReceivedBy(collector, "logout").Single();
        var context = logout["contexts"]![0]!["data"]!;
        Assert.Equal((true, first), ((bool)logout["data"]!["timeout"]!, (string?)context["session_id"]));
        // The session counts as ended when the limit was reached, so the additional minute isn't
        // part of its time.
        Assert.Equal(SessionManager.MaxAwaySeconds, (double)context["session_time"]!, .5);
    }
}
