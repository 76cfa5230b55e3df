namespace Zimoweave;

/// <summary>A card with a soft shadow: the ground of popups. 900 to 960 wide, at most 1,640 high.</summary>
public partial class Card : Box
{
    /// <summary>How much of its lower edge is seen.</summary>
    protected float Thick { get; init; }
    /// <summary>Its colours: those of an event, or the usual white.</summary>
    public Livery Livery { get; set { field = value; Dress(); } } = Livery.Usual;

    public Card()
    {
        (Radius, Shadow, ShadowColor, Solid) = (72, 40, Palette.Shade, true);
        Dress();
    }

    protected virtual void Dress() => Fill = Livery.Card;

    protected override object? PaintKey => (Livery, Radius, Fill);
    protected override void Paint(Pen pen)
    {
        var all = new Rect(0, 0, Extent.X, Extent.Y);
        pen.Shadow(Rect.Create(0, Thick + Shadow * .5f, all.Width, all.Height), Radius, Shadow, ShadowColor);
        if (Thick > 0) pen.Box(Rect.Create(0, Thick, all.Width, all.Height), Radius, Livery.Lip);
        if (Fill != null) pen.Box(all, Radius, Fill);
    }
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
