namespace Zimoweave;

/// <summary>A white card with a soft shadow: the ground of popups. 900 to 960 wide, at most 1,640 high.</summary>
public class Card : Box
{
    public Card() => (Fill, Radius, Shadow, ShadowColor, Solid) = (Palette.Paper, 72, 40, Palette.Shade, true);
}

/// <summary>A pale inset in a card: the ground of lists and groups.</summary>
public class Tray : Box
{
    public Tray() => (Width, Fill, Radius, Padding) = (Length.Fill, Palette.Mist, 48, 16);
}
