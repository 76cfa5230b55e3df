namespace Zimoweave;

/// <summary>How long it still goes on, with a clock.</summary>
public sealed class TimePill : Box
{
    public TimePill(LiveEvent of)
    {
        (Height, Radius, Fill, Padding, Layout) = (76, 38, Palette.Mist, new(18, 0, 30, 0), Layout.Row(12));
        Children = [new Icon("stopwatch", 54), new TimeLeft(of) { FontSize = 46, Color = Palette.Soft }];
    }
}
