/*
 * Checks how A/B tests and remote config change ConfigVariables, from joining a test to its end.
 * Add keeps a test definition in a dictionary and returns it, so that a test method can change its
 * state or group later. LoadTests sends the current definitions as one server reply, which
 * TryLoadABTests reads and Init applies. Remote config takes the same two steps, LoadFromDatabase
 * and then Init.
 */
using Newtonsoft.Json;

/// <summary>A/B tests, in which the server gives some players other values.</summary>
public sealed class ABTestTests : GameTestBase
{
    private readonly Dictionary<string, Dictionary<string, object?>> tests = [];

    private static ABTestController Tests => ABTestController.Instance;
    private static Dictionary<string, int> Groups => Player.Settings.userAbTestGroup!;

    /// <summary>Adds a test in which group A has at most 150 energy, and group B 160.</summary>
    private Dictionary<string, object?> Add(string name, int group = 0, string? conditions = null) =>
        tests[name] = new()
    {
        ["name"] = name, ["state"] = "Active", ["group"] = $"{group}", ["winningGroup"] = 1,
        ["groupAParam"] = """{"MaximumEnergy": 150, "Unknown": 1}""", ["groupBParam"] = """{"MaximumEnergy": "160"}""",
        ["customConditions"] = conditions,
    };

    private void LoadTests()
    {
        // Each definition travels as JSON text under a key of its own, configs0, configs1 and so
        // on, beside the status. It is serialized anew on each call, so changes made after Add
        // count.
        var reply = tests.Values.Select((test, i) => ($"configs{i}", JsonConvert.SerializeObject(test)))
            .Append(("status", "success")).ToDictionary();
        Tests.TryLoadABTests(reply);
        Tests.Init();
    }

    [Fact]
    public void An_AB_test_survives_pause_and_restart_and_ends_with_the_winning_group()
    {
        List<string> sent = [];
        App.Root.Listen(AnalyticsController.Instance.OnSendEvent, (analyticsEvent, _) => sent.Add(analyticsEvent.Name));
        var test = Add("energy");
        LoadTests();
        // Loading the same reply again must not report the group a second time.
        LoadTests();
        Assert.Equal((150, 0), (ConfigVariables.MaximumEnergy, Groups["energy"]));
        Assert.Single(sent, "ab_test_group");
        test["state"] = "Paused";
        // The player is already in group 0, so another group from the server must not move them to
        // the 160 of group 1.
        test["group"] = "1";
        LoadTests();
        Assert.Equal(150, ConfigVariables.MaximumEnergy);

        App.Quit();
        QuitAndRestart();
        Tests.Init();  // the test goes on without a server
        Assert.Equal(150, ConfigVariables.MaximumEnergy);
        // A finished test gives everybody the values of winningGroup. That is 1 here, so a player
        // from group 0 goes from 150 to 160.
        test["state"] = "Finished";
        LoadTests();
        Assert.Equal((160, 1), (ConfigVariables.MaximumEnergy, Groups["energy"]));
        // An inactive test is undone: the energy returns to the usual 100 and the group is
        // forgotten.
        test["state"] = "Inactive";
        LoadTests();
        Assert.Equal(100, ConfigVariables.MaximumEnergy);
        Assert.Empty(Groups);
    }

    [Fact]
    public void Values_that_the_server_set_during_an_AB_test_apply_when_the_test_is_over()
    {
        Add("energy");
        LoadTests();
        ConfigVariables.MaximumEnergy = 120;  // a value that the server sets at the same start
        Tests.Init();
        Assert.Equal(150, ConfigVariables.MaximumEnergy);
        // A reply without the test ends it and brings back the 120 that was set meanwhile. Unlike
        // with an inactive test, the group stays on record.
        tests.Clear();
        LoadTests();
        Assert.Equal((120, 0), (ConfigVariables.MaximumEnergy, Groups["energy"]));
    }

