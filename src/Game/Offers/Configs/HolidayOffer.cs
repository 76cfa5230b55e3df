namespace Zimoweave;

public sealed class HolidayOffer : ZimoEventConfig, IPriced
{
    public List<OfferItemSegmented> segmentedOffers = [];
    public List<Avatar> freeAvatars = [];
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.Of(segmentedOffers);
    protected override bool AvailableDuringOnboardingDefault => true;
}
