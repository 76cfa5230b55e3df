/*
 * Fills two pages of the debug menu with rows that report on ads and change the state behind them.
 * The handlers write straight into live objects: the interstitial config, the attribution fields,
 * the saved counters and the geo test flag. The longest path is EnableInterstitialsForTesting,
 * which gets or builds a config, loosens its rules, gives the player a matching test campaign,
 * resets the counters and clears the purchases before it updates the offer to remove ads. The
 * toggle that ignores campaigns needs a config, so without a pulled one Enable Interstitials has
 * to be pressed first.
 */
namespace Zimoweave;

/// <summary>
/// The rows of the debug menu about ads. They can also show ads that the player would normally not get.
/// </summary>
public sealed class AdDebugRows : DebugRows
{
    /// <summary>
    /// Both values are written to two places: into the config's campaign lists by
    /// AllowInterstitials, and into the player's attribution by EnableInterstitialsForTesting. The
    /// places have to agree, or the player would not belong to a listed campaign.
    /// </summary>
    private const string TestCampaignName = "InterstitialTest", TestCampaignId = "interstitial_test_id";

    private static AdsController Ads => AdsController.Instance;
    private static AttributionManager Attribution => AttributionManager.Instance;

    public override void Fill(DebugPages pages)
    {
        var page = pages.LiveOps;
        page.Button(20, "Log Vedarudo Ad Config", AdReports.LogVedarudoAdConfig);
        page.Button(21, "House Ad On Next Watch", () =>
        {
            Ads.ForceHouseAdOnce = true;
            Log.Error("[HouseAd] the next rewarded ad will play the in house ad.");
        });
        page.Button(22, "Enable Interstitials", () =>
        {
            EnableInterstitialsForTesting();
            // Runs after the changes, so the report shows the state that they produced.
            AdReports.LogVedarudoAdConfig();
        });
        page.Text(23, "Set AF Campaign Name", SetCampaignName, stays: true);
        page.Text(24, "Set AF Campaign Id", SetCampaignId, stays: true);
        // Comparing with true makes a missing config show as off. The value is read while the page
        // is filled, not when the row is pressed.
        page.Toggle(25, "Interstitials Ignore Campaign",
            AdInterstitial.GetConfig()?.CampaignTargetingKillSwitch == true, IgnoreCampaign, stays: true);
        page.Toggle(26, "Vedarudo Geo Test", ConfigVariables.GeoAdPlacementGroupOneTestActive,
            isOn => ConfigVariables.GeoAdPlacementGroupOneTestActive = isOn, stays: true);
        page.Button(27, "Inject Fake Vedarudo Ad Config", InjectFakeVedarudoAdConfig);

        pages.Utility.Toggle(12, "Skip Ads", DebugLogger.SkipAds, isOn =>
        {
            Log.Error($"Skip Ads {isOn}");
            DebugLogger.SkipAds = isOn;
        });
        // The text is built inside the lambda, so it describes the state at the moment of the
        // press.
        pages.Utility.Button(13, "Ad Mediations Debuger",
            () => DebugTool.Instance.ShowDebugPopup("Ads", AdReports.DescribeInterstitials()));
        pages.Utility.Button(19, "Clear Consent", () =>
        {
            Player.Settings.googleConsentAnswered = false;
            Player.Settings.Save();
        }, stays: true);
        // A method group evaluates its target at once, so this row keeps the PersistentData object
        // that exists while Fill runs. The lambdas above look their objects up when they are
        // called.
        pages.Utility.Toggle(20, "Enable Consent Region", SaveSystem.GetData<DebugSave>().ConsentEnabled,
            DebugTool.Instance.PersistentData.SetConsentEnabled, stays: true);
    }

