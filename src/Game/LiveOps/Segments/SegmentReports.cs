/*
 * Puts the player's segmentation state into multi-line texts, which SegmentDebugRows shows in a
 * popup or logs. Values are read from EventsManager and Player at each call and nothing is kept,
 * so callers must finish their changes and load the offers first. The texts show the segment as
 * analytics count it beside the raw index of the offer lists.
 */
namespace Zimoweave;

/// <summary>Builds the texts about the player's segment that the debug menu shows.</summary>
internal static class SegmentReports
{
    /// <summary>
    /// DescribePurchase has this number written out in its label "HighestTransactionInLast20Days",
    /// so change both together.
    /// </summary>
    private const int Days = 20;

    private static BaseSegmentation? Current => EventsManager.BaseSegmentation;
    private static bool IsNew => NewUserCohortController.Instance.IsNewUserCohort;
    private static bool IsElevated => EventsManager.UseElevatedSegmentation;
    private static string Variant => IsElevated ? "Shop" : "Baseline";
    private static string None => IsNew ? "none" : "none (not in new user cohort)";
    /// <summary>
    /// Elevated segments are counted from 1, others from 0: five segments give "1..5" or "0..4".
    /// Read this only when Current is not null, as both callers ensure through isOn.
    /// </summary>
    private static string SegmentRange =>
        IsElevated ? $"1..{Current!.Segments!.Count}" : $"0..{(Current!.Segments?.Count ?? 0) - 1}";

    public static string DescribeSegmentation()
    {
        // Guards each use of Current below, also in DescribeOffer. When false, no offer lines are
        // built.
        bool isOn = IsNew && Current is { IsEnabled: true };
        var offers = isOn ? Enum.GetValues<BaseSegmentationOffer>().Select(DescribeOffer) : [];
        return string.Join('\n',
        [
            $"AB Test Group:   {(IsNew ? Variant : "Default")}",
            isOn ? $"Segment:   {EventsManager.GetCurrentPlayerSegment(0)}   (range {SegmentRange})"
                : $"Segment:   {None}   (range -)",
            $"Raw config index:   {(isOn ? Current!.GetCurrentSegment() : "-")}",
            .. offers,
            $"Highest Transaction:   {Player.GetHighestTransactionInLastDays(Days)}",
        ]);
    }

    private static string DescribeOffer(BaseSegmentationOffer offer)
    {
        string startingSegment = IsElevated ? "n/a" : $"{Current!.GetStartingSegment(offer)}";
        return $"{offer}:   {EventsManager.GetCurrentOfferSegment(offer, 0)}   (starting segment {startingSegment})";
    }

    /// <summary>
    /// With elevated variants the two segment lines differ by 1: raw index 2 is reported as segment
    /// 3.
    /// </summary>
    public static string DescribePurchase(double spent)
    {
        bool isOn = Current is { IsEnabled: true };
        string segment = isOn ? $"{EventsManager.GetCurrentPlayerSegment(0)}" : None;
        return $"""
            --GRANT PURCHASE--
            Spent: {spent}
            HighestTransactionInLast20Days: {Player.GetHighestTransactionInLastDays(Days)}
            Segment ({Variant}, range {(isOn ? SegmentRange : "-")}): {segment}
            Raw config index (what the offer lists use): {(isOn ? Current!.GetCurrentSegment() : None)}
            UseElevatedSegmentation: {IsElevated}
            Settings.segmentationLevel (product tier, ratchet): {Player.Settings.segmentationLevel}
            """;
    }

    /// <summary>
    /// Expects the cohort override to be false already. NewPlayersSegmentation is then null, which
    /// leaves only RFM or none; anything else is marked unexpected. With none, the player segment
    /// shows the fallback 0.
    /// </summary>
    public static string DescribeOldUser()
    {
        var spending = Player.SegmentationMonetizationSave;
        return $"""
            --MAKE OLD USER--
            New user cohort: {IsNew}
            Segmentation: {Current switch { RfmSegmentation => "RFM", null => "none", _ => "baseline (unexpected)" }}
            RFM test active: {ConfigVariables.RfmSegmentationTestActive}
            RFM row: {(spending.HasData ? $"{spending.SegmentLabel} (test group {spending.TestGroup})" : "none")}
            RFM tier: {spending.GetTier()}
            Player segment: {EventsManager.GetCurrentPlayerSegment(0)}
            """;
    }
}
