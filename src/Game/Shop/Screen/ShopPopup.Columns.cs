namespace Zimoweave;

// The shop has two columns if the window is wide enough: the offers, and beside them the coin packs with the video.
public sealed partial class ShopPopup
{
    /// <summary>
    /// The possible widths of the offers in two columns. There are only a few, because the shop is rebuilt whenever
    /// this width changes while the player resizes the window.
    /// </summary>
    private static readonly float[] widths = [MinOffersWidth, 714, PacksWidth];
    private const float MinOffersWidth = 540;
    /// <summary>
    /// The height of the packs and of the video's row, and the most that an offer can grow. Both columns end at the
    /// same height: if there are few offers, they grow; if there are many, the packs do.
    /// </summary>
    private const float PacksHeight = 910, VideoAdHeight = 184, MaxExtraHeight = 860;

    private bool hasTwoColumns;
    /// <summary>The height of the packs together with the video's row.</summary>
    private float packColumnHeight;

    /// <summary>
    /// The width that is left for offers beside the packs, if the card is as wide as possible. 0 if there is no space
    /// for two columns.
    /// </summary>
    private static float WidthBeside
    {
        get
        {
            float room = App.Current.ScreenSize.X - 2 * Card.Side, taken = PacksWidth + 3 * Edge;
            return room < taken + MinOffersWidth ? 0
                : widths.Last(wide => wide == MinOffersWidth || wide <= room / Card.MaxScale - taken);
        }
    }

    /// <summary>Returns the width of the offers, and how much taller they are than necessary.</summary>
    private (float Wide, float Taller) SizeOf(List<ShopOffer> shown)
    {
        packColumnHeight = PacksHeight + (videoAdItem.Active ? VideoAdHeight : 0);
        if (WidthBeside == 0 || shown.Count == 0) return (PacksWidth, 0);
        float spare = packColumnHeight - shown.Sum(offer => OfferBundleItem.HeightOf(offer) + Gap) + Gap;
        float minExtraHeight = WidthBeside < PacksWidth ? OfferBundleItem.RoomyHeight : 0;
        return (WidthBeside, Math.Clamp(spare / shown.Count, minExtraHeight, MaxExtraHeight));
    }

    protected override Vector2 LayoutKey => new(WidthBeside, IsWide ? 1 : 0);
    protected override bool CanBeRebuilt => !popuper.IsTransitioning;

    protected override void Rebuild()
    {
        float seen = Find<Scroll>()?.NormalizedPosition ?? 0;
        base.Rebuild();
        Find<Scroll>()?.NormalizedPosition = seen;
    }

    /// <summary>
    /// Sets the height of the scrolling list. An item at its lower edge is half visible or not at all, because nobody
    /// would recognise a narrow strip. Of the packs, the list never shows exactly one row, because the player wouldn't
    /// look for the second.
    /// </summary>
    protected override void OnArranged()
    {
        float maxHeight = ActualSize.Y - CountersAbove - MapButtonsBelow - TitleHeight - Edge;
        float top = 0, listHeight = 0;
        foreach (var item in shelf.Children.Where(item => item.Active))
        {
            float itemHeight = item.ActualSize.Y;
            float[] possibleCuts = item == packs ? [.24f, .6f, .72f, 1] : [.49f, 1];
            foreach (float part in possibleCuts)
                if (top + itemHeight * part <= maxHeight) listHeight = top + itemHeight * part;
            top += itemHeight + Gap;
        }
        list?.Height = listHeight;
        if (!hasTwoColumns) return;
        foreach (var pack in All<ShopBundleItem>()) pack.ExtraHeight = (listHeight - packColumnHeight) / 2;
    }
}
