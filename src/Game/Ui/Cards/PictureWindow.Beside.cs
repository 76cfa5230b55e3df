namespace Zimoweave;

// Half a screen is broader than a tablet, but not wide: a high card would be small there, with bare ground at its
// sides. So it has its picture at its left, as high as the card, if it is clearly larger so.
public partial class PictureWindow
{
    /// <summary>So wide that its ground is painted as for a wide screen: it looks well at any height.</summary>
    private const float Page = Wide + 40;
    /// <summary>It is shown at least so large there: the words have the more room.</summary>
    private const float Least = .7f;
    private const float Margin = 30;
    /// <summary>So many times as large the words have to become: the picture becomes smaller.</summary>
    private const float Clearly = 1.035f;

    /// <summary>What the card has more at its left and, for the time that hangs there, at its top.</summary>
    private Vector2 taken;
    private Vector2 chosenFor;
    private bool IsBeside => taken != default;
    /// <summary>It isn't above the words, and so it is higher than it was made.</summary>
    public bool IsAside => IsBeside || gap != null;

    /// <summary>As the card comes in, or when the window has changed: nothing leaps while one looks at it.</summary>
    private void ChooseSide()
    {
        if (OnlyWide || Parent is not Card card || Up<PopupBase>() is not { } popup) return;
        if (chosenFor != popup.Extent || (popup.IsArriving && !IsBeside))
        {
            chosenFor = popup.Extent;
            if (IsBeside) ChangeSide(card, default);
            if (Card.Most > 1 && !App.Current.IsWide() && RoomBeside(card) is { } room) ChangeSide(card, room);
            card.Fit();
        }
        if (!IsBeside) return;
        Height = (card.Extent.Y - card.Padding.Sum.Y) / Scale;
        Enlarge(MathF.Min(Grows, Height.Value / size.Y));
    }

    /// <summary>What the words leave free, or none if they aren't clearly larger so.</summary>
    private Vector2? RoomBeside(Card card)
    {
        var words = card.Extent - new Vector2(0, OnlyAside ? 0 : size.Y + Margin);
        float high = words.Y - card.Padding.Sum.Y,
            wide = (App.Current.Extent.X - 2 * Card.Side) / Card.Most - words.X - Margin,
            part = Math.Clamp(MathF.Min(high / size.Y, wide / Page), Least, 1);
        var room = new Vector2(Page * part + Margin, card.Find<TimeTag>() == null ? 0 : Tag);
        float gain = card.ScaleFor(words + room) / card.ScaleFor(card.Extent);
        return high >= size.Y * Least && gain >= (OnlyAside ? 1 : Clearly) ? room : null;
    }

    private void ChangeSide(Card card, Vector2 room)
    {
        var (more, edges) = (room - taken, card.Padding);
        taken = room;
        card.Width = card.Width.Value + more.X;
        card.Padding = edges with { Left = edges.Left + more.X, Top = edges.Top + more.Y };
        (Loose, Scale, StandsScaled) = (IsBeside || OnlyAside, IsBeside ? (room.X - Margin) / Page : 1, IsBeside);
        if (OnlyAside) (Touchable, Opacity) = (IsBeside, IsBeside ? 1 : 0);
        Anchor = Origin = IsBeside ? Place.TopLeft : Place.Center;
        Offset = IsBeside ? new(Margin, card.Padding.Top) : default;
        (Width, Height, Sight) = IsBeside ? (Page, size.Y, Page) : (size.X, size.Y, Wide);
        if (IsBeside) Spread();
        else Gather();
    }
}
