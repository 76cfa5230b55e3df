/// <summary>Each popup that opens is reported: where it opened, why, and what it is about.</summary>
public sealed class ShowPopupTests : EventTestBase
{
    /// <summary>
    /// One line for each ShowPopupEvent, added by the listener in Begin. xUnit creates a new
    /// instance for each test case, so the list starts empty.
    /// </summary>
    private readonly List<string> reports = [];

    private void Begin()
    {
        BeginAllEvents();
        Game.Listen(AnalyticsController.Instance.OnSendEvent, (analyticsEvent, _) =>
        {
            if (analyticsEvent is not ShowPopupEvent) return;
            // This order fixes the order of words in the expected strings. An empty value still
            // gets its separators, so two spaces at the end of "ZimodokuEvent None None None  "
            // mean an empty reason, followed by the start of popup_spec.
            string[] parameters =
                ["popup", "popup_group", "popup_placement", "popup_placement_type", "reason", "popup_spec"];
            reports.Add(string.Join(' ',
                parameters.Select(name => analyticsEvent.Parameters.First(one => one.Name == name).Value)));
        });
    }

    /// <summary>
    /// Expected texts are only prefixes. A space at the end closes the reason, so a longer reason
    /// fails, while the popup_spec after it may be anything. Where a spec is given, as in
    /// "seasonal_collection_", its own ending stays open.
    /// </summary>
    [Theory]
    [InlineData("zodede_dariduri_rework",
        "ZodedeDariduriRework Update Enter Event Enter_event_update_zodede_dariduri_v2 ")]
    [InlineData("weekly_leaderboard",
        "ShowLeaderboards Rewarding Enter Daily Enter_daily_rewarding_weekly_leaderboard ", PopupPlacement.Level)]
    [InlineData("zimodoku", "ZimodokuEvent None None None  ")]
    [InlineData("rush_hour", "RushHour Update Level Event Level_event_update_rush_hour rank_1", PopupPlacement.Level)]
    [InlineData("advent_calendar_start", "AdventCalendarStart Update Enter Event "
        + "Enter_event_update_advent_calendar_start christmas_advent_calendar")]
    [InlineData("seasonal_collection_main",
        "SeasonalCollectionEvent Basic Basic None seasonal_collection_main seasonal_collection_")]
    public void A_popup_that_opens_by_itself_is_reported_with_its_reason_and_placement(
        string popupName, string expected, PopupPlacement placement = PopupPlacement.Enter)
    {
        Begin();
        EventsManager.RushHourController.StartTournament();
        // The placement is set before Run, because the report made on opening has to contain it.
        new InteractionQueuedPopup(PopupQueue.Instance.Get(popupName)!) { popupPlacement = placement }.Run();
        Assert.StartsWith(expected, reports.Single());
    }

    /// <summary>
    /// A row with a second text expects two reports from one press, in that order.
    /// </summary>
    [Theory]
    [InlineData(EventName.RadiviRozo, "RadiviRozo Basic Basic None flower_fest_leaderboard ")]
    [InlineData(EventName.LavaEvent, "LavaEventIntro None None None  ")]
    [InlineData(EventName.AdventCalendar, "AdventCalendarStart None None Event  christmas_advent_calendar")]
    [InlineData(EventName.ZimoClubEarlyBirdBundle, "ZimoClub None Map Event  ",
        "ZimoClub None None None  ")]
    public void Popups_opened_by_map_buttons_are_reported_with_the_expected_parameters(EventName eventName,
        string first, string? second = null)
    {
        Begin();
        EventsManager.Instance.Find(eventName)!.Open();
        string[] told = second == null ? [first] : [first, second];
        // Zip stops at the shorter list, so without this count a missing or surplus report would
        // go unnoticed.
        Assert.Equal(told.Length, reports.Count);
        Assert.All(told.Zip(reports), pair => Assert.StartsWith(pair.First, pair.Second));
    }

    /// <summary>The report tells a chest that a team fills from one that the player fills alone.</summary>
    [Theory, InlineData(true, "solo"), InlineData(false, "team")]
    public void The_treasure_chest_popup_report_says_solo_or_team(bool isSolo, string told)
    {
        Begin();
        var chest = Event<TreasureChestController>();
        chest.MarkIntroSeen();
        chest.ChooseMode(isSolo);
        // Empties the queue first, so that RunNext runs what UpdateRun adds and not an interaction
        // that was already waiting.
        Game.ClearMapInteractions();
        chest.UpdateRun();
        Game.MapInteractionQueue.RunNext();
        Assert.Contains($"None_event_update_treasure_chest_{told}", reports.Single());
    }

    /// <summary>
    /// Some popups name the failed purchase when the network is missing, others when the store refuses it.
    /// </summary>
    [Theory]
    [InlineData(PopupType.Shop, "purchase_failed", ""), InlineData(PopupType.SuperSale, "", "purchase_failed")]
    [InlineData(PopupType.None, "", "")]
    public void The_info_popup_report_names_a_failed_purchase_depending_on_the_seller(PopupType seller, string offline,
        string refused)
    {
        Begin();
        // The seller stays open beneath the info popup during both failures, as keepsPopup is
        // true. With None there is no seller at all.
        if (seller != PopupType.None) PopupManager.Instance.ShowPopupNow(seller);
        foreach (var (tell, name) in new (Action, string)[]
        {
            (() => PurchaseManager.ShowOffline(keepsPopup: true), offline),
            (() => PurchaseManager.ShowFailure(StoreFailureReason.PaymentDeclined, keepsPopup: true), refused),
        })
        {
            // Also drops the seller's own report, so that Single sees only the info popup.
            reports.Clear();
            tell();
            // A named failure changes the group and the placement type too: "Info Basic None Info
            // purchase_failed " instead of "Info None None None  ".
            Assert.Equal(name == "" ? "Info None None None  " : $"Info Basic None Info {name} ", reports.Single());
            // The info popup must be gone before the second failure, which has to open a new one
            // to be reported.
            PopupManager.Instance.RemovePopupByType(PopupType.Info);
            Host.Run(2);
        }
    }
}