    [Fact]
    public void An_invalid_AB_test_does_not_affect_the_others()
    {
        // One unreadable value rules out the whole test, so MaximumEnergy stays at 100 although
        // its own value, 1, could be read.
        Add("a")["groupAParam"] = """{"MaximumEnergy": 1, "EnergyCostFull": "many"}""";
        Add("b")["customConditions"] = "{broken";
        Add("c", group: 7);  // a group for which the test has no values
        Add("d")["groupAParam"] =
            """{"streakLevelRewards": [5, 10], "RemoveAdsEcpmUnder": 1.5, "IaaInterstitials": {}}""";
        LoadTests();
        Assert.Equal(["d"], Groups.Keys);
        Assert.Equal((100, 1.5f), (ConfigVariables.MaximumEnergy, ConfigVariables.RemoveAdsEcpmUnder));
        Assert.Equal([5, 10], ConfigVariables.streakLevelRewards);
        Assert.NotNull(InterstitialIaaPacingTest.GetConfig());

        Tests.TryLoadABTests(new Dictionary<string, string> { ["status"] = "success", ["configs0"] = "{broken" });
        Tests.Init();
        Assert.Equal(1.5f, ConfigVariables.RemoveAdsEcpmUnder);  // the reply can't be read, so the test isn't over
    }

    [Fact]
    public void Players_join_AB_tests_by_condition_exclusion_group_and_ad_value()
    {
        Player.Settings.firstRewardedEcpm = new() { ECPM = 3 };
        Add("first", conditions: """{"ExclusionGroup": "prices"}""");
        // Exclusion groups are compared without regard to case and outer spaces. This one is
        // therefore the same as "prices", and the player who joined the first test stays out of
        // the second.
        Add("second", conditions: """{"ExclusionGroup": " Prices "}""");
        Add("payers", conditions: """{"IsPayer": true}""");
        Add("segment", conditions: """{"UseSegmentationMonetizationGroup": true}""");
        var adValueTest = Add("worth");
        // The ECPM of 3 is not below 1 or 3 but is below 8, so the third entry of tierGroups
        // counts. It gives group 1, in place of the group 0 that Add sent.
        adValueTest["ecpmTiers"] = "[1, 3, 8]";
        adValueTest["tierGroups"] = "[0, 0, 1]";
        LoadTests();
        Assert.Equal(new() { ["first"] = 0, ["worth"] = 1 }, Groups);

        // Without this row the player couldn't join the segment test. The recheck now lets them
        // in, with the 1 from testGroup and not the 0 from the definition.
        Player.SegmentationMonetizationSave.UpdateFromServer(
            new Dictionary<string, string> { ["segment"] = "[0,5)", ["testGroup"] = "1" });
        Tests.RecheckEnrollment();
        Assert.Equal(1, Groups["segment"]);
    }

    [Fact]
    public void Invalid_remote_config_values_are_skipped_and_extreme_ones_break_nothing()
    {
        var remote = RemoteConfigController.Instance;
        int applied = 0;
        App.Root.Listen(remote.Applied, () => applied++);
        // The later entry wins over 150, and " 120" is read as 120 in spite of the space. The key
        // in other letter case doesn't replace it, and the empty list leaves the lottery prizes as
        // they were.
        remote.LoadFromDatabase("""
            {"variables": [{"MaximumEnergy": "150"}, {"MaximumEnergy": " 120", "maximumEnergy": "5"}],
             "lotteryVariables": []}
            """);
        // Unreadable text must not displace the reply loaded before it, which Init still has to
        // apply.
        remote.LoadFromDatabase("{broken");
        remote.Init();
        Assert.Equal((120, true, 1), (ConfigVariables.MaximumEnergy, remote.IsApplied, applied));
        Assert.NotEmpty(ConfigVariables.ChampionsLotteryPrizes);

        remote.LoadFromDatabase("""
            {"variables": [{"CoinPriceExtraLife": "1", "EnergyCostPerLevel": "many", "MaximumEnergy": "7",
             "streakLevelStep": "0", "WeeklyLeaderboardPlayers": "2000000000", "FirstRewindPrice": "-5"}],
             "leaderboardVariables": [{"RequiredRank": 9}]}
            """);
        remote.Init();
        // The 7 takes effect, "many" leaves the cost at 15, and -5 is raised to 0. Applied is not
        // signalled again, so the count stays 1.
        Assert.Equal((7, 15, 0, 1), (ConfigVariables.MaximumEnergy, ConfigVariables.EnergyCostPerLevel,
            ConfigVariables.FirstRewindPrice, applied));
        Assert.Equal(9, ConfigVariables.WeeklyLeaderboardRewards.Single().RequiredRank);
        // A streak step of 0 must still leave some segments, and two billion players must be cut
        // to a table of at most 1000.
        Assert.True(HotStreakController.Instance.SegmentsCount > 0);
        Assert.InRange(new WeeklyLeaderboardManager().Standings.Count, 2, 1000);
    }
}
