/*
 * Adds a test button that collects the support fields anew at each press and logs them as JSON.
 */
using Newtonsoft.Json;

namespace Zimoweave;

public sealed class SupportTesters : TestersRows
{
    public override void Fill(TestersPages pages) => pages.Utility.Button(21, "Log Custom Fields",
        () => Log.Error(JsonConvert.SerializeObject(SupportIssueFields.GetCifs())));
}
