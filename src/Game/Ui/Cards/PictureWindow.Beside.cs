namespace Zimoweave;

// Half a screen is broader than a tablet, but not wide: a high card would be small there, with bare ground at its sides.
// So it has its picture at its left, as high as the card, if it is larger so.
public partial class PictureWindow
{
    /// <summary>So wide that its ground is painted as for a wide screen: it looks well at any height.</summary>
    private const float Page = Wide + 40;
    private const float Margin = 30;

    /// <summary>What the card has more at its left and, for the time that hangs there, at its top.</summary>
    private Vector2 taken;
    private Vector2 chosenFor;
    private bool IsBeside => taken != default;

    /// <summary>As the card comes in, or the window has changed: nothing leaps while one looks at it.</summary>
    private void ChooseSide()
    {
        if (OnlyWide || Parent is not Card card || Up<PopupBase>() is not { } popup) return;
        if (chosenFor != popup.Extent || (popup.popuper.IsTransitioning && !popup.IsClosing))
        {
            chosenFor = popup.Extent;
            var room = new Vector2(Page + Margin, card.Find<TimeTag>() == null ? 0 : Tag);
            var more = room - new Vector2(0, size.Y + Margin);
            Vector2 upright = IsBeside ? card.Extent - more : card.Extent, lying = upright + more;
            bool fits = Card.Most > 1 && !App.Current.IsWide() && lying.Y - card.Padding.Sum.Y >= size.Y;
            bool isLarger = fits && card.ScaleFor(lying) > card.ScaleFor(upright);
            if (IsBeside != isLarger) ChangeSide(card, isLarger ? room : default);
        }
        if (IsBeside) Height = card.Extent.Y - card.Padding.Sum.Y;
    }

    private void ChangeSide(Card card, Vector2 room)
    {
        var (more, edges) = (room - taken, card.Padding);
        taken = room;
        card.Width = card.Width.Value + more.X;
        card.Padding = edges with { Left = edges.Left + more.X, Top = edges.Top + more.Y };
        (Loose, Anchor) = (IsBeside, IsBeside ? Place.TopLeft : Place.Center);
        Offset = IsBeside ? new(Margin, card.Padding.Top) : default;
        (Width, Height, Sight) = IsBeside ? (Page, size.Y, Page) : (size.X, size.Y, Wide);
        if (IsBeside) Spread();
        else Gather();
    }
}