    // ---- players who came through an ad campaign
    /// <summary>Sets the campaign that brought the player. An empty text removes it.</summary>
    private static void SetCampaignName(string typed)
    {
        // Trimming turns a text of only spaces into an empty one. The value has to be stored
        // before the attribution is marked as settled and before the log line judges the
        // targeting.
        Attribution.AFCampaignName = typed.Trim();
        Attribution.MarkAttributionSettled();
        LogCampaign("campaign", Attribution.AFCampaignName);
    }

    /// <summary>
    /// Changes only the id. The campaign name keeps its value, just as SetCampaignName leaves the
    /// id alone.
    /// </summary>
    private static void SetCampaignId(string typed)
    {
        Attribution.AFCampaignId = typed.Trim();
        Attribution.MarkAttributionSettled();
        LogCampaign("campaignId", Attribution.AFCampaignId);
    }

    /// <summary>
    /// Asks InterstitialRules again after each change, so the tester sees at once whether the typed
    /// value made the player targeted.
    /// </summary>
    private static void LogCampaign(string label, string value)
    {
        bool isTargeted = InterstitialRules.IsTargetedCampaign(AdInterstitial.GetConfig());
        Log.Error($"[AFCampaignOverride] {label}='{value}' targeted={isTargeted}");
    }

    /// <summary>
    /// The flag lives on the config object, so without a config there is nothing to switch: the
    /// method then logs a hint and changes nothing.
    /// </summary>
    private static void IgnoreCampaign(bool isOn)
    {
        if (AdInterstitial.GetConfig() is not { } config)
        {
            Log.Error("[CampaignTargetingKillSwitch] no InterstitialAdConfig pulled yet - hit Enable Interstitials "
                + "first.");
            return;
        }
        // Written before the log line reads IsFeatureEnabled, so that the line shows the state
        // after the switch.
        config.CampaignTargetingKillSwitch = isOn;
        Log.Error($"[CampaignTargetingKillSwitch] killed={isOn} featureEnabled="
            + AdsController.Interstitials.IsFeatureEnabled);
    }

    // ---- interstitials
    /// <summary>Turns interstitials on, with the server's limits if there are any.</summary>
    public static void EnableInterstitialsForTesting()
    {
        if (Player.EventConfigData.InterstitialAdConfig is not { } config)
        {
            Log.Error("[EnableInterstitials] no remote InterstitialAdConfig - built a local test one.");
            config = new();
            // The new config is stored while it is still empty. AllowInterstitials then changes
            // this same object, so it needs no second assignment.
            Player.EventConfigData.InterstitialAdConfig = config;
        }
        AllowInterstitials(config);
        // The name, id and status are all in place before MarkAttributionSettled is called, the
        // same order as in the rows that set a single value.
        Attribution.AFCampaignName = TestCampaignName;
        Attribution.AFCampaignId = TestCampaignId;
        Attribution.AFStatus = AttributionManager.NonOrganic;
        Attribution.MarkAttributionSettled();
        ResetCounts();
        MakePlayerNonPayer();
        var removeAds = EventsManager.Get<RemoveAdsController>();
        // Comes after the config, the counters and the payer state have changed, so the event is
        // updated from the new values. The log reads isEventActive only afterwards and prints 1 or
        // 0.
        removeAds.UpdateRun();
        Log.Error($"[EnableInterstitials] refreshed {(removeAds.isEventActive ? 1 : 0)} remove ads icon(s) | "
            + $"totalShown={AdsController.Interstitials.totalAdsShown}");
    }

