namespace Zimoweave;

/// <summary>The panel of a popup, with a soft shadow. Cards are 900 to 960 units wide and at most 1,640 high.</summary>
public partial class Card : Box
{
    /// <summary>The height of the visible lower edge, which makes the card look thick.</summary>
    protected float Thickness { get; init; }
    /// <summary>The colours of the card: those of a live event, or the usual white.</summary>
    public CardColours CardColours { get; set { field = value; ApplyColours(); } } = CardColours.Standard;

    public Card()
    {
        Radius = 72;
        Shadow = 40;
        ShadowColour = Palette.Shade;
        BlocksTouches = true;
        ApplyColours();
    }

    protected virtual void ApplyColours() => Fill = CardColours.Card;

    protected override object? PaintKey => (base.PaintKey, CardColours, Thickness);
    protected override void Paint(Pen pen)
    {
        var bounds = new Rect(0, 0, ActualSize.X, ActualSize.Y);
        pen.Shadow(Rect.Create(0, Thickness + Shadow * .5f, bounds.Width, bounds.Height), Radius, Shadow, ShadowColour);
        if (Thickness > 0) pen.Box(Rect.Create(0, Thickness, bounds.Width, bounds.Height), Radius, CardColours.Lip);
        if (Fill != null) pen.Box(bounds, Radius, Fill);
    }
}
