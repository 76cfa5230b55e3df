namespace Zimoweave;

/// <summary>The rows of the debug menu that show where the player came from, and that simulate a link.</summary>
public sealed class AttributionDebugRows : DebugRows
{
    private static AttributionManager Origin => AttributionManager.Instance;

    public override void Fill(DebugPages pages)
    {
        pages.Utility.Button(2, "Deep link state", TellLinks, stays: true);
        pages.Utility.Button(3, "Attribution campaign", ShowCampaign);
        pages.Utility.Button(4, "Simulate deep link reward", () => Origin.SimulateDeepLink(new()
        {
            ["path"] = $"debug_link_{Util.DateUtcNow.Ticks}", ["DateEnd"] = $"{Util.DateUtcNow.AddDays(1):s}",
            ["BoosterShovel"] = 3, ["Energy"] = 5,
        }));
        pages.Dev.Button(71, "AttributionID",
            () => Log.Error("AttributionID: " + ClientTracker.InstallationId), stays: true);
    }

    private static void TellLinks()
    {
        Log.Info($"AF id={ClientTracker.InstallationId} status={Origin.AFStatus} mediaSource={Origin.AFMediaSource}"
            + $" campaign={Origin.AFCampaignId}");
        Log.Info("Deep link trace:\n" + AttributionManager.DeepLinkTrace);
    }

    private static void ShowCampaign()
    {
        bool isNone = Origin.AFCampaignId == "" && Origin.AFCampaignName == "";
        string text = isNone
            ? $"No campaign\nStatus: {Said(Origin.AFStatus)}\nMedia source: {Said(Origin.AFMediaSource)}"
            : $"Campaign id: {Said(Origin.AFCampaignId)}\nCampaign name: {Said(Origin.AFCampaignName)}\n"
                + $"Status: {Origin.AFStatus}\nMedia source: {Said(Origin.AFMediaSource)}\n"
                + $"Source: {(Origin.HasServerAttribution ? "backend" : "SDK")}";
        var groups = Player.UserAbTestGroup ?? [];
        text += "\nAB tests: " + Said(string.Join(", ", groups.Select(test => $"{test.Key}={test.Value}")));
        Log.Info("[Attribution campaign] " + text.Replace("\n", " | "));
        DebugTool.Instance.ShowDebugPopup("Attribution campaign", text);
    }

    private static string Said(string text) => text == "" ? "(none)" : text;
}
