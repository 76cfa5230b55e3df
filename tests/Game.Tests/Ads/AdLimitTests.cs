/// <summary>Checks how often a video ad that pays is offered, and how long the player waits for the next one.</summary>
public sealed class AdLimitTests : AdTestBase
{
    /// <summary>
    /// Limits that a caller leaves out are sent as 0, which stands for no limit, so they don't keep
    /// an earlier value.
    /// </summary>
    private static void SetLimits(AdPlacementBase offer, int dailyCap = 0, int sessionCap = 0, int cooldown = 0,
        int level = 0) =>
        offer.ApplyConfig(new() { DailyCap = dailyCap, SessionCap = sessionCap, Cooldown = cooldown,
            MinLevel = level }, true);

    /// <summary>
    /// Pays through ShowAd itself, so these ads count towards the limits like ones that were
    /// watched. An offer that refuses calls the second callback and fails the test.
    /// </summary>
    private void WatchAds(AdPlacementBase offer, int times = 1)
    {
        // pays at once, without showing a video ad
        DebugLogger.GetDebugSettings().Unlocked = DebugLogger.SkipAds = true;
        for (int i = 0; i < times; i++) offer.ShowAd(() => { }, () => Assert.Fail("it was not paid"));
        DebugLogger.GetDebugSettings().Unlocked = false;
    }

    /// <summary>
    /// With 3 a day and 2 a session, two ads already stop the offer although the day has one left:
    /// the limit that is reached first counts.
    /// </summary>
    [Theory]
    [InlineData(3, 0, 2, true)]  // limit per day, limit per session, video ads seen: is another one offered?
    [InlineData(3, 0, 3, false)]
    [InlineData(3, 2, 2, false)]
    [InlineData(0, 2, 5, true)]  // without a limit per day, the limit per session doesn't count either
    public void Video_ads_stop_at_the_daily_limit_and_at_the_session_limit(int dailyCap, int sessionCap,
        int adsWatched, bool isReady)
    {
        StartAds();
        var offer = Placement<AdClashStreak>();
        SetLimits(offer, dailyCap, sessionCap);
        WatchAds(offer, adsWatched);
        Assert.Equal(isReady, offer.IsReady);
    }

    [Fact]
    public void Video_ad_limits_are_reset_by_a_new_session_and_a_new_day()
    {
        StartAds();
        var offer = Placement<AdClashStreak>();
        SetLimits(offer, dailyCap: 3, sessionCap: 2);
        WatchAds(offer, 2);
        // The session limit stops the offer here, with 2 of 3 ads of the day used. There is no
        // pause to tell, because no point in time ends it, only a new session.
        Assert.Equal((false, (TimeSpan?)null), (offer.IsReady, offer.Pause));
        // An absence of 290 seconds still belongs to the same session, so its two ads keep
        // counting. The default absence below is long enough to start a new one.
        ComeBack(secondsAway: 290);
        Assert.False(offer.IsReady);
        ComeBack();
        Assert.True(offer.IsReady);
        WatchAds(offer);
        // This was the third ad of the day but only the first of the new session, so now the daily
        // limit stops the offer, and that one has a known end.
        Assert.Equal((false, UntilTomorrow), (offer.IsReady, offer.Pause));
        Now += UntilTomorrow;
        Assert.True(offer.IsReady);
    }

    /// <summary>
    /// 3000 minutes are 50 hours, so that cooldown has to outlast a change of day as well as the
    /// restart.
    /// </summary>
    [Theory, InlineData(30), InlineData(3000)]
    public void Video_ads_start_at_their_minimum_level_and_keep_their_cooldown_after_a_restart(int minutes)
    {
        StartAds();
        SetLimits(Placement<AdFreeTicket>(), dailyCap: 5, cooldown: minutes, level: 10);
        // The minimum counts the level that the player is on, not the last one passed: 8 passed
        // means level 9, which is too low for 10, and 9 passed means level 10.
        Player.LastPassedLevel = 8;
        Assert.False(Placement<AdFreeTicket>().IsReady);
        Player.LastPassedLevel = 9;
        Assert.True(Placement<AdFreeTicket>().IsReady);
        WatchAds(Placement<AdFreeTicket>());
        Host.Run(.1f);
        KillAndRestart();
        // The limits aren't set again after the restart. Since 30 and 3000 minutes must both leave
        // exactly one minute, the pause has to come from saved data.
        StartAds();
        Now += TimeSpan.FromMinutes(minutes - 1);
        Assert.Equal((false, TimeSpan.FromMinutes(1)),
            (Placement<AdFreeTicket>().IsReady, Placement<AdFreeTicket>().Pause));
        // One minute was left, so this goes one minute past the end of the cooldown.
        Now += TimeSpan.FromMinutes(2);
        Assert.True(Placement<AdFreeTicket>().IsReady);
    }

