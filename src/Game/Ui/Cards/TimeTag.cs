namespace Zimoweave;

/// <summary>
/// The time that is left for an offer, on a tag that hangs from the ribbon of the card. Nothing else is ever placed
/// there.
/// </summary>
public sealed class TimeTag : TimePill
{
    public TimeTag(Label time) : base(time)
    {
        IgnoresLayout = true;
        Anchor = Place.Top;
        Pivot = Place.Top;
        Offset = new(0, 92);
        Touchable = false;
        Fill = Palette.Glass;
        Shadow = 12;
        ShadowColour = Palette.Shade;
    }
}
