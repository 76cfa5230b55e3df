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
        time.Colour = Palette.Soft;
        Children = [new Icon("stopwatch", 54), time];
    }
}
