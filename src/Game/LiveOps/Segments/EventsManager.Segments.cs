namespace Zimoweave;

/// <summary>Decides which segmentation applies to the player, and in which segment they are.</summary>
public sealed partial class EventsManager
{
    private static bool IsNewPlayer => NewUserCohortController.Instance.IsNewUserCohort;

    /// <summary>True if the player is in the test that gives new players the "Elevated" variants of offers.</summary>
    public static bool UseElevatedSegmentation => ConfigVariables.BaseSegmentationElevatedTestActive && IsNewPlayer;

    /// <summary>True if the player is in the test that uses the segment calculated by the server.</summary>
    public static bool UseRfmSegmentation => ConfigVariables.RfmSegmentationTestActive
        && Player.EventConfigData.RfmSegmentation is { IsEnabled: true }
        && Player.SegmentationMonetizationSave.GetTier() >= 0;

    /// <summary>The segmentation for new players; null for all others.</summary>
    internal static BaseSegmentation? NewPlayersSegmentation
    {
        get
        {
            if (!IsNewPlayer) return null;
            return UseElevatedSegmentation ? Player.EventConfigData.BaseSegmentationElevated
                : Player.EventConfigData.BaseSegmentation;
        }
    }

    /// <summary>The segmentation that applies to this player.</summary>
    public static BaseSegmentation? BaseSegmentation =>
        UseRfmSegmentation ? Player.EventConfigData.RfmSegmentation : NewPlayersSegmentation;

    /// <summary>
    /// Returns which segmentation chooses the variant of an offer: "rfm", "elevated" or "base". Null if none does; then
    /// the offer's own content applies.
    /// </summary>
    internal static string? GetBaseSegmentSource(BaseSegmentationOffer? offer)
    {
        if (offer is not { } kind) return null;
        var segmentation = BaseSegmentation;
        if (segmentation == null || !segmentation.IsOfferEnabled(kind)) return null;
        if (segmentation is RfmSegmentation rfm && rfm.UsesRfmFor(kind)) return "rfm";
        return UseElevatedSegmentation ? "elevated" : "base";
    }

    /// <summary>
    /// Returns the value that belongs to the segmentation that chooses the offer's variant, or null if none does.
    /// </summary>
    internal static T? ChooseBySegment<T>(BaseSegmentationOffer? offer, T? baseValue, T? elevatedValue, T? rfmValue)
        where T : class =>
        GetBaseSegmentSource(offer) switch
        {
            "rfm" => rfmValue,
            "elevated" => elevatedValue,
            "base" => baseValue,
            _ => null,
        };

    /// <summary>The daily offers, one for each segment; null if no segmentation applies to them.</summary>
    public static List<DailyOffer>? DailyOfferBaseSegmentation => ChooseBySegment(BaseSegmentationOffer.DailyOffer,
        Player.EventConfigData.DailyOfferBaseSegmentation, Player.EventConfigData.DailyOfferBaseSegmentationElevated,
        Player.EventConfigData.DailyOfferRfmSegmentation);

    /// <summary>The offers that are shown after a lost level.</summary>
    public static FailOfferContext? FailOfferContext => UseElevatedSegmentation
        ? Player.EventConfigData.FailOfferContextElevated : Player.EventConfigData.FailOfferContext;

    /// <summary>
    /// Keeps a running offer out of the RFM segmentation until its next version, so that its content does not change
    /// midway.
    /// </summary>
    internal static void DeferRfmUnlockForRunningVersion(BaseSegmentationOffer? offer, bool isRunning,
        string? source = null)
    {
        if (offer is not { } kind || BaseSegmentation is not RfmSegmentation rfm) return;
        rfm.deferredOffers.Remove(kind);
        if (isRunning && source != "rfm" && rfm.UsesRfmFor(kind)) rfm.DeferUntilNextVersion(kind);
    }

    /// <summary>
    /// Returns the player's segment as texts and analytics count it. With "Elevated" variants it is 1 higher than the
    /// index in the lists of offers.
    /// </summary>
    /// <param name="fallback">The result for players to whom no segmentation applies.</param>
    public static int GetCurrentPlayerSegment(int fallback) => ResolvePlayerSegment(null, fallback);
    /// <summary>Returns the player's segment for one offer, as texts and analytics count it.</summary>
    public static int GetCurrentOfferSegment(BaseSegmentationOffer offer, int fallback) =>
        ResolvePlayerSegment(offer, fallback);
    /// <summary>Returns the player's segment for one offer, as if there were no RFM segments.</summary>
    public static int GetCurrentOfferSegmentWithoutRfm(BaseSegmentationOffer offer, int fallback) =>
        ResolvePlayerSegment(offer, fallback, ignoreRfm: true);

    private static int ResolvePlayerSegment(BaseSegmentationOffer? offer, int fallback, bool ignoreRfm = false)
    {
        var segmentation = BaseSegmentation;
        if (segmentation is RfmSegmentation rfm && offer is { } kind && (ignoreRfm || !rfm.UsesRfmFor(kind)))
            segmentation = RfmSegmentation.Fallback;
        if (segmentation is not { IsEnabled: true })
        {
            if (!IsNewPlayer) return fallback;
            segmentation = NewPlayersSegmentation;
        }
        int segment = fallback;
        if (segmentation is { IsEnabled: true })
            segment = offer == null ? segmentation.GetCurrentSegment() : segmentation.GetCurrentSegment(offer.Value);
        return UseElevatedSegmentation && segmentation is not RfmSegmentation ? segment + 1 : segment;
    }
}
