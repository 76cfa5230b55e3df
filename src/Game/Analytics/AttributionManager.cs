namespace Zimoweave;

/// <summary>Tells the service that knows where players came from how far they go.</summary>
public sealed class AttributionManager : PersistentSingleton<AttributionManager>
{
    /// <summary>The advertisement that brought the player here; empty for whoever came by themselves.</summary>
    [NotBuiltYet("the attribution service")] public string AFCampaignId => "";
    [NotBuiltYet("the attribution service")] public string AFCampaignName => "";
    /// <summary>None as long as it isn't known.</summary>
    [NotBuiltYet("the attribution service")] public bool? IsOrganicInstall => true;
    /// <summary>No more will become known of it.</summary>
    [NotBuiltYet("the attribution service")] public bool IsAttributionSettled => true;

    [NotBuiltYet("the attribution service")] public void LogChapterPassed(int chapter) { }
    [NotBuiltYet("the attribution service")] public static void LogTutorialPassed(TutorialType tutorial) { }
    [NotBuiltYet("the attribution service")]
    public static void LogInAppPurchase(string kind, OwedPurchase bought) { }
    [NotBuiltYet("the attribution service")]
    public static void LogCoinSpendOnEventTickets(int coins, string eventName) { }
    /// <summary>A new player stayed for long on the first day.</summary>
    [NotBuiltYet("the attribution service")] public static void LogDay0Engagement() { }
}
