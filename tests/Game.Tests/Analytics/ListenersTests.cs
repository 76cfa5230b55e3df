/*
 * Follows what each analytics service is told while the game runs: who gets which events, what
 * happens before consent and after a request for deletion, and how events are grouped into actions
 * and sessions. A test starts analytics, with StartAnalytics or with a whole game start, lets the
 * game act and then compares the events from Heard by service and name. Several checks compare
 * whole lists, so an additional event fails them just as a missing one does.
 */
using static Zimoweave.AnalyticsService;

public sealed class ListenersTests : AnalyticsTest
{
    private static readonly AnalyticsService[] everybody = Enum.GetValues<AnalyticsService>();

    /// <summary>Follows a player from the first start to a won level.</summary>
    [Fact]
    public void Each_hears_what_it_wants_to_know_and_none_who_the_player_is()
    {
        // Set before StartOnMap, because the first events expected below, such as registration,
        // come from the start.
        Outside.Instance.Analytics = Ears;
        StartOnMap(level: 10);
        WinLevel();
        Assert.Equal(["registration", "login", "user_state"], Heard(collector).Select(Name).Take(3));
        string[] start = ["set_vantero_id", "af_started", "splash_load"];
        Assert.Equal(start, Heard(tracker).Select(Name).Intersect(start));
        // For audience, mediation and attribution the full lists are compared, so one event more
        // would fail here.
        Assert.Equal(["passed_level_10"], Heard(audience).Select(Name));
        Assert.Equal(["level_start", "level_complete"], Heard(mediation).Select(Name));
        Assert.Equal(["start", "level_10"], Heard(attribution).Select(Name));
        var played = Heard(collector, "level_played").Single();
        Assert.Equal("iglu:com.zimoweave.zimoweave/level_played/jsonschema/1-0-22", (string?)played["schema"]);
        Assert.Equal((10, true), ((int)played["data"]!["level"]!, (bool)played["data"]!["passed"]!));
        Assert.Equal("True", (string?)Heard(backend, "level_played").Single()["parameters"]!["passed"]);

        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        AnalyticsController.ReportError("test", new InvalidOperationException($"{Player.UniqueID} in {home}/x"), "Unknown");
        string dump = (string)Heard(tracker, "error").Single()["parameters"]!["stack_dump"]!;
        Assert.Contains(Player.AnonymousID + " in ~/x", dump);
        foreach (var service in everybody)
            Assert.All(Heard(service), line => Assert.Equal(Player.AnonymousID, (string?)line["user"]));
        Assert.DoesNotContain(Player.UniqueID!, Ears.Told);
    }

    [Fact]
    public void Who_is_slow_or_fails_disturbs_neither_the_game_nor_the_others()
    {
        // Once set it stays open, so the backend then works through its whole backlog without
        // stopping again.
        using var wakes = new ManualResetEventSlim();
        Ears.Does = service =>
        {
            if (service == backend) wakes.Wait();
            if (service == attribution) throw new InvalidOperationException();
        };
        StartAnalytics();
        for (int i = 0; i < 700; i++)
        {
            new ABTestGroupEvent($"{i}", "test").Send();
            // At i = 100, for example, the tracker must already have 101 events although the
            // backend is still blocked on an early one.
            if (i % 100 == 0) Assert.Equal(i + 1, Heard(tracker, "ab_test_group").Length);
        }
        Assert.Equal(700, Heard(tracker, "ab_test_group").Length);
        Assert.Equal(700, Heard(collector, "ab_test_group").Length);
        wakes.Set();
        var late = Heard(backend, "ab_test_group");
        // The last event sent, number 699, must be there: a full backlog loses its oldest events
        // and not the newest.
        Assert.Equal("699", (string?)late[^1]["parameters"]!["group_name"]);
        Assert.InRange(late.Length, 500, 501);  // the latest 500, and perhaps the one that was being sent
    }

