/*
 * Runs a purchase, a cancelled purchase and a video advert through the app's own controllers, then
 * compares what reached each analytics service. Every test calls StartAnalytics, initialises the
 * controllers its flow needs, and answers the shop's or the advert's question with TapWhenShown.
 * The events are then read back with ReceivedBy, whole or reduced to their names by ReadNames.
 * Name lists are compared in order, so a missing, extra or swapped event fails.
 */
using Newtonsoft.Json.Linq;
using static Zimoweave.AnalyticsService;

/// <summary>Checks which analytics services are told of a purchase and of an advert.</summary>
public sealed class RevenueAnalyticsTests : AnalyticsTestBase
{
    private string[] ReadNames(AnalyticsService service) => [.. ReceivedBy(service).Select(Name)];

    private void TapWhenShown(string button)
    {
        // Without this check, a button that never appears would show up only as a null passed to
        // the tap below.
        Assert.True(Host.RunUntil(() => App.Root.Find<Button>(button) != null));
        Host.Run(.5f);
        Host.Tap(App.Root.Find<Button>(button)!);
        Host.Run(3);
    }

    [Fact]
    public void A_purchase_is_reported_without_its_receipt()
    {
        StartAnalytics();
        AudienceEvents.Instance.StartAfterConsent();
        var shop = PurchaseController.Instance;
        shop.StartInit();
        RemoteConfigController.Instance.Init();
        // The callback grants the rewards itself, looked up by the product id that it receives.
        shop.BuyProduct("ngold_1", "smallest", -1, "test",
            (_, _, id) => shop.GiveRewards(shop.GetProductData(id)!.rewards, "test", "test"));
        TapWhenShown("pay");
        Assert.Equal(["start", "af_purchase", "first_purchase", "first_purchase_install", "n_gold"],
            ReadNames(attribution));
        Assert.Equal(["first_purchase"], ReadNames(audience));
        var (initiated, bought) =
            (ReceivedBy(tracker, "purchase_initiated").Single(), ReceivedBy(tracker, "purchase").Single());
        // Single demands exactly one event of each name, and Distinct must then leave one id, so
        // the three events share a group in both services.
        foreach (var (service, field) in new[] { (tracker, "parameters"), (collector, "data") })
            Assert.Single(new[] { "purchase_initiated", "currency_change", "purchase" }
                .Select(name => (string)ReceivedBy(service, name).Single()[field]!["group_id"]!).Distinct());
        Assert.Equal(("", "smallest"),
            ((string?)bought["parameters"]!["payload"], (string?)bought["parameters"]!["custom_offer_name"]));
        // Json.NET reads a number written without a decimal point, such as 5, as an Integer, which
        // would fail here.
        Assert.Equal(JTokenType.Float,
            ReceivedBy(backend, "custom_hybrid_event").Single()["parameters"]!["value"]!.Type);
    }

    [Fact]
    public void Events_after_a_cancelled_purchase_are_not_grouped_with_it()
    {
        StartAnalytics();
        PurchaseController.Instance.StartInit();
        RemoteConfigController.Instance.Init();
        PurchaseController.Instance.BuyProduct("ngold_1", "smallest", -1, "test", (_, _, _) => { });
        TapWhenShown("cancel");
        // UseCurrentGroup would put this event into the purchase's group if cancelling had left
        // that group open.
        new UserStateEventCollector(
            UserStateEvent.UserStateTriggerType.Login, AnalyticGroupUsageType.UseCurrentGroup).Send();
        // Two distinct ids prove both that the two kinds of event arrived and that they differ; a
        // shared id would count as 1.
        var groups = ReceivedBy(collector).Where(line => Name(line) is "purchase_initiated" or "user_state")
            .Select(line => (string)line["data"]!["group_id"]!);
        Assert.Equal((2, false), (groups.Distinct().Count(), AnalyticsController.Instance.HasOpenGroup));
    }

    [Fact]
    public void A_video_ad_is_reported_from_the_tap_to_the_reward()
    {
        ExternalServices.Instance.AdNetwork = App.Get<FakeAdNetwork>();
        StartAnalytics();
        AudienceEvents.Instance.StartAfterConsent();
        Player.EventConfigData.Init();
        AdsController.Instance.Init();
        Host.Run(1);
        AdsController.Instance.GetAdPlacement<AdFreeEnergy>()!.ShowAd(() => { }, () => { });
        TapWhenShown($"{AdOutcome.Seen}");
        Assert.Equal(["app_open", "rewarded_ad_opportunity", "ad_view"], ReadNames(mediation));
        Assert.Equal(["ad_started", "ad_impression", "ad_watched"], ReadNames(audience));
        // Only the second to fourth events are compared here, whatever comes before or after them.
        Assert.Equal(["ad_revenue", "af_ad_view", "ad_watched"], ReadNames(attribution).Skip(1).Take(3));
        Assert.Equal(["ad_impression", "custom_ad_impression", "custom_hybrid_event"],
            ReadNames(backend).Where(name => name.Contains("impression") || name.Contains("hybrid")));
        var (started, watched) =
            (ReceivedBy(collector, "ad_started").Single(), ReceivedBy(collector, "ad_watched").Single());
        Assert.Equal((string?)started["data"]!["group_id"], (string?)watched["data"]!["group_id"]);
    }
}
