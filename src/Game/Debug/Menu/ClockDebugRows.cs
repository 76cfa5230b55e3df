namespace Zimoweave;

/// <summary>The rows of the debug menu that make time go faster or slower, or skip a day.</summary>
public sealed class ClockDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        var page = pages.Utility;
        var tool = DebugTool.Instance;
        page.Button(7, "Time=1", tool.ResetTimeScale, stays: true);
        page.Button(8, "Time+", () => tool.EditTimeScale(App.Current.TimeScale * 2), stays: true);
        page.Button(9, "Time-", () => tool.EditTimeScale(App.Current.TimeScale / 2), stays: true);
        page.Button(15, "Skip 24hr", () => DebugLogger.DateOffsetDays++);
    }
}
