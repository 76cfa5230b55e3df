/*
 * Tests the game's web calls, live connections, event calendar and simulated leaderboards with a
 * local server. Many tests send requests through Web or directly to World and move the shared
 * clock Now by hand, because event dates and the scores of rivals depend on it. The tests of
 * updates run separate hosts one after the other on the same temporary folder, but with different
 * assets, to see what a run or board keeps. The network tests listen on a free local port instead.
 * PlayAndGetRank plays one whole run of a leaderboard for the tests of its balance.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Xunit.Abstractions;

public sealed class WorldTests(ITestOutputHelper output) : WorldTestBase
{
    [Fact]
    public void The_server_keeps_the_saved_wallet()
    {
        Wallet.Increase(Consumable.Coin, 70, "test", "test");
        SendRequest(Web.SavePlayerStash(Consumable.Coin));
        // this second save doesn't take the coins away
        SendRequest(Web.SavePlayerStash(Consumable.BoosterPaint));
        // Asks the server directly, so the comparison is with what it has stored and not with the
        // game's own wallet.
        var savedWallet =
            JObject.Parse(World.HandleRequest("core/loadPlayerStash", $$"""{"id":"{{Player.UniqueID}}"}""")!);
        Assert.Equal($"{Coins}", (string?)savedWallet["Coin"]);
        Assert.Equal(Now, Player.GetServerTime(), TimeSpan.FromSeconds(1));
    }

    [Fact]
    public void No_save_is_sent_while_its_data_is_held_back_from_the_disk()
    {
        // While this delay lasts, the request below is started but must not reach the server, even
        // after a second of game time. End lets it go on, and only then may its path appear in the
        // list.
        var savingDelay = SaveSystem.DelaySaving(Game, "a payment");
        Wallet.Decrease(Consumable.Coin, 1, "test", "test");
        bool isSaved = false;
        var requestedPaths = new List<string>();
        World.Line.Asked += requestedPaths.Add;
        Web.Request(Web.SavePlayerStash(Consumable.Coin), () => isSaved = true);
        Host.Run(1);
        Assert.DoesNotContain("core/savePlayerStash", requestedPaths);
        savingDelay.End();
        Assert.True(Host.RunUntil(() => isSaved));
        Assert.Contains("core/savePlayerStash", requestedPaths);
    }

    [Theory]
    [InlineData(Fault.NoConnection, "savePlayerStash: Error: Cannot connect to destination host")]
    [InlineData(Fault.Silence, "savePlayerStash: Error: Request timeout")]
    [InlineData(Fault.ServerError, "savePlayerStash: HTTP Error: 500")]
    [InlineData(Fault.Garbled, "savePlayerStash: JsonReaderException")]
    public void A_failed_request_is_logged_and_later_requests_work_again(Fault fault, string expectedError)
    {
        World.Line.FaultFor = path => path == "core/savePlayerStash" ? fault : Fault.None;
        // SendRequest fails the test if the call hasn't ended within 10.5 seconds, so even a
        // server that stays silent can't keep the game waiting for longer.
        SendRequest(Web.SavePlayerStash(Consumable.Coin), maxSeconds: 10.5f);
        Assert.Contains(Log.RecentLines, l => l.Contains(expectedError));
        // A missing connection, a timeout and an error 500 lock further web requests, but a reply
        // that can't be parsed doesn't. Losing and regaining the focus must lift the lock,
        // although the save itself would still fail.
        Assert.Equal(fault != Fault.Garbled, Web.lockWebRequest);
        App.SetFocus(false);
        App.SetFocus(true);
        Assert.True(Host.RunUntil(() => !Web.lockWebRequest));
    }

    [Fact]
    public void An_unreadable_leaderboard_reply_is_quoted_in_the_log()
    {
        World.Line.FaultFor = _ => Fault.Garbled;
        SendRequest(Web.GetLeaderboards("RaceEvent", 1, 1, Now, 5, "{}", null, null, _ => { }));
        // The error has to quote words of the reply, so that a reader of the log can tell what has
        // answered in place of the expected JSON.
        Assert.Contains(Log.RecentLines, line => line.StartsWith("error") && line.Contains("Welcome to the hotel"));
        Assert.False(Web.lockWebRequest);
    }

    /// <summary>
    /// Whatever goes wrong with the server, players come to the map with everything they have. They have to wait for
    /// one failing call at most.
    /// </summary>
    [Theory]
    [InlineData(Fault.None, .5f, 24), InlineData(Fault.NoConnection, 0, 8), InlineData(Fault.ServerError, .5f, 12)]
    [InlineData(Fault.Garbled, .5f, 24), InlineData(Fault.Silence, 0, 18), InlineData(Fault.None, 3, 20)]
    [InlineData(Fault.None, 4.9f, 20), InlineData(Fault.None, 8, 20)]
    public void The_game_starts_whatever_the_server_does(Fault fault, float replyDelay, int atMost)
    {
        StartOnMap(level: 51);
        Wallet.Increase(Consumable.Coin, 70, "test", "test");
        Host.Run(1);
        int coins = Coins;
        QuitAndRestart();
        // The delay and the fault are set before the game starts, so that they already hit its
        // first request. StartOnMap can't be used for this second start, because it opens a server
        // of its own.
        World = LocalServer.Open();
        World.Line.ReplyDelay = replyDelay;
        World.Line.FaultFor = _ => fault;
        ZimoweaveGame.Start(App);
        // The last number of each data row is the limit in seconds for reaching the map, for
        // example 8 without a connection and 18 when the server stays silent.
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect), atMost));
        // Level 51 from the setup reads as 50 in Game.currentLevel. In the rows with a fault no
        // call gets a usable answer, so level and coins must come from what the player's machine
        // has kept.
        Assert.Equal((50, coins), (Game.currentLevel, Coins));
    }

    [Theory]
    [InlineData("https://play.example", true), InlineData("http://localhost:5001/", true)]
    [InlineData("http://play.example/", false), InlineData("play.example", false), InlineData("ftp://localhost", false)]
    public void Only_encrypted_or_local_server_addresses_are_accepted(string address, bool isAccepted)
    {
        ExternalServices.Instance.Server = "";
        Assert.Equal(isAccepted, ExternalServices.Instance.Connect(address));
        Assert.Equal(isAccepted ? address.TrimEnd('/') + "/" : "", ExternalServices.Instance.Server);
    }

    [Fact]
    public void Redirects_of_the_server_are_not_followed()
    {
        using var server = new System.Net.HttpListener();
        int port = FreePort();
        server.Prefixes.Add($"http://127.0.0.1:{port}/");
        server.Start();
        QuitAndRestart();
        Assert.True(ExternalServices.Instance.Connect($"http://127.0.0.1:{port}"));
        var request = ExternalServices.Instance.Exchange(new WebCall("any", ("id", "secret")), default);
        var response = server.GetContext().Response;
        // Status 307 asks a client to repeat the same method and body at the new address, which
        // would pass the id on. The call has to fail with this status instead.
        response.StatusCode = 307;
        response.RedirectLocation = $"http://127.0.0.1:{port}/elsewhere";
        response.Close();
        // Polls the task, because Wait would throw the expected failure here. The task wraps its
        // error in an AggregateException, so the HttpRequestException is the inner one.
        Assert.True(SpinWait.SpinUntil(() => request.IsCompleted, 60_000));
        Assert.Equal(307, (int?)((HttpRequestException)request.Exception!.InnerException!).StatusCode);
    }

    [Fact]
    public void Requests_to_a_local_server_bypass_the_proxy()
    {
        using var server = new System.Net.HttpListener();
        string address = $"http://localhost:{FreePort()}/";
        server.Prefixes.Add(address);
        server.Start();
        // The default proxy belongs to the whole process, so it is remembered here and put back in
        // the finally block even if an assertion fails.
        var defaultProxy = HttpClient.DefaultProxy;
        // a proxy that doesn't exist
        HttpClient.DefaultProxy = new System.Net.WebProxy($"http://localhost:{FreePort()}");
        try
        {
            using var client = new HttpClient(ExternalServices.Network());
            Assert.Equal("/called", ReceivePath(client.GetAsync(address + "called")));
            using var connection = SocketConnection.Open(address, _ => { });
            // The server closes this request without accepting a socket. That is enough, because
            // the test only looks at the path that has arrived.
            Assert.Equal("/live", ReceivePath(connection.Running));
        }
        finally { HttpClient.DefaultProxy = defaultProxy; }

        // Returns the path of the request that reaches the server, or null if none does. A request
        // that went to the missing proxy would fail and end the wait early, so the test needn't
        // wait for the full minute.
        string? ReceivePath(Task request)
        {
            var receiving = server.GetContextAsync();
            Task.WaitAny([request, receiving], 60_000);
            if (!receiving.IsCompletedSuccessfully) return null;
            receiving.Result.Response.Close();
            return receiving.Result.Request.RawUrl;
        }
    }

    [Fact]
    public void A_duel_client_that_never_reads_is_disconnected()
    {
        using var server = new System.Net.HttpListener();
        int port = FreePort();
        server.Prefixes.Add($"http://localhost:{port}/");
        server.Start();
        // other tests change the usual proxy
        using var silentClient = new System.Net.WebSockets.ClientWebSocket { Options = { Proxy = null } };
        // Not awaited here: the handshake ends only after Accept has answered it on the server's
        // side, which begins on the next line.
        var connecting = silentClient.ConnectAsync(new Uri($"ws://localhost:{port}/"), default);
        using var connection = new SocketConnection(Accept(), _ => { });
        Assert.True(SpinWait.SpinUntil(() => connecting.IsCompletedSuccessfully, 60_000));
        // The client never receives, so these 5000 messages of more than 10,000 characters each,
        // over 50 million in all, pile up on the sending side until the connection is given up.
        for (int i = 0; i < 5000; i++)
            connection.Send(new RealtimeMessage(RealtimeCommand.Watch, "a", new string('x', 10_000)));
        Assert.True(SpinWait.SpinUntil(() => connection.IsBroken, 60_000));

        // Runs only to its first unfinished await when it is called, so SocketConnection is given
        // a task whose socket may not be open yet.
        async Task<System.Net.WebSockets.WebSocket> Accept() =>
            (await (await server.GetContextAsync()).AcceptWebSocketAsync(null)).WebSocket;
    }

    private static int FreePort()
    {
        // Port 0 lets the system choose a free port. The listener is disposed on return, which
        // frees the port for the caller.
        using var listener = new System.Net.Sockets.TcpListener(System.Net.IPAddress.Loopback, 0);
        listener.Start();
        return ((System.Net.IPEndPoint)listener.LocalEndpoint).Port;
    }

    [Fact]
    public void The_server_announces_the_current_event_run_and_the_next_one()
    {
        int lastVersion = 0;
        for (int hour = 0; hour < 24 * 30; hour++, Now = Now.AddHours(1))
        {
            var reply = JObject.Parse(World.HandleRequest("core/liveEvents", "{}")!);
            // The reply is nested: "events" is a text that contains JSON, and each run in it is
            // such a text again. That is why there are three steps of parsing.
            var runs = JObject.Parse((string)reply["events"]!)["RushHour"]!
                .Select(r => JObject.Parse((string)r!)).ToArray();
            // In each of the 720 hours the first run must have begun and the second must still lie
            // ahead. The versions may stay equal or grow from hour to hour, but a lower number
            // would mean that an older run has come back.
            Assert.True((DateTime)runs[0]["CustomConditions"]!["DateStart"]! <= Now);
            Assert.True((DateTime)runs[1]["CustomConditions"]!["DateStart"]! > Now);
            Assert.True((int)runs[0]["Version"]! >= lastVersion);
            lastVersion = (int)runs[0]["Version"]!;
        }
    }

    /// <summary>
    /// The player's flight comes from an earlier calendar. That of the new version has none in this week.
    /// </summary>
    [Fact]
    public void A_running_rocket_event_continues_after_a_calendar_update()
    {
        var rocket = EventsManager.Get<ZoruzaDoduEventController>();
        SendRequest(Web.GetLiveEvents());
        var nextRun = rocket.AnnouncedConfigs.MaxBy(run => run.Version)!;
        Now = nextRun.CustomConditions!.DateStart.AddDays(7).AddHours(1);
        // The version is one above the highest that the calendar has announced, so this run can't
        // be found there. Its progress of 4 has to survive both the next request and UpdateRun.
        new ZoruzaDoduPlayerData { version = nextRun.Version + 1, ended = false, Progress = 4 }.Save();
        Host.Run(1);
        SendRequest(Web.GetLiveEvents());
        rocket.UpdateRun();
        Assert.Equal((EventState.InProgress, 4), (rocket.State, rocket.PlayerData.Progress));
    }

    /// <summary>
    /// The run keeps its dates, looks and prizes. An earlier version has stored them only on the player's machine.
    /// </summary>
    [Theory]
    [InlineData("RaceEvent", 20, 2, DayOfWeek.Thursday), InlineData("TreasureChest", 26, 0, DayOfWeek.Wednesday, true)]
    public void A_running_event_keeps_its_dates_and_prizes_after_a_calendar_update(string kind, int day, int week,
        DayOfWeek nextStartDay, bool isOfEarlierVersion = false)
    {
        Now = new(2026, 3, day, 12, 0, 0, DateTimeKind.Utc);
        string folder = Files.NewTempFolder();
        var olderCalendar = JArray.Parse(File.ReadAllText(Path.Combine(Files.FindAssets(), "world/calendar.json")));
        var entry = olderCalendar.First(line => (string?)line["kind"] == kind);
        entry["week"] = week;
        // One day and seven hours after the beginning of the week is a Tuesday morning, and six
        // days later the run ends on Monday. The two days in the test data, a Friday and a
        // Thursday, both lie within such a span.
        entry["from"] = "1.07:00";
        entry["length"] = "6.00:00";
        entry["config"]!["Prize"] = "a hat";
        string announcedRun =
            AnnounceRun(folder, kind, DamagedAssetsTests.CopyAssetsWith("world/calendar.json", $"{olderCalendar}"));
        Assert.Equal(("a hat", DayOfWeek.Tuesday),
            ((string?)JObject.Parse(announcedRun)["Prize"], StartDayOf(announcedRun)));
        // Without the server's folder only the player's own files are left. They contain the run
        // because AnnounceRun has saved it as ZimoEventConfigs, and the server has to take it from
        // there.
        if (isOfEarlierVersion) Directory.Delete(Path.Combine(folder, "world"), recursive: true);
        // The usual assets have neither the hat nor the start on Tuesday, so an equal text can
        // only come from the stored run.
        Assert.Equal(announcedRun, AnnounceRun(folder, kind, Files.FindAssets(), announcedRun));
        // Four weeks later the stored run is over. The usual calendar must count again, which
        // shows in the other day of the week on which the next run starts.
        Now = Now.AddDays(28);
        Assert.Equal(nextStartDay, StartDayOf(AnnounceRun(folder, kind, Files.FindAssets(), announcedRun)));

        static DayOfWeek StartDayOf(string run) =>
            ((DateTime)JObject.Parse(run)["CustomConditions"]!["DateStart"]!).DayOfWeek;
    }

    /// <summary>This shop is a single run that lasts for years. Its looks have to change all the same.</summary>
    [Fact]
    public void A_running_legacy_shop_gets_new_cosmetics_with_a_calendar_update()
    {
        var olderCalendar = JArray.Parse(App.Assets.ReadText("world/calendar.json")!);
        olderCalendar.First(line => (string?)line["kind"] == "LegacyShop")["config"]!["AvatarPool"] = new JArray("one");
        string folder = Files.NewTempFolder();
        string olderAssets = DamagedAssetsTests.CopyAssetsWith("world/calendar.json", $"{olderCalendar}");
        string oldRun = AnnounceRun(folder, "LegacyShop", olderAssets);
        // The folder is the same and the player is already in the old run, but the usual assets
        // are back. In contrast to the dates and prizes of the events above, the pool must now
        // follow the new calendar. "one" is only a marker in the changed copy.
        string newRun = AnnounceRun(folder, "LegacyShop", Files.FindAssets(), oldRun);
        Assert.Contains("""["one"]""", oldRun);
        Assert.DoesNotContain("""["one"]""", newRun);
    }

    /// <summary>
    /// Returns what the server announces of an event. The player may already be in the run that it announced before.
    /// </summary>
    private string AnnounceRun(string folder, string kind, string assets, string? earlierRun = null)
    {
        // Each call is a session of its own with the given assets and folder. Its clock still
        // reads the test's Now, so a test moves the calendar between two calls by changing Now.
        // The App comes before LocalServer.Open, which gets no arguments to tell it the folder.
        using var host = new HeadlessHost(new App(assets, seed: 1, dataFolder: folder) { Clock = () => Now });
        var world = LocalServer.Open();
        if (earlierRun != null)
        {
            // Tells the server that the player "me" is in the run of this version. The record is
            // JSON within a JSON text, hence the escaped quotes.
            string record = $$"""{ "{{kind}}": "{ \"version\": {{JObject.Parse(earlierRun)["Version"]}} }" }""";
            world.HandleRequest("core/savePlayerEventData", $"{new JObject { ["id"] = "me", ["events"] = record }}");
        }
        var reply = JObject.Parse(world.HandleRequest("core/liveEvents", """{ "id": "me" }""")!);
        string run = (string)JObject.Parse((string)reply["events"]!)[kind]![0]!;
        // Stores the run on the player's side, too. The frame and Quit then end the session, so
        // that the next call with this folder finds what was saved.
        new ZimoEventConfigs { Texts = { [kind] = [run] } }.Save();
        host.Step();
        host.App.Quit();
        return run;
    }

    /// <summary>
    /// Every fifth week differs from the usual ones. A player who plays as always ends among the first. After a lazy
    /// week they end far behind, and after a busy one on top. The best three are paid.
    /// </summary>
    [Theory]
    [InlineData(57, 1, 2, 5)]
    [InlineData(57, .3, 7, 12)]
    [InlineData(57, 1.7, 1, 1)]
    [InlineData(10, 1.7, 1, 2)]
    [InlineData(95, .3, 7, 12)]
    public void The_weekly_rank_depends_on_how_much_the_player_plays(int usualWins, double unusualFactor, int bestRank,
        int worstRank)
    {
        var documents = JObject.Parse(App.Assets.ReadText("world/documents.json")!);
        var buckets = documents.SelectToken("MatchmakingConfig.Events[0].Buckets")!.ToObject<Dictionary<int, int>>()!;
        var scores = new List<int>();
        var ranks = new List<int>();
        for (int week = 0; week < 60; week++)
        {
            // The category is the last bucket whose limit lies below the average of three weeks.
            // The sum is divided by 3 from the start: 57 wins a day bring 3990 points a week, so
            // the average is 0 at first, then 1330, 2660 and 3990. Last throws if no bucket fits,
            // so one limit has to be negative for the first week.
            int averageScore = scores.TakeLast(3).Sum() / 3, category = buckets.Last(b => averageScore > b.Value).Key;
            // True for the weeks 9, 14, 19 and so on to 59, counted from zero. Week 4 is left out,
            // so that at least five usual weeks come first.
            bool isUnusualWeek = week >= 5 && week % 5 == 4;
            scores.Add((int)(70 * usualWins * (isUnusualWeek ? unusualFactor : 1)));
            // This call also moves Now on by seven days, so the weeks follow each other without a
            // change of the clock in this loop.
            int rank = PlayAndGetRank("WeeklyLeaderboard", 12, days: 7, week, category, scores[^1]);
            if (isUnusualWeek) ranks.Add(rank);
        }
        output.WriteLine($"{usualWins} a day, now {unusualFactor} of it: {string.Join(' ', ranks)}");
        // The eleven unusual weeks give eleven ranks, and the element at index 5 of the sorted
        // list is their median. Single lucky or unlucky weeks don't decide the test.
        Assert.InRange(ranks.Order().ElementAt(ranks.Count / 2), bestRank, worstRank);
    }

    /// <summary>
    /// The last two numbers are the points that forty levels a week bring in a whole run: when the player plays as
    /// always, and with an eye on the event. The first leads to the middle of the board, the second to its top. Some
    /// events don't tell how strong the player is; the earlier weeks do.
    /// </summary>
    [Theory]
    [InlineData("RaceEvent", 5, 2, 2, 10, 13), InlineData("RadizIvadure", 5, 2, 2, 150, 310)]
    [InlineData("Vedarudo", 5, 2, 2, 30, 65), InlineData("ZodedeDariduriRework", 5, 6.7, 2, 9700, 20_000)]
    [InlineData("NonStop", 20, 6.7, 2, 400, 900)]
    [InlineData("ZodedeDariduri", 5, 6.7, 0, 250, 600), InlineData("RadiviRozo", 10, 6.7, 0, 270, 360)]
    public void Usual_play_reaches_the_middle_of_a_leaderboard_and_effort_its_top(
        string kind, int players, double days, int category, int usualScore, int goodScore)
    {
        // Has to be there before the first board is requested, because some of these events judge
        // the player's strength by the earlier weekly scores and not by the category.
        SaveSystem.GetData<EventProgressData>().AddScore(EventName.WeeklyLeaderboard, 1900);
        Host.Run(1);
        // Plays the versions 0 to 14 one after the other and takes the eighth of the fifteen
        // sorted ranks, so that chance in a single run has little weight.
        int MedianRank(int score) =>
            Enumerable.Range(0, 15).Select(run => PlayAndGetRank(kind, players, days, run, category, score))
            .Order().ElementAt(7);
        // The middle depends on the size of the board: with 5 players the limits are 1.5 and 3.5,
        // so rank 2 or 3 is right, and with 20 players ranks 6 to 14.
        Assert.InRange(MedianRank(usualScore), players * .3, players * .7);
        Assert.InRange(MedianRank(goodScore), 1, 2);
    }

    /// <summary>While the player wins a dozen levels in an hour, the others must be seen to win, too.</summary>
    [Theory]
    [InlineData("RaceEvent", 5), InlineData("TreasureChest", 4)]
    public void Simulated_players_gain_points_while_the_player_plays(string kind, int players)
    {
        int[] gains = [.. Enumerable.Range(0, 30).Select(GainOfRivals)];
        output.WriteLine(string.Join(' ', gains));
        // Each of the thirty versions has a board of its own. On two of them at most the rivals
        // may gain nothing in the hour.
        Assert.InRange(gains.Count(gain => gain > 0), 28, 30);

        int GainOfRivals(int version)
        {
            var end = Now.AddDays(2);
            string? id = null;
            var rivalScores = new List<int>();
            // Thirteen requests, five minutes apart, so one hour lies between the first and the
            // last sum of scores. The end of the run was set before the loop and doesn't move with
            // the clock.
            for (int wins = 0; wins <= 12; wins++, Now = Now.AddMinutes(5))
            {
                string player = $$"""{ "ID": "me", "score": {{wins}} }""";
                SendRequest(Web.GetLeaderboards(kind, version, 3, end, players, player, id, null, reply =>
                {
                    // The first request has no ID, and the server's reply names the board. Sending
                    // this ID with the later requests keeps them on the same board, without which
                    // the sums couldn't be compared.
                    id = reply["leaderboardId"];
                    rivalScores.Add(SumRivalScores(reply["players"]));
                }));
            }
            return rivalScores[^1] - rivalScores[0];
        }

        // Leaves out the player's own row, because its score grows with each win and would hide
        // rivals who stand still.
        static int SumRivalScores(string rows) =>
            JsonConvert.DeserializeObject<Dictionary<string, string>>(rows)!.Values
            .Select(row => JObject.Parse(row)).Where(row => $"{row["ID"]}" != "me").Sum(row => (int)row["score"]!);
    }

    /// <summary>
    /// The player may have won already, so the rivals must not become stronger in the middle of a run. An earlier
    /// version didn't store their strength.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Rivals_of_a_running_event_keep_their_strength_after_an_update(bool isOfEarlierVersion)
    {
        var boards = JObject.Parse(App.Assets.ReadText("world/boards.json")!);
        var race = boards["RaceEvent"]!;
        // With thirty wins a day the rows would differ plainly if the rivals' strength were read
        // anew. The former rates stay in the file as "Before", which matters when the stored board
        // has no pace.
        race["Before"] = race["WinsPerDay"];
        race["WinsPerDay"] = new JArray(30, 30, 30, 30, 30);
        string folder = Files.NewTempFolder(), id = "", end = Now.AddDays(2).ToString("o");
        // The end was computed before this step, so both requests come at the same moment, 28
        // hours before it. Time can't explain a difference between the rows.
        Now = Now.AddHours(20);
        string rowsBefore = RequestRows(Files.FindAssets());
        Assert.Equal(rowsBefore, RequestRows(DamagedAssetsTests.CopyAssetsWith("world/boards.json", $"{boards}")));

        string RequestRows(string assets)
        {
            using var host = new HeadlessHost(new App(assets, seed: 1, dataFolder: folder) { Clock = () => Now });
            // Applies to the second call only, since the first one starts without an ID. The pace
            // is removed from the stored board before LocalServer.Open, so the server finds a
            // board as an earlier version has left it.
            if (id != "" && isOfEarlierVersion)
            {
                var store = new Preferences(Path.Combine(folder, "world"));
                var board = JObject.Parse(store.GetString("board/" + id));
                board.Remove("pace");
                store.Set("board/" + id, $"{board}");
                store.Commit();
            }
            var request = new { leaderboardId = id, eventType = "RaceEvent", eventVersion = "1", category = "3",
                categoryOrder = "3", uniqueId = "me", maxPlayers = "5", endTime = end, player = "{\"score\":1}" };
            var reply =
                JObject.Parse(LocalServer.Open()
                .HandleRequest("core/getLeaderboards", JsonConvert.SerializeObject(request))!);
            // Kept outside this method, so that the second call asks for the same board and can
            // find its stored record.
            id = (string)reply["leaderboardId"]!;
            host.Step();
            host.App.Quit();
            return (string)reply["players"]!;
        }
    }

    /// <summary>
    /// Anybody who knows the ID of an account can open it. Some boards sort players with equal points by their IDs.
    /// </summary>
    [Fact]
    public void Leaderboards_hide_account_ids_and_show_everyone_the_same_order()
    {
        string[] players = [.. Enumerable.Range(0, 8).Select(i => $"account-{i}")];
        string boardId = "";
        // Asks for the board as this player, checks that the rows contain no ID of the other
        // accounts, and returns the names in the order of the row keys. The ordinal comparison
        // keeps that order independent of the language of the computer. The ID in boardId is
        // shared by the calls, so all players who follow the first one join the same board.
        string[] RequestNames(string player, string category = "1")
        {
            // The name is only the last character of the ID, "3" for "account-3", so a name in the
            // rows can't be mistaken for an account ID.
            var request = new { leaderboardId = boardId, eventType = "RadiviRozo", eventVersion = "1", category,
                categoryOrder = "1", uniqueId = player, maxPlayers = "8", endTime = Now.AddDays(1).ToString("o"),
                player = JsonConvert.SerializeObject(new { ID = player, name = player[^1..] }) };
            var reply =
                JObject.Parse(World.HandleRequest("core/getLeaderboards", JsonConvert.SerializeObject(request))!);
            boardId = (string)reply["leaderboardId"]!;
            string rows = (string)reply["players"]!;
            Assert.DoesNotContain(players, other => other != player && rows.Contains(other));
            return [.. JObject.Parse(rows).Properties().OrderBy(row => row.Name, StringComparer.Ordinal)
                .Select(row => (string)JObject.Parse((string)row.Value!)["name"]!)];
        }

        // the others get a board all the same
        Assert.ThrowsAny<Exception>(() => RequestNames("odd", category: "first"));
        // A first round lets all eight players join. Only the second round, on the next line, is
        // compared, because in the first one the early players have seen a board without the later
        // ones.
        foreach (string player in players) RequestNames(player);
        Assert.Single(players.Select(player => string.Concat(RequestNames(player))).Distinct());
    }

    /// <summary>
    /// A player who asks for a board after its end meets rivals who have played during the whole run.
    /// </summary>
    [Fact]
    public void A_leaderboard_requested_after_its_end_has_rivals_with_full_scores()
    {
        int bestScore = 0;
        const string player = """{ "iceCreamsCollected": 1 }""";
        SendRequest(Web.GetLeaderboards("ZodedeDariduri", 1, 1, Now.AddHours(-1), 5, player, null, null, reply =>
        {
            var rows = JsonConvert.DeserializeObject<Dictionary<string, string>>(reply["players"])!.Values;
            bestScore = rows.Max(row => (int)JObject.Parse(row)["iceCreamsCollected"]!);
        }));
        // The highest score is taken from all rows, including the player's own with 1, so a value
        // above 10 must belong to a rival.
        Assert.True(bestScore > 10, $"{bestScore}");
    }

    /// <summary>Returns the place at the end of a run in which the score grew bit by bit.</summary>
    private int PlayAndGetRank(string kind, int players, double days, int version, int category, int score)
    {
        Dictionary<string, string> rows = [];
        string? id = null;
        var end = Now.AddDays(days);
        // The first row is sent at the start of the run and the seventh when six sevenths have
        // passed, so no request comes after the end. The loop leaves Now at about the end of the
        // run, where the next call begins.
        for (int part = 1; part <= 7; part++, Now = Now.AddDays(days / 7))
        {
            // Multiplies before it divides, so the seventh part is exactly the full score: 400
            // gives 57, 114 and so on up to 400.
            var row = new { ID = "me", name = "", score = score * part / 7, avatar = 1 };
            string player = JsonConvert.SerializeObject(row);
            SendRequest(Web.GetLeaderboards(kind, version, category, end, players, player, id, null, reply =>
            {
                id = reply["leaderboardId"];
                rows = JsonConvert.DeserializeObject<Dictionary<string, string>>(reply["players"])!;
            }));
            // The names must all differ, and the player's own empty name counts as one of them.
            Assert.Equal(players, rows.Values.Select(r => (string?)JObject.Parse(r)["name"]).Distinct().Count());
        }
        // Only higher scores count, so a tie goes in the player's favour: 700 points against 900,
        // 700 and 500 give rank 2.
        return rows.Values.Count(r => (int)JObject.Parse(r)["score"]! > score) + 1;
    }
}
