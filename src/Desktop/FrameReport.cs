using Engine;
using Zimoweave;

/// <summary>Measures how long each frame took, and notes what was on the screen when one took too long.</summary>
internal sealed class FrameReport(App app)
{
    /// <summary>A frame that takes longer, in milliseconds, is slow.</summary>
    private const double FrameBudget = 16.7;
    private readonly List<(double Milliseconds, string Description)> frames = [];

    public void Add(double milliseconds)
    {
        bool isSlow = milliseconds > FrameBudget;
        frames.Add((milliseconds, isSlow ? $"{app.RealTime,6:F1} s {DescribeScreen()}" : ""));
    }

    private static string DescribeScreen()
    {
        string? scene = App.Current.Root.Children.OfType<SceneBase>().LastOrDefault()?.GetType().Name;
        string popup = PopupManager.Instance.popupStack.Peek()?.popupBase?.GetType().Name ?? "-";
        string covered = App.Current.IsCovered ? ", covered" : "";
        return $"{scene}, {popup}{covered}";
    }

    /// <summary>Prints the report. The first frame is left out, because nothing moves before it.</summary>
    public void Print(TextWriter writer)
    {
        var sorted = frames.Skip(1).OrderBy(frame => frame.Milliseconds).ToArray();
        if (sorted.Length == 0) return;
        double median = sorted[sorted.Length / 2].Milliseconds;
        double percentile99 = sorted[sorted.Length * 99 / 100].Milliseconds;
        var slow = sorted.Where(frame => frame.Milliseconds > FrameBudget).Reverse().ToArray();
        writer.WriteLine($"frames: median {median:F2} ms, 99 % under {percentile99:F1} ms,"
            + $" {slow.Length} of {sorted.Length} over {FrameBudget} ms");
        foreach (var (milliseconds, description) in slow)
            writer.WriteLine($"    {milliseconds,6:F1} ms at {description}");
    }
}
