/// <summary>What the world tells of players and offers is what the game reads.</summary>
public sealed class WorldSegmentsTests : WorldTest
{
    [Fact]
    public void ThePlayerJoinsTheWorldsTestsWithTheUsualNumbers()
    {
        int usual = ConfigVariables.OnboardingRateUsUnlockDefault;
        StartOnMap(level: 20);
        Assert.Equal(["rate_us_later", "short_offer_list"], Game.playerInfo.Settings.userAbTestGroup!.Keys);
        Assert.Equal(usual, ConfigVariables.OnboardingRateUsUnlockDefault);
    }

    [Fact]
    public void ItsDocumentsArriveWithTheFirstStart()
    {
        StartOnMap(level: 20);
        var store = Game.playerInfo.EventConfigData;
        Assert.False(store.ShouldLoadFromDatabase());
        Assert.Equal(250, store.EloSystem!.StartingPlayerEloBeginner);
        Assert.NotEmpty(store.MatchmakingConfig!.Events);
        Ask(Web.LoadPlayerSegmentationMonetization());
        Ask(Web.LoadPlayerClusterData());
        Assert.Equal(0, Game.playerInfo.SegmentationMonetizationSave.GetTier());
        Assert.False(Game.playerInfo.ClustersSave.ShouldUpdateFromAnalytics());
    }
}
