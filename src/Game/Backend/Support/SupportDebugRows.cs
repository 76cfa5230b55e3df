using Newtonsoft.Json;

namespace Zimoweave;

public sealed class SupportDebugRows : DebugRows
{
    public override void Fill(DebugPages pages) => pages.Utility.Button(21, "Log Custom Fields",
        () => Log.Error(JsonConvert.SerializeObject(SupportIssueFields.GetCifs())));
}
