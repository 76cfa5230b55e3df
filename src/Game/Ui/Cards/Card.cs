namespace Zimoweave;

/// <summary>A white card with a soft shadow: the ground of popups. 900 to 960 wide, at most 1,640 high.</summary>
public class Card : Box
{
    public Card() => (Fill, Radius, Shadow, ShadowColor, Solid) = (Palette.Paper, 72, 40, Palette.Shade, true);
}

public static class Pill
{
    /// <summary>Makes it a pale pill that floats over the scene: the ground of counters.</summary>
    public static void MakePill(this Box box, float height) =>
        (box.Height, box.Radius, box.Fill, box.Shadow) = (height, height / 2, Palette.Glass, height / 6);
}

/// <summary>A pale inset in a card: the ground of lists and groups.</summary>
public class Tray : Box
{
    public Tray() => (Width, Fill, Radius, Padding) = (Length.Fill, Palette.Mist, 48, 16);
}
