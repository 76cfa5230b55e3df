/*
 * Holds a holiday event's offers by segment and its free avatars.
 */
namespace Zimoweave;

public sealed class HolidayOffer : ZimoEventConfig
{
    public List<OfferItemSegmented> segmentedOffers = [];
    public List<Avatar> freeAvatars = [];
    protected override bool AvailableDuringOnboardingDefault => true;
}
