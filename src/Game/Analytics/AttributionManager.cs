namespace Zimoweave;

/// <summary>
/// Where players came from, and how far they go. Whom an advertisement has brought, the server may know: it is asked a
/// few times in the first days. The service that would tell more isn't there yet.
/// </summary>
public sealed class AttributionManager : PersistentSingleton<AttributionManager>
{
    private const string Name = "vanTero_ServerCampaignName", Id = "vanTero_ServerCampaignId",
        Settled = "vanTero_attributionSettled";
    private const int ServerAttributionWindowDays = 7;
    private static readonly float[] ServerAttributionFetchDelays = [0, 60, 120, 300];

    private int serverAttributionLookupsAnswered;

    private static Preferences Store => Preferences.Current;

    /// <summary>The advertisement that brought the player here; empty for whoever came by themselves.</summary>
    public string AFCampaignId => Store.GetString(Id, "");
    public string AFCampaignName => Store.GetString(Name, "");
    public bool HasServerAttribution => AFCampaignId != "" || AFCampaignName != "";
    /// <summary>None as long as it isn't known.</summary>
    public bool? IsOrganicInstall => HasServerAttribution ? false : IsAttributionSettled ? true : null;
    /// <summary>No more will become known of it.</summary>
    public bool IsAttributionSettled => HasServerAttribution || Store.GetInt(Settled) == 1
        || Player.DaysSinceInstall >= ServerAttributionWindowDays;

    /// <summary>Once in each run of the game.</summary>
    public void Init()
    {
        if (!IsAttributionSettled) Start(FetchServerAttribution());
    }

    private Steps FetchServerAttribution()
    {
        var web = WebServiceController.Instance;
        int answered = serverAttributionLookupsAnswered;
        foreach (float delay in ServerAttributionFetchDelays)
        {
            yield return Wait.RealSeconds(delay);
            yield return web.Start(web.LoadServerAttribution());
            if (HasServerAttribution) yield break;
        }
        if (serverAttributionLookupsAnswered == answered) yield break;
        Store.Set(Settled, 1);
        ABTestController.Instance.RecheckEnrollment();
    }

    /// <summary>Reads it from what the server keeps with the player's settings.</summary>
    public void ApplyServerAttribution(IReadOnlyDictionary<string, string> settings)
    {
        serverAttributionLookupsAnswered++;
        string name = settings.GetValueOrDefault("afServerCampaign") ?? "";
        string id = settings.GetValueOrDefault("afServerCampaignId") ?? "";
        if (name == "" && id == "") return;
        Store.Set(Name, name);
        Store.Set(Id, id);
        ABTestController.Instance.RecheckEnrollment();
    }

    [NotBuiltYet("the attribution service")] public void LogChapterPassed(int chapter) { }
    [NotBuiltYet("the attribution service")] public static void LogTutorialPassed(TutorialType tutorial) { }
    [NotBuiltYet("the attribution service")]
    public static void LogInAppPurchase(string kind, OwedPurchase bought) { }
    [NotBuiltYet("the attribution service")]
    public static void LogCoinSpendOnEventTickets(int coins, string eventName) { }
    /// <summary>A new player stayed for long on the first day.</summary>
    [NotBuiltYet("the attribution service")] public static void LogDay0Engagement() { }
}
