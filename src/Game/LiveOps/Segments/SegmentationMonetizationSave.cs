using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The segment that the server has calculated from the player's purchases.</summary>
public sealed class SegmentationMonetizationSave : SaveData<SegmentationMonetizationSave>
{
    public const int NoTestGroup = -1;

    public string? SegmentLabel;
    /// <summary>
    /// The player's group in tests that the server divides by purchases: 0 or 1; −1 if it isn't known yet.
    /// </summary>
    public int TestGroup = NoTestGroup;
    public string? UpdatedAt;
    /// <summary>
    /// True if the server has sent the segment in this run. A stored segment is too old to decide on test groups.
    /// </summary>
    [JsonIgnore] public bool RowFoundThisSession;

    private string? loggedUnknownLabel;

    public bool HasData => SegmentLabel is { Length: > 0 } && TestGroup != NoTestGroup;

    /// <summary>Stores the server's answer. An invalid one is logged and ignored.</summary>
    public void UpdateFromServer(IReadOnlyDictionary<string, string> row)
    {
        string? label = row.GetValueOrDefault("segment");
        bool isNumber = decimal.TryParse(row.GetValueOrDefault("testGroup"), NumberStyles.Number,
            CultureInfo.InvariantCulture, out decimal group);
        if (string.IsNullOrWhiteSpace(label) || !isNumber || group is not (0 or 1))
        {
            Log.Error("SegmentationMonetization: invalid row " + JsonConvert.SerializeObject(row));
            return;
        }
        SegmentLabel = label.Trim();
        TestGroup = (int)group;
        UpdatedAt = row.GetValueOrDefault("updatedAt");
        RowFoundThisSession = true;
        Save();
    }

    /// <summary>
    /// Returns the position of the player's label in the current list of segments, or −1 if there is none.
    /// </summary>
    public int GetTier()
    {
        if (!HasData || Player.EventConfigData.RfmSegmentation is not { IsEnabled: true } segmentation)
            return -1;
        int tier = segmentation.GetTier(SegmentLabel);
        if (tier < 0 && loggedUnknownLabel != SegmentLabel)
        {
            loggedUnknownLabel = SegmentLabel;
            Log.Error($"SegmentationMonetization: segment label \"{SegmentLabel}\""
                + " is not in RfmSegmentation.SegmentLabels");
        }
        return tier;
    }
}
