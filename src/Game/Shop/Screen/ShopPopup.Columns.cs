namespace Zimoweave;

// The shop has two columns if the window is wide enough: the offers, and beside them the coin packs with the video ad.
public sealed partial class ShopPopup
{
    /// <summary>
    /// The possible widths of the offers in two columns. There are only a few, because the shop is rebuilt whenever
    /// this width changes while the player resizes the window.
    /// </summary>
    private static readonly float[] possibleWidths = [MinOffersWidth, 714, PacksWidth];
    private const float MinOffersWidth = 540;
    /// <summary>
    /// The height of the packs and of the row with the video ad, and the most that an offer can grow. Both columns end
    /// at the same height: if there are few offers, they grow; if there are many, the packs do.
    /// </summary>
    private const float PacksHeight = 910, AdHeight = 184, MaxExtraHeight = 860;

    private bool hasTwoColumns;
    /// <summary>The height of the packs together with the video ad.</summary>
    private float packColumnHeight;

    /// <summary>
    /// The width that is left for offers beside the packs, if the card is as wide as possible. 0 if there is no space
    /// for two columns.
    /// </summary>
    private static float WidthBesidePacks
    {
        get
        {
            float availableWidth = App.Current.ScreenSize.X - 2 * Card.SideMargin, takenWidth = PacksWidth + 3 * Edge;
            if (availableWidth < takenWidth + MinOffersWidth) return 0;
            float maxWidth = availableWidth / Card.MaxScale - takenWidth;
            return possibleWidths.Last(width => width == MinOffersWidth || width <= maxWidth);
        }
    }

    /// <summary>Returns the width of the offers, and how much taller they are than necessary.</summary>
    private (float Width, float ExtraHeight) GetBannerSize(List<ShopOffer> offers)
    {
        packColumnHeight = PacksHeight + (adItem.Active ? AdHeight : 0);
        if (WidthBesidePacks == 0 || offers.Count == 0) return (PacksWidth, 0);
        float spareHeight = packColumnHeight - offers.Sum(offer => OfferBundleItem.GetHeight(offer) + Gap) + Gap;
        float minExtraHeight = WidthBesidePacks < PacksWidth ? OfferBundleItem.RoomyHeight : 0;
        return (WidthBesidePacks, Math.Clamp(spareHeight / offers.Count, minExtraHeight, MaxExtraHeight));
    }

    protected override Vector2 LayoutKey => new(WidthBesidePacks, IsWide ? 1 : 0);
    protected override bool CanBeRebuilt => !popuper.IsTransitioning;

    protected override void Rebuild()
    {
        float scrollPosition = Find<Scroll>()?.NormalizedPosition ?? 0;
        base.Rebuild();
        Find<Scroll>()?.NormalizedPosition = scrollPosition;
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
        foreach (var item in mainColumn.Children.Where(item => item.Active))
        {
            float itemHeight = item.ActualSize.Y;
            float[] possibleCuts = item == packs ? [.24f, .6f, .72f, 1] : [.49f, 1];
            foreach (float visiblePart in possibleCuts)
                if (top + itemHeight * visiblePart <= maxHeight) listHeight = top + itemHeight * visiblePart;
            top += itemHeight + Gap;
        }
        offerList?.Height = listHeight;
        if (!hasTwoColumns) return;
        foreach (var pack in All<ShopBundleItem>()) pack.ExtraHeight = (listHeight - packColumnHeight) / 2;
    }
}
