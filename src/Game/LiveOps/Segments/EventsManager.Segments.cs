namespace Zimoweave;

/// <summary>Which segmentation holds for this player, and where it puts them.</summary>
public sealed partial class EventsManager
{
    private static bool IsNewPlayer => NewUserCohortController.Instance.IsNewUserCohort;

    /// <summary>A test among new players: they get the variants that are called so.</summary>
    public static bool UseElevatedSegmentation => ConfigVariables.BaseSegmentationElevatedTestActive && IsNewPlayer;

    /// <summary>A test that goes by the segment that the server has worked out.</summary>
    public static bool UseRfmSegmentation => ConfigVariables.RfmSegmentationTestActive
        && Player.EventConfigData.RfmSegmentation is { IsEnabled: true }
        && Player.SegmentationMonetizationSave.GetTier() >= 0;

    /// <summary>None for whoever isn't new.</summary>
    internal static BaseSegmentation? NewPlayersSegmentation => !IsNewPlayer ? null : UseElevatedSegmentation
        ? Player.EventConfigData.BaseSegmentationElevated : Player.EventConfigData.BaseSegmentation;

    /// <summary>The one that holds for this player.</summary>
    public static BaseSegmentation? BaseSegmentation =>
        UseRfmSegmentation ? Player.EventConfigData.RfmSegmentation : NewPlayersSegmentation;

    /// <summary>Who chooses the offer's variants: "rfm", "elevated" or "base". None: the offer itself.</summary>
    internal static string? GetBaseSegmentSource(BaseSegmentationOffer? offer) =>
        offer is not { } kind || BaseSegmentation is not { } by || !by.IsOfferEnabled(kind) ? null
            : by is RfmSegmentation rfm && rfm.UsesRfmFor(kind) ? "rfm" : UseElevatedSegmentation ? "elevated" : "base";

    /// <summary>Of what is stored for each segmentation, that of the one that chooses.</summary>
    internal static T? ForSegments<T>(BaseSegmentationOffer? offer, T? common, T? elevated, T? rfm) where T : class =>
        GetBaseSegmentSource(offer) switch { "rfm" => rfm, "elevated" => elevated, "base" => common, _ => null };

    /// <summary>Today's offers, an entry for each segment; none, if no segmentation rules over them.</summary>
    public static List<DailyOffer>? DailyOfferBaseSegmentation => ForSegments(BaseSegmentationOffer.DailyOffer,
        Player.EventConfigData.DailyOfferBaseSegmentation, Player.EventConfigData.DailyOfferBaseSegmentationElevated,
        Player.EventConfigData.DailyOfferRfmSegmentation);

    /// <summary>What is offered beside a lost level.</summary>
    public static FailOfferContext? FailOfferContext => UseElevatedSegmentation
        ? Player.EventConfigData.FailOfferContextElevated : Player.EventConfigData.FailOfferContext;

    /// <summary>The server's segments take an offer over with its next version only.</summary>
    internal static void DeferRfmUnlockForRunningVersion(BaseSegmentationOffer? offer, bool isRunning,
        string? source = null)
    {
        if (offer is not { } kind || BaseSegmentation is not RfmSegmentation rfm) return;
        rfm.deferredOffers.Remove(kind);
        if (isRunning && source != "rfm" && rfm.UsesRfmFor(kind)) rfm.DeferUntilNextVersion(kind);
    }

    /// <summary>For texts and analytics; the lists of offers go by the segment itself.</summary>
    public static int GetCurrentPlayerSegment(int fallback) => ResolvePlayerSegment(null, fallback);
    public static int GetCurrentOfferSegment(BaseSegmentationOffer offer, int fallback) =>
        ResolvePlayerSegment(offer, fallback);
    public static int GetCurrentOfferSegmentWithoutRfm(BaseSegmentationOffer offer, int fallback) =>
        ResolvePlayerSegment(offer, fallback, ignoreRfm: true);

    private static int ResolvePlayerSegment(BaseSegmentationOffer? offer, int fallback, bool ignoreRfm = false)
    {
        var by = BaseSegmentation;
        if (by is RfmSegmentation rfm && offer is { } kind && (ignoreRfm || !rfm.UsesRfmFor(kind)))
            by = RfmSegmentation.Fallback;
        if (by is not { IsEnabled: true })
        {
            if (!IsNewPlayer) return fallback;
            by = NewPlayersSegmentation;
        }
        int segment = by is not { IsEnabled: true } ? fallback
            : offer is { } one ? by.GetCurrentSegment(one) : by.GetCurrentSegment();
        return UseElevatedSegmentation && by is not RfmSegmentation ? segment + 1 : segment;
    }
}
