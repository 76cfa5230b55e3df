/// <summary>The game understands what the server says about players and offers.</summary>
public sealed class WorldSegmentsTests : WorldTestBase
{
    [Fact]
    public void The_player_joins_the_AB_tests_with_the_default_values()
    {
        // Read before the game starts, so that the last assertion can show that joining the tests
        // has left the default as it was.
        int defaultLevel = ConfigVariables.OnboardingRateUsUnlockDefault;
        StartOnMap(level: 20);
        Assert.Equal(["rate_us_later", "short_offer_list"], Player.Settings.userAbTestGroup!.Keys);
        Assert.Equal(defaultLevel, ConfigVariables.OnboardingRateUsUnlockDefault);
    }

    [Fact]
    public void Server_configs_are_loaded_at_the_first_start()
    {
        StartOnMap(level: 20);
        var store = Player.EventConfigData;
        Assert.False(store.ShouldLoadFromDatabase());
        Assert.Equal(250, store.EloSystem!.StartingPlayerEloBeginner);
        Assert.NotEmpty(store.MatchmakingConfig!.Events);
        SendRequest(Web.LoadPlayerSegmentationMonetization());
        SendRequest(Web.LoadPlayerClusterData());
        Assert.Equal(0, Player.SegmentationMonetizationSave.GetTier());
        Assert.False(Player.ClustersSave.ShouldUpdateFromAnalytics());
    }

    /// <summary>
    /// The server may learn from which advertisement a player has come only after it knows the player.
    /// </summary>
    [Theory]
    [InlineData("", null)]
    [InlineData("spring", false)]
    public void The_install_campaign_is_known_after_a_while(string campaign, bool? isOrganic)
    {
        var origin = AttributionManager.Instance;
        Player.Settings.installTimestamp = Util.DateNow.Ticks;
        origin.StartSDK();
        // After half a minute the origin must still be open: null says that it is unknown, and
        // false that a later answer is still awaited.
        Host.Run(30);
        Assert.Equal((null, false), (origin.IsOrganicInstall, origin.IsAttributionSettled));
        // The settings are a JSON text inside the JSON body, hence the escaped quotes. An empty
        // campaign ends as settled but unknown, "spring" as settled and not organic.
        World.HandleRequest("core/savePlayerSettings",
            $$"""{"id":"{{Player.UniqueID}}","settings":"{\"afServerCampaignId\":\"{{campaign}}\"}"}""");
        Host.Run(500);
        Assert.Equal((isOrganic, true), (origin.IsOrganicInstall, origin.IsAttributionSettled));
        // The condition names "Spring " with a capital letter and a space at the end, the server
        // "spring", so the comparison has to overlook both. With the empty campaign the condition
        // must fail.
        Assert.Equal(isOrganic == false, new SegmentationConditions { CampaignID = ["Spring "] }.PassedConditions());
    }

    [Fact]
    public void A_late_attribution_result_from_another_thread_is_taken_over()
    {
        Action<string>? reportResult = null;
        // Keeps the callback instead of answering, so the test decides when the result comes and
        // on which thread.
        ExternalServices.Instance.Attribution = callback => reportResult = callback;
        AttributionManager.Instance.StartSDK();
        var otherThread =
            new Thread(() => reportResult!("""{"af_status":"Non-organic","campaign":"Spring","media":null}"""));
        otherThread.Start();
        // The result has to be reported before the next frame, which takes it over. Without Join
        // the step could come too early.
        otherThread.Join();
        Host.Step();
        Assert.Equal((false, "Spring"), (AttributionManager.Instance.IsOrganicInstall,
            AttributionManager.Instance.AFCampaignName));
    }
}
