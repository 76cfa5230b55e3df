namespace Zimoweave;

public sealed class HolidayOffer : ZimoEventConfig, IPriced
{
    public List<OfferItemSegmented> segmentedOffers = [];
    public List<Avatar> freeAvatars = [];
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.CollectPrices(segmentedOffers);
    protected override bool AvailableDuringOnboardingDefault => true;
}
