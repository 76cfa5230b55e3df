namespace Zimoweave;

/// <summary>A pale inset area of a card, for lists and groups.</summary>
public class Tray : Box
{
    public Tray()
    {
        Width = Length.Fill;
        Fill = Palette.Mist;
        Radius = 48;
        Padding = 16;
    }
}