    /// <summary>Changes the server's rules so that the player gets interstitials.</summary>
    private static void AllowInterstitials(InterstitialAdConfig config)
    {
        // Changes the passed object in place. The switches and the minimum level are overwritten,
        // while the slots, the offers and a positive coin reward from the server are kept.
        config.KillSwitch = false;
        config.CampaignTargetingKillSwitch = false;
        config.MinLevel = 0;
        // A reward of 0 or less becomes 10, while a reward of 5 stays 5.
        if (config.CoinReward < 1) config.CoinReward = 10;
        // Only missing slots are created. A slot that the server sent keeps its caps and cooldown,
        // so these limits still hold during the test.
        config.DayZeroFirstSession ??= new();
        config.DayZeroOtherSessions ??= new();
        config.DayOnePlusSessions ??= new();
        // The result has to be assigned, because AddIfMissing returns a new list when it adds
        // something.
        config.CampaignNames = AddIfMissing(config.CampaignNames, TestCampaignName);
        config.CampaignIds = AddIfMissing(config.CampaignIds, TestCampaignId);
        config.Platforms = AddIfMissing(config.Platforms, InterstitialRules.GetPlatformName);
        // An empty list from the server counts as present and is kept. The ids must be known to
        // PurchaseController, because the rewards are read from its product data while the list is
        // built.
        config.DefaultRemoveAdsOffers ??= [.. new[] { "nap_t1_1", "nap_t1_2", "nap_t1_3" }.Select(id =>
            new RemoveAdsOffer { ProductId = id, Rewards = PurchaseController.Instance.GetProductData(id)!.rewards })];
    }

    /// <summary>
    /// Clears what was counted since the last ad, for the day and for the session, and saves it.
    /// The number of sessions today is left alone. The total is only raised to 1 if it is lower: 0
    /// becomes 1, but 7 stays 7.
    /// </summary>
    private static void ResetCounts()
    {
        var interstitials = AdsController.Interstitials;
        interstitials.dailyAdsShown = 0;
        interstitials.sessionAdsShown = 0;
        // The default time stands for "never shown", which is also how EcpmReport prints it.
        interstitials.lastAdShownAt = default;
        interstitials.levelsPassedSinceAd = 0;
        interstitials.levelsFailedSinceAd = 0;
        // Offers to remove ads need at least one ad.
        interstitials.totalAdsShown = Math.Max(1, interstitials.totalAdsShown);
        interstitials.Save();
    }

    /// <summary>
    /// Returns the same list if the text is in it. Otherwise it builds a new one and leaves the old
    /// one unchanged, with null taken as empty: null and "a" give ["a"].
    /// </summary>
    private static List<string> AddIfMissing(List<string>? list, string text) =>
        InterstitialRules.ContainsText(list, text) ? list! : [.. list ?? [], text];

    private static void MakePlayerNonPayer()
    {
        // A player who never paid is left untouched, so nothing is saved or sent for them.
        if (!Player.HasEverPaid) return;
        // The purchase history and the payer flag are in two separate saves, and both have to be
        // cleared and saved for the player to count consistently as a non-payer.
        Player.PurchaseHistorySave.PurchaseLogModels = [];
        Player.PurchaseHistorySave.Save();
        Player.Settings.payer = false;
        Player.Settings.Save();
        var web = WebServiceController.Instance;
        // The change does not stay on the device: a request goes to the web service too, after the
        // local data has been cleared.
        web.Request(web.SavePlayerSettings("purchaseHistory"));
        Log.Error("[EnableInterstitials] cleared the purchase history - this player is a non-payer now.");
    }

    // ---- the ad for throws of the die
    private static void InjectFakeVedarudoAdConfig()
    {
        // Checked before anything is changed, so a failure leaves the geo test flag as it was.
        if (Ads.GetAdPlacement<AdFreeVedarudoDice>() is not { } dice)
            throw new DebugRowException(
                "[VedarudoAdConfig] Cannot inject: AdFreeVedarudoDice not initialized (is AdsController ready?).");
        ConfigVariables.GeoAdPlacementGroupOneTestActive = true;
        // The counts are kept, so ads already watched today still count: after two of them, the
        // daily cap of 2 is used up.
        dice.ApplyConfig(new() { DailyCap = 2, SessionCap = 2, Cooldown = 1 }, resetsCounts: false);
        Log.Info("[VedarudoAdConfig] Injected fake config: DailyCap=2 SessionCap=2 Cooldown=1 MinLevel=0 (geo test "
            + "forced ON).");
        AdReports.LogVedarudoAdConfig();
    }
}
