namespace Zimoweave;

/// <summary>A pale pill with a stopwatch that shows how much time is left.</summary>
public class TimePill : Box
{
    public TimePill(LiveEvent liveEvent) : this(new TimeLeft(liveEvent)) { }

    public TimePill(Label time)
    {
        Height = 76;
        Radius = 38;
        Fill = Palette.Mist;
        Padding = new(18, 0, 30, 0);
        Layout = Layout.Row(12);
        time.FontSize = 46;
        time.Color = Palette.Soft;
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
        Loose = true;
        Anchor = Place.Top;
        Pivot = Place.Top;
        Offset = new(0, 92);
        Touchable = false;
        Fill = Palette.Glass;
        Shadow = 12;
        ShadowColor = Palette.Shade;
    }
}
