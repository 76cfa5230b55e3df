using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A test button that logs what the support team sees of the player.</summary>
public sealed class SupportDebugRows : DebugRows
{
    public override void Fill(DebugPages pages) => pages.Utility.Button(21, "Log Custom Fields",
        () => Log.Error(JsonConvert.SerializeObject(SupportIssueFields.GetCifs())));
}
