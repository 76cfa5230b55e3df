/// <summary>
/// Checks how often an advert that pays (a "film") is offered, and how long the player waits for the next one.
/// </summary>
public sealed class AdLimitTests : AdTest
{
    private static void Limit(AdPlacementBase offer, int day = 0, int sitting = 0, int cooldown = 0, int level = 0) =>
        offer.ApplyConfig(new() { DailyCap = day, SessionCap = sitting, Cooldown = cooldown, MinLevel = level }, true);

    private void See(AdPlacementBase offer, int times = 1)
    {
        DebugLogger.GetDebugSettings().Unlocked = DebugLogger.SkipAds = true;  // pays at once, without showing a film
        for (int i = 0; i < times; i++) offer.ShowAd(() => { }, () => Assert.Fail("it was not paid"));
        DebugLogger.GetDebugSettings().Unlocked = false;
    }

    [Theory]
    [InlineData(3, 0, 2, true)]             // limit per day, limit per session, films seen: is another one offered?
    [InlineData(3, 0, 3, false)]
    [InlineData(3, 2, 2, false)]
    [InlineData(0, 2, 5, true)]             // without a limit per day, the limit per session doesn't count either
    public void Limits_of_a_day_and_of_a_sitting(int day, int sitting, int seen, bool isReady)
    {
        Begin();
        var offer = Offer<AdClashStreak>();
        Limit(offer, day, sitting);
        See(offer, seen);
        Assert.Equal(isReady, offer.IsReady);
    }

    [Fact]
    public void They_begin_anew_with_the_next_sitting_and_the_next_day()
    {
        Begin();
        var offer = Offer<AdClashStreak>();
        Limit(offer, day: 3, sitting: 2);
        See(offer, 2);
        Assert.Equal((false, (TimeSpan?)null), (offer.IsReady, offer.Pause));
        ComeBack(after: 290);
        Assert.False(offer.IsReady);
        ComeBack();
        Assert.True(offer.IsReady);
        See(offer);
        Assert.Equal((false, UntilTomorrow), (offer.IsReady, offer.Pause));
        Now += UntilTomorrow;
        Assert.True(offer.IsReady);
    }

    [Theory, InlineData(30), InlineData(3000)]
    public void A_pause_is_kept_over_a_restart_and_a_level_opens_the_door(int minutes)
    {
        Begin();
        Limit(Offer<AdFreeTicket>(), day: 5, cooldown: minutes, level: 10);
        Player.LastPassedLevel = 8;
        Assert.False(Offer<AdFreeTicket>().IsReady);
        Player.LastPassedLevel = 9;
        Assert.True(Offer<AdFreeTicket>().IsReady);
        See(Offer<AdFreeTicket>());
        Host.Run(.1f);
        KillAndStart();
        Begin();
        Now += TimeSpan.FromMinutes(minutes - 1);
        Assert.Equal((false, TimeSpan.FromMinutes(1)), (Offer<AdFreeTicket>().IsReady, Offer<AdFreeTicket>().Pause));
        Now += TimeSpan.FromMinutes(2);
        Assert.True(Offer<AdFreeTicket>().IsReady);
    }

    [Fact]
    public void Only_a_film_that_was_seen_starts_the_pause_of_tickets_and_lost_block_games()
    {
        Begin();
        new ZimoClubEarlyBirdBundlePlayerData
        {
            IsActive = true, BundleResetDate = Now.AddDays(9), PerkSet = { FreeAdSkipPerkAmount = 2 },
        }.Save();
        (DateTime, DateTime) Seen() => (EventsManager.Get<EndlessEventController>().PlayerData.lastAdClaimedTicket,
            EventsManager.Get<ZimodokuEventController>().PlayerData.lastAdRewind);

        AdPlacementBase[] offers = [Offer<AdFreeTicket>(), Offer<AdZimodokuRewind>()];
        foreach (var offer in offers) offer.ProceedWithoutAd(() => { }, "test");
        Assert.Equal(default, Seen());
        foreach (var offer in offers) See(offer);
        Assert.Equal((Util.DateNow, Util.DateUtcNow), Seen());
    }

    /// <summary>
    /// A country's own group replaces the default one as a whole, even for films that it doesn't mention.
    /// </summary>
    [Theory]
    [InlineData("FR", 0)]
    [InlineData("de", 7)]
    [InlineData("JP", 9)]
    [InlineData(null, 9)]
    public void Each_country_may_have_its_own(string? country, int cap)
    {
        Player.Settings.CountryCode = country;
        Player.EventConfigData.Init();
        Player.EventConfigData.GeosAdPlacementConfig = new()
        {
            CountryAdGroupConfig =
            [
                new() { Countries = ["fr"], Config = [] },
                new() { Countries = [null!, "DE"], Config = new() { ["FreeTimeAd"] = new() { DailyCap = 7 } } },
                new() { Countries = ["default"], Config = new() { ["FreeTimeAd"] = new() { DailyCap = 9 } } },
            ],
        };
        Ads.Init();
        Assert.Equal(cap, Offer<AdFreeTime>().DailyCap);
    }

    /// <summary>Without a limit players could collect the film's reward again and again.</summary>
    [Fact]
    public void Every_film_that_pays_has_a_limit()
    {
        Begin();
        foreach (var type in Kinds.Of<AdPlacementBase>())
        {
            var offer = (AdPlacementBase)SaveSystem.RecordOf(type);
            if (offer.Key != null) Assert.True(offer.DailyCap > 0, type.Name);
        }
    }

    [Fact]
    public void A_pets_quest_of_each_kind_is_sped_up_once_a_day()
    {
        Begin();
        var offer = Offer<AdRavudadeQuestSpeedUp>();
        Limit(offer, day: 2);
        Assert.Equal("paid", Ask(RavudadeQuestType.Feed));
        Assert.Equal("not", Ask(RavudadeQuestType.Feed));
        Assert.Equal("paid", Ask(RavudadeQuestType.Play));
        Assert.Equal("not", Ask(RavudadeQuestType.Clean));
        Now += UntilTomorrow;
        Assert.True(offer.For(RavudadeQuestType.Feed).IsReady);

        string Ask(RavudadeQuestType quest)
        {
            string answer = "";
            DebugLogger.GetDebugSettings().Unlocked = DebugLogger.SkipAds = true;
            offer.ShowAd(quest, () => answer += "paid", () => answer += "not");
            return answer;
        }
    }

    [Theory]
    [InlineData(false, 0, 2)]
    [InlineData(true, 5, 5)]
    [InlineData(true, 0, 2)]
    public void Jello_comes_twice_a_day_or_as_often_as_the_country_says(bool isLimited, int cap, int times)
    {
        Player.AcceptTC();
        Player.EventConfigData.Init();
        Player.EventConfigData.GeosAdPlacementConfig = new();
        Ads.Init();
        var offer = Offer<AdFreeZimodokuJello>();
        if (isLimited) Limit(offer, cap, sitting: cap);
        See(offer, times - 1);
        Assert.Equal((1, times, null), (offer.AdsLeft, offer.AdsCap, offer.GetLimitResetTime()));
        See(offer);
        Assert.Equal((0, false, Player.GetServerTime().Date.AddDays(1)),
            (offer.AdsLeft, offer.IsReady, offer.GetLimitResetTime()));
    }
}
