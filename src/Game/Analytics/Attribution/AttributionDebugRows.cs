/*
 * Shows testers what AttributionManager knows about the install and lets them try out a deep link
 * reward. The rows for links, campaign and id only read and print that state, in the log or also
 * in a popup. The simulation passes a made-up set of link values to the manager, which then
 * handles it.
 */
namespace Zimoweave;

/// <summary>The rows of the debug menu that show where the player came from, and that simulate a link.</summary>
public sealed class AttributionDebugRows : DebugRows
{
    private static AttributionManager Attribution => AttributionManager.Instance;

    public override void Fill(DebugPages pages)
    {
        pages.Utility.Button(2, "Deep link state", LogLinks, stays: true);
        pages.Utility.Button(3, "Attribution campaign", ShowCampaign);
        // The values are built at the press, so the ticks give each simulated link its own path,
        // and its end lies one day ahead in UTC.
        pages.Utility.Button(4, "Simulate deep link reward", () => Attribution.SimulateDeepLink(new()
        {
            ["path"] = $"debug_link_{Util.DateUtcNow.Ticks}", ["DateEnd"] = $"{Util.DateUtcNow.AddDays(1):s}",
            ["BoosterShovel"] = 3, ["Energy"] = 5,
        }));
        pages.Dev.Button(71, "AttributionID",
            () => Log.Error("AttributionID: " + ClientTracker.InstallationId), stays: true);
    }

    private static void LogLinks()
    {
        // The value after "campaign=" is the campaign's id. Its name appears only in ShowCampaign.
        Log.Info($"AF id={ClientTracker.InstallationId} status={Attribution.AFStatus}"
            + $" mediaSource={Attribution.AFMediaSource} campaign={Attribution.AFCampaignId}");
        Log.Info("Deep link trace:\n" + AttributionManager.DeepLinkTrace);
    }

    private static void ShowCampaign()
    {
        string id = Attribution.AFCampaignId, name = Attribution.AFCampaignName;
        string status = Attribution.AFStatus, mediaSource = TextOrNone(Attribution.AFMediaSource);
        // The short text is used only if both id and name are empty. An id of "12" without a name
        // still counts as a campaign and shows "(none)" as its name.
        string text = id == "" && name == ""
            ? $"No campaign\nStatus: {TextOrNone(status)}\nMedia source: {mediaSource}"
            : $"Campaign id: {TextOrNone(id)}\nCampaign name: {TextOrNone(name)}\n"
                + $"Status: {status}\nMedia source: {mediaSource}\n"
                + $"Source: {(Attribution.HasServerAttribution ? "backend" : "SDK")}";
        // Null test groups are treated as empty, which ends up as "(none)" in the text.
        var testGroups = Player.UserAbTestGroup ?? [];
        text += "\nAB tests: " + TextOrNone(string.Join(", ", testGroups.Select(test => $"{test.Key}={test.Value}")));
        // The line breaks are replaced only for the log, to keep it on one line. The popup gets
        // the text with its breaks.
        Log.Info("[Attribution campaign] " + text.Replace("\n", " | "));
        DebugTool.Instance.ShowDebugPopup("Attribution campaign", text);
    }

    private static string TextOrNone(string text) => text == "" ? "(none)" : text;
}
