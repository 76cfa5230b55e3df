/*
 * Checks which offer a player gets from their own install date, purchases and cohort. The tests
 * write these facts into the player's settings or records, move the clock, let a controller or a
 * record make its choice, and then read the result back. The facts have to be in place before that
 * choosing call, because each check compares only what the call left behind. Most state lives in
 * saved records, so some tests restart the game or merge a server copy halfway to see whether the
 * choice survives.
 */
using Newtonsoft.Json.Linq;

/// <summary>Offers that go by the player's own days, not by the calendar: who gets which one, and when.</summary>
public sealed class PersonalOfferTests : EventTestBase
{
    /// <summary>
    /// Looked up anew at each use, so after a restart it gives the current record and not one kept
    /// from before.
    /// </summary>
    private static WelcomePackSave Pack => Player.WelcomePackSave;
    private static ReconversionOfferPlayerData Record => SaveSystem.GetData<ReconversionOfferPlayerData>();

    /// <summary>
    /// xUnit creates the class anew for each test case, so each one starts with the configuration
    /// loaded.
    /// </summary>
    public PersonalOfferTests() => Player.EventConfigData.Init();

    /// <summary>
    /// A player who had the game before there were welcome packs gets the pack that fits their day, or none.
    /// </summary>
    [Theory, InlineData(2, "nwelcome_0", 24), InlineData(4, "nwelcome_1", 48), InlineData(6, "nwelcome_2", 48),
        InlineData(8, "nwelcome_0", 0)]
    public void Existing_players_get_the_welcome_pack_for_their_days_since_install(int days, string pack, int hoursLeft)
    {
        Player.Settings.firstInstallTriggered = false;
        // The expected hours put the ends of the packs at days 3, 6 and 8: day 2 + 24 h, day 4 +
        // 48 h, day 6 + 48 h. On day 6 itself the third pack already runs, so an end belongs to
        // the next pack.
        Player.Settings.installTimestamp = Util.DateNow.AddDays(-days).Ticks;
        Event<WelcomePackController>().UpdateRun();
        // On day 8 the record still names nwelcome_0 although everything is finished, so the name
        // alone doesn't tell whether a pack runs.
        Assert.Equal((pack, hoursLeft == 0), (Pack.CurrentPack?.name, Pack.WelcomePackFinished));
        // The tolerance is in hours: 0.001 h is 3.6 seconds, enough for the time that the test
        // itself takes.
        if (hoursLeft > 0) Assert.Equal(hoursLeft, (Pack.ExpirationDate - Util.DateNow).TotalHours, 1e-3);
    }

    /// <summary>
    /// Until the pack's popup has opened by itself, a pack of another list may replace it. The days that are left stay
    /// the same.
    /// </summary>
    [Theory, InlineData(false, "ngold_1"), InlineData(true, "nwelcome_0")]
    public void A_new_list_of_welcome_packs_applies_only_if_no_pack_was_seen_yet(bool hasSeen, string pack)
    {
        Event<WelcomePackController>().UpdateRun();
        var ends = Pack.ExpirationDate;
        // This call is the only difference between the two cases, so it does more than ask: after
        // it the pack counts as seen and is kept.
        if (hasSeen) Assert.True(PopupQueue.Instance.IsDue(PopupQueue.Instance.Get("nwelcome")!));
        Player.Settings.firstInstallTriggered = false;
        // Copies the lists that exist and adds one, so the pack in use is still listed and only
        // the choice of list changes.
        Player.EventConfigData.SegmentedWelcomePacks = new(Player.EventConfigData.SegmentedWelcomePacks!)
        {
            ["spring"] =
            [
                new()
                {
                    name = "ngold_1", durationHours = 72, SegmentationConditions = new() { IsFirstInstall = true },
                },
            ],
        };
        ConfigVariables.WelcomePackCurrentConfig = "spring";
        // The second run shows that the result is stable and that the pack isn't exchanged again.
        for (int i = 0; i < 2; i++) Event<WelcomePackController>().UpdateRun();
        Assert.Equal(pack, Pack.CurrentPack!.name);
        // The new pack would last 72 hours from now, but it must take over the end of the pack it
        // replaces.
        Assert.Equal(ends, Pack.ExpirationDate, TimeSpan.FromSeconds(1));
    }

    [Fact]
    public void The_welcome_pack_is_hidden_in_the_first_session_until_level_18_is_won()
    {
        Event<WelcomePackController>().UpdateRun();
        SessionManager.isFirstSession = true;
        // 17 and 18 are the two sides of the limit. No update runs between the checks, so
        // ShownInUi has to follow the level by itself.
        Player.LastPassedLevel = 17;
        Assert.False(Pack.ShownInUi);
        Player.LastPassedLevel = 18;
        Assert.True(Pack.ShownInUi);
    }

    /// <summary>The daily offer comes at once, even if the last pack ended while the game was closed.</summary>
    [Fact]
    public void The_daily_offer_starts_right_after_the_last_welcome_pack()
    {
        Event<WelcomePackController>().UpdateRun();
        Assert.False(Event<DailyOfferController>().isEventActive);
        Pack.SegmentationLevel = 2;
        Pack.Save();
        // Nothing updates between this jump and the restart, so the end of the pack is first
        // noticed by the new session.
        Now = Now.AddDays(4);
        QuitAndRestart();
        Player.EventConfigData.Init();
        Player.Settings.firstInstallTriggered = false;
        // One pass has to do both: finish the pack and start the daily offer.
        MapChecks.CheckForEvents();
        Assert.Equal((true, true), (Pack.WelcomePackFinished, Event<DailyOfferController>().isEventActive));
    }

