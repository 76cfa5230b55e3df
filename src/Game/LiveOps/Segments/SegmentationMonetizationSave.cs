namespace Zimoweave;

/// <summary>The segment by spending in which the server has put the player.</summary>
public sealed partial class SegmentationMonetizationSave : SaveData<SegmentationMonetizationSave>
{
    public const int NoTestGroup = -1;

    public string? SegmentLabel;
    public int TestGroup = NoTestGroup;
    public string? UpdatedAt;
    /// <summary>The server has told it in this run.</summary>
    [Newtonsoft.Json.JsonIgnore] public bool RowFoundThisSession;

    public bool HasData => SegmentLabel is { Length: > 0 } && TestGroup != NoTestGroup;
}
