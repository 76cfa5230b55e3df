/*
 * Fills debug pages with controls that change what segmentation depends on: the settings level,
 * purchase history and new user cohort. Granting a purchase or making an old user stores the
 * change first, then loads the offers again through Reload. Only in that callback is the offer
 * progress reset and a text from SegmentReports logged, so the text describes the new state. The
 * level row and cohort dropdown store their value without loading offers.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The rows of the debug menu that show and change the player's segment.</summary>
public sealed class SegmentDebugRows : DebugRows
{
    private static WebServiceController Web => WebServiceController.Instance;

    public override void Fill(DebugPages pages)
    {
        pages.Utility.Number(18, "Set segmentation level", SetLevel, ignores: IsEmpty);
        pages.LiveOps.Button(14, "Log onboarding events", ConfigVariables.LogOnboardingEventsConfigs);
        var page = pages.Dev;
        page.Text(5, "Grant Purchase (USD)", GrantPurchase, ignores: IsEmpty);
        page.Button(6, "Show Segmentation",
            () => DebugTool.Instance.ShowDebugPopup("Segmentation", SegmentReports.DescribeSegmentation()));
        page.Button(7, "Make Old User (no Baseline)", () =>
        {
            DebugTool.Instance.PersistentData.SetNewUserCohortOverride(false);
            Reload(() =>
            {
                OfferDebugRows.ResetSegmentationOfferProgress();
                Log.Error(SegmentReports.DescribeOldUser());
                DebugTool.Instance.Start(DebugTool.QuitAfterSavesFlushed());
            });
        });
        // The position in the list is the value: 0 clears the override, 1 sets true, 2 sets false.
        // The switch maps the saved value back, so a new order of names must change both.
        page.Dropdown(43, "New User Cohort", ["Server", "In cohort", "Not in cohort"],
            chosen => DebugTool.Instance.PersistentData.SetNewUserCohortOverride(chosen == 0 ? null : chosen == 1),
            SaveSystem.GetData<DebugSave>().NewUserCohortOverride switch { null => 0, true => 1, false => 2 });
        page.Button(63, "Log Remote config",
            () => Log.Error(JsonConvert.SerializeObject(ConfigVariables.WelcomePackSegments)));
    }

    /// <summary>
    /// Payer and level change together: 2 stores level 2 and a payer, while 0 and −3 both store
    /// level 0 and a non-payer.
    /// </summary>
    private static void SetLevel(int level)
    {
        var settings = Player.Settings;
        settings.payer = level > 0;
        settings.segmentationLevel = Math.Max(0, level);
        settings.Save();
        Web.Request(Web.SavePlayerSettings(nameof(settings.segmentationLevel)));
        Log.Error($"SegmentationLevel set to: {Player.SegmentationLevel}");
    }

    /// <summary>
    /// Replaces the player's purchase history with one purchase of this amount, or empties it if the amount is 0.
    /// </summary>
    private static void GrantPurchase(string typed)
    {
        // The invariant culture reads "4.99" as 4.99 on every device, but takes a comma as a
        // thousands separator: "4,99" is 499. NaN and infinity are rejected; a negative amount
        // passes and empties the history like 0.
        if (!double.TryParse(typed, CultureInfo.InvariantCulture, out double spent) || !double.IsFinite(spent))
            throw new DebugRowException($"Grant Purchase: invalid amount '{typed}'");
        var history = Player.PurchaseHistorySave;
        var settings = Player.Settings;
        history.PurchaseLogModels = spent > 0 ? [new("debug_purchase", spent, Util.DateUtcNow)] : [];
        history.Save();
        settings.payer = spent > 0;
        settings.Save();
        Player.ForceSetSegmentationLevel(0);
        // The callbacks are nested to keep the order: the server gets the new state before it is
        // asked for offers.
        Web.Request(Web.SavePlayerSettings(nameof(settings.segmentationLevel), "purchaseHistory"), () => Reload(() =>
        {
            OfferDebugRows.ResetSegmentationOfferProgress();
            Log.Error(SegmentReports.DescribePurchase(spent));
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.SplashScreen);
        }));
    }

    /// <summary>Loads the offers again, because the server chooses them by the player's current state.</summary>
    private static void Reload(Action onLoaded) => Web.Request(Web.GetEventConfigData(), onLoaded);
}
