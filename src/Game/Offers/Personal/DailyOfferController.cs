/*
 * Connects the stored DailyOfferSave to the steps of PersonalOffer: UpdateRun calls Refresh first,
 * which may pick a new offer, and then reads IsOffered and SaleContent. A purchase reaches
 * AdvanceOffer only if its sale id, made from EndTime, still matches.
 */
namespace Zimoweave;

/// <summary>An offer that changes every day at the player's midnight. It can be bought once.</summary>
public sealed class DailyOfferController()
    : PersonalOffer(EventName.DailyOffer, "daily_offer", "cupcake", "ndailyoffer", ShopPlace.DailyOffer)
{
    private static DailyOfferSave Today => Player.DailyOfferSave;

    public override CardColours CardColours => CardColours.Ice;
    /// <summary>
    /// The stored endTime is local, so the clock has to be local too.
    /// </summary>
    protected override DateTime Now => Util.DateNow;
    public override DateTime EndTime => Today.endTime;
    protected override bool IsOffered => Today.OfferAvailable;
    protected override void Refresh() => Today.CheckForDailyOffer();
    protected override void AdvanceOffer() => Today.OfferPurchased();

    protected override ShopOffer? SaleContent
    {
        get
        {
            // The state isn't checked here, so a bought offer still has content; IsOffered decides
            // about the sale.
            if (Today.currentDailyOffer is not { } offer) return null;
            return new(offer.ProductId, offer.Rewards)
            {
                message = Today.GetBannerMessage(), productDescription = offer.GetProductName(),
                nameInShop = offer.GetProductName(), versionInShop = Player.EventConfigData.Version,
                segmentedIndex = Today.GetAnalyticsSegment(),
            };
        }
    }
}