    [Fact]
    public void The_reconversion_offer_lasts_three_days_and_then_pauses_for_weeks()
    {
        var tea = Event<ReconversionOfferController>();
        tea.UpdateRun();
        Assert.False(tea.isEventActive);  // this offer isn't for new players
        Player.Settings.installTimestamp = Util.DateNow.AddDays(-22).Ticks;
        tea.UpdateRun();
        Assert.Equal((true, "loyaltypack_1"), (tea.IsOnMap, tea.Sale!.productId));

        string copy = Record.WriteForServer();  // the copy leaves out everything that is false or zero
        Assert.Null(JObject.Parse(copy)["ended"]);
        // Overwrites the local record with an empty one, so what is found after the merge can only
        // come from the copy.
        new ReconversionOfferPlayerData().Save(saveOnline: false);
        EventRecords.MergeServerCopies(new() { ["ReconversionOffer"] = copy });
        // "ended" is missing in the copy and has to be read as false, or the merge would end a
        // running offer.
        Assert.Equal((false, "loyaltypack_1", true), (Record.ended, Record.CurrentOffer!.name, tea.isEventActive));

        ConfigVariables.ReconversionOfferKillswitch = 1;  // a running offer goes on, but no new one begins
        tea.UpdateRun();
        Assert.True(tea.isEventActive);
        ConfigVariables.ReconversionOfferKillswitch = 0;
        // One hour more than the three days (72 h) that the offer lasts.
        AdvanceTime(TimeSpan.FromHours(73));
        Assert.Equal((false, true), (tea.isEventActive, Record.ended));
        // Now 24 days and 1 hour have passed since the end, which is still too early. Two days
        // later the offer is back, so the pause ends somewhere between these two moments.
        AdvanceTime(TimeSpan.FromDays(24));
        tea.UpdateRun();
        Assert.False(tea.isEventActive);
        AdvanceTime(TimeSpan.FromDays(2));
        tea.UpdateRun();
        Assert.True(tea.isEventActive);

        // A purchase ends the offer at once, without waiting for the three days, and raises the
        // player's segmentation level to 1.
        tea.OnSold(new("", "loyaltypack_1", [], 0, "", details: tea.Sale!.details));
        Assert.Equal((false, 1), (tea.isEventActive, Player.SegmentationLevel));
    }

    /// <summary>Whatever the server's lists contain, there is an offer for today.</summary>
    [Fact]
    public void The_daily_offer_stays_the_same_all_day_and_has_a_fallback()
    {
        var (store, today) = (Player.EventConfigData, Player.DailyOfferSave);
        today.CheckForDailyOffer();
        Assert.Equal("ndailyoffer_0", today.currentDailyOffer!.ProductId);
        // The purchase would lead to another offer, but today's is already chosen. It counts only
        // from the next day on.
        Player.PurchaseHistorySave.PurchaseLogModels = [new("pack", 15, Util.DateUtcNow)];
        today.CheckForDailyOffer();
        Assert.Equal("ndailyoffer_0", today.currentDailyOffer.ProductId);
        AdvanceTime(TimeSpan.FromDays(1));
        today.CheckForDailyOffer();
        Assert.Equal(("ndailyoffer_2", 2, "dailyoffer_2"),
            (today.currentDailyOffer.ProductId, today.segmentedIndex, today.GetPopupSpec()));

        Player.Settings.NewUserCohortPlayerData = new(1, true) { UniqueId = Player.UniqueID };
        // Keeps the entries 0 and 1, so yesterday's index 2 no longer exists in this list.
        store.DailyOfferBaseSegmentation = [.. store.DailyOfferBaseSegmentation![..2]];
        AdvanceTime(TimeSpan.FromDays(1));
        today.CheckForDailyOffer();
        Assert.Equal(("ndailyoffer_new_1", "base"), (today.currentDailyOffer.ProductId, today.segmentSource));

        // Unlike the purchase above, this switch replaces the offer on the same day: no time
        // passes before the check.
        ConfigVariables.DailyOfferSegmentationKillswitch = 2;
        today.CheckForDailyOffer();
        Assert.Equal((2500, "own"), (today.currentDailyOffer.Rewards[0].amount, today.segmentSource));
    }

    /// <summary>The player's own offers open without a network. The others only say that there is none.</summary>
    [Theory]
    [InlineData(EventName.WelcomePack, PopupType.WelcomePack), InlineData(EventName.DailyOffer, PopupType.DailyOffer)]
    [InlineData(EventName.ReconversionOffer, PopupType.Info), InlineData(EventName.SuperSale, PopupType.Info)]
    public void Only_the_welcome_pack_and_the_daily_offer_open_offline(EventName name, PopupType opens)
    {
        Event<WelcomePackController>().UpdateRun();
        Event<DailyOfferController>().UpdateRun();
        // Set only after both controllers have run, so their offers are already there when the
        // network goes.
        Device.Instance.IsOnline = () => false;
        EventsManager.Instance.Find(name)!.Open();
        Assert.Equal(opens, PopupManager.Instance.GetCurrentPopupType());
    }

    [Fact]
    public void Testers_can_restart_the_welcome_packs()
    {
        Pack.WelcomePackFinished = true;
        Player.Settings.firstInstallTriggered = false;
        Assert.True(Pack.RestartPacks());
        // The restart is judged by the next update, which has to hand out the first pack again and
        // put it on the map.
        Event<WelcomePackController>().UpdateRun();
        Assert.Equal(("nwelcome_0", true), (Pack.CurrentPack!.name, Event<WelcomePackController>().IsOnMap));
    }
}
