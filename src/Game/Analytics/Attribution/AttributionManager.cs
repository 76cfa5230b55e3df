using System.Runtime.CompilerServices;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Knows whether an ad campaign has brought the player, and reports how far the player gets. The campaign comes from an
/// attribution service or from the server, which is asked a few times in the first days.
/// </summary>
public sealed partial class AttributionManager : PersistentSingleton<AttributionManager>
{
    internal const string NonOrganic = "Non-organic";
    private const string KeyPrefix = "vanTero_", Organic = "Organic",
        ServerNameKey = KeyPrefix + "ServerCampaignName", ServerIdKey = KeyPrefix + "ServerCampaignId",
        AttributionSettledKey = KeyPrefix + "attributionSettled";
    private const int ServerAttributionWindowDays = 7;
    /// <summary>The pause before each request to the server, in seconds.</summary>
    private static readonly float[] ServerAttributionFetchDelays = [0, 60, 120, 300];

    private int serverAttributionLookupsAnswered;

    private static Preferences Store => Preferences.Current;

    // ---- where the player came from
    /// <summary>
    /// The status from the attribution service, or "Non-organic" if the server knows a campaign. Empty if there was no
    /// answer.
    /// </summary>
    public string AFStatus
    {
        get => HasServerAttribution ? NonOrganic : ReadStored();
        set => WriteStored(value);
    }
    public string AFCampaignId
    {
        get => HasServerAttribution ? Store.GetString(ServerIdKey) : ReadStored();
        set => WriteStored(value);
    }
    public string AFCampaignName
    {
        get => HasServerAttribution ? Store.GetString(ServerNameKey) : ReadStored();
        set => WriteStored(value);
    }
    public string AFMediaSource { get => ReadStored(); set => WriteStored(value); }

    private static string ReadStored([CallerMemberName] string name = "") => Store.GetString(KeyPrefix + name);
    private static void WriteStored(string value, [CallerMemberName] string name = "") =>
        Store.Set(KeyPrefix + name, value);

    public bool HasServerAttribution => Store.GetString(ServerNameKey) != "" || Store.GetString(ServerIdKey) != "";
    /// <summary>True if the player came without an ad campaign. Null as long as that is unknown.</summary>
    public bool? IsOrganicInstall => string.IsNullOrWhiteSpace(AFStatus) ? null
        : AFStatus.Trim().Equals(Organic, StringComparison.OrdinalIgnoreCase);
    /// <summary>True if nothing more about the campaign is expected.</summary>
    public bool IsAttributionSettled =>
        HasServerAttribution || HasServerAnswered || !IsWithinServerAttributionWindow;
    private static bool HasServerAnswered => Store.GetInt(AttributionSettledKey) == 1;
    private static bool IsWithinServerAttributionWindow =>
        Player.Settings.installTimestamp == 0 || Player.DaysSinceInstall < ServerAttributionWindowDays;

    // ---- the start
    /// <summary>Starts to handle links and to report what the player does.</summary>
    public void Init()
    {
        Listen(GameManager.OnAfterEndGame, LogLevelPassed);
        Listen(AdsController.Instance.OnAdStep, OnAdStep);
        Listen(AdsController.Instance.OnAdImpression, LogAdRevenue);
        OpenWaitingLinks();
    }

    /// <summary>Starts the attribution service, once in each run, after all other analytics services.</summary>
    public void StartSDK()
    {
        AnalyticsGateway.Send(AnalyticsService.attribution, "start", ("installation_id", ClientTracker.InstallationId));
        SdkStarted = true;
        var thread = MainThreadDispatcher.Instance;
        ExternalServices.Instance.Attribution?.Invoke(json => thread.Enqueue(() => onConversionDataSuccess(json)));
        while (pendingEvents.TryDequeue(out var pending)) TrackEvent(pending.Name, pending.Values);
        if (!HasServerAttribution && IsWithinServerAttributionWindow) Start(FetchServerAttribution());
    }

    /// <summary>Stores the service's answer about how the player found the game.</summary>
    public void onConversionDataSuccess(string json)
    {
        Dictionary<string, object?> answers;
        try { answers = JsonConvert.DeserializeObject<Dictionary<string, object?>>(json) ?? []; }
        catch (JsonException e)
        {
            AnalyticsController.ReportError("onConversionDataSuccess error", e, "Vantero");
            return;
        }
        StoreAnswer("af_status", value => AFStatus = value);
        StoreAnswer("campaign_id", value => AFCampaignId = value);
        StoreAnswer("campaign", value => AFCampaignName = value);
        StoreAnswer("media_source", value => AFMediaSource = value);
        ABTestController.Instance.RecheckEnrollment();

        void StoreAnswer(string name, Action<string> store)
        {
            if (answers.GetValueOrDefault(name) is { } value) store($"{value}");
        }
    }

    // ---- the server's answer
    private Steps FetchServerAttribution()
    {
        var web = WebServiceController.Instance;
        int answeredBefore = serverAttributionLookupsAnswered;
        foreach (float delay in ServerAttributionFetchDelays)
        {
            yield return Wait.RealSeconds(delay);
            yield return web.Start(web.LoadServerAttribution());
            if (HasServerAttribution) yield break;
        }
        if (serverAttributionLookupsAnswered > answeredBefore) MarkAttributionSettled();
    }

    public void MarkAttributionSettled()
    {
        Store.Set(AttributionSettledKey, 1);
        ABTestController.Instance.RecheckEnrollment();
    }

    /// <summary>Reads the campaign from the player's settings on the server.</summary>
    public void ApplyServerAttribution(IReadOnlyDictionary<string, string> settings)
    {
        serverAttributionLookupsAnswered++;
        string name = settings.GetValueOrDefault("afServerCampaign") ?? "";
        string id = settings.GetValueOrDefault("afServerCampaignId") ?? "";
        if (name == "" && id == "") return;
        Store.Set(ServerNameKey, name);
        Store.Set(ServerIdKey, id);
        ABTestController.Instance.RecheckEnrollment();
    }
}
