using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The segment by spending in which the server has put the player.</summary>
public sealed class SegmentationMonetizationSave : SaveData<SegmentationMonetizationSave>
{
    public const int NoTestGroup = -1;

    public string? SegmentLabel;
    public int TestGroup = NoTestGroup;
    public string? UpdatedAt;
    /// <summary>The server has told it in this run; an old answer says nothing of today's tests.</summary>
    [JsonIgnore] public bool RowFoundThisSession;

    private string? loggedUnknownLabel;

    public bool HasData => SegmentLabel is { Length: > 0 } && TestGroup != NoTestGroup;

    /// <summary>Takes the server's answer, unless it is none.</summary>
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
        (SegmentLabel, TestGroup, UpdatedAt) = (label.Trim(), (int)group, row.GetValueOrDefault("updatedAt"));
        RowFoundThisSession = true;
        Save();
    }

    /// <summary>The place of the label in the list that holds now; -1 when there is none.</summary>
    public int GetTier()
    {
        if (!HasData || Player.EventConfigData.RfmSegmentation is not { IsEnabled: true } list)
            return -1;
        int tier = list.GetTier(SegmentLabel);
        if (tier < 0 && loggedUnknownLabel != SegmentLabel)
            Log.Error($"SegmentationMonetization: segment label \"{loggedUnknownLabel = SegmentLabel}\""
                + " is not in RfmSegmentation.SegmentLabels");
        return tier;
    }
}
