namespace Zimoweave;

/// <summary>A small round button with an icon.</summary>
public class RoundButton : ZimoButton
{
    public readonly Icon Icon;

    public RoundButton(string icon, Action? onTap = null, float size = 116)
    {
        Size = size;
        Radius = size / 2;
        Fill = Palette.Glass;
        Shadow = 16;
        Icon = Add(new Icon(icon, size * .62f));
        SetOnClickEvent(onTap);
    }

    /// <summary>Creates the close button at the corner of a card. Add it to the card's children.</summary>
    public static RoundButton Close(Action onTap) => new("cross-mark", onTap)
    {
        Name = "close", IgnoresLayout = true, Anchor = Place.TopRight, Pivot = Place.Center, Offset = new(-12, 8),
    };

    /// <summary>
    /// Creates the help button at the other corner of a card, which explains how something is played.
    /// </summary>
    public static RoundButton Info(Action onTap) => new InfoButton(onTap)
    {
        Name = "info", IgnoresLayout = true, Anchor = Place.TopLeft, Pivot = Place.Center, Offset = new(12, 8),
    };

    /// <summary>Creates the close button of a popup that fills the screen.</summary>
    /// <param name="top">The distance from the upper edge of the screen.</param>
    public static RoundButton ScreenClose(Action onTap, float top = 64) =>
        new("cross-mark", onTap) { Name = "close", Anchor = Place.TopRight, Offset = new(-30, top) };

    /// <summary>Creates the help button of a popup that fills the screen.</summary>
    /// <param name="top">The distance from the upper edge of the screen.</param>
    public static RoundButton ScreenInfo(Action onTap, float top = 64) =>
        new InfoButton(onTap) { Name = "info", Anchor = Place.TopLeft, Offset = new(30, top) };
}
