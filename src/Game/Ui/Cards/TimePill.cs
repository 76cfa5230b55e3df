namespace Zimoweave;

/// <summary>A pale pill with a stopwatch that shows how much time is left.</summary>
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

/// <summary>
/// The time that is left for an offer, on a tag that hangs from the ribbon of the card. Nothing else is ever placed
/// there.
/// </summary>
public sealed class TimeTag : TimePill
{
    public TimeTag(Label time) : base(time)
    {
        (Loose, Anchor, Pivot, Offset, Touchable) = (true, Place.Top, Place.Top, new(0, 92), false);
        (Fill, Shadow, ShadowColor) = (Palette.Glass, 12, Palette.Shade);
    }
}
