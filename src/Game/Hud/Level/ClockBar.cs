namespace Zimoweave;

/// <summary>
/// A countdown: a bar that empties, the time left, and a clock icon that shakes during the last seconds.
/// </summary>
public abstract class ClockBar : Node
{
    protected const int HurrySeconds = 10;

    private readonly GenericProgressBar timerBarFill = new() { Height = 60 };
    private readonly BarLabel text = new(size: 44);
    private readonly Icon clock = new("stopwatch", 92)
    {
        IgnoresLayout = true, Anchor = Place.Left, Pivot = Place.Center, Offset = new(46, 0),
    };

    protected ClockBar()
    {
        Width = Length.Fill;
        Height = 96;
        Padding = new(50, 0, 6, 0);
        Children = [timerBarFill, text, clock];
    }

    /// <param name="fraction">The share of the time that is left; 0 before the clock has started.</param>
    protected void Show(int seconds, float fraction)
    {
        text.Text = $"{seconds / 60}:{seconds % 60:00}";
        timerBarFill.ShiftProgress(fraction, duration: .3f);
        bool isNearEnd = seconds <= HurrySeconds;
        timerBarFill.Colour = isNearEnd ? Palette.Coral : Palette.Leaf;
        if (isNearEnd && fraction > 0) clock.Shake(.5f, angle: .25f, swings: 3);
    }
}
