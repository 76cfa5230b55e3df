/*
 * Adds two test buttons for ads to the LiveOps page. One sets a flag that the next rewarded ad
 * uses up. The other rewrites the interstitial config, the player's attribution, the saved ad
 * counters and the payer state together, so that they agree with each other, and then lets
 * RemoveAdsController check again.
 */
namespace Zimoweave;

/// <summary>Shows films to whoever tries the game out, also those that players are spared.</summary>
public sealed class AdTesters : TestersRows
{
    private const string TestCampaignName = "InterstitialTest", TestCampaignId = "interstitial_test_id";

    public override void Fill(TestersPages pages)
    {
        pages.LiveOps.Button(21, "House Ad On Next Watch", () => AdsController.Instance.ForceHouseAdOnce = true);
        pages.LiveOps.Button(22, "Enable Interstitials", EnableInterstitialsForTesting);
    }

    /// <summary>From now on films come between levels, as often as the server's limits allow, or each time.</summary>
    public static void EnableInterstitialsForTesting()
    {
        var config = Player.EventConfigData.InterstitialAdConfig ??= new();
        (config.KillSwitch, config.CampaignTargetingKillSwitch, config.MinLevel) = (false, false, 0);
        // AdsController grants coins for an interstitial if the reward is above 0, so 0 or less
        // becomes 10 here, while a reward of 5 stays.
        if (config.CoinReward < 1) config.CoinReward = 10;
        config.DayZeroFirstSession ??= new();
        config.DayZeroOtherSessions ??= new();
        config.DayOnePlusSessions ??= new();
        config.CampaignNames = With(config.CampaignNames, TestCampaignName);
        config.CampaignIds = With(config.CampaignIds, TestCampaignId);
        config.Platforms = With(config.Platforms, InterstitialRules.GetPlatformName);
        // Fills in offers if the list is null; an empty list stays empty.
        config.DefaultRemoveAdsOffers ??= [.. new[] { "nap_t1_1", "nap_t1_2", "nap_t1_3" }.Select(id =>
            new RemoveAdsOffer { ProductId = id, Rewards = PurchaseController.Instance.GetProductData(id)!.rewards })];
        // Gives the player the same campaign name and id that were just added to the config's
        // lists, so both sides match.
        AttributionManager.Instance.ApplyServerAttribution(new Dictionary<string, string>
        {
            ["afServerCampaign"] = TestCampaignName, ["afServerCampaignId"] = TestCampaignId,
        });

        // This is the saved record that AdsController also reads, so the cleared counts affect the
        // next decision about an ad.
        var seen = AdsController.Interstitials;
        (seen.dailyAdsShown, seen.sessionAdsShown, seen.lastAdShownAt) = (0, 0, default);
        (seen.levelsPassedSinceAd, seen.levelsFailedSinceAd) = (0, 0);
        seen.totalAdsShown = Math.Max(1, seen.totalAdsShown);           // who has seen one may buy that there are none
        seen.Save();
        MakePlayerNonPayer();
        EventsManager.Get<RemoveAdsController>().Check();
    }

    /// <summary>
    /// Returns the same list if it already holds the entry, so pressing the button again adds no
    /// duplicate; null becomes a list of one.
    /// </summary>
    private static List<string> With(List<string>? list, string one) =>
        InterstitialRules.Holds(list, one) ? list! : [.. list ?? [], one];

    private static void MakePlayerNonPayer()
    {
        if (!Player.HasEverPaid) return;
        Player.PurchaseHistorySave.PurchaseLogModels = [];
        Player.PurchaseHistorySave.Save();
        Player.Settings.payer = false;
        Player.Settings.Save();
        var web = WebServiceController.Instance;
        web.Request(web.SavePlayerSettings("purchaseHistory"));
    }
}
