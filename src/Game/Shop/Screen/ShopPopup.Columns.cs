namespace Zimoweave;

// Packs and advert stand beside the offers wherever there is room for both.
public sealed partial class ShopPopup
{
    /// <summary>
    /// Offers are as wide there as one of these: with each other width the shop would be built anew while one drags the
    /// window's edge.
    /// </summary>
    private static readonly float[] widths = [Slim, 714, Wares];
    private const float Slim = 540;
    /// <summary>Both columns are equally high: a few offers grow, beside many the packs change.</summary>
    private const float PacksHigh = 910, AdvertHigh = 184, MostTaller = 860;

    private bool isDouble;
    /// <summary>So high are packs and advert.</summary>
    private float high;

    /// <summary>What is left beside them in a card that is as large as it may be. 0: no room for both.</summary>
    private static float Beside
    {
        get
        {
            float room = App.Current.Extent.X - 2 * Card.Side, taken = Wares + 3 * Edge;
            return room < taken + Slim ? 0 : widths.Last(wide => wide == Slim || wide <= room / Card.Most - taken);
        }
    }

    /// <summary>How wide the offers are, and how much taller than they have to be.</summary>
    private (float Wide, float Taller) SizeOf(List<ShopOffer> now)
    {
        high = PacksHigh + (advert.Active ? AdvertHigh : 0);
        if (Beside == 0 || now.Count == 0) return (Wares, 0);
        float spare = high - now.Sum(offer => OfferBundleItem.HighOf(offer) + Gap) + Gap;
        return (Beside, Math.Clamp(spare / now.Count, Beside < Wares ? OfferBundleItem.Roomy : 0, MostTaller));
    }

    protected override Vector2 Shape => new(Beside, IsWide ? 1 : 0);
    protected override bool CanBeRebuilt => !popuper.IsTransitioning;

    protected override void Rebuild()
    {
        float seen = Find<Scroll>()?.Position ?? 0;
        base.Rebuild();
        Find<Scroll>()?.Position = seen;
    }

    /// <summary>
    /// What is cut off at the lower edge is seen by half, or not at all: a sliver would tell nobody what it is. Of the
    /// packs that is never one whole row, or nobody would look for the other.
    /// </summary>
    protected override void OnArranged()
    {
        float most = Extent.Y - CountersAbove - DoorsBelow - Head - Edge, top = 0, cut = 0;
        foreach (var one in shelf.Children.Where(one => one.Active))
        {
            foreach (float part in one == packs ? (float[])[.24f, .6f, .72f, 1] : [.49f, 1])
                if (top + one.Extent.Y * part <= most) cut = top + one.Extent.Y * part;
            top += one.Extent.Y + Gap;
        }
        list?.Height = cut;
        if (isDouble) foreach (var pack in All<ShopBundleItem>()) pack.Taller = (cut - high) / 2;
    }
}