    /// <summary>Once the player has agreed, events from before that moment are sent as well.</summary>
    [Fact]
    public void Nothing_is_told_before_the_terms_are_accepted()
    {
        // The recipient is connected although the terms aren't accepted yet, so an empty result
        // shows that the game itself holds the events back.
        Outside.Instance.Analytics = Ears;
        ZimoweaveGame.Start(App);
        AttributionManager.Instance.OpenLink("zimoweave://open?path=spring&Coin=100");
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.AcceptTC)));
        Host.Run(3);
        Assert.Empty(everybody.SelectMany(service => Heard(service)));
        string[] traces = ["vanTero_deepLinkTrace", "SplashLoadInProgress", "installationId", "sessionId"];
        Assert.DoesNotContain(traces, Preferences.Current.Has);
        Host.Tap(App.Root.Find<AcceptTCPopup>()!.Find<BigButton>()!);
        Assert.True(Host.RunUntil(() => Game.IsTutorial && Heard(tracker, "accept_tc").Length == 1));
        Assert.Empty(Heard(collector, "accept_tc"));
        Assert.Equal(["terms_accepted"], Heard(audience).Select(Name));
        // The link was opened before consent, but its gift of 100 coins is still paid.
        Assert.Equal(100, Coins);
    }

    [Fact]
    public void Who_has_their_data_deleted_is_forgotten_and_only_that_is_still_told()
    {
        StartAnalytics();
        AttributionManager.Instance.OpenLink("zimoweave://open?path=spring");
        string installation = ClientTracker.InstallationId;
        Ask(Web.RequestDataDeletion(1));
        // Comes after the deletion request, so no service may receive it; the loop below would
        // find its name.
        new ABTestGroupEvent("1", "test").Send();
        foreach (var service in everybody)
            Assert.All(Heard(service), line => Assert.Equal("data_deletion_request", Name(line)));
        Assert.Single(Heard(collector));
        // The deletions may come in any order, so they are sorted like the enum's values. A
        // service that is forgotten twice or not at all fails here.
        Assert.Equal(everybody, Ears.Forgot.Order());
        Assert.DoesNotContain("spring", AttributionManager.DeepLinkTrace);
        Assert.NotEqual(installation, ClientTracker.InstallationId);
    }

    /// <summary>
    /// All events of one action share a group number. The collector and the tracker have numbers of their own.
    /// </summary>
    [Fact]
    public void What_belongs_to_one_action_has_one_group()
    {
        StartAnalytics();
        Wallet.Increase([new(Consumable.Coin, 9), new(Consumable.Energy, 1)], "gift", "test");
        Wallet.Decrease(Consumable.Coin, 5, "toll", "test");
        // The parameter at names the object that holds the group number: "data" for the collector,
        // "parameters" for the tracker.
        string?[] Groups(AnalyticsService service, string at) =>
            [.. Heard(service, "currency_change").Select(line => (string?)line[at]!["group_id"])];
        var (ours, theirs) = (Groups(collector, "data"), Groups(tracker, "parameters"));
        // Entries 0 and 1 are the two currencies of Increase, and entry 2 is Decrease.
        Assert.Equal(theirs[0], theirs[1]);
        Assert.NotEqual(theirs[1], theirs[2]);
        Assert.Empty(ours.Intersect(theirs));
    }

    [Theory, InlineData(SessionManager.Away - 1, 1), InlineData(SessionManager.Away, 2)]
    public void A_sitting_ends_when_the_player_was_away_for_long(double away, int sittings)
    {
        StartAnalytics();
        string first = SessionManager.Instance.GetSessionID;
        App.SetFocus(false);
        App.Slept += away + 60;  // the session ended a minute before the player came back
        // Leaves away alone, one second below the limit, for the case with one login. The other
        // case stays a minute above the limit.
        if (sittings == 1) App.Slept -= 60;
        App.SetFocus(true);
        var logins = Heard(collector, "login");
        Assert.Equal(sittings, logins.Length);
        if (sittings == 1) return;
        Assert.Equal(first, (string?)logins[1]["data"]!["previous_session_id"]);
        var logout = Heard(collector, "logout").Single();
        var context = logout["contexts"]![0]!["data"]!;
        Assert.Equal((true, first), ((bool)logout["data"]!["timeout"]!, (string?)context["session_id"]));
        // Expects Away and not Away + 60: the time after the limit isn't counted, with half a
        // second of tolerance.
        Assert.Equal(SessionManager.Away, (double)context["session_time"]!, .5);
    }
}
