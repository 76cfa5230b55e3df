using Engine;
using Zimoweave;

/// <summary>Measures how long each frame took, and notes what was on the screen when one took too long.</summary>
internal sealed class FrameReport(App app)
{
    private const double FrameBudget = 16.7;
    private readonly List<(double Ms, string Where)> frames = [];

    public void Add(double ms) =>
        frames.Add((ms, ms > FrameBudget ? $"{app.RealTime,6:F1} s {DescribeScreen()}" : ""));

    private static string DescribeScreen()
    {
        string popup = PopupManager.Instance.popupStack.Peek()?.popupBase?.GetType().Name ?? "-";
        string closed = App.Current.IsCovered ? ", covered" : "";
        return $"{App.Current.Root.Children.OfType<SceneBase>().LastOrDefault()?.GetType().Name}, {popup}{closed}";
    }

    /// <summary>Prints the report. The first frame is left out, because nothing moves before it.</summary>
    public void Print(TextWriter to)
    {
        var all = frames.Skip(1).ToArray();
        var order = all.Select(frame => frame.Ms).Order().ToArray();
        var late = all.Where(frame => frame.Ms > FrameBudget).OrderByDescending(frame => frame.Ms).ToArray();
        if (order.Length == 0) return;
        to.WriteLine($"frames: median {order[order.Length / 2]:F2} ms,"
            + $" 99 % under {order[order.Length * 99 / 100]:F1} ms, {late.Length} of {order.Length} over {FrameBudget} ms");
        foreach (var (ms, where) in late) to.WriteLine($"    {ms,6:F1} ms at {where}");
    }
}