    [Fact]
    public void Skipped_ads_do_not_start_the_cooldown_of_free_tickets_and_block_game_rewinds()
    {
        StartAds();
        new ZimoClubEarlyBirdBundlePlayerData
        {
            IsActive = true, BundleResetDate = Now.AddDays(9), PerkSet = { FreeAdSkipPerkAmount = 2 },
        }.Save();
        (DateTime, DateTime) ReadTimes() => (EventsManager.Get<EndlessEventController>().PlayerData.lastAdClaimedTicket,
            EventsManager.Get<ZimodokuEventController>().PlayerData.lastAdRewind);

        AdPlacementBase[] placements = [Placement<AdFreeTicket>(), Placement<AdZimodokuRewind>()];
        foreach (var offer in placements) offer.ProceedWithoutAd(() => { }, "test");
        // Both times still have their default value, so going on without an ad wrote neither of
        // them.
        Assert.Equal(default, ReadTimes());
        foreach (var offer in placements) WatchAds(offer);
        // The ticket's time is compared with DateNow and the rewind's with DateUtcNow, so the
        // order must match that of ReadTimes. Exact equality needs a clock that stands still
        // meanwhile.
        Assert.Equal((Util.DateNow, Util.DateUtcNow), ReadTimes());
    }

    /// <summary>
    /// A country's own group replaces the default one as a whole, even for video ads that it doesn't mention.
    /// </summary>
    [Theory]
    [InlineData("FR", 0)]
    [InlineData("de", 7)]
    [InlineData("JP", 9)]
    [InlineData(null, 9)]
    public void Video_ad_limits_depend_on_the_country(string? country, int cap)
    {
        // "FR" finds the group "fr" whatever the case, and its empty Config gives 0 instead of the
        // default 9. "de" finds its 7 although a null stands before "DE" in the list. "JP" and a
        // missing country fall back to 9.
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
        // Hands the limits to the placements, so the country and the groups must be set before it.
        Ads.Init();
        Assert.Equal(cap, Placement<AdFreeTime>().DailyCap);
    }

    /// <summary>Without a limit players could collect the video ad's reward again and again.</summary>
    [Fact]
    public void Every_rewarded_video_ad_has_a_daily_limit()
    {
        StartAds();
        // Goes through the subclasses instead of a written list, so a new placement is checked
        // without a change here.
        foreach (var type in Subclasses.Of<AdPlacementBase>())
        {
            var offer = (AdPlacementBase)SaveSystem.RecordOf(type);
            // Placements without a key are left out. The type's name is the message, so that a
            // failure tells which placement has no limit.
            if (offer.Key != null) Assert.True(offer.DailyCap > 0, type.Name);
        }
    }

    /// <summary>
    /// Two rules work together under a limit of 2. The second Feed is refused although one ad is
    /// left, because each kind gets one a day. Play then uses up the limit, so Clean is refused
    /// although its kind had none yet.
    /// </summary>
    [Fact]
    public void Each_kind_of_pet_quest_can_be_sped_up_by_ad_once_a_day()
    {
        StartAds();
        var offer = Placement<AdRavudadeQuestSpeedUp>();
        SetLimits(offer, dailyCap: 2);
        Assert.Equal("paid", WatchAdFor(RavudadeQuestType.Feed));
        Assert.Equal("not", WatchAdFor(RavudadeQuestType.Feed));
        Assert.Equal("paid", WatchAdFor(RavudadeQuestType.Play));
        Assert.Equal("not", WatchAdFor(RavudadeQuestType.Clean));
        Now += UntilTomorrow;
        Assert.True(offer.For(RavudadeQuestType.Feed).IsReady);

        string WatchAdFor(RavudadeQuestType quest)
        {
            // Answers are appended, so a second answer would show up as "paidpaid" or "paidnot".
            // They must come before ShowAd returns, because nothing waits for them.
            string answer = "";
            DebugLogger.GetDebugSettings().Unlocked = DebugLogger.SkipAds = true;
            offer.ShowAd(quest, () => answer += "paid", () => answer += "not");
            return answer;
        }
    }

    /// <summary>
    /// A limit of 0 from the configuration counts as none, so the last row falls back to 2 like the
    /// first.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 2)]
    [InlineData(true, 5, 5)]
    [InlineData(true, 0, 2)]
    public void Free_jello_ads_are_limited_to_two_a_day_unless_the_country_has_its_own_limit(bool isLimited, int cap,
        int times)
    {
        Player.AcceptTC();
        Player.EventConfigData.Init();
        Player.EventConfigData.GeosAdPlacementConfig = new();
        Ads.Init();
        var offer = Placement<AdFreeZimodokuJello>();
        // The session limit equals the daily one, so that it can't end the offer earlier.
        if (isLimited) SetLimits(offer, cap, sessionCap: cap);
        WatchAds(offer, times - 1);
        // Stops one ad short of the limit: with a limit of 5, four are used and one is left. There
        // is no reset time as long as an ad is left.
        Assert.Equal((1, times, null), (offer.AdsLeft, offer.AdsCap, offer.GetLimitResetTime()));
        WatchAds(offer);
        // The last ad brings a reset time, the next midnight by the server's clock.
        Assert.Equal((0, false, Player.GetServerTime().Date.AddDays(1)),
            (offer.AdsLeft, offer.IsReady, offer.GetLimitResetTime()));
    }
}
