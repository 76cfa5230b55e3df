namespace Zimoweave;

/// <summary>How long something lasts.</summary>
public class TimePill : Box
{
    public TimePill(LiveEvent of) : this(new TimeLeft(of)) { }

    public TimePill(Label time)
    {
        (Height, Radius, Fill, Padding, Layout) = (76, 38, Palette.Mist, new(18, 0, 30, 0), Layout.Row(12));
        (time.FontSize, time.Color) = (46, Palette.Soft);
        Children = [new Icon("stopwatch", 54), time];
    }
}

/// <summary>How long an offer lasts: it hangs from the ribbon, where nothing else ever lies.</summary>
public sealed class TimeTag : TimePill
{
    public TimeTag(Label time) : base(time)
    {
        (Loose, Anchor, Pivot, Offset, Touchable) = (true, Place.Top, Place.Top, new(0, 92), false);
        (Fill, Shadow, ShadowColor) = (Palette.Glass, 12, Palette.Shade);
    }
}
